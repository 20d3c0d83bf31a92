// A score on its way to the server, which takes one of a player in 5 s. A game for a school or a class sends two.
import type { Owner } from "../../core/record/owner.ts";
import { isCurrentAccount, staleRequest } from "../client/reauth.ts";
import type { RoomRequestError } from "../client/request-error.ts";

const RETRY_AFTER_MS = 6000;

async function send<Reply>(owner: Owner, request: () => Promise<Reply>): Promise<Reply> {
  try {
    return await request();
  } catch (error) {
    if ((error as RoomRequestError).status !== 429) throw error;
  }
  await new Promise((resolve) => setTimeout(resolve, RETRY_AFTER_MS));
  if (!isCurrentAccount(owner)) throw staleRequest();
  return request();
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
