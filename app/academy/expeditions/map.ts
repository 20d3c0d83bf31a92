// The map around the academy. The player chooses a route and a guardian on it, and sees the position of the team.

import { listed } from "../../core/language/joined-texts.ts";
import { runtimeUi } from "../../core/language/runtime-texts.ts";
import { renderUiIcon, type UiIconName } from "../../core/look/icons.ts";
import { uiActionAttrs } from "../../core/screen/actions.ts";
import { html, type Markup } from "../../core/screen/markup.ts";
import { startAction } from "../../modes/session/kept-exercises/acting.ts";
import { AcademyRules } from "../../rules/academy/room/academy-rules.ts";
import { renderAcademy } from "../session/academy-screen.ts";
import { academyText } from "../session/academy-text.ts";
import type { AcademyView } from "../session/tabs.ts";
import { guardianArt, schoolArt } from "../workshop/creation-pictures.ts";
import { revealCard } from "../workshop/tab-parts.ts";
import { guardianPoint, type MapPoint, mapJourney, routePoint, SCHOOL } from "./map-journey.ts";
import { mapTerrain } from "./map-terrain.ts";
import { arrivalText, type TripPlan, tripPlan } from "./trip-plan.ts";

/**
 * Turns map units into percentages of the stage: 1000 units of width and 500 of height both become
 * 100%. The school at 110, 250 gets 11% and 50%. The places thus stay on the terrain when the
 * stage changes its size, since the terrain is stretched in the same way.
 */
const place = ({ x, y }: MapPoint): string => `--x:${x / 10}%;--y:${y / 5}%`;

/**
 * Draws the terrain, the places, the team and the progress from one status and one plan. The
 * buttons change the plan that tripPlan returned, and the planning reads its plan through the same
 * function.
 */
export function expeditionMap(view: AcademyView): Markup {
  const { session, room, does } = view;
  const plan = tripPlan(session, room);
  const status = AcademyRules.expeditionStatus(room);
  const { active, ready, team, members } = status;
  // During a trip these ids are those of the trip; otherwise they come from the plan. So the
  // pressed buttons and the highlighted way show the real journey even if the plan says something
  // else.
  const { routeId, guardianId, points, position, progress } = mapJourney(room, plan);
  // Locks the routes during a trip and also while the session has a run. The guardians follow a
  // looser rule: during a trip the one being visited stays usable, as a way to the trip's status,
  // and without a trip all of them can be chosen.
  const isFixed = active || session.run !== null;
  // Ready is tested before active, so that a team that has arrived is not announced as still
  // travelling.
  const state = ready
    ? runtimeUi("Équipe arrivée")
    : active
      ? runtimeUi("Voyage en cours")
      : runtimeUi("Choisissez un chemin, puis un gardien.");
  // The guardian's handler renders the screen itself before revealCard, so that the card is looked
  // for in the page as it is after the choice. The button for the meeting stays disabled until the
  // team is there and no run is open.
  return html`<section class="trip-map" aria-label="${runtimeUi("Carte des expéditions")}" data-academy-expedition-map>
<header class="section-head"><h2>${runtimeUi("La carte des découvertes")}</h2><p class="${active && "chip"}" data-academy-map-state>${state}</p></header>
<div class="map-stage">${mapTerrain(points)}
<span class="map-place is-school" style="${place(SCHOOL)}">${schoolArt()}<strong>${runtimeUi("Votre école")}</strong></span>
${AcademyRules.ROUTES.map(
  ({ id, name, icon }) =>
    html`<button type="button" class="map-place is-route" style="${place(routePoint(id))}" data-academy-map-route="${id}" aria-pressed="${String(id === routeId)}" ${isFixed && "disabled"} ${does(() => choose(plan, { routeId: id }))}><span>${renderUiIcon(icon as UiIconName)}</span><strong>${academyText(name)}</strong></button>`,
)}
${AcademyRules.BOSSES.map(
  ({ id, name }) =>
    html`<button type="button" class="map-place is-guardian" style="${place(guardianPoint(id))}" data-academy-map-guardian="${id}" aria-pressed="${String(id === guardianId)}" ${active && id !== guardianId && "disabled"} ${uiActionAttrs(
      () => {
        choose(plan, { guardianId: id });
        renderAcademy(session);
        revealCard(active ? "[data-academy-expedition-status]" : `[data-academy-expedition-boss="${id}"]`);
      },
    )}>${guardianArt(id)}<strong>${academyText(name)}</strong></button>`,
)}
${active && html`<span class="map-place is-team ${ready && "is-there"}" style="${place(position)}" data-academy-map-team title="${listed(members.map(({ name }) => name))}">${renderUiIcon("group")}<strong class="num">${team.length}</strong></span>`}</div>
<div class="map-progress">${
    active &&
    html`<p><strong>${listed(members.map(({ name }) => name))}</strong> <span data-academy-map-countdown>${arrivalText(status)}</span></p>
<span class="bar" role="progressbar" aria-label="${runtimeUi("Progression du voyage")}" aria-valuenow="${Math.round(100 * progress)}" data-academy-map-progress><span style="inline-size:${Math.round(100 * progress)}%"></span></span>
<p><button type="button" class="mini-action-btn" data-academy-map-arrival ${(!ready || session.run) && "disabled"} ${does((open) => startAction(open, { type: "boss", target: guardianId }))}>${runtimeUi("Rencontrer le gardien")}</button> <small>${runtimeUi("Trois énigmes à résoudre pour récupérer le butin.")}</small></p>`
  }</div></section>`;
}

/**
 * Changes the given plan in place and keeps the fields that the choice does not name: a new route
 * leaves team and guardian alone. Returning a copy instead would lose the choice, because the
 * callers ignore the result.
 */
const choose = (plan: TripPlan, choice: Partial<TripPlan>): void => void Object.assign(plan, choice);
