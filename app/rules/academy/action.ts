import type { Amounts, Resources } from "./resources.ts";
import type { Counts } from "./values.ts";

/** Actions that the player earns with a series of three exercises. */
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
  /** The chosen style, apprentice for a post, story branch or solution of a commission. */
  choice?: string;
  /** The apprentices of an expedition. */
  team?: readonly string[];
  routeId?: string;
  /** The new place of a piece of furniture. */
  x?: number;
  z?: number;
  rotation?: number;
}

export interface ActionDetails {
  ok: boolean;
  /** French text of the reason for a refusal; "" when the action is allowed. */
  error: string;
  cost: Amounts;
  questions: 0 | 3;
  /** Shown before the action starts. */
  description: string;
  reward?: Amounts;

  /** The level of the board that the next level of the teacher's desk needs. */
  requiredBoardLevel?: number;

  // For an expedition.
  startedAt?: number;
  readyAt?: number;
  durationMs?: number;
  routeId?: string;
  roleIds?: string[];
  hintBonus?: number;
  knowledgeBonus?: number;

  // For an action of the workshop.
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
  /** The room after the action, or the unchanged room after a refusal. */
  state: Room;
  reward: { summary: string; deltas: { resource: keyof Resources; amount: number }[] };
  effect: ActionType | "none";
  error: string;
  /** True when the room already holds the receipt of this action. */
  alreadyApplied: boolean;
}

/** The text of the first condition that holds, or "" when none does. */
export const refusal = (...reasons: readonly (readonly [holds: unknown, text: string])[]): string =>
  reasons.find(([holds]) => holds)?.[1] ?? "";
