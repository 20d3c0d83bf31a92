/*
 * Feeds finished games to the badge rules and compares the ids they earn, including their order.
 * The general rules are tested through a player record that is built for one game, the rules for
 * learning games directly through the function that returns their ids. The remaining tests cover
 * the catalogue: its size, its groups and its discontinued badges. Some of them change the shared
 * catalogue and have to restore it.
 */
import { beforeEach, expect, it, vi } from "vitest";
import { page } from "../../core/page.ts";
import type { GameRecord, SavedData } from "../../core/record/saved-data-types.ts";
import { countInLifetime } from "../progress/all-games.ts";
import { game } from "../progress/saved-games.fixture.ts";
import { getLearningGameBadgeIds, verifierBadges } from "./badge-awards.ts";
import { BADGE_DEFS, getBadgeGroup, getBadgeProgress, getGroupedBadges, getVisibleBadgeDefs } from "./badge-catalog.ts";

/**
 * A minimal record, cast because it has only the fields that the badge code needs here. The dates
 * of the badges play no part in the tests.
 */
const player = (...badges: string[]) =>
  ({ badges: badges.map((id) => ({ id, date: "" })), stats: {}, historique: [] }) as unknown as SavedData;

/** Returns the ids of the badges earned by the game `partie`, after the games in `before` were saved. */
function earnedBy(partie: GameRecord, { before = [] as GameRecord[], stats = {}, held = [] as string[] } = {}) {
  // New badges are appended to the list, so everything after the `held` ones was earned by this
  // game.
  const data = player(...held);
  // The tested game comes last, since it must already be in the record when badges are checked.
  // Only the latest 200 games stay: seven operations, 199 further games and this one make 207, so
  // the seven drop out and "toutes_operations" is not earned.
  Object.assign(data, { stats, historique: [...before, partie].slice(-200) });
  verifierBadges(data, partie);
  // A warning means that a rule used an id that is not in the catalogue. Such a badge would merely
  // be absent from the result, so the misspelling is caught here.
  expect(console.warn).not.toHaveBeenCalled();
  return data.badges.slice(held.length).map(({ id }) => id);
}

beforeEach(() => {
  // Keeps the output quiet and records the calls, which `earnedBy` checks.
  vi.spyOn(console, "warn").mockReturnValue();
});

it("awards a first game its badges in order, and a second one nothing", () => {
  // In the order in which the rules run, which is also the order in the player's record.
  // "ce2_premier" is awarded after the combo badges and is therefore added at the end.
  const ids = ["premiere_partie", "style_normal_ce2", "perfect_normal_ce2", "sans_faute_10", "combo_5", "combo_10"];
  expect(earnedBy(game())).toEqual([...ids, "ce2_premier"]);
  expect(earnedBy(game(), { held: [...ids, "ce2_premier"] })).toEqual([]);
});

/**
 * Too weak for a general badge: half of the answers are right, the score is below 100 and the
 * combo below 5. What a case earns beyond the held badges thus comes from its own changes or its
 * context.
 */
const plain = { score: 10, correctes: 5, total: 10, meilleurCombo: 1 };
/**
 * Makes `times` games for each of the space-separated values, so "ce1 cm1" gives two games and
 * ("ce2", 199) gives 199.
 */
const every = (field: "operation" | "niveau", values: string, times = 1) =>
  values.split(" ").flatMap((value) => Array.from({ length: times }, () => game({ ...plain, [field]: value })));
const SEVEN = "addition soustraction multiplication division trou complement melange";

// Each case has the changes to the plain game, the context before it and the expected ids in the
// order of award. In the rich game "score_500" therefore comes long after "score_300". In the
// surviving game, 19 earlier games and this one make the 20 for the marathon. The expert's game
// earns "expert_10" with 9 right answers, because that badge counts all answers.
it.each([
  ["untimed", { ...plain, correctes: 15, total: 20, tempsMoyen: 0 }, {}, ""],
  [
    "quick",
    { ...plain, correctes: 15, total: 20, tempsMoyen: 3, reponsesRapides: 20 },
    {},
    "speed_demon speed_master sprinter speed_ultra",
  ],
  ["without lives lost", { ...plain, style: "vies", viesRestantes: 3 }, {}, "style_vies_ce2 vies_parfait"],
  ["with all lives lost", { ...plain, style: "vies", viesRestantes: 0 }, {}, "style_vies_ce2"],
  [
    "of word problems with a life lost",
    { ...plain, operation: "problemes", activityId: "problemes", style: "vies", correctes: 9 },
    {},
    "style_vies_ce2",
  ],
  ["without a right answer", { ...plain, style: "survival", correctes: 0, total: 1 }, {}, "survival_premiere"],
  [
    "of crossed numbers, like any other",
    { ...plain, niveau: "cm1", operation: "chiffres_croises", activityId: "chiffres_croises" },
    {},
    "style_normal_cm1",
  ],
  ["with a life lost", { ...plain, style: "vies", viesRestantes: 2 }, {}, "style_vies_ce2"],
  ["of a style without badges", { ...plain, style: "calme" }, {}, ""],
  [
    "rich",
    { ...plain, score: 500, bossReussies: 5, miroirReussies: 1, bonusReussies: 3 },
    {},
    "score_100 score_200 score_300 miroir_1 boss_1 boss_5 bonus_reussi bonus_3 score_500",
  ],
  [
    "of a friend, below zero",
    { ...plain, correctes: 8, negatifs: true, sharedRoundId: "friend-challenge" },
    {},
    "defi_ami negatifs_ok",
  ],
  [
    "climbing to 6e",
    { ...plain, niveau: "6eme", style: "ascension", _ascensionMaxLevelIdx: 4 },
    {},
    "style_ascension_6eme ascension_premier_pas ascension_cycle2 ascension_cycle3 ascension_collegien",
  ],
  [
    "surviving",
    { ...plain, style: "survival", total: 50 },
    { before: Array(19).fill(game({ ...plain, style: "survival" })) },
    "style_survival_ce2 survival_premiere survival_25 survival_50 survival_marathon",
  ],
  [
    "of one right answer before the clock ran out",
    { ...plain, style: "contre_montre", correctes: 1, total: 1 },
    {},
    "style_contre_montre_ce2 perfect_contre_montre_ce2",
  ],
  [
    "that an expert lost at the tenth question",
    { ...plain, style: "expert", correctes: 9, total: 10, meilleurCombo: 9 },
    {},
    "style_expert_ce2 combo_5 expert_10",
  ],
  [
    "with a mistake after a long run",
    { ...plain, correctes: 19, total: 20, meilleurCombo: 19 },
    {},
    "combo_5 combo_10",
  ],
  [
    "flawless in fractions",
    { ...plain, operation: "fraction", correctes: 10 },
    {},
    "perfect_normal_ce2 sans_faute_10 fraction_premier fraction_parfait",
  ],
  [
    "after many",
    plain,
    { stats: { totalParties: 100, streakDays: 7, weeklyChallengesCompleted: 5 } },
    "marathonien accro streak_3 streak_7 accro_100 weekly_1 weekly_5",
  ],
  ["after the seven operations", plain, { before: every("operation", SEVEN) }, "toutes_operations"],
  [
    "with the seven operations too long ago",
    plain,
    { before: [...every("operation", SEVEN), ...every("niveau", "ce2", 199)] },
    "",
  ],
  ["the last primary level", plain, { before: every("niveau", "ce1 cm1 cm2 6eme") }, "tous_niveaux primaire_complet"],
  [
    "the fifth right one of an operation",
    { ...plain, correctes: 9 },
    { before: Array(4).fill(game({ ...plain, correctes: 9 })) },
    "maitre_operation",
  ],
])("a game %s", (_, changes, context, expected) => {
  // Badges that nearly all the cases would earn anyway. Holding them beforehand keeps them out of
  // the expected lists.
  const held = ["premiere_partie", "style_normal_ce2", "ce2_premier"];
  expect(earnedBy(game(changes), { ...context, held }).join(" ")).toBe(expected);
});

/**
 * A completed activity with all answers right in one run. `changes` is spread last, so a case can
 * still override `completed`.
 */
const activity = (operation: string, total: number, metadata: object, changes = {}) =>
  game({ operation, total, correctes: total, meilleurCombo: total, completed: true, metadata, ...changes });

// Several cases lie just outside a rule: 17 answers do not fit into the 16 cells of a 4x4 sudoku,
// a missing `hintsUsed` is not the same as no hints, and a series of 5 is too short for
// "fusion_combo_6".
it.each([
  [activity("sudoku", 51, { size: 9, hintsUsed: 0 }), "sudoku_premiere sudoku_9x9 sudoku_sans_indice"],
  [activity("sudoku", 12, { size: 4 }), "sudoku_premiere sudoku_4x4"],
  [activity("sudoku", 17, { size: 4, hintsUsed: 0 }), ""],
  [activity("sudoku", 12, { size: 4 }, { completed: false }), ""],
  [
    activity("fusion_glimmerkins", 9, { won: true, guardiansDefeated: 3, assisted: false }),
    "fusion_premier_gardien fusion_expedition fusion_sans_piste fusion_combo_6",
  ],
  [activity("fusion_glimmerkins", 5, { won: false, guardiansDefeated: 1 }), "fusion_premier_gardien"],
  [activity("conquete", 4, { mode: "1v1", won: false, alignmentBonus: true }), "conquete_alignement"],
  [
    activity("conquete", 6, { mode: "2v2", won: true }),
    "conquete_premiere_victoire conquete_equipe conquete_six_objectifs",
  ],
  [activity("forge_nombres", 3, { actionType: "craft", crafts: 10 }), "forge_premier_objet forge_dix_objets"],
  [activity("forge_nombres", 3, { actionType: "craft", crafts: 0 }), ""],
  [
    activity("forge_nombres", 5, { actionType: "expedition", expeditions: 1, completedCampaign: true }),
    "forge_expedition forge_campagne",
  ],
  [activity("forge_nombres", 3, { actionType: "expedition", expeditions: 1 }), ""],
  [
    activity("academie_savoirs", 3, { actionType: "upgrade", upgrades: 12 }),
    "academy_premiere_salle academy_six_ameliorations academy_salle_complete",
  ],
  [activity("academie_savoirs", 3, { actionType: "mission", missions: 10 }), "academy_dix_missions"],
])("%o earns %s", (partie, expected) => {
  expect(getLearningGameBadgeIds(partie).join(" ")).toBe(expected);
});

it("holds 324 badges, each once and with its texts", () => {
  // The second number counts distinct ids, so it falls below the first if an id occurs twice.
  expect([BADGE_DEFS.length, new Set(BADGE_DEFS.map(({ id }) => id)).size]).toEqual([324, 324]);
  // Comparing the incomplete badges with an empty list makes a failure show which ones they are.
  expect(BADGE_DEFS.filter(({ nom, icone, desc }) => !nom.trim() || !icone || !desc.trim())).toEqual([]);
  expect(BADGE_DEFS.find(({ id }) => id === "perfect_contre_montre_terminale")?.nom).toBe(
    "Contre-la-montre Term sans faute",
  );
});

it("counts games that are no longer in the history, including those known only by their best result", () => {
  // Gives every name in the list the same value.
  const names = (list: string, value: object) => Object.fromEntries(list.split(" ").map((name) => [name, value]));
  const lifetime = {
    levels: names("ce1 ce2 cm1 cm2", { games: 9 }),
    skills: names(SEVEN, { games: 9, right: 90, total: 90 }),
    styles: { survival: 19 },
  };
  // This game is in neither the history nor the lifetime counts, only among the records. It
  // supplies 6eme, the fifth level needed for "primaire_complet".
  const best = { ...game({ ...plain, niveau: "6eme", date: "2026-01-01T10:00:00.000Z" }) };
  const last = game({ ...plain, style: "survival", date: "2026-03-10T10:00:00.000Z" });
  const data = Object.assign(player(), { stats: { lifetime }, historique: [last], records: { best } });
  // Has to run before the badges are checked, because they expect the game to be counted already.
  // It raises the survival games from 19 to 20.
  countInLifetime(data, last);
  verifierBadges(data, last);
  // The game earns further badges as well, so only the presence of these is checked.
  expect(data.badges.map(({ id }) => id)).toEqual(
    expect.arrayContaining([
      ...["toutes_operations", "tous_niveaux", "primaire_complet"],
      ...["survival_marathon", "maitre_operation", "polyglotte_maths"],
    ]),
  );
});

// Ids of one family share a group, but a common prefix is not required: "sprinter" and
// "toutes_operations" end up in "autres".
it.each([
  ["", "autres"],
  ["sprinter", "autres"],
  ["contre_montre_30", "contre_montre"],
  ["accro_500", "performance"],
  ["defi_ami", "competition"],
  ["training_all_mult", "entrainement_tables"],
  ["polyglotte_maths", "maitrise"],
  ["toutes_operations", "autres"],
])("puts %j into the group %s", (id, expected) => {
  expect(getBadgeGroup(id).id).toBe(expected);
});

it("shows a discontinued badge only to players who have it, and ignores unknown ones", () => {
  // Stands in for the function that adds discontinued badges. It checks for the id first, so that
  // repeated calls do not add the badge twice.
  page.ensureCustomModeBadgeDefs = () => {
    if (!BADGE_DEFS.some(({ id }) => id === "old"))
      BADGE_DEFS.push({ id: "old", nom: "", icone: "", desc: "", historical: true });
  };
  // The unknown id is not counted, and the discontinued badge does not raise the total for a
  // player without it. In the next line the player holds it, so both numbers include it.
  expect(getBadgeProgress(player("combo_5", "nobody_knows"))).toEqual({ earned: 1, total: 324 });
  expect(getBadgeProgress(player("combo_5", "old"))).toEqual({ earned: 2, total: 325 });
  const some = getVisibleBadgeDefs(player()).filter(({ id }) => ["weekly_1", "score_100"].includes(id));
  expect(getGroupedBadges(some.reverse()).map(({ group }) => group.id)).toEqual(["performance", "defis_hebdo"]);
  // The catalogue and `page` are shared with other tests. The discontinued badge was pushed last,
  // so removing the last entry restores the list.
  BADGE_DEFS.pop();
  delete page.ensureCustomModeBadgeDefs;
});
