import { type LegacyKeyTable, mergeKeyedTexts } from "../../core/legacy-text.ts";
import { LANGS } from "../../core/localisation.ts";

/** Slots "{name}" are filled by the screens; every language has those of the French text. */
export type KeyedRow = readonly [key: string, fr: string, en?: string, es?: string, zh?: string];

export function registerKeyedTexts(rows: readonly KeyedRow[]): void {
  for (const [column, language] of LANGS.entries()) {
    const table: LegacyKeyTable = {};
    for (const row of rows) {
      const text = row[column + 1];
      if (text) table[row[0]] = text;
    }
    mergeKeyedTexts({ [language]: table });
  }
}
