// Starts a lesson from the session form: in the lobby, where the pupils gather, or directly with the first round.

import { APP_ROOM_SERVER_STATUS, LOCAL_ROOM_SERVER_URL } from "../../core/device.ts";
import { getLevelLabel, getOperationLabel } from "../../core/language/labels.ts";
import { t } from "../../core/language/legacy-text.ts";
import { appErrorUi, runtimeUi } from "../../core/language/runtime-texts.ts";
import { renderUiIcon } from "../../core/look/icons.ts";
import { offerScreens } from "../../core/page.ts";
import type { SavedProfile } from "../../core/record/saved-data-types.ts";
import { loadData } from "../../core/record/storage.ts";
import { saveProfile, saveSettings } from "../../core/record/writers.ts";
import { uiActionAttrs } from "../../core/screen/actions.ts";
import { html } from "../../core/screen/markup.ts";
import { renderScreen } from "../../core/screen/screen.ts";
import { menuPrincipal } from "../../home/pages/main-menu.ts";
import { hasOpenRoom } from "../../home/pages/teacher-pages.ts";
import type { RoomRequestError } from "../client/request-error.ts";
import { usualChallenge } from "./class-challenge.ts";
import { addressForNewRoom, ensureTeacherHostedRoom } from "./hosted-room.ts";
import { menuLobbyEnseignant } from "./lobby.ts";
import { openedOnline, termsOfRoom } from "./opened-online.ts";
import { getRoomApiProfile } from "./room-diagnostics.ts";
import { menuClassementPartage } from "./room-table.ts";
import { getTeacherDisplayName } from "./room-view.ts";
import { sessionChoice } from "./session-choice.ts";
import { startSession } from "./start-session.ts";

/**
 * A field that is not on the page gives "", so saveForm can fall back on stored values.
 */
const field = (id: string) =>
  document.querySelector<HTMLInputElement | HTMLSelectElement>(`:is(input, select)#${id}`)?.value.trim() ?? "";

/** Saves the form, also for the case that the server does not answer. */
function saveForm(): SavedProfile {
  const { profile } = loadData();
  // Stored before the server is checked, so the teacher's role and choices remain when the launch
  // fails.
  saveSettings({ activeMode: "teacher", activeRole: "teacher", preferredMode: "classroom" });
  // Name, class and level fall back on the profile and then on a default: without a typed or
  // stored class it is "Classe libre". Operation and style skip the stored value and become
  // "melange" and "normal".
  return saveProfile({
    studentName: field("studentName") || getTeacherDisplayName(profile),
    className: field("className") || profile.className || "Classe libre",
    teacherClassLevel: field("teacherClassLevel") || profile.teacherClassLevel || "cm1",
    _lastQuickOp: field("quickOperation") || "melange",
    _lastQuickStyle: field("quickStyle") || "normal",
    isTeacherHost: true,
    classChallengeOptIn: true,
  });
}

const stopped = "Le serveur local n’est pas démarré. Redémarre l’application.";

/** An error without status and code means that no server has answered. */
const reasonOf = (error: RoomRequestError, { hostUrl }: SavedProfile): string =>
  hostUrl === LOCAL_ROOM_SERVER_URL && !error.status && !error.code ? runtimeUi(stopped) : appErrorUi(error);

/**
 * An empty notice is treated like none, so the menu opens without a message.
 */
const goHome = (notice?: string) => void menuPrincipal(notice ? { notice } : {});

/** Returns false after telling the teacher that there is no server. */
function hasServer(): boolean {
  // Every status other than "unavailable" passes. A local server that then gives no answer is
  // reported through reasonOf.
  if (APP_ROOM_SERVER_STATUS !== "unavailable") return true;
  goHome(runtimeUi(stopped));
  return false;
}

/**
 * Saves the form and opens the lobby, with the room that is already open or with a new one. No
 * round is started here.
 */
async function lancerSeanceEnseignantSimplifiee(): Promise<void> {
  // Kept as a sign that the teacher is still on the form. If there was no such field at the start,
  // the result is shown in any case.
  const form = document.getElementById("quickOperation");
  const profile = saveForm();
  // The pupils stay in the open room and play the new choice there.
  if (hasOpenRoom(loadData())) return menuLobbyEnseignant();
  const { className, ...game } = sessionChoice();
  // With the code and key emptied, ensureTeacherHostedRoom receives a profile without a room. The
  // former challenge is kept except for the values that the form replaces.
  const saved = saveProfile({
    // The stored room may be a colleague's or one among friends.
    roomCode: "",
    adminKey: "",
    hostUrl: addressForNewRoom(),
    teacherChallenge: { ...profile.teacherChallenge, ...usualChallenge(className, game) },
  });
  // Checked only after saving, so that the choices are there when the teacher comes back with a
  // running server.
  if (!hasServer()) return;
  try {
    const notice = openedOnline(await ensureTeacherHostedRoom(saved));
    // While the room was being created, the teacher may have opened another screen, which the
    // lobby must not replace.
    if (!form || form.isConnected) menuLobbyEnseignant({ notice });
  } catch (error) {
    // The reason can be an empty text, and the general sentence then takes its place.
    if (!form || form.isConnected)
      goHome(reasonOf(error as RoomRequestError, saved) || runtimeUi("Impossible de créer la salle."));
  }
}

/**
 * The form has to be saved first, because startQuickSession reads the profile from storage and not
 * from an argument. That also lets it run again from the error screen, where there is no form.
 */
async function lancerSeanceRapideDepuisAccueil(): Promise<void> {
  saveForm();
  if (hasServer()) await startQuickSession();
}

/** Uses the open room with its pupils; else creates one, where pupils join the running round as they enter. */
async function startQuickSession(): Promise<void> {
  // The screen shown at the start, be it the form or the error screen. When it has left the
  // document, neither success nor failure is displayed.
  const screen = document.querySelector("#app > *");
  const { profile } = loadData();
  const { className, ...questions } = sessionChoice();
  const title = `${getLevelLabel(questions.level)} • ${getOperationLabel(questions.operation)}`;
  // Set outside the try block, because the catch block needs the address of this attempt.
  const hostUrl = addressForNewRoom();
  try {
    // Unlike the launch into the lobby, this keeps the stored code and key and replaces only the
    // address, so an open room can be used again.
    const room = getRoomApiProfile(await ensureTeacherHostedRoom({ ...profile, hostUrl }));
    // The title, made of level and operation, names both the session and its first round.
    const isStarted = await startSession(room, { title, className, round: { title, ...questions } });
    // A false result ends the launch here without a message from this function.
    if (!isStarted || !screen?.isConnected) return;
    const notice = runtimeUi("Séance lancée ! Code salle : {v0} — Communique ce code aux élèves.", {
      v0: room.roomCode,
    });
    // The terms may be empty, and trim then removes the space left after the first sentence.
    void menuClassementPartage({ teacherView: "pilotage", notice: `${notice} ${termsOfRoom(room)}`.trim() });
  } catch (error) {
    // The address of this attempt replaces the stored one, because reasonOf compares it with the
    // local server to decide whether that server is stopped.
    if (screen?.isConnected) showLaunchError(reasonOf(error as RoomRequestError, { ...profile, hostUrl }));
  }
}

/**
 * Shows the reason with a button that runs startQuickSession again. An empty reason is replaced by
 * general sentences in the subtitle and in the text.
 */
function showLaunchError(reason: string): void {
  const button = (label: string, action: () => unknown, kind: string) =>
    html`<button type="button" class="${kind}" ${uiActionAttrs(action, { asks: true })}>${runtimeUi(label)}</button>`;
  renderScreen({
    title: t("teacher_launch_error_title"),
    subtitle: reason || runtimeUi("Impossible de lancer la séance"),
    navSection: "sessions",
    // Wrapped in a function so that no argument of the caller is taken for a notice.
    backAction: () => goHome(),
    content: html`<div class="class-page"><section class="notice is-warning">${renderUiIcon("warning")}<p>${
      reason || runtimeUi("Impossible de lancer la séance. Vérifie que le serveur local est démarré.")
    }</p></section>
<div class="network-actions">${button("Réessayer", startQuickSession, "validate-btn")}${button("Retour", () => goHome(), "mini-action-btn")}</div></div>`,
  });
}

// The two functions are not exported. Other modules reach them by these names once this module has
// been loaded.
offerScreens({ lancerSeanceEnseignantSimplifiee, lancerSeanceRapideDepuisAccueil });
