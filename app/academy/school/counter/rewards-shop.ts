// The shop of personal rewards, in the player's room and at the school's counter. Rewards are purely visual and stay
// with the player after a change of school.

import { runtimeUi } from "../../../core/language/runtime-texts.ts";
import { renderUiIcon } from "../../../core/look/icons.ts";
import { html, type Markup } from "../../../core/screen/markup.ts";
import { AcademyRewards, type CosmeticReward } from "../../../rules/academy/classroom/rewards.ts";
import { academyPanel } from "../../session/academy-parts.ts";
import type { AcademySession } from "../../session/academy-session.ts";
import { academyText } from "../../session/academy-text.ts";
import type { AcademyView } from "../../session/tabs.ts";
import { academyOnlineAllowed } from "../client/school-access.ts";
import { academyMarketAction } from "../school-client.ts";
import { schoolState } from "../school-state.ts";
import { rewardArt } from "./counter-pictures.ts";
import { academyMarketCount, isMarketBusy } from "./market-parts.ts";
import { pendingOperation, waitsForCounter } from "./pending-operation.ts";
import { celebratePurchase } from "./purchase.ts";

/**
 * Shows the personal rewards with the tokens of the player, and lets the player buy, put on or
 * take off each of them. The markup first settles who the customer is, and the note and the cards
 * then derive their texts and disabled buttons from that. Buying needs a school with a market and
 * enough tokens, while changing an owned reward needs only the service. All changes go through
 * academyMarketAction, and a successful purchase is celebrated afterwards.
 */
interface Customer {
  /** Without the service, rewards can be neither bought nor changed. */
  isServed: boolean;
  /**
   * True only if the school has a market. It limits buying, not the use of rewards that are
   * already owned.
   */
  isMember: boolean;
  tokens: number;
}

export function academyRewardsMarkup(view: AcademyView): Markup | false {
  const { session } = view;
  const { school, features, memberView, personal } = schoolState(session);
  // Another member's room has no shop.
  if (memberView !== null) return false;
  const isOnline = academyOnlineAllowed();
  // Being online is not enough to be served, because the market feature must be switched on as
  // well. Without a school the tokens count as 0.
  const customer: Customer = {
    isServed: isOnline && features.marketLifeBeta === true,
    isMember: Boolean(school?.market),
    tokens: academyMarketCount(school?.market?.personalCredits),
  };
  // In the room only the shop shows a pending operation, so its panel is open then.
  const isCalling = waitsForCounter(session) && session.tab !== "school";
  // The shop is hidden from players who are too young for the online school, since they cannot earn tokens.
  if (!academyOnlineAllowed(true) && !isCalling && !personal.owned.length) return false;
  // Is false for players without a school market, which removes the balance from both the hint and
  // the purse instead of showing 0 tokens.
  const balance = customer.isMember && tokens(customer.tokens);
  // A pending operation gives the panel a key of its own and opens it, so the confirmation is in
  // view.
  return html`<div data-academy-rewards tabindex="-1">${academyPanel(view, isCalling ? "rewardsPending" : "rewards", {
    icon: "bag",
    heading: runtimeUi("La boutique des découvertes"),
    hint: html`${runtimeUi("Décors, tenues et petits effets personnels")}${balance && html` · ${balance}`}`,
    open: isCalling,
    content: html`${isCalling && pendingOperation(view)}<div class="rewards-welcome"><p class="panel-desc">${runtimeUi("Dépensez les jetons gagnés au comptoir pour personnaliser votre classe. Ces récompenses restent acquises si vous changez d’école.")}</p>${balance && html`<p class="rewards-purse">${renderUiIcon("coin")}${balance}</p>`}</div>
${note(isOnline, customer)}
<div class="rewards-shelf">${AcademyRewards.ITEMS.map((item) => rewardCard(view, item, customer))}</div>
<p class="academy-note">${runtimeUi("Les récompenses sont cosmétiques : elles ne modifient pas les réponses, les ressources ou les chances de réussite.")}</p>`,
  })}</div>`;
}

const tokens = (count: number): string => runtimeUi("{v0} {v0|jeton|jetons}", { v0: count });

/**
 * Only the first obstacle is named, from the most general to the most specific. Being offline also
 * makes isServed false, so it must be tested first or the player would read about the server
 * instead. A served member gets no note.
 */
function note(isOnline: boolean, { isServed, isMember }: Customer): Markup | false {
  const text = !isOnline
    ? runtimeUi(
        "Vos récompenses acquises restent visibles hors ligne. Connectez-vous pour acheter ou changer un équipement.",
      )
    : !isServed
      ? runtimeUi(
          "Retrouvez votre école pour charger les récompenses personnelles. Le serveur doit prendre en charge la boutique.",
        )
      : !isMember &&
        runtimeUi(
          "Rejoignez une école pour gagner et dépenser des jetons. Vous pouvez toujours équiper vos récompenses acquises.",
        );
  return text !== false && html`<p class="notice">${renderUiIcon("info")}<span>${text}</span></p>`;
}

/**
 * Each kind of reward needs an entry here, since the label is looked up directly and has no
 * fallback.
 */
const kindLabel = (kind: CosmeticReward["kind"]): string =>
  ({
    decor: runtimeUi("Décoration de classe"),
    outfit: runtimeUi("Tenue des apprentis"),
    effect: runtimeUi("Effet personnel"),
  })[kind];

function rewardCard({ session, does }: AcademyView, item: CosmeticReward, customer: Customer): Markup {
  const { id, name, kind, cost, color, description } = item;
  const { owned, equipped } = schoolState(session).personal;
  const isOwned = owned.includes(id);
  // The equipped rewards are stored by kind, so a decoration, an outfit and an effect can be worn
  // together, but not two of the same kind.
  const isWorn = equipped[kind] === id;
  // Applies to both buttons below. Buying adds its own conditions: at a cost of 30, a member with
  // 29 tokens finds the button disabled and one with 30 can use it.
  const isOff = !customer.isServed || isMarketBusy(session);
  // Worn is tested before owned, because a worn reward that is also owned would otherwise be shown
  // as merely acquired.
  const state = isWorn
    ? runtimeUi("Équipé")
    : isOwned
      ? runtimeUi("Acquis pour votre compte")
      : runtimeUi("À découvrir");
  return html`<article class="reward-card ${isOwned && "is-owned"} ${isWorn && "is-worn"}" style="--tint:${color}" data-academy-reward="${id}"><div class="reward-light">${rewardArt(id)}</div>
<p class="panel-kicker">${kindLabel(kind)}</p><h4>${academyText(name)}</h4><p>${academyText(description)}</p>
<p class="reward-state">${renderUiIcon(isWorn ? "check-circle" : isOwned ? "check" : "sparkles")}${state}</p>
${
  isOwned
    ? html`<button type="button" class="mini-action-btn" ${isOff && "disabled"} ${does((open) => equip(open, item, isWorn))}>${isWorn ? runtimeUi("Retirer") : runtimeUi("Équiper")}<span class="sr-only"> ${academyText(name)}</span></button>`
    : html`<button type="button" class="mini-action-btn" ${(isOff || !customer.isMember || customer.tokens < cost) && "disabled"} ${does((open) => buy(open, id))}>${renderUiIcon("coin")}${runtimeUi("Obtenir · {v0} jetons", { v0: cost })}<span class="sr-only"> ${academyText(name)}</span></button>`
}</article>`;
}

/**
 * One button serves both directions. When taking a reward off, its id is not sent, so the kind
 * tells which place is meant. The revision is read at the click and not at rendering, so it is the
 * latest one known to this session.
 */
const equip = (session: AcademySession, { id, kind }: CosmeticReward, isWorn: boolean): Promise<boolean> =>
  academyMarketAction(session, "market-equip", {
    itemId: isWorn ? "" : id,
    kind,
    expectedRevision: schoolState(session).personal.revision,
  });

/**
 * The celebration waits for a successful action, since celebratePurchase looks for the item among
 * the owned rewards and would show nothing before the reply.
 */
async function buy(session: AcademySession, itemId: string): Promise<void> {
  if (await academyMarketAction(session, "market-buy", { itemId })) celebratePurchase(session, itemId);
}
