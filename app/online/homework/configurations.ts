// The games that can be given as homework, each with its levels and styles: the operations, and activities that allow it.

import { isOperationAllowedForLevel, LEVELS, type Niveau, STYLES } from "../../core/catalogue/tables.ts";
import { type HomeworkGame, homeworkGames } from "../../home/pages/games.ts";

const ACTIVITY_STYLES = ["normal", "endurant", "expert", "vies", "contre_montre", "examen"];

/** Undefined for the operations of ordinary games. */
export function homeworkActivity(operation: string): HomeworkGame | undefined {
  const games = homeworkGames();
  return Object.hasOwn(games, operation) ? games[operation] : undefined;
}

export const getNiveauxDevoir = (operation: string): readonly Niveau[] =>
  homeworkActivity(operation)?.levels ?? LEVELS.filter((level) => isOperationAllowedForLevel(operation, level));

export function getStylesDevoir(operation: string): readonly string[] {
  const activity = homeworkActivity(operation);
  if (!activity) return Object.keys(STYLES);
  return ACTIVITY_STYLES.filter((style) => !activity.noExam || style !== "examen");
}

/** False for homework that a newer version has created, or whose settings do not fit together. */
export const isPlayableHomework = (operation: string, niveau: string, style: string): boolean =>
  (getNiveauxDevoir(operation) as readonly string[]).includes(niveau) && getStylesDevoir(operation).includes(style);
