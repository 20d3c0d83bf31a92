// Communicates with a browser over its debugging pipe: JSON messages that end with a zero byte, on file descriptors 3 and 4. No
// port is opened that other programs could use, and the browser ends when the pipe is closed.
import type { ChildProcess } from "node:child_process";
import type { Readable, Writable } from "node:stream";

/** The protocol has hundreds of message types. Each caller declares the few fields that it reads. */
// biome-ignore lint/suspicious/noExplicitAny: see above
export type Params = Record<string, any>;

export interface Debugger {
  send(method: string, params?: Params, sessionId?: string): Promise<Params>;
}

interface Message {
  id?: number;
  method: string;
  params: Params;
  sessionId?: string;
  result: Params;
  error?: { message: string };
}

export function connectPipe(
  browser: ChildProcess,
  onEvent: (method: string, params: Params, sessionId?: string) => void,
): Debugger {
  const output = browser.stdio[3] as Writable;
  const input = browser.stdio[4] as Readable;
  const waiting = new Map<number, { resolve(result: Params): void; reject(error: Error): void }>();
  let lastId = 0;
  let rest: Buffer = Buffer.alloc(0);

  function receive({ id, method, params, sessionId, result, error }: Message): void {
    if (id === undefined) {
      onEvent(method, params, sessionId);
      return;
    }
    const call = waiting.get(id);
    waiting.delete(id);
    if (error) call?.reject(new Error(error.message));
    else call?.resolve(result);
  }

  input.on("data", (piece: Buffer) => {
    rest = Buffer.concat([rest, piece]);
    for (let end = rest.indexOf(0); end >= 0; end = rest.indexOf(0)) {
      const message = rest.subarray(0, end).toString();
      rest = rest.subarray(end + 1);
      receive(JSON.parse(message));
    }
  });
  // When the browser ends, both streams report an error. Handling `close` is enough.
  input.on("error", () => {});
  output.on("error", () => {});
  input.on("close", () => {
    for (const { reject } of waiting.values()) reject(new Error("The browser is gone."));
    waiting.clear();
  });

  return {
    send(method, params = {}, sessionId) {
      const id = ++lastId;
      const answer = new Promise<Params>((resolve, reject) => waiting.set(id, { resolve, reject }));
      output.write(`${JSON.stringify({ id, method, params, sessionId })}\0`);
      return answer;
    },
  };
}
