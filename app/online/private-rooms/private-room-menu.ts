// The way into a private room: type a friend's code, or create a room.
import { t } from "../../core/language/legacy-text.ts";
import { appErrorUi, runtimeUi } from "../../core/language/runtime-texts.ts";
import { renderGameIcon } from "../../core/look/game-icons.ts";
import { renderUiIcon, renderUiStatus } from "../../core/look/icons.ts";
import { offerScreens } from "../../core/page.ts";
import { DEFAULT_NAMES } from "../../core/record/saved-data.ts";
import { loadData, viewData } from "../../core/record/storage.ts";
import { saveProfile } from "../../core/record/writers.ts";
import { uiActionAttrs } from "../../core/screen/actions.ts";
import { html } from "../../core/screen/markup.ts";
import { renderScreen, watchScreen } from "../../core/screen/screen.ts";
import { ONLINE_SERVER_URL } from "../../core/sharing/addresses.ts";
import { canUsePublicInternet } from "../../core/sharing/network-policy.ts";
import { scannerSalonQRCode } from "../../core/sharing/qr-scan.ts";
import { knownRoom } from "../classroom/room-memory.ts";
import { inTime } from "../client/in-time.ts";
import { RoomClient } from "../client/room-client.ts";
import { openOnlineHome } from "../contests/loaded-screen.ts";
import { verifierAccesJeuParental } from "../family/play-limit.ts";
import { addOnlineGame } from "../home/online-games.ts";
import { menuAccueilEnLigne } from "../home/online-home.ts";
import { keepOnlineName } from "../home/online-name.ts";
import { typed } from "../profile/profile-fields.ts";
import { enterPrivateRoom } from "./private-room.ts";

/** Keeps the last typed code, so that a wrong letter can be corrected. */
const tried = { code: "" };

/**
 * Draws two independent forms, one to join by code and one to create a room. A notice, when given,
 * appears above both as an alert; with the default empty string that paragraph is left out. The
 * submit handlers are attached only after renderScreen, because they look the forms up by id.
 */
export function menuSalleLibreEnLigne({ notice = "" }: { notice?: string } = {}): void {
  // The online home shows why online play is not available.
  if (!canUsePublicInternet()) return void openOnlineHome();
  keepOnlineName();
  const { roomCode, roomName } = viewData().profile;
  const known = knownRoom();
  // The first filled value wins: the code of the last attempt that did not succeed, then the code
  // in the profile, then the remembered room, but only if that was a private one. After a failed
  // try with "AB23CD4X", that text is shown again even if the profile holds "AB23CD45". Leaving a
  // room keeps the profile's code, so a player can return with one click.
  const code = tried.code || roomCode || (known?.salon && known.roomCode);
  renderScreen({
    title: html`${renderGameIcon("salon-prive")} ${runtimeUi("Salon privé")}`,
    subtitle: runtimeUi("Crée ou rejoins un salon privé."),
    heroBadge: runtimeUi("Salon privé"),
    navSection: "home",
    backAction: openOnlineHome,
    content: html`${notice && html`<p class="notice is-warning" role="alert"><span>${renderUiStatus(notice)}</span></p>`}
<div class="arena-menu"><form class="info-panel" id="salonJoin"><h2>${runtimeUi("Rejoindre un salon")}</h2>
<div class="field"><label for="onlineRoomCode">${runtimeUi("Code du salon")}</label><input class="form-input salon-code-field num" id="onlineRoomCode" maxlength="10" autocomplete="off" autocapitalize="characters" spellcheck="false" value="${code}" placeholder="${runtimeUi("Ex. ABC123")}"></div>
<div class="network-actions"><button class="validate-btn">${renderUiIcon("rocket")} ${runtimeUi("Rejoindre")}</button>
<button type="button" class="mini-action-btn" ${uiActionAttrs(scannerSalonQRCode)}>${renderUiIcon("camera")} ${runtimeUi("Scanner un QR")}</button></div></form>
<form class="info-panel" id="salonCreate"><h2>${runtimeUi("Créer un salon")}</h2><p class="panel-desc">${runtimeUi("Crée un nouveau salon et partage le code à tes amis.")}</p>
<div class="field"><label for="onlineRoomName">${runtimeUi("Nom du salon (optionnel)")}</label><input class="form-input" id="onlineRoomName" maxlength="40" autocomplete="off" value="${roomName === DEFAULT_NAMES.roomName ? "" : roomName}" placeholder="${runtimeUi("Mon salon")}"></div>
<button class="validate-btn">${renderUiIcon("sparkles")} ${runtimeUi("Créer un salon")}</button></form></div>`,
  });
  onSubmit("salonJoin", rejoindreEnLigne);
  onSubmit("salonCreate", creerSalleEnLigne);
}

/**
 * Listening to submit rather than to the button's click also covers the Enter key in a field. The
 * form must already be on the page, or the lookup gives null and this throws.
 */
const onSubmit = (form: string, act: () => unknown) =>
  document.getElementById(form)!.addEventListener("submit", (event) => {
    // Without this the browser would submit the form itself and load the page again, ending the
    // running app.
    event.preventDefault();
    void act();
  });

/**
 * Gives undefined, so a caller can return it directly to stop after showing the message.
 */
const backHome = (text: string) => void menuAccueilEnLigne({ notice: `⚠️ ${text}` });

/** Returns undefined when the player has opened another screen, or when the failure has been shown. */
async function askServer<Reply>(ask: () => Promise<Reply>, failure: (error: unknown) => string) {
  // Checked before joining, so that the others do not wait for a player who may not play.
  if (!verifierAccesJeuParental()) return;
  // Remembered before the request, because another player may be chosen on this device while the
  // server is answering.
  const { playerId } = loadData().profile;
  const stands = watchScreen();
  // An answer counts only if the same screen is still shown and the same player is still active.
  // Both are checked after the wait, for replies and failures alike.
  const isWanted = () => stands() && loadData().profile.playerId === playerId;
  const buttons = document.querySelectorAll<HTMLButtonElement>("#app form button");
  // Covers the buttons of both forms, so a second press cannot send another request, and a
  // disabled submit button also stops Enter. They are not enabled again here: a failure draws the
  // online home, and a success opens the room.
  for (const button of buttons) button.disabled = true;
  try {
    // The request is passed as a function and starts only here, so a player stopped by the check
    // above sends nothing.
    const reply = await inTime(ask());
    return isWanted() ? reply : undefined;
  } catch (error) {
    if (isWanted()) backHome(failure(error));
    return;
  }
}

async function creerSalleEnLigne(): Promise<void> {
  const teacherName = keepOnlineName();
  // The French default name is stored, because each reader sees it translated.
  const roomName = typed("onlineRoomName")?.trim() || "Salon privé";
  // Built before the request is sent, so it holds the names as they were when the form was
  // submitted.
  const request = { teacherName, roomName, className: runtimeUi("En ligne") };
  const room = await askServer(
    () => RoomClient.createHostedRoom(ONLINE_SERVER_URL, request),
    (error) =>
      runtimeUi("Impossible de créer le salon. Vérifie ta connexion internet. ({reason})", {
        reason: appErrorUi(error) || runtimeUi("Erreur serveur"),
      }),
  );
  if (!room) return;
  // The attempt is over, so the next visit falls back to the code in the profile, which
  // enterPrivateRoom sets to the new room.
  tried.code = "";
  // Saved only once the server has created the room; a failed attempt leaves the stored name as it
  // was.
  saveProfile({ roomName });
  // The key makes this player the host, and passing the room gives the lobby a state to draw
  // before its first poll.
  enterPrivateRoom(room.roomCode, room.adminKey, room);
}

/**
 * Cleans the code, asks the server for that room and enters it with the reply. For example, "ab23
 * cd45" becomes "AB23CD45" before it is compared or sent.
 */
async function rejoindreEnLigne(): Promise<void> {
  // Codes are often read aloud in two halves and typed with a space.
  const code = (typed("onlineRoomCode") ?? "").replace(/\s+/g, "").toUpperCase();
  if (!code) return backHome(runtimeUi("Entre le code du salon."));
  // Kept before the request, so that a failed attempt fills the field again with the cleaned code.
  tried.code = code;
  const known = knownRoom();
  // True when the code is that of the private room remembered on this device, whether the player
  // is inside or has left it. A remembered room without a salon mark does not count, even with the
  // same code.
  const isOwn = known?.salon !== undefined && known.roomCode === code;
  // The later fields replace those of the profile: the online name is sent instead of the stored
  // student name, and the request is made as a player even by the room's host.
  const player = { ...loadData().profile, studentName: keepOnlineName(), isTeacherHost: false };
  const room = await askServer(
    () => RoomClient.fetchSharedLeaderboard(ONLINE_SERVER_URL, code, player),
    () => runtimeUi("Salon {code} introuvable sur le serveur. Vérifie le code et ta connexion.", { code }),
  );
  if (!room) return;
  tried.code = "";
  // Leaving clears the key in the profile but not in the remembered room, so a returning host gets
  // it back from there. Anyone else enters with an empty key, as a player.
  enterPrivateRoom(code, isOwn ? known.adminKey : "", room);
}

// Runs when the module is imported. The texts are functions, so they are looked up when the entry
// is drawn and not at import time.
addOnlineGame({
  key: 4,
  image: "salon-prive",
  title: () => t("privateRoom"),
  description: () => t("privateRoomDesc"),
  open: () => menuSalleLibreEnLigne(),
});
// Lets private-room.ts open this menu through the page object. A direct import there would be
// circular, since this module already imports enterPrivateRoom from it.
offerScreens({ menuSalleLibreEnLigne, rejoindreEnLigne });
