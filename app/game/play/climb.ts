// The climb: after every five answers, right or wrong, the level rises, up to the last level.

import type { GameRules } from "../../core/activity.ts";
import { ASCENSION_QUESTIONS_PER_LEVEL, LEVELS } from "../../core/catalogue/tables.ts";
import { state } from "../../core/game-state.ts";

export interface Climb {
  /** The position of the level in `LEVELS`. */
  stage: number;
  /** The number of answers at this level. */
  answers: number;
  /** True after the last level. */
  done: boolean;
}

/** `reached` informs the player about a new level. Errors in it are ignored. */
export const climbRules = (climb: Climb, reached: (level: string) => void): GameRules => ({
  factor: () => climb.stage + 1,
  answered: () => goOn(climb, reached),
  isOver: () => climb.done,
});

function goOn(climb: Climb, reached: (level: string) => void): void {
  climb.answers++;
  if (climb.answers < ASCENSION_QUESTIONS_PER_LEVEL) return;
  const level = LEVELS[climb.stage + 1];
  if (!level) {
    climb.done = true;
    return;
  }
  climb.stage++;
  climb.answers = 0;
  state.niveau = level;
  try {
    reached(level);
  } catch (error) {
    console.warn("[Tallyfox] stage notice:", error);
  }
}
