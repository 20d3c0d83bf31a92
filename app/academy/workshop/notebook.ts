// The inventions in stock, and the stories of the contracts so far.

import { runtimeUi } from "../../core/language/runtime-texts.ts";
import { renderUiIcon } from "../../core/look/icons.ts";
import { uiActionAttrs } from "../../core/screen/actions.ts";
import { html, type Markup } from "../../core/screen/markup.ts";
import { sum } from "../../rules/academy/values.ts";
import type { WorkshopStatus } from "../../rules/academy/workshop/workshop-status.ts";
import { academyPanel } from "../session/academy-parts.ts";
import { academyText } from "../session/academy-text.ts";
import type { AcademyView } from "../session/tabs.ts";
import { recipeCard } from "./counter.ts";
import { creationArt } from "./creation-pictures.ts";
import { revealCard } from "./tab-parts.ts";

/**
 * Gives false instead of a panel when nothing is in stock, so the caller has to accept both.
 * Recipes come before assemblies, each in the order of the workshop's status.
 */
export function reserve(view: AcademyView, { recipes, assemblies }: WorkshopStatus): Markup | false {
  const there = [...recipes, ...assemblies].filter(({ stock }) => stock > 0);
  // The card is looked up by its selector at the moment of the click, so a button keeps working
  // after other parts of the tab have been redrawn.
  const content = html`<div class="workshop-reserve">${there.map(
    ({ id, name, stock }) =>
      html`<button type="button" ${uiActionAttrs(() => revealCard(recipeCard(id)))}>${creationArt(id)}<span>${academyText(name)}</span><strong class="num">×${stock}</strong></button>`,
  )}</div>`;
  // The number in the heading adds up the stock and does not count the kinds: two of one creation
  // and one of another give 3 above two buttons.
  return (
    there.length > 0 &&
    academyPanel(view, "reserve", {
      icon: "bag",
      heading: html`${runtimeUi("Votre réserve de créations")}\u00a0<span class="num">${sum(there.map(({ stock }) => stock))}</span>`,
      content,
    })
  );
}

export function visitorsNotebook(view: AcademyView, workshop: WorkshopStatus): Markup {
  // The totals are renamed to v0 and v1 because the heading's text has places with these names.
  const { contracts, chapters, completedContracts: v0, totalContracts: v1, currentContract } = workshop;
  // A contract's closing story appears only after its delivery, so the notebook doesn't give away
  // what happens next.
  const told = contracts.filter(({ delivered }) => delivered);
  // The chapter of the current contract is marked as the current step. Without a current contract
  // the comparison is with undefined, and no chapter gets the mark. A finished chapter shows a
  // check in place of its number, which counts from 1.
  const content = html`<ol class="academy-stages" aria-label="${runtimeUi("L’histoire de votre atelier")}">${chapters.map(
    ({ id, title, delivered, total, complete }, i) =>
      html`<li class="${complete && "is-done"}" ${id === currentContract?.chapterId && html`aria-current="step"`}><span>${complete ? renderUiIcon("check", { label: runtimeUi("Terminé") }) : i + 1}</span><span>${academyText(title)} <small><span class="num">${delivered}/${total}</span> ${runtimeUi("commandes livrées")}</small></span></li>`,
  )}</ol>
${
  told.length
    ? html`<ul class="workshop-tales">${told.map(({ visitorName, title, after }) => html`<li><strong>${academyText(visitorName)} · ${academyText(title)}</strong><p>${academyText(after)}</p></li>`)}</ul>`
    : html`<p>${runtimeUi("Chaque livraison fait avancer l’histoire de l’école.")}</p>`
}
<ul class="workshop-souvenirs">${chapters.map(
    ({ displayReward, complete }) =>
      html`<li class="${complete && "is-done"}">${renderUiIcon(complete ? "star" : "lock")}<div><strong>${academyText(displayReward)}</strong><p>${complete ? runtimeUi("Souvenir acquis pour votre salle") : runtimeUi("Terminez ce chapitre pour le découvrir.")}</p></div></li>`,
  )}</ul>`;
  const heading = runtimeUi("Le carnet des visiteurs · {v0}/{v1}", { v0, v1 });
  return academyPanel(view, "notebook", { icon: "book", heading, content });
}
