// The expeditions' tab: team, route and guardian. An expedition also goes on while the page is closed.

import { addUiRows, runtimeUi } from "../../core/language/runtime-texts.ts";
import { html, type Markup } from "../../core/screen/markup.ts";
import { type AcademyView, addAcademyTab } from "../session/tabs.ts";
import { expeditionsRows } from "./expeditions-ui-rows.ts";
import { expeditionMap } from "./map.ts";
import { tripPlanning } from "./planning.ts";
import { tripUnderway } from "./underway.ts";

addUiRows("academyExpeditions", expeditionsRows);

/**
 * The map stays on top in both states. Below it, a running expedition replaces the planning, so a
 * second team cannot be put together here during a trip.
 */
const expeditionsTab = (view: AcademyView): Markup => html`${expeditionMap(view)}
${view.room.journey.expedition ? tripUnderway(view) : tripPlanning(view)}
<p class="academy-note">${runtimeUi("{v0} {v0|expédition terminée|expéditions terminées}. Une seule équipe peut être en voyage à la fois.", { v0: view.room.journey.expeditionsCompleted })}</p>`;

addAcademyTab("expeditions", {
  icon: "map",
  // The short name of the tab; `fullLabel` holds the longer one. Both are functions, so the texts
  // are looked up on use.
  label: () => runtimeUi("Voyages"),
  fullLabel: () => runtimeUi("Expéditions"),
  content: expeditionsTab,
});
