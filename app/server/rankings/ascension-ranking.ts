// The ranking of the best climbs, of the week and of all time.
import { ASCENSION_QUESTIONS_PER_LEVEL, LEVELS } from "../../core/catalogue/tables.ts";
import { BONUS_FACTOR, basePointsFor, comboFactor } from "../../game/play/answer-rules.ts";
import { provenFields } from "../accounts/proven-fields.ts";
import { dateNow } from "../date-now.ts";
import { logConnection } from "../operator/connection-log.ts";
import { isPseudoAvailable, requireFairScore, requireOneDevice } from "../request/abuse-guards.ts";
import { routes } from "../request/routes.ts";
import { sanitizeNumber, sanitizeText, shownText } from "../request/sanitize.ts";
import { type Exchange, markRankingsDirty, type ServerContext } from "../server-context.ts";
import { getWeekKey } from "../week-keys.ts";
import type { AscensionEntry } from "./ranking-tables.ts";
import { listedIds } from "./shown-player.ts";
import { bestOf, placeOf, type ScoreOf } from "./standings.ts";

const MAX_NAME = 40;
const MAX_LABEL = 20;
/**
 * Both the default and the upper limit for the length of a list.
 */
const MAX_ROWS = 100;

/** The highest possible score: every answer is right, at once, and to a bonus question. */
function bestClimb(): number {
  // The combo grows with each answer, as none is wrong, and the stage rises after each full level.
  // With 10 questions per level, answers 1 to 10 would be stage 1 and answer 11 stage 2. `submit`
  // uses the sum as the highest score to accept.
  let points = 0;
  for (let answer = 1; answer <= ASCENSION_QUESTIONS_PER_LEVEL * LEVELS.length; answer++) {
    const stage = Math.ceil(answer / ASCENSION_QUESTIONS_PER_LEVEL);
    points += basePointsFor(0) * comboFactor(answer) * BONUS_FACTOR * stage;
  }
  return points;
}

/** The player's pseudonym rather than the first name, and never another player's pseudonym. */
const publicName = (server: ServerContext, playerId: string, sent: unknown): string =>
  [server.rankings.peek(playerId)?._syncedProfile?.onlinePseudo, sent]
    .map((name) => shownText(name, "", MAX_NAME))
    .find((name) => name && isPseudoAvailable(server, name, playerId)) ?? "Joueur";

/**
 * Turns 0 into undefined, so that an entry without points has no score instead of a score of 0.
 */
const positive = (score: number): number | undefined => (score > 0 ? score : undefined);

const allTime: ScoreOf<AscensionEntry> = ({ allTimeScore }) => positive(allTimeScore);
/**
 * A weekly score stored in another week counts as none. The entries therefore need no reset when a
 * week begins; `submit` resets one at the player's next climb.
 */
const inWeek =
  (week: string): ScoreOf<AscensionEntry> =>
  ({ weekStart, weeklyScore }) =>
    positive(weekStart === week ? weeklyScore : 0);

interface Climb {
  score: number;
  /** Index of the highest level reached. */
  level: number;
  label: string;
}

/**
 * What a new entry holds, and what the weekly fields return to in a new week.
 */
const NO_CLIMB: Climb = { score: 0, level: 0, label: "?" };

/** The best climb of the week and the best of all time are stored separately. */
const bestFields = (period: "weekly" | "allTime", { score, level, label }: Climb) => ({
  [`${period}Score`]: score,
  [`${period}MaxLevel`]: level,
  [`${period}MaxLevelLabel`]: label,
});

/**
 * The cast is needed because `bestFields` computes its keys, which the compiler cannot follow. It
 * will not report a new field of `AscensionEntry` that is missing here.
 */
const newEntry = () =>
  ({
    playerName: "",
    gamesPlayed: 0,
    lastPlayedAt: "",
    weekStart: "",
    ...bestFields("weekly", NO_CLIMB),
    ...bestFields("allTime", NO_CLIMB),
  }) as unknown as AscensionEntry;

/**
 * The checks come first, and each one that fails ends the request before anything is stored. After
 * that the climb updates the week's best and the all-time best independently.
 */
function submit(exchange: Exchange<"POST /api/ascension/submit">): true {
  const { server, body, reply } = exchange;
  const playerId = provenFields(exchange, ["playerId"], "playerId required")?.playerId;
  if (!playerId) return true;
  if (!requireOneDevice(exchange, playerId)) return true;
  const score = sanitizeNumber(body.score);
  if (!requireFairScore(exchange, playerId, score, bestClimb())) return true;

  const week = getWeekKey(server.now());
  // The level is rounded and held within the indexes of LEVELS, because it comes from the client.
  const climb: Climb = {
    score,
    level: Math.min(Math.max(Math.round(sanitizeNumber(body.maxLevelIdx)), 0), LEVELS.length - 1),
    label: shownText(body.maxLevelLabel, "?", MAX_LABEL),
  };
  const { ascensionRankings } = server;
  const entry = ascensionRankings.get(playerId) ?? newEntry();
  ascensionRankings.set(playerId, entry);
  // Must come before the comparison below, or a higher score from a former week would hide this
  // week's first climb.
  if (entry.weekStart !== week) Object.assign(entry, { weekStart: week, ...bestFields("weekly", NO_CLIMB) });
  // Only a higher score replaces the stored climb, together with its level and label; an equal one
  // leaves the earlier climb. With 0 this week and 500 of all time, a climb of 300 changes only
  // the weekly fields.
  for (const period of ["weekly", "allTime"] as const)
    if (score > entry[`${period}Score`]) Object.assign(entry, bestFields(period, climb));
  // Counts every accepted climb, whether or not it is a new best.
  entry.gamesPlayed++;
  entry.playerName = publicName(server, playerId, body.playerName);
  entry.lastPlayedAt = dateNow(server);
  markRankingsDirty(server);
  // The log gets the name that was sent, cleaned and cut, which may differ from the public name in
  // the ranking.
  const playerName = sanitizeText(body.playerName, "Joueur").slice(0, MAX_NAME);
  logConnection(exchange, "ascension_submit", { playerId, playerName, extra: `score=${score} palier=${climb.label}` });
  // The positions are looked up after the update, so they include this climb.
  return reply({
    weeklyScore: entry.weeklyScore,
    weeklyRank: placeOf(ascensionRankings, inWeek(week), playerId).position,
    allTimeScore: entry.allTimeScore,
    allTimeRank: placeOf(ascensionRankings, allTime, playerId).position,
  });
}

function list(exchange: Exchange<"GET /api/ascension/rankings">): true {
  const { server, query, reply } = exchange;
  // Any value other than "all" means the weekly ranking.
  const period = query.get("period") === "all" ? "all" : "weekly";
  const week = getWeekKey(server.now());
  // A limit that comes out as 0 becomes MAX_ROWS. Others are held between 1 and MAX_ROWS: -5 gives
  // 1 and 500 gives 100.
  const asked = Math.round(sanitizeNumber(query.get("limit"))) || MAX_ROWS;
  const limit = Math.min(Math.max(asked, 1), MAX_ROWS);
  // Pairs the score with the prefix of its fields, so that the level shown belongs to the same
  // climb as the score.
  const [scoreOf, best] = period === "all" ? ([allTime, "allTime"] as const) : ([inWeek(week), "weekly"] as const);
  const idOf = listedIds(exchange);
  // The rows come ranked, so the index plus 1 is the position passed to `idOf`.
  const rankings = bestOf(server.ascensionRankings, scoreOf, limit).map(({ playerId, entry, score }, i) => ({
    playerId: idOf(playerId, i + 1),
    playerName: entry.playerName,
    score,
    gamesPlayed: entry.gamesPlayed,
    maxLevel: entry[`${best}MaxLevel`],
    maxLevelLabel: entry[`${best}MaxLevelLabel`],
  }));
  return reply({ rankings, period, week });
}

export const ascensionRoutes = routes({
  "POST /api/ascension/submit": submit,
  "GET /api/ascension/rankings": list,
});
