/*
 * Builds the line that tells whether an answer was right. A right answer is reported without the
 * solution, and `timedOut` is then ignored; otherwise the solution follows, after a timer or an
 * error icon.
 */
import { t } from "../../core/language/legacy-text.ts";
import { runtimeUi } from "../../core/language/runtime-texts.ts";
import { renderUiIcon } from "../../core/look/icons.ts";
import { html, type Markup } from "../../core/screen/markup.ts";

/** "Bravo !" or "Réponse : 12"; when the time has run out, "Temps écoulé ! Réponse : 12". */
export function verdictLine(correct: boolean, solution: number | string, timedOut = false): Markup {
  if (correct) return html`${renderUiIcon("check-circle")} ${t("sm_correct")}`;
  const answer = runtimeUi("Réponse : {v1}", { v1: solution });
  return timedOut
    ? html`${renderUiIcon("timer")} ${t("sm_timeUp")} ${answer}`
    : html`${renderUiIcon("error")} ${answer}`;
}
