// What a player has reached shall arrive: a network that is away for a moment costs nobody his game.
import type { RoomRequestError } from "./request-error.ts";

interface Delivery {
  /** False once the result would count no more, or for something else. */
  isWanted: () => boolean;
  pauseMs?: number;
  tries?: number;
}

/** The server takes no two results of a player within five seconds. */
const PAUSE_MS = 6000;
/** More than a minute: for so long it may refuse everybody at an address that sends too much. */
const TRIES = 12;

function mayPass({ status = 0, code, message }: RoomRequestError): boolean {
  // A page whose clock is fast has begun before the server did.
  const isEarly = status === 409 && message === "Duel not started";
  return status === 429 || (!code && (status === 0 || status >= 500 || isEarly));
}

export async function deliver<Reply>(
  send: () => Promise<Reply>,
  { isWanted, pauseMs = PAUSE_MS, tries = TRIES }: Delivery,
): Promise<Reply> {
  for (let i = 1; ; i++)
    try {
      return await send();
    } catch (error) {
      if (!mayPass(error as RoomRequestError) || i === tries || !isWanted()) throw error;
      await new Promise((wake) => setTimeout(wake, pauseMs));
      if (!isWanted()) throw error;
    }
}
