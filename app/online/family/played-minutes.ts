// How many minutes the player has played on a day, for the parents' limit and for what they read. The record counts
// them on this device; its games of the day, which also come from other devices, tell the least that it can have been.

import { toLocalDateString } from "../../core/record/ids-dates.ts";
import { isProgressDateKey } from "../../core/record/record-shapes.ts";
import type { GameRecord, SavedData } from "../../core/record/saved-data-types.ts";

/** Part of the stats: minutes by local day. */
export const MINUTES = "dailyMinutesByDate";

/** Seconds an answer takes where a game does not say. */
const USUAL_ANSWER = 5;

/** Days and their minutes, without what is none. */
function countedMinutes({ stats }: Readonly<SavedData>): [day: string, minutes: number][] {
  return Object.entries(stats[MINUTES] ?? {}).flatMap(([day, minutes]): [string, number][] =>
    isProgressDateKey(day) && Number.isFinite(minutes) ? [[day, Math.max(Number(minutes), 0)]] : [],
  );
}

const estimatedMinutes = (games: readonly GameRecord[]): number =>
  games.reduce((sum, { tempsMoyen, total }) => sum + (tempsMoyen || USUAL_ANSWER) * (total || 0), 0) / 60;

/** What is counted and what the games tell, whichever is more. */
export function minutesPlayed(data: Readonly<SavedData>, isWanted: (day: string) => boolean): number {
  const counted = countedMinutes(data).reduce((sum, [day, minutes]) => sum + (isWanted(day) ? minutes : 0), 0);
  const games = data.historique.filter(({ date }) => date && isWanted(toLocalDateString(date)));
  return Math.max(counted, estimatedMinutes(games));
}

export function minutesPlayedToday(data: Readonly<SavedData>): number {
  const today = toLocalDateString(Date.now());
  return minutesPlayed(data, (day) => day === today);
}
