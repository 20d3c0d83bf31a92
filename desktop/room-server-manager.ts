// The room server inside the desktop process: pupils on the school's network join rooms that this computer hosts.
import { connect } from "node:net";
import { closeRoomServer } from "../app/server/ending.ts";
import type { RoomServer, RoomServerOptions } from "../app/server/room-server.ts";
import { openToLessons } from "./lesson-network.ts";

export const ROOM_SERVER_PORT = 31845;
/** A quit that waits longer than this would look like a program that hangs. */
const STOP_MS = 5000;

export interface RoomServerManager {
  /** The running server, or null when it could not start. Never rejects. */
  start(): Promise<RoomServer | null>;
  /** Settles when everything is written and the server is closed. */
  stop(): Promise<void>;
  getServer(): RoomServer | null;
}

interface RoomServerManagerOptions {
  /** With which the window proves itself to the server. */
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
  /** Everything that listened: a server that reported an error is no longer held, but may still have to write. */
  const opened = new Set<RoomServer>();

  async function launch(): Promise<RoomServer | null> {
    let server: RoomServer | undefined;
    try {
      server = createRoomServer({ port, hostname: "127.0.0.1", ...(windowKey && { windowKey }) });
      openToLessons(server, port);
      await server.start();
    } catch (error) {
      // Its timers would go on writing over the files of the copy that holds the port.
      server?.close();
      const { code } = error as NodeJS.ErrnoException;
      // Another copy holds the port and the folder of the accounts; a server on another port only the folder.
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
