// For activities that save their state several times. Each save also books the play time. If a save fails, its time is kept
// with its date and contained in the next save.
import { WEEK_MS } from "../../core/durations.ts";
import { page } from "../../core/page.ts";
import { playClock } from "../../core/play-clock.ts";
import { sectionOf } from "../../core/record/record-shapes.ts";
import type { SavedData } from "../../core/record/saved-data-types.ts";
import { type SpecialModeSession, segmentStart, specialModeSessionOwned } from "./session.ts";

const MINUTES = "dailyMinutesByDate";

const minutesOf = (data: SavedData): Record<string, unknown> => sectionOf(data.stats, MINUTES);

/** Adds the minutes since the last save to `data`. Returns the played milliseconds that are not saved yet. */
export function collectSpecialModeCheckpointTime(session: SpecialModeSession, data: SavedData): number {
  if (!specialModeSessionOwned(session, data)) return 0;
  const start = session._parentStartTime;
  const elapsed = typeof start === "number" ? playClock() - playClock(start) : 0;
  const pending = { ...session._pendingParentMinutes };
  if (elapsed) {
    const scratch = { stats: {} } as SavedData;
    page.enregistrerTempsJeuParental?.(start!, scratch);
    add(minutesOf(scratch), pending);
  }
  session._parentStartTime = segmentStart();
  session._pendingParentMinutes = pending;
  session._pendingPlayedMs = Math.min(WEEK_MS, (session._pendingPlayedMs ?? 0) + elapsed);
  add(pending, minutesOf(data));
  return session._pendingPlayedMs;
}

/** Must be called after a successful save. */
export function commitSpecialModeCheckpointTime(session: SpecialModeSession): void {
  session._pendingParentMinutes = {};
  session._pendingPlayedMs = 0;
}

function add(minutes: Readonly<Record<string, unknown>>, to: Record<string, unknown>): void {
  for (const [day, more] of Object.entries(minutes)) to[day] = (Number(to[day]) || 0) + (Number(more) || 0);
}
