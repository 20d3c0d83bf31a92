// Finds the best rows of a table, or the place of one player, in one pass instead of sorting. Equal scores keep the order of
// the table.

/** A stored table whose rows are only read. Rows from stored files may be empty. */
export type Table<Entry> = ReadonlyMap<string, Entry> & { peek(key: string): Entry | undefined };

/** Returns undefined for an entry that does not count. It may also do so when the score cannot exceed `least`. */
export type ScoreOf<Entry> = (entry: Entry, least?: number) => number | undefined;

/** Sorted by score, the highest first. */
export function bestOf<Entry>(
  table: Table<Entry>,
  scoreOf: ScoreOf<Entry>,
  limit: number,
): { playerId: string; entry: Entry; score: number }[] {
  const best: { playerId: string; entry: Entry; score: number }[] = [];
  for (const [playerId, entry] of table) {
    const least = best.length === limit ? best.at(-1)!.score : Number.NEGATIVE_INFINITY;
    const score = entry ? scoreOf(entry, least) : undefined;
    if (score === undefined || score <= least) continue;
    const place = best.findLastIndex((other) => other.score >= score) + 1;
    best.splice(place, 0, { playerId, entry, score });
    best.length = Math.min(best.length, limit);
  }
  return best;
}

/** The place starts at 1. It is 0 for a player who does not count. */
export function placeOf<Entry>(
  table: Table<Entry>,
  scoreOf: ScoreOf<Entry>,
  playerId: string,
): { position: number; totalPlayers: number } {
  const player = table.peek(playerId);
  const own = player ? scoreOf(player) : undefined;
  let ahead = 0;
  let totalPlayers = 0;
  let isBehind = false;
  for (const [id, entry] of table) {
    const score = entry ? scoreOf(entry) : undefined;
    if (score === undefined) continue;
    totalPlayers++;
    isBehind ||= id === playerId;
    if (own !== undefined && (score > own || (score === own && !isBehind))) ahead++;
  }
  return { position: own === undefined ? 0 : ahead + 1, totalPlayers };
}

/** The number of rows that the query asks for. */
export function askedLimit(query: URLSearchParams, usual: number, max = 100): number {
  const asked = Number.parseInt(query.get("limit") ?? "", 10);
  return Number.isNaN(asked) ? usual : Math.min(Math.max(asked, 1), max);
}
