import { expect, test, vi } from "vitest";
import { I18N } from "../../core/language/legacy-text.ts";
import { LANGS } from "../../core/language/localisation.ts";
import { registerKeyedTexts } from "./register-keyed.ts";

const report = vi.spyOn(console, "error").mockImplementation(() => {});
await import("./keyed-texts.ts");
// A table is checked with the first text in its language.
for (const language of LANGS) expect(I18N[language]["back_button"]).toBeTruthy();
const reportedAtLoad = report.mock.calls.flat();

test("every language has every text with the slots that the screens fill", () => {
  expect(reportedAtLoad).toEqual([]);
  const keys = Object.keys(I18N.fr).sort();
  for (const language of LANGS) expect(Object.keys(I18N[language]).sort(), language).toEqual(keys);
});

test("a faulty translation is reported and stays French", () => {
  registerKeyedTexts(() => [["trial", "Encore {n} {n|carte|cartes}", "{count} more cards", "", "还有 {n} 张"]]);
  expect(LANGS.map((language) => I18N[language]["trial"])).toEqual([
    "Encore {n} {n|carte|cartes}",
    undefined,
    undefined,
    "还有 {n} 张",
  ]);
  expect(report.mock.calls.flat().join()).toMatch(/trial .*\(en\).*trial .*\(es\)/s);
});
