// The room server only listens on this computer. While it has a lesson, it is also opened to the local network.
import type { IncomingMessage, ServerResponse } from "node:http";
import { createServer, type Server, type Socket } from "node:net";
import { networkInterfaces } from "node:os";
import type { RoomServer } from "../app/server/room-server.ts";

/** Checked regularly, because a laptop may change its network during a lesson. */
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
    // Hands the connection over to the room server.
    const door = createServer({ allowHalfOpen: true, noDelay: true }, (socket) => {
      guests.set(socket, door);
      socket.once("close", () => guests.delete(socket));
      server.emit("connection", socket);
    });
    doors.set(address, door);
    // The address has disappeared or the port is in use. The next check tries again.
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

  // Opens the network at once, so that pupils can join as soon as the teacher has read the code.
  server.on("request", ({ url = "" }: IncomingMessage, response: ServerResponse) => {
    if (CREATE.test(url)) response.once("finish", look);
  });
  const looking = setInterval(look, LOOK_MS).unref();
  server.once("close", () => {
    clearInterval(looking);
    look();
  });
}
