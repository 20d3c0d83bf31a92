// An optional guide for new players: a first mission, a first piece of furniture and a first expedition. Its progress
// is read from the room, and it only opens the place of each step.

import { runtimeUi } from "../../core/language/runtime-texts.ts";
import { renderUiIcon } from "../../core/look/icons.ts";
import { sectionOf } from "../../core/record/record-shapes.ts";
import type { SavedData } from "../../core/record/saved-data-types.ts";
import { viewData } from "../../core/record/storage.ts";
import { uiActionAttrs } from "../../core/screen/actions.ts";
import { html, type Markup } from "../../core/screen/markup.ts";
import { focusNext } from "../../modes/session/focus-next.ts";
import { checkpoint, tell } from "../../modes/session/kept-exercises/keeping.ts";
import { syncAccountInBackground } from "../../online/sync/background-sync.ts";
import type { AcademyRoom } from "../../rules/academy/room/room-record.ts";
import { renderAcademy } from "../session/academy-screen.ts";
import type { AcademySession, TabId } from "../session/academy-session.ts";
import { openAcademyTab } from "../session/main-screen.ts";
import { type AcademyView, academyTab, watchActions } from "../session/tabs.ts";
import { roomState } from "./room-state.ts";

/**
 * The key under which the profile remembers that the guide is done or was dismissed. With another
 * name, marks that are already saved would no longer be found.
 */
const SEEN = "academyGuide081";
/** Stored with the open panels of the session. */
const OPEN = "guide";

/**
 * The order must match `PLACES` and the labels, texts and button names in `firstSteps`, which are
 * all read with the same index. An expedition counts as soon as it is under way, while a mission
 * counts once it is in the totals.
 */
const progressOf = ({ totals, upgrades, journey }: AcademyRoom): readonly boolean[] => [
  totals.missions > 0,
  Object.values(upgrades).some((level) => level > 0),
  journey.expedition !== null || journey.expeditionsCompleted > 0,
];

/**
 * Changes the data it is given and does not save by itself, so it fits both an action that is
 * being saved and a checkpoint.
 */
const noteSeen = (data: SavedData): void => {
  sectionOf(data.profile, "activityTutorials")[SEEN] = 1;
};

watchActions({
  beforeSave(data, room, { type }) {
    // Marks the guide as seen along with an expedition if the three steps are done by then.
    // Dismissing it later then needs no checkpoint of its own.
    if (type === "expedition" && progressOf(room).every(Boolean)) noteSeen(data);
  },
});

/**
 * A panel that was never stored counts as closed.
 */
export const isGuideOpen = ({ panels }: AcademySession): boolean => panels[OPEN] === true;

/** The tab and the selector of the button for each step. */
const PLACES: readonly (readonly [tab: TabId, target: string])[] = [
  ["missions", "[data-academy-action=mission]"],
  ["room", "[data-academy-action=upgrade][data-academy-target=desks]"],
  ["expeditions", "[data-academy-expedition-team]"],
];

/**
 * Shows one of two things at the same place: a button that reopens the guide, or the guide with
 * its steps. Both carry `data-academy-guide`, which `showGuide` needs to find the new element.
 */
export function firstSteps(view: AcademyView): Markup {
  const { session, room, does } = view;
  if (!isGuideOpen(session))
    return html`<button type="button" class="mini-action-btn" data-academy-guide ${uiActionAttrs(() => showGuide(session, true))}>${renderUiIcon("compass")}${runtimeUi("Reprendre le guide de l’Académie")}</button>`;
  const done = progressOf(room);
  // The first step not done, whatever the order in which the player did them: true, false, true
  // gives 1. When none is left the result is -1, which selects no step and no text, so the closing
  // sentence appears.
  const current = done.indexOf(false);
  const isComplete = current < 0;
  const steps = [runtimeUi("Première mission"), runtimeUi("Premier meuble"), runtimeUi("Premier voyage")];
  const texts = [
    runtimeUi("Une mission pour gagner vos premières ressources."),
    runtimeUi("Choisissez un meuble, puis installez-le grâce aux exercices."),
    runtimeUi("Préparez une équipe et choisissez votre premier voyage."),
  ];
  const ways = [runtimeUi("Voir les missions"), runtimeUi("Choisir mon meuble"), runtimeUi("Préparer mon voyage")];
  // A tab that is not available yet gets no button. The check for completion comes first because
  // -1 has no entry in `PLACES`.
  const isThere = !isComplete && academyTab(PLACES[current]![0]) !== undefined;
  return html`<section class="academy-guide" data-academy-guide><h3>${runtimeUi("Prendre ses repères")}</h3>
<ol class="academy-steps">${steps.map((label, i) => html`<li class="${done[i] && "is-done"}" ${i === current && html`aria-current="step"`}><span aria-hidden="true">${done[i] ? renderUiIcon("check") : i + 1}</span>${label}${done[i] && html`<span class="sr-only">${runtimeUi("Terminé")}</span>`}</li>`)}</ol>
<p>${texts[current] ?? runtimeUi("Les trois premiers pas sont acquis. Votre aventure continue !")}</p>
${session.run && html`<p class="academy-note">${runtimeUi("Terminez ou reprenez votre série en cours pour continuer.")}</p>`}
<div class="network-actions">${isThere && html`<button type="button" class="mini-action-btn" ${session.run && "disabled"} ${does((open) => goTo(open, current))}>${ways[current]}</button>`}
<button type="button" class="text-btn" ${uiActionAttrs(() => dismiss(session))}>${isComplete ? runtimeUi("Fermer le guide") : runtimeUi("Passer le guide")}</button></div></section>`;
}

/** Guide and button replace each other at the same place, and the focus moves to the new element. */
function showGuide(session: AcademySession, isOpen: boolean): void {
  // The state must change before drawing, and the search must come after it, or the old element
  // would be found.
  session.panels[OPEN] = isOpen;
  renderAcademy(session);
  const guide = document.querySelector<HTMLElement>("#app [data-academy-guide]");
  // In the open guide the first enabled button gets the focus. The closed form is itself a button
  // with none inside, so the focus goes to that element.
  focusNext(guide?.querySelector<HTMLElement>("button:enabled") ?? guide);
  guide?.scrollIntoView({ block: "nearest", behavior: "instant" });
}

function dismiss(session: AcademySession): void {
  // Saves the mark once: if it is already in the profile, no checkpoint is made. After a refusal
  // the guide stays open with an error message, so the player can try again.
  if (viewData().profile.activityTutorials?.[SEEN] !== 1 && checkpoint(session, { also: noteSeen }) === "refused") {
    tell(session, runtimeUi("Le guide n’a pas pu être masqué. Vous pouvez réessayer."), true);
    renderAcademy(session);
    return;
  }
  showGuide(session, false);
  // Runs in the background, so closing the guide does not wait for the network.
  void syncAccountInBackground();
}

/**
 * Opens the place of a step and points at its button, but does not press it. The player still
 * starts the action.
 */
function goTo(session: AcademySession, step: number): void {
  const [tab, target] = PLACES[step]!;
  openAcademyTab(session, tab);
  // The target here is the upgrade button of the desks in particular, so the desks become the
  // selected piece and the management panel is marked as open.
  if (tab === "room") {
    roomState(session).selected = "desks";
    session.panels["roomManagement"] = true;
  }
  // Waits until the tab is drawn.
  setTimeout(() => {
    // The search is limited to the tab, so a similar button elsewhere on the page is not picked.
    // If the target is missing, the tab is still open and just the highlighting and scrolling are
    // skipped.
    const found = document.querySelector<HTMLElement>(`#app [data-academy-tab] ${target}`);
    found?.classList.add("is-pointed-at");
    focusNext(found);
    found?.scrollIntoView({ block: "center", behavior: "instant" });
  });
}
