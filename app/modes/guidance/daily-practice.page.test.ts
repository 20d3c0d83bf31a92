/*
 * Plays the two-step daily practice through its real screens and checks both what the player sees
 * and what is stored. Each test begins with an empty page and a fresh record in localStorage, then
 * starts a step and answers its five questions. The saved profile links the steps: starting one
 * writes a pending run, and finishing it turns that run into a receipt. The later tests break this
 * link on purpose, with a new day, another player or a storage that refuses to write.
 */
import { beforeEach, expect, test, vi } from "vitest";
import { page } from "../../core/page.ts";
import "../../core/screen/page-listeners.ts";
import { RECORDS } from "../../../tests/records.ts";
import { state } from "../../core/game-state.ts";
import { loadData, saveData, viewData } from "../../core/record/storage.ts";
import "../../game/area.ts";
import "../../texts/area.ts";
import { answer, press, shown } from "./classic-player.fixture.ts";
import { startDailyPracticeStep } from "./daily-practice.ts";
import { renderDailyPracticeHomeCard } from "./home-card.ts";

/**
 * Reads the profile field straight from storage, without going through storedPlan, so the
 * assertions see exactly what was written.
 */
const plan = () => loadData().profile.dailyPractice as { completed: unknown[]; pending: { runId: string } | null };
const lastGame = () => loadData().historique.at(-1)!;

// The record is written before any screen is opened, so no plan, pending run or game is carried
// over from the test before.
beforeEach(() => {
  document.body.innerHTML = '<main id="app"></main><div id="sr-announcer"></div>';
  localStorage.setItem("tallyfox_data", JSON.stringify(RECORDS.fresh(new Date())));
});

test("two short series are played by keyboard and complete the day's practice", async () => {
  page.menuDailyPractice!();
  // With no receipt yet, the next step is the one at index 0, "confidence". Asking for "focus" is
  // refused and nothing is started.
  expect(startDailyPracticeStep("focus"), "not before the first").toBe(false);
  await press(/Commencer l’étape 1/);
  expect([state.style, state.totalQuestions]).toEqual(["calme", 5]);
  // The step is the right one here. The refusal comes from the activity that is already running,
  // so a second call cannot replace the run in play.
  expect(startDailyPracticeStep("confidence"), "it is running").toBe(false);

  // Going back to the plan in the middle of a series leaves its pending run stored, which is why
  // the button now offers to restart step 1.
  page.menuDailyPractice!();
  const left = plan().pending;
  await press(/Recommencer l’étape 1/);
  // A restart writes a new runId over the old one, so the series that was left can no longer
  // complete the step.
  expect(plan().pending).not.toEqual(left);
  state._chestShown = true;
  // Five questions with no right answer. The step is completed all the same, because only the
  // number of questions counts, not the score.
  await answer(0, 5);
  // The saved game carries the run, which proves that the facts were taken while the plan was
  // still waiting for this game.
  expect(lastGame()).toMatchObject({ dailyPractice: { stepId: "confidence" }, allowChallengeProgress: false });
  expect(shown()).toContain("Première étape terminée.");

  await press(/Continuer mon parcours/);
  expect(shown()).toContain("0/5 réponses justes");
  await press(/Commencer l’étape 2/);
  state._chestShown = true;
  await answer(5, 5);
  expect(shown()).toContain("Votre parcours du jour est terminé.");
  // Receipts stand in the order of the steps, and pending is null again after the second one.
  expect(plan()).toMatchObject({ completed: [{ correctes: 0 }, { correctes: 5 }], pending: null });
  expect(renderDailyPracticeHomeCard(loadData()).markup).toContain("Voir mon bilan");
  // With two receipts the next index is 2, where the plan has no step, so neither id can match.
  expect([startDailyPracticeStep("confidence"), startDailyPracticeStep("focus")]).toEqual([false, false]);
});

test("a series that ends after midnight counts as an ordinary game", async () => {
  // Four questions are answered today and the fifth tomorrow, so the game is saved on a day that
  // is not the day of its plan.
  startDailyPracticeStep("confidence");
  state._chestShown = true;
  await answer(5, 4);
  // 86,400,000 ms is one day. As no fake timers were switched on, Vitest replaces only the date,
  // and real timeouts go on running.
  vi.setSystemTime(Date.now() + 86_400_000);
  await answer(1, 1);
  vi.useRealTimers();
  // The game itself is kept with its five questions. It only loses its link to the plan, so no
  // receipt is written.
  expect(lastGame()).toMatchObject({ dailyPractice: { expired: true }, total: 5 });
  expect(plan().completed).toEqual([]);
  expect(shown()).not.toContain("étape terminée");
});

test("nothing is saved for another player who uses the device", async () => {
  const home = vi.fn();
  // Replaces the home screen on the shared page object, so that the notice passed to it can be
  // read.
  page.menuPrincipal = home;
  startDailyPracticeStep("confidence");
  await answer(4, 4);
  const data = loadData();
  // Changes the owner of the stored data after four of the five answers, as if somebody else had
  // taken over the device.
  Object.assign(data.profile, { playerId: "player_somebodyelse" });
  saveData(data);
  await answer(1, 1);
  // The outer array must match in length as well, so this also checks that the home screen was
  // opened exactly once.
  expect(home.mock.calls).toMatchObject([[{ notice: expect.stringContaining("Le profil a changé.") }]]);
  // Unlike the series that ends after midnight, this game is not even kept as an ordinary one,
  // since it would land in the other player's history.
  expect(viewData().historique).toEqual([]);
});

test("without storage no step can start, and each attempt shows a message", () => {
  // Stores the plan while writing still works. The first half of the test depends on it: the plan
  // exists, and only the pending run cannot be saved.
  page.menuDailyPractice!();
  // The method is replaced on the prototype because localStorage inherits it from there.
  const refuse = vi.spyOn(Storage.prototype, "setItem").mockImplementation(() => {
    throw new DOMException("full", "QuotaExceededError");
  });
  expect(startDailyPracticeStep("confidence")).toBe(false);
  expect(shown()).toContain("La sauvegarde est indisponible");
  // The plan is already stored, so the button stays next to the error and the player can try
  // again.
  expect(shown()).toContain("Commencer l’étape");

  // Clearing does not go through setItem, so it works while writing is refused. Now the plan
  // itself is missing and cannot be stored either.
  localStorage.clear();
  expect(page.menuDailyPractice!()).toBe(false);
  expect(shown()).toContain("La sauvegarde est indisponible");
  // Without a stored plan there is no button to press, in contrast to the case above.
  expect(shown()).not.toContain("Commencer l’étape");
  expect(startDailyPracticeStep("confidence")).toBe(false);
  refuse.mockRestore();
});
