// The time on the server's clock, because the clocks of pupils' computers may be wrong. An answer may take a while to arrive at
// a slow computer, so the quickest of the last answers gives the time.
import type { RoomView } from "../../rules/replies/room-replies.ts";

const ANSWERS = 10;

const heard = { createdAt: "", ahead: [] as number[] };

/** `room` must be an answer that has just arrived. */
export function noteServerTime({ createdAt, updatedAt }: RoomView): void {
  // Another room may be on another server.
  if (heard.createdAt !== createdAt) Object.assign(heard, { createdAt, ahead: [] });
  heard.ahead = [Date.parse(updatedAt) - performance.now(), ...heard.ahead].slice(0, ANSWERS);
}

export const serverNow = (): number => performance.now() + Math.max(...heard.ahead);
