// What the server asks of games that are not there yet. To fill one: import it here and name it in place of the neutral
// function.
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
