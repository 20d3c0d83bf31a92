import type { ExerciseAction } from "../../rules/academy/exercises/academy-question.ts";
import type { ForgeKind } from "../../rules/forge/forge-questions.ts";
import type { ExerciseScene } from "./exercise-wording.ts";

/** Where the exercises of the academy take place: with a specialty, at a recipe, or by action. */
export type AcademyPlace =
  | "potions"
  | "astronomy"
  | "geometry"
  | "inventions"
  | "astrolabe"
  | "abacus"
  | "balance"
  | "polyhedron"
  | "orrery"
  | "arithmometer"
  | "harmonograph"
  | "project"
  | "upgrade"
  | "mission";

export interface AcademyWording {
  places: Readonly<Record<AcademyPlace, readonly [place: string, items: string]>>;
  /** What is bought. */
  goods: ExerciseScene["goods"];
  /** Before an exercise: whom or what it is for, {name}. */
  headings: Readonly<Partial<Record<ExerciseAction, string>>>;
  /** By action and context. Apprentices keep their names in every language. */
  names: Readonly<Partial<Record<ExerciseAction, Readonly<Record<string, string>>>>>;
  /** A guardian asks for a missing number, or for the next one. */
  missing: Readonly<Partial<Record<ForgeKind, string>>>;
  sequence: Readonly<Partial<Record<ForgeKind, string>>>;
  /** A guardian offers three seals. */
  target: readonly [prompt: string, explanation: string];
  clues: Readonly<Record<ForgeKind, string>>;
  /** Where a riddle turns the exercise round. */
  missingClues: Readonly<Partial<Record<ForgeKind, string>>>;
  /** For rows of numbers, for images of a function, and after the clue of a riddle with seals. */
  guardianClues: readonly [next: string, image: string, seals: string];
}
