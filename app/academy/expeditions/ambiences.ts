// Colour schemes of the room. Chapters unlock them, and changing the scheme is free.

import { runtimeUi } from "../../core/language/runtime-texts.ts";
import { renderUiIcon } from "../../core/look/icons.ts";
import { html, type Markup } from "../../core/screen/markup.ts";
import { startAction } from "../../modes/session/kept-exercises/acting.ts";
import type { Ambience } from "../../rules/academy/journey/journey-rows.ts";
import { AcademyRules } from "../../rules/academy/room/academy-rules.ts";
import { academyText } from "../session/academy-text.ts";
import type { AcademyView } from "../session/tabs.ts";

/**
 * All schemes are listed, including locked ones, so the player can see which chapter opens them.
 */
export const ambiences = (view: AcademyView): Markup =>
  html`<p class="panel-desc">${runtimeUi("Les chapitres 2, 4 et 6 ouvrent de nouveaux habillages. Une ambiance se change gratuitement ; meubles, ressources et apprentis sont conservés.")}</p>
<div class="ambiences">${AcademyRules.AMBIENCES.map((ambience) => ambienceChoice(view, ambience))}</div>`;

function ambienceChoice({ session, room, does }: AcademyView, ambience: Ambience): Markup {
  const { id, name, description, chapterId, wall, floor, accent } = ambience;
  const isChosen = room.journey.ambience === id;
  // A scheme whose `chapterId` is null needs no chapter. The others open once their chapter is in
  // the journey's list of claimed chapters.
  const isLocked = chapterId !== null && !room.journey.chapters.includes(chapterId);
  // The chosen state is tested before the lock. For a locked scheme, the number in the text is cut
  // from the id: "chapter4" becomes "4".
  const state = isChosen
    ? runtimeUi("Ambiance choisie")
    : isLocked
      ? runtimeUi("À débloquer au chapitre {v0}", { v0: chapterId.replace("chapter", "") })
      : runtimeUi("Choisir cette ambiance");
  // Pressing the current scheme does nothing, because `isChosen ||` stops before `startAction`.
  // That button is not disabled for being chosen; `aria-pressed` reports its state instead. An
  // open series disables them all.
  return html`<button type="button" class="ambience" data-academy-action="ambience" data-academy-target="${id}" aria-pressed="${String(isChosen)}" ${(session.run || isLocked) && "disabled"} ${does((open) => void (isChosen || startAction(open, { type: "ambience", target: id })))}>
<span class="ambience-room" style="--room-wall:${wall};--room-floor:${floor};--room-accent:${accent}" aria-hidden="true">${isLocked && renderUiIcon("lock")}</span><strong>${academyText(name)}</strong><small>${academyText(description)}</small><small class="ambience-state">${state}</small></button>`;
}
