import { getUiLocale } from "./localisation.ts";
import { runtimeUi } from "./runtime-texts.ts";

const instantOf = (date: unknown): Date | undefined => {
  const instant = date instanceof Date ? date : new Date(typeof date === "string" ? date : Number.NaN);
  return Number.isNaN(instant.getTime()) ? undefined : instant;
};

/** The day in the player's language, or "" for an invalid date. */
export const formatDay = (date: unknown, options: Intl.DateTimeFormatOptions = {}): string =>
  instantOf(date)?.toLocaleDateString(getUiLocale(), options) ?? "";

/** Local date and time in the language of the page. */
export const formatIsoDate = (date: string | null | undefined): string =>
  instantOf(date)?.toLocaleString(getUiLocale(), { dateStyle: "short", timeStyle: "short" }) ?? "—";

/** "Semaine 11, 2026" for the key "2026-W11". */
export function formatWeek(key: unknown): string {
  const [, year, week] = /^(\d{4})-W(\d{1,2})$/.exec(String(key ?? "")) ?? [];
  return year ? runtimeUi("Semaine {week}, {year}", { week: Number(week), year }) : String(key ?? "");
}
