// Both camps face to face: who they are, what they have, and whether they are done with this round.
import { runtimeUi } from "../../core/language/runtime-texts.ts";
import { renderUiIcon } from "../../core/look/icons.ts";
import { html, type Markup } from "../../core/screen/markup.ts";
import { type ConquestTeam, TEAMS } from "../../rules/conquest/board.ts";
import type { ConquestRoomView } from "../../rules/conquest/room-view.ts";
import { campName, conquestTeamName, renderConquestMascot } from "./camps.ts";
import { renderConquestClock } from "./conquest-clock.ts";
import type { ConquestSession } from "./conquest-session.ts";

const USUAL_MASCOTS = { red: "01", blue: "02" };

function camp(room: ConquestRoomView, team: ConquestTeam): Markup {
  const { me, scores, teams, alignmentBonus, status, priorityTeam } = room;
  const members = room.players.filter((player) => player.team === team);
  const staying = members.filter(({ left }) => !left);
  // A camp that has gone keeps its names.
  const players = staying.length ? staying : members;
  const isOwn = me.team === team;
  const isPlaying = status === "playing";
  const isDone = isPlaying && teams[team].committed;
  const isFirst = isPlaying && priorityTeam === team;
  // The own camp knows what it is doing.
  const isThere = players.some(({ present }) => present);
  const does = isDone ? runtimeUi("A validé") : isThere ? runtimeUi("Calcule…") : runtimeUi("Déconnecté");
  const state = isPlaying && !isOwn && does;
  const priority = runtimeUi("Priorité en cas de conflit : {team}.", { team: conquestTeamName(team) });
  return html`<section class="camp" data-team="${team}" ${isOwn && html`aria-current="true"`} ${isDone && "data-committed"}>
${renderConquestMascot(players[0]?.mascotId || USUAL_MASCOTS[team], team)}
<div class="camp-copy"><h2>${campName(team)}</h2>
<p class="camp-players">${players.map(({ name }) => name).join(" · ")}</p>
<p class="camp-state">${isOwn && html`<span class="camp-own">${runtimeUi("Votre camp")}</span>`}${state && html`<span class="camp-does" data-key="${state}">${isDone && renderUiIcon("check")}${state}</span>`}${isFirst && html`<span class="camp-first" title="${priority}">${renderUiIcon("flag")}<span>${runtimeUi("Prioritaire")}</span></span>`}${alignmentBonus[team] && html`<span class="camp-line">${renderUiIcon("sparkles")}<span>${runtimeUi("Alignement +3 obtenu")}</span></span>`}</p></div>
<p class="camp-score num"><b data-key="${scores[team]}">${scores[team]}</b><span>${runtimeUi("{n|point|points}", { n: scores[team] })}</span></p>
</section>`;
}

/** One column a round: what each camp has won in it, as far as it was seen here. */
const track = ({ room, rounds }: ConquestSession): Markup =>
  html`<ol class="rounds num" aria-hidden="true">${Array.from({ length: room.totalRounds }, (_, i) => {
    const number = i + 1;
    const points = rounds.find(({ round }) => round === number)?.points;
    const isOver = number < room.round || (number === room.round && room.status !== "playing");
    const marks = TEAMS.map(
      (team) => html`<i data-team="${team}" ${points?.[team] && "data-won"}>${points?.[team]}</i>`,
    );
    return html`<li ${number === room.round && "data-current"}>${isOver ? marks : number}</li>`;
  })}</ol>`;

function middle(session: ConquestSession): Markup {
  const { round, totalRounds, status, priorityTeam } = session.room;
  if (status === "finished") return html`<div class="camp-middle">${track(session)}</div>`;
  return html`<div class="camp-middle">
<p class="camp-round">${runtimeUi("Manche {round} / {total}", { round, total: totalRounds })}</p>
${renderConquestClock(session)}
${track(session)}
<p class="sr-only">${runtimeUi("Priorité en cas de conflit : {team}.", { team: conquestTeamName(priorityTeam) })}</p>
</div>`;
}

export const renderConquestScoreboard = (session: ConquestSession): Markup =>
  html`<div class="camps" role="group" aria-label="${runtimeUi("Score des deux camps")}">${camp(session.room, "red")}${middle(session)}${camp(session.room, "blue")}</div>`;
