// Badges defined by a single game. They are saved together with its result.

import { registerOnFirstUse } from "../../core/language/localisation.ts";
import { registerRows, type Translations, type UiTextRow } from "../../core/language/text-pack.ts";
import type { GameRecord, SavedData } from "../../core/record/saved-data-types.ts";
import { BADGE_DEFS, type BadgeDef } from "./badge-catalog.ts";

export interface GameBadge extends Pick<BadgeDef, "id" | "icone"> {
  name: Translations;
  goal: Translations;
  /** Called when the game is already counted in the record. */
  isEarned: (game: GameRecord, data: SavedData) => boolean;
}

const badgesOf = new Map<unknown, readonly GameBadge[]>();

/**
 * The keys are built from the badge id, so changing an id also changes the keys of its texts.
 */
const rowsOf = ({ id, name, goal }: GameBadge): readonly UiTextRow[] => [
  [`fixed.${id}.name`, ...name],
  [`fixed.${id}.desc`, ...goal],
];

/**
 * Call it once per activity: a second call replaces the entry in the map but adds the definitions
 * to `BADGE_DEFS` again. The first translation of name and goal goes into the catalogue, while the
 * complete rows are registered on first use.
 */
export function addGameBadges(activityId: string, badges: readonly GameBadge[]): void {
  badgesOf.set(activityId, badges);
  BADGE_DEFS.push(...badges.map(({ id, icone, name: [nom], goal: [desc] }) => ({ id, icone, nom, desc })));
  registerOnFirstUse("badges", () => registerRows("badges", badges.flatMap(rowsOf)));
}

/**
 * Gives an empty list for a game without badges. Badges already held are not filtered out here.
 */
export const earnedGameBadges = (game: GameRecord, data: SavedData): string[] =>
  (badgesOf.get(game.activityId) ?? []).filter(({ isEarned }) => isEarned(game, data)).map(({ id }) => id);
