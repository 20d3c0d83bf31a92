// The end of a program that runs a room server: once, and with everything written.
import type { RoomServer } from "./room-server.ts";

const PARENT_MS = 500;

export async function closeRoomServer(server: RoomServer): Promise<void> {
  await server.flushPersistence();
  const closed = new Promise((resolve) => server.close(resolve));
  // An open event stream would keep it from ever being closed.
  server.closeAllConnections();
  await closed;
  // What a last request changed while the first flush was writing.
  await server.flushPersistence();
}

/** Later signals wait for the same end: a terminal that closes sends two, faster than files are written. */
export function endOnSignals(end: () => unknown): void {
  let isEnding = false;
  const endOnce = () => {
    if (!isEnding) end();
    isEnding = true;
  };
  for (const signal of ["SIGINT", "SIGTERM", "SIGHUP"] as const) process.on(signal, endOnce);
  // That terminal no longer takes what is printed.
  for (const output of [process.stdout, process.stderr]) output.on("error", () => {});
  if (!process.env["npm_lifecycle_event"]) return;
  // npm ends the shell in which it has started this program, and many a shell does not pass the signal on.
  const shell = process.ppid;
  setInterval(() => process.ppid === shell || endOnce(), PARENT_MS).unref();
}
