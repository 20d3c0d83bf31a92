// The school levels that a player can choose in the special games.
import { isNiveau, LEVELS, type Niveau } from "../../core/catalogue/tables.ts";
import type { SavedData } from "../../core/record/saved-data-types.ts";

export function getSpecialModeProfileLevel({ profile, settings }: Readonly<SavedData>): Niveau {
  const saved = [profile.teacherClassLevel, settings.defaultLevel];
  return saved.find(isNiveau) ?? "ce1";
}

/** Pupils can choose earlier levels but not higher ones, except for homework. Adults can choose every level. */
export function getSpecialModeLevelsForProfile(
  levels: readonly string[],
  data: Readonly<SavedData>,
  assigned?: string | null,
): Niveau[] {
  const known = levels.filter(isNiveau);
  const { userType, activeRole } = data.settings;
  if (userType ? ["adulte", "parent", "enseignant"].includes(userType as string) : activeRole === "teacher")
    return known;
  const own = LEVELS.indexOf(getSpecialModeProfileLevel(data));
  return known.filter((level) => LEVELS.indexOf(level) <= own || level === assigned);
}
