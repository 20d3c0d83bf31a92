// Who stands where in a table, in one walk instead of sorting everybody. Equal scores keep the order of the table.

/** A stored table, of which rows are only looked at. */
export type Table<Entry> = ReadonlyMap<string, Entry> & { peek(key: string): Entry | undefined };

/** Undefined for an entry that does not count, nor need it count where it cannot exceed `least`. Old files hold empty ones. */
export type ScoreOf<Entry> = (entry: Entry, least?: number) => number | undefined;

/** The highest score first. */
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

/** From 1; 0 for a player who does not count. */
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

/** How many rows the query asks for. */
export function askedLimit(query: URLSearchParams, usual: number, max = 100): number {
  const asked = Number.parseInt(query.get("limit") ?? "", 10);
  return Number.isNaN(asked) ? usual : Math.min(Math.max(asked, 1), max);
}
