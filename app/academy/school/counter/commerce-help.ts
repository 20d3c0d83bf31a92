// The card with the steps from the first invention to the first reward, and the next of them.

import { runtimeUi } from "../../../core/language/runtime-texts.ts";
import { renderUiIcon } from "../../../core/look/icons.ts";
import { html, type Markup } from "../../../core/screen/markup.ts";
import type { CommerceStepId } from "../../../rules/academy/commerce-record.ts";
import { academyPanel } from "../../session/academy-parts.ts";
import type { AcademyView } from "../../session/tabs.ts";
import { schoolState } from "../school-state.ts";
import { academyCommerceTutorialAction, commerceGuide } from "./commerce-guide.ts";
import { isMarketBusy } from "./market-parts.ts";

/**
 * Passes on the false of the inner card, so that no empty panel is drawn. A skipped guide still
 * gets its panel, which then holds just the button to reopen it.
 */
export function academyCommerceHelpMarkup(view: AcademyView): Markup | false {
  const card = academyCommerceTutorialMarkup(view);
  return (
    card &&
    academyPanel(view, "commerceHelp", { icon: "help", heading: runtimeUi("Aide pour le comptoir"), content: card })
  );
}

/** The name of a step in the list, and the label of its button. */
const wordsOf = (id: CommerceStepId): readonly [name: string, way: string] =>
  (
    ({
      craft: [runtimeUi("Fabriquer"), runtimeUi("Retrouver les recettes")],
      school: [runtimeUi("Rejoindre"), runtimeUi("Retrouver mon école")],
      deposit: [runtimeUi("Déposer"), runtimeUi("Préparer mon premier dépôt")],
      sale: [runtimeUi("Vendre"), runtimeUi("Retrouver la commande")],
      reward: [runtimeUi("Décorer"), runtimeUi("Découvrir la boutique")],
    }) as const
  )[id];

/**
 * Draws one of three states: nothing, the button to reopen, or the full card with its steps. The
 * order of the checks matters, because a skipped guide shows the button even when all its steps
 * are complete.
 */
function academyCommerceTutorialMarkup(view: AcademyView): Markup | false {
  const { session, does } = view;
  // The guide speaks of the player's own progress, so it is left out while memberView is set.
  if (schoolState(session).memberView !== null) return false;
  const { steps, nextStep, complete, skipped } = commerceGuide(view);
  // The kind is typed from the action's own parameter, so a button for an unknown kind does not
  // compile. The button is disabled while the market is busy, and the action checks the state
  // again when it runs.
  const button = (kind: Parameters<typeof academyCommerceTutorialAction>[1], look: string, label: Markup) =>
    html`<button type="button" class="${look}" data-academy-commerce="${kind}" ${isMarketBusy(session) && "disabled"} ${does((open) => academyCommerceTutorialAction(open, kind))}>${label}</button>`;
  if (skipped)
    return button(
      "reopen",
      "mini-action-btn",
      html`${renderUiIcon("book")}${runtimeUi("Reprendre le parcours du commerce")}`,
    );

  // nextStep is the same object as its entry in steps, so the comparison by identity finds the
  // current one. Steps can be completed out of order: with craft and deposit done, the marks read
  // check, 2, check, 4, 5, and school is the current step. Screen readers get the full label,
  // while the mark and the short name are hidden from them. Without a next step, a closing
  // sentence replaces the button, and the button to skip is gone.
  return html`<section class="commerce ${complete && "is-complete"}"><header><span class="commerce-seal">${renderUiIcon(complete ? "check-circle" : "compass")}</span><div><p class="panel-kicker">${runtimeUi("Le parcours du commerce")}</p><h3>${complete ? runtimeUi("Votre première boucle est accomplie !") : runtimeUi("De l’idée à votre première découverte")}</h3></div>${!complete && button("skip", "text-btn", html`${runtimeUi("Passer ce guide")}`)}</header>
<ol class="commerce-steps" aria-label="${runtimeUi("Les cinq étapes du commerce")}">${steps.map(
    (step, i) =>
      html`<li class="${step.complete && "is-done"}" ${step === nextStep && html`aria-current="step"`}><span class="sr-only">${step.label}</span><span class="commerce-mark" aria-hidden="true">${step.complete ? renderUiIcon("check") : i + 1}</span><span aria-hidden="true">${wordsOf(step.id)[0]}</span></li>`,
  )}</ol>
${
  nextStep
    ? html`<div class="commerce-next"><p>${nextStep.description}</p>${button(nextStep.id, "mini-action-btn", html`${wordsOf(nextStep.id)[1]}${renderUiIcon("next")}`)}</div>`
    : html`<p>${runtimeUi("Votre création a fait vivre l’école et vos jetons ont trouvé leur première récompense.")}</p>`
}</section>`;
}
