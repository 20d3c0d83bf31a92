/*
 * Runs the manager against real room servers on a free port and in a temporary folder. Two
 * managers that share both play two copies of the application, and file times show whether the
 * second one wrote anything. The last test replaces the server by a function that throws.
 */
import { readdirSync, readFileSync, statSync } from "node:fs";
import { connect } from "node:net";
import { join } from "node:path";
import { expect, test, vi } from "vitest";
import { createRoomServer } from "../app/server/room-server.ts";
import { emptyFolder, freePort } from "../app/server/testing.ts";
import { createRoomServerManager } from "./room-server-manager.ts";

/**
 * Wraps the real `createRoomServer` in a spy that sets the data folder, because the manager passes
 * none.
 */
function open(port: number, dataDir: string) {
  for (const level of ["log", "warn"] as const) vi.spyOn(console, level).mockReturnValue();
  const build = vi.fn((options) => createRoomServer({ ...options, dataDir }));
  const logger = { warn: vi.fn(), error: vi.fn() };
  return { build, logger, rooms: createRoomServerManager({ createRoomServer: build, port, logger }) };
}

/**
 * Pairs each name with its modification time, so that rewriting a file with the same content also
 * counts as a change.
 */
const contents = (folder: string) =>
  readdirSync(folder, { recursive: true, encoding: "utf8" }).map((name) => [
    name,
    statSync(join(folder, name)).mtimeMs,
  ]);

test("writes the last changes when it stops, and does not touch the files of another copy", async () => {
  const port = await freePort();
  const dataDir = emptyFolder();
  const first = open(port, dataDir);
  // The second call comes while the first is still starting and shares its promise. The third,
  // below, gets the server that is already held.
  const [server, same] = await Promise.all([first.rooms.start(), first.rooms.start()]);
  expect(server && same === server && (await first.rooms.start()) === server).toBe(true);
  expect(first.build).toHaveBeenCalledOnce();

  const before = contents(dataDir);
  const second = open(port, dataDir);
  expect([await second.rooms.start(), second.rooms.getServer()]).toEqual([null, null]);
  expect(second.logger.warn.mock.calls).toEqual([[`Room server not started: port ${port} is already in use.`]]);
  await second.rooms.stop();
  expect(contents(dataDir)).toEqual(before);

  // A request that never ends must not delay stopping.
  const stream = connect(port, "127.0.0.1").on("error", () => {});
  // Announces a body of 9 bytes and sends none, so the server keeps waiting for it.
  stream.write("POST /api/beta-signup HTTP/1.1\r\nHost: x\r\nContent-Length: 9\r\n\r\n");
  const body = JSON.stringify({ email: "lea@example.com", role: "eleve", consent: true });
  expect((await fetch(`http://127.0.0.1:${port}/api/beta-signup`, { method: "POST", body })).status).toBe(200);
  // After this error the server is no longer used, but its changes must still be written.
  server!.emit("error", new Error("accept failed"));
  // The error only clears the held server. The manager still has it in its set of opened ones,
  // which is how `stop` can close it.
  expect(first.rooms.getServer()).toBeNull();
  await first.rooms.stop();
  expect(server!.listening).toBe(false);
  expect(readFileSync(join(dataDir, "rankings.json"), "utf8")).toContain("lea@example.com");
});

test("continues without a room server if it cannot be created", async () => {
  const logger = { warn: vi.fn(), error: vi.fn() };
  const fault = new Error("no secret");
  const rooms = createRoomServerManager({
    createRoomServer() {
      throw fault;
    },
    logger,
  });
  // An error without a code is logged as an error, not as the warning about a used port.
  expect(await rooms.start()).toBeNull();
  expect(logger.error).toHaveBeenCalledWith("Room server failed to start", fault);
  await rooms.stop();
});
