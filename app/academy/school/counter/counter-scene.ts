// The counter as it is seen, with what there is to say of it.

import { runtimeUi } from "../../../core/language/runtime-texts.ts";
import { html, type Markup } from "../../../core/screen/markup.ts";
import type { SchoolView } from "../../../rules/academy/school/school-view.ts";
import { counterScene } from "../../counter/counter-scene.ts";
import type { AcademyView } from "../../session/tabs.ts";

export const academyMarketSceneMarkup = (view: AcademyView, school: SchoolView): Markup =>
  html`<div class="market-scene"><h3>${runtimeUi("Une salle pour toute l’école")}</h3>${counterScene(view, school)}<p class="academy-note">${runtimeUi("Les vitrines et les décors évoluent avec les améliorations de la guilde.")}</p></div>`;
