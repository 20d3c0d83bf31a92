/*
 * Searches the statements and hints of 1500 problems per school level for typographical mistakes.
 * Each entry of `faults` joins a pattern to the languages in which a match is wrong, since a space
 * before "?" is required in French but a mistake in English. Matches are gathered in a map, so one
 * run reports different mistakes together.
 */
import { expect, test } from "vitest";
import { LEVELS } from "../../core/catalogue/tables.ts";
import type { UiLanguage } from "../../core/language/localisation.ts";
import { _resetProblemRecentMemory, createProblemForLevel } from "./bank.ts";
import { presentWordProblem } from "./problem.ts";

/** Typographical mistakes by language. A "?" alone stands for a missing number: "4 h ? min". */
const faults: [fault: string, languages: UiLanguage[], pattern: RegExp][] = [
  ["an unfilled slot", ["fr", "en", "es", "zh"], /undefined|null|NaN|Infinity|\[object|[{}]/],
  ["a plural after one", ["fr", "en", "es"], /(?<![\d.,/+−-] ?)\b1 \p{L}{3,}s\b/u],
  ["a singular after many", ["fr"], /\b([2-9]|\d\d+) (heure|jour|semaine|minute)\b/],
  ["a straight apostrophe", ["fr", "en", "es"], /\p{L}{2}'|'\p{L}/u],
  ["a missing space", ["fr"], /[^ ][?!;%€]|[^ ]:/],
  ["a space too many", ["en", "es"], /\s[,.;:!]|\s\?$/],
  ["a percent sign or a currency in the wrong place", ["en"], /\s%|€(?!\d)/],
  ["a decimal point", ["fr", "es"], /\d\.\d(?!\d\d\b)/],
  ["a question without its opening mark", ["es"], /^[^¿]*\p{L}\?/u],
  ["Western punctuation", ["zh"], /[,;!?]|[.:](?!\d)/],
  ["no punctuation at the end", ["fr", "en", "es", "zh"], /^[^=]*[^.?!。？！…]$/],
];

test("every statement and hint follows the typography of its language", () => {
  // The key is the fault with the matched characters, so a repeated slip is kept once, with the
  // latest sentence as its example.
  const found = new Map<string, string>();
  for (const level of LEVELS) {
    _resetProblemRecentMemory();
    for (let draw = 0; draw < 1500; draw++) {
      const problem = createProblemForLevel(level);
      // The patterns must stay without the g flag: `test` and `exec` would otherwise continue from
      // the previous match position.
      for (const [fault, languages, pattern] of faults)
        for (const language of languages) {
          const { text, hint } = presentWordProblem(problem, language);
          for (const sentence of [text, hint])
            if (pattern.test(sentence)) found.set(`${fault} ${pattern.exec(sentence)}`, sentence);
        }
    }
  }
  expect([...found]).toEqual([]);
});
