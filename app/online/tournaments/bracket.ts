// The bracket of a tournament: all matches, round by round.
import { getLevelLabel } from "../../core/language/labels.ts";
import { appErrorUi, runtimeUi } from "../../core/language/runtime-texts.ts";
import { renderUiIcon } from "../../core/look/icons.ts";
import { page } from "../../core/page.ts";
import { currentOwner } from "../../core/record/owner.ts";
import { uiActionAttrs } from "../../core/screen/actions.ts";
import { type Fragment, html, type Markup } from "../../core/screen/markup.ts";
import { renderScreen } from "../../core/screen/screen.ts";
import { ONLINE_SERVER_URL } from "../../core/sharing/addresses.ts";
import type { TournamentMatch, TournamentView } from "../../rules/replies/competition-replies.ts";
import { withReauthRetry } from "../client/reauth.ts";
import { RoomClient } from "../client/room-client.ts";
import { menuAccueilEnLigne } from "../home/online-home.ts";
import { showOnlineToast } from "../online-toast.ts";
import { teacherRequest } from "../teacher/teacher-request.ts";
import { hasSubmitted, holds, tellDraw, tournamentRoundLabel, tournamentText, winnerName } from "./tournament-texts.ts";

/**
 * Loads the tournament and draws it. If the user has moved on in the meantime, neither the bracket
 * nor an error appears, so a late reply cannot replace another screen.
 */
export async function afficherBracketTournoi(tournamentId: string): Promise<void> {
  // Only `isCurrent` is needed here, for pupils as well as teachers. It has to be taken before the
  // request, while this screen is the current one.
  const { isCurrent } = teacherRequest();
  // The player at the start: the retry is tied to this owner, and `draw` uses the id to find the
  // player's own matches.
  const owner = currentOwner();
  try {
    // `currentOwner()` is read inside the function, so a second attempt after a renewed token
    // sends the new one.
    const ask = () => RoomClient.getTournament(ONLINE_SERVER_URL, tournamentId, currentOwner());
    const { tournament } = await withReauthRetry(ask, owner);
    if (isCurrent()) draw(tournament, owner.playerId);
  } catch (error) {
    if (isCurrent()) showOnlineToast(tournamentText("bracket_load_failed", { err: appErrorUi(error) }));
  }
}

/**
 * `playerId` decides two things: where the back button leads and which matches are marked as the
 * player's own.
 */
function draw(tournament: TournamentView, playerId: string): void {
  const { className, shownLevel, teacherId, winner, rounds } = tournament;
  renderScreen({
    navSection: "home",
    title: tournamentText("bracket_title", { className }),
    subtitle: tournamentText("bracket_subtitle", { className, niveau: getLevelLabel(shownLevel) }),
    heroBadge: tournamentText("bracket_badge"),
    // Teachers go back to their list.
    backAction: () => (teacherId === playerId ? page.menuTournoisProf?.() : menuAccueilEnLigne()),
    content: html`${winner && html`<p class="info-panel bracket-champion">${renderUiIcon("trophy", { size: 40 })} <strong>${tournamentText("champion_label", { name: winnerName(tournament) })}</strong></p>`}
<div class="bracket" role="group" tabindex="0" aria-label="${tournamentText("bracket_title", { className })}">${rounds.map(
      ({ roundNum, totalRounds, matches }) =>
        html`<section class="bracket-round"><h2>${renderUiIcon("trophy")} ${tournamentRoundLabel(roundNum, totalRounds)}</h2>
<ol>${matches.map((match) => renderMatch(match, playerId, renderNext(tournament, match, playerId)))}</ol></section>`,
    )}</div>`,
  });
  // The bracket of a class may be larger than the window, so the pupil's own match is scrolled into view.
  document.querySelector(".bracket-next")?.scrollIntoView({ block: "nearest", inline: "center", behavior: "instant" });
}

/** The button to play the pupil's own match, or a note that the score is sent. */
function renderNext({ id, status }: TournamentView, match: TournamentMatch, playerId: string): Fragment {
  // A button or note appears only in a running tournament, on an open match that this player takes
  // part in.
  if (status !== "active" || match.status === "finished" || !holds(match, playerId)) return false;
  // Both results carry the class `bracket-next`, which `draw` looks for when it scrolls to the
  // match.
  return hasSubmitted(match, playerId)
    ? html`<p class="bracket-next">${renderUiIcon("check")} ${tournamentText("toast_already")}</p>`
    : html`<button type="button" class="validate-btn bracket-next" ${uiActionAttrs(() => page.jouerMatchTournoi?.(id), { asks: true })}>${renderUiIcon("play")} ${tournamentText("btn_play")}</button>`;
}

/**
 * Draws one match with its sides, scores and winner. `next` is placed last and comes ready-made
 * from `renderNext`.
 */
function renderMatch(match: TournamentMatch, playerId: string, next: Fragment): Markup {
  const { playerA, playerB, nameA, nameB, scoreA, scoreB, winnerId, status } = match;
  const isFinished = status === "finished";
  const isMine = holds(match, playerId);
  const side = (id: string | null, name: string, score: number | null) => {
    // The test for null matters because an empty place has the id null and would otherwise equal a
    // `winnerId` that is null too.
    const isWinner = isFinished && id !== null && id === winnerId;
    // The score is compared with null because 0 is a real score and must be shown.
    return html`<p class="bracket-side ${isWinner && "is-winner"}"><span>${name || "-"}</span>${isWinner && renderUiIcon("check")}${score !== null && html` <strong class="num">${score}</strong>`}</p>`;
  };
  // Without a `playerB` there is no opponent: a note that the player goes straight to the next
  // round replaces the "vs", the second side and the note about a draw.
  return html`<li class="bracket-match ${isMine && "is-mine"} ${isFinished && "is-finished"}">${isMine && html`<small class="panel-kicker">${runtimeUi("Ton match")}</small>`}
${side(playerA, nameA, scoreA)}${
  playerB === null
    ? html`<small>${runtimeUi("Passe directement au tour suivant")}</small>`
    : html`<small aria-hidden="true">vs</small>${side(playerB, nameB, scoreB)}${tellDraw(match) && html`<small>${tellDraw(match)}</small>`}`
}${next}</li>`;
}
