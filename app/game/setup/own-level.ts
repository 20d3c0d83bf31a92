// The level of games that start without a choice of level.
import {
  isNiveau,
  isOperationAllowedForLevel,
  OPERATION_FIRST_LEVEL,
  type Operation,
} from "../../core/catalogue/tables.ts";
import type { SavedData } from "../../core/record/saved-data-types.ts";

/** The level of the last game. Climbs are ignored, because they contain all levels. */
export const lastLevel = ({ historique }: Pick<SavedData, "historique">): string | undefined =>
  historique.findLast(({ niveau, style }) => isNiveau(niveau) && style !== "ascension")?.niveau;

/** The player's school level, or the nearest one that has the operation. */
export function ownLevelFor(operation: Operation, { profile, settings }: SavedData): string {
  const levels = [settings.defaultLevel ?? "", profile.teacherClassLevel];
  return levels.find((level) => isOperationAllowedForLevel(operation, level)) ?? OPERATION_FIRST_LEVEL[operation];
}
