// Inventions that are assembled from two others with three exercises.

import { runtimeUi } from "../../core/language/runtime-texts.ts";
import { renderUiIcon } from "../../core/look/icons.ts";
import { uiActionAttrs } from "../../core/screen/actions.ts";
import { html, type Markup } from "../../core/screen/markup.ts";
import { AcademyRules } from "../../rules/academy/room/academy-rules.ts";
import type { AssemblyStatus, IngredientCount, WorkshopStatus } from "../../rules/academy/workshop/workshop-status.ts";
import { academyActionButton, academyAmounts } from "../session/academy-parts.ts";
import { academyError, academyText } from "../session/academy-text.ts";
import type { AcademyView } from "../session/tabs.ts";
import { craftOf, recipeCard } from "./counter.ts";
import { creationArt } from "./creation-pictures.ts";
import { openAcademyInventionExperience } from "./experience/experience.ts";
import { masteryMarkup, neededUpgrades } from "./shelf.ts";
import { folded, revealCard } from "./tab-parts.ts";

/** Each ingredient is a button that opens its card. */
export const ingredientList = (ingredients: readonly IngredientCount[]): Markup =>
  html`<ul class="workshop-ingredients">${ingredients.map(({ id, required, available }) => {
    const isThere = available >= required;
    return html`<li><button type="button" class="${isThere && "is-there"}" title="${runtimeUi("En réserve : {v0}", { v0: available })}" ${uiActionAttrs(() => revealCard(recipeCard(id)))}>${creationArt(id)}<span>${academyText(AcademyRules.theoryRecipe(id)!.name)}</span><strong class="num">${Math.min(available, required)}/${required}${isThere && renderUiIcon("check")}</strong></button></li>`;
  })}</ul>`;

/**
 * Draws one card for each assembly, in the order of the status. The counts on a card come from
 * that status, while `assemblyCard` asks the rules again with `view.room`, so both must describe
 * the same room.
 */
export const assemblyTable = (view: AcademyView, { assemblies }: WorkshopStatus): Markup =>
  html`<div class="academy-heading"><p class="panel-kicker">${runtimeUi("Deux découvertes, une nouvelle invention")}</p><h3>${runtimeUi("La table d’assemblage")}</h3><p class="panel-desc">${runtimeUi("Réunissez vos créations, puis terminez trois exercices pour les assembler. Les pièces et matériaux sont consommés à la validation finale.")}</p></div>
<div class="workshop-assemblies">${assemblies.map((assembly) => assemblyCard(view, assembly))}</div>`;

function assemblyCard(view: AcademyView, assembly: AssemblyStatus): Markup {
  const { id, name, stock, crafted, cost, ingredientCounts, description, mathIdea, minUpgrades } = assembly;
  // The action comes from `craftOf`, as it does for the button below, so the check and the button
  // concern the same action. `ok` adds the class `is-ready`, and `error` becomes the note under
  // the buttons.
  const { ok, error } = AcademyRules.canAction(view.room, craftOf(id));
  // Looks at `crafted` and not at `stock`: with `crafted` 1 and `stock` 0 the invention can still
  // be tried. `openAcademyInventionExperience` has the same condition when it is called without
  // `preview`.
  const canTry = crafted > 0;
  // `recipeCard` finds this card by `data-academy-assembly-recipe`, so a change of that attribute
  // must be made there too. The button for trying is left out until one has been made, and is
  // disabled while a run is open. The fold's key contains the id, which keeps the folds of
  // different assemblies apart.
  return html`<article class="${ok && "is-ready"}" data-academy-assembly-recipe="${id}">
${ingredientList(ingredientCounts)}
<div class="workshop-made">${creationArt(id)}<h4 tabindex="-1">${academyText(name)}</h4><p class="academy-note">${runtimeUi("En réserve : {v0}", { v0: stock })}</p></div>
<div class="workshop-build">${academyAmounts(cost)}${academyActionButton(view, craftOf(id), runtimeUi("Assembler · 3 exercices"), "mini-action-btn")}
${canTry && html`<button type="button" class="mini-action-btn" ${view.session.run && "disabled"} ${uiActionAttrs(() => openAcademyInventionExperience(id))}>${renderUiIcon("play")}${runtimeUi("Essayer l’invention")}</button>`}
${error && html`<p class="academy-note">${academyError(error)}</p>`}</div>
${folded(view, `assembly-${id}`, runtimeUi("Le plan et ses découvertes"), html`<p>${academyText(description)}</p><p class="workshop-idea">${renderUiIcon("hint")}<span>${academyText(mathIdea)}</span></p>${masteryMarkup(assembly)}<p class="academy-note">${neededUpgrades(minUpgrades)}</p>`)}</article>`;
}
