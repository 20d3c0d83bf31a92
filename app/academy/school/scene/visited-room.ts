// The read-only view of another member's room.

import { runtimeUi } from "../../../core/language/runtime-texts.ts";
import { html, type Markup } from "../../../core/screen/markup.ts";
import { AcademyRules } from "../../../rules/academy/room/academy-rules.ts";
import { type AcademyRoom, create, normalize } from "../../../rules/academy/room/room-record.ts";
import { identity } from "../../../rules/academy/school/guild-identity.ts";
import type { SchoolMemberView } from "../../../rules/academy/school/school-view.ts";
import { illustratedRoom } from "../../room/illustrated-room.ts";
import { cameraButtons } from "../../room/room-scene.ts";
import { roomState } from "../../room/room-state.ts";
import { furnitureArt } from "../../session/academy-pictures.ts";
import { academyText } from "../../session/academy-text.ts";
import type { AcademyView } from "../../session/tabs.ts";
import { schoolState } from "../school-state.ts";
import { closeScene, keepScene } from "./scene-host.ts";

type Member = Pick<SchoolMemberView, "playerId" | "alias" | "room" | "cosmetics">;

/** Completes the visible part of the member's room with the values of a new room. */
function visitedRoom({ playerId, room }: Member): AcademyRoom {
  // Just these five parts come from the member. Everything else, such as the `journey` whose
  // ambience the markup reads, starts from the values of a new room.
  const { specialty, upgrades, layout, classroom, life } = room;
  return normalize({ ...create(playerId), specialty, upgrades, layout, classroom, life }, playerId);
}

/**
 * Leaves the 3D element empty. `keepVisitedRoom` has to run afterwards to mount the view into it.
 */
export function visitedRoomMarkup({ session }: AcademyView, member: Member): Markup {
  const room = visitedRoom(member);
  // `keepScene` changes this look when the view is ready or has failed and then asks for a
  // refresh. The picture is drawn for "loading" and "fallback", so it is there before the 3D view
  // and stays if that fails.
  const { look } = roomState(session);
  const specialty = academyText(AcademyRules.specialty(room.specialty)!.name);
  const { roomLevel } = AcademyRules.stats(room);
  return html`<section class="academy-room" aria-label="${runtimeUi("Salle visitée")}" data-key="visit ${member.playerId}" data-academy-ambience="${room.journey.ambience}">
<div class="academy-viewport" data-look="${look}"><div class="academy-3d" data-academy-visit-3d data-kept data-render-state="loading"></div>
<div class="academy-illustrated" data-academy-fallback>${(look === "loading" || look === "fallback") && illustratedRoom(room, null)}</div>
<p class="academy-place">${runtimeUi("{v0} · Niveau {v1}", { v0: specialty, v1: roomLevel })}</p>
${cameraButtons({ session })}
<p class="sr-only" role="status" data-academy-3d-status>${statusOf(look)}</p></div>
<ul class="academy-visited" aria-label="${runtimeUi("Mobilier de la salle")}">${AcademyRules.UPGRADES.map(
    ({ id, name, stages, description }) => {
      const level = room.upgrades[id];
      return html`<li>${furnitureArt(id, level)}<span><strong>${academyText(name)}</strong><small>${runtimeUi("{v0} · Niveau {v1}/3", { v0: academyText(stages[level]!), v1: level })}</small><small>${academyText(description)}</small></span></li>`;
    },
  )}</ul></section>`;
}

/**
 * A look other than "ready" or "fallback" gets the text about preparation.
 */
function statusOf(look: string): string {
  if (look === "ready") return runtimeUi("Salle 3D en visite. Vous pouvez tourner la vue et zoomer.");
  return look === "fallback"
    ? runtimeUi("La 3D n’est pas disponible sur cet appareil. La salle est montrée en image.")
    : runtimeUi("Préparation de la salle en 3D…");
}

/** Call after each drawing of the tab. `element` contains the `visitedRoomMarkup`. */
export function keepVisitedRoom(element: HTMLElement, { session }: AcademyView, member: Member): void {
  // Without the element no visit is on the screen. `closeScene` then keeps the camera settings and
  // destroys the view, and it does nothing if no scene is registered.
  const host = element.querySelector<HTMLElement>("[data-academy-visit-3d]");
  if (!host) {
    closeScene(session);
    return;
  }
  // A new object on each call is harmless, because `keepScene` compares the options as JSON text
  // and not by reference.
  const room = visitedRoom(member);
  const { cosmetics } = member;
  const { school } = schoolState(session);
  // This is the school of the visiting player's session, not something read from `member`. Without
  // a loaded school the empty value is passed on.
  const guildIdentity = school && identity(school);
  keepScene(host, session, {
    options: { room, cosmetics, guildIdentity },
    // Runs when the options differ from the last applied ones and the view is ready. A change
    // during loading is not marked as applied, so the next call after "ready" brings it in. An
    // option added above needs its update here too, or an existing view keeps the old value.
    update(view) {
      view.updateRoom(room);
      view.updateCosmetics(cosmetics);
      view.updateGuildIdentity(guildIdentity);
    },
  });
}
