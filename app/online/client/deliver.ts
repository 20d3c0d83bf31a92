// Sends a game result again until the server accepts it, so that a short network failure does not lose it.
import type { RoomRequestError } from "./request-error.ts";

interface Delivery {
  /** False once the result would no longer count, or would count for another game. */
  isWanted: () => boolean;
  pauseMs?: number;
  tries?: number;
}

/** The server refuses a second result of the same player within five seconds. */
const PAUSE_MS = 6000;
/** Together more than a minute: that is how long the rate limit may refuse all requests of an address. */
const TRIES = 12;

function mayPass({ status = 0, code, message }: RoomRequestError): boolean {
  // If the clock of the device is fast, the page starts the duel before the server does.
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
