// Functions of rooms, matches and services for lower parts of the server, which would import them in a circle.
import { createAcademyService } from "./academy/academy-service.ts";
import { createConquestService } from "./conquest/conquest-service.ts";
import { createDuel } from "./matches/duels.ts";
import { initPermanentRooms } from "./matches/permanent-rooms.ts";
import { broadcastRoom } from "./rooms/room-view.ts";
import type { ServerHooks } from "./server-context.ts";

export const serverHooks: ServerHooks = {
  broadcastRoom,
  createDuel,
  initPermanentRooms,
  createConquestService,
  createAcademyService,
};
