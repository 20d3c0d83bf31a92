import { runtimeUi } from "../../core/language/runtime-texts.ts";
import { renderUiIcon } from "../../core/look/icons.ts";
import { html, type Markup } from "../../core/screen/markup.ts";
import { currentExercise, isFinished, isSolving } from "../../rules/exercise-steps.ts";
import type { ForgeRun } from "../../rules/forge/run.ts";
import { presentForge } from "../../texts/exercises/present-exercise.ts";
import {
  answerEntry,
  exercisePrompt,
  exerciseSaid,
  exerciseSolved,
  nextButton,
  stepAloud,
  typedAnswer,
} from "../session/exercise-parts.ts";
import { forgeHint, forgeNext, forgePause, forgeValidate, hintsLeft } from "./challenge.ts";
import { forgeComplete } from "./finish-challenge.ts";
import { artOf, type ForgeView, targetOf } from "./forge-parts.ts";
import { forgeText } from "./forge-session.ts";
import { forgeRegionalMarkup } from "./regional-board.ts";

function forgeChallengeTitle(action: ForgeRun["action"]): string {
  const verb = {
    craft: runtimeUi("Fabriquer"),
    temper: runtimeUi("Renforcer"),
    workshop: runtimeUi("Améliorer"),
    expedition: runtimeUi("Explorer"),
    mine: runtimeUi("Collecter"),
  }[action.type];
  return `${verb} · ${forgeText(targetOf(action).name)}`;
}

export function forgeChallengeMarkup(view: ForgeView, run: ForgeRun): Markup {
  const { session, act, does } = view;
  const { action, index, questions, firstTry } = run;
  const total = questions.length;
  const solved = !isSolving(run);
  const exercise = currentExercise(run);
  const { prompt, explanation } = presentForge(exercise);
  const step = solved ? index : Math.min(index + 1, total);
  return html`<header class="forge-order">${artOf(action)}<div>
<p class="panel-kicker">${action.type === "expedition" ? runtimeUi("Expédition") : runtimeUi("Atelier")}</p>
<h2>${forgeChallengeTitle(action)}</h2>
<p class="forge-note">${runtimeUi("Les ressources seront débitées uniquement à la fin.")}</p></div></header>
<div class="forge-progress"><strong data-task="${stepAloud(step, total)}">${runtimeUi("Exercice {current}/{total}", { current: step, total })}</strong>
<span>${runtimeUi("{done} {done|validé|validés} · {first} du premier coup", { done: index, first: firstTry.filter(Boolean).length })}</span>
<div class="forge-segments" role="progressbar" aria-label="${runtimeUi("Exercices validés")}" aria-valuemin="0" aria-valuemax="${total}" aria-valuenow="${index}">${questions.map((_, i) => html`<i class="${i < index && "is-done"}"></i>`)}</div></div>
${action.type === "expedition" && forgeRegionalMarkup(view, exercise, action.target, solved)}
${exercisePrompt(prompt)}
${solved ? exerciseSolved(explanation) : answerRow(view, run)}
${exerciseSaid(session)}
<div class="network-actions exercise-ways">${
    solved &&
    (isFinished(run)
      ? nextButton(runtimeUi("Terminer la commande"), act(forgeComplete))
      : nextButton(runtimeUi("Exercice suivant"), act(forgeNext)))
  }<button type="button" class="text-btn" ${does(forgePause)}>${runtimeUi("Enregistrer et revenir à l’atelier")}</button></div>`;
}

function answerRow({ session, economy, stats, act, does }: ForgeView, run: ForgeRun): Markup {
  const left = hintsLeft(run, economy);
  const entry = {
    id: "forgeAnswer",
    help: runtimeUi("Vous pouvez écrire un entier, un nombre décimal ou une fraction."),
    typed: session.typed,
    check: act((open) => forgeValidate(open, typedAnswer())),
  };
  return html`${answerEntry(entry)}
${
  stats.hints > 0 &&
  html`<div class="exercise-help"><button type="button" class="mini-action-btn" ${(!left || run.questionHintUsed) && "disabled"} ${does(
    (open) => {
      open.typed = typedAnswer();
      forgeHint(open);
    },
  )}>${renderUiIcon("hint")} ${runtimeUi("Un coup de pouce ({count} {count|restant|restants})", { count: left })}</button></div>`
}`;
}
