// The view of the room, in 3D or as a picture, with the visitor's card and the camera buttons.

import { runtimeUi } from "../../core/language/runtime-texts.ts";
import { renderUiIcon } from "../../core/look/icons.ts";
import { uiActionAttrs } from "../../core/screen/actions.ts";
import { type Fragment, html, type Markup } from "../../core/screen/markup.ts";
import type { Apprentice } from "../../rules/academy/journey/journey-catalogues.ts";
import { AcademyRules } from "../../rules/academy/room/academy-rules.ts";
import type { Room3DController } from "../scene/room-view.ts";
import { wornRewards } from "../school/counter/worn-rewards.ts";
import { schoolState } from "../school/school-state.ts";
import { visitorArt } from "../session/academy-pictures.ts";
import type { AcademySession } from "../session/academy-session.ts";
import { academyText } from "../session/academy-text.ts";
import { firstOrderStep } from "../session/first-order.ts";
import { openAcademyTab } from "../session/main-screen.ts";
import { type AcademyView, academyTab } from "../session/tabs.ts";
import { leadTo } from "../workshop/tab-parts.ts";
import { firstOrderCard, firstOrderLine } from "./first-order-card.ts";
import { illustratedRoom, presentPupils } from "./illustrated-room.ts";
import { revealFurniture } from "./reveal-furniture.ts";
import { type RoomState, roomState } from "./room-state.ts";
import { pinPlace } from "./room-view-host.ts";
import { triedBar } from "./tried-on.ts";

/**
 * Puts the whole scene together from the session's room state: the 3D container, the picture, the
 * pins, the tools, the preview bar and the pupils. It only produces markup; the 3D view itself is
 * reached through roomState.
 */
export function roomScene(view: AcademyView): Markup {
  const { session, room, stats, does } = view;
  const { look, colour, upgrading, selected } = roomState(session);
  // An open upgrade preview raises the selected piece by one level in a copy: level 1 is drawn as
  // 2 while the room keeps 1. Only the illustrated picture uses this copy; the 3D view gets its
  // preview from showDrafts.
  const upgrades = { ...room.upgrades, ...(upgrading && { [selected]: room.upgrades[selected] + 1 }) };
  const specialty = academyText(AcademyRules.specialty(room.specialty)!.name);
  // The bar is built once and used twice: it fills the area below the room, and its presence hides
  // the pins during a preview.
  const tried = triedBar(view);
  const toWorkshop = does((open) => openAcademyTab(open, "workshop"));
  // The picture is drawn for "loading" and "fallback" only. With "again" and "ready" its container
  // stays in place but empty. Both ways to the workshop appear only if that tab is registered.
  return html`<section class="academy-room" aria-label="${runtimeUi("Votre salle")}" data-academy-ambience="${room.journey.ambience}">
<div class="academy-viewport" data-look="${look}"><div class="academy-3d" data-academy-3d data-kept data-render-state="loading"></div>
<div class="academy-illustrated" data-academy-fallback>${(look === "loading" || look === "fallback") && [illustratedRoom({ ...room, upgrades }, colour), wornRewards(schoolState(session).personal.equipped)]}</div>
<p class="academy-place">${runtimeUi("{v0} · Niveau {v1}", { v0: specialty, v1: stats.roomLevel })}</p>
<div class="academy-pins" ${tried && "hidden"}>${linaPin(view)}${
    academyTab("workshop") &&
    html`<button type="button" class="academy-pin" data-academy-anchor="workshop" style="${pinPlace(session, "workshop")}" ${toWorkshop}>${renderUiIcon("compass")}<strong>${runtimeUi("Atelier")}</strong></button>`
  }</div>${cameraButtons(view)}
<button type="button" class="icon-btn academy-tool" title="${runtimeUi("Aménager ma salle")}" aria-label="${runtimeUi("Aménager ma salle")}" ${uiActionAttrs(() => revealFurniture(session, selected))}>${renderUiIcon("hammer")}</button>${
    academyTab("workshop") &&
    html`<button type="button" class="icon-btn academy-tool academy-tool-workshop" title="${runtimeUi("Atelier")}" aria-label="${runtimeUi("Atelier")}" ${toWorkshop}>${renderUiIcon("compass")}</button>`
  }
<p class="sr-only" role="status" data-academy-3d-status>${statusOf(look)}</p></div>
<div class="academy-tried" data-academy-scene-preview>${tried}</div>
<ul class="academy-pupils" aria-label="${runtimeUi("Apprentis")}">${presentPupils(room).map((pupil) => pupilChip(view, pupil))}</ul></section>`;
}

function statusOf(look: RoomState["look"]): string {
  if (look === "ready")
    return runtimeUi("Salle 3D prête. Sélectionnez un équipement pour l’améliorer ou changer son emplacement.");
  // "loading" and "again" share the last text, since the 3D view is still being prepared in both
  // cases.
  return look === "fallback"
    ? runtimeUi(
        "La 3D n’est pas disponible sur cet appareil. La vue illustrée et les commandes d’aménagement restent utilisables.",
      )
    : runtimeUi("Préparation de la salle en 3D…");
}

/** The buttons control the current 3D view of the session. */
export function cameraButtons({ session }: Pick<AcademyView, "session">): Markup {
  const { look } = roomState(session);
  // `disabled` reflects the state at rendering, but the click reads roomState afresh. A view that
  // was replaced in the meantime is therefore the one that moves, and without a view the click
  // does nothing.
  const button = (name: string, label: string, sign: Fragment, move: (view: Room3DController) => unknown) =>
    html`<button type="button" class="icon-btn" data-academy-camera="${name}" aria-label="${label}" title="${label}" ${look !== "ready" && "disabled"} ${uiActionAttrs(
      () => {
        const { view } = roomState(session);
        if (view) move(view);
      },
    )}>${sign}</button>`;
  // Recentring turns back by the current quarter, so a camera at quarter 3 is turned by -3, and
  // then fits the room to the view. Turning left and right are steps of one quarter, and zooming
  // changes by 0.15 each way.
  return html`<div class="academy-camera" role="group" aria-label="${runtimeUi("Caméra de la salle")}">
${button("left", runtimeUi("Tourner la vue vers la gauche"), renderUiIcon("replay"), (view) => view.rotateView(-1))}
${button("right", runtimeUi("Tourner la vue vers la droite"), html`<span class="is-mirrored">${renderUiIcon("replay")}</span>`, (view) => view.rotateView(1))}
${button("zoom-in", runtimeUi("Agrandir la salle"), renderUiIcon("plus"), (view) => view.zoomBy(0.15))}
${button("zoom-out", runtimeUi("Réduire la salle"), renderUiIcon("minus"), (view) => view.zoomBy(-0.15))}
${button("reset", runtimeUi("Recentrer"), renderUiIcon("target"), (view) => {
  view.rotateView(-view.getCamera().quarter);
  view.fit();
})}</div>`;
}

/** Opens the apprentice's card. */
export const leadToApprentice = (session: AcademySession, id: string): (() => void) =>
  leadTo(session, "apprentices", `[data-academy-apprentice="${id}"]`);

/**
 * The name is a button only while the apprentices' tab is registered; otherwise the same medallion
 * and name stand there as plain text, so no button leads nowhere.
 */
function pupilChip({ session }: AcademyView, { id, name, affinity }: Apprentice): Markup {
  const who = html`${medallion(name, affinity)}${name}`;
  return html`<li data-academy-pupil="${id}">${academyTab("apprentices") ? html`<button type="button" class="text-btn" ${uiActionAttrs(leadToApprentice(session, id))}>${who}</button>` : who}</li>`;
}

/** The initial of an apprentice and the icon of the specialty. */
export const medallion = (name: string, affinity: string): Markup =>
  html`<span class="academy-medallion" data-affinity="${affinity}" aria-hidden="true">${name[0]}${renderUiIcon(AcademyRules.specialty(affinity)?.icon ?? "user")}</span>`;

/** Returns whether the visitor's card was open. */
export function closeSceneQuest(): boolean {
  // The selector asks for [open], so a closed card and a missing card both end in false, and the
  // focus is left alone.
  const quest = document.querySelector<HTMLDetailsElement>("#app [data-academy-scene-quest][open]");
  if (!quest) return false;
  quest.open = false;
  // The button that closes the card lies inside it and disappears with it. Moving the focus to the
  // summary, which stays visible, keeps keyboard users at the same spot, and preventScroll keeps
  // the page still.
  quest.querySelector("summary")!.focus({ preventScroll: true });
  return true;
}

function linaPin(view: AcademyView): Markup | false {
  // A series in progress hides the pin in the same way as having no step left: both give null.
  const step = view.session.run ? null : firstOrderStep(view.room);
  // The comparison with null yields false, which the template can leave out, instead of an empty
  // card. The card opens according to session.panels, so it stays open when the room is drawn
  // again.
  return (
    step !== null &&
    html`<details class="academy-quest" data-academy-scene-quest data-academy-panel="quest" ${view.session.panels["quest"] && "open"}><summary class="academy-pin is-calling" data-academy-anchor="lina" style="${pinPlace(view.session, "lina")}"><span class="sr-only">${runtimeUi("Commande de Lina")}</span>${visitorArt("herbalist")}<span aria-hidden="true" class="academy-alert">!</span><span class="academy-words"><strong>Lina</strong>${firstOrderLine(step)}</span></summary>
<div class="academy-sheet"><button type="button" class="icon-btn academy-sheet-close" aria-label="${runtimeUi("Fermer")}" title="${runtimeUi("Fermer")}" ${uiActionAttrs(closeSceneQuest)}>${renderUiIcon("close")}</button>${firstOrderCard(view, step)}</div></details>`
  );
}
