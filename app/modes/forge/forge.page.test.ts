/*
 * Plays the forge as a player does, by pressing buttons found by their French text, and then
 * compares both the screen and the stored record. The helpers take the right answers from the
 * saved run, so the tests work with whatever exercises were drawn. Another window is imitated by
 * saving a changed record behind the back of the open session, and a full device by a `setItem`
 * that throws. Storage and the open session outlive a test, so both are cleared after each one.
 */
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import "../../core/screen/page-listeners.ts";
import { page } from "../../core/page.ts";
import { loadData, saveData } from "../../core/record/storage.ts";
import "../../game/area.ts";
import { cleanupSpecialModes } from "../../game/play/clean-up.ts";
import { seat } from "../../home/pages/home.fixture.ts";
import { apply } from "../../rules/forge/actions.ts";
import type { create } from "../../rules/forge/economy.ts";
import type { ForgeRun } from "../../rules/forge/run.ts";
import "../../texts/area.ts";
import "./forge.ts";
import { hasForgeRun } from "./waiting-run.ts";

const shown = () => document.getElementById("app")!.innerText.replace(/\s+/g, " ");
const stored = () => loadData().profile as unknown as { forge: ReturnType<typeof create>; forgeRun: ForgeRun | null };

/**
 * Takes the first button whose text contains `text`. If there is none, the error shows the whole
 * screen. The timeout at the end lets the asynchronous step and its redraw finish before the test
 * goes on.
 */
async function press(text: string): Promise<void> {
  const button = [...document.querySelectorAll("button")].find(({ innerText }) => innerText.includes(text));
  if (!button) throw new Error(`${text} is not there: ${shown()}`);
  button.click();
  await new Promise((resolve) => setTimeout(resolve));
}

/**
 * With `wrongBy` other than 0 the answer is wrong by that amount. The number is typed with a
 * decimal comma, so 2.5 becomes "2,5".
 */
async function answer(wrongBy = 0): Promise<void> {
  const { index, questions } = stored().forgeRun!;
  const answer = questions[index]!.answer + wrongBy;
  document.querySelector<HTMLInputElement>("#forgeAnswer")!.value = String(answer).replace(".", ",");
  await press("Valider");
}

/**
 * Goes on only between exercises, so the last one stays solved on the screen and the caller
 * chooses the next button.
 */
async function solve(exercises: number): Promise<void> {
  for (let i = 0; i < exercises; i++) {
    if (i) await press("Exercice suivant");
    await answer();
  }
}

/**
 * Replaced on the prototype, because the methods of `localStorage` are found there. Reading still
 * works.
 */
const fillStorage = () =>
  vi.spyOn(Storage.prototype, "setItem").mockImplementation(() => {
    throw new DOMException("full", "QuotaExceededError");
  });

beforeEach(() => {
  document.body.innerHTML = '<main id="app"></main><div id="sr-announcer"></div>';
  seat();
  page.menuForge!();
});
// The mocks go first, so that the clean-up meets a working storage. Clearing comes last and also
// removes what the clean-up may have saved.
afterEach(() => {
  vi.restoreAllMocks();
  cleanupSpecialModes();
  localStorage.clear();
});

// One mistake in three exercises: 2 are right at the first try, which gives a score of 30 + 10 =
// 40. The failed save must leave revision 0 and 20 coins. The second press then brings revision 1,
// 17 coins and a single entry in the history.
test("an order continues after the page was closed, and counts once after a failed save", async () => {
  await press("Poursuivre cet objectif");
  await answer(1);
  expect(shown()).toContain("Prenons le temps :");
  await solve(2);
  await press("Exercice suivant");
  cleanupSpecialModes();
  expect(hasForgeRun(loadData())).toBe(true);

  page.menuForge!();
  expect(shown()).toContain("2/3 exercices validés.");
  await press("Reprendre mon défi");
  await answer();
  const full = fillStorage();
  await press("Terminer la commande");
  expect(shown()).toContain("ni matériaux, ni XP n’ont été modifiés");
  full.mockRestore();
  expect(stored().forge).toMatchObject({ revision: 0, resources: { coins: 20 } });
  await press("Terminer la commande");

  expect(shown()).toContain("2/3 du premier coup");
  expect(stored()).toMatchObject({ forge: { revision: 1, resources: { coins: 17 } }, forgeRun: null });
  const { historique } = loadData();
  expect(historique.filter(({ operation }) => operation === "forge_nombres")).toMatchObject([
    { total: 3, correctes: 2, score: 40, metadata: { actionType: "craft", firstTry: false, assisted: true } },
  ]);
});

test("changes of another window are not overwritten, and an idle window does no harm", async () => {
  await press("Poursuivre cet objectif");
  const data = loadData();
  // Only the time of the last change moves, as an idle window might do. The order must survive
  // this: otherwise the button for the next exercise would be missing and `press` would throw.
  (data.profile.forge as ReturnType<typeof create>).updatedAt += 15_000;
  saveData(data);
  await answer();
  await press("Exercice suivant");
  const mine = { type: "mine", target: "copper" };
  // This time the other window carries out a real action, which raises the revision. The next
  // answer has to end the order and show the 17 copper of the other window.
  data.profile.forge = apply(data.profile.forge, mine, { receiptId: "elsewhere" }).state;
  saveData(data);
  await answer();
  expect(shown()).toContain("modifié dans une autre fenêtre");
  expect(shown()).toContain("17 Cuivre");
  expect(stored().forge).toMatchObject({ revision: 1, resources: { copper: 17 } });
  expect(hasForgeRun(loadData())).toBe(false);
});

// The change comes after the button was pressed, so it must be noticed during the finishing
// itself. Only the coins differ and the revision stays 0: comparing revisions alone would not find
// it.
test("a finished order does not count when another window has just changed the forge", async () => {
  await press("Poursuivre cet objectif");
  await solve(3);
  const spend = () => {
    const data = loadData();
    (data.profile.forge as ReturnType<typeof create>).resources.coins = 5;
    saveData(data);
  };
  // `once` keeps `spend` from running again if its own save sends the same event.
  addEventListener("tfx:settings-changed", spend, { once: true });
  await press("Terminer la commande");
  expect(shown()).toContain("modifié dans une autre fenêtre");
  expect(stored().forge).toMatchObject({ revision: 0, resources: { coins: 5 } });
  expect(loadData().historique.filter(({ operation }) => operation === "forge_nombres")).toEqual([]);
});

// A failed save must leave the stored run as it was and the typed answer in its field, ready for
// another try.
test("with a full storage an answer changes nothing, and the player can still leave", async () => {
  await press("Poursuivre cet objectif");
  const before = stored().forgeRun;
  fillStorage();
  await answer();
  expect(shown()).toContain("Cette réponse n’a pas pu être enregistrée");
  expect(stored().forgeRun).toEqual(before);
  expect(document.querySelector<HTMLInputElement>(".answer-input")!.value).not.toBe("");
  // The first attempt to leave cannot save the pause, so the exercise stays open. The second one
  // closes it in spite of the full storage.
  for (const isOpen of [true, false]) {
    document.querySelector<HTMLElement>(".hero-back-btn")!.click();
    // `press` throws until the question with this button has appeared, and `waitFor` repeats it
    // until then.
    await vi.waitFor(() => press("Quitter"));
    await new Promise((resolve) => setTimeout(resolve));
    expect(document.querySelector(".answer-input") !== null).toBe(isOpen);
  }
});

// There is no field to fill in here: the right number is looked for among the buttons, written
// with a comma as they show it.
test("an expedition is answered by pressing a number in its picture", async () => {
  await press("Expéditions");
  await press("Partir en expédition");
  const { answer: right } = stored().forgeRun!.questions[0]!;
  await press(String(right).replace(".", ","));
  expect(shown()).toContain("Bien joué !");
});

// The answer in the record no longer fits its exercise. When the forge opens again, the run is
// dropped and the workshop offers the goal as if nothing had been started.
test("an exercise with a changed answer ends its order", async () => {
  await press("Poursuivre cet objectif");
  const data = loadData();
  (data.profile.forgeRun as ForgeRun).questions[0]!.answer = 1;
  saveData(data);
  cleanupSpecialModes();
  page.menuForge!();
  expect(shown()).toContain("Poursuivre cet objectif");
});
