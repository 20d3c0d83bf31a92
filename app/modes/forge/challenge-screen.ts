/*
 * Draws a running forge challenge: the order, the progress and the current exercise. Everything is
 * derived from the run and the view on each call, and nothing is changed here. The exercise itself
 * comes from the shared `keptExercise` frame, which receives the forge's answer row and button
 * texts; the answer goes back through `act` to `validate`.
 */
import { runtimeUi } from "../../core/language/runtime-texts.ts";
import { html, type Markup } from "../../core/screen/markup.ts";
import { currentExercise, isSolving } from "../../rules/exercise-steps.ts";
import type { ForgeRun } from "../../rules/forge/run.ts";
import { answerEntry, stepAloud, typedAnswer } from "../session/exercise-parts.ts";
import { hintButton, keptExercise } from "../session/kept-exercises/exercise-screen.ts";
import { validate } from "../session/kept-exercises/solving.ts";
import { artOf, type ForgeView, targetOf } from "./forge-parts.ts";
import { forgeText } from "./forge-session.ts";
import { forgeRegionalMarkup } from "./regional-board.ts";

function forgeChallengeTitle(action: ForgeRun["action"]): string {
  // Only actions that are earned by exercises have a verb here. Another type of challenge needs
  // its own entry, or the title cannot be built.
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
  const { action, index, questions, firstTry } = run;
  const total = questions.length;
  const solved = !isSolving(run);
  // `index` counts the solved exercises. While the third of five is being solved it is 2 and the
  // title shows 3/5; once solved it is 3, and adding one would already announce the next exercise.
  const step = solved ? index : Math.min(index + 1, total);
  // The regional board appears only on an expedition and is told whether the exercise is solved.
  // The bar fills by `index`, so the exercise being worked on is not counted yet.
  return html`<header class="forge-order">${artOf(action)}<div>
<p class="panel-kicker">${action.type === "expedition" ? runtimeUi("Expédition") : runtimeUi("Atelier")}</p>
<h2>${forgeChallengeTitle(action)}</h2>
<p class="forge-note">${runtimeUi("Les ressources seront débitées uniquement à la fin.")}</p></div></header>
<div class="forge-progress"><strong data-task="${stepAloud(step, total)}">${runtimeUi("Exercice {current}/{total}", { current: step, total })}</strong>
<span>${runtimeUi("{done} {done|validé|validés} · {first} du premier coup", { done: index, first: firstTry.filter(Boolean).length })}</span>
<div class="forge-segments" role="progressbar" aria-label="${runtimeUi("Exercices validés")}" aria-valuemin="0" aria-valuemax="${total}" aria-valuenow="${index}">${questions.map((_, i) => html`<i class="${i < index && "is-done"}"></i>`)}</div></div>
${action.type === "expedition" && forgeRegionalMarkup(view, currentExercise(run), action.target, solved)}
${keptExercise(view, {
  entry: () => answerRow(view),
  end: runtimeUi("Terminer la commande"),
  leave: runtimeUi("Enregistrer et revenir à l’atelier"),
})}`;
}

function answerRow(view: ForgeView): Markup {
  const { session, act } = view;
  const entry = {
    id: "forgeAnswer",
    help: runtimeUi("Vous pouvez écrire un entier, un nombre décimal ou une fraction."),
    typed: session.typed,
    check: act((open) => validate(open, typedAnswer())),
  };
  return html`${answerEntry(entry)}
<div class="exercise-help">${hintButton(view)}</div>`;
}
