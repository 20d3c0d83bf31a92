import { getUiLocale } from "./localisation.ts";

/** Local date and time in the language of the page. */
export function formatIsoDate(date: string | null | undefined): string {
  if (!date) return "—";
  const instant = new Date(date);
  if (Number.isNaN(instant.getTime())) return "—";
  return instant.toLocaleString(getUiLocale(), { dateStyle: "short", timeStyle: "short" });
}
