import { getUiLanguage } from "./localisation.ts";

/** An expected answer with the decimal mark of the player's language. */
export function formatReponse(value: unknown): string {
  const text = String(value);
  if (typeof value !== "number" || Number.isInteger(value)) return text;
  const language = getUiLanguage();
  return language === "fr" || language === "es" ? text.replace(".", ",") : text;
}
