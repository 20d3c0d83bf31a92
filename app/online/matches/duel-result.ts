// The result of a duel, the same for both players.
import { listed } from "../../core/language/joined-texts.ts";
import { withMinus } from "../../core/language/minus.ts";
import { runtimeUi } from "../../core/language/runtime-texts.ts";
import { renderUiIcon, renderUiLabel } from "../../core/look/icons.ts";
import { page } from "../../core/page.ts";
import { viewData } from "../../core/record/storage.ts";
import { redraw, uiActionAttrs } from "../../core/screen/actions.ts";
import { announce } from "../../core/screen/announcer.ts";
import { lancerConfettis, type MascotFace, playVictorySound } from "../../core/screen/effects.ts";
import { html, type Markup } from "../../core/screen/markup.ts";
import { renderScreen } from "../../core/screen/screen.ts";
import { ONLINE_SERVER_URL } from "../../core/sharing/addresses.ts";
import type { DuelStanding } from "../../rules/replies/live-replies.ts";
import { RoomClient } from "../client/room-client.ts";
import { menuAccueilEnLigne } from "../home/online-home.ts";
import { renderDuelCard } from "./duel-card.ts";
import { startFriendlyRematch } from "./duel-rematch.ts";
import type { DuelState } from "./duel-session.ts";
import { renderGoodNews, renderMascot } from "./good-news.ts";
import { renderWonBadges } from "./won-badges.ts";

/**
 * An empty name counts as missing, so the next one in the row is taken.
 */
export const ownName = (): string => {
  const { onlinePseudo, studentName } = viewData().profile;
  return onlinePseudo || studentName || runtimeUi("Toi");
};

/**
 * Passes no arguments on, so that nothing handed over by a caller is taken for options of the
 * menu.
 */
const home = () => menuAccueilEnLigne();

/**
 * The look of the screen for one ending. `accent` is a class name used for both the whole screen
 * and the panel with the two scores.
 */
interface Outcome {
  title: string;
  face: MascotFace;
  accent: string;
}

/**
 * `lead` is the player's own score minus the opponent's: 40 against 10 gives 30 and a victory,
 * while the opponent's device gets -30 and shows a defeat.
 */
const outcomeOf = (lead: number): Outcome => {
  if (lead > 0) return { title: runtimeUi("Victoire !"), face: "celebrate", accent: "is-won" };
  if (lead < 0) return { title: runtimeUi("Défaite…"), face: "thinking", accent: "is-lost" };
  return { title: runtimeUi("Égalité !"), face: "happy", accent: "is-even" };
};

/** Shows the result as the server has decided it. */
export function afficherResultatDuel(duel: DuelState): void {
  const { duelResult: result, me, opponent, rankings, roomCode, game, card } = duel;
  // Scores are looked up by player id. A missing one counts as 0, so the screen can be drawn
  // without a complete result.
  const mine = result?.results?.[me.playerId]?.score ?? 0;
  const theirs = result?.results?.[opponent.playerId]?.score ?? 0;
  const outcome = outcomeOf(mine - theirs);
  // May be missing; the ranking line then stays empty until `askForStanding` fills it.
  const standing = rankings?.[me.playerId];

  // Drawn before the steps below, because the rematch and the later standing look up their
  // elements by id in this screen.
  renderScreen({
    navSection: "home",
    title: outcome.title,
    heroBadge: duel.friendly ? runtimeUi("Revanche amicale") : runtimeUi("Duel terminé"),
    accent: `duel-end ${outcome.accent}`,
    backAction: home,
    content: html`${renderVersus(duel, [mine, theirs], outcome)}
${game && renderGoodNews(game, mine < theirs && runtimeUi("Bravo, tu as joué jusqu’au bout !"))}
<section class="info-panel duel-rating">${duel.friendly ? html`<p>${runtimeUi("Partie amicale : ELO et classement inchangés.")}</p>` : renderRating(result?.eloChanges?.[me.playerId] ?? 0)}
<p id="duelRankingLine">${standing && renderStanding(standing)}</p></section>
<div id="duelCardRewardSlot">${result?.cardReward?.winnerId === me.playerId && renderDuelCard(card)}</div>
${renderWonBadges(duel.badges)}
${result?.rematchSupported && html`<section class="info-panel" id="duelRematchPanel"></section>`}
<div class="network-actions"><button type="button" class="validate-btn" ${uiActionAttrs(() => page.menuDuel1v1?.())}>${renderUiIcon("sword")} ${runtimeUi("Nouveau duel")}</button>
<button type="button" class="text-btn" ${uiActionAttrs(home)}>${runtimeUi("Retour")}</button></div>`,
  });
  // Read out as one message with both names, since the two sides of the panel are separate
  // elements.
  const aloud = (name: string, score: number) => `${name} ${score} ${runtimeUi("{n|point|points}", { n: score })}`;
  announce(listed([aloud(ownName(), mine), aloud(duel.opponent.playerName, theirs)]));
  if (mine > theirs) {
    lancerConfettis();
    playVictorySound();
  }
  // The condition is the same as for the panel in the markup above; without that panel
  // `startFriendlyRematch` would return without an offer.
  if (result?.rematchSupported) startFriendlyRematch(roomCode, me);
  if (!standing) void askForStanding(me.playerId);
}

/** Without `outcome` the duel is still running, and nobody is shown as the winner. */
export function renderVersus(duel: DuelState, [mine, theirs]: readonly [number, number], outcome?: Outcome): Markup {
  // A side is marked as the winner only when there is an outcome and its score is strictly higher,
  // so a draw marks neither side.
  const side = (name: string, score: number, leads: boolean) =>
    html`<div class="duel-side ${outcome && leads && "is-winner"}"><strong>${name}</strong><span class="duel-score num">${score}</span><span>${runtimeUi("{n|point|points}", { n: score })}</span></div>`;
  return html`<section class="duel-versus ${outcome?.accent}">
${side(ownName(), mine, mine > theirs)}
<div class="duel-between">${outcome && renderMascot(outcome.face)}<strong>VS</strong></div>
${side(duel.opponent.playerName, theirs, theirs > mine)}</section>`;
}

/**
 * A change of 15 becomes "+15" and one of -12 goes through `withMinus`. Zero is shown as "+0" in
 * the style of a gain, which also covers a result without a rating change.
 */
const renderRating = (change: number): Markup =>
  html`<p>${runtimeUi("ELO :")} <strong class="num ${change < 0 ? "is-wrong-text" : "is-right-text"}">${change < 0 ? withMinus(String(change)) : `+${change}`}</strong></p>`;

function renderStanding({ rank, elo, wins, losses }: DuelStanding): Markup {
  // Without a number of wins the record is left out. With 10 wins and 3 losses it reads " • 10V /
  // 3D" after the points.
  const record = Number.isFinite(wins) && runtimeUi(" • {v0}V / {v1}D", { v0: wins, v1: losses });
  return html`${renderUiLabel(rank.icon)} ${runtimeUi(rank.label)} — <span class="num">${runtimeUi("{v0} pts", { v0: elo })}${record}</span>`;
}

async function askForStanding(playerId: string): Promise<void> {
  // The line is taken before the request. If the player has moved on when the reply comes,
  // `isConnected` is false and nothing is drawn, even if a newer result screen has a line with the
  // same id.
  const line = document.getElementById("duelRankingLine");
  // A failure becomes null, which leaves the line empty: the standing is an extra, and the result
  // is already on the screen.
  const standing = await RoomClient.fetchPlayerRank(ONLINE_SERVER_URL, playerId).catch(() => null);
  if (line?.isConnected && standing?.rank) redraw(line, renderStanding(standing as unknown as DuelStanding));
}

/**
 * The score is only shown here, not stored. No rematch is offered, and the main button leads back
 * to the choice of a level.
 */
export function showInterrupted(score: number): void {
  renderScreen({
    navSection: "home",
    title: html`${renderUiIcon("warning")} ${runtimeUi("Duel interrompu")}`,
    heroBadge: runtimeUi("Connexion perdue"),
    backAction: home,
    content: html`<section class="info-panel">${renderUiIcon("wifi", { size: 40 })}
<h2>${runtimeUi("Le serveur n'a pas pu valider ce duel")}</h2>
<p>${runtimeUi("Ton score ({v0} pts) n'a pas été enregistré. Aucun ELO n'a été modifié et le duel n'est pas comptabilisé. Relance une partie quand la connexion sera rétablie.", { v0: score })}</p>
<div class="network-actions"><button type="button" class="validate-btn" ${uiActionAttrs(() => page.menuDuel1v1?.())}>${renderUiIcon("sword")} ${runtimeUi("Réessayer")}</button>
<button type="button" class="text-btn" ${uiActionAttrs(home)}>${runtimeUi("Retour")}</button></div></section>`,
  });
}
