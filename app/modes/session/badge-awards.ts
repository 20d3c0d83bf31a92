// The end of a special game counts for its mode and may earn badges. The game itself has been recorded before.
import { page } from "../../core/page.ts";
import { isStorageRecord } from "../../core/record/record-shapes.ts";
import { loadData, saveData } from "../../core/record/storage.ts";
import { BADGE_DEFS, type BadgeDef, earnedIds } from "../../game/rewards/badge-catalog.ts";
import { ensureCustomModeBadgeDefs } from "./badge-catalogue.ts";
import { CUSTOM_MODE_BADGE_RULES, type CustomModeBadgePayload, countCustomModeGame } from "./badge-rules.ts";

export interface BadgeSession {
  /** The storage refused the badges of this game: asking for them once more counts nothing twice. */
  _badgesUnsaved?: boolean;
}

/**
 * The badges that this game earned, none when another player has taken over or the storage refused them. Every call
 * counts a game. Only table training, a classic game, comes without a session.
 */
export function unlockCustomModeBadges(
  mode: string,
  game: CustomModeBadgePayload = {},
  session?: BadgeSession | null,
): BadgeDef[] {
  const data = loadData();
  if (session && page.specialModeSessionOwned?.(session, data) === false) return [];
  ensureCustomModeBadgeDefs();

  const stored = data.stats["customModes"];
  const modes = isStorageRecord(stored) ? stored : {};
  const stats = countCustomModeGame(modes[mode] as object | undefined, game);
  data.stats["customModes"] = { ...modes, [mode]: stats };

  const earned = new Set(earnedIds(data));
  const newBadges: BadgeDef[] = [];
  const award = (id: string, condition: unknown): void => {
    // Some modes are played at levels that have no badge.
    const def = BADGE_DEFS.find((badge) => badge.id === id);
    if (!condition || !def || earned.has(id)) return;
    earned.add(id);
    data.badges.push({ id, date: new Date().toISOString() });
    newBadges.push(def);
  };
  CUSTOM_MODE_BADGE_RULES.get(mode)?.(award, game, stats, earned);
  if (newBadges.length) data["_newBadges"] = newBadges;

  if (session && page.specialModeSessionOwned?.(session) === false) return [];
  const saved = saveData(data);
  if (session) session._badgesUnsaved = !saved;
  return saved ? newBadges : [];
}
