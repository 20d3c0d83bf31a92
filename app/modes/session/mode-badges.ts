// The badges of special games, online play, the story and some operations. Their French names and goals are stored with the
// translations.

import { LEVELS, NIVEAUX, type Niveau } from "../../core/catalogue/tables.ts";
import { offer } from "../../core/page.ts";
import { BADGE_DEFS, type BadgeDef } from "../../game/rewards/badge-catalog.ts";
import { type BadgeOf, frenchOf } from "../../texts/badge-french.ts";
import { badgeSeriesRows } from "../../texts/badge-series-rows.ts";
import { modeBadgeRows } from "../../texts/mode-badge-rows.ts";

/** Called when the page starts and before every menu. Only the first call adds the badges. */
export function ensureCustomModeBadgeDefs(): void {
  // The list is extended in place, so every module that imports `BADGE_DEFS` sees the new badges.
  // `suite_parfait` stands for the whole group: if its id is found, all were added. Removing it
  // from the list below would add duplicates with every call.
  if (!BADGE_DEFS.some(({ id }) => id === "suite_parfait")) BADGE_DEFS.push(...customModeBadges());
}

offer({ ensureCustomModeBadgeDefs });

/**
 * The three slices rely on the order of `LEVELS`, from the youngest level upwards. The length of
 * this one also decides how many of the first equation badges are marked as historical.
 */
const PRIMARY = LEVELS.slice(0, 4);
const FROM_CM1 = LEVELS.slice(2);
/**
 * The badges built from this list alternate: for each level first `suite_parfait`, then
 * `chaine_parfait`, before the next level follows.
 */
const FROM_COLLEGE = LEVELS.slice(4);

/**
 * `operation` becomes part of the badge id, and `first` is the lowest table with a badge. The
 * rules for `training_all_mult`, `training_all_add` and `training_all_div` expect the same ranges,
 * so both places must be changed together.
 */
const TABLES = [
  { operation: "addition", icon: "➕", first: 1 },
  { operation: "multiplication", icon: "✖\u{fe0f}", first: 1 },
  { operation: "division", icon: "➗", first: 2 },
];

/** Sorted as on the badge screen. */
function customModeBadges(): BadgeDef[] {
  // `fixed` takes an object of badge ids with their icons and gives the matching definitions, with
  // the texts filled in.
  const { badges: fixed } = frenchOf(modeBadgeRows());
  const { badge } = frenchOf(badgeSeriesRows());
  // Makes one badge for each level, with the id `series_level`. The series "tour" and the level
  // "ce1" give `tour_ce1`, which is the form the rules use when they award it. The text receives
  // the readable label of the level instead of its key.
  const forLevels = (series: BadgeOf<typeof badgeSeriesRows>, icone: string, levels: readonly Niveau[]): BadgeDef[] =>
    levels.map((level) => ({ id: `${series}_${level}`, icone, ...badge(series, { level: NIVEAUX[level].label }) }));

  // The order of these entries is the order on the screen, so a new badge belongs next to its
  // group and not simply at the end.
  return [
    ...fixed({ suite_parfait: "✨", suite_master_college: "🏆", suite_10_parties: "🎯", suite_25_parties: "🔥" }),
    ...fixed({ chaine_premier: "🔗", chaine_complete: "✅", chaine_parfait: "✨" }),
    ...fixed({ chaine_master_college: "🏆", chaine_10_parties: "🔗" }),
    ...fixed({ clm_premier: "⏱️", clm_complete: "✅", clm_score_100: "⚡", clm_score_250: "⚡", clm_score_500: "🏆" }),
    ...fixed({ clm_parfait: "✨", clm_10_parties: "🏃" }),
    ...fixed({ equations_premier: "📝", equations_complete: "✅", equations_parfait: "✨" }),
    // Equations are not offered at primary school, so this badge is only shown to players who have it.
    ...fixed({ equations_master_primaire: "🎓" }).map((def) => ({ ...def, historical: true })),
    ...fixed({ equations_master_college: "🎓", equations_10_parties: "📝" }),
    ...fixed({ div_posee_premier: "➗", div_posee_complete: "✅", div_posee_parfait: "✨" }),
    ...fixed({ div_posee_master_primaire: "🎓", div_posee_master_college: "🏆", div_posee_master_lycee: "🏔️" }),
    ...fixed({ div_posee_grand_chelem: "👑", div_posee_10_parties: "➗" }),

    ...FROM_COLLEGE.flatMap((level) =>
      (["suite_parfait", "chaine_parfait"] as const).flatMap((id) => forLevels(id, "✨", [level])),
    ),
    ...forLevels("equations_parfait", "✨", LEVELS).map((def, i) => ({ ...def, historical: i < PRIMARY.length })),
    ...forLevels("div_posee_parfait", "✨", FROM_CM1.slice(0, -1)),

    ...TABLES.flatMap(({ operation, icon, first }) =>
      Array.from({ length: 21 - first }, (_, index) => {
        // The last table is 20 for each operation. Division has 21 - 2 = 19 entries, so index 0
        // gives 2 and index 18 gives 20.
        const number = first + index;
        const texts = badge("training", { icon, number, operation });
        // Must keep the form of letters and a final number, because the rule for
        // `training_10_tables` finds the owned tables by this pattern.
        return { id: `training_${operation}_${number}`, icone: icon, ...texts };
      }),
    ),
    ...fixed({ training_first: "🎯", training_10_tables: "⭐" }),
    ...fixed({ training_all_mult: "🏆", training_all_add: "🏆", training_all_div: "🏆" }),

    ...fixed({ tour_premier: "🏗️", tour_victoire: "🏆", tour_sans_faute: "✨" }),
    ...forLevels("tour", "🏗️", PRIMARY),
    ...forLevels("tour_sans_faute", "✨", PRIMARY),

    ...fixed({ histoire_premier: "📖", histoire_monde_1: "🌲", histoire_monde_2: "🌋", histoire_monde_3: "🌊" }),
    ...fixed({ histoire_monde_4: "🏜️", histoire_monde_5: "🚀", histoire_monde_6: "🐙", histoire_complete: "👑" }),

    ...fixed({ croises_premier: "🧩", croises_complete: "✅", croises_parfait: "✨", croises_expert: "🏆" }),
    ...fixed({ croises_parfait_facile: "✨", croises_parfait_moyen: "✨", croises_parfait_difficile: "✨" }),
    ...fixed({ croises_parfait_expert: "🌟", croises_master: "👑", croises_5_puzzles: "🎯", croises_20_puzzles: "🔥" }),

    ...fixed({ duel_premier: "⚔️", duel_victoire: "🏅", duel_10_wins: "⚔️", duel_rang_argent: "🥈", duel_rang_or: "🥇" }),
    ...fixed({ br_premier: "💥", br_victoire: "👑", br_survie_3: "🛡️" }),

    ...fixed({ decimale_premier: "0,5", decimale_expert: "📊", decimale_parfait: "🎯" }),
    ...forLevels("melange_parfait", "🔀", LEVELS),
    ...forLevels("trou_parfait", "❓", LEVELS),
    ...forLevels("fraction_parfait", "½", FROM_CM1),

    ...fixed({ school_war_premier: "🏫", school_war_meilleur: "🏅", school_war_1_victoire: "🏆" }),
    ...fixed({ school_war_3_victoires: "⭐", school_war_5_victoires: "👑", school_war_10_victoires: "🔥" }),
    ...fixed({ school_war_sans_faute: "✨", class_battle_premier: "⚔️", class_battle_sans_faute: "✨" }),
    ...fixed({ class_battle_or: "🥇", class_battle_argent: "🥈", class_battle_bronze: "🥉" }),
  ];
}
