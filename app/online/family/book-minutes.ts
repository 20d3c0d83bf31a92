// Books the minutes of play. A game is timed on the page's own clock, and its minutes are dated by the calendar. Each minute is
// booked once: at the end of its game or, when parents have set a limit, as soon as the page is hidden, because a hidden page
// may never come back and another window may check the limit meanwhile. The time during which a page is hidden does not count.

import { runningActivity } from "../../core/activity.ts";
import { state } from "../../core/game-state.ts";
import { playClock } from "../../core/play-clock.ts";
import { toLocalDateString } from "../../core/record/ids-dates.ts";
import { sectionOf } from "../../core/record/record-shapes.ts";
import type { SavedData } from "../../core/record/saved-data-types.ts";
import { loadData, saveData, viewData } from "../../core/record/storage.ts";
import { classicGameSessionOwned } from "../../game/play/game-owner.ts";
import { MINUTES } from "./played-minutes.ts";

const MINUTE = 60_000;
const LONGEST = 24 * 60 * MINUTE;
/** In milliseconds. A shorter time is not worth a save. */
const SHORTEST_AHEAD = 1000;

/** The parts of the running game that were booked before its end. */
let ahead: { from: number; to: number }[] = [];
/** The special game that may be running: its player, and the time up to which it was booked. */
let special = { playerId: "", since: 0 };

const played = (from: number, to: number): number => Math.max(playClock(to) - playClock(from), 0);

/** Books the time since `start` into the given record, else into the stored one. */
export function enregistrerTempsJeuParental(start: unknown, record?: SavedData): SavedData | undefined {
  if (typeof start !== "number") return;
  const now = performance.now();
  special.since = now;
  const booked = ahead.reduce((sum, { from, to }) => sum + played(Math.max(from, start), to), 0);
  const duration = played(start, now) - booked;
  if (!(duration > 0)) return;
  const data = record ?? loadData();
  addMinutes(data, duration);
  if (!record) saveData(data);
  return data;
}

/** A game over midnight is split between the days. */
function addMinutes(data: SavedData, duration: number): void {
  const minutes = sectionOf(sectionOf(data, "stats"), MINUTES);
  const end = Date.now();
  let from = end - Math.min(duration, LONGEST);
  while (from < end) {
    const to = Math.min(new Date(from).setHours(24, 0, 0, 0), end);
    const day = toLocalDateString(from);
    minutes[day] = (Number(minutes[day]) || 0) + (to - from) / MINUTE;
    from = to;
  }
}

/** Called when a game may begin. */
export function expectGame(): void {
  if (runningActivity()) return;
  special = { playerId: viewData().profile.playerId, since: performance.now() };
  ahead = [];
}

export function demarrerSuiviTempsClassiqueParental(): void {
  state._parentStartTime = performance.now();
  state._parentTimeRecorded = false;
}

const isClassicOpen = (): boolean => !state._parentTimeRecorded && typeof state._parentStartTime === "number";

/** Whether the classic game belongs to the player of this record. */
const isClassicOwned = (data: SavedData): boolean =>
  classicGameSessionOwned(data) && state.activity?.game?.isOwned?.(data) !== false;

/** Books the classic game once, although its end may be reported several times. */
export function enregistrerTempsPartieClassiqueParental(record?: SavedData): SavedData | undefined {
  if (!isClassicOpen()) return record;
  state._parentTimeRecorded = true;
  if (isClassicOwned(record ?? loadData())) enregistrerTempsJeuParental(state._parentStartTime, record);
  else state._parentStartTime = null;
  return record;
}

/** Books the time of the running game up to now. The game itself still reports its whole time at its end. */
export function bookAhead(): void {
  if (!((viewData().settings.parentTimeLimit ?? 0) > 0)) return;
  const activity = runningActivity();
  const isClassic = isClassicOpen();
  if (!isClassic && (!activity || activity.lasting)) return;
  const from = isClassic ? Math.max(state._parentStartTime!, ahead.at(-1)?.to ?? 0) : special.since;
  const to = performance.now();
  if (played(from, to) < SHORTEST_AHEAD) return;
  const data = loadData();
  if (!(isClassic ? isClassicOwned(data) : data.profile.playerId === special.playerId)) return;
  enregistrerTempsJeuParental(from, data);
  if (saveData(data)) ahead.push({ from, to });
}
