// What homework may be: games of one operation, or one of five activities, each with its levels and styles.

import { isOperationAllowedForLevel, type Niveau, STYLES } from "../../core/catalogue/tables.ts";
import { page } from "../../core/page.ts";
import { DIVISION_POSEE_LEVELS } from "../../modes/exercises/division-questions.ts";
import { ADVANCED_MODE_LEVELS, ALL_LEVELS } from "../../modes/session/levels.ts";

interface Activity {
  levels: readonly Niveau[];
  launcher: () => ((niveau: string, style: string) => unknown) | undefined;
}

const ACTIVITIES: Readonly<Record<string, Activity>> = {
  problemes: { levels: ALL_LEVELS, launcher: () => page.menuProblemes },
  division_posee: { levels: DIVISION_POSEE_LEVELS, launcher: () => page.menuDivisionPosee },
  suite_logique: { levels: ALL_LEVELS, launcher: () => page.menuSuiteLogique },
  equations: { levels: ADVANCED_MODE_LEVELS, launcher: () => page.menuEquations2Inconnues },
  calcul_enchaine: {
    levels: ADVANCED_MODE_LEVELS,
    launcher: () => page.lancerCalculEnchaine,
  },
};

const ACTIVITY_STYLES = ["normal", "endurant", "expert", "vies", "contre_montre", "examen"];

/** The activity of this name; nothing for the operations of ordinary games. */
export const homeworkActivity = (operation: string): Activity | undefined =>
  Object.hasOwn(ACTIVITIES, operation) ? ACTIVITIES[operation] : undefined;

export const getNiveauxDevoir = (operation: string): readonly Niveau[] =>
  homeworkActivity(operation)?.levels ?? ALL_LEVELS.filter((level) => isOperationAllowedForLevel(operation, level));

export function getStylesDevoir(operation: string): readonly string[] {
  if (!homeworkActivity(operation)) return Object.keys(STYLES);
  // A written exam has no room for the steps of a long division.
  return ACTIVITY_STYLES.filter((style) => operation !== "division_posee" || style !== "examen");
}

/** Whether this page can play it: a newer one may have set it, or somebody who knew no better. */
export const isPlayableHomework = (operation: string, niveau: string, style: string): boolean =>
  (getNiveauxDevoir(operation) as readonly string[]).includes(niveau) && getStylesDevoir(operation).includes(style);
