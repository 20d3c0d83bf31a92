// The most that the rules of the game give. A score above it was not played.
import { computeXpGain } from "../../core/catalogue/levels.ts";
import { CONTRE_MONTRE_DUREE, STYLES } from "../../core/catalogue/tables.ts";
import { BONUS_FACTOR, basePointsFor, comboFactor } from "../../game/play/answer-rules.ts";
import { MAX_PLAUSIBLE_SCORE } from "../server-limits.ts";

/** An answer has all of its points by then. Nobody reads a question, types its answer and goes on in less. */
const FASTEST_ANSWER_MS = 500;
const CLOCK_MS = CONTRE_MONTRE_DUREE * 1000;

/** So many questions in a row, each right and at once. Rounds of several players know no special questions. */
function bestRow(questions: number, seconds = 0): number {
  let points = 0;
  for (let combo = 1; combo <= questions && points < MAX_PLAUSIBLE_SCORE; combo++)
    points += basePointsFor(seconds) * comboFactor(combo);
  return Math.min(points, MAX_PLAUSIBLE_SCORE);
}

/** In a round against the clock that began so long ago. */
export const bestWithin = (ms: number): number => bestRow(Math.min(Math.max(ms, 0), CLOCK_MS) / FASTEST_ANSWER_MS);

/** In a round of this style that all play on the same questions. */
export const bestOfStyle = (style: string): number =>
  style === "contre_montre" ? bestWithin(CLOCK_MS) : bestRow(STYLES[style]?.questions ?? Number.POSITIVE_INFINITY);

/** In such a round that began so long ago. */
export const bestOfRound = (style: string, ms: number): number =>
  Math.min(bestOfStyle(style), bestRow(Math.max(ms, 0) / FASTEST_ANSWER_MS));

/** Of one question, when it may be a special one. */
export const BEST_ANSWER = basePointsFor(0) * comboFactor(Number.POSITIVE_INFINITY) * BONUS_FACTOR;

/** Of so many questions, any of which may be a special one. */
export const bestAttempt = (questions: number): number => bestRow(questions) * BONUS_FACTOR;

/** Points of who plays alone, one round after the other, with a right answer every second. Nobody keeps that up. */
export const bestAloneIn = (ms: number): number => (bestRow(CONTRE_MONTRE_DUREE, 1) * ms) / CLOCK_MS;

/** Experience of who plays one round after the other, in the same way. */
export function bestExperienceIn(ms: number): number {
  const answers = CONTRE_MONTRE_DUREE;
  const round = { correctes: answers, total: answers, meilleurCombo: answers, score: bestRow(answers, 1) };
  return (computeXpGain(round) * ms) / CLOCK_MS;
}
