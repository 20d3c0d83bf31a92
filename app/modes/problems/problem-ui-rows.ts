// Texts around a word problem, in French, English, Spanish and Chinese.
import type { Translations } from "../../core/language/text-pack.ts";

/**
 * The slots {detail} and {answer} have the same names in all four columns, and a new text must
 * keep them. The first row has a singular and a plural form, except in Chinese, where one form
 * serves every number.
 */
export const problemRows = (): readonly Translations[] => [
  ["{n|problème|problèmes}", "{n|problem|problems}", "{n|problema|problemas}", "道应用题"],
  ["Indice :", "Hint:", "Pista:", "提示："],
  [
    "✅ Bravo ! Réponse correcte{detail}.",
    "✅ Well done! That’s right{detail}.",
    "✅ ¡Bravo! Respuesta correcta{detail}.",
    "✅ 太棒了！答对了{detail}。",
  ],
  [
    "❌ Réponse attendue : {answer}.",
    "❌ The answer was {answer}.",
    "❌ La respuesta era {answer}.",
    "❌ 正确答案：{answer}。",
  ],
  ["La réponse est {answer}.", "The answer is {answer}.", "La respuesta es {answer}.", "答案是 {answer}。"],
];
