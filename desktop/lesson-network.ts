// The room server belongs to the window, on this computer alone. While it has a lesson, the school's network reaches it too.
import type { IncomingMessage, ServerResponse } from "node:http";
import { createServer, type Server, type Socket } from "node:net";
import { networkInterfaces } from "node:os";
import type { RoomServer } from "../app/server/room-server.ts";

/** A laptop changes its network in the middle of a lesson. */
const LOOK_MS = 5000;
const CREATE = /^\/api\/rooms\/create(\?|$)/;

const ownAddresses = (): string[] =>
  Object.values(networkInterfaces())
    .flat()
    .filter((entry) => entry?.family === "IPv4" && !entry.internal)
    .map((entry) => entry!.address);

const hasLesson = ({ roomState }: RoomServer): boolean =>
  [...roomState.values()].some(({ mode }) => mode === "classroom");

export function openToLessons(server: RoomServer, port: number, addresses = ownAddresses): void {
  const doors = new Map<string, Server>();
  const guests = new Map<Socket, Server>();

  function open(address: string): void {
    // The room server takes the connection as one of its own.
    const door = createServer({ allowHalfOpen: true, noDelay: true }, (socket) => {
      guests.set(socket, door);
      socket.once("close", () => guests.delete(socket));
      server.emit("connection", socket);
    });
    doors.set(address, door);
    // An address that has just gone, or is taken: the next look tries again.
    door.on("error", () => void doors.delete(address));
    door.listen({ host: address, port });
  }

  function look(): void {
    const wanted = server.listening && hasLesson(server) ? addresses() : [];
    for (const [address, door] of doors) {
      if (wanted.includes(address)) continue;
      doors.delete(address);
      door.close();
      for (const [socket, way] of guests) if (way === door) socket.destroy();
    }
    for (const address of wanted) if (!doors.has(address)) open(address);
  }

  // Before the teacher has read the code, pupils can come in.
  server.on("request", ({ url = "" }: IncomingMessage, response: ServerResponse) => {
    if (CREATE.test(url)) response.once("finish", look);
  });
  const looking = setInterval(look, LOOK_MS).unref();
  server.once("close", () => {
    clearInterval(looking);
    look();
  });
}
