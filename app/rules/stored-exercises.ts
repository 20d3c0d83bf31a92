// What a series of exercises that was stored or sent must be to count. Fields come back in the order of the format.
import { MAX_DATE, WEEK_MS } from "../core/durations.ts";
import { isStorageRecord, RESERVED_NAMES, type UnknownRecord } from "../core/record/record-shapes.ts";

/** What forge and academy store of an exercise alike. */
export interface ExerciseContent {
  /** What is asked, such as "add" or "affine". */
  kind: string;
  prompt: string;
  answer: number;
  explanation: string;
  /** Under which operation the answer enters the history. */
  operation: string;
  operands: Record<string, number>;
  isStory: boolean;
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

/** How far a series of that many exercises is. */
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
