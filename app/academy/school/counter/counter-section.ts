// The section of the school's counter: orders, reserve, upgrades and rewards.

import { addUiRows, runtimeUi } from "../../../core/language/runtime-texts.ts";
import { renderUiIcon } from "../../../core/look/icons.ts";
import { uiActionAttrs } from "../../../core/screen/actions.ts";
import { html, type Markup } from "../../../core/screen/markup.ts";
import type { SchoolView } from "../../../rules/academy/school/school-view.ts";
import { firstOrderStep } from "../../session/first-order.ts";
import { openAcademyTab } from "../../session/main-screen.ts";
import { type AcademyView, fillPlace } from "../../session/tabs.ts";
import { counterScene } from "../scene/counter-scene.ts";
import { schoolState } from "../school-state.ts";
import { counterRows } from "./counter-ui-rows.ts";
import { marketContentRows } from "./market-content-ui-rows.ts";
import { academyMarketCount, needsOf } from "./market-parts.ts";
import { academyMarketCampaignMarkup, academyMarketOrderMarkup } from "./order-card.ts";
import { pendingOperation } from "./pending-operation.ts";
import { academyMarketDepositMarkup } from "./reserve.ts";
import { academyRewardsMarkup } from "./rewards-shop.ts";
import { academyMarketLedgerMarkup } from "./sales-book.ts";
import { schoolStep } from "./school-step.ts";
import { academyMarketUpgradeMarkup } from "./upgrades.ts";

// Both sets of rows are added as the module loads, before any markup function below can run.
addUiRows("academyCounter", counterRows);
addUiRows("academyCounterContent", marketContentRows);

// The same shop is shown in two places: here for furnishing, and at the end of the counter
// section.
fillPlace("furnishing", academyRewardsMarkup);
// After a craft, tells the player when the new object is of use to the school's next order. In all
// other cases the result is false and nothing is drawn.
fillPlace("resultStory", (view, { action: { type, target } }) => {
  const market = schoolState(view.session).school?.market;
  // Other actions, a missing market and a missing order give an empty list, so isWanted below is
  // false.
  const needs = type === "craft" && market?.nextOrder ? needsOf(market.nextOrder, market) : [];
  // An object is wanted while the order still lacks some: with 1 there of 3 it is, with 3 of 3 it
  // is not. Objects that the order does not name are not announced.
  const isWanted = needs.some(({ id, there, count }) => id === target && there < count);
  // The player's own first order has priority.
  const step = isWanted && !firstOrderStep(view.room) && schoolStep(view);
  return (
    step &&
    html`<section class="notice">${renderUiIcon("school")}<div><strong>${step.title}</strong><p>${step.description}</p></div><button type="button" class="mini-action-btn" ${uiActionAttrs(step.open)}>${step.label}</button></section>`
  );
});

/**
 * Puts the section together from parts that share the same view and market. The pending operation
 * stands above the figures and the orders, so an unconfirmed request is met before the actions
 * that follow.
 */
export function academyMarketMarkup(view: AcademyView, school: SchoolView): Markup {
  const { market } = school;
  // Another version of the service may have schools without a counter.
  if (!market) return unavailable(view);
  // The heading has a tabindex of -1, so a script can move the focus to it although the Tab key
  // skips it. In the navigation, the counter is a plain text with aria-current, since it is the
  // space already open, and only the room has a button. The figures mix two owners: the treasury
  // and the reputation belong to the school, the personal credits to the player.
  return html`<section class="market" data-academy-market><header class="market-head"><div class="academy-heading"><p class="panel-kicker">${runtimeUi("L’école construit, la guilde vend")}</p><h2 tabindex="-1">${runtimeUi("Comptoir des découvertes")}</h2><p class="market-school">${renderUiIcon("group")}${school.name}</p></div>
<nav class="market-ways" aria-label="${runtimeUi("Les espaces de l’académie")}"><button type="button" class="text-btn" ${view.does((session) => openAcademyTab(session, "room"))}>${renderUiIcon("book")}${runtimeUi("Ma salle")}</button><span aria-current="page">${renderUiIcon("school")}${runtimeUi("Comptoir de la guilde")}</span></nav></header>
<div>${pendingOperation(view)}</div>
<ul class="market-figures">${(
    [
      ["coin", market.treasury, runtimeUi("Caisse commune")],
      ["star", market.reputation, runtimeUi("Réputation de l’école")],
      ["bag", market.personalCredits, runtimeUi("Mes jetons disponibles")],
    ] as const
  ).map(
    ([icon, value, label]) =>
      html`<li>${renderUiIcon(icon)}<strong class="num">${academyMarketCount(value)}</strong><span>${label}</span></li>`,
  )}</ul>
<div class="market-overview">${academyMarketOrderMarkup(view, market)}${academyMarketSceneMarkup(view, school)}</div>
${academyMarketCampaignMarkup(market)}
${academyMarketDepositMarkup(view, market)}
${academyMarketUpgradeMarkup(view, market)}
${academyMarketLedgerMarkup(view, school)}
${academyRewardsMarkup(view)}</section>`;
}

/**
 * Stands in for the whole section, because the parts of the counter need a market to draw. It
 * keeps the data-academy-market attribute, so selectors for the section still match, and adds
 * data-unavailable to tell the two apart. The workshop needs no shared counter, so the button
 * leads there.
 */
const unavailable = ({ does }: AcademyView): Markup =>
  html`<section class="empty" data-academy-market data-unavailable>${renderUiIcon("school")}<h2 tabindex="-1">${runtimeUi("Le comptoir commun arrive")}</h2><p>${runtimeUi("Le serveur de l’école doit être mis à jour pour ouvrir le comptoir partagé. Votre atelier personnel reste disponible.")}</p><button type="button" class="mini-action-btn" ${does((session) => openAcademyTab(session, "workshop"))}>${runtimeUi("Retrouver mon atelier")}</button></section>`;

/** The 3D view of the counter with its description. */
const academyMarketSceneMarkup = (view: AcademyView, school: SchoolView): Markup =>
  html`<div class="market-scene"><h3>${runtimeUi("Une salle pour toute l’école")}</h3>${counterScene(view, school)}<p class="academy-note">${runtimeUi("Les vitrines et les décors évoluent avec les améliorations de la guilde.")}</p></div>`;
