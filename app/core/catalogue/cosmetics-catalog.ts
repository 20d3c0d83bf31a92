/*
 * Joins the items earned with levels and badges to those won from chests, and keeps a player's
 * unlocked lists in step with the saved data. The synchronising function works out the level from
 * the total experience, merges chest winnings into the lists, adds what level and badges now
 * allow, and repairs a selection that is not unlocked. The progress function only reads those
 * lists, so its numbers are current only after a synchronisation. Nothing here saves: the caller
 * has to store the changed record.
 */
import type { SavedData } from "../record/saved-data-types.ts";
import { AVATAR_DEFS, type AvatarDef } from "./avatars.ts";
import { BACKGROUND_DEFS, type BackgroundDef } from "./backgrounds.ts";
import {
  CHEST_EXCLUSIVE_AVATARS,
  CHEST_EXCLUSIVE_BACKGROUNDS,
  type ChestAvatar,
  type ChestBackground,
} from "./chest-tables.ts";
import { getLevelInfo } from "./levels.ts";

/**
 * The source tag tells the two shapes apart in a mixed list, so checking it gives typed access to
 * unlockLevel or to rarity.
 */
type FromLevel<Def> = Def & { source: "level" };
type FromChest<Def> = Def & { source: "chest" };
type CatalogAvatar = FromLevel<AvatarDef> | FromChest<ChestAvatar>;
type CatalogBackground = FromLevel<BackgroundDef> | FromChest<ChestBackground>;

/** An item that a level has just unlocked, or that the next level will unlock. */
export type LevelReward =
  (FromLevel<AvatarDef> & { type: "avatar" }) | (FromLevel<BackgroundDef> & { type: "background" });

interface CosmeticProgress {
  level: number;
  unlocked: number;
  total: number;
  unlockedAvatarCount: number;
  totalAvatarCount: number;
  unlockedBackgroundCount: number;
  totalBackgroundCount: number;
  completionPct: number;
  /**
   * Null once no item remains that a level can unlock, even if chest items or the badge avatar are
   * still missing.
   */
  nextReward: (LevelReward & { unlocked: false; levelsAway: number }) | null;
}

const fromLevel = <Def>(def: Def): FromLevel<Def> => ({ ...def, source: "level" });
const fromChest = <Def>(def: Def): FromChest<Def> => ({ ...def, source: "chest" });
const asAvatar = (def: AvatarDef): LevelReward => ({ ...fromLevel(def), type: "avatar" });
const asBackground = (def: BackgroundDef): LevelReward => ({ ...fromLevel(def), type: "background" });

export const getCosmeticCatalog = (): { avatars: CatalogAvatar[]; backgrounds: CatalogBackground[] } => ({
  avatars: [...AVATAR_DEFS.map(fromLevel), ...CHEST_EXCLUSIVE_AVATARS.map(fromChest)],
  backgrounds: [...BACKGROUND_DEFS.map(fromLevel), ...CHEST_EXCLUSIVE_BACKGROUNDS.map(fromChest)],
});

/**
 * Unlocks the items earned with levels, badges and chests, and returns those newly unlocked by a level or a badge. Items are
 * never removed again, for instance when the total is smaller after a merge of accounts.
 */
export function syncCosmeticsWithLevel(data: SavedData): LevelReward[] {
  // Both are references into the record, so the assignments below change the caller's data.
  const { profile, settings } = data;
  const { level } = getLevelInfo(data.stats.xp);
  const badges = new Set(data.badges.map(({ id }) => id));
  // Keeps only ids that the chest table knows, in the order of that table. A missing list yields
  // nothing.
  const won = (defs: readonly { id: string }[], ids: string[] | undefined) =>
    defs.map(({ id }) => id).filter((id) => ids?.includes(id));
  // Starting from the ids already unlocked is what makes unlocking permanent. The set also drops
  // duplicates, for example a chest avatar merged in an earlier run.
  const avatarIds = new Set([
    ...settings.unlockedAvatarIds,
    ...won(CHEST_EXCLUSIVE_AVATARS, settings.unlockedChestAvatars),
  ]);
  const backgroundIds = new Set([
    ...settings.unlockedBackgroundIds,
    ...won(CHEST_EXCLUSIVE_BACKGROUNDS, settings.unlockedChestBgs),
  ]);

  // A badge replaces the level test entirely: the champion avatar depends on its badge, whatever
  // its level of 999 says.
  const avatars = AVATAR_DEFS.filter(
    ({ id, unlockBadge, unlockLevel }) =>
      !avatarIds.has(id) && (unlockBadge ? badges.has(unlockBadge) : level >= unlockLevel),
  );
  const backgrounds = BACKGROUND_DEFS.filter(({ id, unlockLevel }) => !backgroundIds.has(id) && level >= unlockLevel);
  settings.unlockedAvatarIds = [...avatarIds, ...avatars.map(({ id }) => id)];
  settings.unlockedBackgroundIds = [...backgroundIds, ...backgrounds.map(({ id }) => id)];

  // Runs after the lists are complete, so an item unlocked just now counts as a valid choice.
  // Otherwise the first unlocked item is selected, or the catalogue default if there is none.
  if (!settings.unlockedAvatarIds.includes(profile.avatarId))
    profile.avatarId = settings.unlockedAvatarIds[0] ?? AVATAR_DEFS[0]!.id;
  if (!settings.unlockedBackgroundIds.includes(settings.backgroundId))
    settings.backgroundId = settings.unlockedBackgroundIds[0] ?? BACKGROUND_DEFS[0]!.id;
  // Never goes down, even when the experience has shrunk; a missing value counts as 1.
  settings.lastRewardLevel = Math.max(settings.lastRewardLevel || 1, level);
  return [...avatars.map(asAvatar), ...backgrounds.map(asBackground)];
}

export function getCosmeticProgress(data: SavedData): CosmeticProgress {
  const { avatars, backgrounds } = getCosmeticCatalog();
  const { level } = getLevelInfo(data.stats.xp);
  const avatarIds = new Set(data.settings.unlockedAvatarIds);
  const backgroundIds = new Set(data.settings.unlockedBackgroundIds);
  // The lowest level wins, and equal levels are ordered by French label: at level 2, "Animal 3"
  // comes before "Océan bleu". Badge avatars are left out because no level leads to them.
  const [next] = [
    ...AVATAR_DEFS.filter(({ id, unlockBadge }) => !avatarIds.has(id) && !unlockBadge).map(asAvatar),
    ...BACKGROUND_DEFS.filter(({ id }) => !backgroundIds.has(id)).map(asBackground),
  ].sort((a, b) => a.unlockLevel - b.unlockLevel || a.label.localeCompare(b.label, "fr"));
  // Chest items count on both sides. The catalogue holds 67 avatars and 34 backgrounds, so 25
  // unlocked items of 101 give 24.75, shown as 25 percent.
  const unlocked = avatarIds.size + backgroundIds.size;
  const total = avatars.length + backgrounds.length;
  return {
    level,
    unlocked,
    total,
    unlockedAvatarCount: avatarIds.size,
    totalAvatarCount: avatars.length,
    unlockedBackgroundCount: backgroundIds.size,
    totalBackgroundCount: backgrounds.length,
    completionPct: Math.round((unlocked / total) * 100),
    nextReward: next ? { ...next, unlocked: false, levelsAway: Math.max(next.unlockLevel - level, 0) } : null,
  };
}

/** Portraits 21 to 40 of each series were duplicates of 01 to 20. A stored choice is mapped to the identical picture. */
export const migrateLegacyAvatarId = (id: string): string =>
  id.replace(/^(avatar_[afh])(2[1-9]|3\d|40)$/, (_, series, number) => series + String(number - 20).padStart(2, "0"));
