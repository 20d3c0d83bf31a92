/*
 * Checks how minutes of play are booked into `dailyMinutesByDate` and when the daily limit stops a
 * player. `store` replaces the whole record, `played` moves the clocks, and `minutes` reads the
 * booked result back from storage. Most tests follow the order of a real game: the access check,
 * the start of the timing and the activity, then bookings ahead and a final one. The activity and
 * the start time are shared state, so they are reset after each test.
 */
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { startActivity, stopActivity } from "../../core/activity.ts";
import { state } from "../../core/game-state.ts";
import { loadData, saveData } from "../../core/record/storage.ts";
import "../../texts/area.ts";
import {
  bookAhead,
  demarrerSuiviTempsClassiqueParental,
  enregistrerTempsJeuParental,
  enregistrerTempsPartieClassiqueParental,
} from "./book-minutes.ts";
import { verifierAccesJeuParental } from "./play-limit.ts";

const player = { playerId: "player_aaaaaaaaaaaa", accountToken: "a".repeat(48), recoveryCode: "ABCD2345" };

function store(settings: object, minutes: Record<string, unknown> = {}, historique: object[] = [], profile = player) {
  const record = { profile, settings, historique, stats: { dailyMinutesByDate: minutes } };
  localStorage.setItem("tallyfox_data", JSON.stringify(record));
}
const minutes = () => loadData().stats.dailyMinutesByDate;
let lastClock = 0;
/**
 * Moves the date and the page's clock together, and runs the timeouts that fall due on the way.
 */
const played = (count: number) => vi.advanceTimersByTime(count * 60_000);

beforeEach(() => {
  vi.useFakeTimers({ toFake: ["Date", "performance", "setTimeout"] });
  // The page's own clock never goes back, so each test starts later than the one before.
  lastClock += 100 * 3_600_000;
  // Moves the page's clock to its start for this test. The date moves too, so it is set
  // afterwards. The 100 hours between starts exceed the longest test, which plays for 50 and a
  // half.
  vi.advanceTimersByTime(lastClock);
  vi.setSystemTime(new Date("2026-03-10T16:30:00"));
  document.body.innerHTML = '<main id="app"></main>';
});
afterEach(() => {
  stopActivity();
  state._parentStartTime = null;
  vi.useRealTimers();
});

const TODAY = "2026-03-10";
const game = (date: string) => ({
  ...{ niveau: "cm1", operation: "addition", style: "normal", score: 90, correctes: 18, total: 20, tempsMoyen: 6 },
  date,
});
/**
 * 20 answers of 6 seconds make 2 minutes a game, so these four make 8. The cases below lie around
 * that number: a limit of 8 is reached, a limit of 9 is not, even with 8 counted minutes beside
 * them.
 */
const four = Array.from({ length: 4 }, () => game(`${TODAY}T15:00:00`));
// The columns are the name, the limit in minutes (0 for none), the counted minutes by date, the
// games in the history, and whether play is allowed.
test.each([
  ["no limit", 0, { [TODAY]: 500 }, [], true],
  ["a little left", 30, { [TODAY]: 29.6 }, [], true],
  ["all played", 30, { [TODAY]: 30 }, [], false],
  ["yesterday does not count", 30, { "2026-03-09": 90 }, [], true],
  ["games from another device count", 8, { [TODAY]: 1 }, four, false],
  ["games and counted minutes are not added together", 9, { [TODAY]: 8 }, four, true],
  ["minutes of a wrong date do not count today", 30, { "2026-03-12": 30 }, [], true],
  ["damaged minutes are ignored", 30, { [TODAY]: "x", x: 99 }, [], true],
])("%s", (_, parentTimeLimit, counted, historique, allowed) => {
  store({ parentTimeLimit }, counted, historique);
  expect(verifierAccesJeuParental()).toBe(allowed);
  // The page starts without a heading, so an empty text means that the pause screen was not drawn.
  expect(document.querySelector("h1")?.textContent ?? "").toBe(allowed ? "" : "C'est l'heure de la pause");
});

test("a game over midnight is split between the days, and a forgotten page counts for one day at most", () => {
  store({});
  // Ten minutes before midnight: of the 30 played, 10 belong to the first day and 20 to the next.
  vi.setSystemTime(new Date("2026-03-10T23:50:00"));
  const start = performance.now();
  played(30);
  enregistrerTempsJeuParental(start);
  expect(minutes()).toEqual({ "2026-03-10": 10, "2026-03-11": 20 });
  store({});
  // With the same `start`, 50 and a half hours have now passed, but only 24 may be booked. They
  // can fall on several dates, hence the sum.
  played(60 * 50);
  enregistrerTempsJeuParental(start);
  const all = Object.values(minutes() as object).reduce((sum, count) => sum + count, 0);
  expect(all).toBeCloseTo(24 * 60);
});

/** As when another tab covers the page, or a call arrives on a phone. */
function setHidden(hidden: boolean): void {
  // `document.hidden` is read-only, so a property on the object itself covers it. It must be
  // configurable to be set again.
  Object.defineProperty(document, "hidden", { configurable: true, value: hidden });
  document.dispatchEvent(new Event("visibilitychange"));
}

// 4 minutes are booked on hiding, the 40 hidden ones are dropped, then 1 and 3 follow, which makes
// 8. The repeated calls must add nothing.
test("a classic game is booked once, without the time when the page was hidden", () => {
  store({ parentTimeLimit: 90 });
  verifierAccesJeuParental();
  demarrerSuiviTempsClassiqueParental();
  startActivity({ name: "solo", leave: () => true });
  played(4);
  setHidden(true);
  expect(minutes()).toEqual({ [TODAY]: 4 });
  played(40);
  bookAhead();
  setHidden(false);
  played(1);
  bookAhead();
  bookAhead();
  played(3);
  enregistrerTempsPartieClassiqueParental();
  enregistrerTempsPartieClassiqueParental();
  expect(minutes()).toEqual({ [TODAY]: 8 });
});

// The 4 minutes are not lost: they are booked when the game ends.
test("without a limit nothing is saved while a page hides", () => {
  store({});
  verifierAccesJeuParental();
  demarrerSuiviTempsClassiqueParental();
  startActivity({ name: "solo", leave: () => true });
  played(4);
  setHidden(true);
  expect(minutes()).toEqual({});
  setHidden(false);
  enregistrerTempsPartieClassiqueParental();
  expect(minutes()).toEqual({ [TODAY]: 4 });
});

test("time asleep does not count as play, even if the page was not told; thinking without typing does", () => {
  store({});
  verifierAccesJeuParental();
  const start = performance.now();
  startActivity({ name: "series", leave: () => true });
  played(2);
  // While the device sleeps the clocks go on, but no timer runs.
  const clock = performance.now.bind(performance);
  // Only the clock jumps by five hours, and no timeout runs. `clock` was bound before the spy,
  // otherwise the replacement would call itself.
  const asleep = vi.spyOn(performance, "now").mockImplementation(() => clock() + 5 * 3_600_000);
  enregistrerTempsJeuParental(start);
  asleep.mockRestore();
  expect(minutes()).toEqual({ [TODAY]: 2 });
});

test("a special game, which measures its own time, is booked once", () => {
  store({ parentTimeLimit: 90 });
  verifierAccesJeuParental();
  const start = performance.now();
  startActivity({ name: "series", leave: () => true });
  played(4);
  bookAhead();
  played(1);
  // Some games, such as sudoku, save the minutes together with their state at each step.
  const data = loadData();
  // `start` covers all 5 minutes, but 4 are already booked, so only 1 may be added. It goes into
  // the given `data`, which the caller then saves.
  enregistrerTempsJeuParental(start, data);
  saveData(data);
  expect(minutes()).toEqual({ [TODAY]: 5 });
  played(2);
  bookAhead();
  expect(minutes()).toEqual({ [TODAY]: 7 });
});

test("minutes are never booked for another player", async () => {
  store({ parentTimeLimit: 30 }, { [TODAY]: 28 });
  verifierAccesJeuParental();
  demarrerSuiviTempsClassiqueParental();
  state._classicOwner = { playerId: player.playerId, accountToken: player.accountToken };
  played(1);
  // Only the player's id differs, the token is the same. The minute played before belongs to the
  // first player and must not reach this record.
  store({ parentTimeLimit: 30 }, {}, [], { ...player, playerId: "player_bbbbbbbbbbbb" });
  await null;
  enregistrerTempsPartieClassiqueParental();
  expect(minutes()).toEqual({});
  expect(verifierAccesJeuParental()).toBe(true);
  // `afterEach` does not reset the owner, so it is done here.
  state._classicOwner = null;
});
