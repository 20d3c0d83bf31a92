/*
 * Tests the weekly school contest in a page, with the calls of RoomClient replaced by spies.
 * Starting an attempt writes the chosen game into the shared `state`, so the tests read the theme,
 * level and question from there, or overwrite them to force a result. Scores are sent by calling
 * `send()` on the running activity instead of playing ten questions. The screen itself is opened
 * through `page`, which has it because importing school-war.ts offers it there.
 */
import { beforeEach, expect, test, vi } from "vitest";
import { runningActivity } from "../../core/activity.ts";
import { state } from "../../core/game-state.ts";
import { page } from "../../core/page.ts";
import { loadData } from "../../core/record/storage.ts";
import { saveProfile, saveSettings } from "../../core/record/writers.ts";
import "../../game/play/round.ts";
import "../../modes/session/mode-badges.ts";
import type { SchoolWarOverview, SchoolWarResult } from "../../rules/replies/competition-replies.ts";
import { requestError } from "../client/request-error.ts";
import { RoomClient } from "../client/room-client.ts";
import "./school-war.ts";
import { startAttempt } from "./school-war-attempt.ts";
import { submitSoloScore } from "./solo-score.ts";

// The storage is cleared before anything is saved, because a clear afterwards would remove the
// consent settings and the profile again. Badges won in one test must not reach the next.
beforeEach(() => {
  localStorage.clear();
  document.body.innerHTML = '<main id="app"></main>';
  saveSettings({ rgpdConsent: true, offlineMode: false, onlineAgeConfirmed: true });
  saveProfile({ playerId: "player_lea000000000", accountToken: "t".repeat(48), school: "École des Tilleuls" });
});

/**
 * The cast hides that most fields are missing. That is enough to start an attempt, but a test that
 * draws the whole screen has to add the lists, as the last test does.
 */
const war = (id: string) => ({ today: { day: 0, id, label: "", icon: "" }, questions: 10 }) as SchoolWarOverview;
const badges = () => loadData().badges.map(({ id }) => id);

// Columns: theme, operation, style. The standing passed is null, and the overlay still has to
// announce the first of three attempts.
test.each([
  ["contre_montre", "melange", "contre_montre"],
  ["enchaine", "cascade", "normal"],
  ["probleme", "melange", "normal"],
])("the theme %s is played as %s, %s", (theme, operation, style) => {
  startAttempt(war(theme), null, () => {});
  expect(state).toMatchObject({ operation, style, niveau: "cm1", totalQuestions: 10 });
  expect(document.getElementById("schoolWarOverlay")!.textContent).toContain("1/3");
});

// The same start without a saved level gives "cm1" above. Here the saved level both sets `niveau`
// and replaces the fraction theme by "melange".
test("a pupil of CE1 gets no fractions", () => {
  saveSettings({ defaultLevel: "ce1" });
  startAttempt(war("fraction"), null, () => {});
  expect(state).toMatchObject({ operation: "melange", niveau: "ce1" });
});

test("a wrong answer shows the method", () => {
  startAttempt(war("multiplication"), null, () => {});
  // Replaces the question that was drawn, so that 54 is certainly wrong: 7 × 8 is 56.
  Object.assign(state, { questionTexte: "7 × 8", reponseCorrecte: 56 });
  const field = document.querySelector<HTMLInputElement>("#answerInput")!;
  field.value = "54";
  field.dispatchEvent(new KeyboardEvent("keydown", { key: "Enter", bubbles: true }));
  expect(document.querySelector("#app .method")).not.toBeNull();
});

test("a perfect attempt earns its badges once, and not for another player who uses the device by then", async () => {
  const submit = vi.spyOn(RoomClient, "submitSchoolWarScore");
  // Fills in ten correct results, as many as `questions` in the overview, and returns the promise
  // of `send()` so that a caller can act before the reply arrives.
  const play = (player: string) => {
    saveProfile({ playerId: player });
    startAttempt(war("melange"), null, () => {});
    state.resultats = Array.from({ length: 10 }, () => ({ correct: true }) as (typeof state.resultats)[number]);
    return runningActivity()!.game!.attempt!.send();
  };
  let answer = (_: SchoolWarResult & { ok: true }) => {};
  const reply = { ok: true, bestScore: 9 } as SchoolWarResult & { ok: true };
  // The first reply stays open until `answer` is called. That leaves time to change the player
  // between sending and receiving.
  submit.mockReturnValueOnce(
    new Promise((resolve) => {
      answer = resolve;
    }),
  );
  const late = play("player_lea000000000");
  saveProfile({ playerId: "player_tom000000000" });
  answer(reply);
  await late;
  expect(badges()).toEqual([]);

  submit.mockResolvedValue(reply);
  // The same perfect result twice: the second must not add the two badges again.
  await play("player_tom000000000");
  await play("player_tom000000000");
  expect(badges()).toEqual(["school_war_premier", "school_war_sans_faute"]);

  // A refusal by the server must come back as a value with its code, not as a rejected promise.
  submit.mockRejectedValue(requestError("max_attempts", { status: 400 }));
  expect(await play("player_tom000000000")).toEqual({ ok: false, error: "max_attempts" });
});

test("the solo score is sent after the score for the school", async () => {
  const sent: string[] = [];
  let answer = () => {};
  vi.spyOn(RoomClient, "submitSchoolWarScore").mockImplementation(() => {
    sent.push("school");
    return new Promise((resolve) => {
      answer = () => resolve({ ok: true } as SchoolWarResult & { ok: true });
    });
  });
  vi.spyOn(RoomClient, "submitSoloScore").mockImplementation(async () => {
    sent.push("solo");
    return { ok: true, soloScore: 5, totalScore: 5 };
  });
  startAttempt(war("melange"), null, () => {});
  void runningActivity()!.game!.attempt!.send();
  const solo = submitSoloScore(loadData().profile, 5, "cm1");
  // Lets all pending promise callbacks run first. Without this pause the next check would also
  // pass if the solo score were sent a moment too early.
  await new Promise((resolve) => setTimeout(resolve));
  expect(sent).toEqual(["school"]);
  answer();
  await solo;
  expect(sent).toEqual(["school", "solo"]);
});

test("won weeks earn badges only for pupils who have played for the school", async () => {
  const school = { school: "École des Tilleuls", category: "primaire" };
  vi.spyOn(RoomClient, "fetchSchoolWar").mockResolvedValue({
    ...{ ...war("melange"), categories: [], themes: {}, schools: [], week: "2026-W14", history: [] },
  } as never);
  const standing = {
    ...{ registered: true, school, rank: 1, totalInCategory: 1, myTopPlayers: [] },
    ...{ victories: 0, ownVictories: 0, wasBest: false },
  };
  const ask = vi.spyOn(RoomClient, "fetchMySchoolWar");
  const three = ["school_war_1_victoire", "school_war_3_victoires"];
  // The badges stay in the storage from row to row, so each expected list contains the previous
  // one. Nine victories count for nothing without a contribution, but with 40 points they reach
  // the badge for five and not the one for ten.
  for (const [told, expected] of [
    [{ contribution: 0, victories: 9 }, []],
    // On Monday, before anybody has played.
    [{ registered: false, reason: "not_enough_players", contribution: 0, ownVictories: 1 }, three.slice(0, 1)],
    [{ contribution: 40, victories: 3 }, three],
    [{ contribution: 40, victories: 9 }, [...three, "school_war_5_victoires"]],
    [{ contribution: 0, wasBest: true }, [...three, "school_war_5_victoires", "school_war_meilleur"]],
  ] as const) {
    // `told` is spread after `standing`, so each row changes just the fields it names.
    ask.mockResolvedValue({ ...standing, ...told, dailyAttempts: 1, maxAttempts: 3 } as never);
    await page.menuGuerreDesEcoles!();
    expect(badges()).toEqual(expected);
  }
  expect(document.getElementById("app")!.textContent).toContain("Meilleur de l'école");
});
