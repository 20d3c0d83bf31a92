// The routes of classroom rooms. Duels use the same paths.
import { openDuelStream } from "../matches/duel-stream.ts";
import { isDuelRoom } from "../matches/duels.ts";
import { routes, unaskedRoutes } from "../request/routes.ts";
import { createRoom, joinRoom, leaveRoom } from "./entering.ts";
import {
  changeChallenge,
  changeRound,
  changeSession,
  changeTeams,
  endLesson,
  exportRoom,
  resetRoom,
} from "./host-routes.ts";
import { readRoom, reportPresence, submitScore } from "./member-routes.ts";
import { restoreRoom } from "./restore.ts";
import { inRoom, requireRoomReader } from "./room-access.ts";
import { openRoomStream } from "./room-stream.ts";

/**
 * The duel check comes first because a duel has its own stream and must not go through the reader
 * check of classroom rooms. The result of `openRoomStream` is not used: it is false after a
 * refusal, but by then the request has its answer, so this still returns true.
 */
const follow = inRoom<"GET /api/rooms/:code/events">((exchange, room) => {
  if (isDuelRoom(room)) return openDuelStream(exchange, room);
  const reader = requireRoomReader(exchange, room);
  if (reader) openRoomStream(exchange, room, reader);
  return true;
});

/**
 * Each key is a method and a path, with `:code` in place of the room code. `answeringAll` reads
 * these lines from the type of the family, so removing one that the page requests, and that
 * nothing else answers, becomes a type error there.
 */
export const roomRoutes = routes({
  "POST /api/rooms/create": createRoom,
  "POST /api/rooms/:code/join": joinRoom,
  "POST /api/rooms/:code/leave": leaveRoom,
  "GET /api/rooms/:code/leaderboard": readRoom,
  "GET /api/rooms/:code/events": follow,
  "GET /api/rooms/:code/export": exportRoom,
  "POST /api/rooms/:code/presence": reportPresence,
  "POST /api/rooms/:code/submit": submitScore,
  "POST /api/rooms/:code/round": changeRound,
  "POST /api/rooms/:code/reset": resetRoom,
  "POST /api/rooms/:code/restore": restoreRoom,
  "POST /api/rooms/:code/end": endLesson,
  "POST /api/rooms/:code/challenge": changeChallenge,
  "POST /api/rooms/:code/teams": changeTeams,
  "POST /api/rooms/:code/session": changeSession,
});

/** The room's address alone is the same as `leaderboard`. */
export const roomAddressRoutes = unaskedRoutes({ "GET /api/rooms/:code": readRoom });
