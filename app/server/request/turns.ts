// Hundreds of requests may be due at one moment, as when the write ends that all of them waited for. They go on in small
// groups, so that others are answered in between, and the next write need not wait for the last of them to begin.

const GROUP_SIZE = 16;

const waiting: (() => void)[] = [];

function callNextGroup(): void {
  for (const goOn of waiting.splice(0, GROUP_SIZE)) goOn();
  if (waiting.length) setImmediate(callNextGroup);
}

export const myTurn = (): Promise<void> =>
  new Promise((goOn) => {
    if (waiting.push(goOn) === 1) setImmediate(callNextGroup);
  });
