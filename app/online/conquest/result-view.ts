// The results of a match.
import { runtimeUi } from "../../core/language/runtime-texts.ts";
import { renderUiIcon } from "../../core/look/icons.ts";
import { uiActionAttrs } from "../../core/screen/actions.ts";
import { html, type Markup } from "../../core/screen/markup.ts";
import { renderEarnedChest, renderSpecialProgressionMarkup } from "../../game/rewards/learning-rewards.ts";
import { resultPanel } from "../../modes/session/result-panel.ts";
import { TEAMS } from "../../rules/conquest/board.ts";
import type { ConquestPreviousMatch, ConquestResult, ConquestRoomView } from "../../rules/conquest/room-view.ts";
import { RoomClient } from "../client/room-client.ts";
import { conquestTeamName } from "./camps.ts";
import { quitterConquete } from "./conquest-leave.ts";
import { conquestCommand } from "./conquest-moves.ts";
import { conquestRecordMatchResult } from "./conquest-results.ts";
import type { ConquestSession } from "./conquest-session.ts";

/** The heading of the results, also used as the title of the page. */
export const conquestOutcome = ({ result, me }: ConquestRoomView): string =>
  result ? titleOf(result, result.winner === me.team) : "";

/**
 * The tests run in a fixed order: an interrupted match is announced as such before its winner is
 * looked at. After that, a missing winner means a draw. isWon is passed in because the two callers
 * find the player's camp in different places: the current room, or the teams of a previous match.
 */
function titleOf({ completed, winner }: ConquestResult, isWon: boolean): string {
  if (!completed) return runtimeUi("La partie s’est interrompue");
  if (!winner) return runtimeUi("Égalité !");
  return isWon ? runtimeUi("Votre camp remporte la conquête !") : runtimeUi("Une belle bataille de nombres.");
}

/**
 * Follows the same order of cases as titleOf, so the title and the reason cannot disagree. Unlike
 * the title, the last text names the winning camp and is the same for winners and losers.
 */
function reasonOf({ completed, winner }: ConquestResult): string {
  if (!completed) return runtimeUi("Un camp a quitté le salon. Vous pouvez préparer une nouvelle partie.");
  if (!winner) return runtimeUi("Les deux camps terminent avec le même score.");
  return runtimeUi("Le camp {team} termine en tête.", { team: conquestTeamName(winner) });
}

/** Tries again to save the result after the device could not store it. */
function reessayerResultatConquete(session: ConquestSession): void {
  // Reads the room at the moment of the click, not as it was when the button was drawn.
  const { matchId, level, result, me, status } = session.room;
  // In any other state nothing is saved and nothing is redrawn, because the room no longer stands
  // for a finished match.
  if (status !== "finished") return;
  conquestRecordMatchResult(session, { matchId, level, result, team: me.team });
  // Draws again, so that progressOf reads session.results afresh.
  session.draw(session);
}

/**
 * The stored result is looked up by match id, so the match in the room and the previous one can
 * share this function.
 */
const progressOf = (session: ConquestSession, matchId: string): Markup =>
  renderSpecialProgressionMarkup(session.results.get(matchId), { retry: () => reessayerResultatConquete(session) });

export function renderConquestResults(session: ConquestSession): Markup {
  const { matchId, result, me, hostId } = session.room;
  // Everything below reads the result without further null checks, so this exit has to come first.
  if (!result) return html``;
  // A player without an entry in playerStats gets zeros. A total of 0 then leaves out the line
  // with the figures.
  const { correct = 0, total = 0, steps = 0 } = result.playerStats[me.playerId] ?? {};
  // Requires a completed match, so an interruption gives neither the trophy nor the celebrating
  // face. A completed match that is lost or drawn gets the handshake, an interrupted one the flag.
  const isWon = result.completed && result.winner === me.team;
  const isHost = hostId === me.playerId;
  const again = () => conquestCommand(session, RoomClient.rematchConquest);
  const leave = runtimeUi("Quitter le salon");
  // The host gets the rematch and leave buttons through the panel's button list. For the others
  // that list is empty, and the content holds a small leave button instead, so each player sees
  // one way out.
  return resultPanel({
    label: runtimeUi("Résultats"),
    heading: html`${renderUiIcon(isWon ? "trophy" : result.completed ? "handshake" : "flag")} ${reasonOf(result)}`,
    content: html`${total > 0 && html`<p class="num">${runtimeUi("{correct} {correct|objectif réussi|objectifs réussis} sur {total} ; {steps} {steps|étape de calcul réalisée|étapes de calcul réalisées}.", { correct, total, steps })}</p>`}
<p class="panel-desc">${runtimeUi("La revanche inverse les camps et renouvelle le plateau. Chaque joueur confirme sa présence avant le départ.")}</p>
${!isHost && html`<button type="button" class="mini-action-btn" ${uiActionAttrs(() => quitterConquete())}>${renderUiIcon("home")}${leave}</button>`}`,
    earned: session.results.get(matchId),
    // Only the host can prepare the next match.
    buttons: isHost
      ? [
          ["replay", runtimeUi("Préparer la revanche"), again],
          ["home", leave, () => quitterConquete()],
        ]
      : [],
    face: isWon ? "celebrate" : "happy",
  });
}

export const renderConquestProgress = (session: ConquestSession): Markup => progressOf(session, session.room.matchId);

/** Shown in the lobby to players whose host prepared the next match before they saw the results. */
export function renderPreviousMatch(
  session: ConquestSession,
  { result, teams, matchId }: ConquestPreviousMatch,
): Markup {
  const { scores } = result;
  // The camp is looked up in the teams of the previous match, because a rematch swaps the camps.
  // The team in the current room could give the opposite answer.
  const isWon = result.completed && result.winner === teams[session.owner];
  return html`<section class="info-panel conquest-previous"><h2>${titleOf(result, isWon)}</h2>
<p class="num">${TEAMS.map((team) => `${conquestTeamName(team)} ${scores[team]}`).join(" · ")}</p>${renderEarnedChest(session.results.get(matchId))}</section>
${progressOf(session, matchId)}`;
}
