import { type LegacyKeyTable, mergeKeyedTexts } from "../../core/legacy-text.ts";
import type { UiTextRow } from "../../core/text-pack.ts";

/** The slots that a screen fills. "{s}" is a plural ending, which not every language has. */
const slotsOf = (text: string): string =>
  text.includes("{") ? [...new Set(text.match(/\{(?!s\})\w+\}/g))].sort().join() : "";

/** Takes in a table. A translation that is missing or lost a slot is reported, and the French text stands in for it. */
export function registerKeyedTexts(rows: readonly UiTextRow[]): void {
  const fr: LegacyKeyTable = {};
  const translated = { en: {} as LegacyKeyTable, es: {} as LegacyKeyTable, zh: {} as LegacyKeyTable };
  for (const [key, french, en, es, zh] of rows) {
    fr[key] = french;
    const slots = slotsOf(french);
    for (const [language, text] of Object.entries({ en, es, zh })) {
      if (text && slotsOf(text) === slots) translated[language as "en"][key] = text;
      else console.error(`[Tallyfox] ${key} stays French (${language}): ${text || "no text"}`);
    }
  }
  mergeKeyedTexts({ fr, ...translated });
}
