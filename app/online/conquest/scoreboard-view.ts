// Both camps with their players, their scores and whether they have validated this round.
import { runtimeUi } from "../../core/language/runtime-texts.ts";
import { renderUiIcon } from "../../core/look/icons.ts";
import { html, type Markup } from "../../core/screen/markup.ts";
import type { ConquestTeam } from "../../rules/conquest/board.ts";
import type { ConquestRoomView } from "../../rules/conquest/room-view.ts";
import { campName, conquestTeamName, renderConquestMascot } from "./camps.ts";
import { renderConquestClock } from "./conquest-clock.ts";
import type { ConquestSession } from "./conquest-session.ts";

/**
 * Used when the first player shown has no mascot id, or when the camp has no players at all.
 */
const USUAL_MASCOTS = { red: "01", blue: "02" };

function camp(room: ConquestRoomView, team: ConquestTeam): Markup {
  const { me, scores, teams, alignmentBonus, status } = room;
  // Includes players who have left. They are filtered out on the next line only as long as
  // somebody stays.
  const members = room.players.filter((player) => player.team === team);
  const staying = members.filter(({ left }) => !left);
  // If the whole camp has left, its names stay.
  const players = staying.length ? staying : members;
  const isOwn = me.team === team;
  const isPlaying = status === "playing";
  // The committed flag counts only while the round is being played, so the check mark and
  // data-committed disappear as soon as the status changes.
  const isDone = isPlaying && teams[team].committed;
  // Not shown for the player's own camp.
  const isThere = players.some(({ present }) => present);
  // A validated camp is shown as such even if its players have lost their connection. Otherwise
  // one present player is enough for the camp to count as calculating.
  const does = isDone ? runtimeUi("A validé") : isThere ? runtimeUi("Calcule…") : runtimeUi("Déconnecté");
  // Becomes false outside play and for the player's own camp, and the template then leaves the
  // whole span out.
  const state = isPlaying && !isOwn && does;
  // The state text and the score are also their own data-key, so a new value brings a new key with
  // it. The mascot is that of the first player in the filtered list.
  return html`<section class="camp" data-team="${team}" ${isOwn && html`aria-current="true"`} ${isDone && "data-committed"}>
${renderConquestMascot(players[0]?.mascotId || USUAL_MASCOTS[team], team)}
<div class="camp-copy"><h2>${campName(team)}</h2>
<p class="camp-players">${players.map(({ name }) => name).join(" · ")}</p>
<p class="camp-state">${isOwn && html`<span class="camp-own">${runtimeUi("Votre camp")}</span>`}${state && html`<span class="camp-does" data-key="${state}">${isDone && renderUiIcon("check")}${state}</span>`}${alignmentBonus[team] && html`<span class="camp-line">${renderUiIcon("sparkles")}<span>${runtimeUi("Alignement +3 obtenu")}</span></span>`}</p></div>
<p class="camp-score num"><b data-key="${scores[team]}">${scores[team]}</b><span>${runtimeUi("{n|point|points}", { n: scores[team] })}</span></p>
</section>`;
}

/**
 * In round 3 of 5, the items 1 and 2 show a check, 3 is marked as current, and 4 and 5 show their
 * numbers. The list is hidden from screen readers because middle already gives the round in words.
 */
const track = ({ round, totalRounds }: ConquestRoomView): Markup =>
  html`<ol class="rounds num" aria-hidden="true">${Array.from({ length: totalRounds }, (_, i) => {
    const number = i + 1;
    return html`<li ${number === round && "data-current"}>${number < round ? renderUiIcon("check") : number}</li>`;
  })}</ol>`;

function middle(session: ConquestSession): Markup {
  const { round, totalRounds } = session.room;
  return html`<div class="camp-middle">
<p class="camp-round">${runtimeUi("Manche {round} / {total}", { round, total: totalRounds })}</p>
${renderConquestClock(session)}
${track(session.room)}
</div>`;
}

/**
 * Red comes first and blue last for every player, whichever camp is their own. The middle part
 * with the clock and the rounds is dropped once the match is finished.
 */
export function renderConquestScoreboard(session: ConquestSession): Markup {
  const { room } = session;
  return html`<div class="camps" role="group" aria-label="${runtimeUi("Score des deux camps")}">${camp(room, "red")}${room.status !== "finished" && middle(session)}${camp(room, "blue")}${renderOwnCamp(room)}</div>`;
}

/** The player's own camp, and during a round which camp gets a cell that both choose. */
export function renderOwnCamp({ me, priorityTeam, status }: ConquestRoomView): Markup {
  // The priority is also shown during the reveal, because the text about a conflict refers to it.
  // In the other states only the player's camp is named.
  const isActive = status === "playing" || status === "reveal";
  return html`<p class="camp-status"><span>${runtimeUi("Vous jouez pour le camp {team}.", { team: conquestTeamName(me.team) })}</span>${isActive && html` <span>${runtimeUi("Priorité en cas de conflit : {team}.", { team: conquestTeamName(priorityTeam) })}</span>`}</p>`;
}
