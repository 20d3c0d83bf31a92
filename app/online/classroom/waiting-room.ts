// Where a pupil waits for the teacher to start the next round.

import { labelled, sentences } from "../../core/language/joined-texts.ts";
import { runtimeUi } from "../../core/language/runtime-texts.ts";
import { shownName } from "../../core/language/shown-name.ts";
import { renderUiIcon, renderUiLabel } from "../../core/look/icons.ts";
import { offerScreens, page } from "../../core/page.ts";
import { loadData } from "../../core/record/storage.ts";
import { saveProfile } from "../../core/record/writers.ts";
import { uiActionAttrs } from "../../core/screen/actions.ts";
import { announce } from "../../core/screen/announcer.ts";
import { html, type Markup } from "../../core/screen/markup.ts";
import { redrawInPlace } from "../../core/screen/redraw-in-place.ts";
import { renderScreen } from "../../core/screen/screen.ts";
import type { RoomPresence, RoomScore, RoomView } from "../../rules/replies/room-replies.ts";
import { renderChallenge } from "./challenge-game.ts";
import { byScore, renderClassRanking } from "./class-ranking.ts";
import { cannotEnter, isPlaceTaken } from "./entry-refusal.ts";
import { knownRoom, rememberRoom } from "./room-memory.ts";
import { renderRoundTeams } from "./room-tables.ts";
import { joinRound } from "./round.ts";
import { resultsOf } from "./round-state.ts";
import { reportToRoom, waitForRound, waitingFor } from "./wait-for-round.ts";

/**
 * Adds the screen's signature to the shared `Page` type, so other modules can call
 * `page.menuAttenteEleve` without importing this one. The signature must stay in step with the
 * function registered at the end.
 */
declare module "../../core/page.ts" {
  interface Page {
    // online
    menuAttenteEleve: (roomCode?: string, hostUrl?: string, room?: RoomView) => void;
  }
}

/**
 * Both limits count failures in a row. The first failure changes nothing on the screen, failures 2
 * to 4 show the warning, and the fifth replaces the screen. The text in `unstable` spells out
 * "/5", so it has to change together with `LOST_AT`.
 */
const WARNED_AT = 2;
const LOST_AT = 5;

/** `seen`: the room, when the caller has just read it. */
export function menuAttenteEleve(roomCode = "", hostUrl = "", seen?: RoomView): void {
  const { profile } = loadData();
  // Saves only a complete and different address, so a call without arguments keeps the saved room.
  // This must come before the first `follow`, because the follower reads the room from the saved
  // profile at each request.
  if (roomCode && hostUrl && (roomCode !== profile.roomCode || hostUrl !== profile.hostUrl))
    saveProfile({ roomCode, hostUrl });
  // An explicit code wins over `profile`, which was read before the save and may still hold the
  // previous room.
  const code = roomCode || profile.roomCode;
  // The last state received, shared by `draw`, `tell` and the follower's callback. It stays null
  // until the room first answers, unless the caller passed `seen`.
  let room = seen ?? null;
  let failures = 0;
  // Lives as long as this call. A place that goes from 3 to 2 and back to 3 is announced as 3 only
  // the first time.
  const told = new Set<string>();
  const tell = () => {
    const news = newsOf(room, failures).filter((text) => !told.has(text));
    for (const text of news) told.add(text);
    announce(sentences(...news));
  };

  // Draws the whole screen and returns the new waiting element. The lookup has to follow
  // `renderScreen`, which puts that element on the page.
  const draw = (): Element => {
    const teacher = room && (room.teacherName || hostName(room));
    renderScreen({
      title: html`${renderUiIcon("school")} ${room?.className ? shownName(room.className) : runtimeUi("Salle {code}", { code })}`,
      subtitle: teacher ? runtimeUi("Enseignant : {v0}", { v0: teacher }) : "",
      heroBadge: runtimeUi("En attente"),
      navSection: "classroom",
      backAction: () => page.menuAccueilClasse?.(),
      content: html`<div class="class-page" id="classWaiting">${renderWaiting(room, failures)}</div>`,
    });
    tell();
    return document.getElementById("classWaiting")!;
  };
  // Each follower is tied to one element and is no longer wanted once that element has left the
  // page. A full redraw therefore needs a new `follow` on the element that `draw` returns.
  const follow = (element: Element) =>
    waitForRound(element, joinRound, (news, missed, error) => {
      // Comes before the failure count: a taken place is an answer about this pupil, not a lost
      // connection, so the pupil goes back to the class menu with the reason at once.
      if (isPlaceTaken(error)) return void page.menuAccueilClasse?.({ notice: cannotEnter(code, error) });
      failures = missed;
      if (failures >= LOST_AT) return showLostRoom();
      // Must be worked out before `room` is assigned. The title and the teacher's name lie outside
      // the waiting element, so the first answer needs a full `draw`; later ones redraw only the
      // inside.
      const isFirst = news && !room;
      // While the network fails, the last state stays on the screen.
      room = news ?? room;
      if (isFirst) follow(draw());
      else {
        redrawInPlace(element, renderWaiting(room, failures));
        tell();
      }
    });
  follow(draw());
}

/** What a screen reader announces, each text once. Names and scores are left out: they change every few seconds. */
function newsOf(room: RoomView | null, failures: number): string[] {
  // The text contains the number of the attempt, so `told` would let each one through. Only the
  // second failure is announced; the others stay silent.
  if (failures) return failures === WARNED_AT ? [unstable(failures)] : [];
  if (!room) return [];
  const team = room.teams.length > 1 && myTeam(room);
  return [
    myPlace(room),
    waitingFor(resultsOf(room).length > 0),
    team ? labelled(runtimeUi("Ton équipe"), shownName(team)) : "",
  ];
}

/** The pupil's place, once the round has ended. */
function myPlace(room: RoomView): string {
  // `findIndex` gives -1 for a pupil without a result, which makes `v0` 0 and the text empty.
  // Index 2 gives place 3. While a round is running the place is withheld as well.
  const v0 = 1 + byScore(resultsOf(room)).findIndex((result) => isMine(room, result));
  return v0 && !room.currentRound ? runtimeUi("Ta place : {v0}", { v0 }) : "";
}

/** Two children who take turns on one tablet have the same player id but different names. */
function isMine({ presence }: RoomView, { playerId, studentName }: RoomScore): boolean {
  // The room's own entry tells which child holds the tablet now. If it says "Léa", a result under
  // the same id for "Tom" is not hers. Without an entry, no result matches.
  const me = presence.find((entry) => entry.playerId === loadData().profile.playerId);
  return me?.playerId === playerId && me.studentName === studentName;
}

const unstable = (v1: number) => runtimeUi("Connexion instable (tentative {v1}/5)…", { v1 });

const hostName = ({ presence }: RoomView) =>
  presence.find(({ status }) => status === "host")?.studentName || runtimeUi("Enseignant");

function renderWaiting(room: RoomView | null, failures: number): Markup {
  const { playerId, studentName } = loadData().profile;
  // An empty ranking means that no round has results yet. Its length decides the icon, the waiting
  // text and whether the last section shows the ranking or the pupils present.
  const ranking = room ? byScore(resultsOf(room)) : [];
  const own = ranking.find((result) => room && isMine(room, result));
  const me = room?.presence.find((entry) => entry.playerId === playerId);
  // Idle pupils stay in the list and in its count; the teacher, the host and pupils who have left
  // do not.
  const present = (room?.presence ?? []).filter(
    ({ status, isTeacher }) => !isTeacher && status !== "left" && status !== "host",
  );
  return html`<div id="eleveWaitWarning">${
    failures >= WARNED_AT &&
    html`<p class="notice is-warning">${renderUiIcon("warning")}<span>${unstable(failures)}</span></p>`
  }</div>
<section class="class-waiting"><h2>${me?.studentName || studentName || runtimeUi("Joueur")}</h2><strong>${room && myPlace(room)}</strong><p>${renderUiIcon(ranking.length ? "check" : "timer")} ${waitingFor(ranking.length > 0)}</p></section>
<div>${room && room.teams.length > 1 && renderTeams(room)}</div>
<div>${room && renderChallenge(room)}</div>
<div>${ranking.length > 0 && renderRoundTeams(room)}</div>
<section>${
    ranking.length > 0
      ? html`<h2>${renderUiIcon("trophy")} ${runtimeUi("Classement de la classe")}</h2>${renderClassRanking(ranking, { playerId: own?.playerId })}`
      : present.length > 0 &&
        html`<h2>${runtimeUi("{n} {n|élève|élèves} dans la salle", { n: present.length })}</h2>${renderPupils(present)}`
  }</section>`;
}

/**
 * The choice remembered on this device comes before the team the room reports, and either counts
 * only while the room still has that team. With "Rouge" remembered, "Vert" reported and teams Bleu
 * and Vert, the result is "Vert".
 */
function myTeam({ teams, presence }: RoomView): string | undefined {
  const { playerId } = loadData().profile;
  const given = presence.find((entry) => entry.playerId === playerId)?.teamName;
  return [knownRoom()?.team, given].find((team) => team && teams.includes(team));
}

/** A choice is sent to the room at once, because the teacher may start the round right after it. */
function renderTeams(room: RoomView): Markup {
  const { teams } = room;
  const mine = myTeam(room);
  const join = (team: string) => () => {
    // The choice is stored before it is reported, and `myTeam` reads it first, so the next redraw
    // keeps the button pressed even when the report fails.
    const known = knownRoom();
    if (known) rememberRoom({ ...known, team });
    // A failure is ignored here because the follower goes on reporting presence and counts the
    // failures itself.
    reportToRoom(loadData().profile).catch(() => {});
    // Marks the pressed button at once instead of waiting for the next redraw. Buttons are found
    // by their text, so they must contain nothing but the shown team name.
    for (const button of document.querySelectorAll(".class-teams-choice button"))
      button.setAttribute("aria-pressed", String(button.textContent === shownName(team)));
  };
  return html`<section class="class-teams-choice"><h2>${runtimeUi("Ton équipe")}</h2><div class="network-actions">${teams.map(
    (team) =>
      html`<button type="button" class="mini-action-btn" aria-pressed="${String(team === mine)}" ${uiActionAttrs(join(team))}>${shownName(team)}</button>`,
  )}</div></section>`;
}

/**
 * The status is optional, so a caller may pass pupils without one; they are never marked as idle.
 */
type Present = Pick<RoomPresence, "playerId" | "studentName"> & Partial<Pick<RoomPresence, "status">>;

/** Idle pupils are marked: their device sleeps, and they would miss the next round. */
export const renderPupils = (pupils: readonly Present[]): Markup =>
  html`<ul class="class-pupils">${pupils.map(
    ({ playerId, studentName, status }, i) =>
      html`<li class="chip" data-key="${playerId}" style="--place:${i}">${status === "idle" && html`${renderUiIcon("timer", { label: runtimeUi("Inactif") })} `}${shownName(studentName || "?")}</li>`,
  )}</ul>`;

/**
 * Replaces the waiting screen but goes on asking through its own follower, tied to `classLost`.
 * Further failures arrive as a null room and change nothing. An answer with a round to play joins
 * it directly; any other answer reopens the waiting screen with the saved room.
 */
function showLostRoom(): void {
  const button = (icon: string, label: string, action: () => unknown, kind = "mini-action-btn") =>
    html`<button type="button" class="${kind}" ${uiActionAttrs(action)}>${renderUiIcon(icon)} ${runtimeUi(label)}</button>`;
  renderScreen({
    title: renderUiLabel(runtimeUi("🏫 Connexion perdue")),
    subtitle: runtimeUi("Le serveur de l’enseignant n’est plus joignable."),
    heroBadge: runtimeUi("Déconnecté"),
    navSection: "classroom",
    content: html`<section class="empty" id="classLost">${renderUiIcon("wifi")}<h2>${runtimeUi("L’enseignant a peut-être fermé la salle")}</h2>
<p>${runtimeUi("Son ordinateur est éteint ou tu n’es plus sur le même réseau WiFi.")}</p>
<div class="network-actions">${button("refresh", "Réessayer", () => menuAttenteEleve(), "validate-btn")}
${button("school", "Rejoindre une autre salle", () => page.menuAccueilClasse?.())}</div></section>`,
  });
  // When the teacher's computer has restarted, all pupils return to the room without pressing anything.
  waitForRound(document.getElementById("classLost")!, joinRound, (room) => room && menuAttenteEleve());
}

offerScreens({ menuAttenteEleve });
