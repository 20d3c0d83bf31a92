// The progress of one pupil for his teacher or parents, taken from the data that the server already has.
import { isStorageRecord, listOf } from "../../core/record/record-shapes.ts";
import { streakOn } from "../../core/record/streak-days.ts";
import { praised, toPractise } from "../../rules/mastery.ts";
import type { PlayedOperation, StoredGame } from "../../rules/replies/class-replies.ts";
import { provenFields } from "../accounts/proven-fields.ts";
import { getDayKey } from "../period-keys.ts";
import { ELO_DEFAULT } from "../rankings/elo.ts";
import { ratingPosition } from "../rankings/rating-tables.ts";
import { shownBadges } from "../rankings/shown-player.ts";
import { scoreOfPeriod } from "../rankings/solo-rankings.ts";
import { routes } from "../request/routes.ts";
import { sanitizeNumber, shortText } from "../request/sanitize.ts";
import type { Exchange } from "../server-context.ts";
import type { SyncedProfile } from "../state/account-records.ts";
import { gamesOf, isManagedBy, pupilNames, pupilOf, schoolLevelOf } from "./class-members.ts";
import { storedGame, storedRecords } from "./stored-games.ts";

/** With fewer answers, a percentage is not meaningful. */
const MIN_ANSWERS = 3;
const RECENT_GAMES = 10;

/**
 * Entries that are not records are dropped, and the rest pass through storedGame, so the functions
 * below only meet plain values.
 */
const gamesIn = ({ historique }: SyncedProfile): StoredGame[] =>
  listOf(historique).filter(isStorageRecord).map(storedGame);

/** All synchronised games, by school level and operation. */
function playedBy(games: readonly StoredGame[]): PlayedOperation[] {
  const sums = new Map<string, PlayedOperation>();
  for (const game of games) {
    // The || also passes over a total of 0 or an empty text, so totalQuestions is used then. Games
    // without any questions or without an operation are left out.
    const total = Number(game.total || game.totalQuestions) || 0;
    const [niveau, operation] = [String(game.niveau ?? ""), String(game.operation || game.op || "")];
    if (total <= 0 || !operation) continue;
    // The pair is written as JSON so that two different pairs cannot give the same key, as "a" +
    // "bc" and "ab" + "c" would.
    const key = JSON.stringify([niveau, operation]);
    const sum = sums.get(key) ?? { niveau, operation, games: 0, right: 0, total: 0 };
    sums.set(key, sum);
    sum.games++;
    // Here ?? is needed: a correct of 0 is a real result and must not be replaced by correctes.
    sum.right += Number(game.correct ?? game.correctes) || 0;
    sum.total += total;
  }
  return [...sums.values()];
}

/** The highest rate comes first. */
function successRates(played: readonly PlayedOperation[]): { opId: string; pct: number }[] {
  // Adds up the answers of all school levels before dividing. With 8 of 10 at one level and 1 of 5
  // at another, the rate is 9 of 15, or 60 %, and not the average of 80 % and 20 %.
  const sums = new Map<string, { right: number; total: number }>();
  for (const { operation, right, total } of played) {
    const sum = sums.get(operation) ?? { right: 0, total: 0 };
    sums.set(operation, { right: sum.right + right, total: sum.total + total });
  }
  // The minimum also prevents a division by zero.
  return [...sums]
    .filter(([, { total }]) => total >= MIN_ANSWERS)
    .map(([opId, { right, total }]) => ({ opId, pct: Math.round((100 * right) / total) }))
    .sort((a, b) => b.pct - a.pct);
}

/**
 * A game without a date gives "", which comes last when the newest games are put first.
 */
const dateOf = (game: StoredGame) => String(game.date || game.timestamp || "");

/** The fields needed for an assessment. Others are omitted, because a class of thirty has thousands of games. */
const ASSESSED = [
  ...["date", "timestamp", "niveau", "operation", "op", "style"],
  ...["total", "correct", "correctes", "schoolLevelFixed"],
];

/**
 * The start belongs to the period and the end does not, so a game on the border of two adjoining
 * periods is counted once. A missing or unreadable date makes both comparisons false: such a game
 * is left out, and an unreadable limit gives an empty list.
 */
function gamesBetween(games: readonly StoredGame[], from: string, until: string): StoredGame[] {
  const [first, end] = [new Date(from), new Date(until)];
  const isBetween = ({ date, timestamp }: StoredGame) => {
    const played = new Date((date || timestamp) as string | number);
    return played >= first && played < end;
  };
  return games
    .filter(isBetween)
    .map((game) => Object.fromEntries(Object.entries(game).filter(([name]) => ASSESSED.includes(name))));
}

function showProgress(exchange: Exchange<"GET /api/classes/student-progress">): true {
  const { server, query, reply, refuse } = exchange;
  const fields = provenFields(
    exchange,
    ["teacherId", "accountToken", "playerId"],
    "teacherId, accountToken et playerId requis",
  );
  // provenFields has already sent the refusal, so the request is finished.
  if (!fields) return true;
  const { teacherId, playerId } = fields;
  // The right to see the pupil comes from one class or family that the adult manages and that
  // contains him. This has to be settled before any of his data is read. The first match also
  // supplies the name shown.
  const followed = [...server.teacherClasses.values()].find(
    (entry) => isManagedBy(entry, teacherId) && pupilOf(entry, playerId),
  );
  if (!followed) return refuse(403, "Cet élève n'est dans aucune de vos classes ou familles");

  // An account, solo ranking or synchronised profile may be missing. The fallbacks below then give
  // zeros, nulls and empty lists instead of an error.
  const account = server.rankings.peek(playerId);
  const solo = server.soloRankings.peek(playerId);
  const synced = account?._syncedProfile ?? {};
  const games = gamesIn(synced);
  // toSorted returns a copy, newest first. Both the ten recent games and the games of a period are
  // taken from it.
  const newest = games.toSorted((a, b) => dateOf(b).localeCompare(dateOf(a)));
  const played = playedBy(games);
  const rates = successRates(played);
  // The games of a period are added only if both limits are given. With one of them missing, the
  // reply has no games field.
  const [from, until] = [query.get("from"), query.get("until")];
  return reply({
    studentName: pupilNames(server, followed).get(playerId)!,
    school: shortText(synced.school),
    classe: schoolLevelOf(account),
    level: sanitizeNumber(synced.level) || 1,
    xp: sanitizeNumber(synced.xp),
    elo: account?.elo || ELO_DEFAULT,
    wins: account?.wins || 0,
    losses: account?.losses || 0,
    rank: ratingPosition(server, playerId),
    totalScore: solo?.totalScore || 0,
    gamesPlayed: gamesOf(account, solo),
    weeklyScore: (solo && scoreOfPeriod("weekly", server.now())(solo)) || 0,
    // Twelve hours ago, so that the streak does not end too early in any time zone.
    streakDays: streakOn(synced, getDayKey(server.now() - 43_200_000)),
    bestStreak: sanitizeNumber(synced.bestStreak),
    badges: shownBadges(synced),
    activityDays: listOf(synced.activityDays).filter((day) => typeof day === "string"),
    strongest: praised(rates) ?? null,
    weakest: toPractise(rates) ?? null,
    played,
    recentHistorique: newest.slice(0, RECENT_GAMES),
    ...(from && until && { games: gamesBetween(newest, from, until) }),
    recordsByOp: storedRecords(synced.records),
    lastSyncedAt: synced.syncedAt || null,
  });
}

export const pupilProgressRoutes = routes({ "GET /api/classes/student-progress": showProgress });
