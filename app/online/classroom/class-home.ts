// The pupil's way into a lesson: a name and a code.

import { IS_MOBILE_APP, PAGE_SERVER_URL } from "../../core/device.ts";
import { runtimeUi } from "../../core/language/runtime-texts.ts";
import { shownName } from "../../core/language/shown-name.ts";
import { renderUiIcon, renderUiLabel } from "../../core/look/icons.ts";
import { offerScreens } from "../../core/page.ts";
import { loadData } from "../../core/record/storage.ts";
import { redraw, uiActionAttrs } from "../../core/screen/actions.ts";
import { html, type Markup } from "../../core/screen/markup.ts";
import { renderScreen } from "../../core/screen/screen.ts";
import { ONLINE_SERVER_URL } from "../../core/sharing/addresses.ts";
import { cleanupSpecialModes } from "../../game/play/clean-up.ts";
import { joinClassNetwork } from "../../home/pages/class-page.ts";
import { menuChoixRole } from "../../home/pages/homes.ts";
import { isUnfitForOthers } from "../../rules/player-names.ts";
import { stopBrListPolling } from "../arena/arena-menu.ts";
import { type DiscoveredRoom, discovered, rechercherSallesReseau } from "./find-rooms.ts";
import { rejoindreClasseDirecte, rejoindreParCodeClasse } from "./join-room.ts";
import { keepLessonName, lessonName } from "./lesson-name.ts";
import { notYou } from "./not-you.ts";
import { shortAddress } from "./room-entry.ts";
import { knownRoom } from "./room-memory.ts";

/** A phone or tablet that did not load its page from the school's server cannot search the network for the teacher's computer. */
const KNOWS_NO_TEACHER = IS_MOBILE_APP && ["", ONLINE_SERVER_URL].includes(PAGE_SERVER_URL);

interface ClassHomeOptions {
  /**
   * Without this, the screen shows the rooms from the last search. The default is read at each
   * call, so coming back to the screen does not lose them.
   */
  rooms?: readonly DiscoveredRoom[];
  notice?: string;
}

/**
 * Ends any special mode and the polling of the arena list before drawing, so that neither goes on
 * behind this screen. The pupil can then enter by code through the form, or by one of the cards of
 * rooms that a search has found.
 */
export function menuAccueilClasse({ rooms = discovered.rooms, notice }: ClassHomeOptions = {}): void {
  cleanupSpecialModes();
  stopBrListPolling();
  const { profile, settings } = loadData();
  const room = knownRoom();
  const name = lessonName();
  renderScreen({
    title: renderUiLabel(runtimeUi("🏫 Rejoindre une classe")),
    subtitle: name
      ? runtimeUi("Bonjour {v0} ! Choisis ta salle.", { v0: name })
      : runtimeUi("Entre ton prénom puis choisis ta salle."),
    heroBadge: runtimeUi("Joueur en classe"),
    navSection: "classroom",
    backAction: menuChoixRole,
    content: html`${notice && html`<p class="notice is-warning" role="alert"><span>${renderUiLabel(notice)}</span></p>`}
${settings.offlineMode === true && html`<section class="notice is-warning"><p>${runtimeUi("Cet appareil est hors ligne. Il rejoindra le réseau de la classe, et rien d’autre.")}</p><button type="button" class="validate-btn" ${uiActionAttrs(joinClassNetwork)}>${runtimeUi("Passer en mode classe")}</button></section>`}
<form class="info-panel class-entry" id="classEntry">
<div class="field"><label for="studentName">${runtimeUi("Ton prénom")}</label><input class="form-input" id="studentName" maxlength="40" autocomplete="off" placeholder="${runtimeUi("Entre ton prénom")}" value="${name}">${notYou()}</div>
<div class="field"><label for="quickClassroomCode">${runtimeUi("Code de salle")}</label><input class="form-input class-code-field" id="quickClassroomCode" maxlength="40" autocomplete="off" autocapitalize="characters" spellcheck="false" placeholder="${runtimeUi("Code salle")}" value="${profile.roomCode || room?.roomCode}"></div>
<button type="submit" class="validate-btn">${runtimeUi("Rejoindre")}</button>
<details class="fold" ${KNOWS_NO_TEACHER && "open"}><summary>${runtimeUi("La salle reste introuvable ?")}</summary>${addressField(profile.hostUrl)}
<div id="classRooms">${roomCards(rooms)}</div>
<p><button type="button" class="mini-action-btn" ${uiActionAttrs(actualiserSallesClasse)}>${renderUiIcon("refresh")} ${runtimeUi("Rafraîchir")}</button></p></details></form>
<div class="network-actions"><button type="button" class="text-btn" ${uiActionAttrs(menuChoixRole)}>${runtimeUi("Changer de mode")}</button></div>`,
  });
  // The form exists only after `renderScreen`, so the listeners must be added here, and again at
  // each drawing.
  document.getElementById("classEntry")!.addEventListener("submit", (event) => {
    // Without this the browser would submit the form itself and reload the page. Listening to the
    // form instead of the button means that the Enter key in a field joins as well.
    event.preventDefault();
    void rejoindreParCodeClasse();
  });
  // The change event comes when the pupil leaves the field, so the name is kept even if the room
  // is then chosen from a card or the screen is left.
  document.getElementById("studentName")!.addEventListener("change", sauverPrenomClasse);
}

/**
 * The field starts with the short form of the address in the profile, so a pupil who has joined
 * before need not type it again.
 */
const addressField = (hostUrl: string) =>
  html`<div class="field"><label for="manualTeacherIp">${runtimeUi("Demande l’adresse IP à ton enseignant (affichée sur son écran) et entre-la ici :")}</label><input class="form-input" id="manualTeacherIp" maxlength="60" autocomplete="off" inputmode="url" placeholder="${runtimeUi("Ex. 192.168.1.50 ou 10.0.2.100")}" value="${shortAddress(hostUrl)}"></div>`;

/**
 * The title falls back from the class to the room's name and then to its code, so a card is not
 * left blank when a name is empty. The cards stand inside the form and need `type="button"`, or a
 * press would also submit it. Without rooms, a hint to type the code and the address takes their
 * place.
 */
const roomCards = (rooms: readonly DiscoveredRoom[]): Markup =>
  rooms.length
    ? html`<div class="card-list">${rooms.map(
        ({ className, roomName, roomCode, teacherName, playerCount, hostUrl }) =>
          html`<button type="button" class="card" ${uiActionAttrs(() => rejoindreClasseDirecte(roomCode, hostUrl))}>${renderUiIcon("school")}<span class="card-title">${shownName(className || roomName || roomCode)}</span>
<span>${teacherName || runtimeUi("Enseignant")} • ${runtimeUi("{n} {n|élève|élèves}", { n: playerCount || 0 })}</span></button>`,
      )}</div>`
    : html`<p class="panel-desc">${runtimeUi("Saisis le code de la salle et l’adresse de l’hôte communiqués par l’enseignant.")}</p>`;

function sauverPrenomClasse(): void {
  const name = (document.getElementById("studentName") as HTMLInputElement | null)?.value.trim();
  // An empty or unfit name is ignored without a message, and the name kept earlier stays. The
  // field itself is not changed, so the pupil still sees what was typed.
  if (name && !isUnfitForOthers(name)) keepLessonName(name);
}

/**
 * Replaces only the list of rooms, not the screen, so that a name, code or address already typed
 * in the form survives the search.
 */
async function actualiserSallesClasse(): Promise<void> {
  const list = document.getElementById("classRooms")!;
  redraw(list, html`<p class="panel-desc" role="status">${runtimeUi("Recherche en cours…")}</p>`);
  // A failed search is treated like one that found nothing, so the pupil gets the hint about
  // typing the code instead of a message that never stops searching.
  const rooms = await rechercherSallesReseau().catch(() => []);
  // The pupil may have left the screen or had it drawn again during the search. The old list is
  // then no longer on the page, and the answer is dropped.
  if (!list.isConnected) return;
  const heard = rooms.length
    ? runtimeUi("📡 Salles détectées sur le réseau.")
    : runtimeUi("⚠️ Aucune salle détectée automatiquement.");
  // The status line replaces "Recherche en cours…" and goes above the cards, so the outcome is
  // also read aloud when no room was found.
  redraw(list, html`<p role="status">${renderUiLabel(heard)}</p>${roomCards(rooms)}`);
}

offerScreens({ menuAccueilClasse });
