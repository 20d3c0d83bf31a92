/*
 * Checks the forge exercises as the player reads them, after presentForge has filled the slots and
 * writtenMaths has tidied the notation. Fixed rows cover the delicate cases: decimals, negative
 * numbers, zero terms, coefficients of −1, subscripts and singular forms. A wide sweep then looks
 * for incomplete texts in the translated languages, and a final case confirms that an altered
 * question is left alone.
 */
import { expect, test } from "vitest";
import { LEVELS } from "../../core/catalogue/tables.ts";
import { CHALLENGES } from "../../rules/forge/challenges.ts";
import { ForgeQuestions } from "../../rules/forge/forge-questions.ts";
import { presentForge } from "./present-exercise.ts";

/**
 * Builds a question from chosen numbers, so the expected texts do not depend on which exercise a
 * level happens to offer.
 */
const made = (level: string, action: string, kind: string, operands: object, isStory = false) =>
  ForgeQuestions.fromParameters({ level, action, kind, operands, isStory })!;

// Operators and leading signs use the long minus "−", while negative numbers written as values
// keep the hyphen, as in −(-2)². Zero terms vanish: x + 0 = 5 must read x = 5.
test.each([
  [made("cm2", "mine", "decimal", { a: 125, b: 37, scale: 100 }), "en", "Calculate 1.25 + 0.37.", "= 1.62."],
  [made("cm2", "mine", "decimal", { a: 125, b: 37, scale: 100 }), "es", "Calcula 1,25 + 0,37.", "= 1,62."],
  [made("5eme", "mine", "signed", { a: -4, b: -7 }), "en", "Calculate -4 + (-7).", "unchanged."],
  [made("5eme", "temper", "equation", { a: 0, b: 5 }), "en", "Find x: x = 5.", "x = 5."],
  [
    made("2nde", "mine", "polynomial", { a: -1, b: 0, c: 0, x: -2 }),
    "fr",
    "Soit f(x) = −x². Calcule f(-2).",
    "−(-2)² = -4.",
  ],
  [
    made("4eme", "temper", "affine", { a: 3, b: 0, c: 12 }),
    "fr",
    "Trouve x : 3x = 12.",
    "3x = 12. On divise par 3 : x = 4.",
  ],
  [
    made("4eme", "temper", "affine", { a: 5, b: -9, c: 6 }),
    ...["fr", "Trouve x : 5x − 9 = 6.", "5x = 6 + 9 = 15. On divise par 5 : x = 3."],
  ],
  [
    made("1ere", "temper", "sequence", { start: 14, step: 4, n: 12 }),
    ...["fr", "Avec u₀ = 14 et une raison de 4, combien vaut u₁₂ ?", "Donc u₁₂ = 14 + 12 × 4 = 62."],
  ],
  [
    made("cm1", "temper", "fraction", { numerator: 1, denominator: 4, total: 20 }),
    ...["es", "¿Cuánto es 1/4 de 20?", "Se toma 1 parte: 5."],
  ],
  [
    made("ce1", "temper", "add", { a: 3, b: 4 }, true),
    "en",
    "At the tempering station, the reserve contains 3 crystals. You add 4. How many are there now?",
    "Combine the two quantities.",
  ],
  [made("2nde", "craft", "power", { base: 3, exponent: 3 }), "zh", "计算 3^3。", "3^3 = 3 × 3 × 3 = 27。"],
] as const)("%o in %s", (question, language, prompt, end) => {
  const view = presentForge(question, language);
  expect(view.prompt).toBe(prompt);
  // Only the ending is compared, so a row can pick out the part that matters, such as "Se toma 1
  // parte: 5." for the Spanish singular.
  expect(view.explanation.endsWith(end)).toBe(true);
});

test("every exercise has complete texts in every language, and its explanation contains the answer", () => {
  for (const level of LEVELS)
    for (const action of CHALLENGES)
      for (let i = 0; i < 60; i++) {
        // The index selects the exercise, so 60 values per level and action reach many kinds and
        // numbers, and a failure can be repeated.
        const question = ForgeQuestions.create(level, action, i);
        for (const language of ["en", "es", "zh"]) {
          const { prompt, explanation } = presentForge(question, language);
          // Braces or bars mean that a slot or choice was not resolved, and "undefined" or "NaN"
          // that a text or number was lacking.
          expect(prompt + explanation).not.toMatch(/[{}|]|undefined|NaN| {2}/);
          expect(explanation).toContain(String(question.answer).replace(".", language === "es" ? "," : "."));
        }
      }
});

test("an exercise with a changed text is shown as it is stored", () => {
  // The copy keeps its kind and numbers, so it could still be translated; the altered prompt alone
  // must make presentForge return it as it is.
  const question = { ...ForgeQuestions.create("cm1", "mine"), prompt: "Et maintenant ?" };
  expect(presentForge(question, "en").prompt).toBe("Et maintenant ?");
});
