import { IS_MOBILE_APP } from "../../core/device.ts";
import { getLevelLabel } from "../../core/language/labels.ts";
import { runtimeUi } from "../../core/language/runtime-texts.ts";
import { renderUiIcon } from "../../core/look/icons.ts";
import { html, type Markup } from "../../core/screen/markup.ts";
import { buildNumpad } from "../../core/screen/numpad.ts";
import { mathsText } from "../../modes/forge/maths-text.ts";
import { AcademyRules } from "../../rules/academy/room/academy-rules.ts";
import type { AcademyRun } from "../../rules/academy/room/exercise-run.ts";
import { currentExercise, isFinished, isSolving } from "../../rules/exercise-steps.ts";
import { type AcademyExerciseView, presentAcademy } from "../../texts/exercises/present-academy.ts";
import { academyText } from "./academy-text.ts";
import { academyComplete } from "./complete.ts";
import {
  academyAstronomerObservation,
  academyHint,
  academyNext,
  academyPause,
  academyValidate,
  hintsLeft,
  mayObserve,
} from "./series.ts";
import { seriesDetails } from "./series-details.ts";
import { type AcademyStep, type AcademyView, placed } from "./tabs.ts";

/** Calculations are the largest thing on the page, stories are read. */
const STORY_FROM = 26;

export const academyAnswer = (): HTMLInputElement | null => document.querySelector("#academyAnswer");
const typed = () => academyAnswer()?.value.trim() ?? "";

function academyQuestionTitle({ type, target }: AcademyRun["action"]): string {
  const named = (found: { name: string } | undefined, otherwise: string) => academyText(found?.name ?? otherwise);
  switch (type) {
    case "craft":
      return runtimeUi("Fabriquer · {v0}", { v0: named(AcademyRules.theoryRecipe(target), "Votre théorie") });
    case "mentor":
      return runtimeUi("Accompagner · {v0}", { v0: named(AcademyRules.apprentice(target), "Votre apprenti") });
    case "research":
      return academyText(AcademyRules.research(target)?.title ?? "Votre projet personnel");
    case "order":
      return academyText(AcademyRules.order(target)?.title ?? "La commande de votre visiteur");
    case "boss":
      return runtimeUi("Le défi de {v0}", { v0: named(AcademyRules.boss(target), "votre gardien") });
    case "upgrade":
      return runtimeUi("Améliorer · {v0}", { v0: named(AcademyRules.upgrade(target), "") });
    default:
      return named(AcademyRules.mission(target), "Votre mission");
  }
}

export function academySeriesMarkup(view: AcademyView): Markup {
  const { session, does } = view;
  const run = session.run!;
  const { action, index, questions, level } = run;
  const solved = !isSolving(run);
  const shown = presentAcademy(currentExercise(run));
  const isLong = shown.prompt.length > STORY_FROM;
  const end = action.type === "craft" ? runtimeUi("Terminer la fabrication") : runtimeUi("Terminer la mission");
  return html`<header class="academy-order"><p class="panel-kicker">${runtimeUi("{v0} · Sans chronomètre", { v0: getLevelLabel(level) })}</p>
<h2>${academyQuestionTitle(action)}</h2>
<ol class="academy-steps" aria-label="${runtimeUi("Exercices validés")}">${questions.map((_, i) => {
    const isDone = i < index;
    return html`<li class="${isDone && "is-done"}" ${i === index && html`aria-current="step"`}><span aria-hidden="true">${isDone ? renderUiIcon("check") : i + 1}</span><span class="sr-only">${runtimeUi("Exercice {v0}/3", { v0: i + 1 })}</span></li>`;
  })}</ol></header>
<div class="academy-context">${placed("series", view, run)}</div>
<h3 class="question-text ${isLong && "is-long"}" style="--len:${shown.prompt.length}">${mathsText(shown.prompt)}</h3>
${
  solved
    ? html`<div class="method" data-answer="right"><p class="academy-verdict"><span class="verdict-mark">${renderUiIcon("check")}</span>${runtimeUi("Bien joué !")}</p><p>${mathsText(shown.explanation)}</p></div>`
    : answerRow(view, run, shown)
}
${session.message && html`<p class="academy-said ${session.isError && "is-error"}">${mathsText(session.message)}</p>`}
<div class="network-actions academy-ways">${
    solved &&
    html`<button type="button" class="validate-btn academy-next" ${does(isFinished(run) ? academyComplete : academyNext)}>${isFinished(run) ? end : runtimeUi("Exercice suivant")}</button>`
  }<button type="button" class="text-btn" ${does(academyPause)}>${runtimeUi("Enregistrer et revenir à ma salle")}</button></div>
${seriesDetails(view.room, run)}`;
}

function answerRow(
  { session, room, stats, act, does }: AcademyView,
  run: AcademyRun,
  shown: AcademyExerciseView,
): Markup {
  const { choices } = shown;
  const hasSeals = choices.length > 0;
  const check: AcademyStep = (open) => academyValidate(open, typed());
  const typing = IS_MOBILE_APP ? html`readonly inputmode="none"` : html`inputmode="decimal"`;
  const left = hintsLeft(run, room);
  const keepTyped =
    (step: AcademyStep): AcademyStep =>
    (open) => {
      open.typed = typed();
      return step(open);
    };
  return html`${
    hasSeals &&
    html`<div class="academy-seals" role="group" aria-label="${runtimeUi("Choisir le sceau qui atteint la cible")}">${choices.map(
      ({ value, label }) =>
        html`<button type="button" class="tile" ${does((open) => academyValidate(open, String(value)))}><small>${runtimeUi("Sceau {v0}", { v0: value })}</small><strong class="num">${label}</strong></button>`,
    )}</div>`
  }
<div class="answer-row"><label for="academyAnswer">${hasSeals ? runtimeUi("Numéro du sceau choisi") : runtimeUi("Votre réponse")}</label>
<input class="form-input answer-input" id="academyAnswer" type="text" value="${session.typed}" maxlength="40" autocomplete="off" autocapitalize="off" autocorrect="off" spellcheck="false" enterkeyhint="done" aria-describedby="academyAnswerHelp" ${typing}>
${!(IS_MOBILE_APP && !hasSeals) && html`<button type="button" class="validate-btn" ${does(check)}>${renderUiIcon("check")}${runtimeUi("Valider")}</button>`}</div>
<small id="academyAnswerHelp">${hasSeals ? runtimeUi("Touchez le sceau de votre choix ou entrez son numéro : 1, 2 ou 3.") : runtimeUi("Entier, nombre décimal ou fraction.")}</small>
${!hasSeals && buildNumpad("academyAnswer", act(check))}
<div class="academy-help">${
    stats.hints > 0 &&
    html`<button type="button" class="mini-action-btn" ${(!left || run.questionHintUsed) && "disabled"} ${does(keepTyped(academyHint))}>${renderUiIcon("hint")} ${runtimeUi("Un coup de pouce ({v0} {v0|restant|restants})", { v0: left })}</button>`
  }${
    mayObserve(run, room) &&
    html`<button type="button" class="mini-action-btn" ${run.roleHintUsed && "disabled"} ${does(keepTyped(academyAstronomerObservation))}>${renderUiIcon("star")} ${run.roleHintUsed ? runtimeUi("Observation de l’astronome · Utilisée") : runtimeUi("Observation de l’astronome · 1 par combat")}</button>`
  }</div>`;
}
