// The conditions for the badges of special games. They are checked in this order, because badges for a complete set depend on
// the ones before them.

import type { Niveau } from "../../core/catalogue/tables.ts";
import type { LearningActivity } from "../../core/record/learning-activities.ts";

/** The result of a game. A missing number counts as 0, a missing flag as false. */
export interface CustomModeBadgePayload {
  score?: number;
  /** The longest series of right answers. */
  bestStreak?: number;
  /** The game was not ended early. */
  completed?: boolean;
  /** The game was played without a mistake. Each game defines this itself. */
  perfect?: boolean;
  /**
   * Becomes the last part of badge ids such as `suite_level_6eme`. With null or undefined, the
   * badges for a level are skipped, while the general ones can still be awarded.
   */
  niveau?: string | null;
  correctes?: number;
  /** The number of right answers for each theme of word problems. The keys are the French themes. */
  contextCounts?: Readonly<Record<string, number>>;
  trainingOp?: string | null;
  trainingTable?: number | null;
  /** The difficulty of cross numbers. */
  difficulty?: string;
}

/** The statistics over all games of one mode. */
interface CustomModeStats {
  /**
   * Counts every recorded game, also one that was ended early. Only `completions` is limited to
   * completed games.
   */
  plays: number;
  bestScore: number;
  bestStreak: number;
  completions: number;
  /** The number of right answers for each theme of word problems. The keys are the French themes. */
  contextCounts?: Record<string, number>;
}

/**
 * The rules call `award` with any value as the condition, and only its truthiness counts. A 0,
 * null or undefined at the end of an `&&` chain therefore means no badge. `award` also ignores ids
 * that are already owned or have no definition, so a rule needs no check of its own.
 */
type BadgeRules = (
  award: (id: string, condition: unknown) => void,
  game: CustomModeBadgePayload,
  stats: CustomModeStats,
  /** Also contains the badges awarded so far in this game. */
  earned: ReadonlySet<string>,
) => void;

/**
 * These strings are appended to badge ids by `ownsAll`, so they must be spelled exactly like the
 * `niveau` of a game. A different spelling would make the badge for the complete set unreachable.
 */
const PRIMAIRE: readonly Niveau[] = ["ce1", "ce2", "cm1", "cm2"];
const COLLEGE: readonly Niveau[] = ["6eme", "5eme", "4eme", "3eme"];
const LYCEE: readonly Niveau[] = ["2nde", "1ere", "terminale"];

/** Badges for word problems of certain themes, at any level. */
const THEMES: readonly (readonly [badge: string, threshold: number, themes: readonly string[]])[] = [
  ["problemes_marchand", 10, ["Monnaie", "Argent", "Tirelire", "Au marché", "Les courses"]],
  ["problemes_geometre", 8, ["Géométrie"]],
  ["problemes_partageur", 8, ["Partage", "Partage équitable"]],
  ["problemes_arpenteur", 8, ["Mesures", "Durées"]],
  ["problemes_fractionneur", 6, ["Fractions", "Fractions décimales"]],
];

/**
 * Looks for the ids `family_member`, for example `suite_parfait_6eme` to `suite_parfait_3eme` for
 * `COLLEGE`. `earned` is the live set that `award` adds to, so a badge from the same game counts
 * if it was awarded on an earlier line.
 */
const ownsAll = (earned: ReadonlySet<string>, family: string, members: readonly (string | number)[]): boolean =>
  members.every((member) => earned.has(`${family}_${member}`));

/**
 * Both ends are included: `upTo(20)` gives 1 to 20, and `upTo(20, 2)` has length 19 and gives 2 to
 * 20.
 */
const upTo = (last: number, first = 1): number[] => Array.from({ length: last - first + 1 }, (_, i) => first + i);

/**
 * The threshold itself is enough: a streak of 10 reaches 10. A missing value is compared as 0.
 */
const reaches = (value: number | undefined, threshold: number): boolean => (value ?? 0) >= threshold;

/**
 * The type arguments of `new Map` check the spelling of the keys here, while the exported type
 * accepts any string. A mode without an entry gives undefined, and the caller then awards nothing
 * but still counts the game.
 */
export const CUSTOM_MODE_BADGE_RULES: ReadonlyMap<string, BadgeRules> = new Map<
  LearningActivity | "training",
  BadgeRules
>([
  [
    "suite_logique",
    (award, { score, bestStreak, correctes, completed, perfect, niveau }, { plays }, earned) => {
      award("suite_premiere", true);
      award("suite_combo_10", reaches(bestStreak, 10));
      award("suite_score_250", reaches(score, 250));
      award("suite_complete", completed);
      // The id is built before the condition is tested, so without a level it ends in "null" or
      // "undefined", but the falsy condition discards it. `correctes` is part of the condition so
      // that a completed game with 0 right answers earns no level badge.
      award(`suite_level_${niveau}`, completed && correctes && niveau);
      award("suite_parfait", perfect);
      award(`suite_parfait_${niveau}`, perfect && niveau);
      // Must stay below the badge for the single level. A player who owns 6eme, 5eme and 4eme and
      // now plays 3eme without a mistake gets `suite_parfait_3eme` first, and this badge in the
      // same game.
      award("suite_master_college", ownsAll(earned, "suite_parfait", COLLEGE));
      // `plays` already contains the current game, so the badge comes with the tenth game and not
      // with the eleventh.
      award("suite_10_parties", plays >= 10);
      award("suite_25_parties", plays >= 25);
    },
  ],
  [
    "problemes",
    (award, { correctes, completed, perfect, niveau }, { contextCounts = {} }, earned) => {
      award("problemes_premier", true);
      award("problemes_8_reussis", reaches(correctes, 8));
      award("problemes_complete", completed);
      award("problemes_sans_faute", perfect);
      award(`problemes_parfait_${niveau}`, perfect && niveau);
      award("problemes_primaire_master", ownsAll(earned, "problemes_parfait", PRIMAIRE));
      // `contextCounts` holds the totals of all games including this one, and the themes of a
      // badge are added up. 6 right answers for "Monnaie" and 4 for "Argent" make 10, which is
      // enough for `problemes_marchand`.
      for (const [id, threshold, themes] of THEMES)
        award(id, themes.reduce((sum, theme) => sum + (contextCounts[theme] ?? 0), 0) >= threshold);
    },
  ],
  [
    "calcul_enchaine",
    (award, { correctes, completed, perfect, niveau }, { plays }, earned) => {
      award("chaine_premier", true);
      award("chaine_complete", completed);
      award(`chaine_level_${niveau}`, completed && correctes && niveau);
      award("chaine_parfait", perfect);
      award(`chaine_parfait_${niveau}`, perfect && niveau);
      award("chaine_master_college", ownsAll(earned, "chaine_parfait", COLLEGE));
      award("chaine_10_parties", plays >= 10);
    },
  ],
  [
    "contre_montre_pro",
    (award, { score, correctes, completed, perfect, niveau }, { plays }) => {
      award("clm_premier", true);
      award("clm_complete", completed);
      award(`clm_level_${niveau}`, completed && correctes && niveau);
      // One game can earn several of these: 300 points give the badges for 100 and 250, but not
      // the one for 500.
      for (const points of [100, 250, 500]) award(`clm_score_${points}`, reaches(score, points));
      award("clm_parfait", perfect);
      award("clm_10_parties", plays >= 10);
    },
  ],
  [
    "equations",
    (award, { completed, perfect, niveau }, { plays }, earned) => {
      award("equations_premier", true);
      award("equations_complete", completed);
      award("equations_parfait", perfect);
      award(`equations_parfait_${niveau}`, perfect && niveau);
      award("equations_master_primaire", ownsAll(earned, "equations_parfait", PRIMAIRE));
      award("equations_master_college", ownsAll(earned, "equations_parfait", COLLEGE));
      award("equations_10_parties", plays >= 10);
    },
  ],
  [
    "division_posee",
    (award, { completed, perfect, niveau }, { plays }, earned) => {
      award("div_posee_premier", true);
      award("div_posee_complete", completed);
      award("div_posee_parfait", perfect);
      award(`div_posee_parfait_${niveau}`, perfect && niveau);
      // Lists two levels instead of using `PRIMAIRE`, because the series of badges for this mode
      // is built from `FROM_CM1` in mode-badges.ts.
      award("div_posee_master_primaire", ownsAll(earned, "div_posee_parfait", ["cm1", "cm2"]));
      award("div_posee_master_college", ownsAll(earned, "div_posee_parfait", COLLEGE));
      award("div_posee_master_lycee", ownsAll(earned, "div_posee_parfait", LYCEE));
      // Needs all nine levels of the three sets above, so it can be earned in the same game as the
      // last of them.
      award("div_posee_grand_chelem", ownsAll(earned, "div_posee_parfait", ["cm1", "cm2", ...COLLEGE, ...LYCEE]));
      award("div_posee_10_parties", plays >= 10);
    },
  ],
  [
    "training",
    (award, { perfect, trainingOp, trainingTable }, _stats, earned) => {
      award("training_first", true);
      // For example `training_multiplication_7`. The id has to match the one built in
      // mode-badges.ts, where the tables end at 20. A table beyond that has no definition there.
      award(`training_${trainingOp}_${trainingTable}`, perfect && trainingOp && trainingTable);
      // Counts the tables of all operations together, including the one just awarded. The pattern
      // needs letters followed by a final number, so `training_first`, `training_all_mult` and
      // `training_10_tables` are not counted.
      const tables = [...earned].filter((id) => /^training_[a-z]+_\d+$/.test(id));
      award("training_10_tables", tables.length >= 10);
      award("training_all_mult", ownsAll(earned, "training_multiplication", upTo(20)));
      award("training_all_add", ownsAll(earned, "training_addition", upTo(20)));
      // Starts at 2 because there is no badge for division by 1. With 1 in the list, the set could
      // not be completed.
      award("training_all_div", ownsAll(earned, "training_division", upTo(20, 2)));
    },
  ],
  [
    "tour_calcul",
    (award, { completed, perfect, niveau }) => {
      award("tour_premier", true);
      award("tour_victoire", completed);
      award(`tour_${niveau}`, completed && niveau);
      // Unlike in most other modes, `perfect` alone is not enough here: the game must also be
      // completed.
      award("tour_sans_faute", completed && perfect);
      award(`tour_sans_faute_${niveau}`, completed && perfect && niveau);
    },
  ],
  [
    "chiffres_croises",
    (award, { completed, perfect, difficulty }, { plays }, earned) => {
      award("croises_premier", true);
      award("croises_complete", completed);
      award("croises_parfait", perfect);
      award(`croises_parfait_${difficulty}`, perfect && difficulty);
      award("croises_expert", completed && difficulty === "expert");
      award("croises_master", ownsAll(earned, "croises_parfait", ["facile", "moyen", "difficile", "expert"]));
      award("croises_5_puzzles", plays >= 5);
      award("croises_20_puzzles", plays >= 20);
    },
  ],
]);

/** Adds a game to the statistics of its mode. */
export function countCustomModeGame(
  before: Partial<CustomModeStats> | undefined,
  { score = 0, bestStreak = 0, completed, contextCounts }: CustomModeBadgePayload,
): CustomModeStats {
  // The defaults come first, so that fields missing in an older or empty record start at 0. The
  // spread makes a new object, and the numbers of `before` stay unchanged.
  const stats: CustomModeStats = { plays: 0, bestScore: 0, bestStreak: 0, completions: 0, ...before };
  stats.plays += 1;
  stats.bestScore = Math.max(stats.bestScore, score);
  stats.bestStreak = Math.max(stats.bestStreak, bestStreak);
  if (completed) stats.completions += 1;
  if (contextCounts) {
    // The spread above copies only the reference to the counts. Without this second copy, the loop
    // would change the object inside `before`. If there were no counts yet, this gives an empty
    // object.
    stats.contextCounts = { ...stats.contextCounts };
    for (const [theme, count] of Object.entries(contextCounts))
      stats.contextCounts[theme] = (stats.contextCounts[theme] ?? 0) + (count || 0);
  }
  return stats;
}
