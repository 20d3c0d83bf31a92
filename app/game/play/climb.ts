// The climb: every five answers, right or wrong, a level higher, until the last.

import type { GameRules } from "../../core/activity.ts";
import { ASCENSION_LEVELS, ASCENSION_QUESTIONS_PER_LEVEL } from "../../core/catalogue/tables.ts";
import { state } from "../../core/game-state.ts";

/** `reached` tells the player about the level; it may fail without harm. */
export const climbRules = (reached: (level: string) => void): GameRules => ({
  factor: () => (state._ascensionPalier ?? 0) + 1,
  answered: () => climb(reached),
  isOver: () => Boolean(state._ascensionConcoursDone),
});

function climb(reached: (level: string) => void): void {
  state._ascensionPalierQ = (state._ascensionPalierQ ?? 0) + 1;
  if (state._ascensionPalierQ < ASCENSION_QUESTIONS_PER_LEVEL) return;
  const next = (state._ascensionPalier ?? 0) + 1;
  const level = ASCENSION_LEVELS[next];
  if (!level) {
    state._ascensionConcoursDone = true;
    return;
  }
  state._ascensionPalier = next;
  state._ascensionPalierQ = 0;
  state.niveau = level;
  try {
    reached(level);
  } catch (error) {
    console.warn("[Tallyfox] stage notice:", error);
  }
}
