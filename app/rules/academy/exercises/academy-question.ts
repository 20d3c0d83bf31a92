import type { Niveau } from "../../../core/catalogue/tables.ts";
import type { ExerciseContent } from "../../stored-exercises.ts";
import type { ExerciseActionType } from "../action.ts";

/** `project`: an exercise for a building of the school. */
export type ExerciseAction = ExerciseActionType | "project";
/** How a guardian asks: for a missing number, for the right one of three seals, or for the next number of a sequence. */
export type Mechanic = "missing" | "target" | "sequence";

/** A stored exercise is accepted only when its parameters produce the same exercise again. */
export interface AcademyQuestion extends ExerciseContent {
  /** Version 2 has a `mechanic`. */
  version: 1 | 2;
  id: string;
  level: Niveau;
  action: ExerciseAction;
  /** Id of the apprentice, research, guardian, visitor or recipe that the exercise is for. */
  context?: string;
  mechanic?: Mechanic;
}

/** By guardian. */
export const MECHANICS: Readonly<Record<string, Mechanic>> = Object.freeze({
  bramble: "missing",
  prism: "target",
  astral: "sequence",
});
