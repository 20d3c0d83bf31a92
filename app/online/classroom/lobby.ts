// The teacher's lobby, made to be projected: the room code, the address, and the pupils who have joined.

import { labelled } from "../../core/language/joined-texts.ts";
import { getLevelLabel, getOperationLabel } from "../../core/language/labels.ts";
import { runtimeUi } from "../../core/language/runtime-texts.ts";
import { shownName } from "../../core/language/shown-name.ts";
import { renderUiIcon, renderUiLabel } from "../../core/look/icons.ts";
import { offerScreens } from "../../core/page.ts";
import { loadData } from "../../core/record/storage.ts";
import { saveProfile } from "../../core/record/writers.ts";
import { uiActionAttrs } from "../../core/screen/actions.ts";
import { announce } from "../../core/screen/announcer.ts";
import { html, type Markup } from "../../core/screen/markup.ts";
import { redrawInPlace } from "../../core/screen/redraw-in-place.ts";
import { renderScreen } from "../../core/screen/screen.ts";
import { menuPrincipal } from "../../home/pages/main-menu.ts";
import type { RoomPresence } from "../../rules/replies/room-replies.ts";
import { quitterSalleEnseignant } from "./end-lesson.ts";
import { keepGameChoice, renderGameChoice } from "./game-choice.ts";
import { ensureTeacherHostedRoom, followClass } from "./hosted-room.ts";
import { addressesOf } from "./lesson-address.ts";
import { menuSuiviLiveEnseignant } from "./live-follow.ts";
import { pupilsIn } from "./pupils-in.ts";
import { getRoomApiProfile } from "./room-diagnostics.ts";
import { menuClassementPartage } from "./room-table.ts";
import { sessionChoice } from "./session-choice.ts";
import { menuResultatsEnseignant } from "./session-results.ts";
import { startSession } from "./start-session.ts";
import { renderPupils } from "./waiting-room.ts";

/**
 * Shared by all openings of the lobby, so leaving and coming back cannot start a second session.
 * While it is true, the button is drawn disabled, and the answers do not switch to the live
 * screen, because `lancerDepuisLobby` does that itself at the end.
 */
const launch = { isRunning: false };

/** `notice`: what the teacher reads about the room that was just created. */
export function menuLobbyEnseignant({ notice = "" } = {}): void {
  // `roomCode` is kept for as long as this lobby stands, and each answer compares it with the code
  // saved by then.
  const { roomCode, adminKey, isTeacherHost } = loadData().profile;
  if (!roomCode) return void menuPrincipal({ notice: runtimeUi("Aucune salle active.") });
  // The flag is cleared when the teacher opens the player home.
  if (adminKey && !isTeacherHost) saveProfile({ isTeacherHost: true });
  let addresses: readonly string[] = [];
  let pupils: readonly RoomPresence[] = [];
  let hasResults = false;
  // The last number announced. It starts at 0, so an empty room is not announced on opening.
  let told = 0;
  // Reads the variables above at each call, so the code below only assigns them and draws again.
  const draw = () => renderLobby({ code: roomCode, addresses, pupils, hasResults, notice });
  renderScreen({
    title: html`${renderUiIcon("school")} ${runtimeUi("Salle {code}", { code: roomCode })}`,
    subtitle: shownName(sessionChoice().className),
    heroBadge: runtimeUi("En attente"),
    navSection: "sessions",
    backAction: quitterSalleEnseignant,
    content: html`<div class="class-page class-lobby" id="classLobby">${draw()}</div>`,
  });
  const lobby = document.getElementById("classLobby")!;
  // Listens on the outer element, which stays while its content is redrawn. A listener on the
  // select boxes themselves would be lost if they were replaced.
  lobby.addEventListener(
    "change",
    ({ target }) => keepGameChoice(target as HTMLSelectElement) && redrawInPlace(lobby, draw()),
  );
  // Also runs without a room when the request has failed: the pupils shown before then stay, and
  // the addresses can still appear. The checks that lead to another screen come first, so that a
  // lobby about to be replaced is not redrawn.
  followClass(lobby, async (room) => {
    // Asked again with each answer until there is at least one address, then kept.
    if (!addresses.length) addresses = await addressesOf(getRoomApiProfile().hostUrl);
    // The teacher may have left during the wait above. Without this line, the two checks below
    // could open a screen over the one she has chosen.
    if (!lobby.isConnected) return;
    // A round is running, because this page was closed and opened again.
    if (room?.currentRound && !launch.isRunning) return menuSuiviLiveEnseignant();
    // The server was restarted and has given the room a new code.
    if (![roomCode, ""].includes(loadData().profile.roomCode)) return menuLobbyEnseignant();
    if (room) {
      // Must be compared before `pupils` is replaced below. If 12 pupils enter an empty room, the
      // first answer compares 12 with 0 and stays silent, the second finds 12 twice and announces
      // it, and the third is silent because `told` is 12.
      const n = pupilsIn(room).length;
      // Announced only when the number has not changed since the last answer, not for every pupil who enters.
      if (n === pupils.length && n !== told) {
        told = n;
        announce(runtimeUi("{n} {n|élève|élèves} dans la salle", { n }));
      }
      pupils = pupilsIn(room);
      hasResults = room.leaderboard.players.length > 0;
    }
    redrawInPlace(lobby, draw());
  });
}

/**
 * Everything that one drawing needs, apart from the game choice and `launch`, which are read while
 * drawing.
 */
interface Lobby {
  code: string;
  addresses: readonly string[];
  pupils: readonly RoomPresence[];
  /** Whether an earlier round has results. */
  hasResults: boolean;
  /**
   * Blank lines separate its paragraphs; "" shows no notice.
   */
  notice: string;
}

function renderLobby({ code, addresses, pupils, hasResults, notice }: Lobby): Markup {
  // The first address is shown large, and the others only as a fallback in one line below it. With
  // an empty list, the whole address block is left out.
  const [address, ...others] = addresses;
  const n = pupils.length;
  return html`<section class="class-board"><h2>${runtimeUi("Code de la salle")}</h2>
<p class="class-code" translate="no">${code}</p>
<p>${runtimeUi("Communique ce code aux élèves pour qu’ils rejoignent.")}</p>
<div class="class-address">${
    address &&
    html`<h2>${renderUiIcon("earth")} ${runtimeUi("Sans l’application, ou si la salle reste introuvable, entre cette adresse")}</h2>
<p class="class-ip" translate="no" style="--signs: ${address.length}">${address}</p>
<p>${runtimeUi("La première fois : « Mode classe », ton prénom, ta classe. Ensuite : « {page} », puis « {button} ».", { page: runtimeUi("Ma classe"), button: runtimeUi("Rejoindre une séance") })}</p>
${others.length > 0 && html`<p>${labelled(runtimeUi("Si elle ne s’ouvre pas"), others.join(" • "))}</p>`}`
  }</div></section>
<section class="session-fields class-game">${renderGameChoice()}</section>
<p class="class-launch"><button type="button" class="validate-btn" ${(!n || launch.isRunning) && "disabled"} ${uiActionAttrs(lancerDepuisLobby)}>${renderUiIcon("play")} ${runtimeUi("Lancer la séance ({n} {n|élève|élèves})", { n })}</button>
<button type="button" class="text-btn" ${uiActionAttrs(() => menuClassementPartage())}>${runtimeUi("Équipes et tournoi")}</button>
${hasResults && html`<button type="button" class="text-btn" ${uiActionAttrs(menuResultatsEnseignant)}>${runtimeUi("Voir les résultats détaillés")}</button>`}</p>
<div class="class-side"><section><h2>${renderUiIcon("group")} ${runtimeUi("Élèves connectés ({v1})", { v1: n })}</h2>
${n ? renderPupils(pupils) : html`<p class="panel-desc">${runtimeUi("Aucun élève connecté pour le moment…")}</p>`}</section>
${notice && html`<div class="notice" role="status"><div>${notice.split("\n\n").map((text) => html`<p>${renderUiLabel(text)}</p>`)}</div></div>`}</div>`;
}

/**
 * Makes sure that the room exists, starts the session in it, then goes to the live screen if the
 * lobby is still open. The order matters, because `startSession` needs the profile that
 * `ensureTeacherHostedRoom` returns.
 */
async function lancerDepuisLobby(): Promise<void> {
  // Pressing the button does not redraw it at once, so a second press can still arrive here.
  if (launch.isRunning) return;
  launch.isRunning = true;
  // The class name goes to `startSession` by itself; the remaining choices become the settings of
  // the round. An empty name stands for the whole class.
  const { className, ...questions } = sessionChoice();
  const name = className || runtimeUi("Classe entière");
  const title = `${name} — ${getLevelLabel(questions.level)} • ${getOperationLabel(questions.operation)}`;
  try {
    const room = getRoomApiProfile(await ensureTeacherHostedRoom());
    await startSession(room, { title, className: name, round: { title, ...questions } });
    // Also when the teacher has chosen to let the running round go on.
    if (document.getElementById("classLobby")) menuSuiviLiveEnseignant();
  } catch (error) {
    // The lobby stays open after a failure, and the teacher can try again.
    console.warn("[classroom] launch:", error);
  } finally {
    // Needed after a failure too: otherwise every later press would return at the top, and the
    // button would be drawn disabled.
    launch.isRunning = false;
  }
}

offerScreens({ menuLobbyEnseignant });
