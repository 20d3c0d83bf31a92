/*
 * Writes a problem's answer with its unit, choosing the decimals, the side of the unit and the
 * spacing by language.
 */
import { formatReponse, withHundredths } from "../../core/language/answer-text.ts";
import { getUiLanguage } from "../../core/language/localisation.ts";
import { unbroken } from "../../core/language/unbroken.ts";
import type { WordProblem } from "./problem.ts";

const MONEY = /^(?:[€$]|欧元|美元)$/;

/** The answer with its unit, as it is written in the player's language: "12,50 €", "€12.50", "35%", "8 billes", "8 颗". */
export function answerWithUnit({ answer, unit }: Pick<WordProblem, "answer" | "unit">): string {
  // Only fractional sums of money get two decimals: 12.5 becomes "12,50" in French, while 12 stays
  // "12".
  const cents = typeof answer === "number" && !Number.isInteger(answer) && MONEY.test(unit);
  const number = cents ? withHundredths(answer) : formatReponse(answer);
  const language = getUiLanguage();
  if (language === "en" && /^[€$]$/.test(unit)) return `${unit}${number}`;
  // An empty unit or one such as "/20" is joined without a space.
  const joined = !unit || unit.startsWith("/") || (unit === "%" && (language === "en" || language === "zh"));
  return joined ? `${number}${unit}` : unbroken(`${number} ${unit}`);
}
