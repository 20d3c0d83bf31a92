/*
 * Pins the exact strings the drawing helpers return for fractions, reworded questions, exponents
 * and calculation steps. Expected fractions are built with `fracHtml` itself, so these cases
 * follow its markup, while the operator spans and the outer div are written out by hand. Nothing
 * here needs a page or game state.
 */
import { expect, test } from "vitest";
import { formatFractionHtml, fracEq, fracHtml, spelledOut, stepByStep, withPowers } from "./question-layout.ts";

const op = (text: string) => `<span class="frac-op">${text}</span>`;

test("an equation is drawn part by part, and its text contains all operands", () => {
  const { texte, html } = fracEq([fracHtml(-2, 3), "+", fracHtml(1, 3), "=", fracHtml("?", 3)]);
  expect(texte).toBe("-2/3 + 1/3 = ?/3");
  expect(html).toBe(
    `<div class="frac-equation">${fracHtml(-2, 3)}${op("+")}${fracHtml(1, 3)}${op("=")}${fracHtml("?", 3)}</div>`,
  );
});

test.each([
  ["1/2 de 12 = ?", fracHtml(1, 2) + ["de", "12", "=", "?"].map(op).join("")],
  [
    "3/5 est plus grand que 2 / 5 ? (1=oui, 2=non)",
    fracHtml(3, 5) +
      ["est", "plus", "grand", "que"].map(op).join("") +
      fracHtml(2, 5) +
      ["?", "(1=oui,", "2=non)"].map(op).join(""),
  ],
  ["sans fraction", op("sans") + op("fraction")],
])("fractions inside a sentence are drawn: %s", (texte, inside) => {
  // `reponse` and `accept` are there to show that the other fields of the question are carried
  // over unchanged.
  const question = { texte, reponse: 1, accept: ["0,1"] };
  expect(formatFractionHtml(question)).toEqual({ ...question, html: `<div class="frac-equation">${inside}</div>` });
  // A question that already has `html` comes back as the very same object, hence `toBe` instead of
  // `toEqual`.
  const drawn = { ...question, html: "<b>1</b>" };
  expect(formatFractionHtml(drawn)).toBe(drawn);
});

// A coefficient of 1 disappears only before x or "·", so 11 and f′(1) keep their digits. A
// negative number gets brackets only after an operator, as in the second half of the fourth row.
test.each([
  ["f(x) = 1x² − 1x + 11, f′(1) = ?", "f(x) = x² − x + 11, f′(1) = ?"],
  ["f(x) = 1·ln(x), définie pour x > 0. f′(1) = ?", "f(x) = ln(x), définie pour x > 0. f′(1) = ?"],
  ["(15 - 8) + 5", "(15 − 8) + 5"],
  ["-2/3 − -1/3 = ?/3", "−2/3 − (−1/3) = ?/3"],
  ["(-1,65)  −  21,23", "(−1,65)  −  21,23"],
  ["Triangle rectangle : a = 3, c = 5. Côté b = ?", "Triangle rectangle : a = 3, hypoténuse c = 5. Côté b = ?"],
  ["Thalès : AB = 3, AC = 5, DE = 6. DF = ?", "Thalès, AB/AC = DE/DF : AB = 3, AC = 5, DE = 6. DF = ?"],
])("%s is shown as %s", (texte, written) => {
  expect(spelledOut(texte)).toBe(written);
});

test("the lines of a method only break before an equals sign", () => {
  // Splitting on the ordinary space leaves non-breaking spaces inside the parts, so each part is a
  // piece that cannot wrap. The next line turns those back into plain spaces for comparison.
  const places = stepByStep("22 + 31 = (31 + 9) + 13 = 40 + 13 = 53").split(" ");
  expect(places.map((part) => part.replace(/\s/g, " "))).toEqual(["22 + 31", "= (31 + 9) + 13", "= 40 + 13", "= 53"]);
});

test.each([
  ["ln(e^5 × e^1) = ?", "ln(e<sup>5</sup> × e<sup>1</sup>) = ?"],
  ["e^(x + 5) = e^7. x = ?", "e<sup>x + 5</sup> = e<sup>7</sup>. x = ?"],
  ["e^(ln 15) = ?", "e<sup>ln 15</sup> = ?"],
  [
    "e^6 ÷ e^2 = e^? ; quel est l'exposant ?",
    "e<sup>6</sup> ÷ e<sup>2</sup> = e<sup>?</sup> ; quel est l&#39;exposant ?",
  ],
  ["f(x) = 4·e^x, f′(0) = ?", "f(x) = 4·e<sup>x</sup>, f′(0) = ?"],
])("the exponents of %s stand above the line", (text, drawn) => {
  expect(withPowers(text).markup).toBe(drawn);
});
