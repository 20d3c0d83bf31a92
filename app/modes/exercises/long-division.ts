// The game of long divisions: a complete division with one missing value.

import { formatReponse } from "../../core/language/answer-text.ts";
import { _ti18nFormat, t } from "../../core/language/legacy-text.ts";
import { runtimeUi } from "../../core/language/runtime-texts.ts";
import { typedNumber } from "../../core/language/typed-number.ts";
import { renderUiIcon, renderUiLabel } from "../../core/look/icons.ts";
import { offerScreens } from "../../core/page.ts";
import { redraw } from "../../core/screen/actions.ts";
import { html, type Markup, trusted } from "../../core/screen/markup.ts";
import { DIVISION_POSEE_LEVELS } from "../../home/pages/games.ts";
import { seriesGame } from "../session/series.ts";
import { readDivision, renderDivisionPoseeVisual } from "./division-drawing.ts";
import { genererDivisionPosee, type LongDivisionProblem } from "./division-questions.ts";
import { buildDivisionExplanationHtml, divisionPoseePromptHtml, divisionPromptText } from "./division-texts.ts";

/**
 * One problem object passes through all these callbacks. The sheet is drawn with its gap first and
 * drawn again from the same problem once there is an outcome, so the callbacks must not change it.
 */
const menuDivisionPosee = seriesGame<LongDivisionProblem>({
  id: "division_posee",
  title: () => `➗ ${t("longDivision")}`,
  subtitle: () => t("sm_longDivisionDesc"),
  levels: DIVISION_POSEE_LEVELS,
  styles: ["calme", "normal", "endurant", "expert", "vies", "contre_montre"],
  // The part in braces picks the singular or the plural by `n`.
  items: (n) => runtimeUi("{n|division|divisions}", { n }),
  question: ({ niveau }) => genererDivisionPosee(niveau),
  show: (problem) => html`<h2 class="question-text is-long">${divisionPoseePromptHtml(problem)}</h2>
<div class="dp-sheet">${renderDivisionPoseeVisual(problem)}</div>`,
  // Joins the question with a description of the drawing, as the question alone does not contain
  // the numbers of the sheet.
  read: (problem) => `${divisionPromptText(problem)} ${readDivision(problem)}`,
  inputId: "dpAnswerInput",
  // Returns undefined, not false, when the input is no number, so an empty or unreadable field is
  // kept apart from a wrong answer.
  judge([typed], { answer }) {
    const value = typedNumber(typed, answer);
    return Number.isFinite(value) ? value === answer : undefined;
  },
  // A wrong answer is parsed again, so the message shows it in the same format as other numbers.
  // `youAnswered` is a constant declared further down, so this must not run while the module is
  // still loading.
  verdict: ({ answer }, correct, { typed }) =>
    correct
      ? html`<strong>${renderUiLabel(runtimeUi("✅ Bravo ! La valeur était bien {answer}.", { answer }))}</strong>`
      : youAnswered(formatReponse(typedNumber(typed[0], answer)), answer),
  // "asked" keeps the gap, any other outcome fills it in. If the sheet is no longer on the page,
  // nothing happens.
  reveal(problem, outcome) {
    const sheet = document.querySelector(".dp-sheet");
    if (sheet) redraw(sheet, renderDivisionPoseeVisual(problem, outcome !== "asked"));
  },
  // At this time the division above is already complete.
  explain: (problem) =>
    html`<p>${t("dp_intro")}</p><ol class="dp-explanation">${buildDivisionExplanationHtml(problem)}</ol>`,
  explainsMistakes: true,
  pause: { right: 800, wrong: 1200 },
  // The bonus for a streak stops at 8: no streak gives 12 points, a streak of 3 gives 15, and 8 or
  // more give 20.
  points: ({ streak }) => 12 + Math.min(8, streak),
});

/** The translated text contains tags, so the sign is replaced here. */
const youAnswered = (answer: string, correct: number): Markup =>
  trusted(_ti18nFormat(t("dp_you_answered"), { answer, correct }).replace("❌", renderUiIcon("close").markup));

offerScreens({ menuDivisionPosee });
