// The stored plan of a day: two short series, the second with an operation that recently went wrong. A stored plan may come
// from another device, player or day, so it is always read through `dailyPracticeCachedPlan`.

import { isOperationAllowedForLevel, type Niveau } from "../../core/catalogue/tables.ts";
import { toLocalDateString } from "../../core/record/ids-dates.ts";
import { isCount, isStorageRecord, listOf } from "../../core/record/record-shapes.ts";
import type { SavedData } from "../../core/record/saved-data-types.ts";
import { dailyPracticeLevel } from "../../game/progress/practice-stats.ts";

export const STEP_QUESTIONS = 5;

export const STEPS = [
  { id: "confidence", title: "Se mettre en route" },
  { id: "focus", title: "Renforcer un point précis" },
] as const;
export type StepId = (typeof STEPS)[number]["id"];

export interface DailyPracticeStep {
  id: StepId;
  operation: string;
  total: number;
  /** The title in French. */
  title: string;
}

/** A completed step. */
interface DailyPracticeReceipt {
  stepId: StepId;
  runId: string;
  total: number;
  correctes: number;
}

export interface DailyPracticePlan {
  schema: 1;
  id: string;
  day: string;
  owner: string;
  level: Niveau;
  steps: DailyPracticeStep[];
  /** In the order of the steps. The second step can only follow the first. */
  completed: DailyPracticeReceipt[];
  /** The running game of the next step. */
  pending: { stepId: StepId; runId: string } | null;
  /** The answers to the second operation in the games from which the plan was created. */
  observedErrors: number;
  observedTotal: number;
}

export const dailyPracticeOwner = ({ profile, settings }: Readonly<SavedData>): string =>
  profile.playerId ? `id:${profile.playerId}` : `local:${profile.studentName}:${settings.userType ?? ""}`;

/** The id only depends on these values, so a plan that was edited or belongs to another player does not match its id. */
export function dailyPracticeId(day: string, owner: string, level: string, operations: readonly string[]): string {
  const text = [day, owner, level, ...operations].join("|");
  let hash = 2166136261;
  // Uses UTF-16 code units instead of bytes, like the ids that other devices have stored.
  for (let i = 0; i < text.length; i++) hash = Math.imul(hash ^ text.charCodeAt(i), 16777619);
  return `practice-${day}-${(hash >>> 0).toString(36)}`;
}

export const dailyPracticeSteps = (operations: readonly string[]): DailyPracticeStep[] =>
  STEPS.map((step, i) => ({ id: step.id, operation: operations[i]!, total: STEP_QUESTIONS, title: step.title }));

const isRunId = (value: unknown): value is string => typeof value === "string" && /^[A-Za-z\d-]{8,100}$/.test(value);

/** Returns a cleaned copy of the stored plan, or null when it is for another day, player or level. */
export function dailyPracticeCachedPlan(
  stored: unknown,
  day: string,
  owner: string,
  level: Niveau,
): DailyPracticePlan | null {
  if (!isStorageRecord(stored) || stored["schema"] !== 1) return null;
  if (stored["day"] !== day || stored["owner"] !== owner || stored["level"] !== level) return null;
  const stepsStored = listOf(stored["steps"]).filter(isStorageRecord);
  const operations = stepsStored.map(({ operation }) => String(operation));
  if (operations.length !== STEPS.length || !operations.every((id) => isOperationAllowedForLevel(id, level)))
    return null;
  if (!stepsStored.every(({ id, total }, i) => id === STEPS[i]!.id && total === STEP_QUESTIONS)) return null;
  const id = dailyPracticeId(day, owner, level, operations);
  if (stored["id"] !== id) return null;

  const completed = receiptsOf(stored["completed"]);
  const next = STEPS[completed.length]?.id;
  const { stepId, runId } = Object(stored["pending"]) as Record<string, unknown>;
  const observedTotal = isCount(stored["observedTotal"], 120_000) ? stored["observedTotal"] : 0;
  return {
    schema: 1,
    id,
    day,
    owner,
    level,
    completed,
    observedTotal,
    steps: dailyPracticeSteps(operations),
    pending: next && stepId === next && isRunId(runId) ? { stepId: next, runId } : null,
    observedErrors: isCount(stored["observedErrors"], observedTotal) ? stored["observedErrors"] : 0,
  };
}

function receiptsOf(stored: unknown): DailyPracticeReceipt[] {
  const receipts: DailyPracticeReceipt[] = [];
  for (const { id: stepId } of STEPS) {
    const found = listOf(stored).find((entry) => isStorageRecord(entry) && entry["stepId"] === stepId);
    const { runId, total, correctes } = Object(found) as Record<string, unknown>;
    if (!isRunId(runId) || total !== STEP_QUESTIONS || !isCount(correctes, STEP_QUESTIONS)) break;
    receipts.push({ stepId, runId, total, correctes });
  }
  return receipts;
}

/** The stored plan of today, or null. */
export function storedPlan(data: Readonly<SavedData>): DailyPracticePlan | null {
  const [today, level] = [toLocalDateString(new Date()), dailyPracticeLevel(data)];
  return dailyPracticeCachedPlan(data.profile.dailyPractice, today, dailyPracticeOwner(data), level);
}
