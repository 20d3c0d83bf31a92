// Sends scores. The server accepts one score of a player in 5 s, and a game for a school or a class sends two.
import type { Owner } from "../../core/record/owner.ts";
import { deliver } from "../client/deliver.ts";
import { isCurrentAccount } from "../client/reauth.ts";
import type { RoomRequestError } from "../client/request-error.ts";

/** Repeats the request only when the server cannot have counted it. Otherwise it would use up a second attempt of the day. */
function send<Reply>(owner: Owner, request: () => Promise<Reply>): Promise<Reply> {
  let isUnheard = true;
  const ask = () =>
    request().catch((error: RoomRequestError) => {
      isUnheard = error.status === 429 || !navigator.onLine;
      throw error;
    });
  return deliver(ask, { isWanted: () => isUnheard && isCurrentAccount(owner) });
}

let lastAttempt: Promise<unknown> | undefined;

/** Sends one of the three attempts of a day. The player waits for its result, so it is sent before the solo score. */
export function sendAttempt<Reply>(owner: Owner, request: () => Promise<Reply>): Promise<Reply> {
  const sent = send(owner, request);
  lastAttempt = sent.catch(() => {});
  return sent;
}

/** Sends a score that nobody waits for, after the attempt. */
export async function sendBehindAttempt<Reply>(owner: Owner, request: () => Promise<Reply>): Promise<Reply> {
  await lastAttempt;
  return send(owner, request);
}
