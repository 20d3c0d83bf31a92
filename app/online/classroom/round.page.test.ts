/*
 * Takes one pupil through a lesson on fake timers: a round that starts at once, its closing, the
 * waiting room, the countdown to the next round and the pupil's leaving. A spy on
 * `RoomClient.sendRoomPresence` answers with the current value of `room`, so assigning that
 * variable is how the class moves on. The screens are recognised by their elements.
 */
import { expect, onTestFinished, test, vi } from "vitest";
import { runningActivity } from "../../core/activity.ts";
import { loadData } from "../../core/record/storage.ts";
import { saveProfile, saveSettings } from "../../core/record/writers.ts";
import type { RoomView, RoundSummary } from "../../rules/replies/room-replies.ts";
import { RoomClient } from "../client/room-client.ts";
import { leaveEndedLesson } from "./lesson-over.ts";
import { joinRound } from "./round.ts";
import "./waiting-room.ts";

const asked = { title: "Tables", operation: "multiplication", style: "calme", targetScore: 60, active: true };

/**
 * Holds only part of a real room, which is why the cast is needed. Each id in `closed` becomes a
 * round that the teacher has closed.
 */
function roomOf(currentRound: RoundSummary | null, closed: readonly string[] = []): RoomView {
  const now = new Date().toISOString();
  return {
    ...{ roomCode: "AB23CD45", className: "CM1 A", teams: ["CM1 A"], presence: [], createdAt: now, updatedAt: now },
    ...{ leaderboard: { players: [], teams: [] }, latestRoundDetails: null, teacherChallenge: asked, currentRound },
    tournament: { rounds: closed.map((id) => ({ id, isClosed: true, startsAt: now, teams: [] })), cumulativeTeams: [] },
  } as unknown as RoomView;
}

/**
 * The start counts from the clock at the time of the call, so the fake timers must be on before.
 * With 0, `joinRound` skips the countdown.
 */
const roundOf = (id: string, inMs: number) =>
  ({
    ...{ id, title: `Manche ${id}`, level: "cm1", operation: "addition", style: "calme", seed: 7 },
    startsAt: new Date(Date.now() + inMs).toISOString(),
  }) as RoundSummary;

test("a pupil whose round is closed joins the next one, and the class does not wait for a pupil who leaves", async () => {
  vi.useFakeTimers();
  onTestFinished(() => void vi.useRealTimers());
  document.body.innerHTML = '<main id="app"></main>';
  saveSettings({ rgpdConsent: true, offlineMode: false });
  saveProfile({ studentName: "Léa", roomCode: "AB23CD45", hostUrl: "http://192.168.1.5:31845" });
  const first = roundOf("1", 0);
  let room = roomOf(first);
  const report = vi.spyOn(RoomClient, "sendRoomPresence").mockImplementation(async () => room);
  const shows = (selector: string) => expect(document.querySelector(selector)).not.toBeNull();

  joinRound(room, first);
  shows("#answerInput");
  // Six seconds are longer than `SIGN_OF_LIFE_MS`, so at least one report gets its answer, and a
  // round still running must not be interrupted.
  await vi.advanceTimersByTimeAsync(6000);
  shows("#answerInput");
  // The pupil has answered nothing, so `endEarly` shows the waiting room instead of results.
  room = roomOf(null, ["1"]);
  await vi.advanceTimersByTimeAsync(6000);
  shows("#classWaiting");
  // The start is 5 s away: after 3.5 s the countdown still runs, and after 5 more the game has
  // begun.
  room = roomOf(roundOf("2", 5000), ["1"]);
  await vi.advanceTimersByTimeAsync(3500);
  shows("#classCountdown");
  await vi.advanceTimersByTimeAsync(5000);
  shows("#answerInput");

  // Leaving reports "idle", the second argument of the last call, so that the class does not wait.
  runningActivity()!.leave();
  expect(report.mock.lastCall?.[1]).toBe("idle");
  // The class challenge counts in every game until the lesson is over.
  expect(loadData().profile.teacherChallenge).toMatchObject(asked);
  leaveEndedLesson();
  expect(loadData().profile.teacherChallenge.active).toBe(false);
});
