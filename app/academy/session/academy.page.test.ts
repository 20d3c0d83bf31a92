/*
 * Plays series of the academy through their visible buttons and compares the text on the screen
 * with what is stored. Each test begins with `enter`, which stores a room and opens it; `press`,
 * `answer` and `solve` then carry the series on. Another window is imitated by writing to the same
 * storage behind the open session's back. Storage and the open game are shared by the tests, so
 * both are cleared after each one.
 */
import { afterEach, expect, test, vi } from "vitest";
import { page } from "../../core/page.ts";
import { loadData } from "../../core/record/storage.ts";
import { cleanupSpecialModes } from "../../game/play/clean-up.ts";
import { apply } from "../../rules/academy/room/room-actions.ts";
import type { AcademyRoom } from "../../rules/academy/room/room-record.ts";
import { answer, elsewhere, enter, press, shown, solve, stored } from "./academy.fixture.ts";
import { hasAcademyRun } from "./waiting-run.ts";

/**
 * Reading still works while this is active. The returned spy lets a test end the failure with
 * `mockRestore` and go on in the same session.
 */
const fillStorage = () =>
  vi.spyOn(Storage.prototype, "setItem").mockImplementation(() => {
    throw new DOMException("full", "QuotaExceededError");
  });
/**
 * Goes through the real rules, so the revision rises from 0 to 1. That number is what tells this
 * change from mere activity.
 */
const specialise = (room: AcademyRoom) =>
  apply(room, { type: "specialty", target: "geometry" }, { receiptId: "elsewhere" }).state;

async function startMission(): Promise<void> {
  await press("Plus");
  await press("Missions");
  await press("Commencer la mission");
}

afterEach(() => {
  vi.restoreAllMocks();
  cleanupSpecialModes();
  localStorage.clear();
});

test("a series survives a closed page and counts once after a failed save", async () => {
  enter();
  await startMission();
  // One too high: the first exercise stays open, so `solve(2)` answers it again and then the
  // second one.
  await answer(1);
  expect(shown()).toContain("Réessaie pour valider cette étape.");
  await solve(2);
  cleanupSpecialModes();
  expect(hasAcademyRun(loadData())).toBe(true);

  page.menuAcademieSavoirs!();
  expect(shown()).toContain("2/3 exercices validés.");
  await press("Reprendre");
  // The second exercise was already solved before the page closed, so the reopened series needs
  // this step to reach the third.
  await press("Exercice suivant");
  await answer();
  const full = fillStorage();
  await press("Terminer la mission");
  expect(shown()).toContain("vos ressources et vos XP sont conservés");
  // The run is still open with its old id, so the second press repeats the same result.
  full.mockRestore();
  expect(stored().academyRoom).toMatchObject({ revision: 0, resources: { knowledge: 10 } });
  await press("Terminer la mission");
  expect(shown()).toContain("2/3 du premier coup");
  expect(stored()).toMatchObject({
    academyRoom: { revision: 1, resources: { knowledge: 16, wood: 9 }, totals: { missions: 1, perfect: 0 } },
    academyRun: null,
  });
  // Two of three at the first try give 30 + 5 × 2 = 40 points. The one error makes the series
  // assisted.
  const { historique } = loadData();
  expect(historique.filter(({ operation }) => operation === "academie_savoirs")).toMatchObject([
    { total: 3, correctes: 2, score: 40, metadata: { actionType: "mission", targetId: "study", assisted: true } },
  ]);
});

test("a change in another window replaces the open series, while its mere activity does not", async () => {
  enter();
  await startMission();
  // Moves the time by 15 seconds but leaves the revision at 0, so the open series goes on.
  elsewhere((room) => ({ ...room, updatedAt: room.updatedAt + 15_000 }));
  await answer();
  await press("Exercice suivant");
  elsewhere(specialise);
  await answer();
  expect(shown()).toContain("Votre salle a été mise à jour dans une autre fenêtre");
  expect(stored()).toMatchObject({ academyRoom: { revision: 1, specialty: "geometry" } });
  expect(hasAcademyRun(loadData())).toBe(false);
});

test("a finished series does not count when another window has just changed the room", async () => {
  enter();
  await startMission();
  await solve(3);
  // Registered after the third answer, so the foreign change meets a series that is already
  // solved.
  addEventListener("tfx:settings-changed", () => elsewhere(specialise), { once: true });
  await press("Terminer la mission");
  expect(shown()).toContain("Votre salle a été mise à jour dans une autre fenêtre");
  expect(stored().academyRoom).toMatchObject({ revision: 1, resources: { knowledge: 10 } });
  expect(loadData().historique.filter(({ operation }) => operation === "academie_savoirs")).toEqual([]);
});

test("a hint can be used once for each exercise and prevents the bonus of a perfect series", async () => {
  // Level 2 of the board goes with the two hints that the button offers below.
  enter({
    upgrades: { desks: 0, board: 2, library: 0, decor: 0 },
    totals: { missions: 0, upgraded: 2, mathCorrect: 0, perfect: 0 },
  });
  await startMission();
  await press("Un coup de pouce (2 restants)");
  expect(document.querySelector(".exercise-help button:disabled")!.textContent).toContain("(1 restant)");
  await solve(3);
  await press("Terminer la mission");
  expect(stored().academyRoom).toMatchObject({ resources: { knowledge: 16 }, totals: { mathCorrect: 3, perfect: 0 } });
});
