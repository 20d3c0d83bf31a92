// A series of three exercises that was begun. It holds only with the revision of the room that it was begun on.
import type { Niveau } from "../../../core/catalogue/tables.ts";
import { isStorageRecord, type UnknownRecord } from "../../../core/record/record-shapes.ts";
import type { ExerciseSteps } from "../../exercise-steps.ts";
import { isLevel } from "../../forge/challenges.ts";
import type { ExerciseActionType } from "../action.ts";
import { type AcademyQuestion, MECHANICS } from "../exercises/academy-question.ts";
import { needsContext } from "../exercises/exercise-context.ts";
import { apprentice, boss, order, research } from "../journey/journey-catalogues.ts";
import { isCount, isOwnerId, isReceiptId, MAX_DATE } from "../values.ts";
import { recipe } from "../workshop/workshop-content.ts";
import { mission, upgrade } from "./room-catalogues.ts";
import { MAX_REVISION } from "./room-record.ts";

export interface AcademyRun extends ExerciseSteps<AcademyQuestion> {
  schema: 1;
  /** Becomes the receipt of the action. */
  id: string;
  ownerId: string;
  baseRevision: number;
  action: { type: ExerciseActionType; target: string };
  level: Niveau;
  startedAt: number;
  elapsedMs: number;
  /** The astronomer of the expedition has helped. */
  roleHintUsed?: boolean;
}

const TARGETS: Readonly<Record<ExerciseActionType, (id: unknown) => unknown>> = {
  mission,
  upgrade,
  mentor: apprentice,
  research,
  boss,
  order,
  craft: recipe,
};
const FLAGS = ["questionHadError", "helpUsed", "questionHintUsed", "completed", "awaitingNext", "roleHintUsed"];
const SEVEN_DAYS = 604_800_000;
const LARGEST = 1_000_000_000;
/** These would reach the prototype of a map instead of an entry. */
const UNSAFE_NAMES = ["__proto__", "prototype", "constructor"];

const isShort = (value: unknown) => typeof value === "string" && value.length <= 2000;
const isNumber = (value: unknown) => Number.isFinite(value) && Math.abs(value as number) <= LARGEST;
const isTime = (value: unknown, most: number): value is number =>
  Number.isFinite(value) && (value as number) >= 0 && (value as number) <= most;

const isOperands = (value: unknown) =>
  isStorageRecord(value) &&
  Object.keys(value).length <= 20 &&
  Object.entries(value).every(([name, operand]) => {
    return name.length <= 40 && !UNSAFE_NAMES.includes(name) && isNumber(operand);
  });

function readQuestion(raw: unknown, { level, action }: Pick<AcademyRun, "level" | "action">): AcademyQuestion | null {
  if (!isStorageRecord(raw)) return null;
  const { version, id, kind, prompt, answer, explanation, operation, operands, isStory, context, mechanic } = raw;
  const { type, target } = action;
  const isContextual = needsContext(type);
  const isOfGuardian = version === 2;
  const isSound =
    (version === 1 || (isOfGuardian && type === "boss" && mechanic === MECHANICS[target])) &&
    isReceiptId(id) &&
    raw.level === level &&
    raw.action === type &&
    (!isContextual || context === target) &&
    typeof isStory === "boolean" &&
    [kind, prompt, explanation, operation].every(isShort) &&
    isNumber(answer) &&
    isOperands(operands);
  if (!isSound) return null;
  return {
    version,
    id,
    level,
    action: type,
    kind,
    prompt,
    answer,
    explanation,
    operation,
    operands: { ...(operands as object) },
    isStory,
    ...(isContextual && { context }),
    ...(isOfGuardian && { mechanic }),
  } as AcademyQuestion;
}

function readAction(value: unknown): AcademyRun["action"] | null {
  if (!isStorageRecord(value)) return null;
  const { type, target } = value as AcademyRun["action"];
  return Object.hasOwn(TARGETS, type) && TARGETS[type](target) ? { type, target } : null;
}

/** The progress of the series, null when it cannot be. */
function readProgress(raw: UnknownRecord, isOfGuardian: boolean) {
  const { index, firstTry, errors, hintsUsed = 0, startedAt, elapsedMs } = raw;
  const isSound =
    isCount(index, 3) &&
    Array.isArray(firstTry) &&
    firstTry.length === index &&
    firstTry.every((value) => typeof value === "boolean") &&
    isCount(errors, 100_000) &&
    isCount(hintsUsed, isOfGuardian ? 4 : 3) &&
    FLAGS.every((name) => raw[name] === undefined || typeof raw[name] === "boolean") &&
    (isOfGuardian || raw.roleHintUsed !== true);
  if (!isSound || !isTime(startedAt, MAX_DATE) || !isTime(elapsedMs, SEVEN_DAYS)) return null;
  return {
    index,
    firstTry: [...firstTry] as boolean[],
    errors,
    questionHadError: raw.questionHadError === true,
    helpUsed: raw.helpUsed === true,
    hintsUsed,
    questionHintUsed: raw.questionHintUsed === true,
    startedAt: Math.floor(startedAt),
    elapsedMs: Math.floor(elapsedMs),
    completed: raw.completed === true,
    awaitingNext: raw.awaitingNext === true,
    ...(typeof raw.roleHintUsed === "boolean" && { roleHintUsed: raw.roleHintUsed }),
  };
}

/** A clean copy of a series that belongs to that revision of the room, else null. */
export function normalizeRun(raw: unknown, ownerId: unknown, baseRevision: unknown): AcademyRun | null {
  if (!isStorageRecord(raw) || raw.schema !== 1 || raw.ownerId !== ownerId || !isOwnerId(ownerId)) return null;
  const { id, level, questions } = raw;
  const action = readAction(raw.action);
  if (!isReceiptId(id) || !isCount(baseRevision, MAX_REVISION) || raw.baseRevision !== baseRevision) return null;
  if (!action || !isLevel(level) || !Array.isArray(questions) || questions.length !== 3) return null;
  const read = questions.map((question) => readQuestion(question, { level, action }));
  const progress = readProgress(raw, action.type === "boss");
  if (!progress || read.includes(null)) return null;
  return {
    schema: 1,
    id,
    ownerId,
    baseRevision,
    action,
    level,
    questions: read as AcademyQuestion[],
    ...progress,
  };
}
