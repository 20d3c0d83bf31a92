/*
 * Opens the screens around a solo game in a real browser page and uses them like a player, by
 * clicks and keys. A test first writes saved data with `seat`, because the screens and quick
 * launches load it from storage, then opens a screen and reads the page or the shared `state`.
 * Both `state` and `page` outlive a test, so the hooks clear storage and the document before each
 * one and undo the changes to these two objects afterwards. The expected texts are the French
 * ones.
 */
import axe from "axe-core";
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { page as browserWindow } from "vitest/browser";
import { startActivity } from "../../core/activity.ts";
import "../../core/area.ts";
import "../../texts/area.ts";
import "../area.ts";
import { type GameState, state } from "../../core/game-state.ts";
import { formatDay } from "../../core/language/format-date.ts";
import { page } from "../../core/page.ts";
import { getTodayKey } from "../../core/record/ids-dates.ts";
import type { GameRecord } from "../../core/record/saved-data-types.ts";
import { loadData, saveData } from "../../core/record/storage.ts";
import "../../style.css";
import { getDailyChallenge } from "../progress/challenges.ts";
import { renderDailyObjectivesCard } from "../progress/objectives-card.ts";
import { game } from "../progress/saved-games.fixture.ts";
import { menuCompetences } from "../progress/skills-screen.ts";
import { menuRevisionIntelligente } from "../progress/smart-review.ts";
import { menuStats } from "../progress/stats-screen.ts";
import { menuRapportProgression } from "../progress/weekly-report.ts";
import { lancerDefiDuJour, lancerDefiHebdo } from "./challenge-launch.ts";
import { afficherNiveauVerrouille } from "./level-map.ts";
import { lancerDecouverteRapide, lancerPartieRapide, lancerRevisionCiblee } from "./quick-games.ts";
import { choisirNiveau, menuNegatifs, menuNiveau, menuOperation, menuStyle } from "./solo-setup.ts";

/**
 * Copies made once, after the imports have run, so they include what the areas have registered by
 * then. They are shallow: an array or object changed in place is changed in the copy too.
 */
const before = { ...state };
const offered = { ...page };

beforeEach(() => {
  localStorage.clear();
  document.body.innerHTML = '<main id="app"></main>';
  document.documentElement.dataset["theme"] = "dark";
});
afterEach(() => {
  // Without this, a fixed date of one test would still apply in the next.
  vi.useRealTimers();
  for (const name of Object.keys(page) as (keyof typeof page)[]) if (!(name in offered)) delete page[name];
  // `Object.assign` can restore values but not remove fields, so the fields added by a test are
  // deleted first.
  for (const name of Object.keys(state) as (keyof GameState)[]) if (!(name in before)) delete state[name];
  Object.assign(state, before);
});

const all = (selector: string) => [...document.querySelectorAll<HTMLElement>(selector)];
/**
 * The `!` only silences the compiler. A missing element still gives null, which one test below
 * relies on with `?.`.
 */
const one = <T extends HTMLElement = HTMLElement>(selector: string) => document.querySelector<T>(selector)!;
const texts = (selector: string) => all(selector).map((element) => element.textContent!.trim());
/**
 * By default the key is pressed on the body, as if no field had the focus. Pass an element to
 * press it there; the event still bubbles up to the document.
 */
const key = (name: string, target: EventTarget = document.body) =>
  target.dispatchEvent(new KeyboardEvent("keydown", { key: name, bubbles: true, cancelable: true }));

/**
 * Replaces the history and the class level, but merges the settings into the saved ones.
 * Everything else that a test saved before is kept, such as records or activity days. Leaving out
 * `teacherClassLevel` sets it back to "ce1".
 */
function seat(historique: GameRecord[], settings: object = {}, teacherClassLevel = "ce1"): void {
  const data = loadData();
  Object.assign(data, { historique });
  Object.assign(data.settings, settings);
  data.profile.teacherClassLevel = teacherClassLevel;
  saveData(data);
}

/**
 * Read at each call, so that it follows a faked date.
 */
const now = () => new Date().toISOString();
/**
 * Built once when the tests load, with 4, 6, 8 and 10 right answers.
 */
const WEEK = ["multiplication", "addition", "sudoku", "division"].map((operation, i) =>
  game({ operation, correctes: 4 + 2 * i, date: now(), roomName: "CE2 <b>" }),
);

// The challenge is launched twice because the first launch starts a game at once, and only the
// second shows the screen with a button.
test.each([
  ["step 1", menuNiveau],
  ["step 2", () => [menuNiveau(), menuStyle()]],
  ["negative numbers", menuNegatifs],
  ["a locked level", () => afficherNiveauVerrouille("terminale")],
  ["statistics", menuStats],
  ["the weekly report", menuRapportProgression],
  ["smart review", menuRevisionIntelligente],
  ["skills", menuCompetences],
  ["a challenge played before", () => [lancerDefiDuJour(), lancerDefiDuJour()]],
])("%s is accessible in both themes", async (_, open) => {
  const data = loadData();
  // Saved before `seat`, which loads the data again and leaves the records alone.
  data.records["a"] = { ...game(), date: now() };
  saveData(data);
  seat(WEEK, { activeMode: "classroom", defaultLevel: "5eme" });
  open();
  // axe skips hidden content, so closed folds would go unchecked.
  for (const fold of all("details")) fold.setAttribute("open", "");
  for (const theme of ["dark", "light"]) {
    document.documentElement.dataset["theme"] = theme;
    // One frame lets the new theme take effect and its transitions begin. They are then finished,
    // because axe would otherwise measure the contrast of colours halfway between two themes. An
    // endless animation would make `finish` throw.
    await new Promise(requestAnimationFrame);
    for (const animation of document.getAnimations()) animation.finish();
    const { violations } = await axe.run(document.body);
    // Reduced to theme, rule and markup, so that a failure prints the elements concerned.
    expect(violations.map(({ id, nodes }) => [theme, id, nodes.map(({ html }) => html)])).toEqual([]);
  }
  // A missing text would show its key.
  expect(one("#app").textContent).not.toMatch(/solo_|solomenu_|step\d/);
});

test("a new player starts with additions at the first level and can use the keyboard alone", () => {
  menuNiveau();
  expect(state).toMatchObject({ niveau: "ce1", operation: "addition", negatifs: false });
  // The first school level is open without any game played, since the ladder starts as reached.
  // "concours" stands outside the ladder and is open as well.
  expect(all("#soloSetupLevel option:enabled").map((option) => (option as HTMLOptionElement).value)).toEqual([
    "ce1",
    "concours",
  ]);
  // A digit typed in the level select belongs to the select and must not pick an operation. The
  // same key on the body picks the third card.
  key("3", one("#soloSetupLevel"));
  expect(state.operation).toBe("addition");
  key("3");
  expect(texts('[aria-pressed="true"] .card-title')).toEqual(["Multiplication"]);
  one(".setup-next button").click();
  expect(texts('[aria-pressed="true"] .card-title')).toEqual(["Calme"]);

  // This key selects a style inside the closed fold. The fold has to open, or the selection would
  // be invisible, and the button now leads to the form of the exam instead of a game.
  key("9");
  expect([one("details").hasAttribute("open"), texts("#soloSetupLaunch")]).toEqual([true, ["Configurer l'examen"]]);
  one("#soloSetupLaunch").click();
  one(".hero-back-btn").click();
  expect(texts('[aria-pressed="true"] .card-title'), "back from the form of the exam").toEqual(["Examen"]);
  key("3");
  one("#soloSetupLaunch").click();
  expect(state).toMatchObject({ niveau: "ce1", operation: "multiplication", style: "endurant", totalQuestions: 50 });
});

test("the operation and negative numbers stay selected if the new level allows them", () => {
  seat([game({ niveau: "5eme", operation: "puissance", style: "vies" })], { defaultLevel: "5eme" });
  menuNiveau();
  // Returns the state and the checkbox together, because the two must agree. The checkbox is
  // undefined where the level offers no negative numbers.
  const change = (niveau: string) => {
    const select = one<HTMLSelectElement>("#soloSetupLevel");
    select.value = niveau;
    select.dispatchEvent(new Event("change"));
    return [state.operation, state.negatifs, one<HTMLInputElement>("#toggleNegatifs")?.checked];
  };
  one("#toggleNegatifs").click();
  expect([state.operation, state.negatifs]).toEqual(["puissance", true]);
  expect(change("concours")).toEqual(["puissance", true, true]);
  // cm2 has neither powers nor negative numbers, so both choices are dropped. Going back to 5eme
  // afterwards does not bring them back.
  expect(change("cm2")).toEqual(["addition", false, undefined]);
  // Keyboard players must be able to go on changing the level, so the focus has to be on the
  // select that is now in the page.
  expect(document.activeElement).toBe(one("#soloSetupLevel"));
  expect(change("5eme")).toEqual(["addition", false, false]);

  one("#toggleNegatifs").click();
  one(".setup-next button").click();
  expect(texts(".setup-game")).toEqual(["Votre partie 5ème · Addition · Nombres négatifs"]);
  // Sets an operation that 5eme lacks, as if the choice had become outdated. Step two must then
  // fall back to addition and show step one, recognised by its single level select.
  state.operation = "logexp";
  menuStyle();
  expect([state.operation, all("#soloSetupLevel")]).toEqual(["addition", [expect.anything()]]);
});

test("a closed level shows what is still needed at the last open one", () => {
  // One game with nine right answers counts both as a game and as a good run. That leaves 3 - 1 =
  // 2 games to open the next level and 5 - 1 = 4 good runs to master this one. The text is about
  // ce1 although cm1 was asked for, because ce1 is the last open level.
  seat([game({ niveau: "ce1", correctes: 9 })]);
  afficherNiveauVerrouille("cm1");
  expect(texts(".panel-desc")).toEqual([
    "En CE1, tu as joué 1 partie, dont 1 bien réussie. Encore 2 parties et la voie est libre ; encore 4 bien réussies et ce niveau est maîtrisé.",
  ]);
  one(".validate-btn").click();
  expect([state.niveau, texts("h1")]).toEqual(["ce1", ["Votre prochaine partie"]]);
});

/**
 * The started game in one line; `filter` drops the part for negative numbers when they are off.
 */
const started = ({ niveau, operation, style, totalQuestions, negatifs }: GameState) =>
  [niveau, operation, style, totalQuestions, negatifs && "négatifs"].filter(Boolean).join(" ");

// The player's own levels are cm1 from the settings and ce1 from the class. Repeating a game of 5
// questions gives 20, since the saved length is not reused. A climb at 1ere is passed over in
// favour of the earlier game at 5eme. Fractions are missing at ce2, the level of the last game, so
// cm1 is used; thales is missing at both own levels and starts at 3eme.
test.each<[string, GameRecord[], () => unknown, string]>([
  ["the last game, at its full length", [game({ total: 5 })], lancerPartieRapide, "ce2 addition normal 20"],
  [
    "negative numbers too",
    [game({ niveau: "concours", style: "calme", negatifs: true })],
    lancerPartieRapide,
    "concours addition calme 10 négatifs",
  ],
  ["the very first game", [], lancerDecouverteRapide, "cm1 addition normal 5"],
  ["a revision", [], () => lancerRevisionCiblee("soustraction"), "cm1 soustraction calme 5"],
  [
    "the last game at its own level, though the player could not choose it",
    [game({ niveau: "1ere", operation: "melange" })],
    lancerPartieRapide,
    "1ere melange normal 20",
  ],
  [
    "today's challenge at the level of the last game, but not where a climb has ended",
    [game({ niveau: "5eme" }), game({ niveau: "1ere", operation: "melange", style: "ascension" })],
    lancerDefiDuJour,
    "5eme melange normal 20",
  ],
  ["this week's challenge", [game()], () => lancerDefiHebdo("division"), "ce2 division normal 20"],
  [
    "one that the level of the last game does not have",
    [game()],
    () => lancerDefiHebdo("fraction"),
    "cm1 fraction normal 20",
  ],
  ["one that no level of the player has", [], () => lancerDefiHebdo("thales"), "3eme thales normal 20"],
])("one press starts %s", (_, historique, launch, expected) => {
  seat(historique, { defaultLevel: "cm1" });
  launch();
  // Exactly one answer field shows that a question is really on the screen, not just that the
  // state was set.
  expect([started(state), all("#answerInput")]).toEqual([expected, [expect.anything()]]);
});

test("the first game has no short clock, also in the lycée", () => {
  // One level on each side of the border: from 2nde upwards the first game is calm.
  const started = (["3eme", "2nde"] as const).map((defaultLevel) => {
    seat([], { defaultLevel });
    lancerDecouverteRapide();
    return [state.style, state.totalQuestions];
  });
  expect(started).toEqual([
    ["normal", 5],
    ["calme", 5],
  ]);
});

test("other activities are repeated by their own function; otherwise the setup opens", () => {
  const replay = vi.fn(() => true);
  page.replayLearningActivity = replay;
  const sudoku = game({ operation: "sudoku", activityId: "sudoku" });
  seat([sudoku]);
  lancerPartieRapide();
  expect(replay).toHaveBeenCalledWith(expect.objectContaining(sudoku));
  // A replay that returns true ends the launch before a level or style is chosen, so the style is
  // still null.
  expect(state.style).toBeNull();
  replay.mockReturnValue(false);
  // Three ways into the setup once the replay declines: no last game, a style or operation that
  // quick games do not know, and an activity that could not be replayed.
  for (const last of [[], [game({ style: "conquete", operation: "conquete" })], [sudoku]]) {
    one("#app").innerHTML = "";
    seat(last);
    lancerPartieRapide();
    expect(all("#soloSetupLevel")).toHaveLength(1);
  }
});

test("a challenge starts at once the first time, and later with a button until it is completed", () => {
  // A Sunday, one minute before midnight. By ISO weeks it still belongs to week 53 of 2020, and
  // the next day begins both a new day and a new week. Only `Date` is faked, so timers and frames
  // keep running.
  vi.useFakeTimers({ toFake: ["Date"], now: new Date(2021, 0, 3, 23, 59) });
  const outcomes = () => [lancerDefiDuJour(), lancerDefiHebdo()];
  // A launch refused by the parents' limit must not count as the first one: the calls after it
  // still start at once.
  page.verifierAccesJeuParental = () => false;
  expect(outcomes()).toEqual([false, false]);
  delete page.verifierAccesJeuParental;
  expect(outcomes()).toEqual([true, true]);
  expect(loadData().settings).toMatchObject({ lastDefiDuJour: "2021-01-03", lastDefiHebdo: "2020-W53" });
  // Undefined means that a screen with a button was shown instead of a game. The weekly challenge
  // is launched second, so its screen is the one left in the page.
  expect(outcomes()).toEqual([undefined, undefined]);
  expect(one(".subtitle").textContent).toBe("Pas encore gagné. Retente ta chance !");
  one("#app .validate-btn").click();
  expect([state.operation, state.questionNum]).toEqual(["melange", 1]);
  // Marks today's challenge as completed, which leaves no button to retry before tomorrow.
  seat([], { _dailyChallengeAwarded: getDailyChallenge().dateKey });
  expect(lancerDefiDuJour()).toBeUndefined();
  expect(texts("h1, h2")).toEqual(["Défi du jour", "Reviens demain pour un nouveau défi"]);
  vi.setSystemTime(new Date(2021, 0, 4));
  expect(outcomes()).toEqual([true, true]);
});

test.each<[number, string, string[]]>([
  [0, "solo", ["30 derniers jours"]],
  [2, "solo", ["30 derniers jours", "4 dernières semaines", "20 dernières", "Par opération"]],
  [
    25,
    "classroom",
    ["30 derniers jours", "4 dernières semaines", "10 dernières", "20 dernières", "Salles et équipes", "Par opération"],
  ],
])("the statistics of %i games, mode %s", (count, activeMode, blocks) => {
  seat(
    Array.from({ length: count }, (_, i) =>
      game({ date: now(), score: i, total: i === 24 ? 0 : 10, operation: i % 2 ? "addition" : "durees" }),
    ),
    { activeMode },
  );
  menuStats();
  // Gives true for a heading that contains the expected words, otherwise the heading itself, so
  // that a failure shows the wrong text. An additional heading fails too, since the lengths then
  // differ.
  expect(texts("h2").map((heading, i) => heading.includes(blocks[i] ?? "?") || heading)).toEqual(
    blocks.map(() => true),
  );
  if (count < 25) return;
  // The ten latest games include the one with a total of 0, which lowers their average to 90 %.
  expect(texts("h2")[2]).toContain("90%");
  // The scores run from 0 to 24 and the bars show the last twenty games, so the first bar is 5.
  expect(texts(".score-bars small")).toEqual(Array.from({ length: 20 }, (_, i) => String(i + 5)));
  // The newest game has a total of 0, so dividing by it gives no usable share. Its point must
  // still have a valid position.
  expect(one(".trend circle:last-of-type").getAttribute("cy")).toBe("100");
  // The cells run together: rank 1, Salle A, Équipe 1, then 300 points (0 + 1 + ... + 24), 25
  // games and 104 %. The share exceeds 100 because the game with a total of 0 adds right answers
  // but no questions.
  expect(texts("tbody tr")[0]).toBe("1Salle AÉquipe 130025104%");
  expect(one(".heatmap i:last-child").title).toBe(`${formatDay(new Date())} : 25 parties`);
});

test("deleting all data asks first and reports a failure", async () => {
  seat(WEEK);
  const ask = vi.spyOn(window, "confirm").mockReturnValue(false);
  const warn = vi.spyOn(window, "alert").mockReturnValue();
  // Relies on the delete button being the last one on the screen.
  const wipe = () => {
    menuStats();
    all("button").at(-1)!.click();
  };
  wipe();
  ask.mockReturnValue(true);
  // Replaced on the prototype, because a function assigned to `localStorage` itself would be
  // stored as an item.
  const remove = vi.spyOn(Storage.prototype, "removeItem").mockImplementation(() => {
    throw new Error("denied");
  });
  wipe();
  // The failure is reported later, hence the wait. A single alert also shows that declining the
  // question had reported nothing.
  await vi.waitFor(() => expect(warn).toHaveBeenCalledOnce());
  remove.mockRestore();
  expect(loadData().historique).toHaveLength(4);
});

test("played days are marked in local time, below the letter of their weekday", () => {
  // Half past midnight on 31 March (months count from 0). In a time zone ahead of UTC it is still
  // 30 March in UTC, so a day taken from the ISO string would be wrong there.
  vi.useFakeTimers({ toFake: ["Date"], now: new Date(2026, 2, 31, 0, 30) });
  const data = loadData();
  data.stats.activityDays = ["2026-03-02", "2026-03-31"];
  saveData(data);
  seat([game({ date: new Date(2026, 2, 31, 0, 10).toISOString() })]);
  menuStats();
  expect(all(".is-played").map(({ title }) => title)).toEqual(["2026-03-02 ✓", "2026-03-31 ✓"]);
  // The last letter stands for today, a Tuesday, so the row starts with Wednesday and not with
  // Monday.
  expect(texts(".heatmap b").join("")).toBe("MJVSDLM");
  expect(one(".heatmap i:last-child").title).toBe("31/03/2026 : 1 partie");
});

test("a skill is mastered after five games with nine answers of ten right", () => {
  const played = (operation: string, count: number, correctes: number) =>
    Array.from({ length: count }, () => game({ operation, correctes }));
  // Five games at 90 % are just enough. Four perfect games lack one, and two count as a beginning.
  // Sudoku is played nine times but does not add to the mastered operations.
  seat(
    [
      ...played("addition", 5, 9),
      ...played("soustraction", 4, 10),
      ...played("multiplication", 2, 10),
      ...played("sudoku", 9, 10),
    ],
    { defaultLevel: "ce2" },
    "6eme",
  );
  menuCompetences();
  expect(texts(".skill-level").slice(0, 4)).toEqual(["Maîtrisé", "En progrès", "En découverte", "Pas encore joué"]);
  expect(texts(".skill small")[0]).toBe("5 parties • 90% de réussite • record 90%");
  expect(texts(".subtitle")).toEqual(["1 opération maîtrisée sur 13"]);
  // Switched on beforehand, to show that picking a skill switches it off.
  state.negatifs = true;
  all(".skill")[1]!.click();
  expect(state).toMatchObject({ niveau: "6eme", operation: "soustraction", negatifs: false });
  expect(all("#soloSetupLaunch")).toHaveLength(1);
});

// The lifetime totals give 2400 / 3000 = 80 %, while only four or five games are kept in the
// history. Five kept games are enough to judge by: their share is shown as recent, and five weak
// ones take away an earlier mastery. Four are too few, so the lifetime share and the mastery stay.
test.each([
  [5, 9, 2, "Maîtrisé", "300 parties • 90%\u00a0récemment • record 100%"],
  [5, 5, 3, "En découverte", "300 parties • 50%\u00a0récemment • record 100%"],
  [4, 5, 3, "Maîtrisé", "300 parties • 80% de réussite • record 100%"],
])("%i kept games with %i right answers of ten, after mastery %i: %s", (count, correctes, mastery, level, figures) => {
  seat(
    Array.from({ length: count }, () => game({ correctes })),
    { defaultLevel: "ce2" },
  );
  const data = loadData();
  data.stats.lifetime = { skills: { addition: { games: 300, right: 2400, total: 3000, best: 100, mastery } } };
  saveData(data);
  menuCompetences();
  expect([texts(".skill-level")[0], texts(".skill small")[0]]).toEqual([level, figures]);
});

test("smart review offers the five weakest operations, or the one of the level", () => {
  seat([], { defaultLevel: "ce1" });
  menuRevisionIntelligente();
  expect(texts(".card")).toEqual(["Revoir : Compléments"]);
  const operations = ["addition", "soustraction", "multiplication", "division", "trou", "durees"];
  // Six operations with 0 to 5 right answers. Five are offered, weakest first, so the first card
  // is addition.
  seat(
    operations.map((operation, i) => game({ niveau: "ce2", operation, correctes: i, date: now() })),
    { defaultLevel: "ce2" },
  );
  menuRevisionIntelligente();
  expect(texts(".card-title")).toHaveLength(5);
  one(".card").click();
  expect(started(state)).toBe("ce2 addition calme 5");
  expect(lancerRevisionCiblee("fraction")).toBe(false);
});

test("completed objectives are marked, and say when the experience is added", () => {
  seat(Array.from({ length: 5 }, () => game({ date: now() })));
  const data = loadData();
  one("#app").innerHTML = renderDailyObjectivesCard(data).markup;
  // A lower bound, so the test does not depend on the third objective being reached.
  expect(all(".is-done").length).toBeGreaterThanOrEqual(2);
  expect(texts(".is-done small")[0]).toMatch(/^3\/3\s+• \+10 XP$/);
  expect(texts(".objectives > p")[0]).toContain("35 XP quand les trois sont atteints");
  // Once today's reward is recorded, all three objectives count as done, whatever the games say.
  // The card is drawn from the object passed to it, so nothing needs saving.
  data.settings._dailyObjAwarded = getTodayKey();
  one("#app").innerHTML = renderDailyObjectivesCard(data).markup;
  expect([all(".is-done").length, texts(".objectives > p")[0]]).toEqual([3, "Tu as gagné les 35 XP du jour."]);
});

test("choosing a level ends the running activity", () => {
  const stop = vi.fn();
  // `leave` agrees to the change, so `stop` may run. It must run once in total, although a screen
  // is opened and a level is chosen.
  startActivity({ name: "puzzle", leave: () => true, stop });
  menuOperation();
  choisirNiveau("ce1");
  expect(stop).toHaveBeenCalledOnce();
});

test("on the smallest phone nothing covers the start button, whatever style is selected", async () => {
  const { innerWidth, innerHeight } = window;
  await browserWindow.viewport(320, 568);
  seat([], { defaultLevel: "cm1" }, "cm1");
  menuNiveau();
  menuStyle();
  for (const style of all(".setup-choice")) {
    style.click();
    const launch = one("#soloSetupLaunch");
    // `elementFromPoint` finds nothing outside the visible area, so the button has to be scrolled
    // into view after each choice.
    launch.scrollIntoView({ block: "center" });
    const { x, y, width, height } = launch.getBoundingClientRect();
    // Takes the topmost element near the top, in the middle and near the bottom of the button. A
    // fixed bar covering just one edge would be found instead of the button.
    const touched = [0.1, 0.5, 0.9].map((part) => document.elementFromPoint(x + width / 2, y + height * part));
    expect(touched, style.textContent).toEqual([launch, launch, launch]);
  }
  await browserWindow.viewport(innerWidth, innerHeight);
});
