/*
 * Plays the fusion puzzle in a page built for the test, partly through its move functions and
 * partly by clicking the drawn buttons. The first tests start from a session with overridden
 * fields and compare the session after one or more moves. The later ones start an expedition
 * through the menu function, follow the hints, and check the displayed text and the stored run.
 * Storage links the steps of these tests: a run saved between guardians is read back, changed as
 * another window would, or expected to be gone. Page, mocks and storage are reset around each
 * test, so the order of the tests does not matter.
 */
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { page } from "../../../core/page.ts";
import "../../../core/screen/page-listeners.ts";
import { loadData, saveData } from "../../../core/record/storage.ts";
import "../../../game/area.ts";
import { cleanupSpecialModes } from "../../../game/play/clean-up.ts";
import type { FusionSession } from "../../../rules/puzzles/fusion-rules.ts";
import { createFusionSession } from "../../../rules/puzzles/fusion-start.ts";
import { menuFusionGlimmerkins, resumeFusionGame } from "./fusion.ts";
import { getFusionSavedRun } from "./fusion-run.ts";
import { type FusionExpedition, startFusionSession } from "./fusion-session.ts";
import { confirmFusionMove, selectFusionTile, useFusionPower, validateFusionAnswer } from "./fusion-turns.ts";

/**
 * Runs of white space become one space, so that text spread over several elements or lines can be
 * compared with a plain sentence.
 */
const shown = () => document.getElementById("app")!.innerText.replace(/\s+/g, " ");
const all = (selector: string) => [...document.querySelectorAll<HTMLElement>(selector)];
/**
 * Clicks the first button that contains the text. Without such a button the call throws, so a
 * missing button fails the test by itself.
 */
const press = (text: string) =>
  all("button")
    .find((found) => found.innerText.includes(text))!
    .click();
/**
 * A timer callback runs after the promise callbacks that are already waiting, so these can finish
 * before the page is torn down.
 */
const settle = () => new Promise((done) => setTimeout(done));

beforeEach(() => {
  document.body.innerHTML = '<main id="app"></main><div id="sr-announcer"></div>';
  const data = loadData();
  data.profile.activityTutorials = { fusion: 1 };
  saveData(data);
});
afterEach(() => {
  // Stops the activity while its page still exists and before the storage is emptied, so that
  // whatever the stop may write does not reach the next test.
  cleanupSpecialModes();
  vi.restoreAllMocks();
  // This is a plain assignment made by one test, which restoring the mocks would leave in place.
  delete page.verifierAccesJeuParental;
  localStorage.clear();
});

/** An expedition with 2 and 3 on its first tiles and an otherwise empty board. */
function expedition(change: Partial<FusionSession>, difficulty = "decouverte", mode = "strategie"): FusionExpedition {
  const session: FusionExpedition = createFusionSession("cm1", difficulty, "starter", mode);
  // The change comes last and therefore wins over the defaults: a test can pass its own board or a
  // target other than 5. All of this happens before the session is started.
  Object.assign(
    session,
    { board: [2, 3, ...Array(14).fill(null)], preparedTiles: Array(16).fill(false), target: 5 },
    change,
  );
  startFusionSession(session);
  return session;
}

/**
 * Fuses the first two tiles in that order. With an answer the result is typed as in training mode;
 * without one the move is confirmed as in strategy mode. No operation is chosen here, and the
 * target of 5 fits 2 + 3.
 */
function fuse(session: FusionExpedition, answer = ""): void {
  selectFusionTile(session, 0);
  selectFusionTile(session, 1);
  if (answer) validateFusionAnswer(session, answer);
  else confirmFusionMove(session);
}

test("hits in a row earn more and more points, and only a wrong answer ends the row", () => {
  const session = expedition({ phase: 2 }, "decouverte", "entrainement");
  // Two hits earn 20 and 25. The prepared tile earns 5 and leaves the row intact, so the next hits
  // earn 30, 35, 40 and again 40, the ceiling. The wrong 7 earns nothing, and the last hit starts
  // again at 20. The best row is therefore 2 + 4 = 6 hits, and all nine answers have cost a move:
  // 24 - 9 = 15.
  const earned = ["5", "5", "prepare", "5", "5", "5", "5", "7", "5"].map((answer) => {
    const before = session.score;
    // With a target of 9 the correct result 5 is not a hit, so it stays on the board as a prepared
    // tile.
    const target = answer === "prepare" ? 9 : 5;
    // The board is refilled for each answer. Setting phaseHits back to 0 keeps a third hit from
    // beating the guardian, which would end the expedition in this last phase.
    Object.assign(session, { board: [2, 3, 4, ...Array(13).fill(null)], target, targetAssisted: false, phaseHits: 0 });
    fuse(session, answer === "prepare" ? "5" : answer);
    return session.score - before;
  });
  expect(earned).toEqual([20, 25, 5, 30, 35, 40, 40, 0, 20]);
  expect(session).toMatchObject({ bestStreak: 6, errors: 1, lives: 4, movesLeft: 15 });
});

// Phases count from 0, so phase 2 is the last guardian, and phaseHits 2 means that one more hit
// beats it. Victory goes before running out of moves, but an earlier guardian beaten with the last
// move still ends the run. A refused attack leaves answeredCount at 0.
test.each<[string, Partial<FusionSession>, Partial<FusionExpedition>]>([
  ["the last guardian, beaten with the last move", { phase: 2, phaseHits: 2, movesLeft: 1 }, { endReason: "victoire" }],
  [
    "an earlier guardian, beaten with the last move",
    { phaseHits: 2, movesLeft: 1 },
    { endReason: "coups", phaseChoice: false },
  ],
  ["the second guardian without a prepared tile", { phase: 1 }, { answeredCount: 0, hits: 0 }],
  ["the second with a prepared tile", { phase: 1, preparedTiles: [true, ...Array(15).fill(false)] }, { hits: 1 }],
  ["the third with the same operation", { phase: 2, lastAttackOperation: "+" }, { answeredCount: 0, hits: 0 }],
])("%s", (_, change, outcome) => {
  const session = expedition(change);
  fuse(session);
  expect(session).toMatchObject(outcome);
});

test("a full board costs a life in the challenge, and the shield only helps in strategy mode", () => {
  // The target of 1 turns 2 + 3 into a preparation, and correctes goes from 1 to 2, the point at
  // which the challenge adds a tile. In strategy mode the shield is spent and the 3 lives remain;
  // in training mode it stays up and one life is lost.
  const board = [2, 3, ...Array(14).fill(9)];
  for (const [mode, lives, shielded] of [
    ["strategie", 3, false],
    ["entrainement", 2, true],
  ] as const) {
    const session = expedition(
      { board: [...board], target: 1, correctes: 1, powers: { clear: 0, replace: 0, shield: 1 } },
      "defi",
      mode,
    );
    useFusionPower(session, "shield");
    fuse(session, mode === "strategie" ? "" : "5");
    expect(session).toMatchObject({ lives, shielded });
  }
});

/** Follows the hints until an element of the selector is on the page. */
function playTo(selector: string): void {
  // The loop has no limit and never waits, so each click must redraw the page at once.
  while (!document.querySelector(selector)) {
    if (document.querySelector(".fusion-gift")) all(".fusion-gift")[0]!.click();
    else {
      press("Une piste");
      // The hint is read from the status text, for example "2 + 3", and gives the left number, the
      // sign and the right number.
      const [, left, sign, right] = /(\d+) ([+−×÷]) (\d+)/.exec(all(".fusion-status")[0]!.innerText)!;
      const tiles = all(".fusion-tile.is-hinted");
      const value = (tile: HTMLElement) => tile.querySelector("b")!.innerText;
      // The left number is clicked first because the order counts for − and ÷. The second search
      // leaves this tile out, otherwise 4 + 4 would click the same tile twice.
      const first = tiles.find((tile) => value(tile) === left)!;
      first.click();
      tiles.find((tile) => tile !== first && value(tile) === right)!.click();
      all(".fusion-operations button")
        .find((button) => button.innerText === sign)!
        .click();
      press("Confirmer la fusion");
    }
  }
}

test("an expedition is stored between guardians, and deleted with its result", async () => {
  await menuFusionGlimmerkins("cm1");
  playTo('[data-guardian="2"]');
  const kept = getFusionSavedRun()!;
  // This hit comes after the save between the guardians, so the resumed run must show the target
  // read before it.
  playTo(".is-hit");
  cleanupSpecialModes();

  resumeFusionGame();
  expect(shown()).toContain("Gardien 2 / 3");
  expect(all(".fusion-goal b")[0]!.innerText).toBe(String(kept.target));
  playTo(".tfx-play-results");
  expect(shown()).toContain("Expédition réussie !");
  expect(loadData().profile.fusionRun).toBeUndefined();
  expect(loadData().historique).toMatchObject([
    {
      operation: "fusion_glimmerkins",
      metadata: { won: true, guardiansDefeated: 3, assisted: true, mode: "strategie" },
    },
  ]);
});

test("the next guardian only appears after a successful save", async () => {
  await menuFusionGlimmerkins("cm1");
  // Put in place after the start, so that the failure meets the save made when the guardian is
  // beaten. Both gifts stay disabled until a retry succeeds.
  const full = vi.spyOn(Storage.prototype, "setItem").mockImplementation(() => {
    throw new DOMException("full", "QuotaExceededError");
  });
  playTo(".fusion-gift");
  expect(all(".fusion-gift:disabled")).toHaveLength(2);
  press("Réessayer la sauvegarde");
  expect(all(".fusion-gift:disabled")).toHaveLength(2);
  full.mockRestore();
  press("Réessayer la sauvegarde");
  expect(shown()).not.toContain("n’a pas pu être enregistrée");
  all(".fusion-gift")[0]!.click();
  expect(shown()).toContain("Gardien 2 / 3");

  // Another window has saved a newer state.
  const data = loadData();
  // The open game still holds a lower revision. Its next save must be refused and leave the 9 in
  // the storage.
  Object.assign(data.profile.fusionRun as object, { checkpointRevision: 9 });
  saveData(data);
  playTo(".fusion-gift");
  expect(shown()).toContain("Une sauvegarde plus récente existe");
  expect(getFusionSavedRun()!.checkpointRevision).toBe(9);
});

test("a stored expedition is kept until a new one really begins", async () => {
  await menuFusionGlimmerkins("cm1");
  playTo(".fusion-gift");
  cleanupSpecialModes();
  const kept = getFusionSavedRun();

  // Not awaited yet: the promise waits for the dialog, which is already on the page and is
  // answered by the next line.
  const refused = menuFusionGlimmerkins("cm1");
  press("Annuler");
  expect(await refused).toBe(false);
  // The game before has used up the minutes of the day.
  page.verifierAccesJeuParental = vi.fn().mockReturnValueOnce(true).mockReturnValue(false);
  // The first check passes and the dialog opens. The next one, made by makeWay after the player
  // has agreed, refuses, so the stored run must still be complete.
  const late = menuFusionGlimmerkins("cm1");
  press("Commencer l’expédition");
  expect(await late).toBe(false);
  expect(getFusionSavedRun()).toEqual(kept);

  delete page.verifierAccesJeuParental;
  const begun = menuFusionGlimmerkins("cm1");
  press("Commencer l’expédition");
  expect(await begun).toBe(true);
  // The old run is deleted at the start, and the new one has nothing stored before its first
  // guardian is beaten.
  expect(getFusionSavedRun()).toBeNull();
  await settle();
});
