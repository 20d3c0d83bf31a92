/*
 * Plays whole rounds of the three short games in a real page and checks the visible text and the
 * saved history. Each test opens a game through its menu function, lets a player from the fixture
 * solve it by mouse, and moves on with the buttons. The page and the stored data are shared state,
 * so they are set up before each test and cleared after it. Some imports only serve their side
 * effects.
 */
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { page } from "../../core/page.ts";
import "../../core/screen/page-listeners.ts";
import { loadData, saveData } from "../../core/record/storage.ts";
import "../../game/area.ts";
import { cleanupSpecialModes } from "../../game/play/clean-up.ts";
import "../../texts/area.ts";
import { menuDetectiveCalcul } from "./detective.ts";
import { menuMemoCalculs } from "./memory-pairs.ts";
import { menuNombreCible } from "./number-target.ts";
import { findPairs, mouse, reachTarget, solveCase } from "./players.fixture.ts";

/**
 * Line breaks and no-break spaces become plain spaces, so the expected sentences can be written
 * with ordinary ones.
 */
const shown = () => document.getElementById("app")!.innerText.replace(/\s+/g, " ");
/**
 * Only these six fields are kept, so toEqual can compare whole entries whatever else they store.
 */
const history = () =>
  loadData().historique.map(({ operation, niveau, style, total, correctes, score }) => ({
    ...{ operation, niveau, style, total, correctes, score },
  }));
/**
 * Throws if no button contains the text, so each press also checks that the button is offered.
 */
const press = (text: string) => mouse.press("button", text);

beforeEach(() => {
  document.body.innerHTML = '<main id="app"></main><div id="sr-announcer"></div>';
  saveData(loadData());
});
// If the storage test stops before its mockRestore, setItem would go on throwing in later tests
// without restoreAllMocks.
afterEach(() => {
  cleanupSpecialModes();
  vi.restoreAllMocks();
  localStorage.clear();
});

// Every target reached without help earns 10 points, hence 50 for five.
test.each(["ce1", "cm2", "3eme"])("five targets at %s can be reached with the shown numbers", async (niveau) => {
  menuNombreCible(niveau);
  for (let i = 1; i <= 5; i++) {
    expect(shown()).toContain(`Énigme ${i} / 5`);
    await reachTarget(mouse);
    expect(shown()).toContain("Cible atteinte !");
    await press(i < 5 ? "Énigme suivante" : "Voir les résultats");
  }
  expect(shown()).toContain("5 / 5 cibles atteintes");
  expect(shown()).toContain("Score : 50 · 5 réponses sans aide ni erreur.");
  expect(history()).toEqual([{ operation: "nombre_cible", niveau, style: "calme", total: 5, correctes: 5, score: 50 }]);
});

// Puzzle 1 is reached after a hint, and puzzles 2 to 5 only show their solution. The results
// therefore count one target, while correctes and score stay 0.
test("a target reached with help counts but earns no points", async () => {
  menuNombreCible("cm1");
  await press("Un indice");
  await reachTarget(mouse);
  expect(shown()).toContain("Vous avez progressé avec de l’aide");
  await press("Énigme suivante");
  await press("Comprendre une solution");
  for (let i = 3; i <= 5; i++) {
    await press("Énigme suivante");
    await press("Comprendre une solution");
  }
  await press("Voir les résultats");
  expect(shown()).toContain("1 / 5 cibles atteintes");
  expect(history()).toMatchObject([{ correctes: 0, score: 0 }]);
});

test("if the storage was full at the end, one later press saves exactly one entry", async () => {
  menuNombreCible("ce1");
  for (let i = 1; i <= 4; i++) {
    await reachTarget(mouse);
    await press("Énigme suivante");
  }
  await reachTarget(mouse);
  // The spy is set after the last target, because the press on the results is what saves. It sits
  // on Storage.prototype, where localStorage gets its setItem from.
  const full = vi.spyOn(Storage.prototype, "setItem").mockImplementation(() => {
    throw new DOMException("full", "QuotaExceededError");
  });
  await press("Voir les résultats");
  expect(shown()).toContain("son enregistrement sur cet appareil a échoué");
  // The first retry meets the storage while it is still full and must offer another one.
  await press("Réessayer l’enregistrement");
  expect(shown()).toContain("son enregistrement sur cet appareil a échoué");
  full.mockRestore();
  await press("Réessayer l’enregistrement");
  expect(shown()).toContain("XP");
  expect(shown()).not.toContain("Réessayer l’enregistrement");
  // Two failed attempts and a successful one leave a single entry.
  expect(history()).toHaveLength(1);
});

test("a pair found at once earns ten points, after a failed attempt five", async () => {
  menuMemoCalculs("5eme", false, 8);
  await findPairs(mouse);
  const [game] = history();
  expect(shown()).toContain("8 paires retrouvées");
  expect(game).toMatchObject({ operation: "memo_calculs", style: "calme", correctes: 8 });
  // Each failed attempt involves one or two pairs.
  const failed = game!.total - 8;
  // A failed attempt lowers at most two pairs from 10 to 5 points, so it costs 10 at most. Later
  // failures may hit pairs already lowered, so only the first surely costs 5. Three failures give
  // 50 to 75 points, none gives exactly 80.
  expect(game!.score).toBeGreaterThanOrEqual(80 - 10 * failed);
  expect(game!.score).toBeLessThanOrEqual(80 - 5 * Math.min(failed, 1));

  // With true as second argument all 8 cards of the 4 pairs lie open from the start.
  menuMemoCalculs("ce1", true, 4);
  expect(document.querySelectorAll(".tfx-play-memory-card.is-visible")).toHaveLength(8);
});

test("five solved cases, then one with a wrong choice", async () => {
  menuDetectiveCalcul("6eme");
  for (let i = 1; i <= 5; i++) {
    await solveCase(mouse);
    expect(shown()).toContain("Étape réparée :");
    await press(i < 5 ? "Enquête suivante" : "Voir les résultats");
  }
  expect(history()).toMatchObject([{ operation: "detective_calcul", total: 5, correctes: 5, score: 50 }]);

  await press("Rejouer");
  await press("Comprendre la solution");
  await press("Enquête suivante");
  for (let i = 2; i <= 5; i++) {
    // Choosing all three steps in turn includes a wrong choice, after which the case no longer
    // counts as solved. The check button is pressed only while shown, since press would throw
    // otherwise.
    for (const step of [0, 1, 2]) {
      document.querySelector<HTMLElement>(`[data-detective-step="${step}"]`)!.click();
      if (shown().includes("Vérifier l’étape")) await press("Vérifier l’étape");
    }
    await press("Comprendre la solution");
    await press(i < 5 ? "Enquête suivante" : "Voir les résultats");
  }
  expect(shown()).toContain("0 / 5 enquêtes résolues");
  // The replay adds its own entry, even with no case solved.
  expect(history()).toHaveLength(2);
});

test("no game starts when the last one has used up the day's limit", () => {
  // Only the first question about access is answered with yes, so a start that relied on that
  // answer alone would fail here.
  const allowed = vi.fn().mockReturnValueOnce(true).mockReturnValue(false);
  page.verifierAccesJeuParental = allowed;
  expect(menuNombreCible("cm1")).toBe(false);
  expect(document.querySelector(".tfx-play-game")).toBeNull();
  // The page object is shared between tests and afterEach does not reset it, so the refusal would
  // otherwise block later games.
  delete page.verifierAccesJeuParental;
});
