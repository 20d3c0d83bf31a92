import {
  CHEST_EFFECTS,
  CHEST_EXCLUSIVE_AVATARS,
  CHEST_EXCLUSIVE_BACKGROUNDS,
  CHEST_TIERS,
  CHEST_TITLES,
  type ChestAvatar,
  type ChestBackground,
  type ChestEffect,
  type ChestRarity,
  type ChestTier,
  type ChestTitle,
} from "../../core/catalogue/chest-tables.ts";
import { creditStoredExperience } from "../../core/catalogue/levels.ts";
import { sentences } from "../../core/language/joined-texts.ts";
import { runtimeUi } from "../../core/language/runtime-texts.ts";
import { page } from "../../core/page.ts";
import { getTodayKey } from "../../core/record/ids-dates.ts";
import type { SavedData, SavedSettings } from "../../core/record/saved-data-types.ts";
import { loadData, saveData } from "../../core/record/storage.ts";
import "../neighbours.ts";

/** The content of a chest. Stored with the game, the closed chest or the login reward. */
export type ChestReward =
  | { type: "xp"; bonusXp: number; label: string; icon: string }
  | ({ type: "avatar" } & ChestAvatar)
  | ({ type: "background"; icon: string } & ChestBackground)
  | ({ type: "title"; icon: string } & ChestTitle)
  | ({ type: "effect" } & ChestEffect);

type OwnedList = "unlockedTitles" | "unlockedEffects" | "unlockedChestAvatars" | "unlockedChestBgs";

const MAX_BONUS_CHESTS = 5;

/** From 0 to 1, both included. */
function drawChance(): number {
  if (!globalThis.crypto?.getRandomValues) return Math.random();
  return crypto.getRandomValues(new Uint32Array(1))[0]! / 0xffffffff;
}

/**
 * Draws the content of a chest and adds it to the record, which the caller saves. `experience` identifies the gain, so that the
 * same chest never gives its experience twice.
 */
export function rollChestReward(
  data: SavedData,
  tier: ChestTier,
  experience: { id?: string; bonusKey?: string },
): ChestReward {
  const { settings } = data;
  const chance = drawChance();
  const { bonusXp, ...odds } = CHEST_TIERS[tier] ?? CHEST_TIERS.bronze;
  const missing = <Item extends { id: string; rarity?: ChestRarity }>(items: readonly Item[], owned: OwnedList) =>
    items.filter(({ id, rarity }) => !settings[owned]?.includes(id) && (tier === "gold" || rarity !== "legendary"));
  const take = <Item extends { id: string }>(pool: readonly Item[], owned: OwnedList): Item => {
    const item = pool[Math.floor(chance * 1000) % pool.length]!;
    settings[owned] = [...(settings[owned] ?? []), item.id];
    return item;
  };

  const avatars = missing(CHEST_EXCLUSIVE_AVATARS, "unlockedChestAvatars");
  const backgrounds = missing(CHEST_EXCLUSIVE_BACKGROUNDS, "unlockedChestBgs");
  const titles = missing(CHEST_TITLES, "unlockedTitles");
  const effects = missing(CHEST_EFFECTS, "unlockedEffects");

  // If nothing is left of a kind, its probability goes to the next kind in the list.
  if (chance >= odds.xp) {
    if (chance < odds.xp + odds.avatar && avatars.length)
      return { type: "avatar", ...take(avatars, "unlockedChestAvatars") };
    if (chance < odds.xp + odds.avatar + odds.background && backgrounds.length)
      return { type: "background", icon: "🌄", ...take(backgrounds, "unlockedChestBgs") };
    if (chance < odds.xp + odds.avatar + odds.background + odds.title && titles.length)
      return { type: "title", icon: "🏅", ...take(titles, "unlockedTitles") };
    if (effects.length) return { type: "effect", ...take(effects, "unlockedEffects") };
  }
  const credited = creditStoredExperience(data, bonusXp, experience);
  return { type: "xp", bonusXp: credited, label: `+${credited} XP bonus`, icon: "✨" };
}

/** Starts a new day for the number of homework chests. Must be called before the number is read or changed. */
export function resetBonusChests(settings: SavedSettings, today: string): void {
  if (settings.bonusChestsDate === today) return;
  settings.bonusChestsEarnedToday = 0;
  settings.bonusGrantedHomeworks = [];
  settings.bonusChestsDate = today;
}

/** Allows one more chest from games today, once for each completed homework. */
export function octroyerBonusCoffreDevoir(homeworkId: string): boolean {
  if (!homeworkId) return false;
  const data = loadData();
  const { settings } = data;
  resetBonusChests(settings, getTodayKey());
  const granted = settings.bonusGrantedHomeworks ?? [];
  if (granted.includes(homeworkId)) return false;
  const count = (settings.bonusChestsEarnedToday ?? 0) + 1;
  if (count > MAX_BONUS_CHESTS) {
    tell(runtimeUi("📚 Devoir terminé ! Tu as déjà débloqué tes 5 coffres bonus aujourd'hui — bravo ! 🌟"));
    return false;
  }
  settings.bonusChestsEarnedToday = count;
  settings.bonusGrantedHomeworks = [...granted, homeworkId];
  if (!saveData(data)) return false;
  const left = MAX_BONUS_CHESTS - count;
  const outlook =
    left > 0
      ? runtimeUi("Encore {left} {left|possible|possibles} aujourd'hui.", { left })
      : runtimeUi("Tu as atteint le max bonus du jour !");
  tell(sentences(runtimeUi("🎁 Devoir terminé ! +1 coffre bonus débloqué ({count}/5).", { count }), outlook));
  return true;
}

function tell(message: string): void {
  if (page.showOnlineToast) page.showOnlineToast(message);
  else setTimeout(() => alert(message), 100);
}
