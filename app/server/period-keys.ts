// Keys of the UTC periods after which ratings, statistics and leagues start again.

import { DAY_MS } from "../core/durations.ts";

const utcDate = (time: number) => new Date(time).toISOString().slice(0, 10);
/** 0 for Monday. */
const utcWeekday = (time: number) => (new Date(time).getUTCDay() + 6) % 7;

let day = Number.NaN;
let dayKey = "";

/** The UTC date, "YYYY-MM-DD". Cached, because every request needs it several times. */
export function getDayKey(now: number): string {
  if (Math.floor(now / DAY_MS) !== day) {
    dayKey = utcDate(now);
    day = Math.floor(now / DAY_MS);
  }
  return dayKey;
}

/** The date of this week's Monday. */
export const getWeekStart = (now: number): string => utcDate(now - utcWeekday(now) * DAY_MS);

/** The ISO 8601 week, "YYYY-Www", used by the leagues. Its year is that of its Thursday. */
export function getCurrentLeagueWeekKey(now: number): string {
  const thursday = new Date(now + (3 - utcWeekday(now)) * DAY_MS);
  const year = thursday.getUTCFullYear();
  const week = Math.floor((thursday.getTime() - Date.UTC(year, 0, 1)) / DAY_MS / 7) + 1;
  return `${year}-W${String(week).padStart(2, "0")}`;
}

/** Whether a device's day or ISO week is in the future. One day ahead is allowed, because of time zones. */
export function isStillToCome(key: string, now: number): boolean {
  if (key <= getDayKey(now)) return false;
  const tomorrow = now + DAY_MS;
  return key > (key.includes("W") ? getCurrentLeagueWeekKey(tomorrow) : utcDate(tomorrow));
}

/** The UTC month, "YYYY-MM". */
export const getMonthKey = (now: number): string => utcDate(now).slice(0, 7);
