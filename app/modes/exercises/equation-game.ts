// Equations with the unknown X, and in the upper levels systems with X and Y.
import { NIVEAUX, type Niveau } from "../../core/catalogue/tables.ts";
import { labelled, listed } from "../../core/language/joined-texts.ts";
import { t } from "../../core/language/legacy-text.ts";
import { withMinus } from "../../core/language/minus.ts";
import { runtimeUi } from "../../core/language/runtime-texts.ts";
import { renderUiIcon } from "../../core/look/icons.ts";
import { type Fragment, html, type Markup } from "../../core/screen/markup.ts";
import { textOf } from "../session/aloud.ts";
import { parseIntegerAnswer } from "../session/parse-answer.ts";
import { seriesGame } from "../session/series.ts";
import type { AnswerField } from "../session/series-game.ts";
import { calculation } from "./calculation.ts";
import { type EquationQuestion, genererEquation2, getEquationLearningSteps } from "./equations.ts";
import { verdictLine } from "./verdict-line.ts";

/**
 * `fields` and `solution` are handed over while this object is being built, before their lines
 * further down are reached. That works because they are function declarations; as constants they
 * would fail when the module loads.
 */
export const menuEquations2Inconnues = seriesGame<EquationQuestion>({
  id: "equations",
  title: () => `📝 ${t("equations")}`,
  items: (n) => runtimeUi("{n|équation|équations}", { n }),
  inputId: fields,
  question: ({ niveau }) => genererEquation2(niveau),
  show: (equation, { niveau, style }) =>
    html`<h2 class="seq-question">${task(equation, niveau)}</h2>${lines(equation)}${
      style === "calme" && html`<p class="clm-hint">${runtimeUi("Sans chronomètre. Prenez le temps de chercher.")}</p>`
    }`,
  // A single equation has null as `eq2`, and the filter drops it before the texts are joined.
  // `task` may contain tags, so it goes through `textOf` first.
  read: (equation, { niveau }) =>
    labelled(textOf(html`${task(equation, niveau)}`), withMinus(listed([equation.eq1, equation.eq2].filter(Boolean)))),
  written: ({ eq1, eq2 }) =>
    [eq1, eq2]
      .filter(Boolean)
      .map((line) => unbroken(line!))
      .join(" ; "),
  // The typed texts come in the order of `fields`, X first and then Y. With a single unknown
  // `typedY` is undefined, which Number.isNaN does not count as NaN, so only X is checked.
  judge(typed, { x, y }) {
    const [typedX, typedY] = typed.map((text, i) => parseIntegerAnswer(text, i && y !== null ? y : x));
    if (Number.isNaN(typedX) || Number.isNaN(typedY)) {
      // Moves to the empty field, because the keypad has no key for it.
      document.getElementById(Number.isNaN(typedX) ? "eq2InputX" : "eq2InputY")?.focus();
      // Returns no verdict at all, which differs from false: an answer that cannot be read as a
      // number is not judged as wrong here.
      return;
    }
    // Both values of a system must be right; one correct value out of two counts as a mistake.
    return typedX === x && (y === null || typedY === y);
  },
  solution,
  verdict: (equation, correct, { timedOut }) => verdictLine(correct, solution(equation), timedOut),
  explain: (equation) => getEquationLearningSteps(equation).map(unbroken),
  points: ({ streak }) => 10 + 2 * streak,
  boss: () => html`${renderUiIcon("trophy")} ${runtimeUi("BOSS — Points ×3 !")}`,
  clock: {
    // The style "calme" has 0 seconds, in line with its hint that there is no stopwatch. Otherwise
    // the "Collège" group has 40 seconds and the other levels 30.
    seconds: ({ style, niveau }) => (style === "calme" ? 0 : NIVEAUX[niveau].groupe === "Collège" ? 40 : 30),
    soon: 10,
    last: 5,
  },
  pause: { right: 800, wrong: 1500 },
});

/**
 * The ids are repeated in `judge`, which uses them to move the focus, so both places have to
 * change together. The order matters too, because `judge` reads the answers by position.
 */
function fields({ y }: EquationQuestion): AnswerField[] {
  const x = { id: "eq2InputX", label: "X =" };
  return y === null ? [x] : [x, { id: "eq2InputY", label: "Y =" }];
}

/** Prevents line breaks inside an equation. */
const unbroken = (step: string): string => withMinus(step.replace(/([\dXY)=+−×]) (?=[-(\dXY=+−×])/g, "$1\u00a0"));

function solution({ x, y }: EquationQuestion): string {
  return withMinus(y === null ? `X = ${x}` : `X = ${x}, Y = ${y}`);
}

/**
 * Systems are recognised by their second unknown before the level is looked at. The two levels
 * named here get equations with one operation, where the text speaks of a missing number and not
 * of X.
 */
function task({ y }: EquationQuestion, niveau: Niveau): Fragment {
  if (y !== null) return runtimeUi("Trouve les valeurs de X et Y");
  if (niveau === "6eme" || niveau === "5eme") return runtimeUi("Trouve le nombre manquant");
  return html`${runtimeUi("Trouve la valeur de")} <strong>X</strong>`;
}

/** A brace joins the two equations of a system. */
const lines = ({ eq1, eq2 }: EquationQuestion): Markup =>
  eq2 === null ? calculation(eq1) : html`<div class="eq2-system">${calculation(eq1, eq2)}</div>`;
