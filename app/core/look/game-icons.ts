import type { IconPack } from "../record/field-kinds.ts";
import type { SavedData } from "../record/saved-data-types.ts";
import { viewData } from "../record/storage.ts";
import { html, type Markup } from "../screen/markup.ts";

/** Each pack is one picture with 5 × 5 cells. All packs show the same things in different drawings. */
export const GAME_ICON_PACKS: Readonly<Record<IconPack, { label: string; src: string }>> = {
  kids: { label: "Enfants", src: "assets/icons/packs/kids.png" },
  teens: { label: "Adolescents", src: "assets/icons/packs/teens.png" },
  adults: { label: "Adultes", src: "assets/icons/packs/adults.png" },
};

/** The names of the cells, row by row. */
export const GAME_ICON_NAMES = [
  ...["new-game", "story", "training", "number-target", "memory"],
  ...["detective", "tower", "grid", "equations", "chain"],
  ...["sequence", "division", "timer", "hint", "trophy"],
  ...["cards", "badge", "settings", "chart", "classroom"],
  ...["homework", "coop", "duel", "lobby", "ascension"],
] as const;

/** The columns of another sheet. Children who read little choose a game by its picture, so all pictures are different. */
export const ACTIVITY_ICON_NAMES = [
  ...["sudoku", "fusion", "problems", "review", "quick-method"],
  ...["battle-royale", "conquest", "private-salon", "school-war", "class-battle", "friend-challenge"],
] as const;

/** Activities with a sheet of their own for their three drawings. */
const OWN_SHEETS = ["forge", "academy"] as const;

export type GameIconName =
  (typeof GAME_ICON_NAMES)[number] | (typeof ACTIVITY_ICON_NAMES)[number] | (typeof OWN_SHEETS)[number];

/** The browser decodes the whole sheet for every icon on the screen. Displays with a normal resolution use a smaller one. */
export const smallSheet = (sheet: string): string => sheet.replace(".png", "-small.webp");

/** Browsers without `image-set` use the first declaration. */
const sheetImage = (sheet: string) =>
  `background-image:url(${sheet});background-image:image-set(url(${smallSheet(sheet)}) 1x,url(${sheet}) 2x);`;

/** Other names under which screens ask for these icons. */
const OTHER_NAMES: Readonly<Record<string, readonly string[]>> = {
  academy: ["academie-savoirs", "academie_savoirs"],
  forge: ["forge-atelier", "forge_nombres"],
  fusion: ["fusion-glimmerkins"],
  "new-game": ["icon-nouvelle-partie", "joueur-solo"],
  story: ["icon-mode-histoire"],
  training: ["icon-entrainement-tables"],
  hint: ["astuces-de-calcul", "vocal"],
  problems: ["icon-problemes"],
  review: ["icon-revision-intelligente", "revision-programme"],
  tower: ["icon-tour-de-calcul"],
  grid: ["icon-chiffres-croises"],
  sequence: ["icon-suite-logique"],
  division: ["icon-division-posee"],
  equations: ["icon-equations"],
  chain: ["icon-calcul-enchaine"],
  timer: ["contre-la-montre"],
  trophy: ["icon-defi-du-jour", "icon-defi-de-la-semaine", "icon-tournois", "ma-ligue"],
  cards: ["icon-collection-cartes"],
  badge: ["icon-mes-badges", "badge-new"],
  settings: ["icon-parametres", "icon-controle-parental", "icon-recuperer-compte", "changer-rafraichir"],
  chart: [
    "icon-statistiques",
    "ma-progression",
    "classement",
    "classement-solo",
    "rapport-de-classe-pdf",
    "evaluation-par-periode",
  ],
  classroom: ["icon-mes-classes", "joueur-en-classe", "joueur-enseignant", "noms-reels-lsu-pronote-ecole-directe"],
  homework: ["donner-un-devoir", "voir-les-devoirs", "copier"],
  duel: ["duel-1v1"],
  conquest: ["conquete", "conquete-des-nombres"],
  "school-war": ["guerre-des-ecoles"],
  "class-battle": ["icon-bataille-classes"],
  "friend-challenge": ["icon-defi-amis"],
  "private-salon": ["salon-prive"],
  coop: ["coop-vs-boss", "joueur-parent", "equipe"],
  lobby: ["mode-en-ligne", "joueur-en-ligne", "salons-permanents"],
};

const GAME_ICON_ALIASES: ReadonlyMap<string, string> = new Map(
  Object.entries(OTHER_NAMES).flatMap(([name, aliases]) => aliases.map((alias) => [alias, name] as const)),
);

const NAMES: ReadonlySet<string> = new Set([...GAME_ICON_NAMES, ...ACTIVITY_ICON_NAMES, ...OWN_SHEETS]);
const PACKS = Object.keys(GAME_ICON_PACKS) as IconPack[];

const isPack = (value: unknown): value is IconPack => PACKS.includes(value as IconPack);

type WithSettings = Pick<SavedData, "settings">;

export function getGameIconPack(data: WithSettings = viewData()): IconPack {
  const pack = data.settings?.iconPack;
  return isPack(pack) ? pack : "kids";
}

/** Takes the name of an icon, or the path of a picture with that name. */
export function getGameIconName(name: unknown): string {
  const stem = typeof name === "string" ? name.slice(name.lastIndexOf("/") + 1).replace(/\.(png|webp)$/, "") : "";
  return NAMES.has(stem) ? stem : (GAME_ICON_ALIASES.get(stem) ?? "training");
}

/** Pass `data` if the caller already has the saved data, because reading it again is slow. */
export function renderGameIcon(name: string, className = "", data?: WithSettings, override = ""): Markup {
  const pack = isPack(override) ? override : getGameIconPack(data);
  const drawn = getGameIconName(name);
  const row = PACKS.indexOf(pack) * 50;
  const cell = (GAME_ICON_NAMES as readonly string[]).indexOf(drawn);
  let [src, size, x, y] = [GAME_ICON_PACKS[pack].src, "", (cell % 5) * 25, Math.floor(cell / 5) * 25];
  if (drawn === "forge" || drawn === "academy")
    [src, size, x, y] = [`assets/${drawn}/menu-icons.png`, "background-size:100% 300%;", 0, row];
  else if (cell < 0) {
    const columns = ACTIVITY_ICON_NAMES.length;
    const column = (ACTIVITY_ICON_NAMES as readonly string[]).indexOf(drawn);
    [src, size] = ["assets/icons/packs/activities.png", `background-size:${columns * 100}% 300%;`];
    [x, y] = [(column * 100) / (columns - 1), row];
  }
  return html`<span class="tfx-game-icon ${className}" data-game-icon="${drawn}" data-icon-pack="${pack}" aria-hidden="true" style="${sheetImage(src)}${size}--tfx-game-icon-x:${x}%;--tfx-game-icon-y:${y}%"></span>`;
}
