// The four pieces of furniture: select, preview the next level, upgrade and move them.

import { runtimeUi } from "../../core/language/runtime-texts.ts";
import { renderUiIcon } from "../../core/look/icons.ts";
import { html, type Markup } from "../../core/screen/markup.ts";
import { optionsOf } from "../../core/screen/select-field.ts";
import type { Equipment } from "../../rules/academy/equipment.ts";
import { AcademyRules } from "../../rules/academy/room/academy-rules.ts";
import { academyActionButton, academyCost } from "../session/academy-parts.ts";
import { furnitureArt } from "../session/academy-pictures.ts";
import { academyText, actionDetails } from "../session/academy-text.ts";
import { isCurrentChange } from "../session/room-change.ts";
import type { AcademyView } from "../session/tabs.ts";
import {
  beginPlacement,
  cancelPlacement,
  placementNews,
  rotateFurniture,
  savePlacement,
  selectFurniture,
} from "./arrange.ts";
import { triesOn } from "./look-at-room.ts";
import { roomState } from "./room-state.ts";
import { upgradePreview } from "./upgrade-preview.ts";

/**
 * Draws one button for each entry of AcademyRules.UPGRADES and, below them, the details of the
 * selected entry through selectedPiece. A click runs selectFurniture by way of `does`; nothing is
 * chosen in here, the selection is only read from roomState.
 */
export function furniturePanel(view: AcademyView): Markup {
  const { session, room, does } = view;
  const { selected } = roomState(session);
  // `recent` stays undefined when the last change doesn't count for this room or was no upgrade.
  // No id equals undefined, so no button gets the mark then.
  const recent = isCurrentChange(room, session.lastChange) ? session.lastChange.upgrade?.id : undefined;
  // The `!` relies on an entry in UPGRADES for every id that can be selected. Without one,
  // selectedPiece would throw while taking the item apart.
  const item = AcademyRules.UPGRADES.find(({ id }) => id === selected)!;
  return html`<div data-academy-furniture-panel class="academy-furniture">
<div class="academy-choices" role="group" aria-label="${runtimeUi("Mobilier de la salle")}">${AcademyRules.UPGRADES.map(
    ({ id, name }) =>
      html`<button type="button" class="academy-choice" data-academy-select="${id}" ${id === recent && "data-academy-recent-upgrade"} aria-pressed="${String(id === selected)}" ${does((open) => selectFurniture(open, id))}>${furnitureArt(id, room.upgrades[id])}<strong>${academyText(name)}</strong><small>${runtimeUi("Niveau {v0}/3", { v0: room.upgrades[id] })}</small></button>`,
  )}</div>
<section class="academy-selected" data-key="${selected}" aria-label="${runtimeUi("Mobilier sélectionné")}">${selectedPiece(view, item)}</section></div>`;
}

function selectedPiece(view: AcademyView, item: Equipment): Markup {
  const { session, room } = view;
  const { id, name, description, stages, maxLevel } = item;
  // Level 0 means the piece is not installed yet: the button then offers to install it, and a hint
  // takes the place of the controls for moving it.
  const level = room.upgrades[id as keyof typeof room.upgrades];
  // The same action object yields the cost and the error and is handed to the button, so the price
  // shown and the step started belong together.
  const action = { type: "upgrade", target: id } as const;
  const { cost, error } = actionDetails(room, action);
  // With a maxLevel of 3, level 2 still shows cost and error, while level 3 drops both and gives
  // the button its plainer style. The "/3" in the texts is fixed, so another maximum has to be
  // changed there too.
  const isComplete = level >= maxLevel;
  // Completion is tested first because a finished piece also has a level above 0 and would
  // otherwise be offered for improvement.
  const label = isComplete
    ? runtimeUi("Amélioration maximale")
    : level
      ? runtimeUi("Améliorer grâce aux maths")
      : runtimeUi("Installer grâce aux maths");
  // `stages` is indexed by the level itself, with 0 for the piece before its installation. A piece
  // with three levels therefore needs four stage names, at indexes 0 to 3.
  return html`<header>${furnitureArt(id, level)}<div><h3 tabindex="-1">${academyText(name)}</h3><p class="academy-note">${runtimeUi("{v0} · Niveau {v1}/3", { v0: academyText(stages[level]!), v1: level })}</p>
<p>${academyText(description)}</p></div></header>
<div class="academy-buy">${!isComplete && academyCost(cost)}${academyActionButton(view, action, label, isComplete ? "mini-action-btn" : "validate-btn")}${!isComplete && error && html`<p class="academy-note">${error}</p>`}</div>
<div>${upgradePreview(view, item)}</div>
<div>${level ? moving(view) : html`<p class="academy-note">${runtimeUi("Installez cet équipement en réussissant ses exercices pour pouvoir ensuite le déplacer.")}</p>`}</div>
${session.run && html`<p class="academy-note">${runtimeUi("Terminez ou annulez votre série en cours avant de déplacer du mobilier.")}</p>`}`;
}

/** The fields count columns and rows from 1. */
function moving({ session, room, does }: AcademyView): Markup {
  const { draft, selected } = roomState(session);
  // An open draft wins over the saved layout, so the fields follow the preview. The draft carries
  // no id of its own and is taken to belong to the selected piece.
  const { x, z, rotation } = draft ?? room.layout[selected];
  const { text, isError, maySave } = placementNews(session);
  // A series in progress locks the fields, the orientation and both preview buttons. Saving and
  // cancelling are not tied to it: they depend on `maySave` and on whether a draft exists.
  const off = session.run !== null && "disabled";
  // Stored positions start at 0: an x of 0 appears as 1 and an x of 7 as 8, which is why the
  // limits are 1 and 8. `data-value` repeats the number as rendered, next to what the player may
  // type.
  const field = (name: string, label: string, value: number) =>
    html`<label class="field">${label}<input class="form-input" type="number" inputmode="numeric" min="1" max="8" step="1" data-academy-layout="${name}" value="${value + 1}" data-value="${value + 1}" ${off}></label>`;
  // A draft forces the section open even if the player had it closed, so its message and its
  // buttons for saving and cancelling stay visible. Rotation is stored in quarter turns: 3 is
  // listed as 270°. The two buttons that start a preview use triesOn, which also brings the room
  // into view, whereas saving and cancelling use `does`.
  return html`<details class="academy-moving" data-academy-panel="moving" ${(draft !== null || session.panels["moving"]) && "open"}><summary>${renderUiIcon("grid")}${runtimeUi("Déplacer ou tourner")}</summary>
<p class="academy-note">${runtimeUi("Déplacer ou tourner un meuble est gratuit. L’aperçu est enregistré seulement avec « Valider l’aménagement ».")}</p>
<div class="academy-fields">${field("x", runtimeUi("Colonne"), x)}${field("z", runtimeUi("Rangée"), z)}<label class="field">${runtimeUi("Orientation")}<select class="form-input" data-academy-layout="rotation" data-value="${rotation}" ${off}>${optionsOf(
    [0, 1, 2, 3].map((quarter) => [quarter, `${quarter * 90}°`]),
    rotation,
  )}</select></label></div>
<div class="network-actions"><button type="button" class="mini-action-btn" data-academy-place ${off} ${triesOn(session, beginPlacement)}>${renderUiIcon("target")}${runtimeUi("Choisir une case dans la salle")}</button>
<button type="button" class="mini-action-btn" data-academy-rotate-item ${off} ${triesOn(session, rotateFurniture)}>${renderUiIcon("replay")}${runtimeUi("Tourner le meuble")}</button></div>
<p class="said ${isError && "is-error"}" data-academy-layout-status aria-live="polite">${text}</p>
<div class="network-actions"><button type="button" class="${maySave ? "validate-btn" : "mini-action-btn"}" data-academy-layout-save ${!maySave && "disabled"} ${does(savePlacement)}>${runtimeUi("Valider l’aménagement")}</button>
<button type="button" class="text-btn" data-academy-layout-cancel ${!draft && "disabled"} ${does(cancelPlacement)}>${runtimeUi("Annuler l’aperçu")}</button></div></details>`;
}
