// Hundreds of requests may be due at one moment, as when the write ends that all of them waited for. They go on one by one,
// so that others are answered in between, and whoever has much to do holds them up for his own time only.

const waiting: (() => void)[] = [];

function callNext(): void {
  waiting.shift()!();
  if (waiting.length) setImmediate(callNext);
}

export const myTurn = (): Promise<void> =>
  new Promise((goOn) => {
    if (waiting.push(goOn) === 1) setImmediate(callNext);
  });
