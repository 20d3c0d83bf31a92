// The workshop's tab: exercises produce inventions, which visitors order.

import { addUiRows, runtimeUi } from "../../core/language/runtime-texts.ts";
import { renderUiIcon } from "../../core/look/icons.ts";
import { html, type Markup } from "../../core/screen/markup.ts";
import { AcademyRules } from "../../rules/academy/room/academy-rules.ts";
import { academyPanel } from "../session/academy-parts.ts";
import { type AcademyView, addAcademyTab } from "../session/tabs.ts";
import { assemblyTable } from "./assemblies.ts";
import { commissionList } from "./commissions.ts";
import { toMissions, workshopCounter } from "./counter.ts";
import { reserve, visitorsNotebook } from "./notebook.ts";
import { workshopShelf } from "./shelf.ts";
import { workshopContentRows } from "./workshop-content-ui-rows.ts";
import { workshopRows } from "./workshop-ui-rows.ts";

// The texts are registered while the module loads, before the tab can be drawn, because the
// drawing functions look them up by their French wording.
addUiRows("academyWorkshop", workshopRows);
addUiRows("academyCreations", workshopContentRows);

function workshopTab(view: AcademyView): Markup {
  // The status is worked out once per drawing and handed to the parts below, so the counter, shelf
  // and notebook can't disagree about stock or contracts.
  const workshop = AcademyRules.workshopStatus(view.room);
  const { completedContracts, totalContracts: v1, complete, recipes } = workshop;
  // This is the number of the order in progress, not of those completed. With 12 orders, none
  // completed shows 1/12 and four completed show 5/12. After the last one the minimum keeps 12/12
  // instead of 13/12.
  const v0 = Math.min(completedContracts + 1, v1);
  // The star replaces the book once the workshop is complete, which the number alone can't show,
  // since it already reads 12/12 during the twelfth of 12 orders. The wrapper around the reserve
  // is drawn even when there is no stock.
  return html`<header class="section-head"><h2>${runtimeUi("L’Atelier des théories")}</h2><span class="chip num" title="${runtimeUi("Commande {v0}/{v1}", { v0, v1 })}">${renderUiIcon(complete ? "star" : "book")}${v0}/${v1}</span></header>
${workshopCounter(view, workshop)}
${academyPanel(view, "shelf", {
  icon: "beaker",
  heading: html`${runtimeUi("Étagère des créations")} <span class="num">${recipes.length}</span>`,
  content: html`<button type="button" class="text-btn workshop-harvest" ${toMissions(view)}>${renderUiIcon("leaf")}${runtimeUi("Récolter des ressources")}</button>${workshopShelf(view, workshop)}`,
  open: true,
})}
${academyPanel(view, "assemblies", { icon: "hammer", heading: runtimeUi("Assemblage"), content: assemblyTable(view, workshop) })}
${academyPanel(view, "commissions", { icon: "handshake", heading: runtimeUi("Commandes"), content: commissionList(view, workshop) })}
<div class="academy-tab-part">${reserve(view, workshop)}</div>
${visitorsNotebook(view, workshop)}`;
}

addAcademyTab("workshop", {
  icon: "hammer",
  // The labels are functions, so their texts are looked up when the tab is shown and not while the
  // module loads.
  label: () => runtimeUi("Atelier"),
  fullLabel: () => runtimeUi("L’Atelier des théories"),
  content: workshopTab,
});
