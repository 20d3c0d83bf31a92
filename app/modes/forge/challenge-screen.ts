import { IS_MOBILE_APP } from "../../core/device.ts";
import { runtimeUi } from "../../core/language/runtime-texts.ts";
import { renderUiIcon } from "../../core/look/icons.ts";
import { html, type Markup } from "../../core/screen/markup.ts";
import { buildNumpad } from "../../core/screen/numpad.ts";
import { currentExercise, isFinished, isSolving } from "../../rules/exercise-steps.ts";
import { material, recipe, workshop, zone } from "../../rules/forge/catalogue.ts";
import type { ForgeRun } from "../../rules/forge/run.ts";
import { presentForge } from "../../texts/exercises/present-exercise.ts";
import { forgeHint, forgeNext, forgePause, forgeValidate, hintsLeft } from "./challenge.ts";
import { forgeComplete } from "./finish-challenge.ts";
import { artOf, type ForgeStep, type ForgeView } from "./forge-parts.ts";
import { forgeText } from "./forge-session.ts";
import { mathsText } from "./maths-text.ts";
import { forgeRegionalMarkup } from "./regional-board.ts";

/** Calculations are the largest thing on the page, stories are read. */
const STORY_FROM = 26;

export const forgeAnswer = (): HTMLInputElement | null => document.querySelector("#forgeAnswer");
const typed = () => forgeAnswer()?.value.trim() ?? "";

export function forgeChallengeTitle({ type, target }: ForgeRun["action"]): string {
  const verb = {
    craft: runtimeUi("Fabriquer"),
    temper: runtimeUi("Renforcer"),
    workshop: runtimeUi("Améliorer"),
    expedition: runtimeUi("Explorer"),
    mine: runtimeUi("Collecter"),
  }[type];
  const thing = recipe(target) ?? workshop(target) ?? zone(target) ?? material(target);
  return `${verb} · ${forgeText(thing!.name)}`;
}

export function forgeChallengeMarkup(view: ForgeView, run: ForgeRun): Markup {
  const { session, does } = view;
  const { action, index, questions, firstTry } = run;
  const total = questions.length;
  const solved = !isSolving(run);
  const exercise = currentExercise(run);
  const { prompt, explanation } = presentForge(exercise);
  const step = solved ? index : Math.min(index + 1, total);
  const isLong = prompt.length > STORY_FROM;
  return html`<header class="forge-order">${artOf(action)}<div>
<p class="panel-kicker">${action.type === "expedition" ? runtimeUi("Expédition") : runtimeUi("Atelier")}</p>
<h2>${forgeChallengeTitle(action)}</h2>
<p class="forge-note">${runtimeUi("Les ressources seront débitées uniquement à la fin.")}</p></div></header>
<div class="forge-progress"><strong>${runtimeUi("Exercice {current}/{total}", { current: step, total })}</strong>
<span>${runtimeUi("{done} {done|validé|validés} · {first} du premier coup", { done: index, first: firstTry.filter(Boolean).length })}</span>
<div class="forge-segments" role="progressbar" aria-label="${runtimeUi("Exercices validés")}" aria-valuemin="0" aria-valuemax="${total}" aria-valuenow="${index}">${questions.map((_, i) => html`<i class="${i < index && "is-done"}"></i>`)}</div></div>
${action.type === "expedition" && forgeRegionalMarkup(view, exercise, action.target, solved)}
<h3 class="question-text ${isLong && "is-long"}" style="--len:${prompt.length}">${mathsText(prompt)}</h3>
${
  solved
    ? html`<div class="method" data-answer="right"><p class="forge-verdict"><span class="verdict-mark">${renderUiIcon("check")}</span>${runtimeUi("Bien joué !")}</p><p>${mathsText(explanation)}</p></div>`
    : answerRow(view, run)
}
${session.message && html`<p class="forge-said ${session.isError && "is-error"}">${mathsText(session.message)}</p>`}
<div class="network-actions forge-ways">${
    solved &&
    html`<button type="button" class="validate-btn forge-next" ${does(isFinished(run) ? forgeComplete : forgeNext)}>${isFinished(run) ? runtimeUi("Terminer la commande") : runtimeUi("Exercice suivant")}</button>`
  }<button type="button" class="text-btn" ${does(forgePause)}>${runtimeUi("Enregistrer et revenir à l’atelier")}</button></div>`;
}

function answerRow({ session, economy, stats, act, does }: ForgeView, run: ForgeRun): Markup {
  const check: ForgeStep = (open) => forgeValidate(open, typed());
  const typing = IS_MOBILE_APP ? html`readonly inputmode="none"` : html`inputmode="decimal"`;
  const left = hintsLeft(run, economy);
  return html`<div class="answer-row"><label for="forgeAnswer">${runtimeUi("Votre réponse")}</label>
<input class="form-input answer-input" id="forgeAnswer" type="text" value="${session.typed}" maxlength="40" autocomplete="off" autocapitalize="off" autocorrect="off" spellcheck="false" enterkeyhint="done" aria-describedby="forgeAnswerHelp" ${typing}>
${!IS_MOBILE_APP && html`<button type="button" class="validate-btn" ${does(check)}>${renderUiIcon("check")}${runtimeUi("Valider")}</button>`}</div>
<small id="forgeAnswerHelp">${runtimeUi("Vous pouvez écrire un entier, un nombre décimal ou une fraction.")}</small>
${buildNumpad("forgeAnswer", act(check))}
${
  stats.hints > 0 &&
  html`<button type="button" class="mini-action-btn forge-hint" ${(!left || run.questionHintUsed) && "disabled"} ${does(
    (open) => {
      open.typed = typed();
      forgeHint(open);
    },
  )}>${renderUiIcon("hint")} ${runtimeUi("Un coup de pouce ({count} {count|restant|restants})", { count: left })}</button>`
}`;
}
