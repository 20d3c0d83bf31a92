// The result of the last round of a private room, and the players who have not finished.
import { listed } from "../../core/language/joined-texts.ts";
import { runtimeUi } from "../../core/language/runtime-texts.ts";
import { renderUiIcon } from "../../core/look/icons.ts";
import { viewData } from "../../core/record/storage.ts";
import { uiActionAttrs } from "../../core/screen/actions.ts";
import { html, type Markup, NOTHING } from "../../core/screen/markup.ts";
import type { RoomView } from "../../rules/replies/room-replies.ts";
import { byScore } from "../classroom/class-ranking.ts";
import { latestRound, resultsOf } from "../classroom/round-state.ts";
import { rankingTable } from "../contests/ranking-table.ts";

/** Returns undefined before the first result. */
export function renderRanking(room: RoomView): Markup | undefined {
  // Without any round there is nothing to rank, even if the room already has players.
  const results = latestRound(room) ? byScore(resultsOf(room)) : [];
  if (!results.length) return;
  const { playerId: me } = viewData().profile;
  // A place is one more than the number of strictly higher scores, so equal scores share it: 50,
  // 50 and 10 give places 1, 1 and 3.
  const rows = results.map(({ playerId, studentName, score, accuracy }) => ({
    place: 1 + results.filter((other) => other.score > score).length,
    player: html`${studentName}`,
    values: [score, `${accuracy} %`],
    isMe: playerId === me,
  }));
  return html`<section class="salon-result"><h2>${renderUiIcon("trophy")} ${headline(room, results, me)}</h2>
${rankingTable([runtimeUi("Score"), runtimeUi("Réussite")], rows, 28)}</section>`;
}

/**
 * Expects at least one result, sorted with the highest score first. The order of the checks
 * matters: as long as someone is playing, no winner is named, because the ranking can still
 * change.
 */
function headline(room: RoomView, results: ReturnType<typeof resultsOf>, me = ""): string {
  const isDone = (id: string) => results.some(({ playerId }) => playerId === id);
  // A player whose result has arrived counts as finished even if the presence list still says
  // playing, so a late status does not hold back the headline.
  const playing = room.presence.filter(({ playerId, status }) => status === "playing_round" && !isDone(playerId));
  if (playing.length) {
    const names = listed(playing.map(({ studentName }) => studentName));
    return runtimeUi("{names} {n|joue encore|jouent encore}…", { names, n: playing.length });
  }
  // Everyone level with the best score. Scores of 50, 50 and 10 give two winners and therefore a
  // tie.
  const winners = results.filter(({ score }) => score === results[0]!.score);
  // A single result is not called a win, since there was nobody to beat.
  if (results.length === 1) return runtimeUi("Manche terminée");
  if (winners.length > 1) return runtimeUi("Égalité !");
  return winners[0]!.playerId === me
    ? runtimeUi("Tu gagnes la manche !")
    : runtimeUi("{v0} gagne la manche !", { v0: winners[0]!.studentName });
}

/**
 * Shows the waiting text both when no room state has been received and when the room has no result
 * yet. The button back to the lobby is there in either case.
 */
export const renderRoundResult = (room: RoomView | null, back: () => unknown): Markup =>
  html`<div>${(room && renderRanking(room)) || html`<p role="status">${renderUiIcon("timer")} ${runtimeUi("En attente des résultats…")}</p>`}</div>
<button type="button" class="validate-btn" ${uiActionAttrs(back)}>${runtimeUi("Retour au salon")}</button>`;

/** Shown when the host has begun the next round before this player has finished the last one. */
export const renderFormerResult = (
  room: RoomView,
  { join, back }: { join: () => unknown; back: () => unknown },
): Markup =>
  html`<div>${renderRanking({ ...room, currentRound: null }) ?? NOTHING}</div>
<p role="status">${runtimeUi("La manche suivante a déjà commencé.")}</p>
<div class="network-actions"><button type="button" class="validate-btn" ${uiActionAttrs(join)}>${renderUiIcon("play")} ${runtimeUi("Jouer la manche en cours")}</button>
<button type="button" class="text-btn" ${uiActionAttrs(back)}>${runtimeUi("Retour au salon")}</button></div>`;
