// The tab "Ma salle": the room, the visitor's order, and the panels to change the room.

import { addUiRows, runtimeUi } from "../../core/language/runtime-texts.ts";
import { uiActionAttrs } from "../../core/screen/actions.ts";
import { html, type Markup } from "../../core/screen/markup.ts";
import { menuForge } from "../../modes/forge/forge.ts";
import { asksFirst } from "../../modes/session/session.ts";
import type { FurnitureId } from "../../rules/academy/furniture.ts";
import { AcademyRules } from "../../rules/academy/room/academy-rules.ts";
import { academyActionButton, academyPanel } from "../session/academy-parts.ts";
import { ART, academyArt } from "../session/academy-pictures.ts";
import { renderAcademy } from "../session/academy-screen.ts";
import { academyText } from "../session/academy-text.ts";
import { levelField } from "../session/main-screen.ts";
import { type AcademyView, academyTab, addAcademyTab, placed, watchActions } from "../session/tabs.ts";
import { tryPlacement } from "./arrange.ts";
import { changeSummary } from "./change-summary.ts";
import { cancelColour, classroomPanel } from "./classroom-panel.ts";
import { firstSteps, isGuideOpen } from "./first-steps.ts";
import { furniturePanel } from "./furniture-panel.ts";
import { revealFurniture } from "./reveal-furniture.ts";
import { closeSceneQuest, leadToApprentice, roomScene } from "./room-scene.ts";
import { forgetDrafts, roomState } from "./room-state.ts";
import { roomRows } from "./room-ui-rows.ts";
import { closeRoomView, keepRoomView, type RoomViewEvents } from "./room-view-host.ts";
import { clearSuccess, playSuccess } from "./success-effects.ts";
import { cancelUpgradePreview } from "./upgrade-preview.ts";

// Builds the markup of the room's tab and connects the drawn element to the room's state. Loading
// the module registers its texts, a watcher for saved actions and the tab itself, whose hooks draw
// the content, attach the 3D view and clean up when the player leaves. Events of the 3D view, the
// layout fields and the Escape key change the shared `roomState`, and `renderAcademy` then makes
// the page follow it.
addUiRows("academyRoom", roomRows);

/**
 * `specialties` and `help` are constants declared further down. That works because this function
 * is only handed over at the end of the module, when both are set.
 */
const roomTab = (view: AcademyView): Markup => html`<div class="academy-above-room">${placed("aboveRoom", view)}</div>
<div>${roomScene(view)}</div>
${levelField(view)}
<div>${changeSummary(view)}</div>
<div class="academy-panels">
${academyPanel(view, "roomManagement", {
  icon: "hammer",
  heading: runtimeUi("Aménager ma salle"),
  hint: runtimeUi("Mobilier, couleurs et bureau du maître"),
  content: [furniturePanel(view), classroomPanel(view), ...placed("furnishing", view)],
})}
${academyPanel(view, "roomOptions", {
  icon: "palette",
  heading: runtimeUi("Personnaliser la salle"),
  hint: runtimeUi("Votre spécialité et vos souvenirs"),
  content: [specialties(view), ...placed("keepsakes", view)],
})}
${academyPanel(view, "roomHelp", {
  icon: "help",
  heading: runtimeUi("Comment fonctionne l’Académie ?"),
  open: isGuideOpen(view.session),
  content: help(view),
})}</div>`;

/**
 * The position in `SPECIALTIES` also chooses the picture: the third entry gets `ART.specialties +
 * 2`. A new order of the list therefore needs the same order of pictures.
 */
const specialties = (view: AcademyView): Markup =>
  html`<section class="academy-specialties"><h3>${runtimeUi("Choisir votre spécialité")}</h3><div class="academy-cards">${AcademyRules.SPECIALTIES.map(
    ({ id, name, description }, i) => {
      const isChosen = id === view.room.specialty;
      return html`<article class="academy-card is-small ${isChosen && "is-chosen"}">${academyArt(ART.specialties + i)}<h4>${academyText(name)}</h4><p>${academyText(description)}</p>${academyActionButton(view, { type: "specialty", target: id }, isChosen ? runtimeUi("Spécialité choisie") : runtimeUi("Choisir"), "mini-action-btn", academyText(name))}</article>`;
    },
  )}</div></section>`;

const help = (view: AcademyView): Markup => html`<div>${firstSteps(view)}</div><ol class="academy-rules">
<li>${runtimeUi("Votre salle vous appartient : des missions de trois exercices apportent des savoirs, du bois et des cristaux.")}</li>
<li>${runtimeUi("Améliorez les pupitres, le tableau, la bibliothèque et la décoration. Les apprentis sont des personnages imaginaires.")}</li>
${academyTab("school") && html`<li>${runtimeUi("Créez ou rejoignez une guilde : elle représente l’école entière. Ses membres peuvent visiter leurs salles.")}</li>`}</ol>
<button type="button" class="mini-action-btn" ${uiActionAttrs(asksFirst(() => menuForge()))}>${runtimeUi("Atelier de forge")}</button>`;

// ------------------------------------------------------------------ events of the 3D view

const events: RoomViewEvents = {
  select: revealFurniture,
  // Handles a placement reported by the 3D view. It counts only while a draft exists.
  place(session, placement) {
    const state = roomState(session);
    // The comparison uses JSON text, so the order of the keys matters. The view's host passes x,
    // z, rotation, and `drawn` builds its placements in the same order. An equal placement ends
    // here and causes no redraw.
    if (!state.draft || JSON.stringify(state.draft) === JSON.stringify(placement)) return;
    // The note is emptied together with the change, so that a message about the former placement
    // does not stay beside the new one.
    Object.assign(state, { draft: placement, draftNote: "" });
    renderAcademy(session);
  },
  // `leadToApprentice` returns a function, which is called at once. Without a tab for apprentices
  // the selection has no effect.
  apprentice(session, id) {
    if (academyTab("apprentices")) leadToApprentice(session, id)();
  },
  shown: playSuccess,
};

/**
 * Elements that already have their listeners. Without this set, each further call of `drawn` for
 * the same element would add another group, and one input would be handled several times.
 */
const listening = new WeakSet<HTMLElement>();

function drawn(element: HTMLElement, view: AcademyView): void {
  const { session } = view;
  showPlacement(element);
  keepRoomView(element, view, events);
  if (listening.has(element)) return;
  listening.add(element);
  // The listener sits on the container, so it also serves fields that a later redraw puts inside
  // it.
  element.addEventListener("input", ({ target }) => {
    if (!(target as HTMLElement).dataset["academyLayout"]) return;
    // All three layout fields must exist as soon as one of them sends an input, because the
    // placement is read as a whole. An empty field counts as 0.
    const typed = (name: string) =>
      Number(element.querySelector<HTMLInputElement>(`[data-academy-layout=${name}]`)!.value);
    // Columns and rows are shown from 1 but stored from 0: a typed column 2 becomes x = 1. The
    // rotation already starts at 0 and is not shifted.
    tryPlacement(session, { x: typed("x") - 1, z: typed("z") - 1, rotation: typed("rotation") });
    renderAcademy(session);
  });
  // Escape closes one thing at a time: first the quest in the scene, then the upgrade preview. The
  // key keeps its default effect when neither was open.
  element.addEventListener("keydown", (event) => {
    if (event.key !== "Escape") return;
    if (closeSceneQuest()) return event.preventDefault();
    if (!roomState(session).upgrading) return;
    event.preventDefault();
    cancelUpgradePreview(session);
    renderAcademy(session);
  });
  // Closing the colours cancels their preview. An opened visitor's card scrolls until its button is visible.
  element.addEventListener(
    "toggle",
    ({ target }) => {
      // Toggle events do not bubble, so the container receives them only in the capture phase.
      const { dataset, open, isConnected } = target as HTMLDetailsElement;
      if (dataset["academyPanel"] === "quest" && open)
        (target as Element).lastElementChild!.scrollIntoView({ block: "nearest", behavior: "instant" });
      // Toggle events arrive late, when a redraw may already have removed the panel. The
      // `isConnected` test keeps such a removed panel from cancelling the colour.
      if (dataset["academyPanel"] !== "colours" || open || !isConnected || !roomState(session).colour) return;
      cancelColour(session);
      renderAcademy(session);
    },
    { capture: true },
  );
}

/** A focused field keeps its text. All others follow the placement, which the 3D view or a button can change. */
function showPlacement(element: HTMLElement): void {
  // The wanted value comes from `data-value`. It is set as a property, because a new attribute no
  // longer changes a field in which the player has typed.
  for (const field of element.querySelectorAll<HTMLInputElement>("[data-academy-layout]"))
    if (field !== document.activeElement) field.value = field.dataset["value"]!;
}

watchActions({
  // The next step is often with the piece just improved. The teacher's desk belongs to the board.
  saved(session, _, { type, target }) {
    if (type === "upgrade") roomState(session).selected = target === "teacherDesk" ? "board" : (target as FurnitureId);
  },
});

addAcademyTab("room", {
  icon: "school",
  // A function, so that the text is looked up when the label is needed and not when the module
  // loads.
  label: () => runtimeUi("Ma salle"),
  content: roomTab,
  drawn,
  // The celebration is not part of the tab's markup and could otherwise stay until its timer ends.
  // `closeRoomView` also forgets the host, so that late callbacks of the 3D view are ignored.
  left(session) {
    clearSuccess();
    closeRoomView(session);
    // The visitor's card is closed when the player comes back.
    session.panels["quest"] = false;
    forgetDrafts(session);
  },
});
