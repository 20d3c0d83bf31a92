// A running challenge: its reward, its exercises and the player's progress.
import type { Niveau } from "../../core/catalogue/tables.ts";
import { isStorageRecord, recordOf, type UnknownRecord } from "../../core/record/record-shapes.ts";
import { isReceiptId } from "../record-ids.ts";
import { type ExerciseContent, isRunOn, type KeptRun, readExercise, readSteps } from "../stored-exercises.ts";
import { material, recipe, workshop, zone } from "./catalogue.ts";
import { type Challenge, exercisesOf, isChallenge } from "./challenges.ts";
import { clamp } from "./economy.ts";

/** An exercise as stored. `ForgeQuestions.valid` tells whether it is unchanged. */
export interface StoredQuestion extends ExerciseContent {
  /**
   * `storedQuestion` refuses any other version.
   */
  version: 1;
  id: string;
  level: Niveau;
  action: Challenge;
}

/**
 * The shared shape of a kept run, narrowed to forge questions and challenges.
 */
export type ForgeRun = KeptRun<StoredQuestion, Challenge>;

/**
 * Finds the catalogue entry a challenge aims at. The `Record` type forces a new challenge to get a
 * lookup here.
 */
const targetOf: Record<Challenge, (id: unknown) => unknown> = {
  mine: material,
  craft: recipe,
  temper: recipe,
  workshop,
  expedition: zone,
};

/**
 * Copies the known fields into a new object, so extra stored fields are dropped. Level and action
 * must match those of the run.
 */
function storedQuestion(raw: unknown, level: Niveau, action: Challenge): StoredQuestion | null {
  if (!isStorageRecord(raw)) return null;
  const { version, id } = raw;
  if (version !== 1 || !isReceiptId(id) || raw.level !== level || raw.action !== action) return null;
  const content = readExercise(raw);
  return content && { version, id, level, action, ...content };
}

/**
 * `isChallenge` has to come first, because the type then selects the lookup. A target that is not
 * in the catalogue gives null.
 */
function storedAction(raw: unknown): ForgeRun["action"] | null {
  const { type, target }: UnknownRecord = recordOf(raw);
  return isChallenge(type) && typeof target === "string" && targetOf[type](target) ? { type, target } : null;
}

/** Returns the run, or null when it is damaged or was started on another revision of the record. */
export function normalizeRun(raw: unknown, ownerId: unknown, baseRevision: unknown): ForgeRun | null {
  if (!isRunOn(raw, ownerId, baseRevision, Number.MAX_SAFE_INTEGER)) return null;
  const { schema, id, level } = raw;
  const action = storedAction(raw.action);
  if (!action) return null;

  // The challenge type fixes the number of exercises, so a list that is too short or too long
  // invalidates the run.
  const count = exercisesOf(action.type);
  if (!Array.isArray(raw.questions) || raw.questions.length !== count) return null;
  const questions = raw.questions.map((question) => storedQuestion(question, level, action.type));
  // One damaged question is enough to reject the whole run.
  if (!questions.every((question) => question !== null)) return null;

  // Read last, because the progress is checked against the number of exercises. Without valid
  // steps the function returns no run.
  const steps = readSteps(raw, count, clamp(raw.hintsUsed, 3));
  return (
    steps && {
      schema,
      id,
      ownerId: raw.ownerId,
      baseRevision: raw.baseRevision,
      action,
      level,
      questions,
      ...steps,
    }
  );
}
