// Finds the room of a typed code and joins it, and shows the pupil the progress.

import { endActivity } from "../../core/activity.ts";
import { runtimeUi } from "../../core/language/runtime-texts.ts";
import { renderUiIcon, renderUiLabel } from "../../core/look/icons.ts";
import { page } from "../../core/page.ts";
import { loadData } from "../../core/record/storage.ts";
import { saveProfile, saveSettings } from "../../core/record/writers.ts";
import { html } from "../../core/screen/markup.ts";
import { renderScreen } from "../../core/screen/screen.ts";
import { ONLINE_SERVER_URL } from "../../core/sharing/addresses.ts";
import { isUnfitForOthers, refusalForOthers } from "../../rules/player-names.ts";
import { inTime } from "../client/in-time.ts";
import type { RoomRequestError } from "../client/request-error.ts";
import { duelActivity } from "../matches/duel-play.ts";
import { enqueueMatchmakingRequest, stopMatchmakingSearch } from "../matches/duel-queue.ts";
import { duelSession } from "../matches/duel-session.ts";
import { cannotEnter } from "./entry-refusal.ts";
import { askServer } from "./find-rooms.ts";
import { ANSWER_MS, findServer, likelyServers, mayBeAsked } from "./find-server.ts";
import { keepLessonName, lessonName } from "./lesson-name.ts";
import { leaveEndedLesson, saysLessonIsOver } from "./lesson-over.ts";
import { readRoomEntry } from "./room-entry.ts";
import { knownRoom, rememberRoom } from "./room-memory.ts";
import { joinRound } from "./round.ts";
import { roundToPlay } from "./round-state.ts";
import { reportToRoom } from "./wait-for-round.ts";
import { menuAttenteEleve } from "./waiting-room.ts";

/**
 * Id of the search section. Both ways of joining find the section by it, so one screen serves the
 * whole search, and its removal tells them that the pupil has left.
 */
const SEARCH = "classConnecting";

const asPupil = { activeMode: "classroom", activeRole: "student", preferredMode: "classroom" };

/**
 * Does nothing when no class page is registered. The notice is looked up as a text here, so
 * callers pass the untranslated sentence.
 */
const back = (notice: string) => void page.menuAccueilClasse?.({ notice: runtimeUi(notice) });
/**
 * The typed name wins. Once the search screen has replaced the form there is no field any more,
 * and the name stored by keepLessonName is used.
 */
const nameOf = () => typed("studentName") || lessonName();
/**
 * A missing field gives "" like an empty one, so callers can go on to their fallback with "||".
 */
const typed = (id: string) => document.querySelector<HTMLInputElement>(`input#${id}`)?.value.trim() ?? "";

const addressOnly = "Une adresse seule ne suffit plus : demande aussi le code de la salle.";

/** Joins with the code and the address typed on the class page. */
export async function rejoindreParCodeClasse(): Promise<void> {
  const { profile } = loadData();
  const studentName = nameOf();
  const { code, hostUrl } = readRoomEntry(typed("quickClassroomCode"), typed("manualTeacherIp"));
  // Saved first, so that the pupil does not type the code again after a refusal.
  if (code) saveProfile({ roomCode: code, ...(hostUrl && { hostUrl }) });
  if (!studentName) return back("⚠️ Entre ton prénom d’abord.");
  // The server would replace the name with "Élève", and the teacher would not know who it is.
  if (isUnfitForOthers(studentName)) return back(refusalForOthers(studentName));
  const known = profile.hostUrl;
  // Has to happen before showSearch removes the form, because rejoindreClasseDirecte then reads
  // the name from storage.
  keepLessonName(studentName);
  saveProfile({ classChallengeOptIn: true });
  saveSettings(asPupil);
  // With an address alone, its server is asked for its rooms and the first one is joined. No
  // address, no answer or an empty list ends in the request for a code.
  if (!code) {
    const room = hostUrl && (await askServer(hostUrl, ANSWER_MS))?.rooms?.[0];
    return room ? rejoindreClasseDirecte(room.roomCode, hostUrl) : back(addressOnly);
  }

  const screen = showSearch(studentName, code);
  // The address typed by the pupil stands before the likely ones in the list.
  const { server, failure } = await findServer(code, [hostUrl, ...likelyServers(code, known)]);
  // The pupil may have gone to another screen during the search, and a late result must not draw
  // over it.
  if (!screen.isConnected) return;
  // The direct join finds the section that is already shown and goes on under it, without drawing
  // the screen again.
  if (server) return rejoindreClasseDirecte(code, server);
  // Wrong codes are counted for the whole school, so status 429 may come from others: the pupil is told to check the typed
  // code.
  const isFault = failure?.status !== undefined && failure.status !== 429;
  // A failure with status 503 gives the refusal of cannotEnter. Status 429, a failure without
  // status and no failure at all give the "not found" advice.
  page.menuAccueilClasse?.({ notice: isFault ? cannotEnter(code, failure) : notFound(code, failure) });
}

function notFound(code: string, unheard?: RoomRequestError): string {
  // Tested first, because a profile that may not use the online server must not be told that this
  // server is silent.
  if (!mayBeAsked(ONLINE_SERVER_URL))
    return runtimeUi(
      "⚠️ Salle {code} introuvable. Vérifie le code, et que tu es sur le réseau de la classe. Si la salle est sur internet, dis-le à ton enseignant : ton profil n’y a pas accès.",
      { code },
    );
  // A failure that arrives here has no status or status 429, since the caller has sorted out the
  // others.
  const advice = unheard
    ? "⚠️ Salle {code} introuvable sur ce réseau, et le serveur en ligne ne répond pas. Vérifie le code, puis réessaie."
    : "⚠️ Salle {code} introuvable. Vérifie que l’enseignant a bien lancé la salle et que tu es sur le même réseau.";
  return runtimeUi(advice, { code });
}

/**
 * Returns the section that callers keep as a sign that the pupil still waits. A second call
 * returns the same element, so a check begun before it stays valid.
 */
function showSearch(name: string, code: string): Element {
  const shown = document.getElementById(SEARCH);
  if (shown) return shown;
  renderScreen({
    title: renderUiLabel(runtimeUi("🏫 Connexion…")),
    subtitle: runtimeUi("{v0} rejoint la salle {v1}", { v0: name, v1: code }),
    heroBadge: runtimeUi("Connexion"),
    navSection: "classroom",
    // Going back replaces the section, which the isConnected checks of the joining functions then
    // notice.
    backAction: () => page.menuAccueilClasse?.(),
    content: html`<section class="class-waiting is-searching" id="${SEARCH}" role="status">${renderUiIcon("school")}<p>${runtimeUi("Connexion à la salle en cours…")}</p></section>`,
  });
  // Relies on renderScreen having placed the content in the document when it returns.
  return document.getElementById(SEARCH)!;
}

/** Leaves the search for a duel before the lesson, because the duel server cannot be reached in class mode. */
async function leaveDuelQueue(): Promise<void> {
  if (!duelSession.search) return;
  // The way through the typed code has already stored class mode, in which the cancel request
  // could not be sent. The caller stores "classroom" again afterwards.
  saveSettings({ activeMode: "solo" });
  stopMatchmakingSearch(duelSession.search, true);
  endActivity(duelActivity);
  // An empty task is queued behind the cancel request, so waiting for it means waiting for the
  // cancel. A failure is ignored, because it must not keep the pupil out of the lesson.
  await inTime(enqueueMatchmakingRequest(async () => {})).catch(() => {});
}

/**
 * Joins a room whose server is known: it stores the room, reports the pupil there, and opens the
 * running round or the waiting room from the reply.
 */
export async function rejoindreClasseDirecte(roomCode: string, hostUrl: string): Promise<void> {
  // Read before the first await, while the form with the typed name may still be on the page.
  const studentName = nameOf();
  if (!studentName) return back("⚠️ Entre ton prénom d’abord.");
  await leaveDuelQueue();
  keepLessonName(studentName);
  // A device that hosted a lesson earlier becomes a pupil's device here.
  const profile = saveProfile({ roomCode, hostUrl, classChallengeOptIn: true, isTeacherHost: false });
  // Must follow leaveDuelQueue, which may have set the mode to "solo".
  saveSettings(asPupil);
  const screen = showSearch(studentName, roomCode);
  try {
    const room = await inTime(reportToRoom(profile));
    // If another player has become active during the request, the reply belongs to the former one
    // and is dropped.
    if (!screen.isConnected || loadData().profile.playerId !== profile.playerId) return;
    const known = knownRoom();
    // What is remembered about the same code is kept, with the address renewed. For another code
    // the spread adds nothing, so no details of the former room remain.
    rememberRoom({ ...(known?.roomCode === roomCode && known), roomCode, hostUrl });
    const round = roundToPlay(room, profile.playerId);
    if (round) joinRound(room, round);
    else menuAttenteEleve(roomCode, hostUrl, room);
  } catch (error) {
    if (!screen.isConnected) return;
    // Comes before the general refusal, because an ended lesson also clears the stored code. After
    // other refusals the code stays for a new attempt.
    if (saysLessonIsOver(error)) return leaveEndedLesson();
    page.menuAccueilClasse?.({ notice: cannotEnter(roomCode, error) });
  }
}
