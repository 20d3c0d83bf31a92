// The ranking of solo games: the sum of all scores of all time, of the week and of the day.

import { validatePlayerName } from "../../rules/player-names.ts";
import { provenFields } from "../accounts/proven-fields.ts";
import { dateNow } from "../date-now.ts";
import { trackAnalytics } from "../operator/analytics.ts";
import { logConnection } from "../operator/connection-log.ts";
import { getDayKey, getWeekStart } from "../period-keys.ts";
import { requireFairScore, requireFreePseudo, requireOneDevice } from "../request/abuse-guards.ts";
import { getClientIp } from "../request/client-address.ts";
import { routes } from "../request/routes.ts";
import { sanitizeNumber, sanitizeText, shortText } from "../request/sanitize.ts";
import { type Exchange, markRankingsDirty } from "../server-context.ts";
import type { SoloRankingEntry } from "./ranking-tables.ts";
import { listedIds, shownLooks, shownNationality } from "./shown-player.ts";
import { askedLimit, bestOf, placeOf, type ScoreOf } from "./standings.ts";

const FIELDS_MISSING = "playerId required";

/** Resets the scores of an ended week or day. */
function beginPeriods(entry: SoloRankingEntry, now: number): void {
  // Both keys come from the same moment, so the week and the day cannot disagree at midnight.
  const [weekStart, dayStart] = [getWeekStart(now), getDayKey(now)];
  // Must run before a new score is added. With 40 points from last week and a new score of 5, the
  // entry then holds 5 for this week, not 45. `totalScore` is left alone.
  if (entry.weekStart !== weekStart) Object.assign(entry, { weekStart, weeklyScore: 0 });
  if (entry.dayStart !== dayStart) Object.assign(entry, { dayStart, dailyScore: 0 });
}

/**
 * Creates a new object for each player, because `submit` changes the entry in place.
 */
const newEntry = (): SoloRankingEntry => ({
  playerName: "",
  totalScore: 0,
  weeklyScore: 0,
  dailyScore: 0,
  gamesPlayed: 0,
  nationality: "",
  school: "",
  lastPlayedAt: "",
  weekStart: "",
  dayStart: "",
});

/**
 * Returns true after refusals too, because it means that the request has been answered. The guards
 * send their own refusals, so the code after a failed guard only has to stop. Nothing in the
 * ranking changes until all of them have passed.
 */
function submit(exchange: Exchange<"POST /api/solo-rankings/submit">): true {
  const { server, request, body, reply, refuse } = exchange;
  const playerId = provenFields(exchange, ["playerId"], FIELDS_MISSING)?.playerId;
  if (!playerId) return true;
  const playerName = sanitizeText(body.playerName, "Joueur");
  const name = validatePlayerName(playerName);
  if (!name.ok) return refuse(400, name.error);
  if (!requireFreePseudo(exchange, "pseudo_conflict_solo", { playerId, playerName })) return true;
  if (!requireOneDevice(exchange, playerId)) return true;
  const score = sanitizeNumber(body.score);
  // The last guard, because it records the submission when it accepts one. If a later check
  // refused the request, the player would have used up a part of the hourly quota and would have
  // to wait without having scored.
  if (!requireFairScore(exchange, playerId, score)) return true;

  const entry = server.soloRankings.get(playerId) ?? newEntry();
  server.soloRankings.set(playerId, entry);
  // The sums below read the entry, so scores of an ended period must be gone by now.
  beginPeriods(entry, server.now());
  // The new values are all computed before any is assigned. A player with a total of 100, 30 this
  // week and 0 today who scores 20 gets 120, 50 and 20.
  Object.assign(entry, {
    playerName,
    nationality: shortText(body.nationality, entry.nationality),
    school: shortText(body.school, entry.school),
    totalScore: entry.totalScore + score,
    weeklyScore: entry.weeklyScore + score,
    dailyScore: entry.dailyScore + score,
    gamesPlayed: entry.gamesPlayed + 1,
    lastPlayedAt: dateNow(server),
  });
  markRankingsDirty(server);
  logConnection(exchange, "solo_score", {
    playerId,
    playerName,
    extra: `score=${score} level=${sanitizeText(body.level)}`,
  });
  trackAnalytics(server, "game", getClientIp(request));
  // Read after the update, so the total includes this game.
  return reply({ soloScore: score, totalScore: entry.totalScore });
}

/**
 * Undefined means that an entry does not count. A player with 0 points therefore gets no row from
 * `bestOf`, and `placeOf` gives the place 0 and leaves the player out of `totalPlayers`.
 */
const positive = (score: number): number | undefined => (score > 0 ? score : undefined);

const totalOf: ScoreOf<SoloRankingEntry> = ({ totalScore }) => positive(totalScore);

/**
 * Stored scores of a week or day are reset only when the player submits again, so a reader may
 * meet old ones. They count only if their key is the current one: 40 points from last week are
 * treated as 0, and the player is missing from the weekly list. Any other period, including an
 * unknown one, gives the total.
 */
export function scoreOfPeriod(period: string, now: number): ScoreOf<SoloRankingEntry> {
  // Computed once here and not for each entry, so one pass over the table compares all rows with
  // the same week and day.
  const [week, day] = [getWeekStart(now), getDayKey(now)];
  if (period === "weekly") return ({ weekStart, weeklyScore }) => positive(weekStart === week ? weeklyScore : 0);
  if (period === "daily") return ({ dayStart, dailyScore }) => positive(dayStart === day ? dailyScore : 0);
  return totalOf;
}

function list(exchange: Exchange<"GET /api/solo-rankings">): true {
  const { server, query, reply } = exchange;
  const period = query.get("period") ?? "total";
  // Without a usable `limit` in the query there are up to 100 rows. Other values are brought into
  // the range from 1 to 100.
  const best = bestOf(server.soloRankings, scoreOfPeriod(period, server.now()), askedLimit(query, 100));
  const idOf = listedIds(exchange);
  // `best` is already sorted, so the index gives the place. The second row has position 2 and,
  // unless it is the reader's own, the id `place_2`. Players with equal scores get successive
  // places.
  const rankings = best.map(({ playerId, entry, score }, i) => {
    const { playerName, gamesPlayed, nationality } = entry;
    return {
      playerId: idOf(playerId, i + 1),
      playerName,
      score,
      gamesPlayed,
      nationality: shownNationality(nationality),
      ...shownLooks(server.rankings.peek(playerId)?._syncedProfile),
      position: i + 1,
    };
  });
  return reply({ rankings, totalPlayers: rankings.length, period });
}

/** Returns the scores of the week and the day as stored, with the dates that they belong to. */
function show({ server, reply, refuse }: Exchange<"GET /api/solo-rankings/:playerId">, playerId: string): true {
  const entry = server.soloRankings.peek(playerId);
  if (!entry) return refuse(404, "Player not found");
  const { playerName, totalScore, weeklyScore, dailyScore, gamesPlayed } = entry;
  const { nationality, lastPlayedAt, weekStart, dayStart } = entry;
  // The place refers to the total score only. With totals of 50, 30 and 30 in table order, the
  // third player has one higher score and one equal score before him, so his position is 3.
  return reply({
    playerId,
    playerName,
    totalScore,
    weeklyScore,
    dailyScore,
    gamesPlayed,
    nationality,
    lastPlayedAt,
    weekStart,
    dayStart,
    ...placeOf(server.soloRankings, totalOf, playerId),
  });
}

export const soloRankingRoutes = routes({
  "POST /api/solo-rankings/submit": submit,
  "GET /api/solo-rankings": list,
  "GET /api/solo-rankings/:playerId": show,
});
