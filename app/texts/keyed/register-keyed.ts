import { addKeyedTable, type LegacyKeyTable } from "../../core/language/legacy-text.ts";
import type { KeyedRow } from "./keyed-table.ts";

/** The slots in a text, sorted. */
const slotsOf = (text: string): string =>
  text.includes("{") ? [...new Set(text.match(/\{\w+\}/g))].sort().join() : "";

/** Registers a table. If a translation is missing or lacks a slot, the error is reported and the French text is used. */
export function registerKeyedTexts(table: () => readonly KeyedRow[]): void {
  let made: readonly KeyedRow[] | undefined;
  const rows = () => (made ??= table());
  const translation = (column: 2 | 3 | 4, language: string) => (texts: LegacyKeyTable) => {
    for (const row of rows()) {
      const [key, french] = row;
      const text = row[column];
      if (text && slotsOf(text) === slotsOf(french)) texts[key] = text;
      else console.error(`[Tallyfox] ${key} stays French (${language}): ${text || "no text"}`);
    }
  };
  addKeyedTable({
    fr: (texts) => {
      for (const [key, french] of rows()) texts[key] = french;
    },
    en: translation(2, "en"),
    es: translation(3, "es"),
    zh: translation(4, "zh"),
  });
}
