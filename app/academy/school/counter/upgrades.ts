// Upgrades that the school buys with its tokens.

import { runtimeUi } from "../../../core/language/runtime-texts.ts";
import { html, type Markup } from "../../../core/screen/markup.ts";
import type { MarketView } from "../../../rules/academy/school/market-view.ts";
import { academyPanel } from "../../session/academy-parts.ts";
import { academyText } from "../../session/academy-text.ts";
import type { AcademyView } from "../../session/tabs.ts";
import { academyGuildCanSpend } from "../client/school-access.ts";
import { academyMarketAction } from "../school-client.ts";
import { schoolState } from "../school-state.ts";
import { buildingArt } from "./counter-pictures.ts";
import { academyMarketCount, coins, fame, gains, isMarketBusy } from "./market-parts.ts";

/**
 * Shows the two things that the school can improve with its common funds, the counter and the
 * monument. The panel decides once whether this player may spend, and passes the answer to both
 * cards. Each card reads its level and next upgrade from the market view and sends
 * "market-upgrade" with its kind.
 */
type Kind = keyof MarketView["upgrades"];

export function academyMarketUpgradeMarkup(view: AcademyView, market: MarketView): Markup {
  const hasLeaders = schoolState(view.session).features.guildManagementBeta === true;
  // Without guild management every member may spend. With it, the decision lies with
  // academyGuildCanSpend, and the note under the cards changes to match.
  const maySpend = !hasLeaders || academyGuildCanSpend(view.session);
  // The panel starts open only if this player could act on it, so an available upgrade does not
  // open it for someone who may not spend.
  return academyPanel(view, "marketUpgrades", {
    icon: "school",
    heading: runtimeUi("Faire grandir le comptoir"),
    open: maySpend && Object.values(market.upgrades).some((next) => next?.available),
    content: html`<div class="market-buildings">${upgradeCard(view, market, "counter", maySpend)}${upgradeCard(view, market, "monument", maySpend)}</div>
<p class="academy-note">${hasLeaders ? runtimeUi("Le maître et les officiers financent ces améliorations avec la caisse commune.") : runtimeUi("Chaque membre peut financer ces améliorations fixes avec la caisse commune.")}</p>`,
  });
}

function upgradeCard({ session, does }: AcademyView, market: MarketView, kind: Kind, maySpend: boolean): Markup {
  const isCounter = kind === "counter";
  const level = academyMarketCount(isCounter ? market.level : market.monumentLevel);
  const next = market.upgrades[kind];
  // A missing next upgrade also counts as off. Whether funds and reputation suffice is not
  // calculated here but taken from the available flag.
  const isOff = isMarketBusy(session) || !maySpend || !next?.available;
  // The picture follows the level while there is a next upgrade and stays one lower once there is
  // none. At level 2 with an upgrade ahead it receives 2, and at a final level of 3 it also
  // receives 2.
  return html`<article data-academy-market-upgrade="${kind}">${buildingArt(kind, next ? level : level - 1)}
<div><h3>${isCounter ? runtimeUi("Le comptoir commun") : runtimeUi("La grande création de l’école")} <span class="chip num">${runtimeUi("Niveau {v0}", { v0: level })}</span></h3>
${
  next
    ? html`<p>${academyText(next.name)}</p>${gains(
        coins(runtimeUi("{v0} de la caisse", { v0: academyMarketCount(next.cost) })),
        fame(runtimeUi("Réputation {v0}", { v0: academyMarketCount(next.minReputation) })),
      )}<button type="button" class="mini-action-btn" ${isOff && "disabled"} ${does((open) => academyMarketAction(open, "market-upgrade", { kind }))}>${isCounter ? runtimeUi("Améliorer le comptoir") : runtimeUi("Construire ensemble")}</button>`
    : html`<p>${runtimeUi("Toutes les améliorations sont acquises.")}</p>`
}</div></article>`;
}
