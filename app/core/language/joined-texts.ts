// Joins parts into one text with the punctuation of the player's language.
import { getUiLanguage, type UiLanguage } from "./localisation.ts";

interface Signs {
  comma: string;
  colon: string;
  stop: string;
  /** Placed between two sentences. */
  between: string;
  quotes: readonly [string, string];
}

const SIGNS: Readonly<Record<UiLanguage, Signs>> = {
  fr: { comma: ", ", colon: " : ", stop: ".", between: " ", quotes: ["«\u202f", "\u202f»"] },
  en: { comma: ", ", colon: ": ", stop: ".", between: " ", quotes: ["“", "”"] },
  es: { comma: ", ", colon: ": ", stop: ".", between: " ", quotes: ["«", "»"] },
  zh: { comma: "、", colon: "：", stop: "。", between: "", quotes: ["“", "”"] },
};

/** "bronze, argent, or" */
export const listed = (parts: readonly unknown[]): string => parts.join(SIGNS[getUiLanguage()].comma);

/** "Profil : Léa" */
export const labelled = (label: string, value: unknown): string => `${label}${SIGNS[getUiLanguage()].colon}${value}`;

/** "« Le Génie »" */
export const quoted = (text: string): string => SIGNS[getUiLanguage()].quotes.join(text);

const ENDS = /[.!?…:。！？：]$/;

/** Joins sentences. Sentences without final punctuation get a full stop, and empty ones are left out. */
export function sentences(...parts: readonly string[]): string {
  const { stop, between } = SIGNS[getUiLanguage()];
  return parts
    .filter(Boolean)
    .map((part) => (ENDS.test(part) ? part : part + stop))
    .join(between);
}
