/*
 * Plays whole games in a real page through key presses and clicks, then checks the visible text
 * and the shared `state`. Each test starts a game with `choisirStyle`, and many then write into
 * `state` to reach a certain combo, question or time. The results screen is replaced by a spy, so
 * a call to it means that the game has ended. Page functions, document and saved record are set up
 * again for each test.
 */
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { userEvent } from "vitest/browser";
import { type Activity, runningActivity } from "../../core/activity.ts";
import { chooseGame, live, state } from "../../core/game-state.ts";
import "../../core/screen/page-listeners.ts";
import { page } from "../../core/page.ts";
import { loadData, saveData } from "../../core/record/storage.ts";
import "../../texts/area.ts";
import "../area.ts";
import { demarrerRevisionQuestions, lancerRetryErreurs } from "../setup/revision.ts";
import { climbRules } from "./climb.ts";
import { _supprimerGardesPartie } from "./guards.ts";
import { rejouerPartieSolo } from "./leave-replay.ts";
import { updateTimer } from "./question-clocks.ts";

/**
 * Taken after the imports have registered their functions. It serves both to restore replaced
 * functions and to recognise names that a test added.
 */
const steps = { ...page };
const results = vi.fn();

// Only `performance` is replaced here, so timeouts still run in real time unless a test replaces
// them too.
beforeEach(() => {
  // The tests set the time themselves, because the points of an answer depend on tenths of a second.
  vi.useFakeTimers({ toFake: ["performance"] });
  document.body.innerHTML = '<main id="app"></main><div id="sr-announcer"></div>';
  // The spy must come last, because `steps` may contain the real results screen.
  Object.assign(page, steps, { afficherResultats: results });
  chooseGame("cm1", "multiplication");
  // Each read creates a new player until a record is saved.
  saveData(loadData());
});
afterEach(() => {
  vi.useRealTimers();
  results.mockReset();
  _supprimerGardesPartie();
  // Restoring `steps` brings back replaced functions but cannot remove added ones, so those are
  // deleted here.
  for (const name of Object.keys(page) as (keyof typeof page)[]) if (!(name in steps)) delete page[name];
  localStorage.clear();
});

/**
 * The type promises an element, but the value is null if there is none. Some tests compare it with
 * null for that reason.
 */
const one = <T extends HTMLElement>(selector: string) => document.querySelector<T>(selector)!;
/**
 * Runs of white space become one space, so an expected text may span several elements or lines.
 */
const shown = () => document.getElementById("app")!.innerText.replace(/\s+/g, " ");
/**
 * The event starts at the focused element and bubbles, as a real key does, but it types no
 * character. Tests that need real typing use `userEvent`.
 */
const press = (key: string, more = {}) =>
  (document.activeElement ?? document.body).dispatchEvent(
    new KeyboardEvent("keydown", { key, bubbles: true, cancelable: true, ...more }),
  );
/** Answers after some simulated seconds. */
function answer(right: boolean, seconds = 0): void {
  // Moving the start back makes the answer look as slow as wanted without any waiting.
  state.tempsDebut = performance.now() - seconds * 1000;
  // The wrong entry is -1, a readable number, so it is judged as an answer and not as an empty
  // field.
  one<HTMLInputElement>("#answerInput").value = right ? String(state.reponseCorrecte) : "-1";
  press("Enter");
}

test("five questions can be answered by keyboard; no key is lost or counted twice", async () => {
  expect(page.choisirStyle!("normal", { totalQuestions: 5 })).toBe(true);
  for (let n = 1; n <= 5; n++) {
    expect(shown()).toContain(`Question ${n} / 5`);
    // The last key of the feedback is followed by the first key of the answer without a pause.
    await userEvent.keyboard(`${state.reponseCorrecte}{Enter}`);
    expect(shown()).toContain("Correct !");
    // The fifth feedback is left open, so that the next lines can show that the results wait for
    // the player.
    if (n < 5) await userEvent.keyboard("{Enter}");
  }
  expect(results).not.toHaveBeenCalled();
  await userEvent.keyboard("{Tab}{Enter}");
  expect(results).toHaveBeenCalledOnce();
  // The pairs show that each question was recorded once, in order, and that no digit was lost.
  expect(state.resultats.map(({ num, correct }) => [num, correct])).toEqual([1, 2, 3, 4, 5].map((n) => [n, true]));
});

// An empty field is submitted only when the question has been visible for a while. This keeps a
// key meant for the previous screen from costing an answer.
test("holding Enter, a second click and composing a character submit no answer", () => {
  page.choisirStyle!("calme");
  press("Enter", { isComposing: true });
  press("Enter", { repeat: true });
  press("Enter"); // the second half of a double press on the previous screen
  expect(state.resultats).toHaveLength(0);
  // With the start 600 ms earlier, the same Enter is accepted and the empty field counts as an
  // invalid answer.
  state.tempsDebut -= 600;
  press("Enter");
  // Neither a held key nor the second half of a double click may close the feedback before it has
  // been read.
  press("Enter", { repeat: true });
  one(".validate-btn").dispatchEvent(new MouseEvent("click", { bubbles: true, detail: 2 }));
  expect([state.resultats.length, state.questionNum]).toEqual([1, 1]);
  expect(shown()).toContain("Réponse invalide. La réponse était");
  // This click is not marked as the second of a pair, so it leads to the next question.
  one(".validate-btn").click();
  expect(state.questionNum).toBe(2);
  expect(document.activeElement!.id).toBe("answerInput");
});

test("a double click answers one question and leaves the next one alone", () => {
  page.choisirStyle!("calme");
  const doubleClick = () => {
    // The browser counts the clicks of a double click in `detail`, first 1 and then 2.
    for (const detail of [1, 2])
      one(".validate-btn").dispatchEvent(new MouseEvent("click", { bubbles: true, cancelable: true, detail }));
    return [state.questionNum, state.resultats.length, document.querySelector("#answerInput") !== null];
  };
  state.tempsDebut -= 600;
  // The first double click answers question 1 and stops at its feedback. The second opens question
  // 2 and leaves its field in place, with still one result.
  expect([doubleClick(), doubleClick()]).toEqual([
    [1, 1, false],
    [2, 1, true],
  ]);
});

test("after a click beside the field, typed digits still go into the answer", async () => {
  page.choisirStyle!("normal");
  await userEvent.click(one(".question-text"));
  // An empty id shows that the click took the focus away from the field.
  expect(document.activeElement!.id).toBe("");
  await userEvent.keyboard(String(state.reponseCorrecte));
  // The focus is taken away again, so Enter is also tested without the field being focused.
  await userEvent.click(one(".question-text"));
  await userEvent.keyboard("{Enter}");
  expect(shown()).toContain("Correct !");
});

test("Enter submits the spoken answer and does not press the microphone button again", async () => {
  // The request fails as if there were no microphone, so the test does not depend on a device.
  vi.spyOn(navigator.mediaDevices, "getUserMedia").mockRejectedValue(new DOMException("", "NotFoundError"));
  const data = loadData();
  data.settings.rgpdConsent = true;
  saveData(data);
  page.choisirStyle!("calme");
  await userEvent.click(one("[title='Répondre à voix haute']"));
  // Setting the value by script does not move the focus. Enter therefore goes to whatever the
  // click on the microphone left focused.
  one<HTMLInputElement>("#answerInput").value = String(state.reponseCorrecte);
  await userEvent.keyboard("{Enter}");
  expect(shown()).toContain("Correct !");
});

test("the method after a mistake is read by screen readers", async () => {
  page.choisirStyle!("calme");
  answer(false, 1);
  // The announcement may come later than the answer, so it is awaited. The pattern expects the
  // method to be read to its end, including a final number.
  await vi.waitFor(() => expect(one("#sr-announcer").textContent).toMatch(/Incorrect\. .* Astuce mentale : .*\d\.$/));
});

test("an answer after the time limit is a time-out, even if the displayed clock had stopped", () => {
  page.choisirStyle!("normal");
  // The entry is right but 0.1 s over the limit of 30 s. It is therefore recorded as null, with
  // the time cut to 30.
  answer(true, 30.1);
  expect(state.resultats[0]).toMatchObject({ correct: false, timeout: true, reponseJoueur: null, temps: 30 });
  expect(shown()).toContain("Temps écoulé !");
});

test("if the time ends while the player is typing, the right answer is still shown", () => {
  vi.useFakeTimers({ toFake: ["setTimeout"] });
  page.choisirStyle!("normal");
  one<HTMLInputElement>("#answerInput").value = "5";
  state.tempsDebut -= 31_000;
  // Calls the clock's update by hand, 31 seconds into the question, in place of waiting for it.
  updateTimer();
  // This Enter was meant for the answer and arrives just after the time-out, so it must not close
  // the feedback. After 600 ms the same key goes on to question 2.
  press("Enter");
  expect(shown()).toContain("Temps écoulé !");
  vi.advanceTimersByTime(600);
  press("Enter");
  expect(state.questionNum).toBe(2);
});

// Each row has its own sign that the error cost nothing: the button to the next question, all
// three lives, or more than 59 seconds left on the clock.
test.each([
  ["expert", "the game", () => shown().includes("Suivant →")],
  ["vies", "the life", () => state.vies === 3],
  ["survival", "the clock", () => state.contreMontreFin - performance.now() > 59_000],
])("in style %s a shield saves %s and the combo, once", (style, _, saved) => {
  page.choisirStyle!(style);
  // A combo of 4 can be told apart from a reset, which would give 0.
  state.combo = 4;
  state.powerups.shield = 1;
  answer(false);
  expect([saved(), state.combo, state.powerups.shield]).toEqual([true, 4, 0]);
  press("Enter");
  // The shield is used up, so the same error now has its full effect.
  answer(false);
  expect([saved(), state.combo]).toEqual([false, 0]);
});

test("the survival clock gains and loses seconds, shows them for a moment, and ends the game", () => {
  vi.useFakeTimers({ toFake: ["setTimeout"] });
  page.choisirStyle!("survival");
  // Kept to compare the end of the game after one right and one wrong answer.
  const end = state.contreMontreFin;
  answer(true);
  expect(one(".time-change").textContent).toBe("+3s");
  vi.advanceTimersByTime(900);
  expect(one(".time-change")).toBeNull();
  press("Enter");
  answer(false);
  // A gain of 3 seconds and a loss of 5 move the end 2 seconds earlier.
  expect(state.contreMontreFin - end).toBe(-2000);
  press("Enter");
  // The time is up at this moment, and the visibility event makes the game look at its clock. The
  // open question adds no result, so two remain.
  state.contreMontreFin = performance.now();
  document.dispatchEvent(new Event("visibilitychange"));
  expect(results).toHaveBeenCalledOnce();
  expect(state.resultats).toHaveLength(2);
});

// The columns are style, question mode, combo before the answer, seconds, points and the line
// shown. A combo of 11 becomes 12 and multiplies by 3, so 1.2 s on a bonus question gives 9 × 3 ×
// 5 = 135. At 9.6 s the rounded speed points would be 0, but the minimum of 1 applies, which makes
// 6 with the mirror bonus.
test.each([
  ["normal", "normal", 4, 3.2, 14, "+7 ×2 = 14 = 14 points (3,2s)"],
  ["normal", "boss", 0, 2.1, 18, "+8 • bonus boss +10 = 18 points (2,1s)"],
  ["normal", "boss", 4, 3.2, 24, "+7 ×2 = 14 • bonus boss +10 = 24 points (3,2s)"],
  ["normal", "bonus", 11, 1.2, 135, "+9 ×3 ×5 = 135 = 135 points (1,2s)"],
  ["normal", "piege", 0, 3.2, 15, "+7 • bonus piège +8 = 15 points (3,2s)"],
  ["normal", "miroir", 0, 9.6, 6, "+1 • bonus miroir +5 = 6 points (9,6s)"],
  ["calme", "normal", 30, 0.1, 10, "Bonne réponse : 12"],
  ["examen", "normal", 30, 0.1, 1, "+1 = 1 point (0,1s)"],
])(
  "a right answer in style %s to a %s question with combo %i after %f s",
  (style, mode, combo, seconds, points, line) => {
    page.choisirStyle!(style);
    // Set after the start, which has already prepared a question of its own. The entry is compared
    // with the 12 in the state, whatever the text says.
    Object.assign(state, { questionMode: mode, combo, reponseCorrecte: 12 });
    answer(true, seconds);
    expect(state.score).toBe(points);
    expect(shown()).toContain(line);
  },
);

test("an exam does not show bonuses that it does not give", () => {
  state._examConfig = { questions: 20, timePerQ: 0, examName: "Zoé", date: "" };
  page.choisirStyle!("examen");
  // Six right answers go past a combo of five, where other styles would start to double the
  // points.
  for (let n = 1; n <= 6; n++) {
    expect(shown()).not.toMatch(/Combo|x2/);
    answer(true);
    expect(shown()).toContain("+1 = 1 point ");
    expect(shown()).not.toContain("Combo");
    one(".validate-btn").click();
  }
  expect(state.score).toBe(6);
  page.choisirStyle!("normal");
  // The settings of an exam must not outlast it, or the next game would also follow them.
  expect(state._examConfig, "the next game is no exam").toBeNull();
});

test("a climb goes up a level every five answers and ends after the last", () => {
  Object.assign(state, { niveau: "terminale", operation: "addition" });
  const reached = vi.fn();
  // Four answers of this level are already counted, so the next one completes the five.
  const game = climbRules({ stage: 10, answers: 4, done: false }, reached);
  page.choisirStyle!("ascension", { activity: { name: "climb", leave: () => true, game } });
  answer(true);
  // The climb multiplies the 10 points of an immediate answer by 11.
  expect([state.score, state.niveau, reached.mock.calls]).toEqual([110, "concours", [["concours"]]]);
  expect(shown()).toContain("+10 ×11 = 110 = 110 points");
  // Wrong answers count towards the five as well. The results appear only after the feedback of
  // the last one is closed.
  for (let n = 0; n < 5; n++) {
    expect(results).not.toHaveBeenCalled();
    press("Enter");
    answer(false);
  }
  press("Enter");
  expect(results).toHaveBeenCalledOnce();
});

test("a refused start leaves no seed, and a game after a duel is a solo game", () => {
  const stop = vi.fn();
  const leave = vi.fn();
  const duel: Activity = { name: "duel", leave, stop, game: { quitButton: { title: "Abandonner le duel" } } };
  const options = { activity: duel, round: { id: "duel:A", seed: 7 } };
  // Collects what a shared round leaves in the state, so that one comparison shows whether
  // anything remains.
  const left = () => [state.sharedRoundId, state.sharedRoundSeed, live.sharedRoundRngState, state.activity];
  expect(page.choisirStyle!("contre_montre", options)).toBe(true);
  expect(left().slice(0, 2)).toEqual(["duel:A", 7]);
  one("[title='Abandonner le duel']").click();
  // The button only asks the activity to leave. The duel is not stopped by the click and is still
  // the running activity.
  expect([leave.mock.calls.length, stop.mock.calls.length, runningActivity()]).toEqual([1, 0, duel]);

  page.verifierAccesJeuParental = () => false;
  // The options contain a round with a seed, so a refused start has to clear them as well.
  expect(page.choisirStyle!("contre_montre", options)).toBe(false);
  page.verifierAccesJeuParental = () => true;
  expect(page.choisirStyle!("normal", { totalQuestions: 1000 })).toBe(true);
  expect(left()).toEqual([null, null, null, null]);
  // The 1000 questions asked for are not taken over: a normal game has 20. The duel has been
  // stopped exactly once by then.
  expect([state.totalQuestions, stop.mock.calls.length, runningActivity()?.name]).toEqual([20, 1, "solo"]);

  // The start itself may add minutes to today's play time and reach the limit.
  page.verifierAccesJeuParental = vi.fn().mockReturnValueOnce(true).mockReturnValue(false);
  // The first check allows the game and a later one refuses it, so the start has to undo what it
  // has already set.
  expect(page.choisirStyle!("normal", options)).toBe(false);
  expect(left()).toEqual([null, null, null, null]);
});

test("a shared round with an unknown operation is refused with a message", () => {
  const home = vi.fn();
  page.menuPrincipal = home;
  const start = (operation: string) => {
    chooseGame("cm1", operation);
    return page.choisirStyle!("normal", { round: { id: "shared", seed: 1 } });
  };
  // The players of a shared round need the same questions, so an unknown operation is refused and
  // not replaced by another.
  expect(start("matrices")).toBe(false);
  expect(home).toHaveBeenCalledWith({ notice: expect.stringContaining("version plus récente") });
  // The same round starts with a known operation, so the refusal was due to the operation alone.
  expect(start("division")).toBe(true);
  expect(shown()).toContain("÷");
});

test("Escape asks before leaving a game while the clock continues; a game that was left does not continue", async () => {
  page.menuPrincipal = vi.fn();
  page.choisirStyle!("normal");
  // The focus is on the quit button first, so the later check proves that cancelling moves it to
  // the answer field.
  one("[title='Quitter']").focus();
  press("Escape");
  one(".quit-modal-cancel").click();
  // Lets the code that waits for the player's choice continue before the checks.
  await Promise.resolve();
  expect(state.timerId).not.toBeNull();
  expect(document.activeElement!.id).toBe("answerInput");
  press("Escape");
  one(".quit-modal-confirm").click();
  await vi.waitFor(() => expect(page.menuPrincipal).toHaveBeenCalledOnce());
  // After leaving, Escape must find no game to ask about, and no timer may be running.
  press("Escape");
  expect([state.timerId, one(".quit-modal")]).toEqual([null, null]);

  page.choisirStyle!("normal", { round: { id: "friend-challenge", seed: 7 } });
  press("Escape");
  // In a challenge between friends there is neither a quit button nor a question after Escape.
  expect([one(".quit-modal"), one("[title='Quitter']")], "a challenge between friends").toEqual([null, null]);
});

// After an answer the clock of the question has stopped, so style normal gives no warning. In
// `contre_montre` the clock belongs to the whole game and continues during the feedback.
test.each([
  ["normal", false, true],
  ["normal", true, false],
  ["calme", false, false],
  ["examen", false, false],
  ["contre_montre", true, true],
])(
  "leaving a game in style %s (answered: %s) only warns about the clock if one is running",
  (style, isAnswered, isWarned) => {
    state._examConfig = { questions: 20, timePerQ: 0, examName: "Zoé", date: "" };
    page.choisirStyle!(style);
    if (isAnswered) answer(true);
    press("Escape");
    expect(one(".quit-modal").innerText.includes("chronomètre")).toBe(isWarned);
    one(".quit-modal-cancel").click();
  },
);

test("a revision repeats the same questions with a method, and does not affect the next game", () => {
  page.choisirStyle!("vies");
  // A right answer comes first, to show that the revision takes only the mistakes: two of the
  // three questions.
  answer(true);
  for (const [texte, accept] of [
    ["7 × 8", ["cinquante-six"]],
    ["23 × 4", null],
  ] as const) {
    press("Enter");
    // Replaces the random question by a known one, so that the text of the revision can be
    // predicted.
    Object.assign(state, { questionTexte: texte, reponseCorrecte: 56, reponseAccept: accept, questionMode: "normal" });
    answer(false);
  }
  expect(lancerRetryErreurs()).toBe(true);
  expect(shown()).toContain("Question 1 / 2");
  expect(shown()).toContain("7 × 8 = (7 × 5) + (7 × 3) = 35 + 21 = ?");
  // The method must lead to the answer without showing it.
  expect(shown()).not.toContain("56");
  // The accepted alternatives have to be carried over from the first game, or this word would be
  // refused.
  one<HTMLInputElement>("#answerInput").value = "cinquante-six";
  press("Enter");
  // The result stores the original question without the method that was shown with it.
  expect(state.resultats).toMatchObject([{ correct: true, question: "7 × 8" }]);
  press("Enter");
  expect(shown()).toContain("23 × 4 = ?");
  expect([state.style, state._retryMode]).toEqual(["normal", true]);

  expect(rejouerPartieSolo()).toBe(true);
  // Playing again starts an ordinary game of 20 questions and not another revision.
  expect([state._retryMode, state.totalQuestions]).toEqual([false, 20]);
  expect(demarrerRevisionQuestions([])).toBe(false);
});

test("a lost challenge is repeated with the same questions, a won one with others", () => {
  page.choisirStyle!("calme", { round: { id: "friend-challenge", seed: 7, targetScore: 50 }, totalQuestions: 5 });
  const first = state.questionTexte;
  // With 40 of 50 points the challenge is lost, so seed, target and length are kept and the first
  // question is the same.
  state.score = 40;
  rejouerPartieSolo();
  expect([state.questionTexte, state._challengeTarget, state.totalQuestions]).toEqual([first, 50, 5]);
  // With 60 points the target is reached. The next game has no shared round or target and returns
  // to 10 questions.
  state.score = 60;
  rejouerPartieSolo();
  expect([state.sharedRoundId, state._challengeTarget, state.totalQuestions]).toEqual([null, null, 10]);
});
