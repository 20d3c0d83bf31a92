// The level of a game that the player starts without choosing one.
import {
  isNiveau,
  isOperationAllowedForLevel,
  OPERATION_FIRST_LEVEL,
  type Operation,
} from "../../core/catalogue/tables.ts";
import type { GameRecord, SavedData } from "../../core/record/saved-data-types.ts";
import { getNiveauProgressionStatus } from "./level-progress.ts";

/** The player's school level, or the next best one that has the operation. Never the last game's: a climb ends anywhere. */
export function ownLevelFor(operation: Operation, { profile, settings }: SavedData): string {
  const levels = [settings.defaultLevel ?? "", profile.teacherClassLevel];
  return levels.find((level) => isOperationAllowedForLevel(operation, level)) ?? OPERATION_FIRST_LEVEL[operation];
}

/** The level at which a game is played again: its own, unless the player could not have chosen it. */
export function levelAgain({ niveau, operation, style, activityId }: GameRecord, data: SavedData): string {
  const isClassic = !activityId && style !== "ascension" && Object.hasOwn(OPERATION_FIRST_LEVEL, operation);
  if (!isClassic || (isNiveau(niveau) && getNiveauProgressionStatus(data)[niveau].status !== "locked")) return niveau;
  return ownLevelFor(operation as Operation, data);
}
