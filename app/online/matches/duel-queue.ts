// Enters and leaves the queue of players who look for an opponent. The requests are sent one after the other, so that a quick
// change of mind does not leave the player in the queue.
import { ONLINE_SERVER_URL } from "../../core/sharing/addresses.ts";
import { localProfile } from "../client/identity.ts";
import { RoomClient } from "../client/room-client.ts";
import { duelSession, type MatchmakingSearch } from "./duel-session.ts";

let last: Promise<unknown> = Promise.resolve();

/** Starts `action` when all earlier requests have been answered or have failed. */
export function enqueueMatchmakingRequest<Reply>(action: () => Promise<Reply>): Promise<Reply> {
  const request = last.then(action);
  last = request.catch(() => {});
  return request;
}

export const isCurrentMatchmakingSearch = (search: MatchmakingSearch | null): boolean =>
  search?.active === true && search === duelSession.search;

export function stopMatchmakingSearch(search = duelSession.search, cancelOnServer = false): void {
  if (!search) return;
  search.active = false;
  search.unfollow?.();
  if (duelSession.search === search) duelSession.search = null;
  if (!cancelOnServer) return;
  const { playerId, accountToken } = search;
  enqueueMatchmakingRequest(() =>
    RoomClient.cancelMatchmaking(ONLINE_SERVER_URL, playerId, localProfile(playerId)?.accountToken || accountToken),
  ).catch(() => {});
}
