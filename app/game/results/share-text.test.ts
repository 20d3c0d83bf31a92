/*
 * Pins Math.random to go through the variants of a headline group, compares the last lines of the
 * text with the expected figures and hashtags, and looks up the headlines in three other languages
 * to see that nothing was lost in translation.
 */
import { afterEach, expect, test, vi } from "vitest";
import { runtimeUi } from "../../core/language/runtime-texts.ts";
import { buildShareScoreText, HEADLINES, type ShareScore } from "./share-text.ts";

afterEach(() => {
  vi.restoreAllMocks();
});

/**
 * The combo and the quick answers are 4, one below the 5 from which they are mentioned, so this
 * game shows only its right answers.
 */
const GAME: ShareScore = {
  score: 143,
  niveauLabel: "CM2",
  opLabel: "Division",
  styleLabel: "Survival",
  nbCorrect: 17,
  nbTotal: 20,
  pct: 85,
  bestCombo: 4,
  reponsesRapides: 4,
  isRecord: false,
  niveau: "cm2",
  style: "survival",
};

test.each([
  ["perfectRecord", { isRecord: true, nbCorrect: 20, pct: 100 }],
  ["record", { isRecord: true, nbCorrect: 19, pct: 95 }],
  ["perfect", { nbCorrect: 20, pct: 100 }],
  ["good", { pct: 80 }],
  ["fair", { pct: 79 }],
  ["first", { pct: 49 }],
  ["first", { nbCorrect: 0, nbTotal: 0, pct: 0 }],
] as const)("headline %s for %o, each variant in its turn", (category, figures) => {
  HEADLINES[category].forEach((headline, i) => {
    // Aims at the middle of a third: multiplied by 3 variants, the values become 0.5, 1.5 and 2.5,
    // which are rounded down to 0, 1 and 2.
    vi.spyOn(Math, "random").mockReturnValue((i + 0.5) / 3);
    // The comparison stops before the score, because the placeholders are filled in by then.
    expect(buildShareScoreText({ ...GAME, ...figures })).toContain(headline.slice(0, headline.indexOf("{v0}")));
  });
});

test("the text contains the good figures, then the hashtags", () => {
  const after = (figures: Partial<ShareScore>, lines: number) =>
    buildShareScoreText({ ...GAME, ...figures })
      .split("\n")
      .slice(-lines);
  expect(after({}, 2)).toEqual(["✅ 17/20 (85%)", "#Tallyfox #Maths #Primaire"]);
  expect(after({ bestCombo: 5, reponsesRapides: 5, niveau: "terminale", style: "vies" }, 2)).toEqual([
    "🔥 Meilleur combo : 5  •  ⚡ 5 réponses éclair  •  ✅ 17/20 (85%)",
    "#Tallyfox #Maths #Lycée #BacMaths #3Vies",
  ]);
  // Without answers there must be no figures line at all, not even an empty one.
  expect(buildShareScoreText({ ...GAME, nbTotal: 0 })).not.toMatch(/✅|\n\n/);
});

test("every headline contains the same values in all languages", () => {
  // Sorted, because a translation may put the values in another order.
  const marks = (text: string) => text.match(/\{v\d\}|\n|Tallyfox/g)!.sort();
  for (const headline of Object.values(HEADLINES).flat())
    for (const language of ["en", "es", "zh"]) {
      const translated = runtimeUi(headline, {}, language);
      expect(translated).not.toBe(headline);
      expect(marks(translated)).toEqual(marks(headline));
    }
});
