// The eight recipes of the workshop with their price, stock and mathematical idea.

import { runtimeUi } from "../../core/language/runtime-texts.ts";
import { renderUiIcon, type UiIconName } from "../../core/look/icons.ts";
import { uiActionAttrs } from "../../core/screen/actions.ts";
import { html, type Markup } from "../../core/screen/markup.ts";
import { AcademyRules } from "../../rules/academy/room/academy-rules.ts";
import type { RecipeStatus, WorkshopStatus } from "../../rules/academy/workshop/workshop-status.ts";
import { academyActionButton, academyAmounts } from "../session/academy-parts.ts";
import { academyError, academyText } from "../session/academy-text.ts";
import type { AcademyView } from "../session/tabs.ts";
import { availabilityLabel, counterState, craftOf } from "./counter.ts";
import { creationArt } from "./creation-pictures.ts";
import { folded, leadTo, revealCard } from "./tab-parts.ts";

/**
 * The text picks its singular or plural form from the same v0 that it prints. The notes below call
 * this only for a count above 0.
 */
export const neededUpgrades = (count: number): string =>
  runtimeUi("{v0} {v0|amélioration|améliorations} de salle pour ouvrir cette recette.", { v0: count });

/** The three ranks of mastery, which depend on the quantity made. */
export function masteryMarkup({
  crafted,
  mastery,
  masteryRank,
  masteryNames,
  masteryDescriptions,
}: RecipeStatus): Markup {
  // The rank counts from 1 and 0 means that none is reached, hence the index minus one: rank 2
  // shows `masteryNames[1]`. Thresholds, names and descriptions are matched by position, so the
  // three lists need the same order and length. A threshold is marked as soon as the quantity
  // equals it: with a threshold of 5, the fifth creation is enough. The "/3" is fixed text and
  // doesn't follow the length of the list.
  return html`<div class="workshop-mastery"><p><strong>${runtimeUi("Maîtrise de la recette")}</strong> <span class="num">${masteryRank}/3</span> · ${masteryRank ? academyText(masteryNames[masteryRank - 1]!) : runtimeUi("Une première création vous attend.")}</p>
<ol aria-label="${runtimeUi("Paliers de maîtrise")}">${mastery.map(
    (threshold, i) =>
      html`<li class="${crafted >= threshold && "is-done"}">${renderUiIcon("star")}<div><strong><span class="num">${threshold}</span> · ${academyText(masteryNames[i]!)}</strong><p>${academyText(masteryDescriptions[i]!)}</p></div></li>`,
  )}</ol>
<p class="academy-note">${runtimeUi("{v0} {v0|fabrication terminée|fabrications terminées}", { v0: crafted })}</p></div>`;
}

export function workshopShelf(view: AcademyView, workshop: WorkshopStatus): Markup {
  const { recipes, currentContract: contract } = workshop;
  // Without a current contract the id sought is undefined, so no recipe is wanted. The same
  // happens when the contract's id is not among the simple recipes.
  const wanted = recipes.find(({ id }) => id === contract?.recipeId);
  // A wanted recipe was found through the contract's id, so the contract exists here. The state
  // "craft" means that the counter already offers to make this recipe.
  const isAtCounter = wanted !== undefined && counterState(view.room, contract!, wanted) === "craft";
  // Comparing the objects themselves works because `wanted` was taken from this same list. At most
  // one card is therefore highlighted.
  return html`<div class="workshop-shelf">${recipes.map((recipe) => shelfCard(view, recipe, recipe === wanted, recipe === wanted && isAtCounter))}</div>`;
}

/**
 * When the counter already offers this recipe, the card's button leads back there, so that the
 * same craft action isn't offered twice on one tab.
 */
function shelfCard(view: AcademyView, recipe: RecipeStatus, isWanted: boolean, isAtCounter: boolean): Markup {
  const { id, name, stock, cost, unlocked } = recipe;
  const { error } = AcademyRules.canAction(view.room, craftOf(id));
  // This label decides whether the lock is drawn and becomes its tooltip, while the error of the
  // rules gives the icon its accessible name.
  const refused = availabilityLabel(view.room, recipe);
  // The heading has a tabindex of -1 so that `revealCard` can move the focus to it. The fold is a
  // direct child of the card because `revealCard` opens only direct children by itself. Its key
  // contains the id, so each recipe remembers its own state, and the shared group closes the other
  // recipes when one opens.
  return html`<article class="${!unlocked && "is-locked"} ${isWanted && "is-wanted"}" data-academy-theory-recipe="${id}">
<div class="workshop-plank">${creationArt(id)}${refused && html`<span class="workshop-lock" title="${refused}">${renderUiIcon("lock", { label: academyError(error) })}</span>`}${stock > 0 && html`<span class="workshop-stock num" title="${runtimeUi("En réserve")}"><span class="sr-only">${runtimeUi("En réserve")} </span>×${stock}</span>`}</div>
<h3 tabindex="-1">${academyText(name)}</h3>${academyAmounts(cost)}
${
  isAtCounter
    ? html`<button type="button" class="mini-action-btn" ${uiActionAttrs(() => revealCard("[data-academy-workshop-contract]"))}>${renderUiIcon("up")}${runtimeUi("Revenir à la commande")}</button>`
    : academyActionButton(view, craftOf(id), runtimeUi("Fabriquer"), "mini-action-btn", academyText(name))
}
${folded(view, `recipe-${id}`, runtimeUi("Voir la recette"), notes(view, recipe), { group: "recipe", about: academyText(name) })}</article>`;
}

function notes(view: AcademyView, recipe: RecipeStatus): Markup {
  const { id, specialty, specialtyAvailable, description, mathIdea, minUpgrades } = recipe;
  // The card shows this reason only on its lock, so the notes repeat it as readable text.
  const { error } = AcademyRules.canAction(view.room, craftOf(id));
  // A recipe without a specialty skips the whole paragraph. One that names a specialty must name
  // one that the rules know, since its icon and name are read directly.
  const needed = specialty && AcademyRules.specialty(specialty)!;
  // The button to the specialty appears only while that specialty is not available, and is
  // disabled during a run. Its selector must match the attributes of the action button on the room
  // tab, or the tab opens without pointing at anything.
  return html`${error && html`<p class="academy-note">${renderUiIcon("lock")} ${academyError(error)}</p>`}${
    needed &&
    html`<p>${renderUiIcon(needed.icon as UiIconName)} ${runtimeUi("Spécialité : {v0}", { v0: academyText(needed.name) })}</p>${
      !specialtyAvailable &&
      html`<button type="button" class="mini-action-btn" ${view.session.run && "disabled"} ${uiActionAttrs(leadTo(view.session, "room", `[data-academy-action="specialty"][data-academy-target="${specialty}"]`))}>${runtimeUi("Retrouver cette spécialité")}</button>`
    }`
  }<p>${academyText(description)}</p>
<p class="workshop-idea">${renderUiIcon("hint")}<span>${academyText(mathIdea)}</span></p>
<p class="academy-note">${runtimeUi("Les créations illustrent ces idées ; les exercices suivent votre niveau scolaire.")}${minUpgrades > 0 && html` ${neededUpgrades(minUpgrades)}`}</p>
${masteryMarkup(recipe)}`;
}
