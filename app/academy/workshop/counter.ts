// The workshop's counter: the current visitor, the order and the next step.

import { quoted } from "../../core/language/joined-texts.ts";
import { uiNumber } from "../../core/language/localisation.ts";
import { runtimeUi } from "../../core/language/runtime-texts.ts";
import { renderUiIcon } from "../../core/look/icons.ts";
import { uiActionAttrs } from "../../core/screen/actions.ts";
import { type Fragment, html, type Markup } from "../../core/screen/markup.ts";
import { canPay } from "../../rules/academy/resources.ts";
import { AcademyRules } from "../../rules/academy/room/academy-rules.ts";
import type { AcademyRoom } from "../../rules/academy/room/room-record.ts";
import type { ContractStatus, RecipeStatus, WorkshopStatus } from "../../rules/academy/workshop/workshop-status.ts";
import { academyActionButton, academyAmounts } from "../session/academy-parts.ts";
import { visitorArt } from "../session/academy-pictures.ts";
import { academyError, academyText } from "../session/academy-text.ts";
import { openAcademyTab } from "../session/main-screen.ts";
import type { AcademyView } from "../session/tabs.ts";
import { creationArt } from "./creation-pictures.ts";
import { folded, revealCard } from "./tab-parts.ts";

/**
 * Format for rewards, passed to `academyAmounts` so that they differ from costs: 5 becomes "+5".
 */
export const gain = (amount: number): string => `+${uiNumber(amount)}`;
export const craftOf = (target: string) => ({ type: "craft", target }) as const;
/**
 * Finds the card of an id whether it is a simple recipe or an assembly, so callers need not know
 * which. The id is put between quotes as it is and must not contain a double quote.
 */
export const recipeCard = (id: string): string =>
  `:is([data-academy-theory-recipe="${id}"],[data-academy-assembly-recipe="${id}"])`;

/** A short reason why the recipe cannot be made now, or "". */
export function availabilityLabel(room: AcademyRoom, recipe: RecipeStatus): string {
  const { specialtyAvailable, upgradesAvailable, maxed, cost, id } = recipe;
  // The rules decide whether there is a refusal at all; the fields of the status only serve to put
  // it into words.
  const { ok, error } = AcademyRules.canAction(room, craftOf(id));
  if (ok) return "";
  // The order matters when several reasons apply. A recipe that lacks both an upgrade and
  // materials reports the upgrade, since collecting materials alone would not make it available.
  if (!specialtyAvailable) return runtimeUi("Spécialité requise");
  if (!upgradesAvailable) return runtimeUi("Salle à améliorer");
  if (maxed) return runtimeUi("Limite atteinte");
  // If the room can pay, the refusal has some other cause, and the message of the rules is shown.
  // Otherwise the missing materials are the reason.
  return canPay(room.resources, cost) ? academyError(error) : runtimeUi("Matériaux manquants");
}

type CounterState = "deliver" | "craft" | "resources" | "recipe";

/**
 * Picks the one next step for the current contract, which decides the main button. A ready
 * contract comes first, even if the recipe could be made once more.
 */
export function counterState(room: AcademyRoom, { ready }: ContractStatus, recipe: RecipeStatus): CounterState {
  if (ready) return "deliver";
  if (AcademyRules.canAction(room, craftOf(recipe.id)).ok) return "craft";
  // The price counts as the obstacle only if the recipe is unlocked and below its limit. A locked
  // recipe that is also too expensive gives "recipe", because gathering resources would not unlock
  // it.
  const isPriceAll = recipe.unlocked && !recipe.maxed && !canPay(room.resources, recipe.cost);
  return isPriceAll ? "resources" : "recipe";
}

export function workshopCounter(view: AcademyView, workshop: WorkshopStatus): Markup {
  const { currentContract: contract, recipes } = workshop;
  // Has to come before the contract is taken apart, which would throw without one.
  if (!contract) return finished(view, workshop);
  const { id, visitorId, visitorName, title, intro, chapterId, reward, quantity, ready } = contract;
  // Searches only `recipes`, not the assemblies, so a contract's `recipeId` must name a simple
  // recipe. The chapter below must be found in the same way.
  const recipe = recipes.find((entry) => entry.id === contract.recipeId)!;
  const state = counterState(view.room, contract, recipe);
  const chapter = workshop.chapters.find((entry) => entry.id === chapterId)!;
  const name = academyText(recipe.name);
  // The count is capped at the order: a stock of 5 for a quantity of 2 shows 2/2, while the
  // tooltip gives the full 5. The cost is left out once the order is ready, since nothing has to
  // be made for it. The recipe button gets the main style only in the state "recipe", for which
  // `nextButton` returns nothing.
  return html`<section class="workshop-counter" data-key="${id}" data-academy-workshop-contract="${id}" data-academy-workshop-state="${state}">
${folded(
  view,
  `visitor-${id}`,
  html`${visitorArt(visitorId)}<span class="workshop-saying"><strong tabindex="-1">${academyText(visitorName)}</strong><span>${academyText(title)}</span></span><span class="sr-only">${runtimeUi("Voir les détails")}</span>`,
  html`<p>${quoted(academyText(intro))}</p><p class="academy-note">${academyText(chapter.title)}</p>`,
)}
<div class="workshop-showcase" title="${runtimeUi("En réserve : {v0}", { v0: recipe.stock })}">${creationArt(recipe.id)}<strong class="num ${ready && "is-ready"}"><span class="sr-only">${runtimeUi("À préparer")}</span>${Math.min(recipe.stock, quantity)}/${quantity}${renderUiIcon(ready ? "check" : "bag")}</strong></div>
<div class="workshop-deal"><h3>${name}</h3>
<dl>${!ready && html`<dt>${runtimeUi("Coût par création")}</dt><dd>${academyAmounts(recipe.cost)}</dd>`}<dt>${runtimeUi("À la livraison")}</dt><dd>${academyAmounts(reward, gain)}</dd></dl>
<div class="network-actions">${nextButton(view, state, contract)}<button type="button" class="${state === "recipe" ? "validate-btn" : "text-btn"}" ${uiActionAttrs(() => revealCard(recipeCard(recipe.id)))}>${runtimeUi("Voir la recette")}</button></div>
${hint(view, contract, recipe)}</div></section>`;
}

/**
 * The target differs by state: a delivery names the contract, crafting names the recipe.
 */
function nextButton(view: AcademyView, state: CounterState, { id, recipeId }: ContractStatus): Fragment {
  switch (state) {
    case "deliver":
      return academyActionButton(view, { type: "deliverTheory", target: id }, runtimeUi("Livrer la commande"));
    case "craft":
      return academyActionButton(view, craftOf(recipeId), runtimeUi("Fabriquer · 3 exercices"));
    case "resources":
      // Opening a tab is not an action of the rules, so this button is built by hand and checks
      // for an open run itself.
      return html`<button type="button" class="validate-btn" ${view.session.run && "disabled"} ${toMissions(view)}>${renderUiIcon("leaf")}${runtimeUi("Récolter des ressources")}</button>`;
    case "recipe":
      return null;
  }
}

export const toMissions = ({ does }: AcademyView): Markup => does((session) => openAcademyTab(session, "missions"));

/**
 * Shows at most one note. An open run comes first because it holds up every step; then a finished
 * creation, and last the reason why the recipe is refused.
 */
function hint({ session, room }: AcademyView, { ready }: ContractStatus, recipe: RecipeStatus): Fragment {
  if (session.run) return html`<p class="academy-note">${runtimeUi("Terminez la série en cours pour continuer.")}</p>`;
  if (ready) return html`<p class="academy-note">${runtimeUi("Votre création est prête pour ce visiteur.")}</p>`;
  const refused = availabilityLabel(room, recipe);
  // The label is "" when the recipe can be made, and then no note is drawn.
  return refused && html`<p class="academy-note">${renderUiIcon("lock")} ${refused}</p>`;
}

/** Shown when all contracts are delivered. */
function finished(view: AcademyView, { chapters }: WorkshopStatus): Markup {
  // The closing text belongs to the last chapter in the list, so there must be at least one
  // chapter.
  return html`<section class="workshop-counter is-finished">${creationArt("orrery")}<div><h3>${runtimeUi("L’atelier a écrit son histoire !")}</h3>
${folded(view, "workshopEnd", runtimeUi("Voir les détails"), html`<p>${academyText(chapters.at(-1)!.outro)}</p><p>${runtimeUi("Les visiteurs gardent vos créations ; votre atelier reste ouvert.")}</p>`)}</div></section>`;
}
