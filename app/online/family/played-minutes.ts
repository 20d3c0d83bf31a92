// The minutes played on a day, for the parents' limit and for the figures that they read. The record counts the minutes on this
// device. The day's games, which also come from other devices, give a lower bound.

import { toLocalDateString } from "../../core/record/ids-dates.ts";
import { isProgressDateKey } from "../../core/record/record-shapes.ts";
import type { GameRecord, SavedData } from "../../core/record/saved-data-types.ts";

/** The field of `stats` with the minutes of each local day. */
export const MINUTES = "dailyMinutesByDate";

/** The seconds that an answer takes, for games that do not store their duration. */
const USUAL_ANSWER = 5;

/** The valid days with their minutes. */
function countedMinutes({ stats }: Readonly<SavedData>): [day: string, minutes: number][] {
  return Object.entries(stats[MINUTES] ?? {}).flatMap(([day, minutes]): [string, number][] =>
    isProgressDateKey(day) && Number.isFinite(minutes) ? [[day, Math.max(Number(minutes), 0)]] : [],
  );
}

const estimatedMinutes = (games: readonly GameRecord[]): number =>
  games.reduce((sum, { tempsMoyen, total }) => sum + (tempsMoyen || USUAL_ANSWER) * (total || 0), 0) / 60;

/** The higher one of the counted minutes and the minutes of the games. */
export function minutesPlayed(data: Readonly<SavedData>, isWanted: (day: string) => boolean): number {
  const counted = countedMinutes(data).reduce((sum, [day, minutes]) => sum + (isWanted(day) ? minutes : 0), 0);
  const games = data.historique.filter(({ date }) => date && isWanted(toLocalDateString(date)));
  return Math.max(counted, estimatedMinutes(games));
}

export function minutesPlayedToday(data: Readonly<SavedData>): number {
  const today = toLocalDateString(Date.now());
  return minutesPlayed(data, (day) => day === today);
}
