/*
 * Sorts a player into one of three age groups for the maths facts: whoever is not a pupil gets
 * "lycee", and a pupil is placed by class level, with "primaire" for a level that is missing or
 * not listed.
 */
import type { SavedData } from "../../core/record/saved-data-types.ts";

export type FactAudience = "primaire" | "college" | "lycee";

/**
 * Typed as unknown so that includes accepts a level of whatever type the settings or the profile
 * hold.
 */
const COLLEGE: readonly unknown[] = ["6eme", "5eme", "4eme", "3eme"];
const LYCEE: readonly unknown[] = ["2nde", "1ere", "terminale", "concours"];

/** Adults get the facts of the oldest pupils. */
export function getUserMathFactAudience({ settings, profile }: Readonly<SavedData>): FactAudience {
  if (settings.userType !== "eleve") return "lycee";
  // The player's own level wins, and an empty one falls back to the teacher's class level. With
  // "5eme" in the settings and "2nde" from the teacher, the result is "college".
  const level = settings.defaultLevel || profile.teacherClassLevel;
  return COLLEGE.includes(level) ? "college" : LYCEE.includes(level) ? "lycee" : "primaire";
}
