// The end of a special game counts for its mode and may earn badges.
import type { SavedData } from "../../core/record/saved-data-types.ts";
import { BADGE_DEFS, earnedIds } from "../../game/rewards/badge-catalog.ts";
import { CUSTOM_MODE_BADGE_RULES, type CustomModeBadgePayload, countCustomModeGame } from "./mode-badge-rules.ts";
import { ensureCustomModeBadgeDefs } from "./mode-badges.ts";

/** Adds to the record what this game earned. Call it in the `beforeSave` of the result: every call counts a game. */
export function unlockCustomModeBadges(data: SavedData, mode: string, game: CustomModeBadgePayload = {}): void {
  ensureCustomModeBadgeDefs();
  const modes = data.stats.customModes ?? {};
  const stats = countCustomModeGame(modes[mode] as object | undefined, game);
  data.stats.customModes = { ...modes, [mode]: stats };

  const earned = new Set(earnedIds(data));
  const award = (id: string, condition: unknown): void => {
    // Some modes are played at levels that have no badge.
    if (!condition || earned.has(id) || !BADGE_DEFS.some((badge) => badge.id === id)) return;
    earned.add(id);
    data.badges.push({ id, date: new Date().toISOString() });
  };
  CUSTOM_MODE_BADGE_RULES.get(mode)?.(award, game, stats, earned);
}
