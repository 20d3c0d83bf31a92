// The room as it is seen: in 3D where that is possible, else as a picture, with whoever asks for something in it.

import { runtimeUi } from "../../core/language/runtime-texts.ts";
import { renderUiIcon } from "../../core/look/icons.ts";
import { html, type Markup } from "../../core/screen/markup.ts";
import { AcademyRules } from "../../rules/academy/room/academy-rules.ts";
import { visitorArt } from "../session/academy-pictures.ts";
import { academyText } from "../session/academy-text.ts";
import { openAcademyTab } from "../session/main-screen.ts";
import { type AcademyView, academyTab } from "../session/tabs.ts";
import { firstOrderCard } from "./first-order-card.ts";
import { illustratedRoom, presentPupils } from "./illustrated-room.ts";

export function roomScene(view: AcademyView): Markup {
  const { room, stats, does } = view;
  const specialty = academyText(AcademyRules.specialty(room.specialty)!.name);
  return html`<section class="academy-room" aria-label="${runtimeUi("Votre salle")}" data-academy-ambience="${room.journey.ambience}">
<div class="academy-viewport"><div class="academy-illustrated" data-academy-fallback>${illustratedRoom(room)}</div>
<p class="academy-place">${runtimeUi("{v0} · Niveau {v1}", { v0: specialty, v1: stats.roomLevel })}</p>
<div class="academy-pins">${linaPin(view)}${
    academyTab("workshop") &&
    html`<button type="button" class="academy-pin" data-academy-anchor="workshop" ${does((open) => openAcademyTab(open, "workshop"))}>${renderUiIcon("compass")}<strong>${runtimeUi("Atelier")}</strong></button>`
  }</div></div>
<ul class="academy-pupils" aria-label="${runtimeUi("Apprentis")}">${presentPupils(room).map(({ id, name, affinity }) => html`<li data-academy-pupil="${id}">${medallion(name, affinity)}${name}</li>`)}</ul></section>`;
}

/** The first letter of an apprentice, and what he is good at. */
export const medallion = (name: string, affinity: string): Markup =>
  html`<span class="academy-medallion" data-affinity="${affinity}" aria-hidden="true">${name[0]}${renderUiIcon(AcademyRules.specialty(affinity)?.icon ?? "user")}</span>`;

function linaPin(view: AcademyView): Markup | false {
  const card = firstOrderCard(view);
  return (
    card !== null &&
    html`<details class="academy-quest" data-academy-scene-quest data-academy-panel="quest" ${view.session.panels["quest"] && "open"}><summary class="academy-pin is-calling" data-academy-anchor="lina" aria-label="${runtimeUi("Commande de Lina")}">${visitorArt("herbalist")}<span aria-hidden="true" class="academy-alert">!</span><strong>Lina</strong></summary>
<div class="academy-sheet">${card}</div></details>`
  );
}
