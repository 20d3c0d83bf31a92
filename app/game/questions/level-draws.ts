// Draws random numbers according to the school level and the adaptive bonus.

import { isNiveau, LEVELS, type Niveau } from "../../core/catalogue/tables.ts";
import { state } from "../../core/game-state.ts";
import { pick, rand } from "../../core/random.ts";

/** The level for which questions are made. */
export const currentLevel = (): Niveau => (isNiveau(state.niveau) ? state.niveau : "concours");

export const isFromLevel = (first: Niveau): boolean => LEVELS.indexOf(currentLevel()) >= LEVELS.indexOf(first);

const BONUS_CAPS: Partial<Record<Niveau, number>> = { ce1: 3, ce2: 4, cm1: 5, cm2: 6 };

/** Limits the adaptive bonus to what suits the game's level. */
export function classicDifficultyBonus(value: unknown): number {
  const bonus = Math.floor(Number(value));
  return Number.isFinite(bonus) ? Math.min(Math.max(bonus, 0), BONUS_CAPS[currentLevel()] ?? 12) : 0;
}

/** Each point of the bonus, up to `cap` points, adds `step` to the upper bound. */
export type Range = readonly [low: number, high: number, step?: number, cap?: number];

export const upperBound = ([, high, step = 0, cap = Infinity]: Range, bonus: number): number =>
  high + step * Math.min(bonus, cap);

export const drawRange = (range: Range, bonus: number): number => rand(range[0], upperBound(range, bonus));

/** Uses a random number only if there is a choice. */
export const choose = <T>(list: readonly T[]): T => (list.length > 1 ? pick(list) : list[0]!);
