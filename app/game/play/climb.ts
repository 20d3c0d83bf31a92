// The climb: every five answers, right or wrong, a level higher, until the last.

import type { GameRules } from "../../core/activity.ts";
import { ASCENSION_LEVELS, ASCENSION_QUESTIONS_PER_LEVEL } from "../../core/catalogue/tables.ts";
import { state } from "../../core/game-state.ts";

export interface Climb {
  /** Place of the level in `ASCENSION_LEVELS`. */
  stage: number;
  /** Given at this level. */
  answers: number;
  /** The last level is behind the player. */
  done: boolean;
}

/** `reached` tells the player about the level; it may fail without harm. */
export const climbRules = (climb: Climb, reached: (level: string) => void): GameRules => ({
  factor: () => climb.stage + 1,
  answered: () => goOn(climb, reached),
  isOver: () => climb.done,
});

function goOn(climb: Climb, reached: (level: string) => void): void {
  climb.answers++;
  if (climb.answers < ASCENSION_QUESTIONS_PER_LEVEL) return;
  const level = ASCENSION_LEVELS[climb.stage + 1];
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
