import { expect, test } from "vitest";
import { formatFractionHtml, fracEq, fracHtml } from "./question-layout.ts";

const op = (text: string) => `<span class="frac-op">${text}</span>`;

test("an equation is drawn part by part and keeps every operand in its text", () => {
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
  const question = { texte, reponse: 1, accept: ["0,1"] };
  expect(formatFractionHtml(question)).toEqual({ ...question, html: `<div class="frac-equation">${inside}</div>` });
  const drawn = { ...question, html: "<b>1</b>" };
  expect(formatFractionHtml(drawn)).toBe(drawn);
});
