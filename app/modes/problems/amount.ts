import { formatReponse } from "../../core/language/answer-text.ts";
import { getUiLanguage } from "../../core/language/localisation.ts";
import { withMinus } from "../../core/language/minus.ts";
import { unbroken } from "../../core/language/unbroken.ts";
import type { WordProblem } from "./problem.ts";

/** An answer with its unit, as the player's language writes it: "12,5 €", "€12.50", "35%", "8 billes", "8 颗". */
export function answerWithUnit({ answer, unit }: Pick<WordProblem, "answer" | "unit">): string {
  const number = withMinus(formatReponse(answer));
  const language = getUiLanguage();
  if (language === "en" && /^[€$]$/.test(unit)) return `${unit}${number}`;
  const joined = !unit || unit.startsWith("/") || (unit === "%" && (language === "en" || language === "zh"));
  return joined ? `${number}${unit}` : unbroken(`${number} ${unit}`);
}
