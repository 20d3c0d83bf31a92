/*
 * Draws the results page in a test document and checks what the player would see there: texts,
 * buttons, links and sounds. Nearly every test goes through show, which starts a game, overwrites
 * parts of the shared state, saves a matching record and then calls the page. The state, the page
 * registry, the spies and the local storage are shared by all tests, so they are put back after
 * each one. Imports without names are there for their effects, and the copies of the shared
 * objects are taken after they have run.
 */
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { type GameState, state } from "../../core/game-state.ts";
import { mergeKeyedTexts } from "../../core/language/legacy-text.ts";
import "../../core/screen/page-listeners.ts";
import { page } from "../../core/page.ts";
import type { GameRecord, RecordEntry, SavedData } from "../../core/record/saved-data-types.ts";
import { loadData, saveData } from "../../core/record/storage.ts";
import "../area.ts";
import { resetGame } from "../play/start.ts";
import type { GameEarnings } from "../progress/game-save.ts";
import { SFX } from "../sound/sfx.ts";
import { answers } from "./finished-game.fixture.ts";
import { afficherResultatsPage } from "./results.ts";

// The expected labels below are made from these words: one mistake turns "refaire {n}" into
// "refaire 1". Changing a word here means changing the expectations too.
mergeKeyedTexts({
  fr: {
    v046_retry_button: "refaire {n}",
    res_print: "imprimer",
    res_replay: "rejouer",
    res_back_to_classroom: "classe",
    res_main_menu: "menu",
    res_counts: "{right} justes, {wrong} fausses",
    res_daily_objectives: "objectifs",
  },
});

/**
 * Shallow copies, taken once before the first test. They hold the top-level values only, so a test
 * that changes the inside of an object in them would also change the copy.
 */
const steps = { ...page };
const before = { ...state };
/**
 * The spies count calls over a whole test, across several calls of show, until afterEach clears
 * them.
 */
const badge = vi.spyOn(SFX, "badge");
const record = vi.spyOn(SFX, "record");

// Each test gets a new, empty place for the page. Only setTimeout is faked, so promises and other
// timers run as usual. Saving what loadData gives puts a complete record into the storage that the
// previous test emptied.
beforeEach(() => {
  document.body.innerHTML = '<main id="app"></main>';
  vi.useFakeTimers({ toFake: ["setTimeout"] });
  saveData(loadData());
});
afterEach(() => {
  vi.useRealTimers();
  badge.mockClear();
  record.mockClear();
  // Names that a test has added are deleted first, because Object.assign would restore the old
  // values but leave the new names. For page this is all that happens: a step that was replaced
  // under an existing name is not restored.
  for (const name of Object.keys(page) as (keyof typeof page)[]) if (!(name in steps)) delete page[name];
  for (const name of Object.keys(state) as (keyof GameState)[]) if (!(name in before)) delete state[name];
  Object.assign(state, before);
  localStorage.clear();
});

const one = <T extends HTMLElement>(selector: string) => document.querySelector<T>(selector);
/**
 * Turns each white space, including the non-breaking kinds, into a plain space, so that
 * expectations such as "0 % · 0 justes" can be typed normally.
 */
const texts = (selector: string) =>
  [...document.querySelectorAll(selector)].map(({ textContent }) => textContent.replace(/\s/g, " "));

const DATE = "2026-03-02T10:00:00.000Z";
/**
 * The fields go to different places: played into the running state, data over the top level of the
 * saved data, settings into the saved settings, and record over the game's own entry.
 */
interface Scene {
  played?: Partial<GameState>;
  data?: Partial<SavedData>;
  settings?: Record<string, unknown>;
  record?: Partial<GameRecord>;
}

/** Draws the results page of a game. */
function show({ played = {}, data = {}, settings = {}, record: changes = {} }: Scene = {}): void {
  // The reset must come first, or it would undo the values of the scene. The defaults follow, then
  // played, so a test names only what differs from a game of 20 answers with one mistake.
  resetGame("normal", 20);
  Object.assign(state, { niveau: "cm1", operation: "multiplication", score: 100, resultats: answers(20, [3]) }, played);
  // Read after the scene has been applied, so that the record counts the answers and score that
  // the state really has.
  const { resultats, score } = state;
  const game: GameRecord = {
    niveau: "cm1",
    operation: "multiplication",
    style: state.style!,
    score,
    correctes: resultats.filter(({ correct }) => correct).length,
    total: resultats.length,
    date: DATE,
    ...changes,
  };
  // The history holds just this game unless data brings its own. Settings are merged one by one,
  // since spreading them in through data would replace the whole object. Saving comes before
  // drawing because parts of the page load the data themselves.
  const saved = { ...loadData(), historique: [game], ...data };
  Object.assign(saved.settings, settings);
  saveData(saved);
  afficherResultatsPage(saved, game);
}

/**
 * The child selector takes the page's own row of buttons and leaves out the rows inside the
 * sharing panels, which use the same class.
 */
const BUTTONS = ".results > .network-actions button";
// Each scene but the faultless one has one mistake, so a missing "refaire 1" shows that the exam
// or the class has withheld it.
test.each<[string, Scene, string[]]>([
  ["a solo game", {}, ["refaire 1", "rejouer", "menu"]],
  ["a faultless game", { played: { resultats: answers(5) } }, ["rejouer", "menu"]],
  ["an exam", { played: { style: "examen" } }, ["imprimer", "rejouer", "menu"]],
  ["a game in class", { settings: { activeMode: "classroom" } }, ["classe", "menu"]],
  [
    "an adapted set",
    { played: { _retryMode: true, _learningReviewPractice: { kind: "steady", operation: null } } },
    ["refaire 1", "Encore 5 exercices", "menu"],
  ],
])("the next steps after %s", (_, scene, labels) => {
  show(scene);
  expect(texts(BUTTONS)).toEqual(labels);
});

// The mistake is at index 1 of three answers, counted from 0, so only the middle cell is filled.
test("the sheet of an exam has the right answer beside each mistake", () => {
  show({ played: { style: "examen", resultats: answers(3, [1]) } });
  expect(texts("#allAnswers td:nth-child(4)")).toEqual(["", "9", ""]);
});

const REVIEW = ".results-review";
test("after a game the only main button is the practice of the weakest operation", () => {
  // Mistakes at 2 and 3 fall among the first four answers, which become additions. That makes 2 of
  // 4 right in addition and 6 of 6 in multiplication, so one is the weakness to practise and the
  // other the success to praise.
  const [sum, mixed] = [{ operation: "addition", question: "9 + 4", reponseCorrecte: 13 }, answers(10, [2, 3])];
  show({
    played: {
      operation: "melange",
      _resultsPersisted: true,
      resultats: mixed.map((answer, i) => (i < 4 ? { ...answer, ...sum } : answer)),
    },
  });
  expect(texts(`${REVIEW} .num`).slice(0, 3)).toEqual([
    "6/6 réponses justes en multiplication.",
    "9 + 4",
    "Réponse attendue : 13.",
  ]);
  const lit = document.querySelectorAll<HTMLElement>(".results .validate-btn");
  expect(lit).toHaveLength(1);
  // The click proves that the button carries the operation and the quiet style into a new set of
  // five.
  lit[0]!.click();
  expect([state.operation, state.style, state.totalQuestions]).toEqual(["addition", "calme", 5]);
});

test.each<[string, Partial<GameState>, Record<string, unknown>]>([
  ["an exam", { style: "examen" }, {}],
  ["a game in class", {}, { activeMode: "classroom" }],
  ["a friend's challenge", { sharedRoundId: "friend-challenge" }, {}],
  ["a game restricted from its start", { _learningReviewRestricted: true }, {}],
  ["a game without an answer", { resultats: [] }, {}],
])("no practice is suggested after %s", (_, played, settings) => {
  show({ played, settings });
  expect(one(REVIEW)).toBeNull();
});

const ONLINE = { rgpdConsent: true, onlineAgeConfirmed: true };
const CODE = ".results-challenge strong";
// The first three scenes are online, so the missing code is due to the class, the exam or the
// revision and not to the network.
test("all invitations to a friend contain the same code; without the internet only social networks are missing", () => {
  for (const scene of [
    { settings: { ...ONLINE, activeMode: "classroom" } },
    { settings: ONLINE, played: { style: "examen" } },
    { settings: ONLINE, played: { _retryMode: true } },
  ]) {
    show(scene);
    expect(one(CODE)).toBeNull();
  }
  // Offline, the code is still there while no link is left.
  show({ settings: { ...ONLINE, offlineMode: true, activeMode: "solo" } });
  expect([one(CODE)!.textContent, one(".results-share a")]).toEqual([expect.stringMatching(/^D221-/), null]);
  show({ settings: { ...ONLINE, offlineMode: false } });
  expect(one(CODE)!.textContent).toMatch(/^D221-\w+-2S$/);
  const links = [...document.querySelectorAll<HTMLAnchorElement>(".results-share a")].map(({ href }) => new URL(href));
  const post = one(".results-post")!.textContent!;
  // The links come in page order: Twitter, WhatsApp, Telegram, e-mail. The first and third have a
  // field of their own for the address, so their text equals the post exactly; the other two carry
  // the address within the text. Facebook and LinkedIn are buttons and do not appear here.
  expect(links.map(({ searchParams }) => searchParams.get("text") ?? searchParams.get("body"))).toEqual([
    post,
    expect.stringContaining(post),
    post,
    expect.stringContaining(post),
  ]);
});

// The game has the default 100 points, so the three targets lie just below, on and just above it.
test.each([
  [99, "Bravo"],
  [100, "Égalité"],
  [101, "Pas encore"],
])("the result against a friend's score of %i is also shown without the internet: %s", (target, outcome) => {
  show({ settings: { rgpdConsent: false }, played: { _challengeTarget: target } });
  expect(one(".notice")!.innerText).toMatch(new RegExp(`^Score à battre : ${target} pts — .*${outcome}`));
});

// In the first case the stored best has the date of this game, in the second an earlier date and a
// higher score. The third matches in date but has no points, which is not celebrated.
test.each<[string, number, Partial<RecordEntry>, boolean]>([
  ["the best of its kind", 100, {}, true],
  ["one that was worse", 90, { score: 100, date: "2026-03-01T10:00:00.000Z" }, false],
  ["one without a point", 0, {}, false],
])("a record is celebrated after %s", (_, score, best, isRecord) => {
  const entry = { niveau: "cm1", operation: "multiplication", style: "normal", correctes: 19, total: 20 };
  show({
    played: { score },
    data: { records: { cm1_multiplication_normal: { ...entry, score, date: DATE, ...best } } },
  });
  expect(one(".results-record") !== null).toBe(isRecord);
  // With the clock faked, a sound that waits on setTimeout would not be counted unless the time is
  // moved on.
  vi.advanceTimersByTime(1000);
  expect(record).toHaveBeenCalledTimes(Number(isRecord));
});

// The same earnings are shown twice, first after a game and then after a revision. The badge sound
// stays at one call because the spy is not cleared between the two, so a second sound would be
// noticed. The last line checks that drawing the page has switched the revision off.
test("a revision does not show what an earlier game has earned", () => {
  const _earned = {
    xpGain: 53,
    dailyObjectivesXp: 10,
    newBadges: [{ id: "score_100", nom: "Centurion", icone: "🎯", desc: "" }],
    chestSkipped: { tier: "gold", comboKey: "cm1_multiplication", reason: "dailyLimit" },
  } as GameEarnings;
  show({ played: { _earned } });
  expect([texts(".results .earned-line"), badge.mock.calls.length]).toEqual([["+53 XP"], 1]);
  expect(one(".results")!.textContent).toContain("Tu as déjà gagné tes 5 coffres du jour.");

  show({ played: { _earned, _retryMode: true } });
  expect([texts(".results .earned-line"), badge.mock.calls.length]).toEqual([[], 1]);
  expect(one(".results")!.textContent).not.toMatch(/Centurion|coffres|objectifs|réussie/);
  expect(one(".results-record")).toBeNull();
  expect(state._retryMode).toBe(false);
});

// Calling the page again with the same record must leave the very same element in place. The
// second show has an equal score and total and is still drawn, so starting a game has to drop the
// key of the last drawing.
test("the same results are only drawn once", () => {
  show();
  const drawn = one(".results");
  const data = loadData();
  afficherResultatsPage(data, data.historique[0]!);
  expect(one(".results")).toBe(drawn);
  show();
  expect(one(".results")).not.toBe(drawn);
});

// With no answers the percentage and the average time would divide by zero, so both have to come
// out as 0.
test("a game without answers also has valid figures", () => {
  show({ played: { resultats: [], score: 0 } });
  expect(texts(".results-right, .results-line")).toEqual(["0/0", "0 % · 0 justes, 0 fausses"]);
  expect(one(".results-metrics")!.textContent).toContain("0,0s");
});
