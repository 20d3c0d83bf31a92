// "Ma salle": the room itself, the visitor who asks for something, and everything that can be changed there.

import { runtimeUi } from "../../core/language/runtime-texts.ts";
import { html, type Markup } from "../../core/screen/markup.ts";
import { academyPanel } from "../session/academy-parts.ts";
import { type AcademyView, addAcademyTab, placed } from "../session/tabs.ts";
import { roomScene } from "./room-scene.ts";

const roomTab = (view: AcademyView): Markup =>
  html`${roomScene(view)}
<div class="academy-under-room">${placed("underRoom", view)}</div>
<div class="academy-panels">
${academyPanel(view, "roomManagement", { icon: "hammer", heading: runtimeUi("Aménager ma salle"), content: placed("furnishing", view) })}
${academyPanel(view, "roomOptions", { icon: "palette", heading: runtimeUi("Personnaliser la salle"), content: placed("keepsakes", view) })}
</div>`;

addAcademyTab("room", { icon: "school", label: () => runtimeUi("Ma salle"), content: roomTab });
