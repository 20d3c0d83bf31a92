// Selects the music for a player: by the settings, or else by the school level.

import type { Niveau } from "../../core/catalogue/tables.ts";
import type { SavedProfile, SavedSettings } from "../../core/record/saved-data-types.ts";
import type { Audience } from "./track-audience.ts";

export type ListenerGroup = Audience | "tous";

const ALL: readonly ListenerGroup[] = ["primaire", "college", "lycee", "tous"];

const LEVEL_AUDIENCES: Readonly<Record<Niveau, Audience>> = {
  ce1: "primaire",
  ce2: "primaire",
  cm1: "primaire",
  cm2: "primaire",
  "6eme": "college",
  "5eme": "college",
  "4eme": "college",
  "3eme": "college",
  "2nde": "lycee",
  "1ere": "lycee",
  terminale: "lycee",
  concours: "lycee",
};

const bgmLevelToAudience = (level: unknown): Audience | null =>
  typeof level === "string" && Object.hasOwn(LEVEL_AUDIENCES, level) ? LEVEL_AUDIENCES[level as Niveau] : null;

/** The age group of a pupil's school level, or null for other users. */
export const pupilAudience = (settings: Partial<SavedSettings>, profile: Partial<SavedProfile>): Audience | null =>
  settings.userType === "eleve" ? bgmLevelToAudience(settings.defaultLevel || profile.teacherClassLevel) : null;

export function getBgmAudienceFilter(
  settings: Partial<SavedSettings>,
  profile: Partial<SavedProfile>,
): readonly ListenerGroup[] {
  const chosen = settings.bgmAudienceFilter;
  if (chosen) {
    const known = chosen.filter((group): group is ListenerGroup => (ALL as readonly string[]).includes(group));
    return known.length ? known : ALL;
  }
  // Some settings only say whether to play everything.
  if (settings.bgmAudienceShowAll === true) return ALL;
  const audience = pupilAudience(settings, profile);
  return audience ? [audience, "tous"] : ALL;
}
