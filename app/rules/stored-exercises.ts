// Checks a series of exercises that was stored or sent. The result has its fields in the order of the format.
import { isNiveau, type Niveau } from "../core/catalogue/tables.ts";
import { MAX_DATE, WEEK_MS } from "../core/durations.ts";
import { isCount, isStorageRecord, RESERVED_NAMES, type UnknownRecord } from "../core/record/record-shapes.ts";
import type { ExerciseSteps } from "./exercise-steps.ts";
import { isOwnerId, isReceiptId } from "./record-ids.ts";

/** The fields of a stored exercise that forge and academy have in common. */
export interface ExerciseContent {
  /** The kind of exercise, such as "add" or "affine". */
  kind: string;
  prompt: string;
  answer: number;
  explanation: string;
  /** The operation under which the history counts the answer. */
  operation: string;
  operands: Record<string, number>;
  isStory: boolean;
}

/** A series with its reward. Devices compare runs as JSON text, so the order of the fields is part of the format. */
export interface KeptRun<Exercise extends ExerciseContent = ExerciseContent, Type extends string = string>
  extends ExerciseSteps<Exercise> {
  schema: 1;
  /** Also the receipt of the action that the series earns. */
  id: string;
  ownerId: string;
  /** The revision of the state at the start of the series. The series is valid on this revision only. */
  baseRevision: number;
  action: { type: Type; target: string };
  level: Niveau;
  startedAt: number;
  elapsedMs: number;
}

const LARGEST = 1_000_000_000;
const FLAGS = ["questionHadError", "helpUsed", "questionHintUsed", "completed", "awaitingNext"];

const isWithin = (value: unknown, least: number, most: number): value is number =>
  Number.isFinite(value) && (value as number) >= least && (value as number) <= most;
const isNumber = (value: unknown) => isWithin(value, -LARGEST, LARGEST);
const isText = (value: unknown): value is string => typeof value === "string" && value.length <= 2000;

const isOperands = (value: unknown): value is Record<string, number> =>
  isStorageRecord(value) &&
  Object.keys(value).length <= 20 &&
  Object.entries(value).every(([name, operand]) => name.length <= 40 && !RESERVED_NAMES.has(name) && isNumber(operand));

export function readExercise(raw: UnknownRecord): ExerciseContent | null {
  const { kind, prompt, answer, explanation, operation, operands, isStory } = raw;
  if (!isText(kind) || !isText(prompt) || !isText(explanation) || !isText(operation)) return null;
  if (!isNumber(answer) || !isOperands(operands) || typeof isStory !== "boolean") return null;
  return { kind, prompt, answer, explanation, operation, operands: { ...operands }, isStory };
}

type Origin = Pick<KeptRun, "schema" | "id" | "ownerId" | "baseRevision" | "level">;

/** Whether the series belongs to this player and was started on exactly this revision of the player's state. */
export const isRunOn = (
  raw: unknown,
  ownerId: unknown,
  baseRevision: unknown,
  mostRevisions: number,
): raw is UnknownRecord & Origin =>
  isStorageRecord(raw) &&
  raw.schema === 1 &&
  isReceiptId(raw.id) &&
  raw.ownerId === ownerId &&
  isOwnerId(ownerId) &&
  raw.baseRevision === baseRevision &&
  isCount(baseRevision, mostRevisions) &&
  isNiveau(raw.level);

/** The player's progress in a series of `count` exercises. */
export function readSteps(raw: UnknownRecord, count: number, hintsUsed: number) {
  const { index, firstTry, errors, startedAt, elapsedMs } = raw;
  if (!Number.isInteger(index) || !isWithin(index, 0, count)) return null;
  if (!Array.isArray(firstTry) || firstTry.length !== index) return null;
  if (!firstTry.every((right) => typeof right === "boolean")) return null;
  if (!Number.isInteger(errors) || !isWithin(errors, 0, 100_000)) return null;
  if (!isWithin(startedAt, 0, MAX_DATE) || !isWithin(elapsedMs, 0, WEEK_MS)) return null;
  if (FLAGS.some((flag) => raw[flag] !== undefined && typeof raw[flag] !== "boolean")) return null;
  return {
    index,
    firstTry: [...firstTry],
    errors,
    questionHadError: raw.questionHadError === true,
    helpUsed: raw.helpUsed === true,
    hintsUsed,
    questionHintUsed: raw.questionHintUsed === true,
    startedAt: Math.floor(startedAt),
    elapsedMs: Math.floor(elapsedMs),
    completed: raw.completed === true,
    awaitingNext: raw.awaitingNext === true,
  };
}
