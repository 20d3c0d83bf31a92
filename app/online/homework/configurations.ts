// What homework may be: games of one operation, or an activity that says so, each with its levels and styles.

import { isOperationAllowedForLevel, LEVELS, type Niveau, STYLES } from "../../core/catalogue/tables.ts";
import { type HomeworkGame, homeworkGames } from "../../home/pages/games.ts";

const ACTIVITY_STYLES = ["normal", "endurant", "expert", "vies", "contre_montre", "examen"];

/** The activity of this name; nothing for the operations of ordinary games. */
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

/** Whether this page can play it: a newer one may have set it, or somebody who knew no better. */
export const isPlayableHomework = (operation: string, niveau: string, style: string): boolean =>
  (getNiveauxDevoir(operation) as readonly string[]).includes(niveau) && getStylesDevoir(operation).includes(style);
