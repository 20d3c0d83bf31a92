// The screen for a player who has finished while the opponent is still playing.
import { labelled } from "../../core/language/joined-texts.ts";
import { runtimeUi } from "../../core/language/runtime-texts.ts";
import { renderGameIcon } from "../../core/look/game-icons.ts";
import { renderUiIcon } from "../../core/look/icons.ts";
import { uiActionAttrs } from "../../core/screen/actions.ts";
import { html, type Markup } from "../../core/screen/markup.ts";
import { redrawInPlace } from "../../core/screen/redraw-in-place.ts";
import { renderScreen } from "../../core/screen/screen.ts";
import { menuAccueilEnLigne } from "../home/online-home.ts";
import { ownName, renderVersus } from "./duel-result.ts";
import type { DuelState } from "./duel-session.ts";

/**
 * The room code is part of the selector, so this finds a panel only while the wait screen of this
 * very duel is on the page. Another screen, or the wait screen of another duel, gives null.
 */
const panelOf = ({ roomCode }: DuelState) => document.querySelector<HTMLElement>(`#duelWait[data-duel="${roomCode}"]`);

export const isWaitShown = (duel: DuelState): boolean => panelOf(duel) !== null;

/**
 * Draws the whole screen once, with `#duelScores` empty. Pressing the button runs `showScores`,
 * which marks the panel and fills in the scores through `updateWait`.
 */
export function showWait(duel: DuelState): void {
  // A duel without a stored game shows 0 points.
  const score = duel.game?.score ?? 0;
  const name = duel.opponent.playerName;
  const showScores = () => {
    // The mark lives on the panel element itself, so drawing the screen again hides the scores
    // until the next press. The panel must exist here because the button lies inside it.
    panelOf(duel)!.dataset["scores"] = "shown";
    updateWait(duel);
  };
  renderScreen({
    navSection: "home",
    title: html`${renderGameIcon("duel-1v1")} ${runtimeUi("En attente de l'adversaire…")}`,
    subtitle: runtimeUi("Ton score : {v0} {v0|point|points}. Le duel se terminera dès que l’autre joueur aura fini.", {
      v0: score,
    }),
    heroBadge: runtimeUi("Duel en cours"),
    backAction: () => menuAccueilEnLigne(),
    content: html`<section class="info-panel duel-wait" id="duelWait" data-duel="${duel.roomCode}">
<span class="duel-pulse">${renderUiIcon("sword", { size: 56 })}</span>
<h2>${labelled(ownName(), "")}<span class="num">${runtimeUi("{v0} pts", { v0: score })}</span></h2>
<p>${runtimeUi("On attend que")} <strong>${name}</strong>${runtimeUi(" termine sa partie.")}</p>
<p>${duel.friendly ? runtimeUi("Partie amicale : ELO et classement inchangés.") : runtimeUi("Le classement ELO sera mis à jour dès que les deux scores seront connus.")}</p>
<div class="bar is-endless" aria-hidden="true"><span></span></div>
<div id="duelScores" role="status"></div>
<button type="button" class="mini-action-btn" ${uiActionAttrs(showScores)}>${runtimeUi("Afficher le résultat maintenant")}</button>
<p class="panel-desc">${runtimeUi("Tu peux jouer à autre chose : le résultat s’affichera tout seul.")}</p></section>`,
  });
}

/** The scores may still change, so nobody is shown as the winner. */
const provisional = (duel: DuelState): Markup =>
  html`<p><strong>${runtimeUi("Résultat provisoire : {v0} joue encore.", { v0: duel.opponent.playerName })}</strong></p>
${renderVersus(duel, [duel.game?.score ?? 0, duel.opponentProgress.score])}`;

/**
 * Does nothing unless this duel's panel is on the page and its scores were asked for. With 40
 * points against 30, `provisional` hands `[40, 30]` to `renderVersus`, the player's own score
 * first.
 */
export function updateWait(duel: DuelState): void {
  const panel = panelOf(duel);
  // Only `#duelScores` is drawn again; the rest of the panel, with its button, stays as it is.
  if (panel?.dataset["scores"]) redrawInPlace(panel.querySelector("#duelScores")!, provisional(duel));
}
