// The ambience of the room, its research exhibitions and the apprentices' progress.

import { runtimeUi } from "../../core/language/runtime-texts.ts";
import { html } from "../../core/screen/markup.ts";
import { AcademyRules } from "../../rules/academy/room/academy-rules.ts";
import { academyText, mentorStage } from "../session/academy-text.ts";
import { fillPlace } from "../session/tabs.ts";
import { medallion } from "./room-scene.ts";

fillPlace("keepsakes", ({ session, room }) => {
  const { journey } = room;
  // flatMap lets a project without a finished stage return an empty list and vanish, so
  // `exhibits.length` counts only what is really shown.
  const exhibits = AcademyRules.RESEARCH.flatMap(({ id, stages }) => {
    // Three series make one stage: counts of 0 to 2 give 0, 3 gives 1 and 7 gives 2. As `reached`
    // counts from 1, the stage's name is found at `reached - 1`.
    const reached = Math.floor((journey.research[id] ?? 0) / 3);
    return reached
      ? [
          html`<li>${academyText(stages[reached - 1]!)} <small>${runtimeUi("Palier {v0}/3", { v0: reached })}</small></li>`,
        ]
      : [];
  });
  const accompanied = AcademyRules.APPRENTICES.flatMap(({ id, name, affinity }) => {
    // An apprentice without an entry has rank 0 and is left out. Ranks count from 1 but
    // mentorStage is given an index from 0, so rank 1 asks for stage 0.
    const rank = journey.mentors[id] ?? 0;
    return rank
      ? [
          html`<li>${medallion(name, affinity)}${name} · ${mentorStage(room, id, rank - 1)} <small>${runtimeUi("Rang {v0}/3", { v0: rank })}</small></li>`,
        ]
      : [];
  });
  // Whether the section is open is read from session.panels, so a new rendering keeps it as
  // recorded there. Each empty list is replaced by a hint.
  return html`<details data-academy-panel="keepsakes" data-academy-room-keepsakes ${session.panels["keepsakes"] && "open"}><summary><strong>${runtimeUi("Créations et apprentis de ma salle")}</strong></summary>
<p>${runtimeUi("Ambiance actuelle : {v0}.", { v0: academyText(AcademyRules.ambience(journey.ambience)!.name) })}</p>
<h4>${runtimeUi("Créations exposées")}</h4>${exhibits.length ? html`<ul class="academy-kept">${exhibits}</ul>` : html`<p class="academy-note">${runtimeUi("Vos premières créations seront exposées après trois séries d’un projet.")}</p>`}
<h4>${runtimeUi("Apprentis accompagnés")}</h4>${accompanied.length ? html`<ul class="academy-kept">${accompanied}</ul>` : html`<p class="academy-note">${runtimeUi("Les étapes des apprentis accompagnés apparaîtront ici.")}</p>`}</details>`;
});
