// The plan of a day as it is stored: two short series, the second on what went wrong lately. What is stored may come from
// another device, another player or another day, so every reader asks `dailyPracticeCachedPlan` whether it still holds.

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
  /** In French. */
  title: string;
}

/** A step that was played to its end. */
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
  /** In the order of the steps: the second only after the first. */
  completed: DailyPracticeReceipt[];
  /** The game that was started for the next step and has not ended. */
  pending: { stepId: StepId; runId: string } | null;
  /** Of the operation of the second step, in the games that the plan was made from. */
  observedErrors: number;
  observedTotal: number;
}

export const dailyPracticeOwner = ({ profile, settings }: Readonly<SavedData>): string =>
  profile.playerId ? `id:${profile.playerId}` : `local:${profile.studentName}:${settings.userType ?? ""}`;

/** The id depends on nothing else: a plan that was changed by hand, or is another player's, does not match its own. */
export function dailyPracticeId(day: string, owner: string, level: string, operations: readonly string[]): string {
  const text = [day, owner, level, ...operations].join("|");
  let hash = 2166136261;
  // Whole code units, not bytes: other devices have stored ids that were made so.
  for (let i = 0; i < text.length; i++) hash = Math.imul(hash ^ text.charCodeAt(i), 16777619);
  return `practice-${day}-${(hash >>> 0).toString(36)}`;
}

export const dailyPracticeSteps = (operations: readonly string[]): DailyPracticeStep[] =>
  STEPS.map((step, i) => ({ id: step.id, operation: operations[i]!, total: STEP_QUESTIONS, title: step.title }));

const isRunId = (value: unknown): value is string => typeof value === "string" && /^[A-Za-z\d-]{8,100}$/.test(value);

/** A clean copy of the stored plan, or null when it is not the plan of this day, player and level. */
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

/** Today's plan, if it has been stored. */
export function storedPlan(data: Readonly<SavedData>): DailyPracticePlan | null {
  const [today, level] = [toLocalDateString(new Date()), dailyPracticeLevel(data)];
  return dailyPracticeCachedPlan(data.profile.dailyPractice, today, dailyPracticeOwner(data), level);
}
