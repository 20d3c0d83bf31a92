// Ends a program that runs a room server, after everything was written to disk.
import type { RoomServer } from "./room-server.ts";

const PARENT_MS = 500;

export async function closeRoomServer(server: RoomServer): Promise<void> {
  await server.flushPersistence();
  const closed = new Promise((resolve) => server.close(resolve));
  // Otherwise an open event stream would keep the server from closing.
  server.closeAllConnections();
  await closed;
  // Writes changes of the last requests, made while the first flush was running.
  await server.flushPersistence();
}

/** Only the first signal counts. A terminal that is closed sends two, the second one before the files are written. */
export function endOnSignals(end: () => unknown): void {
  let isEnding = false;
  const endOnce = () => {
    if (!isEnding) end();
    isEnding = true;
  };
  for (const signal of ["SIGINT", "SIGTERM", "SIGHUP"] as const) process.on(signal, endOnce);
  // Writing to the closed terminal would cause an error.
  for (const output of [process.stdout, process.stderr]) output.on("error", () => {});
  if (!process.env["npm_lifecycle_event"]) return;
  // npm starts this program in a shell and ends only the shell, which often does not pass the signal on. So the program ends
  // when its parent process changes.
  const shell = process.ppid;
  setInterval(() => process.ppid === shell || endOnce(), PARENT_MS).unref();
}
