// The effects of a finished duel on its two players.

import type { DuelStanding } from "../../rules/replies/live-replies.ts";
import { getOrCreateRanking } from "../accounts/accounts.ts";
import { dateNow } from "../date-now.ts";
import { getDayKey } from "../period-keys.ts";
import { computeEloChange, getEloRank } from "../rankings/elo.ts";
import { getOrCreateDaily, getOrCreateWeekly } from "../rankings/rating-tables.ts";
import { markRankingsDirty, type ServerContext } from "../server-context.ts";
import type { AccountEntry } from "../state/account-records.ts";
import type { DuelRecord } from "../state/room-records.ts";

export const LOWEST_RATING = 100;
const GOOD_ACCURACY = 80;

type Pair<Item> = readonly [Item, Item];

/** The results of `work` for the first and the second player. */
const both = <Item>(work: (i: 0 | 1) => Item): Pair<Item> => [work(0), work(1)];

/** A record by player id, without a prototype: an id may be any text, for example "toString". */
export const byPlayer = <Value>(entries: Iterable<readonly [string, Value]> = []): Record<string, Value> =>
  Object.assign(Object.create(null), Object.fromEntries(entries));

interface Rated {
  elo: number;
  wins: number;
  losses: number;
}

/** `outcome` is 1 when the first player has won, and 0.5 for a draw. Returns the changes before the lower limit. */
function rate(players: Pair<Rated>, outcome: number): Pair<number> {
  const results = [outcome, 1 - outcome] as const;
  const changes = both((i) => computeEloChange(players[i].elo, players[1 - i]!.elo, results[i]));
  both((i) => {
    const player = players[i];
    player.elo = Math.max(LOWEST_RATING, player.elo + changes[i]);
    if (results[i] === 1) player.wins++;
    if (results[i] === 0) player.losses++;
  });
  return changes;
}

/** The winner gets a card for one duel a day. */
function rewardOf(account: AccountEntry, winnerId: string, accuracy: number, day: string): DuelRecord["cardReward"] {
  if (account._lastDuelCardDate === day) return { winnerId, rarity: null, reason: "duel_won_capped", accuracy };
  account._lastDuelCardDate = day;
  return { winnerId, rarity: accuracy >= GOOD_ACCURACY ? "rare" : "commune", reason: "duel_won", accuracy };
}

const standingOf = ({ elo, wins, losses }: AccountEntry): DuelStanding => ({
  elo,
  rank: getEloRank(elo),
  wins,
  losses,
});

/** Writes the outcome into the duel and, except for friendly duels, into the ratings. */
export function settleDuel(server: ServerContext, duel: DuelRecord): void {
  const ids = [duel.player1, duel.player2] as const;
  const [first, second] = both((i) => duel.results?.[ids[i]]?.score ?? 0);
  const accounts = both((i) => getOrCreateRanking(server, ids[i]));
  const outcome = first === second ? 0.5 : Number(first > second);
  let changes: Pair<number> = [0, 0];
  duel.winner = outcome === 0.5 ? null : ids[1 - outcome]!;
  if (!duel.friendly) {
    changes = rate(accounts, outcome);
    for (const periodEntry of [getOrCreateWeekly, getOrCreateDaily])
      rate(
        both((i) => periodEntry(server, ids[i], accounts[i].playerName)),
        outcome,
      );
    for (const account of accounts) account.lastPlayedAt = dateNow(server);
    if (duel.winner !== null) {
      const accuracy = duel.results?.[duel.winner]?.accuracy ?? 0;
      duel.cardReward = rewardOf(accounts[1 - outcome]!, duel.winner, accuracy, getDayKey(server.now()));
    }
    markRankingsDirty(server);
  }
  duel.eloChanges = byPlayer(both((i) => [ids[i], changes[i]] as const));
  duel.rankings = byPlayer(both((i) => [ids[i], standingOf(accounts[i])] as const));
}
