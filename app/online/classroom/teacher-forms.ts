// From the teacher's profile into the classroom: opening the room, publishing the class challenge, the quick set-up.

import { LEVELS, type Niveau } from "../../core/catalogue/tables.ts";
import { getLevelChoiceLabel } from "../../core/language/labels.ts";
import { t } from "../../core/language/legacy-text.ts";
import { appErrorUi, runtimeUi } from "../../core/language/runtime-texts.ts";
import { renderUiIcon, renderUiLabel } from "../../core/look/icons.ts";
import { offer, offerScreens } from "../../core/page.ts";
import { loadData } from "../../core/record/storage.ts";
import { saveProfile, saveSettings } from "../../core/record/writers.ts";
import { uiActionAttrs } from "../../core/screen/actions.ts";
import { html } from "../../core/screen/markup.ts";
import { renderScreen } from "../../core/screen/screen.ts";
import { selectField } from "../../core/screen/select-field.ts";
import { menuChoixRole } from "../../home/pages/homes.ts";
import { menuPrincipal } from "../../home/pages/main-menu.ts";
import { RoomClient } from "../client/room-client.ts";
import { menuProfilEnseignant } from "../profile/class-profiles.ts";
import { getProfileDraft } from "../profile/profile-draft.ts";
import { edited, textField } from "../profile/profile-fields.ts";
import { menuProfil } from "../profile/profile-menu.ts";
import { isUsual } from "./class-challenge.ts";
import { addressForNewRoom, ensureTeacherHostedRoom } from "./hosted-room.ts";
import { openedOnline } from "./opened-online.ts";
import { getRoomApiProfile } from "./room-diagnostics.ts";
import { menuClassementPartage } from "./room-table.ts";
import { renderSystemStatusPanel } from "./status-panels.ts";

/**
 * Shared by both ways out of the quick set-up, so that the program is in the teacher's mode after
 * either.
 */
const asTeacher = { activeMode: "teacher", activeRole: "teacher", preferredMode: "classroom" };

/** Takes the names from the form on the screen. Keeps a room that is still open. `openRoom`: shows the room's table afterwards. */
async function createHostedRoom({ openRoom = false } = {}): Promise<void> {
  // The element of the current screen. Once another screen replaces it, it is no longer connected,
  // and the answer must not pull the teacher back.
  const screen = document.querySelector("#app > *");
  // Read before the request, because it is compared later with the key of the room that comes
  // back.
  const { adminKey: knownKey } = loadData().profile;
  // A missing or blank field gives undefined instead of an empty name.
  const filled = (id: string) => edited(id)?.trim() || undefined;
  // Saved before the request, so that the room is opened with the names just typed. They stay
  // saved if the request fails.
  const saved = saveProfile({
    studentName: filled("studentName"),
    className: filled("className"),
    teacherClassLevel: filled("teacherClassLevel"),
    roomName: filled("roomName"),
    hostUrl: addressForNewRoom(),
    isTeacherHost: true,
    classChallengeOptIn: true,
  });
  saveSettings(asTeacher);
  try {
    const room = await ensureTeacherHostedRoom(saved);
    // The teacher has left: the room exists all the same, but no screen is opened for it.
    if (!screen?.isConnected) return;
    const online = openedOnline(room);
    // The same key as before means that the room was kept, so the message says reopened instead of
    // created.
    const opened = runtimeUi(
      room.adminKey === knownKey
        ? "🎟 Salle existante {code} réouverte. Communique ce code aux élèves."
        : "🎟 Salle {code} créée. Communique ce code aux élèves.",
      { code: room.roomCode },
    );
    // A text from `openedOnline` leads to the room's table even without `openRoom`, since the
    // teacher has to read it, and it takes the place of the usual message.
    if (openRoom || online) void menuClassementPartage({ teacherView: "pilotage", notice: online || opened });
    else menuProfil();
  } catch (error) {
    if (!screen?.isConnected) return;
    // The general reason is used when `appErrorUi` has no text for the error.
    const reason = appErrorUi(error) || runtimeUi("Serveur de salle indisponible");
    menuProfilEnseignant({ notice: runtimeUi("⚠️ Impossible de créer la salle : {reason}", { reason }) });
  }
}

/**
 * Saves the draft and then sends it, so the profile and the room receive the same challenge.
 */
async function publierDefiEnseignant(): Promise<void> {
  const draft = getProfileDraft();
  // Someone who is not a teacher goes to the profile menu, with nothing saved or sent.
  if (!draft.isTeacherHost) return void menuProfil();
  const { className, teacherChallenge: challenge } = draft;
  // Pupils do not see a challenge with the automatic title, so a published one gets another.
  const title = isUsual(challenge, className) ? runtimeUi("Défi de classe") : challenge.title;
  // Saved before sending. If the request fails, the challenge and its new title remain in the
  // profile and can be published again.
  const profile = saveProfile({ ...draft, teacherChallenge: { ...challenge, title } });
  const screen = document.querySelector("#app > *");
  try {
    // Sends the challenge as it was saved, not the draft.
    await RoomClient.updateSharedTeacherChallenge(getRoomApiProfile(profile), profile.teacherChallenge);
    if (screen?.isConnected) void menuClassementPartage({ notice: runtimeUi("Défi de classe publié sur la salle.") });
  } catch (error) {
    // An error is reported only on the screen from which the challenge was published.
    if (!screen?.isConnected) return;
    renderScreen({
      title: t("teacher_challenge_unpub_title"),
      subtitle: t("teacher_challenge_unpub_subtitle"),
      heroBadge: runtimeUi("Mode enseignant"),
      navSection: "profile",
      backAction: () => menuProfil(),
      content: html`<section class="notice is-warning">${renderUiIcon("warning")}<div><h2>${runtimeUi("Synchronisation impossible")}</h2>
<p>${appErrorUi(error) || runtimeUi("Vérifie la salle et l'URL hôte.")}</p></div></section>`,
    });
  }
}

/**
 * The ids of the fields matter: `createHostedRoom` looks the values up by them. Nothing is saved
 * until one of the two buttons is pressed. The level starts at "ce1" when the profile has none.
 */
export function ouvrirAssistantEnseignantRapide(): void {
  const { profile } = loadData();
  // Both buttons run the same function; `withRoom` decides whether a room is opened as well.
  const button = (label: string, withRoom: boolean, kind: string) =>
    html`<button type="button" class="${kind}" ${uiActionAttrs(() => appliquerAssistantEnseignantRapide(withRoom))}>${runtimeUi(label)}</button>`;
  renderScreen({
    title: renderUiLabel(runtimeUi("👩‍🏫 Assistant enseignant")),
    subtitle: t("teacher_setup_wizard_subtitle"),
    navSection: "sessions",
    compact: true,
    backAction: menuChoixRole,
    content: html`<div class="class-page class-entry"><section class="info-panel">
${textField({ id: "studentName", label: runtimeUi("Nom enseignant"), value: profile.studentName, standard: "Élève", placeholder: runtimeUi("Enseignant"), maxLength: 40 })}
${textField({ id: "className", label: runtimeUi("Classe / groupe"), value: profile.className, standard: "Classe libre", maxLength: 60 })}
${selectField({
  id: "teacherClassLevel",
  label: runtimeUi("Niveau de la classe"),
  value: profile.teacherClassLevel || "ce1",
  options: LEVELS.map((level) => [level, getLevelChoiceLabel(level as Niveau)]),
})}
${textField({ id: "roomName", label: runtimeUi("Nom de la salle"), value: profile.roomName, standard: "Salle A", maxLength: 40 })}
<div class="network-actions">${button("Enregistrer et générer une salle", true, "validate-btn")}
${button("Enregistrer et ouvrir l'accueil enseignant", false, "mini-action-btn")}</div></section>
${renderSystemStatusPanel()}</div>`,
  });
}

/**
 * The settings come first because both ways need them: the first start counts as finished even if
 * the room cannot be created afterwards.
 */
function appliquerAssistantEnseignantRapide(withRoom: boolean): void {
  saveSettings({ ...asTeacher, onboardingCompleted: true });
  // The form must still be on the screen here, because `createHostedRoom` reads and saves its
  // fields itself before it waits for the server. Without `openRoom` it normally ends in the
  // profile menu.
  if (withRoom) return void createHostedRoom();
  // Read before `menuPrincipal` replaces the form.
  const { studentName, className, teacherClassLevel, roomName } = getProfileDraft();
  // Blank names are passed as undefined, as in `createHostedRoom`. The level comes from a fixed
  // list and needs no trimming.
  saveProfile({
    studentName: studentName.trim() || undefined,
    className: className.trim() || undefined,
    roomName: roomName.trim() || undefined,
    teacherClassLevel,
    isTeacherHost: true,
    classChallengeOptIn: true,
  });
  menuPrincipal();
}

// Neither function is exported, so buttons on other screens reach them through the page.
offer({ createHostedRoom, publierDefiEnseignant });
offerScreens({ ouvrirAssistantEnseignantRapide });
