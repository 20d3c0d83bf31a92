// A score on its way to the server, which takes one of a player in 5 s. A game for a school or a class sends two.
import type { Owner } from "../../core/record/owner.ts";
import { deliver } from "../client/deliver.ts";
import { isCurrentAccount } from "../client/reauth.ts";
import type { RoomRequestError } from "../client/request-error.ts";

/** Again only what nobody can have heard of: it would take a second of the three tries. */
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

/** One of three tries a day. The player looks at its answer, so it goes first. */
export function sendAttempt<Reply>(owner: Owner, request: () => Promise<Reply>): Promise<Reply> {
  const sent = send(owner, request);
  lastAttempt = sent.catch(() => {});
  return sent;
}

/** Nobody waits for the points of a game alone. */
export async function sendBehindAttempt<Reply>(owner: Owner, request: () => Promise<Reply>): Promise<Reply> {
  await lastAttempt;
  return send(owner, request);
}
