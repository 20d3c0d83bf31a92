import { type LegacyKeyTable, mergeKeyedTexts } from "../../core/legacy-text.ts";
import type { UiTextRow } from "../../core/text-pack.ts";

/** The slots that a screen fills. "{s}" is a plural ending, which not every language has. */
const slotsOf = (text: string): string => [...new Set(text.match(/\{(?!s\})\w+\}/g))].sort().join();

/** Takes in a table. A translation that is missing or lost a slot is reported, and the French text stands in for it. */
export function registerKeyedTexts(rows: readonly UiTextRow[]): void {
  // Without a prototype an object takes a thousand keys several times faster.
  const table = (): LegacyKeyTable => Object.create(null);
  const tables = { fr: table(), en: table(), es: table(), zh: table() };
  for (const row of rows) {
    const [key, french] = row;
    tables.fr[key] = french;
    const slots = french.includes("{") && slotsOf(french);
    for (const [column, language] of TRANSLATIONS) {
      const text = row[column];
      if (text && (slots ? slotsOf(text) === slots : !text.includes("{"))) tables[language][key] = text;
      else console.error(`[Tallyfox] ${key} stays French (${language}): ${text || "no text"}`);
    }
  }
  mergeKeyedTexts(tables);
}

const TRANSLATIONS = [
  [2, "en"],
  [3, "es"],
  [4, "zh"],
] as const;
