// A notice above all other tabs that a team is away or has arrived. Its text changes only on arrival, so that a screen
// reader does not repeat it.

import { runtimeUi } from "../../core/language/runtime-texts.ts";
import { renderUiIcon } from "../../core/look/icons.ts";
import { uiActionAttrs } from "../../core/screen/actions.ts";
import { html } from "../../core/screen/markup.ts";
import { AcademyRules } from "../../rules/academy/room/academy-rules.ts";
import { fillPlace } from "../session/tabs.ts";
import { leadTo } from "../workshop/tab-parts.ts";

fillPlace("signal", ({ session, room }) => {
  const { active, ready, expedition } = AcademyRules.expeditionStatus(room);
  if (!active || session.tab === "expeditions") return;
  const news = ready
    ? runtimeUi("Votre équipe a atteint le gardien")
    : runtimeUi("Vos apprentis explorent les environs");
  return html`<div class="trip-signal ${ready && "is-ready"}" role="status" data-academy-expedition-signal="${expedition!.id}:${ready ? "ready" : "travelling"}">${renderUiIcon(ready ? "star" : "compass")}<p>${news}</p><button type="button" class="${ready ? "mini-action-btn" : "text-btn"}" ${uiActionAttrs(leadTo(session, "expeditions", "[data-academy-expedition-status]"))}>${runtimeUi("Retrouver mon équipe")}</button></div>`;
});
