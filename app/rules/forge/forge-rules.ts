import { apply, canAction, stats } from "./actions.ts";
import { MATERIALS, RECIPES, recipe, WORKSHOPS, workshop, ZONES, zone } from "./catalogue.ts";
import { create, isValidSnapshot, LIMIT, merge, normalize, RECEIPT_LIMIT, SCHEMA } from "./economy.ts";
import { goal } from "./goal.ts";
import { normalizeRun } from "./run.ts";

/** The economy of the forge. It does not check exercises, and reserves nothing while the player solves them. */
export const ForgeRules = Object.freeze({
  SCHEMA,
  LIMIT,
  RECEIPT_LIMIT,
  MATERIALS,
  RECIPES,
  WORKSHOPS,
  ZONES,
  create,
  normalize,
  isValidSnapshot,
  stats,
  canAction,
  apply,
  merge,
  goal,
  normalizeRun,
  recipe,
  zone,
  workshop,
});
