/*
 * Types the replies of the conquest routes: each returns the room's view under `room`, except
 * leaving, which only confirms with `left`, so callers must not expect a room there.
 */
import type { ConquestRoomView } from "../conquest/room-view.ts";

interface Answer {
  room: ConquestRoomView;
}

export interface ConquestReplies {
  "POST /api/conquest/create": Answer;
  "POST /api/conquest/join": Answer;
  "POST /api/conquest/ready": Answer;
  "POST /api/conquest/start": Answer;
  "POST /api/conquest/select": Answer;
  "POST /api/conquest/step": Answer;
  "POST /api/conquest/reset": Answer;
  "POST /api/conquest/commit": Answer;
  "POST /api/conquest/leave": { left: true };
  "POST /api/conquest/rematch": Answer;
  "GET /api/conquest/state": Answer;
}
