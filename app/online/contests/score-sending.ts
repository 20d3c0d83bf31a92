// A score on its way to the server, which takes one of a player in 5 s. A game for a school or a class sends two.
import type { RequestOwner } from "../client/reauth.ts";
import { teacherRequestCurrent, teacherStaleRequest } from "../client/reauth.ts";
import type { RoomRequestError } from "../client/request-error.ts";

const RETRY_AFTER_MS = 6000;

export async function sendScore<Reply>(owner: RequestOwner, send: () => Promise<Reply>): Promise<Reply> {
  try {
    return await send();
  } catch (error) {
    if ((error as RoomRequestError).status !== 429) throw error;
  }
  await new Promise((resolve) => setTimeout(resolve, RETRY_AFTER_MS));
  if (!teacherRequestCurrent(owner)) throw teacherStaleRequest();
  return send();
}
