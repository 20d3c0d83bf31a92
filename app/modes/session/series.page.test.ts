/*
 * Plays the sample series in a real page and checks what the player sees and what is stored
 * afterwards. Before each test the page is rebuilt and a player of class cm1 is saved; afterwards
 * the running game, clocks, mocks, page functions and storage are reset. Apart from the first
 * test, the games start directly with a level and a style, which skips the menus. The helpers work
 * on the visible page: they read the current step from the first cell, type into the real field
 * and press real buttons. Where pauses or clocks matter, fake timers move the time.
 */
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { userEvent } from "vitest/browser";
import { runningActivity } from "../../core/activity.ts";
import { state } from "../../core/game-state.ts";
import { page } from "../../core/page.ts";
import "../../core/screen/page-listeners.ts";
import { loadData, saveData } from "../../core/record/storage.ts";
import { leaveRunningActivity } from "../../core/screen/activity-exit.ts";
import { cleanupSpecialModes } from "../../game/play/clean-up.ts";
import "../../game/area.ts";
import "../../texts/area.ts";
import "../area.ts";
import { sampleSeries } from "./sample-series.fixture.ts";

/**
 * A copy taken after the imports, so that `afterEach` can tell the functions a test has added or
 * replaced from those that belong to the page.
 */
const neighbours = { ...page };
const app = () => document.getElementById("app")!;
const shown = () => app().innerText.replace(/\s+/g, " ");
/**
 * Finds the first button whose visible text contains the words. The result is undefined if there
 * is none, despite the `!`, and the exam test relies on that.
 */
const button = (text: string) => [...document.querySelectorAll("button")].find((b) => b.innerText.includes(text))!;
const history = () =>
  loadData().historique.map(({ operation, total, correctes, score }) => ({ operation, total, correctes, score }));

/**
 * Merges into the stored profile instead of replacing it. The given profile comes last and can
 * override the class level. Called during a game with another `playerId`, it acts as a change of
 * player.
 */
function choosePlayer(profile: object = {}): void {
  const data = loadData();
  Object.assign(data.profile, { teacherClassLevel: "cm1" }, profile);
  saveData(data);
}

/** Types the right answer to the current question, or a wrong one, and presses the button. */
function answer(right = true): void {
  // The first cell holds the step. With step 3 the right answer is 9 and the wrong one 10, which
  // is still a readable number and therefore counts as a mistake.
  const step = Number(document.querySelector(".seq-cell")!.textContent);
  const field = document.querySelector<HTMLInputElement>("#seqInput")!;
  field.value = String(3 * step + (right ? 0 : 1));
  button("Valider").click();
}

beforeEach(() => {
  document.body.innerHTML = '<main id="app"></main><div id="sr-announcer"></div>';
  choosePlayer();
});
afterEach(() => {
  // Done while the fake timers of the test are still installed, because a timer can only be
  // cancelled by the clock on which it was set.
  cleanupSpecialModes();
  vi.useRealTimers();
  vi.restoreAllMocks();
  // `Object.assign` below restores replaced functions but cannot remove new ones, so those are
  // deleted first.
  for (const name of Object.keys(page) as (keyof typeof page)[]) if (!(name in neighbours)) delete page[name];
  Object.assign(page, neighbours);
  localStorage.clear();
});

test("a calm series is played by keyboard, from the menu to the results", async () => {
  // Simulates a very slow computer: a second passes between two readings of the clock.
  let now = 0;
  // Each reading moves the clock forward by a second, however little time has really passed.
  vi.spyOn(performance, "now").mockImplementation(() => (now += 1000));
  sampleSeries()();
  // The saved player is in cm1, so the higher level is not offered.
  expect(shown()).not.toContain("CM2");
  button("CM1").focus();
  await userEvent.keyboard("{Enter}");
  button("Calme").focus();
  await userEvent.keyboard("{Enter}");
  // The step equals the number of the question, so `3 * n` is the right answer. The held Enter
  // sends two keydowns: the first submits, and the second arrives when "Continuer" already has the
  // focus.
  for (let n = 1; n <= 10; n++) {
    expect(shown()).toContain(`${n}/10`);
    // A key that is held down must not skip the feedback.
    await userEvent.keyboard(`${3 * n}{Enter>2/}`);
    expect(shown()).toContain("Bonne réponse !");
    expect(document.activeElement).toBe(button("Continuer"));
    await userEvent.keyboard("{Enter}");
  }
  // 11 + 12 + … + 20
  expect(shown()).toContain("Score : 155");
  // 155 × 0.3 is 46.5, which is shown rounded up to 47.
  expect(shown()).toContain("+47 pts au classement solo (×0,3)");
  expect(history()).toEqual([{ operation: "suite_logique", total: 10, correctes: 10, score: 155 }]);
  expect(runningActivity()).toBeNull();
  // The chest is opened in the first panel and not offered anywhere else.
  const chests = [...document.querySelectorAll("[data-learning-reward]")];
  expect(chests.map((chest) => chest.closest("section")!.className)).toEqual(["spotlight tfx-play-results"]);
});

test("a mistake can be explained and tried again but counts once, and the third one ends the game", () => {
  vi.useFakeTimers();
  sampleSeries()("cm1", "vies");
  answer(false);
  button("Comprendre").click();
  // Far longer than the pause of 1.2 seconds after a mistake. The open explanation must keep the
  // next question from appearing.
  vi.advanceTimersByTime(60_000);
  expect(shown()).toContain("On ajoute 1 à chaque nombre.");
  button("Réessayer").click();
  answer(false);
  expect(shown()).toContain("Ce n’est pas encore la solution.");
  answer(true);
  expect(shown()).toContain("Tu as retrouvé la solution.");
  expect(document.activeElement).toBe(button("Continuer"));
  // After a right retry, Enter neither asks nor earns anything.
  answer(true);
  expect(shown()).toContain("1/30");
  button("Continuer").click();
  // The second wrong answer of each round comes during the feedback and must not cost another
  // life. With the mistake in question 1 this makes three lost lives, so the history has a total
  // of 3, not 5.
  for (const n of [2, 3]) {
    expect(shown()).toContain(`${n}/30`);
    answer(false);
    answer(false);
    vi.advanceTimersByTime(1200);
  }
  expect(shown()).toContain("Score : 0");
  expect(history()).toEqual([{ operation: "suite_logique", total: 3, correctes: 0, score: 0 }]);
});

test("opening the explanation during another try completes the question", () => {
  sampleSeries()("cm1", "calme");
  const gap = () => document.getElementById("gap")!.textContent;
  answer(false);
  // The answer is hidden, so that it cannot be copied.
  expect(gap()).toBe("?");
  button("Comprendre").click();
  // The explanation gives the answer away, so the gap is filled while it is open and emptied again
  // for the next try.
  expect(gap()).toBe("3");
  button("Réessayer").click();
  expect(gap()).toBe("?");
  button("Comprendre").click();
  expect(gap()).toBe("3");
  button("Réessayer").click();
  expect(gap()).toBe("?");
  answer();
  expect(shown()).toContain("Tu as retrouvé la solution.");
  button("Comprendre").click();
  // The gap keeps the look of a right answer, although the first try was a mistake and the
  // explanation is opened once more.
  expect(document.querySelector("#gap.seq-correct")).not.toBeNull();
});

test("a game with `showsAnswer` shows the answer below a question that has no gap for it", () => {
  // Without `reveal` nothing can write the answer into the question, so the feedback has to name
  // it.
  sampleSeries({ reveal: undefined as never, showsAnswer: true })("cm1", "calme");
  answer(false);
  expect(shown()).toContain("La réponse attendue était 3.");
  button("Réessayer").click();
  expect(shown()).not.toContain("La réponse attendue");
});

test("an answer that cannot be read stays in the field, with a message", () => {
  sampleSeries()("cm1", "vies");
  const field = () => document.querySelector<HTMLInputElement>("#seqInput")!;
  // An empty field and a text with words get different messages. Neither costs a life or removes
  // what was typed.
  for (const [typed, said] of [
    ["", "Il manque encore une réponse."],
    ["3 billes", "Écris seulement un nombre, sans mot ni unité."],
  ] as const) {
    field().value = typed;
    button("Valider").click();
    expect(shown()).toContain(said);
    expect(field().value).toBe(typed);
  }
  answer();
  expect(shown()).toContain("Bonne réponse !");
});

test("every seventh question is a boss, and an exam gives no explanations but lists its mistakes at the end", () => {
  vi.useFakeTimers();
  sampleSeries()("cm1", "examen");
  for (let n = 1; n <= 7; n++) {
    expect(shown().includes("BOSS")).toBe(n === 7);
    answer();
    expect(button("Comprendre")).toBeUndefined();
    // 600 milliseconds is the usual pause after a right answer. The loop further down uses 1200,
    // which is enough after a mistake as well.
    vi.advanceTimersByTime(600);
  }
  // Six right answers with a growing streak bring 81 points. The boss adds a fixed 30 instead of
  // 17, which makes 111.
  expect(shown()).toContain(`Score : ${11 + 12 + 13 + 14 + 15 + 16 + 30}`);
  for (let n = 8; n <= 20; n++) {
    answer(n !== 9 && n !== 12);
    vi.advanceTimersByTime(1200);
  }
  expect(shown()).toContain("Bonnes réponses : 18/20");
  expect(shown()).not.toContain("combo");
  const rows = [...document.querySelectorAll("tbody tr")].map((row) =>
    [...row.children].map((cell) => cell.textContent),
  );
  // The columns are the number, the question as text, the typed answer and the right one. In
  // question 9 the helper typed 27 + 1.
  expect(rows).toEqual([
    ["9", "9, 18", "28", "27"],
    ["12", "12, 24", "37", "36"],
  ]);
});

test("a timed series ends after two minutes, even during an explanation", () => {
  vi.useFakeTimers();
  sampleSeries()("cm1", "contre_montre");
  expect(shown()).toContain("2:00");
  answer();
  vi.advanceTimersByTime(600);
  answer(false);
  button("Comprendre").click();
  // 118.6 seconds have passed by now. The remaining 1.4 seconds are shown as 0:02, so the display
  // rounds up.
  vi.advanceTimersByTime(118_000);
  expect(shown()).toContain("0:02");
  button("Continuer").click();
  expect(document.querySelector(".seq-cell")!.textContent, "a third question, which nobody answers").toBe("3");
  vi.advanceTimersByTime(2000);
  expect(shown()).toContain("2 questions en 2:00");
  // The third question was shown but not answered, so it is missing from the total.
  expect(history()).toEqual([{ operation: "suite_logique", total: 2, correctes: 1, score: 11 }]);
});

test.each([
  ["contre_montre", 20, 0, "suite_complete suite_parfait"],
  ["contre_montre", 20, 1, "suite_complete"],
  ["contre_montre", 3, 0, ""],
  ["expert", 20, 1, "suite_complete"],
  ["expert", 3, 1, ""],
])("a series without a fixed length, %s: %i right and %i wrong answers", (style, right, wrong, badges) => {
  vi.useFakeTimers();
  sampleSeries()("cm1", style);
  // The subtitle starts with the countdown or with the bare number 1. A "1/20" would mean that the
  // series has a fixed length.
  expect(document.querySelector(".subtitle")!.textContent).toMatch(/^\s*(2:00|1) • /);
  for (let n = 0; n < right + wrong; n++) {
    answer(n < right);
    vi.advanceTimersByTime(1200);
  }
  // Ends the timed series. The expert series is already over because of its mistake.
  vi.advanceTimersByTime(120_000);
  const earned = loadData().badges.map(({ id }) => id);
  expect(earned.filter((id) => /^suite_(complete|parfait)$/.test(id)).join(" ")).toBe(badges);
});

test("running out of time is a mistake, and a later answer does not count", () => {
  vi.useFakeTimers();
  sampleSeries({ clock: { seconds: () => 20, soon: 10, last: 5 } })("cm1", "vies");
  vi.advanceTimersByTime(19_000);
  // One of the 20 seconds is left, which is below the limit of 5 for the last step.
  expect(document.querySelector("#questionClock")!.getAttribute("data-time")).toBe("last");
  // The device was asleep, for example a phone in a pocket.
  vi.setSystemTime(Date.now() + 5000);
  answer();
  expect(shown()).toContain("La réponse attendue était 3.");
  vi.advanceTimersByTime(1200);
  expect(shown()).toContain("Score : 0");
  expect(document.querySelector("[data-lives-remaining]")!.getAttribute("data-lives-remaining")).toBe("2");
});

test("no question begins while the page is hidden", () => {
  vi.useFakeTimers();
  const setHidden = (value: boolean) => {
    Object.defineProperty(document, "hidden", { configurable: true, value });
    document.dispatchEvent(new Event("visibilitychange"));
  };
  sampleSeries({ clock: { seconds: () => 10, soon: 5, last: 3 } })("cm1", "normal");
  setHidden(true);
  // Ten minutes are enough for many rounds of a clock of 10 seconds. Still the first question must
  // be waiting when the page is visible again.
  vi.advanceTimersByTime(600_000);
  setHidden(false);
  expect(shown()).toContain("1/20");
  vi.advanceTimersByTime(2000);
  expect(shown()).toContain("2/20");
  // The clock of the second question is nearly full, so it did not start before the question
  // appeared.
  expect(shown()).toMatch(/\b(9|10)s/);
});

test("leaving asks first, and a series that was left neither continues nor is saved", async () => {
  vi.useFakeTimers();
  page.menuPrincipal = () => {
    app().innerHTML = "<h1>Menu</h1>";
  };
  sampleSeries()("cm1", "normal");
  answer();
  button("Retour").click();
  await vi.waitFor(() => expect(button("Continuer la partie")).toBeDefined());
  // The next question must not appear while the dialog is open.
  await vi.advanceTimersByTimeAsync(900);
  button("Continuer la partie").click();
  await vi.waitFor(() => expect(shown()).toContain("2/20"));

  // Not awaited yet, because the promise is only settled by the click on "Quitter" in the next
  // step.
  const left = leaveRunningActivity();
  button("Quitter").click();
  expect(await left).toBe(true);
  expect(runningActivity()).toBeNull();
  page.menuPrincipal();
  // Longer than the pause of 600 milliseconds, so a next question that was still planned would now
  // overwrite the menu.
  await vi.advanceTimersByTimeAsync(700);
  expect(shown()).toBe("Menu");
  expect(history()).toEqual([]);
});

test("another player neither gets the answers nor sees the results", () => {
  vi.useFakeTimers();
  const first = loadData().profile;
  sampleSeries()("cm1", "expert");
  answer();
  vi.advanceTimersByTime(600);
  // Changes the stored player in the middle of the game, as another tab could do. The mistake that
  // follows would normally end an expert series with its results.
  choosePlayer({ playerId: "player_somebodyelse" });
  answer(false);
  // Even when the first player is back, the interrupted series must neither show its results nor
  // save them.
  choosePlayer(first);
  vi.advanceTimersByTime(1200);
  expect(shown()).not.toContain("Résultats");
  expect(history()).toEqual([]);
});

test("a short failure to read the storage does not end the game", () => {
  vi.useFakeTimers();
  sampleSeries()("cm1", "contre_montre");
  answer();
  // Each reading of the storage fails while the game moves on to question 2. The score of 11 must
  // survive, and the second answer adds 12 to make 23.
  const broken = vi.spyOn(Storage.prototype, "getItem").mockImplementation(() => {
    throw new Error("busy");
  });
  vi.advanceTimersByTime(1000);
  expect(shown()).toContain("Score : 11");
  broken.mockRestore();
  answer();
  vi.advanceTimersByTime(120_000);
  expect(history()).toEqual([{ operation: "suite_logique", total: 2, correctes: 2, score: 23 }]);
});

test("a result that could not be saved is saved later, once, with its badges", () => {
  vi.useFakeTimers();
  const submitted = vi.fn(async () => null);
  // Both functions share one mock, so the count at the end covers the two together. Two calls in
  // total show that the second attempt to save did not send the result again.
  page.soumettreResultatDevoir = page.submitSoloScore = submitted;
  sampleSeries()("cm1", "expert");
  answer();
  vi.advanceTimersByTime(600);
  // Writing fails as with a full storage, just before the mistake that ends the series. The
  // trophies may only appear once the result is really stored.
  const full = vi.spyOn(Storage.prototype, "setItem").mockImplementation(() => {
    throw new DOMException("full", "QuotaExceededError");
  });
  answer(false);
  vi.advanceTimersByTime(1200);
  expect(shown()).toContain("son enregistrement sur cet appareil a échoué");
  expect(shown()).not.toContain("Nouveaux trophées");
  full.mockRestore();
  button("Réessayer l’enregistrement").click();
  expect(shown()).toContain("Nouveaux trophées");
  expect(shown()).not.toContain("Réessayer l’enregistrement");
  expect(history()).toHaveLength(1);
  expect(loadData().badges.map(({ id }) => id)).toContain("suite_premiere");
  expect(loadData().stats.customModes).toMatchObject({ suite_logique: { plays: 1 } });
  expect(submitted).toHaveBeenCalledTimes(2);
});

test("homework may be above the pupil's level, but only for exactly the assigned game", () => {
  const { playerId } = loadData().profile;
  const homework = { id: "h1", playerId, operation: "suite_logique", niveau: "cm2", style: "vies" };
  // Starts the game with the given homework and tells whether a question appeared, recognised by
  // its answer field. The player is in cm1, so cm2 is only reachable through homework that matches
  // the player, game, level and style.
  const starts = (context: object, niveau = "cm2", style = "vies") => {
    Object.assign(state, { _keepHomework: true, _homeworkId: "h1", _homeworkContext: context });
    sampleSeries()(niveau, style);
    const started = document.querySelector("#seqInput") !== null;
    cleanupSpecialModes();
    return started;
  };
  expect(starts(homework)).toBe(true);
  expect(starts({ ...homework, playerId: "player_somebodyelse" })).toBe(false);
  expect(starts({ ...homework, operation: "equations" })).toBe(false);
  expect(starts(homework, "cm2", "normal")).toBe(false);
  Object.assign(state, { _keepHomework: false, _homeworkId: null, _homeworkContext: null });
  expect(starts({})).toBe(false);
});
