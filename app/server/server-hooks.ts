// What the frame of the server and its lower parts ask of rooms, matches and services, which stand on them. Named here alone,
// so that nothing imports in a circle.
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
