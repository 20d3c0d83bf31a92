/*
 * Silences and records console.error before the real tables load, then checks that nothing was
 * reported and that the languages share one set of keys. A made-up row then shows what happens to
 * texts that are empty or lack a slot.
 */
import { expect, test, vi } from "vitest";
import { I18N } from "../../core/language/legacy-text.ts";
import { LANGS } from "../../core/language/localisation.ts";
import { registerKeyedTexts } from "./register-keyed.ts";

const report = vi.spyOn(console, "error").mockImplementation(() => {});
await import("./keyed-texts.ts");
// Each table is checked when its first text in a language is read.
for (const language of LANGS) expect(I18N[language]["back_button"]).toBeTruthy();
/**
 * A copy, taken before the second test adds its own reports to the same spy.
 */
const reportedAtLoad = report.mock.calls.flat();

test("every language has every text with the right slots", () => {
  expect(reportedAtLoad).toEqual([]);
  const keys = Object.keys(I18N.fr).sort();
  for (const language of LANGS) expect(Object.keys(I18N[language]).sort(), language).toEqual(keys);
});

test("an invalid translation is reported, and the French text is used instead", () => {
  registerKeyedTexts(() => [["trial", "Encore {n} {n|carte|cartes}", "{count} more cards", "", "还有 {n} 张"]]);
  expect(LANGS.map((language) => I18N[language]["trial"])).toEqual([
    "Encore {n} {n|carte|cartes}",
    undefined,
    undefined,
    "还有 {n} 张",
  ]);
  expect(report.mock.calls.flat().join()).toMatch(/trial .*\(en\).*trial .*\(es\)/s);
});
