// Both camps face to face: who they are, what they have, and whether they are done with this round.
import { runtimeUi } from "../../core/language/runtime-texts.ts";
import { renderUiIcon } from "../../core/look/icons.ts";
import { html, type Markup } from "../../core/screen/markup.ts";
import { type ConquestTeam, TEAMS } from "../../rules/conquest/board.ts";
import type { ConquestRoomView } from "../../rules/conquest/room-view.ts";
import { campName, conquestTeamName, renderConquestMascot } from "./camps.ts";

const USUAL_MASCOTS = { red: "01", blue: "02" };

function camp(room: ConquestRoomView, team: ConquestTeam): Markup {
  const { me, scores, teams, alignmentBonus, status, priorityTeam } = room;
  const players = room.players.filter((player) => player.team === team);
  const isOwn = me.team === team;
  const isPlaying = status === "playing";
  const isFirst = isPlaying && priorityTeam === team;
  const state = teams[team].committed ? runtimeUi("A validé") : runtimeUi("Calcule…");
  return html`<section class="camp" data-team="${team}" ${isOwn && html`aria-current="true"`} ${isPlaying && teams[team].committed && "data-committed"}>
${renderConquestMascot(players[0]?.mascotId || USUAL_MASCOTS[team], team)}
<div class="camp-copy"><h2>${campName(team)}${isOwn && html` <span class="camp-own">${runtimeUi("Votre camp")}</span>`}</h2>
<p class="camp-players">${players.map(({ name }) => name).join(" · ")}</p>
<p class="camp-state">${isPlaying && html`<span data-key="${state}">${teams[team].committed && renderUiIcon("check")}${state}</span>`}${isFirst && html`<span class="camp-first" title="${runtimeUi("Priorité en cas de conflit : {team}.", { team: conquestTeamName(team) })}">${renderUiIcon("flag")}<span>${runtimeUi("Prioritaire")}</span></span>`}${alignmentBonus[team] && html`<span class="camp-line">${runtimeUi("Alignement +3 obtenu")}</span>`}</p></div>
<p class="camp-score num"><b data-key="${scores[team]}">${scores[team]}</b><span>${runtimeUi("{n|point|points}", { n: scores[team] })}</span></p>
</section>`;
}

/** Which camp won what in which round. */
const track = (
  room: ConquestRoomView,
  pointsOf: (round: number) => Partial<Record<ConquestTeam, number>> | undefined,
) =>
  html`<ol class="rounds num" aria-hidden="true">${Array.from({ length: room.totalRounds }, (_, i) => {
    const round = i + 1;
    const points = pointsOf(round);
    const isOver = round < room.round || (round === room.round && room.status !== "playing");
    const marks = isOver
      ? TEAMS.map(
          (team) => html`<i data-team="${team}" ${points?.[team] && "data-won"}>${points ? points[team] : ""}</i>`,
        )
      : round;
    return html`<li ${round === room.round && html`data-current`}>${marks}</li>`;
  })}</ol>`;

function middle(room: ConquestRoomView, rounds: Parameters<typeof track>[1]): Markup {
  const { round, totalRounds, status, priorityTeam } = room;
  if (status === "finished") return html`<div class="camp-middle">${track(room, rounds)}</div>`;
  return html`<div class="camp-middle">
<p class="camp-round">${runtimeUi("Manche {round} / {total}", { round, total: totalRounds })}</p>
<p class="conquest-clock num" role="timer" data-conquest-clock><b></b></p>
${track(room, rounds)}
<p class="sr-only">${runtimeUi("Priorité en cas de conflit : {team}.", { team: conquestTeamName(priorityTeam) })}</p>
</div>`;
}

export const renderConquestScoreboard = (room: ConquestRoomView, rounds: Parameters<typeof track>[1]): Markup =>
  html`<div class="camps" role="group" aria-label="${runtimeUi("Score des deux camps")}">${camp(room, "red")}${middle(room, rounds)}${camp(room, "blue")}</div>`;
