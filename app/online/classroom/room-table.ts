// The table of a classroom room: the challenge, who is there, the rankings and all rounds. Teachers steer the room from
// here, pupils look.

import { labelled } from "../../core/language/joined-texts.ts";
import { t } from "../../core/language/legacy-text.ts";
import { runtimeUi } from "../../core/language/runtime-texts.ts";
import { shownName } from "../../core/language/shown-name.ts";
import { renderUiIcon, renderUiLabel, uiLabelText } from "../../core/look/icons.ts";
import { offerScreens, page } from "../../core/page.ts";
import type { SavedProfile } from "../../core/record/saved-data-types.ts";
import { loadData } from "../../core/record/storage.ts";
import { uiActionAttrs } from "../../core/screen/actions.ts";
import { announce } from "../../core/screen/announcer.ts";
import { html, type Markup } from "../../core/screen/markup.ts";
import { redrawInPlace } from "../../core/screen/redraw-in-place.ts";
import { setLastAppIssue } from "../../core/screen/report.ts";
import { renderScreen } from "../../core/screen/screen.ts";
import { normalizeHostUrl } from "../../core/sharing/host-url.ts";
import type { RoomView } from "../../rules/replies/room-replies.ts";
import { followRoom } from "../client/follow-room.ts";
import { RoomClient } from "../client/room-client.ts";
import { menuAccueilClasse } from "./class-home.ts";
import { readHostedRoom } from "./hosted-room.ts";
import { rejoindreMancheSync } from "./join-running-round.ts";
import { addressesOf } from "./lesson-address.ts";
import { keepLesson } from "./lesson-memory.ts";
import { leaveEndedLesson, saysLessonIsOver } from "./lesson-over.ts";
import { getRoomApiProfile, renderSharedRoomDiagnostics } from "./room-diagnostics.ts";
import { knownRoom } from "./room-memory.ts";
import { keepChoices, renderSteering } from "./room-steering.ts";
import { renderLiveSection, renderResultsSection } from "./room-tables.ts";
import { getRoomFilters, type RoomScreenOptions, type TeacherView } from "./room-view.ts";
import { afficherResumeDerniereManche } from "./round-summary.ts";
import { renderTeacherChecklist } from "./status-panels.ts";
import { isTableShown, type TableSession, table } from "./table-session.ts";
import { reportToRoom } from "./wait-for-round.ts";

/**
 * The first entry of each pair is also the key under which renderBody finds the section to draw.
 */
const VIEWS: readonly (readonly [TeacherView, string])[] = [
  ["pilotage", "Pilotage"],
  ["live", "Suivi live"],
  ["results", "Résultats"],
];

/** The teacher's last view, remembered while the page is open. */
const chosen: { view: TeacherView } = { view: "pilotage" };

/** The server marks a member as idle after 30 s without a request. */
const SIGN_OF_LIFE_MS = 10_000;

/**
 * Serves both to open the table and to redraw it. Without roomData it only asks the follower,
 * whose answer comes back through hear as a second call that carries roomData and draws. That
 * second call asks for nothing, so the two do not chase each other.
 */
export async function menuClassementPartage(options: RoomScreenOptions = {}): Promise<void> {
  const profile = getRoomApiProfile();
  const { isTeacherHost: isHost, roomCode, hostUrl } = profile;
  chosen.view = options.teacherView ?? chosen.view;
  // The open session is kept while its screen is shown for the same host, room and player.
  // Anything else gets a new screen and a new follower.
  const session = isTableShown(table.session) && table.session.key === keyOf(profile) ? table.session : open(profile);
  // A plain refresh leaves the notice alone, so it survives the regular answers of the server.
  // Choosing a view without a notice clears it.
  if (options.notice || options.teacherView)
    Object.assign(session, { notice: options.notice, isNoticeNew: Boolean(options.notice) });
  announce(uiLabelText(options.notice ?? ""));
  // Without a room or host there is nothing to ask; open has already drawn the diagnostics in that
  // case.
  if (!roomCode || !hostUrl) return;
  const room = options.roomData;
  if (!room) return session.follower.ask();
  try {
    draw(renderBody(room, isHost, session));
    if (session.isNoticeNew) document.querySelector("#sharedRoomView .notice")!.scrollIntoView({ block: "nearest" });
    // A new notice is scrolled into view once. Without this reset, each later answer would move
    // the page under the reader.
    session.isNoticeNew = false;
  } catch (error) {
    showIssue(error);
  }
  // This is tried at every answer that has a running round, not just the first, so a round that
  // starts while the pupil waits is joined too.
  if (session.autoJoinRound && room.currentRound) void rejoindreMancheSync(room.currentRound.id);
}

/**
 * Needs the container that open has rendered; the assertion fails on any other screen.
 */
const draw = (body: Markup): void => redrawInPlace(document.getElementById("sharedRoomView")!, body);

function showIssue(error: unknown): void {
  setLastAppIssue(error instanceof Error ? error.message : "Erreur de salle partagée");
  draw(renderSharedRoomDiagnostics(getRoomApiProfile(), error));
}

/**
 * Identifies one table. The host's address is normalized so that two spellings of it do not open a
 * second screen, and a missing player id becomes an empty last part.
 */
const keyOf = ({ hostUrl, roomCode, playerId }: SavedProfile): string =>
  [normalizeHostUrl(hostUrl), roomCode, playerId].join("|");

/** Draws the empty screen. The room's data is filled in as it arrives. */
function open(profile: SavedProfile): TableSession {
  const { hostUrl, roomCode, playerId, isTeacherHost } = profile;
  const key = keyOf(profile);
  // The old follower stops before the new one is made, so that two of them do not report for the
  // same device.
  table.session?.follower.stop();
  const known = knownRoom();
  renderScreen({
    title: renderUiLabel(runtimeUi(isTeacherHost ? "👩‍🏫 Salle de classe" : "🏁 Classement partagé")),
    subtitle: t(isTeacherHost ? "teacher_home_subtitle_host" : "teacher_home_subtitle_classroom"),
    heroBadge: runtimeUi("Équipes / Salles"),
    navSection: isTeacherHost ? "sessions" : "classroom",
    backAction: () => (isTeacherHost ? page.menuLobbyEnseignant?.() : menuAccueilClasse()),
    content: html`<div class="class-page" id="sharedRoomView" data-room-key="${key}">${
      roomCode && hostUrl
        ? html`<p class="class-waiting is-searching" role="status">${renderUiIcon("school")} ${runtimeUi("Connexion à la salle en cours…")}</p>`
        : renderSharedRoomDiagnostics(profile)
    }</div>`,
  });
  // Attached once per opened screen, because the listener sits on the container and not on the
  // fields that each redraw renders.
  keepChoices(document.getElementById("sharedRoomView")!);
  const session: TableSession = {
    key,
    playerId: playerId || "",
    // The page of a pupil in the lesson joins its rounds from this screen too. In a private room it does not.
    address: "",
    autoJoinRound: !isTeacherHost && known?.roomCode === roomCode && !known.salon,
    follower: followRoom<RoomView>({
      open: () => RoomClient.connectSharedRoomEvents(getRoomApiProfile()),
      read(message) {
        // The summary of the last round travels beside the room in the message and is moved into
        // it here, as null when it is absent. A message without a room yields no news.
        const { room, latestRoundSummary = null } = JSON.parse(message);
        return room && { ...room, latestRoundSummary };
      },
      // Asking is also the sign of life: a pupil's request reports presence and brings the room
      // back as its answer.
      ask: () => (isTeacherHost ? readHostedRoom() : reportToRoom(loadData().profile)),
      hear(room) {
        // The host's copy of the lesson is stored before drawing, so it does not depend on the
        // screen.
        if (isTeacherHost) keepLesson(room);
        return menuClassementPartage({ roomData: room });
      },
      miss(_, error) {
        // Only a pupil is taken out of a lesson that has ended. The teacher stays on the table and
        // sees the diagnostics.
        if (saysLessonIsOver(error) && !isTeacherHost) leaveEndedLesson();
        else showIssue(error);
      },
      askEveryMs: SIGN_OF_LIFE_MS,
      isPresence: true,
      // This reads session, which has no value until the whole literal has been evaluated, so
      // followRoom must not call it while it is still being set up.
      isWanted: () => Boolean(roomCode && hostUrl) && isTableShown(session),
    }),
  };
  // Must be set before the first answer arrives. Otherwise hear would lead menuClassementPartage
  // to the old session, and it would open yet another screen.
  table.session = session;
  // Not awaited, so the table appears without waiting for the address.
  if (isTeacherHost && hostUrl) void showAddress(session, hostUrl);
  return session;
}

async function showAddress(session: TableSession, hostUrl: string): Promise<void> {
  const [address] = await addressesOf(hostUrl);
  if (!address) return;
  session.address = address;
  // The session holds no room data to redraw from, so a fresh answer is requested to bring the
  // address onto the screen. When no address was found, the line is simply left out.
  await session.follower.ask();
}

function renderBody(room: RoomView, isHost: boolean, { notice = "", address }: TableSession): Markup {
  // The sections are functions so that the host's table renders just the chosen view, while a
  // pupil gets all three below one another.
  const sections = {
    pilotage: () => renderSteering(room, isHost),
    live: () => renderLiveSection(room, getRoomFilters()),
    results: () => renderResultsSection(room, afficherResumeDerniereManche),
  };
  const { session } = room;
  // Neither teachers nor those who have left are counted: with a teacher, one pupil "connected"
  // and one "left", the result is 1.
  const pupils = room.presence.filter(({ isTeacher, status }) => !isTeacher && status !== "left").length;
  return html`<div>${isHost && renderTeacherChecklist(loadData().profile, room)}</div>
<div>${notice && html`<div class="notice"><div>${notice.split("\n\n").map((text) => html`<p>${renderUiLabel(text)}</p>`)}</div></div>`}</div>
<section class="class-room"><strong class="class-ip" translate="no">${room.roomCode}</strong>
${address && html`<p>${labelled(runtimeUi("Sans l’application, ou si la salle reste introuvable, entre cette adresse"), "")}<strong translate="no">${address}</strong></p>`}
<p>${shownName(room.className)} • ${shownName(room.roomName)} • ${runtimeUi("{n} {n|élève|élèves} dans la salle", { n: pupils })}</p>
<p>${isHost ? session?.title && labelled(runtimeUi("Séance"), session.title) : renderOwnPlace(room)}</p></section>
${
  isHost
    ? html`<div class="network-actions" role="group">${VIEWS.map(
        ([view, label]) =>
          html`<button type="button" class="mini-action-btn" aria-pressed="${String(view === chosen.view)}" ${uiActionAttrs(() => menuClassementPartage({ teacherView: view, roomData: room }))}>${runtimeUi(label)}</button>`,
      )}</div><div class="class-page" data-key="${chosen.view}">${sections[chosen.view]()}</div>`
    : html`<div class="class-page">${sections.pilotage()}${sections.live()}${sections.results()}</div>`
}`;
}

/** The teacher's name and the pupil's team. */
function renderOwnPlace({ teacherName, teams, presence }: RoomView): string {
  const { playerId } = loadData().profile;
  // A team is named only when the room has more than one, since a single team is the whole class.
  // A player who is not in the presence list gets no team.
  const team = teams.length > 1 && presence.find((entry) => entry.playerId === playerId)?.teamName;
  return [
    teacherName && !knownRoom()?.salon ? runtimeUi("Enseignant : {v0}", { v0: teacherName }) : "",
    team ? labelled(runtimeUi("Ton équipe"), shownName(team)) : "",
  ]
    .filter(Boolean)
    .join(" • ");
}

// Makes the screen reachable as page.menuClassementPartage, which is how the steering part calls
// back without importing this module.
offerScreens({ menuClassementPartage });
