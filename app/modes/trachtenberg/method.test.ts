/*
 * Checks the multiplication rules against ordinary arithmetic and fixes the exact wording, parsing
 * and refusals around them. A random property test drives explain through the lessons, and tables
 * of worked columns then pass its plans through presentTrachtenberg in French, English and
 * Chinese. The remaining tests cover missing translations, how typed answers are read, the range
 * of practice numbers and the errors for invalid calls. Expected texts are compared literally, so
 * a change of wording or spacing in a rule has to be repeated here.
 */
import fc from "fast-check";
import { expect, test } from "vitest";
import { LANGS } from "../../core/language/localisation.ts";
import { addUiRows } from "../../core/language/runtime-texts.ts";
import { createPractice, matches, parseAnswer } from "./answers.ts";
import { lessonRows } from "./lesson-ui-rows.ts";
import { LESSONS } from "./lessons.ts";
import { explain } from "./plan.ts";
import { presentTrachtenberg } from "./step-words.ts";

// Runs while the module loads, so the rows are registered before the body of a test asks for a
// translated text.
addUiRows("method", lessonRows);

test("every rule gives the right product, column by column", () => {
  fc.assert(
    fc.property(fc.constantFrom(...LESSONS), fc.integer({ min: 0, max: 999_999 }), ({ id, multiplier }, number) => {
      const { result, steps, resultDigits } = explain(number, id);
      expect(result).toBe(number * multiplier);
      expect(Number(resultDigits.join(""))).toBe(result);
      // One column for each digit plus the leading one: 23 gives three steps, and 0 still counts
      // as one digit and gives two.
      expect(steps).toHaveLength(String(number).length + 1);
      for (const { total, carryOut } of steps) {
        // The split into digit and carry relies on this: with a total of -1, the remainder would
        // be -1, which is no digit to write.
        expect(total).toBeGreaterThanOrEqual(0);
        // A carry of 2 does occur: 0 with times3 starts with 2 × (10 − 0) = 20, which writes 0 and
        // carries 2.
        expect(carryOut).toBeLessThanOrEqual(2);
      }
    }),
    { numRuns: 3000 },
  );
});

// Each row holds a number, a lesson, a language and then one pair of texts per column, from right
// to left. For 23 with times9 the columns write 7, 0 and 2, which makes 207.
test.each([
  [
    ...([23, "times9", "fr"] as const),
    [
      "10 − 3 + 0 = 7",
      "Complément à 10 : 7. Ajoute la retenue 0 : on obtient 7. Écris 7 et garde 0 en retenue pour la colonne suivante.",
    ],
    [
      "9 − 2 + 3 + 0 = 10",
      "Complément à 9 : 7. Voisin de droite : 3. Ajoute la retenue 0 : on obtient 10. Écris 0 et garde 1 en retenue pour la colonne suivante.",
    ],
    [
      "2 + 1 − 1 = 2",
      "Premier chiffre du nombre : 2. Ajoute la retenue 1, puis retire 1 : 2 + 1 − 1 = 2. Écris 2 à gauche.",
    ],
  ],
  [
    ...([99, "times11", "fr"] as const),
    [
      "9 + 0 + 0 = 9",
      "Chiffre courant : 9. Voisin de droite : 0. Ajoute la retenue 0 : on obtient 9. Écris 9 et garde 0 en retenue pour la colonne suivante.",
    ],
    [
      "9 + 9 + 0 = 18",
      "Chiffre courant : 9. Voisin de droite : 9. Ajoute la retenue 0 : on obtient 18. Écris 8 et garde 1 en retenue pour la colonne suivante.",
    ],
    [
      "0 + 9 + 1 = 10",
      "Chiffre courant : 0. Voisin de droite : 9. Ajoute la retenue 1 : on obtient 10. Écris 10 à gauche, en conservant tous ses chiffres.",
    ],
  ],
  [
    ...([5, "times4", "en"] as const),
    [
      "10 − 5 + 5 + 0 = 10",
      "Complement to 10: 5. Extra 5 because the current digit is odd: 5. Add the carry 0: the total is 10. Write 0 and carry 1 to the next column.",
    ],
    [
      "integer half of 5 + 1 − 1 = 2",
      "Integer half of the first digit: 2. Add the carry 1, then subtract 1: 2 + 1 − 1 = 2. Write 2 on the left.",
    ],
  ],
  [
    ...([0, "times3", "zh"] as const),
    ["2 × (10 − 0) + 0 = 20", "到 10 的补数的两倍：20。加进位 0，得到 20。写 0，向下一列进 2。"],
    ["0 的一半取整 + 2 − 2 = 0", "第一个数字的一半取整：0。加进位 2，再减 2：0 + 2 − 2 = 0。最前面的 0 不用写。"],
  ],
])("%s with %s, explained in %s", (number, lesson, language, ...told) => {
  const { steps } = presentTrachtenberg(explain(number, lesson), language);
  // The rest parameter holds all the expected pairs, so a missing or additional column fails as
  // well as a wrong text.
  expect(steps.map(({ calculation, explanation }) => [calculation, explanation])).toEqual(told);
});

test("every lesson is translated into every language", () => {
  // The first language is skipped because presentTrachtenberg returns the French source itself,
  // which would match the search below.
  for (const lesson of LESSONS)
    for (const language of LANGS.slice(1)) {
      const plans = lesson.examples.map((number) => presentTrachtenberg(explain(number, lesson.id), language));
      const told = JSON.stringify([presentTrachtenberg(lesson, language), plans]);
      // Looks for common French words left in the texts. The pattern takes up to 40 characters on
      // both sides, so a failure shows the passage that was not translated.
      expect(/.{0,40}(chiffre|voisin|retenue|complément|moitié).{0,40}/i.exec(told)?.[0], language).toBeUndefined();
    }
});

// A comma followed only by zeros is a decimal part, so 12,000 is read as 12. The largest accepted
// value, 11,999,988, equals 999,999 × 12, and one more is refused.
test.each<readonly [string, number]>([
  ["1089", 1089],
  [" +001 089,00 ", 1089],
  ["1\u202f089", 1089],
  ["12,000", 12],
  ["11999988", 11_999_988],
  ...["11999989", "1089,5", "-1089", "10 89", "1089 €", "123456789", "", `${" ".repeat(80)}1`].map(
    (text) => [text, Number.NaN] as const,
  ),
])("%j is read as %s", (typed, value) => {
  // toBe compares with Object.is, so NaN equals NaN here, and a refused text must also match
  // nothing.
  expect(parseAnswer(typed)).toBe(value);
  expect(matches(value, typed)).toBe(!Number.isNaN(value));
});

// Replaces the random source with its lowest and nearly highest values, to reach both ends of the
// range. One digit starts at 1, so 0 is not proposed.
test("practice numbers have the requested number of digits", () => {
  const numbers = (digits: number, drawn: number) =>
    createPractice("times7", { digits, count: 2 }, () => drawn).map(({ number }) => number);
  expect([numbers(1, 0), numbers(1, 0.999), numbers(3, 0), numbers(3, 0.9999)]).toEqual([
    [1, 1],
    [9, 9],
    [100, 100],
    [999, 999],
  ]);
});

// The casts to never let wrong types past the compiler, since the checks at run time are what is
// tested. A text and a fraction give different messages.
test.each([
  [() => explain("x" as never, "times10"), "Choisissez une multiplication de ce chapitre."],
  [() => explain("12" as never, "times11"), "Écrivez un nombre entier entre 0 et 999 999."],
  [() => explain(2.5, "times11"), "Le nombre doit être un entier de 0 à 999 999."],
  [() => createPractice("times7", { count: 21 }), "Choisissez 1 à 6 chiffres et 1 à 20 exercices."],
  [
    () => createPractice("times7", {}, () => 1),
    "La source des exercices doit produire une valeur de 0 inclus à 1 exclu.",
  ],
])("refuses invalid exercises (%#)", (wrong, message) => {
  expect(wrong).toThrow(message);
});
