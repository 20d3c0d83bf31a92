// The counter as it is seen: in 3D where that is possible, else as a picture.

import { runtimeUi } from "../../../core/language/runtime-texts.ts";
import { html, type Markup } from "../../../core/screen/markup.ts";
import type { MarketView } from "../../../rules/academy/school/market-view.ts";
import type { AcademyView } from "../../session/tabs.ts";
import { academyMarketCount } from "./market-parts.ts";

export const academyMarketSceneMarkup = (_view: AcademyView, market: MarketView): Markup =>
  html`<section class="market-scene" aria-label="${runtimeUi("Salle de vente de la guilde")}"><header class="section-head"><h3>${runtimeUi("Une salle pour toute l’école")}</h3><span class="chip num">${runtimeUi("Comptoir · Niveau {v0}", { v0: academyMarketCount(market.level) })}</span></header>
<p class="academy-note">${runtimeUi("Les vitrines et les décors évoluent avec les améliorations de la guilde.")}</p></section>`;
