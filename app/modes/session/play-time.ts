// Activities that save their state on the way book their time with each of these saves. What a failed save did not take
// along keeps its dates and goes into the next one.
import { WEEK_MS } from "../../core/durations.ts";
import { page } from "../../core/page.ts";
import { playClock } from "../../core/play-clock.ts";
import { sectionOf } from "../../core/record/record-shapes.ts";
import type { SavedData } from "../../core/record/saved-data-types.ts";
import { type SpecialModeSession, segmentStart, specialModeSessionOwned } from "./session.ts";

const MINUTES = "dailyMinutesByDate";

const minutesOf = (data: SavedData): Record<string, unknown> => sectionOf(data.stats, MINUTES);

/** Writes the minutes since the last save into `data`, and returns all played milliseconds that no save holds yet. */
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

/** That save has succeeded. */
export function commitSpecialModeCheckpointTime(session: SpecialModeSession): void {
  session._pendingParentMinutes = {};
  session._pendingPlayedMs = 0;
}

function add(minutes: Readonly<Record<string, unknown>>, to: Record<string, unknown>): void {
  for (const [day, more] of Object.entries(minutes)) to[day] = (Number(to[day]) || 0) + (Number(more) || 0);
}
