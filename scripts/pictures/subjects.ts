// Assigns a picture to each subject. Add a row here for a new one instead of a separate file.
import type { ACTIVITY_ICON_NAMES, GAME_ICON_NAMES } from "../../app/core/look/game-icons.ts";

/**
 * The keys are the entries of GAME_ICON_NAMES, so a name that is added or renamed there needs the
 * same change here.
 */
export const GAME_ICONS: Record<(typeof GAME_ICON_NAMES)[number], string> = {
  "new-game": "rocket",
  story: "open-book",
  training: "abacus",
  "number-target": "bullseye",
  memory: "brain",
  detective: "detective",
  tower: "castle",
  grid: "puzzle-piece",
  equations: "balance-scale",
  chain: "link",
  sequence: "locomotive",
  division: "pizza",
  timer: "stopwatch",
  hint: "light-bulb",
  trophy: "trophy",
  cards: "joker",
  badge: "sports-medal",
  settings: "gear",
  chart: "bar-chart",
  classroom: "school",
  homework: "memo",
  coop: "handshake",
  duel: "crossed-swords",
  lobby: "globe-showing-europe-africa",
  ascension: "snow-capped-mountain",
};

export const ACTIVITY_ICONS: Record<(typeof ACTIVITY_ICON_NAMES)[number], string> = {
  sudoku: "input-numbers",
  fusion: "alembic",
  problems: "shopping-cart",
  review: "magnifying-glass-tilted-left",
  "quick-method": "high-voltage",
  "battle-royale": "crown",
  conquest: "world-map",
  "private-salon": "door",
  "school-war": "triangular-flag",
  "class-battle": "boxing-glove",
  "friend-challenge": "waving-hand",
};

export const REWARDS = { "reward-xp": "glowing-star", "reward-title": "rosette", "reward-effect": "party-popper" };

/** Twenty animals, and twenty professions for both girls and boys. In the order of levels, with the rarest last. */
const ANIMALS = [
  "fox",
  "panda",
  "rabbit-face",
  "cat-face",
  "dog-face",
  "bear",
  "tiger-face",
  "koala",
  "frog",
  "monkey-face",
  "lion",
  "penguin",
  "owl",
  "wolf",
  "raccoon",
  "hedgehog",
  "octopus",
  "whale",
  "unicorn",
  "dragon-face",
];

/**
 * The position is the level, so a trade inserted in the middle moves later ones to other ids:
 * `cook` at index 4 belongs to avatar-f05 and avatar-h05. The first entry only holds the place of
 * the child, since `person` answers index 0 before it reads this list.
 */
const TRADES = [
  "",
  "student",
  "artist",
  "scientist",
  "cook",
  "singer",
  "farmer",
  "mechanic",
  "technologist",
  "firefighter",
  "pilot",
  "health-worker",
  "judge",
  "detective",
  "astronaut",
  "elf",
  "fairy",
  "superhero",
  "merpeople",
  "mage",
];
const SKINS = ["medium-light", "dark", "light", "medium", "medium-dark"];

function person(kind: "woman" | "man", i: number): string {
  // Men start two places further in the five skins, so the woman and the man of one level differ:
  // index 1 gives woman-student-dark and man-student-medium.
  const skin = SKINS[(i + (kind === "woman" ? 0 : 2)) % SKINS.length];
  if (i === 0) return `${kind === "woman" ? "girl" : "boy"}-${skin}`;
  return `${kind}-${TRADES[i]}-${skin}`;
}

/**
 * Numbers start at 1 and have two digits: the first animal becomes avatar-a01.
 */
const numbered = (letter: string, names: string[]) =>
  names.map((name, i) => [`avatar-${letter}${String(i + 1).padStart(2, "0")}`, name] as const);

/** The picture of each avatar by file name. */
export const AVATARS: Record<string, string> = Object.fromEntries([
  ...numbered("a", ANIMALS),
  ...numbered(
    "f",
    TRADES.map((_, i) => person("woman", i)),
  ),
  ...numbered(
    "h",
    TRADES.map((_, i) => person("man", i)),
  ),
  ["avatar_chest_dragon", "dragon"],
  ["avatar_chest_phoenix", "phoenix-bird"],
  ["avatar_chest_robot", "robot"],
  ["avatar_chest_ninja", "ninja"],
  ["avatar_chest_alien", "alien"],
  ["avatar_chest_crown", "crown"],
]);

/**
 * The first colour fills the whole square, the second is laid half transparent over its right
 * half.
 */
const GROUNDS = [
  ["#8fd3ff", "#4a9de8"],
  ["#ffd48a", "#f5a13c"],
  ["#b8a6ff", "#7c6cf2"],
  ["#8fe3cf", "#2bab98"],
  ["#ffb3a1", "#ee7a62"],
  ["#c6dd8a", "#7fae3f"],
] as const;

/** The background of an avatar, and the position of its picture: heads are smaller than the frame, people fill it. */
export function avatarFrame(id: string): { ground: string; place: [x: number, y: number, size: number] } {
  // The position in AVATARS selects the colours, so a row inserted before others changes their
  // backgrounds. The id must be a key of AVATARS: otherwise the index is -1, no pair is found and
  // the destructuring throws.
  const i = Object.keys(AVATARS).indexOf(id);
  // Steps of 5 through six pairs give neighbours within a set different colours. The first animal
  // (0), girl (20) and boy (40) get pairs 0, 5 and 3.
  const [light, shade] = GROUNDS[(i * 5 + (i >= ANIMALS.length ? 1 : 0)) % GROUNDS.length]!;
  // The pattern matches animals, chest avatars and, through `01`, the girl and the boy. Their
  // pictures leave a margin of 6 on each side (6 + 28 + 6 = 40). The others are 42 wide and reach
  // past the square at the sides and the bottom.
  return {
    ground: `<path d="M0 0H40V40H0Z" fill="${light}"/><path d="M20 0H40V40H20Z" fill="${shade}" opacity=".45"/>`,
    place: /^avatar-a|chest|01$/.test(id) ? [6, 6, 28] : [-1, 5, 42],
  };
}
