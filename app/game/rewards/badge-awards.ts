// Determines the badges that a game earns. It is used for all kinds of games, so a sudoku can earn a general badge too.

import { isFlawless, successOf } from "../../core/catalogue/flawless.ts";
import { LEVELS, type Niveau, type Operation } from "../../core/catalogue/tables.ts";
import type { LearningActivity } from "../../core/record/learning-activities.ts";
import { NO_SKILL } from "../../core/record/lifetime.ts";
import { isWhole } from "../../core/record/record-shapes.ts";
import type { GameRecord, SavedData } from "../../core/record/saved-data-types.ts";
import { isProven } from "../../rules/mastery.ts";
import { lifetimeOf, skillsIn } from "../progress/all-games.ts";
import { BADGE_DEFS, earnedIds } from "./badge-catalog.ts";
import { earnedGameBadges } from "./game-badges.ts";

/** False if the value is missing or not a number. */
const atLeast = (value: unknown, threshold: number): boolean => typeof value === "number" && value >= threshold;

/**
 * Shared by the two lists of operations that a player must have tried, for "toutes_operations" and
 * "toutes_ops_avancees".
 */
const FIRST_FOUR: readonly Operation[] = ["addition", "soustraction", "multiplication", "division"];
const BASIC_OPERATIONS: readonly Operation[] = [...FIRST_FOUR, "trou", "complement", "melange"];
/**
 * Each of these has a badge for the first game, with an id made from the operation, such as
 * "fraction_premier".
 */
const DISCOVERED: readonly Operation[] = [
  "fraction",
  "puissance",
  "cascade",
  "complement",
  "double_moitie",
  "ordre_grandeur",
  "trou",
  "decimale",
];
/**
 * Four basic operations, seven of the eight above and "melange" make twelve.
 */
const TWELVE_OPERATIONS: readonly Operation[] = [
  ...FIRST_FOUR,
  ...DISCOVERED.filter((operation) => operation !== "decimale"),
  "melange",
];
const TO_MASTER: readonly Operation[] = ["fraction", "puissance", "cascade", "decimale"];
/** Records may contain operations that this version does not have. */
const isOneOf = (operation: string, ...known: readonly Operation[]) => known.some((id) => id === operation);

/** The stage of the climb at which each badge is earned. */
const CLIMB_BADGES: readonly (readonly [id: string, stage: Niveau])[] = [
  ["ascension_cycle2", "ce2"],
  ["ascension_cycle3", "cm2"],
  ["ascension_collegien", "6eme"],
  ["ascension_lyceen", "2nde"],
  ["ascension_bachelier", "terminale"],
  ["ascension_prodige", "concours"],
];

/** Adds the earned badges to the record, in which the game is already counted. The caller saves the record. */
export function verifierBadges(data: SavedData, partie: GameRecord): void {
  const { stats, historique } = data;
  const { niveau, operation, style, score, correctes, total, meilleurCombo, reponsesRapides } = partie;
  // Starts with the badges already held and grows with each award, so a badge is added once even
  // if two rules grant it.
  const earned = new Set(earnedIds(data));

  // The condition may be any value and counts if it is truthy. It is tested before the id is
  // looked up, so callers may build an id that does not exist as long as the condition is then
  // false. An unknown id with a true condition is reported and not stored.
  function award(id: string, condition: unknown = true): void {
    if (!condition || earned.has(id)) return;
    if (!BADGE_DEFS.some((badge) => badge.id === id)) {
      console.warn("[badges] award called with unknown id:", id);
      return;
    }
    earned.add(id);
    data.badges.push({ id, date: new Date().toISOString() });
  }
  /** Some styles and some combinations of operation and level have no badge. */
  const awardIfAny = (id: string, condition: unknown = true) =>
    award(id, condition && BADGE_DEFS.some((badge) => badge.id === id));
  // Awards every step reached, not just the highest: a score of 250 gives "score_100" and
  // "score_200". A value of false or undefined reaches no step, which lets callers write
  // `condition && number`.
  const awardSteps = (family: string, value: unknown, steps: readonly number[]) => {
    for (const step of steps) award(`${family}_${step}`, atLeast(value, step));
  };

  const flawless = isFlawless(partie);
  const lifetime = lifetimeOf(data);
  // One game is enough for an operation to count as played, whatever its result.
  const played = new Set(Object.keys(lifetime.skills));
  const levels = new Set(Object.keys(lifetime.levels));

  award("premiere_partie");
  for (const id of [...getLearningGameBadgeIds(partie), ...earnedGameBadges(partie, data)]) award(id);
  awardIfAny(`style_${style}_${niveau}`, correctes > 0);
  awardIfAny(`perfect_${style}_${niveau}`, flawless);
  awardIfAny(`${operation}_parfait_${niveau}`, flawless && isOneOf(operation, "melange", "trou", "fraction"));
  // Yields false for a game with a mistake and the number of answers otherwise, so 20 flawless
  // answers earn the steps 10 and 20.
  awardSteps("sans_faute", flawless && total, [10, 20, 50]);
  awardSteps("score", score, [100, 200, 300]);
  award("speed_demon", atLeast(reponsesRapides, 5));
  award("speed_master", atLeast(reponsesRapides, 10));
  // The average time is 0 for an activity without time measurement.
  const { tempsMoyen = 0 } = partie;
  // Without the check for more than 0, an untimed activity would count as extremely fast.
  award("sprinter", atLeast(correctes, 15) && tempsMoyen > 0 && tempsMoyen <= 3);
  awardSteps("combo", meilleurCombo, [5, 10, 20]);
  awardSteps("miroir", partie.miroirReussies, [1, 3]);
  awardSteps("expert", style === "expert" && total, [10, 25]);
  award("marathonien", atLeast(stats.totalParties, 10));
  award("accro", atLeast(stats.totalParties, 50));
  // For other levels the id is built too, but the false condition stops it before the lookup.
  award(`${niveau}_premier`, niveau === "ce1" || niveau === "ce2");
  award(
    "toutes_operations",
    BASIC_OPERATIONS.every((id) => played.has(id)),
  );
  award("tous_niveaux", levels.size >= 4);
  // Needs each of the first five levels in the list, whereas the badge before it accepts any four.
  award(
    "primaire_complet",
    LEVELS.slice(0, 5).every((level) => levels.has(level)),
  );
  award("contre_montre_30", style === "contre_montre" && atLeast(correctes, 30));
  award("vies_parfait", style === "vies" && partie.viesRestantes === 3);
  if (style === "survival") {
    award("survival_premiere");
    awardSteps("survival", total, [25, 50, 100]);
    // The current game is included in this count: it is the twentieth after 19 earlier ones.
    award("survival_marathon", atLeast(lifetime.styles["survival"], 20));
  }
  if (style === "ascension") {
    award("ascension_premier_pas");
    // Compares positions in LEVELS, so a climb earns the badges of all stages up to the highest
    // one reached. Index 4 is 6eme, which includes the ce2 and cm2 badges but not the one for
    // 2nde.
    for (const [id, stage] of CLIMB_BADGES) award(id, atLeast(partie._ascensionMaxLevelIdx, LEVELS.indexOf(stage)));
  }
  awardSteps("streak", stats.streakDays, [3, 7, 14, 30]);
  awardSteps("boss", partie.bossReussies, [1, 5]);
  award("bonus_reussi", atLeast(partie.bonusReussies, 1));
  award("bonus_3", atLeast(partie.bonusReussies, 3));
  // Separate from the lower steps above. New badges are stored in the order of these calls, so
  // moving this line would change the order in the player's record.
  awardSteps("score", score, [500, 1000]);
  award("defi_ami", partie.sharedRoundId === "friend-challenge");

  // Counts the operations at mastery level 3, over all games and not just the recent ones.
  const mastered = Object.values(lifetime.skills).filter(({ mastery }) => mastery === 3).length;
  award("maitre_operation", mastered >= 1);
  award("polyglotte_maths", mastered >= 5);
  awardSteps("accro", stats.totalParties, [100, 500]);
  awardSteps("combo", meilleurCombo, [50]);
  award("negatifs_ok", partie.negatifs === true && successOf(partie) >= 0.8);
  award("speed_ultra", atLeast(reponsesRapides, 20));
  if (niveau === "concours") {
    award("concours_premier");
    awardSteps("concours", score, [100]);
  }
  award(`${operation}_premier`, isOneOf(operation, ...DISCOVERED));
  award(`${operation}_parfait`, isOneOf(operation, "fraction", "decimale") && flawless && total >= 10);
  // Good results in the latest games are enough, even if earlier ones were weak.
  const results = [lifetime.skills, skillsIn(historique)];
  // Either source may prove the skill on its own. An operation that is missing from one of them is
  // treated as a skill without results.
  for (const id of TO_MASTER)
    award(
      `${id}_expert`,
      results.some((skills) => isProven(skills[id] ?? NO_SKILL, 80)),
    );
  award(
    "toutes_ops_avancees",
    TWELVE_OPERATIONS.every((id) => played.has(id)),
  );
  awardSteps("weekly", stats.weeklyChallengesCompleted, [1, 5, 10, 25]);
}

const FORGE_ACTIONS = ["mine", "craft", "temper", "workshop", "expedition"];
/**
 * An upper limit for counters in the metadata; a larger number earns nothing.
 */
const A_LOT = 1_000_000;

/** Badges for the result of a single puzzle, match or series. Results outside the valid range earn none. */
export function getLearningGameBadgeIds(partie: GameRecord): string[] {
  const { correctes, total, meilleurCombo } = partie;
  const operation = partie.operation as LearningActivity;
  // `completed` must be exactly true, so a record without the field earns nothing. The total must
  // be a whole number of at least 1.
  if (partie.completed !== true || !isWhole(total, 1, Number.MAX_SAFE_INTEGER)) return [];
  // Missing metadata becomes an empty object. Its facts are then undefined and fail the
  // comparisons below.
  const facts = (partie.metadata ?? {}) as Record<string, unknown>;
  const { size, mode, won, actionType } = facts;
  // Maps ids to whether they are earned. Ids are returned in the order in which they are entered
  // here.
  const badges: Record<string, boolean> = {};

  // A grid has size × size cells, so a 4x4 sudoku allows at most 16 answers and a 9x9 one 81.
  if (operation === "sudoku" && [4, 6, 9].includes(size as number) && total <= (size as number) ** 2) {
    badges.sudoku_premiere = true;
    badges[`sudoku_${size}x${size}`] = true;
    badges.sudoku_sans_indice = facts.hintsUsed === 0;
  } else if (operation === "fusion_glimmerkins") {
    const crossed = won === true && facts.guardiansDefeated === 3;
    badges.fusion_premier_gardien = isWhole(facts.guardiansDefeated, 1, 3);
    badges.fusion_expedition = crossed;
    badges.fusion_sans_piste = crossed && facts.assisted === false;
    // The figures must also agree with each other: a series cannot be longer than the right
    // answers, nor these more than the total. 9, 9 and 9 pass.
    badges.fusion_combo_6 = isWhole(meilleurCombo, 6, 9) && correctes >= meilleurCombo && total >= correctes;
  } else if (operation === "conquete" && (mode === "1v1" || mode === "2v2")) {
    badges.conquete_premiere_victoire = won === true;
    badges.conquete_equipe = won === true && mode === "2v2";
    badges.conquete_alignement = facts.alignmentBonus === true;
    badges.conquete_six_objectifs = total === 6 && correctes === 6;
  } else if (operation === "forge_nombres" && FORGE_ACTIONS.includes(actionType as string)) {
    // An expedition has five answers and the other actions three. Any other total rejects the
    // whole result.
    if (total !== (actionType === "expedition" ? 5 : 3)) return [];
    const crafted = actionType === "craft" && isWhole(facts.crafts, 1, A_LOT);
    badges.forge_premier_objet = crafted;
    // Builds on `crafted`, so the number is known to be whole and within the limit. 10 crafts earn
    // both badges.
    badges.forge_dix_objets = crafted && atLeast(facts.crafts, 10);
    badges.forge_expedition = actionType === "expedition" && isWhole(facts.expeditions, 1, A_LOT);
    badges.forge_atelier = actionType === "workshop" && isWhole(facts.workshopLevel, 1, 9);
    badges.forge_campagne = facts.completedCampaign === true;
  } else if (operation === "academie_savoirs" && total === 3) {
    // The number of upgrades runs from 1 to 12: 5 earn the first badge, 6 the first two and 12 all
    // three.
    const upgraded = actionType === "upgrade" && isWhole(facts.upgrades, 1, 12);
    badges.academy_premiere_salle = upgraded;
    badges.academy_six_ameliorations = upgraded && atLeast(facts.upgrades, 6);
    badges.academy_salle_complete = upgraded && facts.upgrades === 12;
    badges.academy_dix_missions = actionType === "mission" && isWhole(facts.missions, 10, A_LOT);
  }
  return Object.keys(badges).filter((id) => badges[id]);
}
