import type { Amounts, Resources } from "./resources.ts";
import type { Counts } from "./values.ts";

/** Earned by a series of three exercises. */
export type ExerciseActionType = "mission" | "upgrade" | "mentor" | "research" | "boss" | "order" | "craft";

export type ActionType =
  | ExerciseActionType
  | "specialty"
  | "classroomStyle"
  | "assignStaff"
  | "arrange"
  | "storyChoice"
  | "expedition"
  | "expeditionCancel"
  | "chapter"
  | "ambience"
  | "deliverTheory"
  | "deliverCommission";

export interface AcademyAction {
  type: ActionType;
  target: string;
  /** Of a style, a post, a story or a commission. */
  choice?: string;
  /** Of an expedition. */
  team?: readonly string[];
  routeId?: string;
  /** Of a piece of furniture that moves. */
  x?: number;
  z?: number;
  rotation?: number;
}

export interface ActionDetails {
  ok: boolean;
  /** In French; empty when the action is allowed. */
  error: string;
  cost: Amounts;
  questions: 0 | 3;
  /** Shown before the action starts. */
  description: string;
  reward?: Amounts;

  /** The level of the board that a better desk for the teacher needs. */
  requiredBoardLevel?: number;

  // The trip of an expedition.
  startedAt?: number;
  readyAt?: number;
  durationMs?: number;
  routeId?: string;
  roleIds?: string[];
  hintBonus?: number;
  knowledgeBonus?: number;

  // What the workshop needs.
  requiredUpgrades?: number;
  requiredSpecialty?: string;
  ingredients?: Counts;
  recipeId?: string;
  quantity?: number;
  requirements?: Counts;
  choice?: string;
}

export interface ApplyResult<Room> {
  ok: boolean;
  /** The next room, or the room as it was. */
  state: Room;
  reward: { summary: string; deltas: { resource: keyof Resources; amount: number }[] };
  effect: ActionType | "none";
  error: string;
  /** The receipt is known: the action has been done before. */
  alreadyApplied: boolean;
}

/** The text of the first reason that holds, or "" when the way is free. */
export const refusal = (...reasons: readonly (readonly [holds: unknown, text: string])[]): string =>
  reasons.find(([holds]) => holds)?.[1] ?? "";
