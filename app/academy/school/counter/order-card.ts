// The current order of the school with its progress and the button to sell it.

import { runtimeUi } from "../../../core/language/runtime-texts.ts";
import { renderUiIcon } from "../../../core/look/icons.ts";
import { uiActionAttrs } from "../../../core/screen/actions.ts";
import { html, type Markup } from "../../../core/screen/markup.ts";
import { AcademyMarketRules } from "../../../rules/academy/school/market-rules.ts";
import type { MarketView } from "../../../rules/academy/school/market-view.ts";
import { sum } from "../../../rules/academy/values.ts";
import { visitorArt } from "../../session/academy-pictures.ts";
import { academyText } from "../../session/academy-text.ts";
import type { AcademyView } from "../../session/tabs.ts";
import { creationArt } from "../../workshop/creation-pictures.ts";
import { folded } from "../../workshop/tab-parts.ts";
import { academyMarketAction } from "../school-client.ts";
import {
  academyMarketCount,
  academyMarketRecipeName,
  coins,
  fame,
  gains,
  isMarketBusy,
  marketProgress,
  needsOf,
} from "./market-parts.ts";
import { orderWay } from "./school-step.ts";

/**
 * Builds two pieces of the counter from the market view passed in: the card of the current order
 * and the progress of the whole campaign. The card works out its needs once with needsOf and uses
 * them for both the list and the bar. Selling goes through academyMarketAction, while an order
 * that is not ready also gets a button from wayOn towards the next useful step. Nothing is kept
 * between calls, so what is shown depends on the view and market given.
 */
export function academyMarketOrderMarkup(view: AcademyView, market: MarketView): Markup {
  const { nextOrder: order } = market;
  // Without a next order there is nothing to sell, so a closing card replaces the whole layout.
  // Returning here also lets the code below use the order without null checks.
  if (!order)
    return html`<article class="market-order is-complete" data-key="complete">${renderUiIcon("star")}<h3>${runtimeUi("Une école qui rayonne !")}</h3><p>${runtimeUi("Toutes les commandes collectives sont livrées. Vos créations communes restent exposées.")}</p></article>`;

  // The stage, the sell button and the note follow the order's own ready flag, which is not
  // derived from the needs. The needs leave out unknown recipes, so a full list alone does not
  // prove that the order can be sold.
  const { id, title, story, visitorId, ready, treasuryReward, reputationReward } = order;
  // Each need has its reserve capped at the requested count, so a surplus of one thing cannot hide
  // the lack of another. With 3 and 2 requested and 10 and 0 in reserve, the bar shows 3 of 5.
  const needs = needsOf(order, market);
  // A renewable order brings its own number. A collective one is numbered from the orders already
  // completed, so after 2 deliveries the current order is number 3.
  const kicker = order.renewable
    ? runtimeUi("Commande renouvelable n° {v0}", { v0: academyMarketCount(order.repeatIndex) })
    : runtimeUi("Commande collective {v0}/{v1}", {
        v0: academyMarketCount(market.completed) + 1,
        v1: AcademyMarketRules.ORDERS.length,
      });
  return html`<article class="market-order ${ready && "is-ready"}" data-key="${id}" data-academy-market-order="${id}" data-stage="${ready ? "ready" : "preparing"}">
<header>${visitorArt(visitorId)}<div><p class="panel-kicker">${kicker}</p><h3>${academyText(title)}</h3><p class="market-stage">${renderUiIcon(ready ? "check-circle" : "bag")}${ready ? runtimeUi("Commande prête") : runtimeUi("Commande en préparation")}</p></div></header>
${folded(view, `market-${id}`, runtimeUi("Le visiteur et sa demande"), html`<p>${academyText(story ?? "")}</p>`)}
<ul class="market-needs">${needs.map(
    (need) =>
      html`<li class="${need.there === need.count && "is-there"}">${creationArt(need.id)}<span>${academyMarketRecipeName(need.id)}</span><strong class="num">${need.there}/${need.count}<span class="sr-only"> ${runtimeUi("en réserve commune")}</span></strong></li>`,
  )}</ul>
${marketProgress({
  label: runtimeUi("Préparation de la commande collective"),
  value: sum(needs.map(({ there }) => there)),
  most: sum(needs.map(({ count }) => count)),
})}
${gains(
  coins(runtimeUi("+{v0} à la caisse commune", { v0: academyMarketCount(treasuryReward) })),
  fame(runtimeUi("+{v0} réputation", { v0: academyMarketCount(reputationReward) })),
)}
<div class="market-sell"><button type="button" class="validate-btn" data-academy-market-sell ${(isMarketBusy(view.session) || !ready) && "disabled"} ${view.does((session) => academyMarketAction(session, "market-fulfill"))}>${runtimeUi("Vendre la commande")}</button>
<p class="academy-note">${ready ? runtimeUi("Les créations sont réunies. Un membre peut valider la vente pour toute l’école.") : runtimeUi("Chaque membre peut déposer une partie des créations demandées.")}</p>
${!ready && wayOn(view, market)}</div></article>`;
}

/**
 * Gives false when orderWay finds no step, and the card then shows no button. The way already
 * holds its session, so its open function is passed on without view.does.
 */
function wayOn(view: AcademyView, market: MarketView): Markup | false {
  const way = orderWay(view, market);
  return (
    way &&
    html`<button type="button" class="mini-action-btn" ${isMarketBusy(view.session) && "disabled"} ${uiActionAttrs(way.open)}>${way.label}</button>`
  );
}

export function academyMarketCampaignMarkup(market: MarketView): Markup {
  const { length: total } = AcademyMarketRules.ORDERS;
  // The cap keeps the text and the strokes within the known orders if the service reports more.
  // The box for renewable orders below also relies on it, since it compares delivered with total
  // for equality and further needs a whole number in repeatCompleted.
  const delivered = Math.min(academyMarketCount(market.completed), total);
  return html`<div class="market-campaign"><p>${runtimeUi("{v0}/{v1} commandes collectives livrées", { v0: delivered, v1: total })}</p>${marketProgress({ label: runtimeUi("Parcours commercial de l’école"), value: delivered, most: total, strokes: true })}
${
  delivered === total &&
  Number.isInteger(market.repeatCompleted) &&
  html`<div class="market-renewed">${renderUiIcon("refresh")}<p><strong>${runtimeUi("{v0} {v0|commande renouvelable livrée|commandes renouvelables livrées}", { v0: market.repeatCompleted })}</strong><br>${runtimeUi("Les visiteurs reviennent avec de nouvelles demandes, sans date limite.")}</p></div>`
}</div>`;
}
