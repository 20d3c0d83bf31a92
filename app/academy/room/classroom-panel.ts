// Colours of walls, floor and board, with a preview before saving. Changing them is free. Below them, the teacher's
// desk and the benefits of the classroom.

import { runtimeUi } from "../../core/language/runtime-texts.ts";
import { renderUiIcon } from "../../core/look/icons.ts";
import { type Fragment, html, type Markup } from "../../core/screen/markup.ts";
import { actAtOnce } from "../../modes/session/kept-exercises/acting.ts";
import { tell } from "../../modes/session/kept-exercises/keeping.ts";
import { mayGoOn } from "../../modes/session/session.ts";
import { AcademyClassroom, type ClassroomPart, type Swatch } from "../../rules/academy/classroom/classroom.ts";
import { academyActionButton, academyCost } from "../session/academy-parts.ts";
import { furnitureArt } from "../session/academy-pictures.ts";
import { type AcademySession, academyRoom } from "../session/academy-session.ts";
import { academyText, actionDetails } from "../session/academy-text.ts";
import type { AcademyView } from "../session/tabs.ts";
import { roomState } from "./room-state.ts";

/**
 * The order here is the order of the fieldsets and of the small preview. The swatches are behind
 * functions, so they are looked up when the panel is drawn and not when this module loads.
 */
const PARTS: readonly (readonly [part: ClassroomPart, swatches: () => readonly Swatch[]])[] = [
  ["wall", () => AcademyClassroom.WALLS],
  ["floor", () => AcademyClassroom.FLOORS],
  ["board", () => AcademyClassroom.BOARDS],
];

/**
 * Draws from two sources: the saved colours of the room and the one unsaved colour in the room
 * state. One part at most has a preview, so trying a floor after a wall drops the wall's preview.
 */
export function classroomPanel(view: AcademyView): Markup {
  const { session, room, does } = view;
  const { colour, draft } = roomState(session);
  const saved = AcademyClassroom.normalize(room.classroom);
  // A running series or an unsaved placement disables the swatches and both buttons, and the note
  // at the end says which of the two to settle first.
  const isBusy = session.run !== null || draft !== null;
  const labels = {
    wall: runtimeUi("Couleur des murs"),
    floor: runtimeUi("Revêtement du sol"),
    board: runtimeUi("Finition du tableau"),
  };
  const palette = ([part, swatches]: (typeof PARTS)[number]) => {
    // The pressed state follows the previewed colour, while the check mark stays on the saved one.
    // During a preview they are on different swatches of the same part.
    const shown = colour?.part === part ? colour.choice : saved[part];
    return html`<fieldset><legend>${labels[part]}</legend><div class="academy-swatches">${swatches().map((swatch) => {
      const { id, name } = swatch;
      const isSaved = id === saved[part];
      return html`<button type="button" class="academy-swatch" data-academy-classroom-style data-academy-classroom-target="${part}" data-academy-classroom-choice="${id}" aria-pressed="${String(id === shown)}" ${isBusy && "disabled"} ${does((open) => tryColour(open, part, id))}>${sample(part, swatch, isSaved && renderUiIcon("check"))}${academyText(name)}${isSaved && html` <span class="sr-only">${runtimeUi("Équipé")}</span>`}</button>`;
    })}</div></fieldset>`;
  };
  // A preview forces the section open, whatever the stored panel state says, so its two buttons
  // cannot be hidden by a redraw.
  return html`<section class="academy-classroom" data-academy-classroom-panel><details data-academy-panel="colours" data-academy-classroom-customizer ${(colour !== null || session.panels["colours"]) && "open"}><summary>${renderUiIcon("palette")}<span><strong>${runtimeUi("Décorer ma classe")}</strong><small>${runtimeUi("Murs, sol et tableau · Couleurs gratuites")}</small></span></summary>
<p class="academy-note">${runtimeUi("Choisissez une couleur pour l’essayer. Votre choix est enregistré seulement après validation.")}</p>
${PARTS.map(palette)}
${room.upgrades.board === 0 && html`<p class="academy-note">${runtimeUi("La finition du tableau sera visible après son installation.")}</p>`}
${colourPreview({ ...saved, ...(colour && { [colour.part]: colour.choice }) })}
<p class="said" aria-live="polite" data-academy-classroom-preview>${colour ? runtimeUi("Aperçu non enregistré") : runtimeUi("Votre décoration est enregistrée")}</p>
<div class="network-actions"><button type="button" class="${colour ? "validate-btn" : "mini-action-btn"}" data-academy-classroom-apply ${(!colour || isBusy) && "disabled"} ${does(applyColour)}>${runtimeUi("Appliquer")}</button>
<button type="button" class="text-btn" data-academy-classroom-cancel ${(!colour || isBusy) && "disabled"} ${does(putBack)}>${runtimeUi("Annuler l’aperçu")}</button></div>
${isBusy && html`<p class="academy-note">${draft ? runtimeUi("Validez ou annulez l’aménagement en cours avant de changer les couleurs.") : runtimeUi("Terminez votre série ou confirmez l’opération en attente pour personnaliser la classe.")}</p>`}</details>
${teacherDesk(view)}${benefits(view)}</section>`;
}

/** A preview of the three colours, for when the room is scrolled out of view. */
const colourPreview = (shown: Readonly<Record<ClassroomPart, string>>): Markup =>
  html`<figure class="academy-colours"><figcaption>${runtimeUi("Aperçu des couleurs")}</figcaption><ul>${PARTS.map(
    ([part, swatches]) => {
      const swatch = swatches().find(({ id }) => id === shown[part])!;
      return html`<li>${sample(part, swatch)}${academyText(swatch.name)}</li>`;
    },
  )}</ul></figure>`;

/**
 * Hidden from screen readers because the name of the colour is written next to it. A swatch
 * without a colour gets no inline style and can be told apart by its data attributes. The board
 * shows a small sum as if written on it.
 */
const sample = (part: ClassroomPart, { id, color }: Swatch, mark: Fragment = false): Markup =>
  html`<span class="academy-sample" aria-hidden="true" data-kind="${part}" data-swatch="${id}" ${color && html`style="background:${color}"`}>${part === "board" && "2 + 3"}${mark}</span>`;

/** Shows a preview of the colour. The colour already saved ends the preview. */
function tryColour(session: AcademySession, part: ClassroomPart, choice: string): void {
  // Changes the state first and the view last. The view may be absent, and the choice is then
  // still kept in the state and shown by the panel.
  const state = roomState(session);
  // The same conditions as the disabled swatches, checked again at the moment of the press.
  if (session.run || state.draft) return;
  // Removes a message about the previous colour.
  tell(session);
  // The room shows one kind of preview at a time, so an upgrade preview ends before the colour
  // appears.
  state.view?.cancelUpgradePreview();
  const { classroom, revision } = academyRoom();
  const isSaved = AcademyClassroom.normalize(classroom)[part] === choice;
  // The revision is kept with the choice so that `applyColour` can notice that the room changed in
  // between. Choosing the saved colour stores null, which also disables the buttons for applying
  // and cancelling.
  Object.assign(state, { upgrading: false, colour: isSaved ? null : { part, choice, baseRevision: revision } });
  // Keeps the section open when the preview ends and no longer forces it open by itself.
  session.panels["colours"] = true;
  // Also called for the saved colour, so the room returns to it.
  state.view?.previewClassroom({ [part]: choice });
}

/** The pressed button becomes disabled, so the focus moves to the heading of the colours, without scrolling. */
function putBack(session: AcademySession): void {
  // The summary is outside the disabled buttons and remains focusable. The focus moves before the
  // state changes, while the pressed button is still enabled.
  const heading = "#app [data-academy-classroom-customizer] > summary";
  document.querySelector<HTMLElement>(heading)?.focus({ preventScroll: true });
  cancelColour(session);
}

/**
 * Leaves focus and messages alone, so it also suits callers that end a preview without a button
 * press.
 */
export function cancelColour(session: AcademySession): void {
  const state = roomState(session);
  state.colour = null;
  state.view?.cancelClassroomPreview();
}

/**
 * Saves the previewed colour through the same immediate action as a furniture move, then ends the
 * preview.
 */
function applyColour(session: AcademySession): void {
  const { colour, draft } = roomState(session);
  if (!colour || draft || session.run || !mayGoOn(session)) return;
  // A preview made at revision 12 is dropped without saving if the room is at 13 by now, because
  // the choice was made for an earlier state of the room.
  if (academyRoom().revision !== colour.baseRevision) return void putBack(session);
  const failure = runtimeUi(
    "La décoration n’a pas pu être enregistrée. Libérez de l’espace puis réessayez ; le style précédent est conservé.",
  );
  const { part: target, choice } = colour;
  // On failure the preview stays, so the player can press the button again.
  if (!actAtOnce(session, { type: "classroomStyle", target, choice }, failure)) return;
  // The preview ends before the confirmation is given. By now the chosen colour is the saved one.
  putBack(session);
  tell(session, runtimeUi("Décoration enregistrée gratuitement. Votre classe a son nouveau style."));
}

/**
 * The desk has its own level, read through the classroom rules, and is bought here with the usual
 * upgrade action. The action's details provide both the cost and the reason why it is not possible
 * yet.
 */
function teacherDesk(view: AcademyView): Markup {
  const { room } = view;
  const { stages, maxLevel, name } = AcademyClassroom.DESK;
  const level = AcademyClassroom.level(room);
  const action = { type: "upgrade", target: "teacherDesk" } as const;
  const { cost, error } = actionDetails(room, action);
  // At the highest level the cost, the next bonus and the requirement disappear, but the button
  // stays and its label says that the desk is complete.
  const isComplete = level >= maxLevel;
  // Level 0 is offered as an installation and the levels between as an improvement.
  const label = isComplete
    ? runtimeUi("Bureau entièrement amélioré")
    : level
      ? runtimeUi("Améliorer le bureau · 3 exercices")
      : runtimeUi("Installer le bureau · 3 exercices");
  // The bonus shown is the level itself: level 1 reads +1 now and +2 after the next upgrade.
  return html`<section class="academy-selected" data-academy-classroom-desk><header>${furnitureArt("teacherDesk", level)}<div><p class="panel-kicker">${runtimeUi("Apprendre, puis améliorer")}</p><h3>${academyText(name)}</h3>
<p class="academy-note" data-academy-teacher-desk-level>${runtimeUi("{v0} · Niveau {v1}/3", { v0: academyText(stages[level]!), v1: level })}</p>
<p>${runtimeUi("+{v0} {v0|savoir|savoirs} par mission", { v0: level })}${!isComplete && html` → <strong>${runtimeUi("+{v0} {v0|savoir|savoirs} par mission", { v0: level + 1 })}</strong>`}</p></div></header>
<div class="academy-buy">${!isComplete && academyCost(cost)}<span data-academy-teacher-desk-upgrade>${academyActionButton(view, action, label, "mini-action-btn")}</span>${!isComplete && error && html`<p class="academy-note" data-academy-teacher-desk-requirement>${error}</p>`}</div>
<p class="academy-note">${runtimeUi("Le bureau accompagne le tableau et reste dans son emplacement.")}</p></section>`;
}

/**
 * Each row has an icon, a name, the present value and what an improvement brings. The values come
 * from the room and its computed stats, so a new upgrade shows up at the next drawing.
 */
function benefits({ session, room, stats }: AcademyView): Markup {
  // The number is used twice in the text, once as the amount and once to choose between singular
  // and plural.
  const perMission = (v0: number) => runtimeUi("+{v0} {v0|savoir|savoirs} par mission", { v0 });
  const rows = [
    [
      "group",
      runtimeUi("Tables des élèves"),
      runtimeUi("{v0} places", { v0: stats.capacity }),
      runtimeUi("+2 places par amélioration"),
    ],
    [
      "hint",
      runtimeUi("Tableau enchanté"),
      runtimeUi("{v0} {v0|indice|indices} par série", { v0: stats.hints }),
      runtimeUi("+1 indice par amélioration"),
    ],
    [
      "book",
      runtimeUi("Bibliothèque de salle"),
      perMission(room.upgrades.library),
      runtimeUi("+1 savoir par amélioration"),
    ],
    [
      "sparkles",
      runtimeUi("Décoration magique"),
      runtimeUi("Confort : {v0}", { v0: stats.comfort }),
      runtimeUi("Plantes et lumières évoluent avec le mobilier"),
    ],
    [
      "graduation",
      runtimeUi("Bureau du maître"),
      perMission(stats.teacherKnowledgeBonus),
      runtimeUi("Ce bonus s’ajoute à celui de la bibliothèque."),
    ],
  ] as const;
  // The total comes from the stats and is not added up from the rows, so the rules remain the one
  // source for it.
  return html`<details data-academy-panel="benefits" ${session.panels["benefits"] && "open"}><summary>${renderUiIcon("award")}<span><strong>${runtimeUi("Les avantages de ma classe")}</strong><small>${runtimeUi("+{v0} {v0|savoir|savoirs} par mission au total", { v0: stats.knowledgeBonus })}</small></span></summary>
<ul class="academy-benefits">${rows.map(([icon, name, value, detail]) => html`<li>${renderUiIcon(icon)}<strong>${name}</strong><span class="num">${value}</span><small>${detail}</small></li>`)}</ul></details>`;
}
