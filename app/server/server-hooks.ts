// What the server asks of games that are not there yet. To fill one: import it here and name it in place of the neutral
// function.
import { createDuel } from "./matches/duels.ts";
import { broadcastRoom } from "./rooms/room-view.ts";
import type { ServerHooks } from "./server-context.ts";

const nothing = () => {};

export const serverHooks: ServerHooks = {
  broadcastRoom,

  createDuel,

  // permanent-rooms.ts
  initPermanentRooms: nothing,

  // conquest-server.ts, academy-server.ts
  createConquestService: null,
  createAcademyService: null,
};
