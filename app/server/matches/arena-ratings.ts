/*
 * Turns the order of elimination in a finished arena into places, and books wins, losses and
 * rating changes on the players' accounts.
 */
import { getOrCreateRanking } from "../accounts/accounts.ts";
import { dateNow } from "../date-now.ts";
import { markRankingsDirty, type ServerContext } from "../server-context.ts";
import type { BrLobby } from "../state/room-records.ts";
import { LOWEST_RATING } from "./duel-outcome.ts";

/** The winner gains more the more players there were. The others gain or lose up to 5 points, depending on their place. */
export const ratingChange = (placement: number, players: number): number =>
  placement === 1
    ? Math.round(20 * Math.log2(players))
    : Math.round(10 * ((players - placement) / (players - 1) - 0.5));

export function rateArena(server: ServerContext, { players, eliminatedIds }: BrLobby): void {
  for (const { playerId, playerName } of players) {
    const fall = eliminatedIds.indexOf(playerId);
    // The first id in `eliminatedIds` was out first and gets the last place: of 4 players, index 0
    // gives place 4 and index 2 gives place 2. An id that is missing there has won.
    const placement = fall < 0 ? 1 : players.length - fall;
    const account = getOrCreateRanking(server, playerId, playerName);
    if (placement === 1) account.wins++;
    else account.losses++;
    account.elo = Math.max(LOWEST_RATING, account.elo + ratingChange(placement, players.length));
    account.lastPlayedAt = dateNow(server);
  }
  markRankingsDirty(server);
}
