// The common reserve of the school, to which members give things from their own rooms.

import { runtimeUi } from "../../../core/language/runtime-texts.ts";
import { renderUiIcon } from "../../../core/look/icons.ts";
import { html, type Markup } from "../../../core/screen/markup.ts";
import { AcademyRules } from "../../../rules/academy/room/academy-rules.ts";
import { AcademyMarketRules } from "../../../rules/academy/school/market-rules.ts";
import type { MarketView } from "../../../rules/academy/school/market-view.ts";
import { academyPanel } from "../../session/academy-parts.ts";
import type { AcademySession } from "../../session/academy-session.ts";
import { openAcademyTab } from "../../session/main-screen.ts";
import type { AcademyView } from "../../session/tabs.ts";
import { creationArt } from "../../workshop/creation-pictures.ts";
import { chosenQuantity, mostToGive, quantityList } from "../quantity.ts";
import { academyMarketAction } from "../school-client.ts";
import { academyMarketCount, academyMarketRecipeName, isMarketBusy, needsOf } from "./market-parts.ts";

/** Used when the reply has no capacity. The service refuses a deposit that is too large. */
const ROOM_UNKNOWN = 99;

/**
 * Builds one card for each recipe of the player's workshop that the market also trades. Own stock
 * comes from the room and the free space from the market view, and both together limit the
 * deposit.
 */
export function academyMarketDepositMarkup(view: AcademyView, market: MarketView): Markup {
  const { recipes } = AcademyRules.workshopStatus(view.room);
  // Recipes of which the order still lacks some. A need of 3 with 3 in reserve drops out, and
  // without an order nothing is wanted. This only marks the cards, so other things can still be
  // given.
  const wanted = (market.nextOrder ? needsOf(market.nextOrder, market) : [])
    .filter(({ there, count }) => there < count)
    .map(({ id }) => id);
  const things = recipes
    .filter(({ id }) => AcademyMarketRules.IDS.includes(id))
    .map(({ id, stock }): Thing => {
      // The player's stock and the space left in the reserve both count here. The result decides
      // whether the panel starts open, whether the card is active and how many can be chosen.
      const most = mostToGive(stock, roomLeft(market, id));
      return { id, own: stock, most, isWanted: wanted.includes(id) };
    });
  return html`<div class="market-reserve" tabindex="-1" data-academy-market-reserve>${academyPanel(
    view,
    "marketReserve",
    {
      icon: "bag",
      heading: runtimeUi("La réserve de la guilde"),
      hint: runtimeUi("Vous choisissez ce que votre salle apporte."),
      open: things.some(({ most }) => most > 0),
      content: html`<button type="button" class="mini-action-btn" ${view.does((session) => openAcademyTab(session, "workshop"))}>${renderUiIcon("hammer")}${runtimeUi("Fabriquer dans mon atelier")}</button>
<p class="market-gift academy-note">${renderUiIcon("info")}<span>${runtimeUi("Un dépôt est un don à l’école : ces créations quittent votre stock personnel et ne peuvent pas être retirées.")}</span></p>
<div class="market-shelf">${things.map((thing) => depositCard(view, market, thing))}</div>
${view.session.run && html`<p class="academy-note">${runtimeUi("Terminez ou annulez votre série personnelle avant de déposer des créations.")}</p>`}`,
    },
  )}</div>`;
}

/**
 * Takes the first usable number: the capacity stated by the service, otherwise the remaining
 * demand less what is in stock. A demand of 8 with 5 in stock leaves 3, and with 9 in stock the
 * negative result becomes 0.
 */
function roomLeft({ depositCapacity, remainingDemand, stock, complete }: MarketView, id: string): number {
  const [capacity, demand] = [depositCapacity?.[id], remainingDemand?.[id]];
  // Number.isInteger rejects undefined but does not narrow the type, hence the assertion on the
  // next use.
  if (Number.isInteger(capacity)) return Math.max(capacity!, 0);
  if (Number.isInteger(demand)) return Math.max(demand! - academyMarketCount(stock[id]), 0);
  return complete ? 0 : ROOM_UNKNOWN;
}

/**
 * Shared by depositCard, which gives the list this id, and deposit, which finds the chosen value
 * by it. Both must use the same form.
 */
const quantityOf = (recipeId: string) => `academyMarketQuantity-${recipeId}`;

interface Thing {
  id: string;
  /** Quantity in the player's room. */
  own: number;
  /** Largest possible deposit. */
  most: number;
  /**
   * Whether the current order still lacks this thing.
   */
  isWanted: boolean;
}

function depositCard({ session, does }: AcademyView, market: MarketView, { id, own, most, isWanted }: Thing): Markup {
  // The list and the button are switched off together, either while trading is blocked or when not
  // even one piece can be given.
  const isOff = isMarketBusy(session) || most < 1;
  const name = academyMarketRecipeName(id);
  return html`<article class="${isWanted && "is-wanted"}"><div class="workshop-plank">${creationArt(id)}<span class="market-common"><small>${runtimeUi("Guilde")}</small> <strong class="num">${academyMarketCount(market.stock[id])}</strong></span></div>
<h3>${name}</h3><p class="academy-note">${runtimeUi("Dans votre salle : {v0}", { v0: own })}</p>
<div class="market-give">${quantityList({ id: quantityOf(id), label: runtimeUi("Quantité à déposer : {v0}", { v0: name }), most, isOff })}
<button type="button" class="mini-action-btn" data-academy-market-deposit="${id}" ${isOff && "disabled"} ${does((open) => deposit(open, id, most))}>${runtimeUi("Déposer")}<span class="sr-only"> ${name}</span></button></div></article>`;
}

/**
 * The quantity is read from the list at the click, but the limit dates from the rendering of the
 * card.
 */
async function deposit(session: AcademySession, recipeId: string, most: number): Promise<void> {
  const quantity = chosenQuantity(quantityOf(recipeId), most);
  // Without a usable quantity, including 0, no request is sent.
  if (quantity) await academyMarketAction(session, "market-deposit", { recipeId, quantity });
}
