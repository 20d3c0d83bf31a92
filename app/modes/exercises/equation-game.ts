// X, and at the lycée X and Y.
import { NIVEAUX } from "../../core/catalogue/tables.ts";
import { t } from "../../core/language/legacy-text.ts";
import { runtimeUi } from "../../core/language/runtime-texts.ts";
import { renderUiIcon } from "../../core/look/icons.ts";
import { html, type Markup } from "../../core/screen/markup.ts";
import { parseIntegerAnswer } from "../session/parse-answer.ts";
import { seriesGame } from "../session/series.ts";
import type { AnswerField, SeriesSession } from "../session/series-game.ts";
import { calculation } from "./calculation.ts";
import { type EquationQuestion, genererEquation2, getEquationLearningSteps } from "./equations.ts";
import { verdictLine } from "./verdict-line.ts";

export const menuEquations2Inconnues = seriesGame<EquationQuestion>({
  id: "equations",
  title: () => `📝 ${t("equations")}`,
  items: () => runtimeUi("équations"),
  inputId: (equation) => fields(equation),
  question: ({ niveau }) => genererEquation2(niveau),
  show: (equation, session) => html`<h2 class="seq-question">${task(equation, session)}</h2>${lines(equation)}`,
  judge(typed, { x, y }) {
    const [typedX, typedY] = typed.map(parseIntegerAnswer);
    if (Number.isNaN(typedX) || Number.isNaN(typedY)) return;
    return typedX === x && (y === null || typedY === y);
  },
  solution,
  verdict: (equation, correct, { timedOut }) => verdictLine(correct, solution(equation), timedOut),
  explain: getEquationLearningSteps,
  points: ({ streak }) => 10 + 2 * streak,
  boss: () => html`${renderUiIcon("trophy")} ${runtimeUi("BOSS — Points ×3 !")}`,
  clock: {
    seconds: ({ style, niveau }) => (style === "calme" ? 0 : NIVEAUX[niveau].groupe === "Collège" ? 40 : 30),
    soon: 10,
    last: 5,
  },
  pause: { right: 800, wrong: 1500 },
});

const fields = ({ y }: EquationQuestion): AnswerField[] => [
  { id: "eq2InputX", label: "X =" },
  ...(y === null ? [] : [{ id: "eq2InputY", label: "Y =" }]),
];

function solution({ x, y }: EquationQuestion): string {
  return y === null ? `X = ${x}` : `X = ${x}, Y = ${y}`;
}

function task({ y }: EquationQuestion, { style, niveau }: SeriesSession<EquationQuestion>): Markup {
  const firstSteps = niveau === "6eme" || niveau === "5eme";
  return html`${
    y !== null
      ? runtimeUi("Trouve les valeurs de X et Y")
      : firstSteps
        ? runtimeUi("Trouve le nombre manquant")
        : html`${runtimeUi("Trouve la valeur de")} <strong>X</strong>`
  }${style === "calme" && html`<small>${runtimeUi("Sans chronomètre. Prenez le temps de chercher.")}</small>`}`;
}

/** Both equations of a system hold at once: a brace joins them. */
const lines = ({ eq1, eq2 }: EquationQuestion): Markup =>
  eq2 === null ? calculation(eq1) : html`<div class="eq2-system">${calculation(eq1, eq2)}</div>`;
