// The badges that a game brings along. They are given with its result, in the same save.
import type { GameRecord, SavedData } from "../../core/record/saved-data-types.ts";
import { BADGE_DEFS, type BadgeDef } from "./badge-catalog.ts";

export interface GameBadge extends BadgeDef {
  /** Asked once the record counts the game. */
  isEarned: (game: GameRecord, data: SavedData) => boolean;
}

const badgesOf = new Map<unknown, readonly GameBadge[]>();

export function addGameBadges(activityId: string, badges: readonly GameBadge[]): void {
  badgesOf.set(activityId, badges);
  BADGE_DEFS.push(...badges.map(({ isEarned: _, ...def }) => def));
}

export const earnedGameBadges = (game: GameRecord, data: SavedData): string[] =>
  (badgesOf.get(game.activityId) ?? []).filter(({ isEarned }) => isEarned(game, data)).map(({ id }) => id);
