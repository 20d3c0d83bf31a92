// The highest scores that the rules of the game allow. A higher score was not reached by playing.
import { computeXpGain } from "../../core/catalogue/levels.ts";
import { CONTRE_MONTRE_DUREE, STYLES } from "../../core/catalogue/tables.ts";
import { BONUS_FACTOR, basePointsFor, comboFactor } from "../../game/play/answer-rules.ts";
import { MAX_PLAUSIBLE_SCORE } from "../server-limits.ts";

/** Nobody can read a question, type the answer and continue in less time. Such an answer gets all speed points. */
const FASTEST_ANSWER_MS = 500;
const CLOCK_MS = CONTRE_MONTRE_DUREE * 1000;

/** The points for `questions` right answers in a row, each after `seconds`. Shared rounds have no special questions. */
function bestRow(questions: number, seconds = 0): number {
  let points = 0;
  for (let combo = 1; combo <= questions && points < MAX_PLAUSIBLE_SCORE; combo++)
    points += basePointsFor(seconds) * comboFactor(combo);
  return Math.min(points, MAX_PLAUSIBLE_SCORE);
}

/** The highest score in a round against the clock that began `ms` ago. */
export const bestWithin = (ms: number): number => bestRow(Math.min(Math.max(ms, 0), CLOCK_MS) / FASTEST_ANSWER_MS);

/** The highest score in a shared round of this style. */
export const bestOfStyle = (style: string): number =>
  style === "contre_montre" ? bestWithin(CLOCK_MS) : bestRow(STYLES[style]?.questions ?? Number.POSITIVE_INFINITY);

/** The highest score in a shared round of this style that began `ms` ago. */
export const bestOfRound = (style: string, ms: number): number =>
  Math.min(bestOfStyle(style), bestRow(Math.max(ms, 0) / FASTEST_ANSWER_MS));

/** The highest score of one question, if it may be a special one. */
export const BEST_ANSWER = basePointsFor(0) * comboFactor(Number.POSITIVE_INFINITY) * BONUS_FACTOR;

/** The highest score of an attempt with `questions` questions, if any of them may be a special one. */
export const bestAttempt = (questions: number): number => bestRow(questions) * BONUS_FACTOR;

/** The points of a player who plays round after round with a right answer every second. Nobody can keep that up. */
export const bestAloneIn = (ms: number): number => (bestRow(CONTRE_MONTRE_DUREE, 1) * ms) / CLOCK_MS;

/** The experience of the same player. */
export function bestExperienceIn(ms: number): number {
  const answers = CONTRE_MONTRE_DUREE;
  const round = { correctes: answers, total: answers, meilleurCombo: answers, score: bestRow(answers, 1) };
  return (computeXpGain(round) * ms) / CLOCK_MS;
}
