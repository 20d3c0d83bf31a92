// The card of the first visitor's order: the things needed, the costs and rewards, and one button.

import { uiNumber } from "../../core/language/localisation.ts";
import { runtimeUi } from "../../core/language/runtime-texts.ts";
import { renderUiIcon } from "../../core/look/icons.ts";
import { html, type Markup } from "../../core/screen/markup.ts";
import { academyActionButton, academyAmounts, amountsOf } from "../session/academy-parts.ts";
import { ART, academyArt, compassArt, furnitureArt, visitorArt } from "../session/academy-pictures.ts";
import type { FirstOrderStep } from "../session/first-order.ts";
import type { AcademyView } from "../session/tabs.ts";

/**
 * Takes a positive amount and adds the sign itself, as does `more`, so costs and rewards are
 * passed without one.
 */
const less = (amount: number) => `−${uiNumber(amount)}`;
const more = (amount: number) => `+${uiNumber(amount)}`;

/**
 * Everything shown follows from the step that is passed in, and nothing is stored here. The cost
 * block falls back to a hidden sentence for screen readers when there is nothing to pay, while the
 * reward block is left out when it would be empty.
 */
export function firstOrderCard(view: AcademyView, step: FirstOrderStep): Markup {
  const { stage, action, details, completed, reward, given, made } = step;
  // Gathering is not one of the three listed steps, so it is counted towards the step it serves.
  // Before the delivery, `completed[1]` is false and it belongs to crafting at index 0; afterwards
  // it belongs to the upgrade at index 2.
  const current = stage === "gather" ? (completed[1] ? 2 : 0) : { craft: 0, deliver: 1, upgrade: 2 }[stage];
  const steps = [runtimeUi("Fabriquer"), runtimeUi("Livrer"), runtimeUi("Améliorer")];
  return html`<section class="academy-order-card" data-stage="${stage}" aria-label="${runtimeUi("Votre première commande")}">
<header>${visitorArt("herbalist")}<div><h2>${runtimeUi("Lina l’herboriste")}</h2><p>${firstOrderLine(step)}</p></div></header>
<ol class="academy-steps">${steps.map((label, i) => {
    const isDone = completed[i];
    return html`<li class="${isDone && "is-done"}" ${i === current && html`aria-current="step"`}><span aria-hidden="true">${isDone ? renderUiIcon("check") : i + 1}</span>${label}${isDone && html`<span class="sr-only">${runtimeUi("Terminé")}</span>`}</li>`;
  })}</ol>
<div class="academy-order-step">${objectOf(step)}<div class="academy-order-amounts">${
    given || amountsOf(details.cost).length
      ? html`<p>${runtimeUi("Coût")}</p>${academyAmounts(details.cost, less, given)}`
      : html`<p class="sr-only">${runtimeUi("Aucune ressource à dépenser")}</p>`
  }${
    (made || amountsOf(reward).length > 0) &&
    html`<p>${stage === "gather" ? runtimeUi("Gains minimums") : runtimeUi("À gagner")}</p>${academyAmounts(reward, more, made)}`
  }</div></div>
${academyActionButton(view, action, html`${buttonLabel(stage)}${stage !== "deliver" && html`<small>${runtimeUi("3 exercices")}</small>`}`)}
${details.error && html`<p class="academy-note">${details.error}</p>`}</section>`;
}

/** The visitor's text for the current step. */
export function firstOrderLine({ stage, description }: FirstOrderStep): string {
  // Three stages have a fixed sentence. Gathering depends on what is needed, so its text comes
  // from the step.
  if (stage === "craft") return runtimeUi("Aidez-moi à retrouver ma serre !");
  if (stage === "deliver") return runtimeUi("Une boussole ! Je peux vous offrir des matériaux.");
  return stage === "upgrade" ? runtimeUi("À vous d’installer vos premiers pupitres !") : description;
}

/**
 * The object must have a label for every stage, so a new stage without one fails the type check.
 */
const buttonLabel = (stage: FirstOrderStep["stage"]): string =>
  ({
    craft: runtimeUi("Fabriquer"),
    deliver: runtimeUi("Livrer"),
    upgrade: runtimeUi("Installer"),
    gather: runtimeUi("Récolter"),
  })[stage];

function objectOf({ stage, missing }: FirstOrderStep): Markup {
  // Shows the first missing resource, whose id is the first item of its pair. A step at this stage
  // must therefore have at least one missing entry.
  if (stage === "gather") return academyArt(ART[missing[0]![0]]);
  // Crafting and delivering share the picture of the compass, since it is the same object made and
  // then handed over.
  return stage === "upgrade" ? furnitureArt("desks", 1) : compassArt();
}
