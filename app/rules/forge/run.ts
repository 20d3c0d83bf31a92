// A challenge that has begun: what the player is earning, his exercises and how far he is.
import type { Niveau } from "../../core/catalogue/tables.ts";
import { isStorageRecord, type UnknownRecord } from "../../core/record/record-shapes.ts";
import type { ExerciseSteps } from "../exercise-steps.ts";
import { material, recipe, workshop, zone } from "./catalogue.ts";
import { type Challenge, exercisesOf, isChallenge, isLevel } from "./challenges.ts";
import { clamp, isCount, isOwnerId, isReceiptId, TIME_LIMIT } from "./economy.ts";

/** An exercise as stored. `ForgeQuestions.valid` tells whether it is a genuine one. */
export interface StoredQuestion {
  version: 1;
  id: string;
  level: Niveau;
  action: Challenge;
  kind: string;
  prompt: string;
  answer: number;
  explanation: string;
  operation: string;
  operands: Record<string, number>;
  isStory: boolean;
}

/** Devices compare runs as JSON text, so the order of the fields is part of the format. */
export interface ForgeRun extends ExerciseSteps<StoredQuestion> {
  schema: 1;
  /** Also the receipt of the action that it earns. */
  id: string;
  ownerId: string;
  /** The revision of the record that it began on; it is worth nothing on another. */
  baseRevision: number;
  action: { type: Challenge; target: string };
  level: Niveau;
  startedAt: number;
  elapsedMs: number;
}

const WEEK = 7 * 24 * 60 * 60 * 1000;
const FLAGS = ["questionHadError", "helpUsed", "questionHintUsed", "completed", "awaitingNext"] as const;
const RESERVED = ["__proto__", "constructor", "prototype"];

const targetOf: Record<Challenge, (id: unknown) => unknown> = {
  mine: material,
  craft: recipe,
  temper: recipe,
  workshop,
  expedition: zone,
};

const isWithin = (value: unknown, min: number, max: number): value is number =>
  Number.isFinite(value) && (value as number) >= min && (value as number) <= max;

const isText = (value: unknown): value is string => typeof value === "string" && value.length <= 2000;

function areOperands(value: unknown): value is Record<string, number> {
  if (!isStorageRecord(value)) return false;
  const keys = Object.keys(value);
  return (
    keys.length <= 20 &&
    keys.every((key) => key.length <= 40 && !RESERVED.includes(key) && isWithin(value[key], -1e9, 1e9))
  );
}

function storedQuestion(raw: unknown, level: Niveau, action: Challenge): StoredQuestion | null {
  if (!isStorageRecord(raw)) return null;
  const { version, id, kind, prompt, answer, explanation, operation, operands, isStory } = raw;
  if (version !== 1 || !isReceiptId(id) || raw.level !== level || raw.action !== action) return null;
  if (typeof isStory !== "boolean" || !isText(kind) || !isText(prompt) || !isText(explanation)) return null;
  if (!isText(operation) || !isWithin(answer, -1e9, 1e9) || !areOperands(operands)) return null;
  return {
    version,
    id,
    level,
    action,
    kind,
    prompt,
    answer,
    explanation,
    operation,
    operands: { ...operands },
    isStory,
  };
}

function storedAction(raw: unknown): ForgeRun["action"] | null {
  const { type, target }: UnknownRecord = isStorageRecord(raw) ? raw : {};
  return isChallenge(type) && typeof target === "string" && targetOf[type](target) ? { type, target } : null;
}

/** A stored or received run, or null unless it is sound and began on exactly this revision of the record. */
export function normalizeRun(raw: unknown, ownerId: unknown, baseRevision: unknown): ForgeRun | null {
  if (!isStorageRecord(raw) || raw.schema !== 1 || raw.ownerId !== ownerId || !isOwnerId(ownerId)) return null;
  if (raw.baseRevision !== baseRevision || !isCount(baseRevision, Number.MAX_SAFE_INTEGER)) return null;
  const { id, level, index, firstTry, errors, startedAt, elapsedMs } = raw;
  const action = storedAction(raw.action);
  if (!isReceiptId(id) || !action || !isLevel(level)) return null;

  const count = exercisesOf(action.type);
  if (!Array.isArray(raw.questions) || raw.questions.length !== count || !isCount(index, count)) return null;
  const questions = raw.questions.map((question) => storedQuestion(question, level, action.type));
  if (!questions.every((question) => question !== null)) return null;

  if (!Array.isArray(firstTry) || firstTry.length !== index) return null;
  if (!firstTry.every((right) => typeof right === "boolean")) return null;
  if (!isCount(errors, 100_000) || !isWithin(startedAt, 0, TIME_LIMIT) || !isWithin(elapsedMs, 0, WEEK)) return null;
  if (FLAGS.some((flag) => raw[flag] !== undefined && typeof raw[flag] !== "boolean")) return null;
  return {
    schema: 1,
    id,
    ownerId,
    baseRevision,
    action,
    level,
    questions,
    index,
    firstTry: [...firstTry],
    errors,
    questionHadError: raw.questionHadError === true,
    helpUsed: raw.helpUsed === true,
    hintsUsed: clamp(raw.hintsUsed, 3),
    questionHintUsed: raw.questionHintUsed === true,
    startedAt: Math.floor(startedAt),
    elapsedMs: Math.floor(elapsedMs),
    completed: raw.completed === true,
    awaitingNext: raw.awaitingNext === true,
  };
}
