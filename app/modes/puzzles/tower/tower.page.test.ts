/*
 * Plays the calculation tower through its rendered page: each test opens a game or menu, clicks
 * buttons by their text, and reads back the text, the floor count and the stored record. climb
 * repeats answer, which works out the result from the displayed question, so the tests hold
 * whatever questions are drawn. The clock is fake and answer moves it on after a right answer, so
 * a test never waits. The storage is shared by the tests and is therefore emptied after each one.
 */
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { offer, page } from "../../../core/page.ts";
import { loadData, saveData } from "../../../core/record/storage.ts";
import "../../../core/screen/page-listeners.ts";
import "../../../game/area.ts";
import { cleanupSpecialModes } from "../../../game/play/clean-up.ts";
import "../../area.ts";
import { calculated } from "../../exercises/pupil.fixture.ts";
import { menuTourDeCalcul } from "./tower.ts";

const all = (selector: string) => [...document.querySelectorAll<HTMLElement>(`#app ${selector}`)];
const shown = () => document.getElementById("app")!.innerText.replace(/\s+/g, " ");
const press = (text: string) =>
  all("button")
    .find(({ innerText }) => innerText.includes(text))!
    .click();
const height = () => Number(all(".tower-count strong")[0]!.innerText);
const stored = () => loadData().stats.towerPracticeCheckpointByLevel;
/**
 * Only writing fails; reading still works. The spy is returned so that a test can end the failure
 * halfway with mockRestore.
 */
const refuseToSave = () =>
  vi.spyOn(Storage.prototype, "setItem").mockImplementation(() => {
    throw new DOMException("full", "QuotaExceededError");
  });

/**
 * Relies on the game having put the focus in the answer field. A wrong answer is the right one
 * plus 1, and the clock then stays put because the test has to press a button to go on.
 */
function answer(right = true): void {
  const field = document.activeElement as HTMLInputElement;
  field.value = String(calculated(all(".question-text")[0]!.innerText.split("=")[0]!) + (right ? 0 : 1));
  field.dispatchEvent(new KeyboardEvent("keydown", { key: "Enter", bubbles: true, cancelable: true }));
  if (right) vi.advanceTimersByTime(600);
}
function climb(floors: number): void {
  for (let i = 0; i < floors; i++) answer();
}

beforeEach(() => {
  vi.useFakeTimers();
  document.body.innerHTML = '<main id="app"></main><div id="sr-announcer"></div>';
  saveData(loadData());
});
afterEach(() => {
  cleanupSpecialModes();
  vi.useRealTimers();
  // Also gives setItem back when a test ends while saving is still refused.
  vi.restoreAllMocks();
  delete page.submitSoloScore;
  localStorage.clear();
});

const towerBadges = () =>
  loadData()
    .badges.flatMap(({ id }) => (id.startsWith("tour_") ? [id] : []))
    .sort();

test("the protected floor cannot be lost, is the start of the next game, and is reset by a victory", () => {
  menuTourDeCalcul("ce2", "initiation");
  answer(false);
  expect(shown()).toContain("À revoir. Ta tour reste au départ. Réponse");
  press("Continuer");
  const refusal = refuseToSave();
  // Five right answers reach the protected floor while the storage refuses it. The protection
  // holds in the running game, and the next answer after mockRestore is enough to have the 5
  // stored.
  climb(5);
  expect(shown()).toContain("L’appareil n’a pas pu l’enregistrer");
  refusal.mockRestore();
  answer(false);
  expect([height(), stored()]).toEqual([5, { ce2: 5 }]);
  expect(shown()).toContain("Ton palier est protégé");
  press("Continuer");
  // One floor up and one down: 5, 6, then 5 again.
  answer();
  answer(false);
  expect([height(), all(".subtitle")[0]!.innerText]).toEqual([5, expect.stringContaining("5/10")]);

  menuTourDeCalcul("ce2", "initiation");
  expect([height(), shown().includes("sauvegardé sur cet appareil")]).toEqual([5, true]);
  // This game began on floor 5, so five answers reach the target of 10 and the history counts 5
  // questions, not 10.
  climb(5);
  expect(loadData().historique).toMatchObject([
    { operation: "tour_calcul", total: 5, correctes: 5, style: "calme", completed: true },
  ]);
  expect(stored()).toEqual({ ce2: 0 });
  expect(towerBadges()).toEqual([]);
});

test("a restart begins on the ground even if the reset cannot be saved", () => {
  const data = loadData();
  data.stats.towerPracticeCheckpointByLevel = { ce1: 5 };
  saveData(data);
  menuTourDeCalcul();
  press("CE1");
  // Refused only once the menu is on the screen, so the stored 5 survives the restart and must be
  // ignored by it.
  refuseToSave();
  press("Recommencer l’initiation");
  expect(height()).toBe(0);
});

test("practice does not change the tower, and a route is offered once at each of its floors", () => {
  menuTourDeCalcul("cm1", "aventure");
  climb(5);
  press("Prendre de l’élan");
  expect(shown()).toContain("Encore 3 réponses");
  // The chosen route takes three floors for a mistake: 5 − 3 = 2. The retries that follow are
  // practice and leave the 2 alone.
  answer(false);
  expect(height()).toBe(2);
  press("Réessayer");
  answer(false);
  press("Réessayer");
  answer();
  expect([height(), shown().includes("Bien compris")]).toEqual([2, true]);
  press("Continuer");
  expect(shown()).toContain("Encore 2 réponses");
  // The route still gives two floors for each right answer: 2, 4, 6. Floor 5 is passed a second
  // time without a new offer.
  climb(2);
  // Above the floor of the first choice and below the second one.
  expect([height(), all("[data-route]").length]).toEqual([6, 0]);
  // The route is used up, so each answer adds one floor again, from 6 to 10.
  climb(4);
  expect([height(), all("[data-route]").length]).toEqual([10, 2]);
});

test("a challenge without a mistake is ranked once, even if saving needs two attempts", () => {
  const submitSoloScore = vi.fn();
  offer({ submitSoloScore });
  menuTourDeCalcul("ce2", "defi");
  climb(19);
  const refusal = refuseToSave();
  answer();
  expect(submitSoloScore).not.toHaveBeenCalled();
  refusal.mockRestore();
  all("[data-learning-retry-save]")[0]!.click();
  // The first argument of the call is left out of the comparison.
  expect(submitSoloScore.mock.calls.map(([, ...sent]) => sent)).toEqual([[40, "ce2"]]);
  expect(loadData().historique).toMatchObject([
    { total: 20, score: 200, metadata: { parcours: "defi", practice: false } },
  ]);
  expect(towerBadges()).toEqual([
    "tour_ce2",
    "tour_premier",
    "tour_sans_faute",
    "tour_sans_faute_ce2",
    "tour_victoire",
  ]);
});
