/*
 * Builds the practice part of a lesson as markup, in one of three states: an introduction, an open
 * or answered question, and the results. The state is read from chapter.practice at each drawing,
 * and nothing is kept here. The buttons hand the chapter to the functions of the practice module,
 * which change the run and so decide what the next drawing shows.
 */
import { IS_MOBILE_APP } from "../../core/device.ts";
import { runtimeUi } from "../../core/language/runtime-texts.ts";
import { renderUiIcon } from "../../core/look/icons.ts";
import { html, type Markup } from "../../core/screen/markup.ts";
import { buildNumpad } from "../../core/screen/numpad.ts";
import { selectField } from "../../core/screen/select-field.ts";
import { renderSpecialProgressionMarkup } from "../../game/rewards/learning-rewards.ts";
import { resultPanel } from "../session/result-panel.ts";
import type { Chapter, ChapterView, PracticeRun } from "./chapter.ts";
import { trachtenbergTab } from "./demonstration.ts";
import {
  CALCULATIONS,
  carryStep,
  trachtenbergComplete,
  trachtenbergPracticeNext,
  trachtenbergRestartPractice,
  trachtenbergShowHelp,
  trachtenbergStartPractice,
  trachtenbergValidate,
} from "./practice.ts";

export function practiceMarkup(view: ChapterView): Markup {
  const run = view.chapter.practice;
  // No run means that no series was started, or that it was restarted. A run with five right
  // answers still shows its question until it has been saved, because completed is set only then.
  if (!run) return introduction(view);
  return run.completed ? results(view, run) : question(view, run);
}

// ---- before the series

function introduction({ chapter, does }: ChapterView): Markup {
  // The first value of a pair must be a length that Chapter allows, and the second is its
  // translated label. The chosen length is used when the series starts.
  const lengths: readonly (readonly [Chapter["digits"], string])[] = [
    [2, runtimeUi("Découverte · 2 chiffres")],
    [3, runtimeUi("Entraînement · 3 chiffres")],
    [4, runtimeUi("Approfondissement · 4 chiffres")],
  ];
  // The tabindex of -1 lets a script put the focus on the heading without adding it to the tab
  // order.
  return html`<section class="multiply-practice"><h2 tabindex="-1">${runtimeUi("Cinq calculs pour essayer la règle")}</h2>
<p>${runtimeUi("Choisissez la longueur des nombres. Vous pouvez prendre votre temps, demander une démonstration et corriger une erreur.")}</p>
<p class="panel-desc">${runtimeUi("Cette activité facultative développe une technique de calcul ; les niveaux de difficulté ci-dessous désignent la longueur des nombres, pas une classe scolaire.")}</p>
${carryExercise(chapter)}
<div class="multiply-start">${selectField({ id: "trachtenbergDigits", label: runtimeUi("Longueur des nombres"), value: chapter.digits, options: lengths })}
<button type="button" class="validate-btn" ${does(trachtenbergStartPractice)}>${runtimeUi("Commencer les 5 calculs")}</button></div>
<p class="panel-desc">${runtimeUi("Seule une série terminée rejoint la progression. Ouvrir le cours ou changer les exemples ne rapporte pas d’XP.")}</p></section>`;
}

function carryExercise({ lesson, carrySolved }: Chapter): Markup {
  // The step is calculated again at each drawing. carryStep uses a fixed number, so the total
  // shown here belongs to the same step that trachtenbergValidateCarry checks.
  const { total, digit, carryOut: carry } = carryStep(lesson);
  // The name also forms the id, which ties the label to its input. The lengths allow one character
  // for the digit and two for the carry.
  const field = (name: string, label: string, length: number) =>
    html`<div class="field"><label for="trachtenberg-${name}">${label}</label><input class="form-input num" id="trachtenberg-${name}" name="${name}" type="text" inputmode="numeric" maxlength="${length}" autocomplete="off" required></div>`;
  return html`<section class="info-panel multiply-carry"><h3>${runtimeUi("Une retenue pour commencer")}</h3>
<p>${runtimeUi("Une étape donne {total}. Quel chiffre écrivez-vous et quelle retenue gardez-vous ?", { total })}</p>
${
  carrySolved
    ? html`<p class="is-right-text">${renderUiIcon("check")} ${runtimeUi("J’écris {digit} et je garde {carry}.", { digit, carry })}</p>`
    : html`<form>${field("digit", runtimeUi("Chiffre à écrire"), 1)}${field("carry", runtimeUi("Retenue à garder"), 2)}<button class="mini-action-btn">${runtimeUi("Valider")}</button></form>`
}</section>`;
}

// ---- the series

const sumOf = ({ number, multiplier, result }: PracticeRun["plans"][number]) => `${number} × ${multiplier} = ${result}`;

/**
 * Draws the current calculation. Before the right answer it offers the field, the keypad and the
 * help; afterwards it offers the product and one button to go on.
 */
function question({ act, does }: ChapterView, run: PracticeRun): Markup {
  const { plans, index, answered, firstTry } = run;
  // The index stays within the plans, because trachtenbergPracticeNext refuses to go past the last
  // one.
  const plan = plans[index]!;
  const asked = `${plan.number} × ${plan.multiplier} = ?`;
  // The last question needs the other button: only trachtenbergComplete saves the series, and
  // trachtenbergPracticeNext does nothing at this index.
  const isLast = index === CALCULATIONS - 1;
  // Shared by the button and the keypad. The field is looked up when the check runs, as it does
  // not exist yet while the markup is being built. It is emptied after a right or wrong number,
  // but a text that is no valid number stays there to be corrected.
  const check = (chapter: Chapter) => {
    const field = document.querySelector<HTMLInputElement>("#trachtenbergAnswer");
    if (field && trachtenbergValidate(chapter, field.value)) field.value = "";
  };
  // In the mobile app the field is readonly and asks for no system keyboard, so that digits come
  // from the keypad drawn below it. The confirm button beside the field is left out there too.
  const typing = IS_MOBILE_APP ? html`readonly inputmode="none"` : html`inputmode="numeric"`;
  // The key differs before and after the right answer, for example 0-false, 0-true, then 1-false.
  // In the bar, firstTry gets one entry per solved calculation, so its length is the progress:
  // three entries give 60%. Its true entries are the smaller count shown at the bottom. The factor
  // 20 is 100 divided by five calculations and must change together with CALCULATIONS.
  return html`<section class="multiply-question" data-key="${index}-${String(answered)}">
<div class="multiply-progress"><p class="panel-kicker">${runtimeUi("Calcul {current}/5 · Sans chronomètre", { current: index + 1 })}</p>
<div class="bar" role="progressbar" aria-label="${runtimeUi("Calculs validés")}" aria-valuemin="0" aria-valuemax="${CALCULATIONS}" aria-valuenow="${firstTry.length}"><span style="inline-size:${20 * firstTry.length}%"></span></div></div>
<h2 class="question-text" style="--len:${asked.length}">${plan.number} <span class="op">×</span> ${plan.multiplier} <span class="op">=</span> <span class="unknown">?</span></h2>
${
  answered
    ? html`<p class="multiply-right" data-answer="right"><span class="verdict-mark">${renderUiIcon("check")}</span><span><strong>${runtimeUi("Exact !")}</strong> <span class="num">${sumOf(plan)}.</span></span></p>
<button type="button" class="validate-btn multiply-next" ${does(isLast ? trachtenbergComplete : trachtenbergPracticeNext)}>${isLast ? runtimeUi("Terminer la série") : runtimeUi("Calcul suivant")}</button>`
    : html`<div class="answer-row"><label for="trachtenbergAnswer">${runtimeUi("Votre résultat")}</label>
<input class="form-input answer-input" id="trachtenbergAnswer" type="text" placeholder=" " maxlength="12" autocomplete="off" enterkeyhint="done" ${typing}>
${!IS_MOBILE_APP && html`<button type="button" class="validate-btn" ${does(check)}>${renderUiIcon("check")}${runtimeUi("Valider")}</button>`}</div>
${buildNumpad("trachtenbergAnswer", act(check))}
<button type="button" class="mini-action-btn" ${does(trachtenbergShowHelp)}>${renderUiIcon("hint")}${runtimeUi("Comprendre ce calcul pas à pas")}</button>`
}
<p class="panel-desc">${runtimeUi("{count} {count|calcul validé|calculs validés} du premier essai, sans démonstration.", { count: firstTry.filter(Boolean).length })}</p></section>`;
}

/**
 * Shown only after a successful save. Replaying sets the run back to null, which leads to the
 * introduction and not directly to a new question.
 */
function results({ act }: ChapterView, { plans, firstTry, record }: PracticeRun): Markup {
  // Counts the true entries only: [true, false, true, true, true] gives 4 of 5 and the happy face.
  // The celebrating face needs all five.
  const count = firstTry.filter(Boolean).length;
  return html`${resultPanel({
    label: runtimeUi("Les cinq calculs sont validés"),
    heading: runtimeUi("Les cinq calculs sont validés"),
    content: html`<p>${runtimeUi("{count}/5 du premier essai, sans démonstration. Les calculs retravaillés font aussi partie de votre apprentissage.", { count })}</p>`,
    earned: record,
    buttons: [
      ["replay", runtimeUi("Refaire une série"), act(trachtenbergRestartPractice)],
      ["book", runtimeUi("Revoir la règle"), act((chapter) => trachtenbergTab(chapter, "demo"))],
    ],
    face: count === CALCULATIONS ? "celebrate" : "happy",
  })}
${renderSpecialProgressionMarkup(record)}
<ol class="multiply-sums num">${plans.map((plan) => html`<li>${sumOf(plan)}</li>`)}</ol>`;
}
