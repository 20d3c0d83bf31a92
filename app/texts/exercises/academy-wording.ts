import type { ExerciseAction } from "../../rules/academy/exercises/academy-question.ts";
import type { ForgeKind } from "../../rules/forge/forge-questions.ts";
import type { ExerciseScene } from "./exercise-wording.ts";

/** The places of academy exercises, chosen by specialty, recipe or action. */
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
  /** The things that are bought in the exercises. */
  goods: ExerciseScene["goods"];
  /** The heading above an exercise. {name} is the person or thing that it is for. */
  headings: Readonly<Partial<Record<ExerciseAction, string>>>;
  /** Names by action and context. Apprentices have the same names in every language. */
  names: Readonly<Partial<Record<ExerciseAction, Readonly<Record<string, string>>>>>;
  /** Exercises of a guardian that ask for a missing number or for the next one. */
  missing: Readonly<Partial<Record<ForgeKind, string>>>;
  sequence: Readonly<Partial<Record<ForgeKind, string>>>;
  /** Exercises of a guardian that offer three seals. */
  target: readonly [prompt: string, explanation: string];
  clues: Readonly<Record<ForgeKind, string>>;
  /** Clues for exercises that are reversed into a riddle. */
  missingClues: Readonly<Partial<Record<ForgeKind, string>>>;
  /** Clues for number sequences, for images of a function, and for riddles with seals. */
  guardianClues: readonly [next: string, image: string, seals: string];
}
