import type { Challenge } from "../../rules/forge/challenges.ts";
import type { ForgeKind } from "../../rules/forge/forge-questions.ts";

/** Where a little story takes place, what is counted there, and what is bought. */
export interface ExerciseScene {
  place: string;
  items: string;
  goods: string;
}

/**
 * Slots: {a} a number, {(a)} in brackets when it is negative, {+a} as a further term, "− 3", and {a|one|many} a choice.
 * Without an explanation the formula of the kind says it in every language.
 */
type ExerciseWording = readonly [plain: string, explanation?: string, story?: string];

export interface ExerciseRows {
  scenes: Readonly<Record<Challenge, ExerciseScene>>;
  kinds: Readonly<Record<ForgeKind, ExerciseWording>>;
}
