// The time on the server's clock. Those of the pupils' computers say what they like, and an answer may take a while to
// come to a slow one: of the last few answers, the quickest tells the time.
import type { RoomView } from "../../rules/replies/room-replies.ts";

const ANSWERS = 10;

const heard = { createdAt: "", ahead: [] as number[] };

/** `room` is the answer to a sign of life, which has just come. */
export function noteServerTime({ createdAt, updatedAt }: RoomView): void {
  // Another room may have another server.
  if (heard.createdAt !== createdAt) Object.assign(heard, { createdAt, ahead: [] });
  heard.ahead = [Date.parse(updatedAt) - performance.now(), ...heard.ahead].slice(0, ANSWERS);
}

export const serverNow = (): number => performance.now() + Math.max(...heard.ahead);
