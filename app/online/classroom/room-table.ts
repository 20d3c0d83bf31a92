// The table of a classroom room: the challenge, who is there, the rankings and all rounds. Teachers steer the room from
// here, pupils look.

import { labelled } from "../../core/language/joined-texts.ts";
import { t } from "../../core/language/legacy-text.ts";
import { runtimeUi } from "../../core/language/runtime-texts.ts";
import { shownName } from "../../core/language/shown-name.ts";
import { renderUiIcon, renderUiLabel, uiLabelText } from "../../core/look/icons.ts";
import { offer, page } from "../../core/page.ts";
import type { SavedProfile } from "../../core/record/saved-data-types.ts";
import { loadData } from "../../core/record/storage.ts";
import { uiActionAttrs } from "../../core/screen/actions.ts";
import { html, type Markup } from "../../core/screen/markup.ts";
import { redrawInPlace } from "../../core/screen/redraw-in-place.ts";
import { setLastAppIssue } from "../../core/screen/report.ts";
import { announce, renderScreen } from "../../core/screen/screen.ts";
import { normalizeHostUrl } from "../../core/sharing/host-url.ts";
import {
  closeRoomEvents,
  isSharedRoomViewCurrent,
  roomView,
  type SharedRoomViewSession,
} from "../../core/sharing/room-events.ts";
import type { RoomView } from "../../rules/replies/room-replies.ts";
import { menuAccueilClasse } from "./class-home.ts";
import { reportToRoom } from "./follow-room.ts";
import { readHostedRoom } from "./hosted-room.ts";
import { rejoindreMancheSync } from "./join-running-round.ts";
import { leaveEndedLesson, saysLessonIsOver } from "./lesson-over.ts";
import { inTime } from "./repeat.ts";
import { getRoomApiProfile, renderSharedRoomDiagnostics } from "./room-diagnostics.ts";
import { knownRoom } from "./room-memory.ts";
import { keepChoices, renderSteering } from "./room-steering.ts";
import { connectRoomEvents, scheduleSharedRoomRefresh } from "./room-stream.ts";
import { renderLiveSection, renderResultsSection } from "./room-tables.ts";
import type { RoomScreenOptions, TeacherView } from "./room-view.ts";
import { afficherResumeDerniereManche } from "./round-summary.ts";
import { renderTeacherChecklist } from "./status-panels.ts";

const EVERYBODY = { team: "all", status: "all", role: "all" };
const VIEWS: readonly (readonly [TeacherView, string])[] = [
  ["pilotage", "Pilotage"],
  ["live", "Suivi live"],
  ["results", "Résultats"],
];

/** Of the teacher, for as long as the page is open. */
const chosen: { view: TeacherView } = { view: "pilotage" };

export async function menuClassementPartage(options: RoomScreenOptions = {}): Promise<void> {
  const profile = getRoomApiProfile();
  const { isTeacherHost: isHost, roomCode, hostUrl } = profile;
  chosen.view = options.teacherView ?? chosen.view;
  const session = openSession(profile);
  if (options.notice || options.teacherView) session.notice = options.notice;
  announce(uiLabelText(options.notice ?? ""));
  const request = ++session.requestId;
  if (!roomCode || !hostUrl) return;

  let room = options.roomData;
  let body: Markup;
  try {
    room ??= await inTime(isHost ? readHostedRoom() : reportToRoom(profile));
    body = renderBody(room, isHost, { ...options, notice: session.notice });
  } catch (error) {
    if (saysLessonIsOver(error) && !isHost && isSharedRoomViewCurrent(session)) return leaveEndedLesson();
    setLastAppIssue(error instanceof Error ? error.message : "Erreur de salle partagée");
    body = renderSharedRoomDiagnostics(profile, error);
  }
  if (!options.roomData) scheduleSharedRoomRefresh();
  // News that came meanwhile is younger than this answer.
  if (session.requestId !== request || !isSharedRoomViewCurrent(session)) return;
  redrawInPlace(document.getElementById("sharedRoomView")!, body);
  if (!room) return;
  connectRoomEvents(loadData().profile);
  if (session.autoJoinRound && room.currentRound) void rejoindreMancheSync(room.currentRound.id);
}

/** The one that is on the screen, or a new one with its frame. */
function openSession(profile: SavedProfile): SharedRoomViewSession {
  const { hostUrl, roomCode, playerId, isTeacherHost } = profile;
  const key = [normalizeHostUrl(hostUrl), roomCode, playerId].join("|");
  const shown = roomView.sharedRoomViewSession;
  if (shown?.key === key && isSharedRoomViewCurrent(shown)) return shown;
  closeRoomEvents();
  const known = knownRoom();
  // Who has entered plays with his class, wherever he looks meanwhile.
  const autoJoinRound = !isTeacherHost && known?.roomCode === roomCode && !known.salon;
  const session = { key, playerId: playerId || "", requestId: 0, autoJoinRound };
  roomView.sharedRoomViewSession = session;
  renderScreen({
    title: renderUiLabel(runtimeUi(isTeacherHost ? "👩‍🏫 Salle de classe" : "🏁 Classement partagé")),
    subtitle: t(isTeacherHost ? "teacher_home_subtitle_host" : "teacher_home_subtitle_classroom"),
    heroBadge: runtimeUi("Équipes / Salles"),
    navSection: isTeacherHost ? "sessions" : "classroom",
    preserveRoomEvents: true,
    backAction: () => (isTeacherHost ? page.menuLobbyEnseignant?.() : menuAccueilClasse()),
    content: html`<div class="class-page" id="sharedRoomView" data-room-key="${key}">${
      roomCode && hostUrl
        ? html`<p class="class-waiting is-searching" role="status">${renderUiIcon("school")} ${runtimeUi("Connexion à la salle en cours…")}</p>`
        : renderSharedRoomDiagnostics(profile)
    }</div>`,
  });
  keepChoices(document.getElementById("sharedRoomView")!);
  return session;
}

function renderBody(room: RoomView, isHost: boolean, { notice, filters = EVERYBODY }: RoomScreenOptions): Markup {
  const sections = {
    pilotage: () => renderSteering(room, isHost),
    live: () => renderLiveSection(room, filters),
    results: () => renderResultsSection(room, afficherResumeDerniereManche),
  };
  const { session } = room;
  const pupils = room.presence.filter(({ isTeacher, status }) => !isTeacher && status !== "left").length;
  return html`<div>${isHost && chosen.view === "pilotage" && renderTeacherChecklist(loadData().profile, room)}</div>
<div>${notice && html`<p class="notice"><span>${renderUiLabel(notice)}</span></p>`}</div>
<section class="class-room"><strong class="class-ip" translate="no">${room.roomCode}</strong>
<p>${shownName(room.className)} • ${shownName(room.roomName)} • ${runtimeUi("{n} {n|élève|élèves} dans la salle", { n: pupils })}</p>
<p>${isHost && session?.title && labelled(runtimeUi("Séance"), session.title)}</p></section>
${
  isHost
    ? html`<div class="network-actions" role="group">${VIEWS.map(
        ([view, label]) =>
          html`<button type="button" class="mini-action-btn" aria-pressed="${String(view === chosen.view)}" ${uiActionAttrs(() => menuClassementPartage({ teacherView: view, roomData: room }))}>${runtimeUi(label)}</button>`,
      )}</div><div class="class-page" data-key="${chosen.view}">${sections[chosen.view]()}</div>`
    : html`<div class="class-page">${sections.pilotage()}${sections.live()}${sections.results()}</div>`
}`;
}

offer({ menuClassementPartage });
