/*
 * Checks the assessment rules of the teacher's screens against small hand-made records: how games
 * become a verdict on a competence, which period a game belongs to, what the register file
 * contains, when a pupil counts as ready for the next level and which real names survive a deleted
 * class. The helpers build games, pupils and classes with just enough fields, and the casts stand
 * in for the rest. Most dates lie around November and December 2026, inside the second school
 * period, so a test that needs a game outside it has to override the date.
 */
import { expect, test, vi } from "vitest";
import { memoryStorage } from "../../core/record/memory-storage.ts";
import type { PupilProgress, StoredGame, TeacherClassView } from "../../rules/replies/class-replies.ts";
import { assess } from "./assessment.ts";
import { competencesOf } from "./competence-rows.ts";
import { evaluerCompetenceDepuisParties } from "./competences.ts";
import { currentPeriod, lastSpan, PERIODES_SCOLAIRES } from "./periods.ts";
import { readinessOf } from "./readiness.ts";
import { forgetRealNames, getRealName, saveStudentRealNames } from "./real-names.ts";
import { registerCell, registerCsv, registerFile } from "./register-csv.ts";

/**
 * `more` is spread last, so a test can replace a default such as the date or add a field such as
 * `schoolLevelFixed`.
 */
const game = (niveau: string, operation: string, correctes: number, total: number, more: object = {}) => ({
  ...{ niveau, operation, style: "normal", correctes, total, date: "2026-11-10T10:00:00", ...more },
});
/**
 * Takes `games` as `unknown` so that broken input can be passed too, and returns status, per cent
 * and number of games in the order of the expected triples below.
 */
const judge = (games: unknown, id: string, niveau: string) => {
  const competence = competencesOf(niveau).find((row) => row.id === id)!;
  const { status, pct, games: count } = evaluerCompetenceDepuisParties(games, competence, niveau);
  return [status, pct, count];
};

// Answers are added up before the rate is taken: 8 + 9 + 4 right of 10 + 10 + 20 is 21 of 40,
// rounded to 53 %, whereas the mean of the three rates would be 63 %. The limits are inclusive: 70
// is "acquis" and 49 is "en_cours". A `correct` of 0 takes precedence over `correctes`, so the
// seven right answers there do not count. Of the expert games, the one with 60 questions counts
// only with `schoolLevelFixed`, the one with 50 counts without it.
test.each([
  [
    "all answers together",
    [game("cm1", "fraction", 8, 10), game("cm1", "fraction", 9, 10), game("cm1", "fraction", 4, 20)],
    ["en_cours", 53, 3],
  ],
  ["the threshold itself", [game("cm1", "fraction", 7, 10)], ["acquis", 70, 1]],
  ["just under way", [game("cm1", "fraction", 49, 100)], ["en_cours", 49, 1]],
  ["below it", [game("cm1", "fraction", 48, 100)], ["non_acquis", 48, 1]],
  ["another level or operation", [game("cm2", "fraction", 9, 10), game("cm1", "melange", 9, 10)], ["non_evalue", 0, 0]],
  [
    "counts that cannot be",
    [game("cm1", "fraction", 12, 10), game("cm1", "fraction", 0, 0), game("cm1", "fraction", 1, 2.5), null],
    ["non_evalue", 0, 0],
  ],
  ["no right answer at all", [game("cm1", "fraction", 7, 10, { correct: 0 })], ["non_acquis", 0, 1]],
  [
    "an expert game that may have left the level",
    [game("cm1", "fraction", 55, 60, { style: "expert" })],
    ["non_evalue", 0, 0],
  ],
  [
    "an expert game that has stayed at the level",
    [game("cm1", "fraction", 55, 60, { style: "expert", schoolLevelFixed: true })],
    ["acquis", 92, 1],
  ],
  ["a short expert game", [game("cm1", "fraction", 50, 50, { style: "expert" })], ["acquis", 100, 1]],
  ["no list", "x", ["non_evalue", 0, 0]],
])("judges %s", (_, games, expected) => {
  expect(judge(games, "fractions_simples", "cm1")).toEqual(expected);
});

/**
 * The name defaults to the id, so `classOf` can describe a pupil with a single string.
 */
const pupil = (playerId: string, playerName = playerId) => ({
  ...{ playerId, playerName, addedAt: "", canHelpRecovery: true, level: 1, xp: 0 },
  ...{ lastPlayedDate: "", gamesPlayed: 0, school: "", schoolLevel: "", pseudo: "" },
});
const progressOf = (games: object[], recentHistorique: object[] = []) =>
  ({ games, recentHistorique }) as unknown as PupilProgress;
/**
 * The first entry is skipped: these tests use the second period.
 */
const [, SECOND] = PERIODES_SCOLAIRES;
/**
 * Months are counted from 0 in `Date`, so this is 23 December 2026.
 */
const autumn = lastSpan(SECOND!, new Date(2026, 11, 23));
const classOf = (niveau: string, names: readonly string[]): TeacherClassView => ({
  ...{ id: "c", className: "CM2 A", niveau, createdAt: "", studentCount: names.length },
  students: names.map((name) => pupil(name)),
});

// The September game lies outside the period: with it, division would be 9 of 20 and no longer
// "A". The second pupil has no progress at all and must still get a full row of "NE".
test("the register file contains no formulas", () => {
  const assessment = assess(
    classOf("cm2", ["=1+1", "Tom"]),
    [
      progressOf([game("cm2", "division", 9, 10), game("cm2", "division", 0, 10, { date: "2026-09-10T10:00:00" })]),
      undefined,
    ],
    SECOND!,
    autumn,
  );
  // `more` must be empty: the file has one head line and one line for each pupil, without a line
  // break at the end.
  const [head, first, last, ...more] = registerCsv(assessment).split("\r\n");
  expect(head).toMatch(/^\ufeffNom;Prénom;Pseudo;Classe;Produits des tables de 2 à 9;.*;Observation$/);
  expect(head).toContain(';"Sommes, différences de décimaux et produits par un entier";');
  const observation = '"Bilan indicatif des exercices au niveau CM2; validation pédagogique par l’enseignant."';
  // A spreadsheet would run a cell starting with `=` as a formula, so an apostrophe is put before
  // it, in both columns that show the name.
  expect(first).toBe(`'=1+1;;'=1+1;CM2 A;NE;A;NE;NE;NE;NE;${observation}`);
  expect(last).toBe(`Tom;;Tom;CM2 A;NE;NE;NE;NE;NE;NE;${observation}`);
  expect(more).toEqual([]);
  expect(registerFile(assessment, new Date("2026-12-23T23:30:00Z"))).toBe("Evaluation_CM2 A_Période 2_2026-12-23.csv");
  // Cells with a semicolon, a quotation mark or a line break are quoted, and inner quotation marks
  // are doubled. The apostrophe goes inside the quotes, and null becomes an empty cell.
  expect(["-5; x", 'dit "Zoé"', "\t=1", null, "@a\nb"].map(registerCell)).toEqual([
    ...['"\'-5; x"', '"dit ""Zoé"""', "\t=1", "", '"\'@a\nb"'],
  ]);
});

// With four games at each level, the tie goes to "cm2". Without games the level is "cm1", and a
// level set on the class wins over the games played.
test("a class without a level is assessed at the level played most", () => {
  const both = [...Array(4).fill(game("cm2", "division", 1, 2)), ...Array(4).fill(game("ce2", "division", 1, 2))];
  const levelOf = (games: object[], niveau = "") =>
    assess(classOf(niveau, ["a"]), [progressOf(games)], SECOND!, autumn).niveau;
  expect([levelOf(both), levelOf([]), levelOf(both, "ce1")]).toEqual(["cm2", "cm1", "ce1"]);
});

// Of the six dated games, only the first two lie in November and December 2026. The game with a
// `timestamp` instead of a date is the third that counts.
test("a period includes all its games, and none from other years or without a date", () => {
  const dates = ["2026-11-01T00:00:00", "2026-12-31T23:59:00", "2025-11-10T10:00:00", "2026-10-31T23:59:00", "?", null];
  const played = dates.map((date) => game("cm1", "fraction", 1, 2, { date }));
  const at = Date.parse("2026-12-01T10:00:00");
  const games = [...played, { ...game("cm1", "fraction", 1, 2), date: undefined, timestamp: at }] as StoredGame[];
  // Runs the whole assessment with the span that `lastSpan` finds for `now`, then reads how many
  // games were counted for one competence.
  const countedIn = (now: Date, progress: PupilProgress) =>
    assess(classOf("cm1", ["a"]), [progress], SECOND!, lastSpan(SECOND!, now)).pupils[0]!.results.find(
      ({ id }) => id === "fractions_simples",
    )!.games;
  // `recentHistorique` repeats some of the games, which must not be counted twice.
  const progress = progressOf(games, [game("cm1", "fraction", 1, 2, { date: dates[0] })]);
  // The span stays that of 2026 until the period starts again, so 31 October 2027 still gives 3.
  // On 31 October 2026 the period of that year has not begun, so the one of 2025 is used, with its
  // single game.
  expect([
    countedIn(new Date(2026, 10, 2), progress),
    countedIn(new Date(2027, 9, 31), progress),
    countedIn(new Date(2026, 9, 31), progress),
    countedIn(new Date(2026, 11, 31), progress),
  ]).toEqual([3, 3, 1, 3]);
});

// Month 7 is August and month 0 is January.
test("in summer, the first period is the current one", () => {
  expect([currentPeriod(new Date(2026, 7, 1)).id, currentPeriod(new Date(2026, 0, 1)).id]).toEqual(["P1", "P3"]);
});

// Only the first three rows count: 5 + 3 + 2 games, and 85 + 51 + 34 = 170 right answers of 200,
// which is 85 %. The row of another level would lower the rate, and the sudoku row would raise the
// number of games to 18.
test("readiness counts all games of operations at the pupil's own level", () => {
  const played = (right: number) => [
    { niveau: "cm1", operation: "double_moitie", games: 5, total: 100, right },
    { niveau: "cm1", operation: "division", games: 3, total: 60, right: 51 },
    { niveau: "cm1", operation: "trou", games: 2, total: 40, right: 34 },
    { niveau: "cm2", operation: "trou", games: 2, total: 40, right: 0 },
    { niveau: "cm1", operation: "sudoku", games: 8, total: 8, right: 8 },
  ];
  const progress = (right: number, classe = "cm1") => ({ classe, played: played(right) });
  expect(readinessOf(progress(85))).toMatchObject({
    next: "cm2",
    games: 10,
    operations: 3,
    accuracy: 85,
    isReady: true,
  });
  // Two right answers fewer make 168 of 200, so 84 % is already too low.
  expect(readinessOf(progress(83))).toMatchObject({ accuracy: 84, isReady: false });
  // These classes give no result at all, rather than one with `isReady` false.
  expect([
    readinessOf(progress(85, "concours")),
    readinessOf(progress(85, "")),
    readinessOf(progress(85, "ce1")),
  ]).toEqual([undefined, undefined, undefined]);
});

// Each pupil is one case: p1 is in no other class, p2 has a name of its own in class "c", and p3
// is in "c" with an empty name.
test("the real names of a deleted class are removed, except for pupils of another class", () => {
  // A storage in memory keeps the names of this test apart from other tests; it is removed again
  // at the end.
  vi.stubGlobal("localStorage", memoryStorage());
  const name = (nom: string) => ({ nom, prenom: "Léa" });
  saveStudentRealNames("old", { p1: name("MARTIN"), p2: name("PETIT"), p3: name("ROUX") });
  saveStudentRealNames("c", { p2: name("GRAND"), p3: { nom: "", prenom: "" } });
  forgetRealNames("old", [classOf("cm2", ["p2", "p3"])]);
  // p2 keeps the name given in "c". For p3 the empty entry does not count as a name, so the one
  // from the deleted class must still be found.
  expect(["p2", "p3"].map((id) => getRealName("c", id, id).nom)).toEqual(["GRAND", "ROUX"]);
  // Searches the whole storage, so a name left under any other key would also be noticed.
  expect(JSON.stringify(Object.values(localStorage))).not.toMatch(/MARTIN|PETIT/);
  vi.unstubAllGlobals();
});
