// The preview of a piece's next level: in the 3D view where available, and as a list of its benefits.

import { runtimeUi } from "../../core/language/runtime-texts.ts";
import { renderUiIcon } from "../../core/look/icons.ts";
import { html, type Markup } from "../../core/screen/markup.ts";
import type { Equipment } from "../../rules/academy/equipment.ts";
import type { FurnitureId } from "../../rules/academy/furniture.ts";
import { type RoomStats, stats } from "../../rules/academy/room/room-record.ts";
import { furnitureArt } from "../session/academy-pictures.ts";
import type { AcademySession } from "../session/academy-session.ts";
import { academyText } from "../session/academy-text.ts";
import type { AcademyView } from "../session/tabs.ts";
import { triesOn } from "./look-at-room.ts";
import { roomState } from "./room-state.ts";

/**
 * Shows what the next level of a piece would bring, without changing the room's record.
 * `upgradePreview` draws the button and, while `upgrading` is set, a comparison of both levels.
 * The show and cancel functions change that flag in the shared state together with the 3D view, if
 * there is one. This list names the values that are compared, in the order shown.
 */
const COMPARED = ["capacity", "hints", "knowledgeBonus", "comfort"] as const satisfies readonly (keyof RoomStats)[];

/**
 * A name without a label is returned unchanged.
 */
export const statLabel = (stat: string): string =>
  ({
    roomLevel: runtimeUi("Niveau de la salle"),
    capacity: runtimeUi("Places dans la salle"),
    apprentices: runtimeUi("Apprentis accueillis"),
    hints: runtimeUi("Indices disponibles"),
    knowledgeBonus: runtimeUi("Bonus de savoirs"),
    comfort: runtimeUi("Confort de la salle"),
  })[stat] ?? stat;

export function upgradePreview(
  { session, room, does }: AcademyView,
  { id, stages, maxLevel }: Equipment,
): Markup | false {
  const level = room.upgrades[id as FurnitureId];
  // At the highest level there is nothing to preview, and `stages` might have no entry for a next
  // one.
  if (level >= maxLevel) return false;
  const { upgrading, draft } = roomState(session);
  const next = level + 1;
  // The same button opens and closes the preview. It is disabled during a run or while a placement
  // is being tried.
  const button = html`<button type="button" class="text-btn" data-academy-upgrade-preview aria-expanded="${String(upgrading)}" aria-controls="academyNextLevel" ${(session.run || draft) && "disabled"} ${upgrading ? does(cancelUpgradePreview) : triesOn(session, showUpgradePreview)}>${renderUiIcon("eye")}${runtimeUi("Voir le niveau suivant")}</button>`;
  if (!upgrading) return button;
  const now = stats(room);
  // Calculates with a copy in which only this piece is one level higher, so `room` stays as it is.
  // From level 1, the copy has level 2 and all other pieces keep theirs.
  const then = stats({ ...room, upgrades: { ...room.upgrades, [id]: next } });
  const card = (label: string, at: number) =>
    html`<div>${furnitureArt(id, at)}<small>${label}</small><strong>${academyText(stages[at]!)}</strong></div>`;
  // Values that are equal at both levels are left out, so the list of differences can be empty.
  return html`${button}<section class="academy-next-level" id="academyNextLevel" data-academy-upgrade-preview-panel aria-label="${runtimeUi("Aperçu du mobilier")}">
<div class="academy-compared">${card(runtimeUi("Niveau actuel : {v0}/3", { v0: level }), level)}${renderUiIcon("next")}${card(runtimeUi("Niveau suivant : {v0}/3", { v0: next }), next)}</div>
<dl class="academy-differences">${COMPARED.filter((stat) => now[stat] !== then[stat]).map((stat) => html`<div><dt>${statLabel(stat)}</dt><dd class="num">${now[stat]} → ${then[stat]}</dd></div>`)}</dl>
<p class="academy-note">${runtimeUi("Aperçu uniquement : vos ressources et votre mobilier sont conservés. L’amélioration se gagne avec les exercices.")}</p></section>`;
}

/**
 * Tests the run and the draft again, since the button shows only the state of the last drawing.
 */
function showUpgradePreview(session: AcademySession): void {
  const state = roomState(session);
  if (session.run || state.draft) return;
  // A colour preview ends first, in the view and in the state, so that the two previews do not
  // overlap.
  state.view?.cancelClassroomPreview();
  Object.assign(state, { colour: null, upgrading: true });
  // `upgrading` does not say which piece is meant: that is the selected one.
  state.view?.previewUpgrade(state.selected);
}

/**
 * Does not redraw. The Escape key and the bar's cancel button call `renderAcademy` afterwards.
 */
export function cancelUpgradePreview(session: AcademySession): void {
  const state = roomState(session);
  state.upgrading = false;
  state.view?.cancelUpgradePreview();
}
