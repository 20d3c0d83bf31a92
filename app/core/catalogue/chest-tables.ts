// What earns a chest, and what a chest can contain. The order of the items matters: an item is drawn by its position among
// those that the player does not own yet.
import type { GameRecord } from "../record/saved-data-types.ts";
import { successOf } from "./flawless.ts";

/**
 * Selects the row of CHEST_TIERS, and with it the odds and the bonus experience.
 */
export type ChestTier = "bronze" | "silver" | "gold";
/** Only gold chests contain legendary items. */
export type ChestRarity = "rare" | "epic" | "legendary";

export interface ChestTitle {
  id: string;
  label: string;
}

export interface ChestEffect {
  id: string;
  label: string;
  icon: string;
}

/**
 * Has no unlock level, unlike the avatars earned with levels: ownership comes only from the ids
 * saved in the settings.
 */
export interface ChestAvatar {
  id: string;
  label: string;
  /** Shown when the picture does not load. */
  icon: string;
  src: string;
  rarity: ChestRarity;
}

/**
 * Has one background per theme but no accent, so code that handles these together with the level
 * wallpapers must tell the two apart before it reads cssAccent.
 */
export interface ChestBackground {
  id: string;
  label: string;
  cssLight: string;
  cssDark: string;
  rarity: ChestRarity;
}

/** The most chests that games can give per UTC day, all levels and operations together. */
export const DAILY_CHEST_LIMIT = 5;

/**
 * One criterion is enough, and gold is tested first. A game with 10 of 20 right and a score of 210
 * is gold through its score alone; 17 of 20 right, a streak of 1 and a score of 50 is silver
 * through its 85 percent. A game without questions has accuracy 0 and can still rise through
 * streak or score.
 */
export function getChestTier(game: GameRecord): ChestTier {
  const accuracy = successOf(game) * 100;
  // A missing or non-numeric streak counts as 0.
  const streak = Number(game.streakDays) || 0;
  if (accuracy >= 95 || streak >= 7 || game.score >= 200) return "gold";
  if (accuracy >= 80 || streak >= 3 || game.score >= 100) return "silver";
  return "bronze";
}

/**
 * The experience from a chest without an item, and the probability of each kind of content. Effects take the remaining
 * probability.
 */
export const CHEST_TIERS: Readonly<
  Record<ChestTier, { bonusXp: number; xp: number; avatar: number; background: number; title: number }>
> = {
  bronze: { bonusXp: 15, xp: 0.55, avatar: 0.07, background: 0.03, title: 0.25 },
  silver: { bonusXp: 25, xp: 0.35, avatar: 0.15, background: 0.1, title: 0.25 },
  gold: { bonusXp: 50, xp: 0.15, avatar: 0.25, background: 0.2, title: 0.2 },
};

/**
 * Titles carry no rarity, so nothing in the table sets one apart from another.
 */
export const CHEST_TITLES: readonly ChestTitle[] = [
  { id: "title_rapide", label: "Le Rapide" },
  { id: "title_cerveau_feu", label: "Cerveau de Feu" },
  { id: "title_genie", label: "Le Génie" },
  { id: "title_calculateur", label: "Le Calculateur" },
  { id: "title_imbattable", label: "L'Imbattable" },
  { id: "title_eclair", label: "L'Éclair" },
  { id: "title_machine", label: "La Machine" },
  { id: "title_champion", label: "Le Champion" },
  { id: "title_prodige", label: "Le Prodige" },
  { id: "title_stratege", label: "Le Stratège" },
  { id: "title_furieux", label: "Le Furieux" },
  { id: "title_intouchable", label: "L'Intouchable" },
  { id: "title_legendaire", label: "Légendaire" },
  { id: "title_maitre_temps", label: "Maître du Temps" },
  { id: "title_roi_chiffres", label: "Roi des Chiffres" },
];

/**
 * Their probability is what the other kinds leave over: 0.10 for bronze, 0.15 for silver and 0.20
 * for gold. Raising another share in CHEST_TIERS lowers this one, and the listed shares must not
 * add up to more than 1.
 */
export const CHEST_EFFECTS: readonly ChestEffect[] = [
  { id: "effect_confetti_gold", label: "Confettis dorés", icon: "✨" },
  { id: "effect_stars", label: "Étoiles filantes", icon: "⭐" },
  { id: "effect_fire", label: "Flammes", icon: "🔥" },
  { id: "effect_sparkle", label: "Étincelles", icon: "✨" },
  { id: "effect_rainbow", label: "Arc-en-ciel", icon: "🌈" },
  { id: "effect_lightning", label: "Éclairs", icon: "⚡" },
];

/**
 * Derives the id and the picture path from one name: "dragon" gives avatar_chest_dragon and
 * assets/avatars/avatar_chest_dragon.png. A new name therefore needs a renamed picture, and it
 * also breaks the link to ids that players already own.
 */
const avatar = (name: string, label: string, icon: string, rarity: ChestRarity): ChestAvatar => ({
  id: `avatar_chest_${name}`,
  label,
  icon,
  src: `assets/avatars/avatar_chest_${name}.png`,
  rarity,
});

/**
 * The picture of "crown" is also used by avatar_champion_crown, the avatar of the tournament
 * badge. The two have different ids and are unlocked separately.
 */
export const CHEST_EXCLUSIVE_AVATARS: readonly ChestAvatar[] = [
  avatar("dragon", "Dragon doré", "🐉", "rare"),
  avatar("phoenix", "Phénix", "🦥", "rare"),
  avatar("robot", "Robot Math", "🤖", "epic"),
  avatar("ninja", "Ninja Calcul", "🥷", "epic"),
  avatar("alien", "Alien Génie", "👽", "legendary"),
  avatar("crown", "Roi des Maths", "👑", "legendary"),
];

/**
 * The ids share the prefix bg_chest_, which keeps them distinct from the level wallpapers when
 * both end up in the same list of unlocked ids.
 */
export const CHEST_EXCLUSIVE_BACKGROUNDS: readonly ChestBackground[] = [
  {
    id: "bg_chest_galaxy",
    label: "Galaxie",
    cssLight: "linear-gradient(135deg, #1e1b4b, #312e81, #4c1d95)",
    cssDark: "linear-gradient(135deg, #0a0520, #1e1b4b, #2e1065)",
    rarity: "rare",
  },
  {
    id: "bg_chest_lava",
    label: "Lave ardente",
    cssLight: "linear-gradient(135deg, #7f1d1d, #dc2626, #f97316)",
    cssDark: "linear-gradient(135deg, #450a0a, #991b1b, #c2410c)",
    rarity: "rare",
  },
  {
    id: "bg_chest_aurora",
    label: "Aurore magique",
    cssLight: "linear-gradient(135deg, #065f46, #0d9488, #7c3aed, #ec4899)",
    cssDark: "linear-gradient(135deg, #022c22, #0f766e, #6d28d9, #be185d)",
    rarity: "epic",
  },
  {
    id: "bg_chest_golden",
    label: "Or pur",
    cssLight: "linear-gradient(135deg, #fbbf24, #f59e0b, #d97706)",
    cssDark: "linear-gradient(135deg, #78350f, #92400e, #b45309)",
    rarity: "legendary",
  },
];
