export interface AvatarDef {
  id: string;
  label: string;
  src: string;
  /** 999 for an avatar that no level unlocks. */
  unlockLevel: number;
  category: "animaux" | "filles" | "garcons" | "trophee";
  /** The id of the badge that alone unlocks the avatar. */
  unlockBadge?: string;
}

const FAMILIES = [
  { letter: "a", label: "Animal", category: "animaux" },
  { letter: "f", label: "Fille", category: "filles" },
  { letter: "h", label: "Garçon", category: "garcons" },
] as const;

const PORTRAIT_LEVELS = [1, 1, 2, 3, 4, 5, 7, 9, 11, 13, 15, 17, 19, 22, 25, 28, 32, 36, 42, 50];

/** The first avatar is the default. */
export const AVATAR_DEFS: readonly AvatarDef[] = [
  ...FAMILIES.flatMap(({ letter, label, category }) =>
    PORTRAIT_LEVELS.map((unlockLevel, index): AvatarDef => {
      const code = letter + String(index + 1).padStart(2, "0");
      const src = `assets/avatars/avatar-${code}.png`;
      return { id: `avatar_${code}`, label: `${label} ${index + 1}`, src, unlockLevel, category };
    }),
  ),
  {
    id: "avatar_champion_crown",
    label: "Champion de tournoi",
    src: "assets/avatars/avatar_chest_crown.png",
    unlockLevel: 999,
    unlockBadge: "tournoi_champion",
    category: "trophee",
  },
];
