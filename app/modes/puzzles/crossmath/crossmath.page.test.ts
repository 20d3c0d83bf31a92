/*
 * Plays cross-number grids through the real page and checks the screen, the saved history and the
 * badges. The tests start a game with `lancerChiffresCroises`, click numbers and cells directly or
 * through the fixture, and read the outcome back from storage. Fake timers and a seeded
 * `Math.random` make grids and delays repeatable, and the teardown clears the storage so that no
 * test sees the games of another.
 */
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import "../../../core/screen/page-listeners.ts";
import { loadData, saveData } from "../../../core/record/storage.ts";
import "../../../game/area.ts";
import "../../area.ts";
import { cleanupSpecialModes } from "../../../game/play/clean-up.ts";
import { lancerChiffresCroises } from "./crossmath.ts";
import { fillCrossmath, fillCrossmathWrongly } from "./crossmath-player.fixture.ts";

const all = (selector: string) => [...document.querySelectorAll<HTMLElement>(`#app ${selector}`)];
const shown = () => document.getElementById("app")!.innerText.replace(/\s+/g, " ");
const press = (selector: string) => all(selector)[0]!.click();
const games = () => loadData().historique;

beforeEach(() => {
  vi.useFakeTimers();
  let seed = 5;
  // The seed 5 first becomes 241355, which gives about 0.00011. The modulus is prime, so the seed
  // cannot reach 0, and the results stay strictly between 0 and 1.
  vi.spyOn(Math, "random").mockImplementation(() => {
    seed = (seed * 48_271) % 0x7fffffff;
    return seed / 0x7fffffff;
  });
  document.body.innerHTML = '<main id="app"></main><div id="sr-announcer"></div>';
  saveData(loadData());
});
afterEach(() => {
  cleanupSpecialModes();
  vi.useRealTimers();
  vi.restoreAllMocks();
  localStorage.clear();
});

test("a grid solved without a mistake is perfect, and saved once after a failed attempt", () => {
  lancerChiffresCroises("expert", { calculationLevel: "avance" });
  const total = all(".cm-blank").length;
  fillCrossmath(1);
  // Storage starts to refuse only when one cell is left, so the failure hits the save at the end
  // of the game.
  const refusal = vi.spyOn(Storage.prototype, "setItem").mockImplementation(() => {
    throw new DOMException("full", "QuotaExceededError");
  });
  fillCrossmath();
  // The time is 0:00 because nothing has advanced the fake clock.
  expect(shown()).toContain("Grille complétée en 0:00 avec 0 erreur");
  expect(games()).toEqual([]);
  refusal.mockRestore();
  press("[data-learning-retry-save]");
  expect(games()).toMatchObject([
    {
      ...{
        operation: "chiffres_croises",
        total,
        correctes: total,
        score: 10 * total,
        style: "normal",
        completed: true,
      },
      metadata: { difficulty: "expert", calculationLevel: "avance", zen: false, practice: false, assisted: false },
    },
  ]);
  expect(loadData().badges.map(({ id }) => id)).toContain("croises_parfait_expert");
});

test("a wrong grid costs a life and is marked for a moment, and the last life shows the solution", () => {
  lancerChiffresCroises("expert");
  const total = all(".cm-blank").length;
  fillCrossmathWrongly();
  expect(all("[data-lives-remaining]")[0]!.dataset["livesRemaining"]).toBe("1");
  const wrong = all(".cm-wrong").length;
  expect(wrong).toBeGreaterThan(0);
  vi.advanceTimersByTime(1500);
  expect(all(".cm-wrong, .cm-correct")).toEqual([]);

  // Takes one placed number out and puts the same value back, so the full grid is still wrong and
  // is checked a second time.
  const cell = all(".cm-placed")[0]!;
  const value = cell.innerText;
  cell.click();
  all(".cm-number:enabled")
    .find(({ innerText }) => innerText === value)!
    .click();
  cell.click();
  expect(shown()).toContain("Plus de vies. Les bonnes réponses étaient :");
  expect(all(".cm-correct")).toHaveLength(total);
  // Both failed checks count as attempts: with 12 cells and 2 wrong ones, `total` is 14 and
  // `correctes` is 10.
  expect(games()).toMatchObject([{ total: total + 2, correctes: total - wrong, completed: false }]);
  expect(loadData().badges.filter(({ id }) => id.startsWith("croises_"))).toEqual([]);
});

test("Zen mode has no lives and keeps the marks, and a hint makes the result an assisted one", () => {
  lancerChiffresCroises("facile", { zen: true });
  fillCrossmathWrongly();
  // Nine seconds is far beyond the 1500 ms after which the marks are gone in a game with lives.
  vi.advanceTimersByTime(9000);
  expect(all(".cm-wrong").length).toBeGreaterThan(0);
  press(".cm-help button");
  expect(shown()).toMatch(/Vérifie cette égalité : \d/);
  for (const cell of all(".cm-wrong")) cell.click();
  fillCrossmath();
  expect(shown()).toContain("Grille complétée avec 1 erreur");
  expect(games()).toMatchObject([{ style: "calme", metadata: { zen: true, practice: true, assisted: true } }]);
});

test("another player's moves do not change the grid", () => {
  lancerChiffresCroises("initiation");
  const data = loadData();
  // The running session still belongs to the former player, so the two clicks below must have no
  // effect.
  data.profile.playerId = "somebody-else";
  saveData(data);
  press(".cm-number");
  press(".cm-blank");
  expect(all(".cm-placed, [aria-pressed=true]")).toEqual([]);
});
