// Starts and stops the room server of the desktop process. Pupils on the school's network join the rooms that it hosts.
import { connect } from "node:net";
import { closeRoomServer } from "../app/server/ending.ts";
import type { RoomServer, RoomServerOptions } from "../app/server/room-server.ts";
import { openToLessons } from "./lesson-network.ts";

export const ROOM_SERVER_PORT = 31845;
/** The longest time for closing. After that, the program would seem to hang. */
const STOP_MS = 5000;

export interface RoomServerManager {
  /** Resolves with the running server, or null when it could not be started. Never rejects. */
  start(): Promise<RoomServer | null>;
  /** Resolves when everything was written and the server is closed. */
  stop(): Promise<void>;
  getServer(): RoomServer | null;
}

interface RoomServerManagerOptions {
  /** The key that identifies requests of the window. */
  windowKey?: string;
  createRoomServer: (options: RoomServerOptions) => RoomServer;
  port?: number;
  logger?: Pick<Console, "warn" | "error">;
}

export function createRoomServerManager({
  createRoomServer,
  windowKey,
  port = ROOM_SERVER_PORT,
  logger = console,
}: RoomServerManagerOptions): RoomServerManager {
  if (typeof createRoomServer !== "function") throw new TypeError("createRoomServer is required");
  let held: RoomServer | null = null;
  let starting: Promise<RoomServer | null> | null = null;
  /** All servers that have listened. After an error a server is no longer used, but may still have to write. */
  const opened = new Set<RoomServer>();

  async function launch(): Promise<RoomServer | null> {
    let server: RoomServer | undefined;
    try {
      server = createRoomServer({ port, hostname: "127.0.0.1", ...(windowKey && { windowKey }) });
      openToLessons(server, port);
      await server.start();
    } catch (error) {
      // Its timers would otherwise overwrite the files of the copy that uses the port.
      server?.close();
      const { code } = error as NodeJS.ErrnoException;
      // Another copy of the application uses both the port and the data folder. A server on another port uses the folder only.
      if (code === "EADDRINUSE" || (code === "DATA_FOLDER_IN_USE" && (await isAnswered(port))))
        logger.warn(`Room server not started: port ${port} is already in use.`);
      else logger.error("Room server failed to start", error);
      return null;
    }
    const running = server;
    running.on("error", (error) => {
      logger.error("Room server error", error);
      if (held === running) held = null;
    });
    opened.add(running);
    return running;
  }

  return {
    getServer: () => held,
    start() {
      if (held) return Promise.resolve(held);
      starting ??= launch().then((server) => {
        starting = null;
        held = server;
        return server;
      });
      return starting;
    },
    async stop() {
      await starting;
      held = null;
      const servers = [...opened];
      opened.clear();
      const limit = new Promise((resolve) => setTimeout(resolve, STOP_MS).unref());
      await Promise.race([Promise.all(servers.map(closeRoomServer)), limit]);
    },
  };
}

const isAnswered = (port: number) =>
  new Promise<boolean>((resolve) => {
    const probe = connect(port, "127.0.0.1", () => {
      probe.destroy();
      resolve(true);
    }).on("error", () => resolve(false));
  });
