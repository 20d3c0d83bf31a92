import type { Challenge } from "../../rules/forge/challenges.ts";
import type { ForgeKind } from "../../rules/forge/forge-questions.ts";

/** The setting of a word problem: the place, the things that are counted, and those that are bought. */
export interface ExerciseScene {
  place: string;
  items: string;
  goods: string;
}

/**
 * Slots: {a} is a number, {(a)} the same in brackets if negative, {+a} a further term such as "− 3", and {a|one|many} a choice.
 * Without an explanation, the formula of the exercise kind is shown, which is the same in every language.
 */
type ExerciseWording = readonly [plain: string, explanation?: string, story?: string];

export interface ExerciseRows {
  scenes: Readonly<Record<Challenge, ExerciseScene>>;
  kinds: Readonly<Record<ForgeKind, ExerciseWording>>;
}
