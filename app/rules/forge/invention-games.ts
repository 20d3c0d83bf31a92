/*
 * Gathers the invention puzzles and the regional exercises in one frozen object.
 */
import { canonicalId, correct, create, IDS } from "./invention-puzzles.ts";
import { choices, regional, regionalVisual } from "./regional-exercises.ts";

export const InventionGames = Object.freeze({
  IDS,
  canonicalId,
  create,
  correct,
  regional,
  regionalVisual,
  choices,
});
