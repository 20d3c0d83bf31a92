// The demonstration of a multiplication, step by step. The digits that a step uses are highlighted one after the other, and
// have the same colour in the calculation.

import { labelled } from "../../core/language/joined-texts.ts";
import { uiT } from "../../core/language/localisation.ts";
import { runtimeUi } from "../../core/language/runtime-texts.ts";
import { html, type Markup, NOTHING } from "../../core/screen/markup.ts";
import type { ChapterView } from "./chapter.ts";
import type { TrachtenbergPlan, TrachtenbergStep } from "./columns.ts";
import { trachtenbergApplyNumber, trachtenbergSetNumber, trachtenbergStep, trachtenbergTab } from "./demonstration.ts";
import { hasCorrection, type TrachtenbergLesson } from "./lessons.ts";
import { calculationPieces, presentTrachtenberg } from "./step-words.ts";

/**
 * Draws the rule, the choice of a number and one step in three parts: find the digits, calculate,
 * write. Nothing is remembered here: the buttons change the chapter, which is then drawn again
 * from its plan and step index.
 */
export function demonstrationMarkup({ chapter, does }: ChapterView): Markup {
  const { stepIndex: index, helpFromPractice } = chapter;
  const lesson = presentTrachtenberg(chapter.lesson);
  const plan = presentTrachtenberg(chapter.plan);
  const { number, multiplier, steps } = plan;
  // Closes the way forward at the last step, and there makes the button for practice the main one.
  // Starting again is a step back by the current index, so from index 3 it moves by −3 to 0.
  const last = steps.length - 1;
  // The index must lie within the steps of the current plan. showPlan sets it to 0 with each new
  // plan, because a shorter number has fewer steps.
  const step = steps[index]!;
  return html`<section class="info-panel multiply-rule"><h2>${lesson.title}</h2>
<p class="panel-desc">${runtimeUi("Je pars de la droite et j’avance vers la gauche.")}</p>
${fold("rule", runtimeUi("Règle complète et prérequis"), html`<p>${lesson.rule}</p><p class="panel-desc">${lesson.prerequisites}</p>`)}
${fold("why", runtimeUi("Pourquoi cette règle fonctionne"), html`<p>${lesson.why}</p>`)}</section>
<div class="multiply-choice"><header><h2 class="num">${number} × ${multiplier}</h2>
<p class="panel-kicker">${runtimeUi("Étape {current}/{total} · De droite à gauche", { current: index + 1, total: steps.length })}</p></header>
<div class="field"><label for="trachtenbergNumber">${runtimeUi("Choisir un nombre entier (0 à 999 999)")}</label>
<input class="form-input num" id="trachtenbergNumber" type="text" inputmode="numeric" maxlength="6" autocomplete="off" value="${number}"></div>
<button type="button" class="mini-action-btn" ${does((open) => trachtenbergApplyNumber(open, typedNumber()))}>${runtimeUi("Voir ce calcul")}</button>
<div class="network-actions" role="group" aria-label="${runtimeUi("Autres exemples")}">${lesson.examples.map(
    (example) =>
      html`<button type="button" class="mini-action-btn num" ${does((open) => trachtenbergSetNumber(open, example))}>${example} × ${multiplier}</button>`,
  )}</div></div>
<div class="multiply-step" aria-live="polite" aria-atomic="true"><div class="multiply-parts" data-key="${number}-${multiplier}-${index}" ${roomFor(plan, lesson)}>
<section><h3 tabindex="-1">${runtimeUi("1. Je repère")}</h3>${digitsMarkup(plan, step, lesson)}<p class="panel-desc">${placeNote(step, lesson)}</p></section>
<section><h3>${runtimeUi("2. Je calcule")}</h3>${calculationMarkup(step, lesson)}</section>
<section><h3>${runtimeUi("3. J’écris")}</h3>${writingMarkup(plan, step)}</section></div>
${fold("details", runtimeUi("Voir tous les détails de cette étape"), detailsMarkup(step))}</div>
<div class="multiply-ways"><button type="button" class="mini-action-btn" ${index === 0 && "disabled"} ${does((open) => trachtenbergStep(open, -1))}>${runtimeUi("Étape précédente")}</button>
<button type="button" class="validate-btn" ${index === last && "disabled"} ${does((open) => trachtenbergStep(open, 1))}>${uiT("trachtenberg.next")}</button>
<button type="button" class="text-btn" ${does((open) => trachtenbergStep(open, -open.stepIndex))}>${runtimeUi("Recommencer")}</button></div>
<p class="multiply-onwards"><button type="button" class="${index === last ? "validate-btn" : "mini-action-btn"}" ${does((open) => trachtenbergTab(open, "practice"))}>${
    helpFromPractice ? runtimeUi("Revenir à mon exercice") : runtimeUi("M’entraîner avec cette règle")
  }</button></p>`;
}

/** Reserves the height of the longest step, so that the buttons below do not move. */
function roomFor({ steps }: TrachtenbergPlan, { difficulty }: TrachtenbergLesson): Markup {
  // Counts the lines under the calculation: one for a received carry, and one for each term when
  // the list of terms is shown. A carry and three terms make 4 lines, or 1 in a "discovery"
  // lesson. The conditions are those of calculationMarkup; if they differ, the reserved height is
  // wrong.
  const lines = steps.map(
    ({ carryIn, terms }) => (carryIn && 1) + (difficulty === "discovery" || terms.length < 2 ? 0 : terms.length),
  );
  // The sentence about keeping a carry does not appear in the last step, so that step does not
  // count. One other step with a carry is enough to reserve its place throughout the calculation.
  const carries = steps.some(({ kind, carryOut }) => kind !== "leading" && carryOut > 0);
  return html`style="--terms:${Math.max(...lines)};--carries:${Number(carries)}"`;
}

/**
 * Read when the button is pressed, so it gives what is in the field at that moment. A missing
 * field counts as empty text.
 */
const typedNumber = () => document.querySelector<HTMLInputElement>("#trachtenbergNumber")?.value ?? "";

/** An opened explanation stays open from step to step. */
const fold = (name: string, title: string, content: Markup): Markup =>
  html`<details class="fold" data-fold="${name}" ${document.querySelector(`[data-fold="${name}"][open]`) && "open"}><summary>${title}</summary><div>${content}</div></details>`;

/**
 * Four columns more than digits: for the zeros at both ends, for a longer result on the left, and for the text below the zero
 * on the right.
 */
const columnsOf = ({ inputDigits }: TrachtenbergPlan): Markup => html`style="--columns:${inputDigits.length + 4}"`;

/**
 * Shows the number with the digits of this step marked. The names in `data-from` are those of the
 * terms, which lets a digit and its term have the same colour.
 */
function digitsMarkup(plan: TrachtenbergPlan, step: TrachtenbergStep, lesson: TrachtenbergLesson): Markup {
  const { paddedDigits } = plan;
  const { kind, inputPosition, neighborPosition, carryIn } = step;
  const isCorrected = hasCorrection(lesson);
  // In a rule with a correction the last column works on the first digit again, and the plan holds
  // that digit as the neighbour. For 23 × 9 the padded digits are 0 2 3 0: the mark belongs on the
  // 2 at neighborPosition, not on the zero at inputPosition.
  const endsOnFirst = isCorrected && kind === "leading";
  const current = endsOnFirst ? neighborPosition : inputPosition;
  // Those rules have no neighbour to mark in the last column, nor in the units column, where
  // columnTerms leaves that term out. Marking one would point to a digit that the calculation does
  // not contain.
  const neighbor = endsOnFirst || (isCorrected && kind === "units") ? undefined : neighborPosition;

  const cells = paddedDigits.map((digit, i) => {
    // The zeros at both ends were not typed by the player. They appear just in the step that uses
    // them: the right one as a neighbour at the start, the left one as the current digit at the
    // end.
    const isAdded = i === 0 || i === paddedDigits.length - 1;
    const role = i === current ? "digit" : i === neighbor && "neighbor";
    if (isAdded && !role) return NOTHING;
    const label =
      role === "neighbor"
        ? runtimeUi("À sa droite")
        : role && (endsOnFirst ? runtimeUi("Premier chiffre") : runtimeUi("Ce chiffre"));
    // Column 1 stays free for a result that is longer than the number. For 23 the cells 0 2 3 0
    // take columns 2 to 5 of 6. A received carry is drawn at the current digit and hidden from
    // screen readers, since the calculation says it in words.
    return html`<span class="multiply-digit ${isAdded && "is-added"}" style="--column:${i + 2}" data-from="${role}"><strong class="num">${digit}</strong>${
      i === current && carryIn > 0 && html`<i class="num" data-from="carry" aria-hidden="true">+${carryIn}</i>`
    }${label && html`<small>${label}${isAdded && html`<br>${runtimeUi("Zéro ajouté")}`}</small>`}</span>`;
  });
  return html`<div class="multiply-digits" role="group" aria-label="${runtimeUi("Chiffres utilisés pour cette étape")}" ${columnsOf(plan)}>${cells}</div>`;
}

function placeNote({ kind }: TrachtenbergStep, lesson: TrachtenbergLesson): string {
  const isCorrected = hasCorrection(lesson);
  if (kind === "leading")
    return isCorrected
      ? runtimeUi("Je termine avec le premier chiffre du nombre.")
      : runtimeUi("Pour terminer, on ajoute un zéro à gauche.");
  // What remains after this line is the units column, the first step.
  if (kind === "digit") return runtimeUi("Je pars de la droite et j’avance vers la gauche.");
  return isCorrected
    ? runtimeUi("Je commence par le chiffre tout à droite.")
    : runtimeUi("Pas de chiffre à droite ? On utilise 0.");
}

function calculationMarkup(step: TrachtenbergStep, { difficulty }: TrachtenbergLesson): Markup {
  // A single term would merely repeat the sum, so the list needs at least two, and "discovery"
  // lessons go without it. The hyphen of a negative correction is replaced by a real minus sign.
  const { carryIn: carry, terms } = step;
  return html`${carry > 0 && html`<p data-from="carry">${runtimeUi("Je reporte la retenue {carry}.", { carry })}</p>`}
<p class="multiply-sum num">${calculationPieces(step, { showsZero: false }).map(([text, from]) =>
    from ? html`<span data-from="${from}">${text}</span>` : text,
  )}</p>
${
  terms.length > 1 &&
  difficulty !== "discovery" &&
  html`<ul class="multiply-terms">${terms.map(
    ({ label, value, from }) =>
      html`<li data-from="${from}">${labelled(label, "")}<strong class="num">${String(value).replace("-", "−")}</strong></li>`,
  )}</ul>`
}`;
}

/**
 * Explains what is written and what is kept. A total of 13 writes 3 and keeps 1 for the next step.
 */
function writingMarkup(plan: TrachtenbergPlan, step: TrachtenbergStep): Markup {
  const { kind, total, carryOut: carry, digit, written } = step;
  // The last step has no next column, so its whole total is written, even with two digits. A total
  // of 0 leaves `written` empty, and the text then says that no zero is added on the left.
  const isLast = kind === "leading";
  const said = !isLast
    ? runtimeUi("J’écris {digit} dans la case éclairée.", { digit })
    : written
      ? runtimeUi("J’écris {written} à gauche du résultat.", { written })
      : runtimeUi("Je ne rajoute pas de zéro à gauche.");
  return html`${
    !isLast &&
    carry > 0 &&
    html`<p>${runtimeUi("{total}, c’est {carry} {carry|dizaine|dizaines} et {digit} {digit|unité|unités}.", { total, carry, digit })} <strong data-from="carry">${runtimeUi("Je garde {carry} pour l’étape suivante.", { carry })}</strong></p>`
  }
<p>${said}${written.length > 1 && ` ${runtimeUi("Je conserve tous les chiffres de cette dernière étape.")}`}</p>
${resultMarkup(plan, step)}
${isLast && html`<p class="multiply-equals num">${plan.number} × ${plan.multiplier} = <strong>${plan.result}</strong></p>`}`;
}

/** Uses the same columns as the digits. */
function resultMarkup(plan: TrachtenbergPlan, { kind, partial, written }: TrachtenbergStep): Markup {
  // The digits arrive from the right, so the missing ones are filled up on the left. For 23 × 11 =
  // 253 the steps show "□□3", "□53" and "253".
  const cells = partial.padStart(plan.resultDigits.length, "□");
  // The first cells are still empty, and the digits of this step follow directly after them. At
  // "□53" one cell is empty and one digit was written, so the 5 is marked as new. When the last
  // step writes nothing, no cell is marked.
  const empty = cells.length - partial.length;
  const isLast = kind === "leading";
  // The column of the units digit, which lines the result up below the number. For 23 it is 4,
  // where the 3 stands. The result 253 takes columns 2 to 4, and a result with four digits, such
  // as 99 × 12 = 1188, begins in column 1.
  const units = plan.inputDigits.length + 2;
  return html`<div class="multiply-board"><p class="multiply-caption">${isLast ? runtimeUi("Résultat") : runtimeUi("Le résultat se construit ici")}</p>
<div class="multiply-result num" role="group" aria-label="${labelled(runtimeUi("Partie déjà calculée"), partial)}" ${columnsOf(plan)}>${[
    ...cells,
  ].map((digit, i) => {
    const column = html`style="--column:${units - cells.length + 1 + i}"`;
    return i < empty
      ? html`<span class="is-empty" role="img" aria-label="${runtimeUi("Case encore vide")}" ${column}>${digit}</span>`
      : html`<span class="${i < empty + written.length && "is-new"}" ${column}>${digit}</span>`;
  })}</div>
${!isLast && empty > 0 && html`<p class="panel-desc">${runtimeUi("Les cases vides se rempliront aux étapes suivantes.")}</p>`}</div>`;
}

function detailsMarkup({ explanation, calculation, carryIn, carryOut, written, kind }: TrachtenbergStep): Markup {
  // A written zero is the text "0" and is shown as such; just the empty text of the last step is
  // replaced by words. That step also says that the calculation is finished instead of giving a
  // carry.
  const facts: readonly (readonly [string, string | number])[] = [
    [runtimeUi("Retenue reçue"), carryIn],
    [runtimeUi("J’écris"), written || runtimeUi("Aucun zéro en tête")],
    [runtimeUi("Retenue suivante"), kind === "leading" ? runtimeUi("Terminé") : carryOut],
  ];
  return html`<p>${explanation}</p><p class="num">${calculation}</p>
<dl class="multiply-facts">${facts.map(([name, value]) => html`<div><dt>${name}</dt><dd class="num">${value}</dd></div>`)}</dl>`;
}
