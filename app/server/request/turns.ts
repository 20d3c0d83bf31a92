// Hundreds of requests may continue at the same moment, for example after a write that all of them have waited for. They
// continue one by one, so that other requests are answered in between.

const waiting: (() => void)[] = [];

function callNext(): void {
  waiting.shift()!();
  if (waiting.length) setImmediate(callNext);
}

export const myTurn = (): Promise<void> =>
  new Promise((goOn) => {
    if (waiting.push(goOn) === 1) setImmediate(callNext);
  });
