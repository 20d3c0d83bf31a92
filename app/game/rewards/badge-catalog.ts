// All badges, and the groups in which the screens show them.

import { ADVANCED_MODE_LEVELS, LEVELS, NIVEAUX, type Niveau } from "../../core/catalogue/tables.ts";
import { page } from "../../core/page.ts";
import type { SavedData } from "../../core/record/saved-data-types.ts";
import { loadData } from "../../core/record/storage.ts";
import { type BadgeOf, frenchOf } from "../../texts/badge-french.ts";
import { badgeRows } from "../../texts/badge-rows.ts";
import { badgeSeriesRows } from "../../texts/badge-series-rows.ts";
import "../neighbours.ts";
import { FIXED_BADGES } from "./badge-icon-rows.ts";

export interface BadgeDef {
  id: string;
  nom: string;
  /** The screens replace this emoji by an icon. */
  icone: string;
  desc: string;
  /** The badge can no longer be earned. It is only shown to players who have it. */
  historical?: boolean;
}

export interface BadgeGroup {
  id: string;
  label: string;
  desc: string;
  match: (id: string) => boolean;
}

/**
 * The keys are part of the badge ids and of the text keys `style.…`, so renaming one changes both.
 * Their order is also the order of the badges within a level.
 */
const STYLE_ICONS = {
  normal: "🏁",
  endurant: "💪",
  expert: "🏆",
  vies: "❤",
  contre_montre: "⏱",
  survival: "⚔",
  ascension: "🏔",
} as const;
const STYLES = Object.keys(STYLE_ICONS) as (keyof typeof STYLE_ICONS)[];

/**
 * Must be set before BADGE_DEFS, whose initialiser calls the builders below while the module
 * loads.
 */
const french = frenchOf(badgeSeriesRows());
/** Short names, because the name of the badge also contains a style. */
const SHORT_LEVELS: Readonly<Partial<Record<Niveau, string>>> = {
  "6eme": "6e",
  "5eme": "5e",
  "4eme": "4e",
  "3eme": "3e",
  "1ere": "1re",
  terminale: "Term",
};
const labelOf = (level: Niveau) => SHORT_LEVELS[level] ?? NIVEAUX[level].label;

/**
 * Builds one badge per level, in the order of `levels`. With "problemes_parfait" and "terminale"
 * the id is "problemes_parfait_terminale", and the texts are filled with "Term".
 */
const forLevels = (series: BadgeOf<typeof badgeSeriesRows>, icone: string, levels: readonly Niveau[]): BadgeDef[] =>
  levels.map((level) => ({ id: `${series}_${level}`, icone, ...french.badge(series, { level: labelOf(level) }) }));

/**
 * Finishes all seven styles of a level before it starts the next level. `iconOf` lets one series
 * vary its icon by style and the other share a single icon.
 */
const forStylesAndLevels = (series: "style" | "perfect", iconOf: (style: keyof typeof STYLE_ICONS) => string) =>
  LEVELS.flatMap((level) =>
    STYLES.map((style): BadgeDef => {
      // For example "style_vies_terminale". A style may itself contain an underscore, as in
      // "style_contre_montre_6eme", so splitting an id at its underscores does not give back the
      // parts.
      const id = `${series}_${style}_${level}`;
      const values = { style: french.text(`style.${style}`), level: labelOf(level) };
      return { id, icone: iconOf(style), ...french.badge(series, values) };
    }),
  );

/** Other areas add badges at the end. Badges are never removed or moved. */
export const BADGE_DEFS: BadgeDef[] = [
  ...forStylesAndLevels("style", (style) => STYLE_ICONS[style]),
  ...forStylesAndLevels("perfect", () => "✨"),
  ...forLevels("problemes_parfait", "📚", LEVELS),
  ...forLevels("suite_level", "🔢", ADVANCED_MODE_LEVELS),
  ...forLevels("chaine_level", "🔗", ADVANCED_MODE_LEVELS),
  ...forLevels("clm_level", "⚡", ADVANCED_MODE_LEVELS),
  ...frenchOf(badgeRows()).badges(FIXED_BADGES),
];

/** `pattern` is matched with the start of the id. A badge belongs to the first matching group. */
const group = (id: string, label: string, desc: string, pattern: RegExp): BadgeGroup => ({
  id,
  label,
  desc,
  // The patterns carry no `g` or `y` flag. With one, `test` would remember its last position, and
  // the same id could match in one call and fail in the next.
  match: (badgeId) => pattern.test(badgeId),
});

/**
 * The order decides the sequence of the sections and which group wins when several patterns fit.
 * "style_contre_montre_6eme" goes to progression, since contre_montre accepts only ids that begin
 * with "clm_" or equal "contre_montre_30". The maitrise pattern also looks at the end of an id,
 * yet "sudoku_master" would go to sudoku, which comes earlier. The last entry matches any id, so a
 * new group has to stand before it.
 */
export const BADGE_GROUPS: readonly BadgeGroup[] = [
  group(
    "academy",
    "🏫 L’Académie des Savoirs · Bêta",
    "Salle personnelle, apprentis et missions de mathématiques",
    /^academy_/,
  ),
  group("forge", "🔨 La Forge aux nombres", "Fabrications, atelier et expéditions mathématiques", /^forge_/),
  group("sudoku", "🧩 Sudoku", "Grilles terminées et raisonnement sans indice", /^sudoku_/),
  group("fusion", "🛡 Fusion Glimmerkins", "Gardiens, expéditions et combos de cibles", /^fusion_/),
  group("conquete", "🏁 Conquête des nombres", "Victoires, alignements et objectifs en ligne", /^conquete_/),
  group("histoire", "📖 Mode Histoire", "Aventure à travers les 6 mondes", /^histoire_/),
  group(
    "competition",
    "⚔ Compétition en ligne",
    "Duels, battle royale, Guerre des Écoles, Bataille de Classes",
    /^(duel_|br_|school_war_|class_battle_|defi_ami$)/,
  ),
  group(
    "entrainement_tables",
    "🔢 Entraînement tables",
    "Tables d'addition, multiplication et division maîtrisées",
    /^training_/,
  ),
  group("tour", "🏗 Tour de Calcul", "Grimper les 20 étages de la tour", /^tour_/),
  group("croises", "🧩 Chiffres Croisés", "Puzzles de grilles à compléter", /^croises_/),
  group("problemes", "📚 Problèmes", "Énoncés contextualisés du CE1 au Lycée", /^problemes_/),
  group("suite_logique", "🔢 Suite Logique", "Trouver le terme manquant dans une suite", /^suite_/),
  group("equations", "📝 Équations", "Résoudre des équations à inconnues", /^equations_/),
  group("calcul_enchaine", "🔗 Calcul Enchaîné", "Enchaîner les 4 opérations sans rupture", /^chaine_/),
  group("division_posee", "➗ Poser une division", "Division posée avec une case à deviner", /^div_posee_/),
  group(
    "contre_montre",
    "⚡ Contre-la-montre",
    "Un maximum de points dans le temps imparti",
    /^(clm_|contre_montre_30$)/,
  ),
  group(
    "operations",
    "🔢 Opérations thématiques",
    "Fractions, décimales, cascade, puissances…",
    /^(fraction|decimale|cascade|puissance|melange|trou|complement|double_moitie|ordre_grandeur)_/,
  ),
  group(
    "progression",
    "🎓 Progression par niveau",
    "Styles de jeu et niveaux scolaires maîtrisés",
    /^(style_|perfect_|(tous_niveaux|premiere_partie|primaire_complet|toutes_ops_avancees)$)/,
  ),
  group(
    "performance",
    "🔥 Performance",
    "Streaks, combos, scores, boss",
    /^((streak|combo|score|speed|boss|miroir|expert|bonus)_|accro|(marathonien|vies_parfait|sans_faute_[125]0|negatifs_ok)$)/,
  ),
  group(
    "maitrise",
    "🏆 Maîtrise",
    "Accomplissements globaux",
    /^(maitre_|polyglotte_)|_(master|master_college|master_primaire|all_add|all_mult|all_div)$/,
  ),
  group("defis_hebdo", "📅 Défis hebdomadaires", "Relever les défis de la semaine", /^weekly_/),
  group("autres", "✨ Autres badges", "Badges divers", /^/),
];

export function getVisibleBadgeDefs(data: SavedData = loadData()): BadgeDef[] {
  // Has to run before BADGE_DEFS is read, so that badges it adds are part of the result. Where the
  // hook is not set, nothing happens.
  page.ensureCustomModeBadgeDefs?.();
  const earned = earnedIds(data);
  return BADGE_DEFS.filter(({ id, historical }) => !historical || earned.has(id));
}

/**
 * Counts within the visible badges, so a saved id without a definition does not raise `earned`. An
 * earned historical badge raises both numbers: 3 of 10 current badges plus one historical badge
 * give 4 of 11.
 */
export function getBadgeProgress(data: SavedData = loadData()): { earned: number; total: number } {
  const earned = earnedIds(data);
  const visible = getVisibleBadgeDefs(data);
  return { earned: visible.filter(({ id }) => earned.has(id)).length, total: visible.length };
}

/** The last group contains all badges that match no other. */
export const getBadgeGroup = (id: string): BadgeGroup =>
  (id && BADGE_GROUPS.find((group) => group.match(id))) || BADGE_GROUPS.at(-1)!;

export function getGroupedBadges(defs: readonly BadgeDef[] = BADGE_DEFS): { group: BadgeGroup; defs: BadgeDef[] }[] {
  // Creating a list for each group first fixes the order of the sections before a badge is placed.
  // The keys are the group objects themselves, and getBadgeGroup returns these same objects, so
  // the lookup below cannot miss.
  const sections = new Map(BADGE_GROUPS.map((section) => [section, [] as BadgeDef[]]));
  for (const def of defs) sections.get(getBadgeGroup(def.id))!.push(def);
  // Sections without badges are dropped, so callers can divide by the length of `defs`.
  return [...sections].filter(([, found]) => found.length).map(([section, found]) => ({ group: section, defs: found }));
}

/** Adds the badges that the record does not contain yet, and returns them. The caller saves the record. */
export function addBadges(data: SavedData, ids: readonly string[]): BadgeDef[] {
  page.ensureCustomModeBadgeDefs?.();
  const held = earnedIds(data);
  // Goes through the catalogue and not through `ids`: an unknown id is ignored, an id given twice
  // is won once, and the result has catalogue order. Because of `held`, a second call with the
  // same ids returns an empty list.
  const won = BADGE_DEFS.filter(({ id }) => ids.includes(id) && !held.has(id));
  const date = new Date().toISOString();
  data.badges.push(...won.map(({ id }) => ({ id, date })));
  return won;
}

/**
 * Treats a missing list as empty, and keeps ids that have no definition. The functions above may
 * use this constant because they read it when called, after the module has loaded.
 */
export const earnedIds = ({ badges }: Pick<SavedData, "badges">): ReadonlySet<string> =>
  new Set((badges ?? []).map(({ id }) => id));
