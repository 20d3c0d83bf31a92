import type { Niveau } from "../../../core/catalogue/tables.ts";
import type { ExerciseContent } from "../../stored-exercises.ts";
import type { ExerciseActionType } from "../action.ts";

/** `project`: for a building that a whole school raises. */
export type ExerciseAction = ExerciseActionType | "project";
/** How a guardian asks: for a missing number, for one of three seals, or for the next of a row. */
export type Mechanic = "missing" | "target" | "sequence";

/** One exercise. It is trusted only when its parameters make it again, to the letter. */
export interface AcademyQuestion extends ExerciseContent {
  /** 2: with a guardian's mechanic. */
  version: 1 | 2;
  id: string;
  level: Niveau;
  action: ExerciseAction;
  /** The apprentice, research, guardian, visitor or recipe that it is for. */
  context?: string;
  mechanic?: Mechanic;
}

/** The riddle of each guardian. */
export const MECHANICS: Readonly<Record<string, Mechanic>> = Object.freeze({
  bramble: "missing",
  prism: "target",
  astral: "sequence",
});
