// The duel ratings of all time, of the week and of the day. They are public, so only listed fields are shown.

import type { RankedPlayer } from "../../rules/replies/ranking-replies.ts";
import { getDayKey, getWeekStart } from "../period-keys.ts";
import { routes } from "../request/routes.ts";
import type { Exchange, ServerContext } from "../server-context.ts";
import type { AccountEntry } from "../state/account-records.ts";
import { ELO_DEFAULT, getEloRank } from "./elo.ts";
import type { EloPeriodEntry } from "./ranking-tables.ts";
import { listedIds, shownLooks, shownNationality } from "./shown-player.ts";
import { askedLimit, bestOf, placeOf, type ScoreOf, type Table } from "./standings.ts";

/**
 * Both kinds of row have a name, a rating, wins and losses, so the same functions can rank either
 * table.
 */
type RatingEntry = AccountEntry | EloPeriodEntry;

/** A table of ratings. With `period` only the entries of the current week or day count. */
interface Ratings {
  table: Table<RatingEntry>;
  /**
   * The field that holds the key of the period, and the value it must have now.
   */
  period?: readonly [field: "weekStart" | "dayStart", start: string];
}

const allTime = ({ rankings }: ServerContext): Ratings => ({ table: rankings });
/**
 * The key is computed from the clock at each call, so a new week needs no reset: older rows simply
 * stop matching.
 */
const ofWeek = ({ weeklyScores, now }: ServerContext) =>
  ({ table: weeklyScores, period: ["weekStart", getWeekStart(now())] }) as const;
const ofDay = ({ dailyScores, now }: ServerContext) =>
  ({ table: dailyScores, period: ["dayStart", getDayKey(now())] }) as const;

/**
 * A missing or null row and a rating that is not a finite number do not count. In a weekly table a
 * row with weekStart "2026-04-13" stops counting as soon as the current key is that of the next
 * Monday.
 */
const counts = (entry: RatingEntry | undefined, { period }: Ratings): entry is RatingEntry =>
  Number.isFinite(entry?.elo) && (!period || (entry as EloPeriodEntry)[period[0]] === period[1]);

/**
 * Keeps the row of the current period. A missing or outdated one is replaced by a fresh row with
 * the default rating and no wins or losses, so results of an ended week never carry over.
 */
function getOrCreate(ratings: ReturnType<typeof ofWeek | typeof ofDay>, playerId: string, playerName: string) {
  const [field, start] = ratings.period;
  const known = ratings.table.get(playerId);
  const entry: EloPeriodEntry = counts(known, ratings)
    ? known
    : { playerName, elo: ELO_DEFAULT, wins: 0, losses: 0, [field]: start };
  // An empty name, the default of both callers, leaves the known name as it is.
  if (playerName) entry.playerName = playerName;
  ratings.table.set(playerId, entry);
  return entry;
}

export const getOrCreateWeekly = (server: ServerContext, playerId: string, playerName = ""): EloPeriodEntry =>
  getOrCreate(ofWeek(server), playerId, playerName);

export const getOrCreateDaily = (server: ServerContext, playerId: string, playerName = ""): EloPeriodEntry =>
  getOrCreate(ofDay(server), playerId, playerName);

// Public fields

const PUBLIC_FIELDS = [
  "playerName",
  "elo",
  "wins",
  "losses",
  "lastPlayedAt",
  "nationality",
  "weekStart",
  "dayStart",
] as const;

type PublicEntry = Partial<Pick<AccountEntry & EloPeriodEntry, (typeof PUBLIC_FIELDS)[number]>>;

/** The fields that every account has. */
type Rating = Pick<RankedPlayer, "playerName" | "elo" | "wins" | "losses">;

/**
 * Copies from a list of permitted fields instead of deleting secret ones, so a field newly added
 * to an account stays hidden until it is listed above.
 */
function stripToken(entry: PublicEntry): PublicEntry {
  const shown = PUBLIC_FIELDS.filter((field) => entry[field] !== undefined);
  return Object.fromEntries(shown.map((field) => [field, entry[field]]));
}

/** Adds nationality, title and avatar. The school, the gender and other personal data are never shown. */
function enrichEntry<Entry extends PublicEntry & { playerId: string }>(server: ServerContext, entry: Entry) {
  const account = server.rankings.peek(entry.playerId);
  // The nationality is taken out of the row here, so it comes back only if shownNationality
  // returns one.
  const { nationality: sent, ...shown } = entry;
  const known = { nationality: shownNationality(sent, account?.nationality), ...shownLooks(account?._syncedProfile) };
  // Empty values are dropped, so the reply has no key for them.
  return { ...shown, ...Object.fromEntries(Object.entries(known).filter(([, value]) => value)) };
}

/**
 * Gives undefined for a row that does not count, which keeps it out of the list.
 */
const ratingOf =
  (ratings: Ratings): ScoreOf<RatingEntry> =>
  (entry) =>
    counts(entry, ratings) ? entry.elo : undefined;

/** Returns null when the player has no rating in this period. */
function standingOf(ratings: Ratings, playerId: string) {
  const own = ratings.table.peek(playerId);
  if (!counts(own, ratings)) return null;
  return { own, rank: getEloRank(own.elo), ...placeOf(ratings.table, ratingOf(ratings), playerId) };
}

/** The place among all accounts. */
export const ratingPosition = (server: ServerContext, playerId: string): number =>
  standingOf(allTime(server), playerId)?.position ?? 0;

function rankingList(exchange: Exchange) {
  const { server, query } = exchange;
  const period = query.get("period") ?? "total";
  // Any other value of period means the ratings of all time, yet the reply repeats the value as it
  // was sent.
  const ratings = (period === "weekly" ? ofWeek : period === "daily" ? ofDay : allTime)(server);
  const idOf = listedIds(exchange);
  // The account is looked up by the real id, so the id is replaced only afterwards. For a stranger
  // in second place the reply then says "place_2".
  const rankings = bestOf(ratings.table, ratingOf(ratings), askedLimit(query, 50)).map(({ playerId, entry }, i) => ({
    ...enrichEntry(server, { playerId, ...(stripToken(entry) as Rating), rank: getEloRank(entry.elo) }),
    playerId: idOf(playerId, i + 1),
    position: i + 1,
  }));
  // This is the size of the table, including rows that do not count in the current period.
  return { rankings, totalPlayers: ratings.table.size, period };
}

function playerRanks(server: ServerContext, playerId: string) {
  const total = standingOf(allTime(server), playerId);
  // Without a rating of all time the route answers 404, even if a weekly or daily row exists.
  if (!total) return;
  // A null here is passed on, so the reply has weekly: null when the player has no row for this
  // week.
  const week = standingOf(ofWeek(server), playerId);
  const day = standingOf(ofDay(server), playerId);
  return {
    playerId,
    ...(stripToken(total.own) as Rating),
    rank: total.rank,
    position: total.position,
    totalPlayers: server.rankings.size,
    weekly: week && {
      weeklyElo: week.own.elo,
      weeklyWins: week.own.wins,
      weeklyLosses: week.own.losses,
      weeklyRank: week.rank,
      position: week.position,
      totalPlayers: week.totalPlayers,
    },
    daily: day && {
      dailyElo: day.own.elo,
      dailyWins: day.own.wins,
      dailyLosses: day.own.losses,
      dailyRank: day.rank,
      position: day.position,
      totalPlayers: day.totalPlayers,
    },
  };
}

export const rankingRoutes = routes({
  "GET /api/rankings": (exchange) => exchange.reply(rankingList(exchange)),
  "GET /api/rankings/:playerId": ({ server, reply, refuse }, playerId) => {
    const ranks = playerRanks(server, playerId);
    return ranks ? reply(ranks) : refuse(404, "Player not found");
  },
});
