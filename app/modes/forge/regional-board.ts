// In an expedition, the exercise is a picture of the region with three answers to choose from.

import { listed } from "../../core/language/joined-texts.ts";
import { runtimeUi } from "../../core/language/runtime-texts.ts";
import { renderUiIcon } from "../../core/look/icons.ts";
import { html, type Markup, NOTHING } from "../../core/screen/markup.ts";
import { numpadDecimalSeparator } from "../../core/screen/numpad.ts";
import { withComma } from "../../rules/forge/exercise-kind.ts";
import { choices, type RegionalVisual, regionalVisual } from "../../rules/forge/regional-exercises.ts";
import type { StoredQuestion } from "../../rules/forge/run.ts";
import { validate } from "../session/kept-exercises/solving.ts";
import { mathsText } from "../session/maths-text.ts";
import type { ForgeView } from "./forge-parts.ts";
import { equationWith } from "./regional-equation.ts";

/** The rules return numbers with a French decimal comma. */
const written = (text: string) => text.replaceAll(",", numpadDecimalSeparator());

/**
 * Each region has its own title and question. The last pair has no condition, so it also serves
 * any region not named above.
 */
const words = (region: string): readonly [title: string, hint: string] => {
  if (region === "grove")
    return [runtimeUi("Les provisions de la clairière"), runtimeUi("Quelle caisse porte le bon nombre ?")];
  if (region === "quarry")
    return [runtimeUi("La machine de la carrière"), runtimeUi("Quel nombre remet les rouages en marche ?")];
  return [runtimeUi("La constellation des nombres"), runtimeUi("Quel nombre allume la dernière étoile ?")];
};

/** Returns nothing when the exercise has no picture. Its answer is then typed as usual. */
export function forgeRegionalMarkup(
  { does }: ForgeView,
  question: StoredQuestion,
  region: string,
  solved: boolean,
): Markup {
  // The stored question alone decides whether there is a picture; the region only selects how it
  // is told.
  const visual = regionalVisual(question, region);
  if (!visual) return NOTHING;
  const [title, hint] = words(region);
  // Written once and used three times: on the button, in its label and as the value given to
  // `validate`. The player is therefore judged by exactly what was shown. A solved exercise has no
  // choices left, and its buttons disappear.
  const answers = solved ? [] : choices(question).map((value) => written(withComma(value)));
  // The picture is hidden from screen readers, which get the title, the hint and a label on each
  // button instead. Its "?" gives way to the answer once the exercise is solved.
  return html`<section class="forge-board ${solved ? "is-solved" : "exercise-choices"}" data-mechanic="${visual.mechanic}">
<div><h3>${title}</h3><p class="panel-desc">${hint}</p></div>
<div class="forge-picture" aria-hidden="true">${picture(visual, solved ? withComma(question.answer) : "?")}</div>
${
  answers.length > 0 &&
  html`<div class="tiles" data-task="${listed(answers)}">${answers.map(
    (value) =>
      html`<button type="button" class="tile" aria-label="${runtimeUi("Choisir {value}", { value })}" ${does((session) => validate(session, value))}>${mathsText(value)}</button>`,
  )}</div>`
}</section>`;
}

/**
 * The crates of "supplies" look the same before and after solving, so they use neither the labels
 * nor the answer.
 */
const CRATES = ["leaf", "bag", "gem"] as const;

/**
 * Draws one of three forms. "missing" has a single label, the whole equation, into which the
 * answer is put. "supplies" shows the crates. Otherwise each label becomes a star, and the one
 * that reads "?" takes the answer: 2, 4, ? with the answer 6 shows 2, 4, 6.
 */
function picture({ mechanic, labels }: RegionalVisual, answer: string): Markup {
  // The answer goes in before `written`, so that its decimal comma is changed along with those of
  // the equation.
  if (mechanic === "missing")
    return html`${renderUiIcon("settings")}<strong>${mathsText(written(equationWith(answer, labels[0]!)))}</strong>${renderUiIcon("settings")}`;
  if (mechanic === "supplies") return html`${CRATES.map((icon) => html`<span>${renderUiIcon(icon)}</span>`)}`;
  return html`${labels.map((label) => html`<span>${renderUiIcon("star")}${mathsText(written(label === "?" ? answer : label))}</span>`)}`;
}
