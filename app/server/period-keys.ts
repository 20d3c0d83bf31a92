// Keys of the UTC periods on which ratings, analytics and leagues begin anew.

import { DAY_MS } from "../core/durations.ts";

const utcDate = (time: number) => new Date(time).toISOString().slice(0, 10);
/** 0 for Monday. */
const utcWeekday = (time: number) => (new Date(time).getUTCDay() + 6) % 7;

let day = Number.NaN;
let dayKey = "";

/** The UTC date, "YYYY-MM-DD". Every request asks for it several times. */
export function getDayKey(now: number): string {
  if (Math.floor(now / DAY_MS) !== day) {
    dayKey = utcDate(now);
    day = Math.floor(now / DAY_MS);
  }
  return dayKey;
}

/** The date of this week's Monday. */
export const getWeekStart = (now: number): string => utcDate(now - utcWeekday(now) * DAY_MS);

/** The ISO 8601 week, "YYYY-Www": the leagues' week. Its year is that of its Thursday. */
export function getCurrentLeagueWeekKey(now: number): string {
  const thursday = new Date(now + (3 - utcWeekday(now)) * DAY_MS);
  const year = thursday.getUTCFullYear();
  const week = Math.floor((thursday.getTime() - Date.UTC(year, 0, 1)) / DAY_MS / 7) + 1;
  return `${year}-W${String(week).padStart(2, "0")}`;
}

/** Whether a device's day or ISO week lies ahead. Where the player lives it may be tomorrow already. */
export function isStillToCome(key: string, now: number): boolean {
  if (key <= getDayKey(now)) return false;
  const tomorrow = now + DAY_MS;
  return key > (key.includes("W") ? getCurrentLeagueWeekKey(tomorrow) : utcDate(tomorrow));
}

/** The UTC month, "YYYY-MM". */
export const getMonthKey = (now: number): string => utcDate(now).slice(0, 7);
