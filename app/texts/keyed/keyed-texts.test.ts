import { expect, test, vi } from "vitest";
import { localizeBadge } from "../../core/language/labels.ts";
import { I18N } from "../../core/language/legacy-text.ts";
import { LANGS } from "../../core/language/localisation.ts";
import { page } from "../../core/page.ts";
import { registerKeyedTexts } from "./register-keyed.ts";

const report = vi.spyOn(console, "error").mockImplementation(() => {});
await import("./keyed-texts.ts");
// A table is checked with the first text in its language.
for (const language of LANGS) expect(I18N[language]["back_button"]).toBeTruthy();
const reportedAtLoad = report.mock.calls.flat();

/** Rows by the first word of their key; the oldest keys are one word. */
const FAMILIES = {
  ascension: 32,
  avatar: 10,
  back: 1,
  badge: 54,
  badges: 6,
  bgm: 6,
  card: 35,
  classbattle: 4,
  dp: 10,
  effect: 6,
  family: 90,
  homework: 32,
  math: 16,
  mode: 4,
  music: 42,
  online: 9,
  op: 40,
  parent: 49,
  ped: 12,
  profile: 68,
  res: 38,
  room: 11,
  sm: 19,
  solo: 10,
  solomenu: 86,
  style: 18,
  sync: 2,
  teacher: 47,
  theme: 4,
  title: 15,
  tournament: 71,
  v046: 80,
  oneWord: 82,
};

test("every language has every text with the slots that the screens fill", () => {
  expect(reportedAtLoad).toEqual([]);
  for (const language of LANGS) {
    const counts: Record<string, number> = {};
    for (const key of Object.keys(I18N[language])) {
      const family = key.includes("_") ? key.split("_", 1)[0]! : "oneWord";
      counts[family] = (counts[family] ?? 0) + 1;
    }
    expect(counts, language).toEqual(FAMILIES);
  }
});

test("a badge written in French finds its translation", () => {
  page.savedLanguage = () => "en";
  const badges = Object.entries(I18N.fr).filter(([key]) => key.startsWith("badge_"));
  expect(badges.map(([, french]) => localizeBadge(french))).toEqual(badges.map(([key]) => I18N.en[key]));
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
