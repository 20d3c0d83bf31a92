/*
 * Checks how French questions are shown in four languages, first as plain texts, then as question
 * objects with drawings and hints. In the table the French input is also the expected French
 * output, so any change to it fails. The object test looks at its source again afterwards, because
 * the translation must work on a copy.
 */
import { expect, test } from "vitest";
import { presentClassicQuestion, presentClassicText } from "./classic-questions.ts";

// The last rows have no translation. The bare sum still gets decimal points in English and
// Chinese, the trailing space keeps "Double de 2 " from matching, and the Roman numerals are left
// alone.
test.each([
  ["👁️ Réponse : −4,5", "👁️ Answer: −4.5", "👁️ Respuesta: −4,5", "👁️ 答案：−4.5"],
  ["Double de 2,5", "Double 2.5", "El doble de 2,5", "2.5 的两倍"],
  [
    "1 jour 5 h = ? heures en tout",
    "1 day 5 h = ? hours in total",
    "1 día 5 h = ? horas en total",
    "1 天 5 小时 = 共多少小时？",
  ],
  [
    "2 semaines 1 jour = ? jours en tout",
    "2 weeks 1 day = ? days in total",
    "2 semanas 1 día = ? días en total",
    "2 周 1 天 = 共多少天？",
  ],
  [
    "1 sem. 2 j 12 h 30 min + 3 h 20 min = 1 sem. 2 j 15 h ? min",
    "1 wk 2 d 12 h 30 min + 3 h 20 min = 1 wk 2 d 15 h ? min",
    "1 sem. 2 d 12 h 30 min + 3 h 20 min = 1 sem. 2 d 15 h ? min",
    "1 周 2 天 12 小时 30 分钟 + 3 小时 20 分钟 = 1 周 2 天 15 小时 ? 分钟",
  ],
  ["🎁 ⏱️ Cadeau", "🎁 ⏱️ Gift", "🎁 ⏱️ Regalo", "🎁 ⏱️ 礼物"],
  [
    "Bonne réponse = ⏱️ +5 secondes",
    "Correct answer = ⏱️ +5 seconds",
    "Respuesta correcta = ⏱️ +5 segundos",
    "答对获得 ⏱️ +5 秒",
  ],
  ["3,5  +  2,25", "3.5  +  2.25", "3,5  +  2,25", "3.5  +  2.25"],
  ["Double de 2 ", "Double de 2 ", "Double de 2 ", "Double de 2 "],
  ["XIV + VII", "XIV + VII", "XIV + VII", "XIV + VII"],
])("presents %s", (french, ...others) => {
  expect(["fr", "en", "es", "zh"].map((language) => presentClassicText(french, language))).toEqual([french, ...others]);
});

test("a translated copy is returned, and the question itself stays French", () => {
  // Only the class name matters: it marks the drawing as one to be replaced when the text changes.
  const drawn = '<div class="frac-equation">…</div>';
  const question = { texte: "3/4 de 12 = ?", reponse: 9, html: drawn, operation: "fraction" } as const;
  const [french, english, spanish] = ["fr", "en", "es"].map((language) => presentClassicQuestion(question, language));
  expect(french).toEqual(question);
  // The Spanish wording equals the French, so the original drawing is kept as well.
  expect(spanish).toEqual(question);
  expect(english).toMatchObject({ texte: "3/4 of 12 = ?", reponse: 9, operation: "fraction" });
  expect(english!.html).toContain('aria-label="3/4 of 12 = ?"');
  // The final "?" has no slash, so it stays among the words instead of becoming a fraction.
  expect(english!.html).toContain('<span class="frac-den">4</span></span><span> of 12 = ?</span></span></div>');
  expect(question.texte).toBe("3/4 de 12 = ?");

  // This text reads the same in English, so only the hint inside the markup may change.
  const trap = {
    texte: "3 ? 4 = 12",
    html: '<p>3 ? 4</p><div class="special-question-hint">Tape 1 pour +, 2 pour −, 3 pour ×</div>',
  };
  expect(presentClassicQuestion(trap, "en").html).toBe(
    '<p>3 ? 4</p><div class="special-question-hint">Enter 1 for +, 2 for −, 3 for ×</div>',
  );
  expect(presentClassicQuestion(undefined, "en")).toBeUndefined();
  expect(presentClassicQuestion({}, "en")).toEqual({ texte: "" });
});
