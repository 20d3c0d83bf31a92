// Checks before the start of a series: the parents' time limit, the levels of the player, and homework.

import { ADVANCED_MODE_LEVELS, isNiveau, type Niveau } from "../../core/catalogue/tables.ts";
import { state } from "../../core/game-state.ts";
import type { LearningActivity } from "../../core/record/learning-activities.ts";
import { isStorageRecord } from "../../core/record/record-shapes.ts";
import type { SavedData } from "../../core/record/saved-data-types.ts";
import { loadData } from "../../core/record/storage.ts";
import { cleanupSpecialModes } from "../../game/play/clean-up.ts";
import { verifierAccesJeuParental } from "../../game/stand-ins.ts";
import { getSpecialModeLevelsForProfile } from "./levels.ts";
import { menuChoixNiveauSpecial, type SetupMenus } from "./setup-menus.ts";
import { getSpecialModeStyleConfig, type SeriesRules } from "./styles.ts";

interface SpecialStart extends SetupMenus {
  /** The game's id in homework. */
  id: string;
  rules?: ((style: string) => SeriesRules) | undefined;
  begin: (niveau: Niveau, style: string, rules: SeriesRules) => void;
}

const HOMEWORK: readonly string[] = [
  "problemes",
  "division_posee",
  "suite_logique",
  "equations",
  "calcul_enchaine",
] satisfies LearningActivity[];

/** Starts the game, or opens the menu of levels when the level is missing or not allowed. */
export function startSpecialMode(start: SpecialStart, niveau?: string | null, style?: string | null): void {
  const data = loadData();
  if (!verifierAccesJeuParental()) return;
  const chosen = style || "normal";
  const assigned = isAssigned(start.id, niveau, chosen, data) ? niveau : null;
  const allowed = getSpecialModeLevelsForProfile(start.levels ?? ADVANCED_MODE_LEVELS, data, assigned);
  if (!isNiveau(niveau) || !allowed.includes(niveau)) return void menuChoixNiveauSpecial(start, allowed);

  cleanupSpecialModes();
  // The stopped activity may have used up the remaining minutes of the day.
  if (!verifierAccesJeuParental()) return;
  start.begin(niveau, chosen, start.rules?.(chosen) ?? getSpecialModeStyleConfig(chosen));
}

/** Homework may be above the pupil's level, but only for exactly the assigned game and pupil. */
function isAssigned(id: string, niveau: unknown, style: string, { profile }: SavedData): boolean {
  const homework = state._homeworkContext;
  return (
    Boolean(state._keepHomework) &&
    HOMEWORK.includes(id) &&
    isStorageRecord(homework) &&
    Boolean(homework.id && homework.playerId) &&
    homework.id === state._homeworkId &&
    homework.playerId === profile.playerId &&
    homework.operation === id &&
    homework.niveau === niveau &&
    homework.style === style
  );
}
