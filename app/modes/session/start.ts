// From the wish to play a series to its start: the parents' limit, the levels of this player, his homework.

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
  /** The operation by which homework names the game. */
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

/** Begins the game, or opens the menu of levels when the level is missing or not for this player. */
export function startSpecialMode(start: SpecialStart, niveau?: string | null, style?: string | null): void {
  const data = loadData();
  if (!verifierAccesJeuParental()) return;
  const chosen = style || "normal";
  const assigned = isAssigned(start.id, niveau, chosen, data) ? niveau : null;
  const allowed = getSpecialModeLevelsForProfile(start.levels ?? ADVANCED_MODE_LEVELS, data, assigned);
  if (!isNiveau(niveau) || !allowed.includes(niveau)) return void menuChoixNiveauSpecial(start, allowed);

  cleanupSpecialModes();
  // It may just have booked the minutes that were left for today.
  if (!verifierAccesJeuParental()) return;
  start.begin(niveau, chosen, start.rules?.(chosen) ?? getSpecialModeStyleConfig(chosen));
}

/** Homework may be above the pupil's class, but only the very game that was set for this very pupil. */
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
