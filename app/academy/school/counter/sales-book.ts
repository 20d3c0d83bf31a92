// The tokens earned by each member, and the last sales.

import { runtimeUi } from "../../../core/language/runtime-texts.ts";
import { renderUiIcon } from "../../../core/look/icons.ts";
import { html, type Markup } from "../../../core/screen/markup.ts";
import { amountOf } from "../../../rules/academy/player-ids.ts";
import { AcademyMarketRules } from "../../../rules/academy/school/market-rules.ts";
import type { SchoolView } from "../../../rules/academy/school/school-view.ts";
import { academyPanel } from "../../session/academy-parts.ts";
import { academyText } from "../../session/academy-text.ts";
import type { AcademyView } from "../../session/tabs.ts";
import { academyMarketCount } from "./market-parts.ts";

/**
 * Builds the ledger panel from the school view: what each member has earned, followed by the most
 * recent sales. Sales carry only an order id, so saleTitle has to find the title again among the
 * fixed and the renewable orders. The panel only displays and sends no action.
 */
const SHOWN = 5;

export function academyMarketLedgerMarkup(view: AcademyView, { members, market }: SchoolView): Markup {
  // Takes the end of the list and turns it round, so the last entry comes first. The slice is a
  // copy, which keeps reverse from changing the order of market.sales itself.
  const sales = market.sales.slice(-SHOWN).reverse();
  return academyPanel(view, "marketLedger", {
    icon: "book",
    heading: runtimeUi("Le carnet des ventes et des contributions"),
    content: html`<p class="panel-desc">${runtimeUi("Les jetons personnels suivent les créations réellement vendues. La caisse appartient à l’école ; les jetons restent à leur contributeur.")}</p>
<ul class="market-earners">${members.map(
      ({ playerId, alias }) =>
        html`<li><span>${alias || runtimeUi("Apprenti")}${playerId === view.room.ownerId && html` · ${runtimeUi("Vous")}`}</span><strong>${runtimeUi("{v0} {v0|jeton gagné|jetons gagnés}", { v0: academyMarketCount(amountOf(market.credits, playerId)) })}</strong></li>`,
    )}</ul>
${
  sales.length
    ? html`<h4>${runtimeUi("Dernières ventes de l’école")}</h4><ol class="market-sales">${sales.map(({ orderId }) => html`<li>${renderUiIcon("check-circle")}${saleTitle(orderId)}</li>`)}</ol>`
    : html`<p>${runtimeUi("La première vente écrira la première page du carnet.")}</p>`
}`,
  });
}

function saleTitle(orderId: string): string {
  const { ORDERS, repeatOrder } = AcademyMarketRules;
  // The number in the id starts at 1 and the argument at 0, so an id beginning with "repeat-3-"
  // asks for 2. Any other form gives NaN.
  const repeated = repeatOrder(Number(/^repeat-(\d+)-/.exec(orderId)?.[1]) - 1);
  // The whole id must match, not just the number. The optional access covers a missing repeated
  // order, and an unknown id gets the general title below.
  const order = [...ORDERS, repeated].find((known) => known?.id === orderId);
  return order ? academyText(order.title) : runtimeUi("Commande collective");
}
