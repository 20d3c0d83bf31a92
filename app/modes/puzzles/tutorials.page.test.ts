/*
 * Plays the first lessons as a user would: maybeShowActivityTutorial opens one, buttons are
 * pressed by their text, and the tests read the page, the stored profile and the calls of menu.
 * That spy stands for the screen that follows a finished or skipped lesson. It is shared by all
 * tests, so its calls are cleared before each one, and the storage is emptied after each one.
 */
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { runningActivity } from "../../core/activity.ts";
import { page } from "../../core/page.ts";
import "../../core/screen/page-listeners.ts";
import { loadData, saveData } from "../../core/record/storage.ts";
import { html } from "../../core/screen/markup.ts";
import { renderScreen } from "../../core/screen/screen.ts";
import { maybeShowActivityTutorial } from "./tutorials.ts";

const shown = () => document.getElementById("app")!.innerText.replace(/\s+/g, " ");
/**
 * Compares the whole text, so "4" cannot match a longer label. The result can be undefined in
 * spite of its type, and one test relies on that.
 */
const button = (text: string) =>
  [...document.querySelectorAll<HTMLButtonElement>("#app button")].find((found) => found.innerText.trim() === text)!;
const press = (...texts: string[]) => {
  // Each button is looked up just before its click, because the click before may have redrawn the
  // page.
  for (const text of texts) button(text).click();
};
const seen = () => loadData().profile.activityTutorials;
const menu = vi.fn();

beforeEach(() => {
  menu.mockClear();
  document.body.innerHTML = '<main id="app"></main><div id="sr-announcer"></div>';
  saveData(loadData());
});
afterEach(() => {
  vi.restoreAllMocks();
  delete page.enregistrerTempsJeuParental;
  localStorage.clear();
});

test("two cells complete the sudoku lesson, and the menu does not show it again", () => {
  expect(maybeShowActivityTutorial("sudoku", menu)).toBe(true);
  press("2");
  expect(shown()).toContain("Le 2 est déjà présent dans cette ligne.");
  press("4", "Continuer", "1", "J’ai compris", "Choisir ma grille");
  expect(menu).toHaveBeenCalledOnce();
  expect(seen()).toEqual({ sudoku: 1 });
  expect(maybeShowActivityTutorial("sudoku", menu)).toBe(false);
});

test("three fusions complete the lesson, and each kind of mistake is explained", () => {
  maybeShowActivityTutorial("fusion", menu);
  // The choices last from one call to the next, so each call presses only what changes.
  const answer = (typed: string, ...tiles: string[]) => {
    press(...tiles);
    document.querySelector<HTMLInputElement>(".answer-input")!.value = typed;
    press("Vérifier ce calcul");
    return document.querySelector<HTMLElement>(".lesson-status")!.innerText.trim();
  };
  expect(answer("8", "3")).toContain("Choisissez deux tuiles différentes");
  // The 3 is still selected: 3 − 5 = −2 is refused whatever is typed.
  expect(answer("2", "5", "−")).toContain("le résultat reste positif ou nul");
  // A third tile replaces the first one.
  expect(answer("3", "2")).toContain("la cible est 8");
  expect(answer("", "3", "5", "+")).toContain("Écrivez un nombre entier");
  expect(answer("8")).toContain("3 + 5 = 8 : la cible est atteinte");
  press("Continuer");
  // The typed 8 is the mistake here; the next call gives the correct 7, which is not the 6 that is
  // wanted.
  expect(answer("8", "4", "3")).toContain("4 + 3 donne 7");
  expect(answer("7")).toContain("cherchez comment fabriquer 6 avec 2 et 4");
  // From 4 and 3, pressing 2 leaves 3 and 2, and pressing 4 then leaves 2 and 4.
  expect(answer("6", "2", "4")).toContain("les deux tuiles deviennent une tuile 6");
  press("Continuer");
  expect(answer("9", "6", "3")).toContain("c’est une attaque");
  press("J’ai compris", "Préparer mon expédition");
  expect(menu).toHaveBeenCalledOnce();
});

// Covers both ways of leaving, by the button and by another screen being drawn. Neither marks the
// lesson as seen nor calls menu; skipping does both.
test("the lesson is shown again after leaving it, but not after skipping it", () => {
  maybeShowActivityTutorial("fusion", menu);
  press("Quitter l’initiation");
  maybeShowActivityTutorial("fusion", menu);
  renderScreen({ navSection: "home", title: "Profil", content: html`<p>Nina</p>` });
  expect([runningActivity(), seen(), menu.mock.calls]).toEqual([null, undefined, []]);
  maybeShowActivityTutorial("fusion", menu);
  press("Je connais déjà");
  expect([seen(), menu.mock.calls.length]).toEqual([{ fusion: 1 }, 1]);
});

test("no step is possible while the play time cannot be saved", () => {
  // Collects the start time passed with each booking, to compare the two attempts.
  const booked: number[] = [];
  page.enregistrerTempsJeuParental = (start) => void booked.push(start);
  maybeShowActivityTutorial("sudoku", menu);
  const full = vi.spyOn(Storage.prototype, "setItem").mockImplementation(() => {
    throw new DOMException("full", "QuotaExceededError");
  });
  // The right number is pressed, yet the step stays open: the page reports the failure and offers
  // no way on. The same press works once saving is possible again.
  press("4");
  expect(shown()).toContain("La sauvegarde du temps n’a pas abouti.");
  expect(button("Continuer")).toBeUndefined();
  full.mockRestore();
  press("4", "Continuer");
  // The second attempt books the time from the same start.
  expect(booked[1]).toBeCloseTo(booked[0]!, 0);
});
