// Updates the statistics of a game's mode at its end, and awards the badges that were earned.
import type { SavedData } from "../../core/record/saved-data-types.ts";
import { BADGE_DEFS, earnedIds } from "../../game/rewards/badge-catalog.ts";
import { CUSTOM_MODE_BADGE_RULES, type CustomModeBadgePayload, countCustomModeGame } from "./mode-badge-rules.ts";
import { ensureCustomModeBadgeDefs } from "./mode-badges.ts";

/** Adds the game and its badges to the record. Every call counts a game, so it belongs into `beforeSave` of the result. */
export function unlockCustomModeBadges(data: SavedData, mode: string, game: CustomModeBadgePayload = {}): void {
  ensureCustomModeBadgeDefs();
  const modes = data.stats.customModes ?? {};
  const stats = countCustomModeGame(modes[mode] as object | undefined, game);
  data.stats.customModes = { ...modes, [mode]: stats };

  const earned = new Set(earnedIds(data));
  const award = (id: string, condition: unknown): void => {
    // Some modes have levels without a badge.
    if (!condition || earned.has(id) || !BADGE_DEFS.some((badge) => badge.id === id)) return;
    earned.add(id);
    data.badges.push({ id, date: new Date().toISOString() });
  };
  CUSTOM_MODE_BADGE_RULES.get(mode)?.(award, game, stats, earned);
}
