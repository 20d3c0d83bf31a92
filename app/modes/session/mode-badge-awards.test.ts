/*
 * Checks which badges a game brings and what it leaves in the player's record. The table of cases
 * and the statistics go through `earns`, which loads the record, awards and saves, so successive
 * calls in one test build on each other. The test of the whole catalogue calls the rules directly
 * with invented results and needs no saved game. The catalogue is shared by the module, so a test
 * that reads it first calls `ensureCustomModeBadgeDefs`. Storage is stubbed before each test
 * because the helpers write to it.
 */
import { beforeEach, expect, it } from "vitest";
import { LEVELS } from "../../core/catalogue/tables.ts";
import { loadData, saveData } from "../../core/record/storage.ts";
import { stubStorage } from "../../game/progress/saved-games.fixture.ts";
import { BADGE_DEFS, getVisibleBadgeDefs } from "../../game/rewards/badge-catalog.ts";
import { getBadgeUiPresentation } from "../../game/rewards/badge-texts.ts";
import { unlockCustomModeBadges } from "./mode-badge-awards.ts";
import { CUSTOM_MODE_BADGE_RULES, type CustomModeBadgePayload } from "./mode-badge-rules.ts";
import { ensureCustomModeBadgeDefs } from "./mode-badges.ts";

beforeEach(() => {
  stubStorage();
});

/** Gives the player these badges and no others. */
function holding(...ids: string[]): void {
  const data = loadData();
  // One fixed date is enough, since the tests compare only ids and their order.
  data.badges = ids.map((id) => ({ id, date: "2026-03-10T16:30:00.000Z" }));
  saveData(data);
}
/**
 * Plays one game and returns the ids of the new badges in the order in which they were awarded.
 * This relies on new badges being appended: with 5 held and 8 afterwards, the last 3 are returned.
 */
function earns(mode: string, game: CustomModeBadgePayload): string[] {
  const data = loadData();
  const held = data.badges.length;
  unlockCustomModeBadges(data, mode, game);
  // Without this save, the next call and the checks that read the record would not see the badges
  // and statistics of this game.
  saveData(data);
  return data.badges.slice(held).map(({ id }) => id);
}
/**
 * Undefined as long as the record has no statistics for the mode.
 */
const statsOf = (mode: string) => (loadData().stats.customModes as Record<string, unknown> | undefined)?.[mode];
/**
 * Builds ids from a common beginning: `family("suite", "premiere", "complete")` gives
 * "suite_premiere" and "suite_complete".
 */
const family = (name: string, ...members: (string | number)[]) => members.map((member) => `${name}_${member}`);
/**
 * Counts from 1, as the tables do: `upTo(3)` gives 1, 2, 3.
 */
const upTo = (last: number) => Array.from({ length: last }, (_, i) => i + 1);

const flawless = { completed: true, perfect: true };

it("adds all badges to the catalogue once, with texts in every language", () => {
  ensureCustomModeBadgeDefs();
  ensureCustomModeBadgeDefs();
  // Both checks are needed after the double call. Badges added twice would leave the set at 542
  // but make the list longer. The number changes with every badge added or removed.
  expect(new Set(BADGE_DEFS.map(({ id }) => id)).size).toBe(542);
  expect(BADGE_DEFS).toHaveLength(542);
  // Collects the faulty badges instead of stopping at the first, so a failure lists them. A text
  // is faulty if it comes in another language than requested, or still contains a brace or the
  // word "undefined".
  const faults = BADGE_DEFS.flatMap((def) =>
    ["fr", "en", "es", "zh"].filter((language) => {
      const { nom, desc, _uiLang } = getBadgeUiPresentation(def, language);
      return _uiLang !== language || /[{}]|undefined/.test(nom + desc);
    }),
  );
  expect(faults).toEqual([]);
  expect(BADGE_DEFS.find(({ id }) => id === "training_division_2")).toEqual({
    id: "training_division_2",
    nom: "➗ Table de 2 (division)",
    icone: "➗",
    desc: "Terminer un entraînement division table de 2 sans faute",
  });
  expect(BADGE_DEFS.find(({ id }) => id === "tour_sans_faute_cm1")?.nom).toBe("Tour parfaite CM1");
  // The visible badges of this family begin with the fifth entry of `LEVELS` and follow its order.
  const equations = getVisibleBadgeDefs(loadData()).filter(({ id }) => id.startsWith("equations_parfait_"));
  expect(equations.map(({ id }) => id)).toEqual(family("equations_parfait", ...LEVELS.slice(4)));
});

it("every badge in the catalogue can be earned", () => {
  ensureCustomModeBadgeDefs();
  const awarded = new Set<string>();
  // Stands in for the set of held badges. It claims to have every id, which meets conditions about
  // complete sets, while iterating over it yields ten addition tables for rules that count them.
  const everything = { has: () => true, [Symbol.iterator]: () => family("training_addition", ...upTo(10)).values() };
  // One game for each level, one for each difficulty, and 3 × 20 = 60 for the training tables.
  // Each varies only the fields that select a badge.
  const games: CustomModeBadgePayload[] = [
    ...LEVELS.map((niveau) => ({ niveau })),
    ...["facile", "moyen", "difficile", "expert"].map((difficulty) => ({ difficulty })),
    ...["addition", "multiplication", "division"].flatMap((trainingOp) =>
      upTo(20).map((trainingTable) => ({ trainingOp, trainingTable })),
    ),
  ];
  // Score and streak are 0 here but high in the game below, so a threshold on them is met only
  // through the game.
  const much = { plays: 99, bestScore: 0, bestStreak: 0, completions: 0 };
  const contextCounts = { Monnaie: 10, Géométrie: 8, Partage: 8, Durées: 8, Fractions: 6 };
  // Every set of rules gets every game, also those of other modes. The set `awarded` absorbs the
  // repetitions.
  for (const rules of CUSTOM_MODE_BADGE_RULES.values())
    for (const game of games)
      rules(
        (id, condition) => condition && awarded.add(id),
        { score: 999, bestStreak: 99, correctes: 99, ...flawless, ...game },
        { ...much, contextCounts },
        everything as unknown as ReadonlySet<string>,
      );
  // Limits the check to ids with these beginnings; the other badges in the catalogue are not
  // examined here.
  const ofTheseGames = /^(suite|chaine|clm|equations|div_posee|problemes|training|tour|croises)_/;
  const promised = BADGE_DEFS.map(({ id }) => id).filter((id) => ofTheseGames.test(id));
  expect(promised.filter((id) => !awarded.has(id))).toEqual([]);
});

// Each row holds the title, the mode, the game, the badges held before and the new ones in order.
// For multiplication, `toSpliced(6, 1)` takes out table 7, so 19 are held and the game adds the
// twentieth. For addition, 8 tables and "training_first" are held: counting the latter as a table
// would make ten with table 9, and one more badge would appear.
it.each<[string, string, CustomModeBadgePayload, held: string[], expected: string[]]>([
  [
    "a first game without mistakes earns its badges in order",
    "suite_logique",
    { ...flawless, score: 429, correctes: 20, bestStreak: 20, niveau: "6eme" },
    [],
    [
      ...family("suite", "premiere", "combo_10", "score_250", "complete"),
      ...family("suite", "level_6eme", "parfait", "parfait_6eme"),
    ],
  ],
  [
    "a level without badges brings the general ones",
    "suite_logique",
    { ...flawless, score: 155, bestStreak: 10, niveau: "cm1" },
    [],
    family("suite", "premiere", "combo_10", "complete", "parfait"),
  ],
  [
    "the last of a set brings the badge of the set in the same game",
    "division_posee",
    { ...flawless, niveau: "1ere" },
    [
      ...family("div_posee", "premier", "complete", "parfait", "master_primaire", "master_college"),
      ...family("div_posee_parfait", "cm1", "cm2", "6eme", "5eme", "4eme", "3eme", "2nde", "terminale"),
    ],
    family("div_posee", "parfait_1ere", "master_lycee", "grand_chelem"),
  ],
  [
    "the last multiplication table",
    "training",
    { ...flawless, trainingOp: "multiplication", trainingTable: 7 },
    ["training_first", "training_10_tables", ...family("training_multiplication", ...upTo(20)).toSpliced(6, 1)],
    ["training_multiplication_7", "training_all_mult"],
  ],
  [
    "badges about tables are no tables",
    "training",
    { ...flawless, trainingOp: "addition", trainingTable: 9 },
    ["training_first", ...family("training_addition", ...upTo(8))],
    ["training_addition_9"],
  ],
  [
    "an expert grid solved with errors",
    "chiffres_croises",
    { completed: true, difficulty: "expert" },
    [],
    [...family("croises", "premier", "complete", "expert")],
  ],
  [
    "twenty wrong answers",
    "suite_logique",
    { completed: true, correctes: 0, niveau: "6eme" },
    [],
    family("suite", "premiere", "complete"),
  ],
  ["a tower that was not finished", "tour_calcul", { perfect: true, niveau: "ce1" }, [], ["tour_premier"]],
])("%s", (_, mode, game, held, expected) => {
  // Also needed for an empty list, which stores a record without badges.
  holding(...held);
  expect(earns(mode, game)).toEqual(expected);
  // Reads the record again, to show that the new badges were stored and the earlier ones kept
  // their place without duplicates.
  expect(loadData().badges.map(({ id }) => id)).toEqual([...held, ...expected]);
});

it("adds up the statistics of a mode over several games", () => {
  earns("problemes", { contextCounts: { Monnaie: 5, Nature: 1 }, score: 40, bestStreak: 5, completed: true });
  // The badges of the first game are already in the record, so only the one added by the second
  // game is returned.
  expect(earns("problemes", { contextCounts: { "Au marché": 5 }, score: 20, bestStreak: 7 })).toEqual([
    "problemes_marchand",
  ]);
  // The best values are maxima, 40 of 40 and 20, and 7 of 5 and 7. Only the first game was
  // completed. Contexts are merged by name, so "Nature" survives a game in which it did not occur.
  expect(statsOf("problemes")).toEqual({
    plays: 2,
    bestScore: 40,
    bestStreak: 7,
    completions: 1,
    contextCounts: { Monnaie: 5, Nature: 1, "Au marché": 5 },
  });
});
