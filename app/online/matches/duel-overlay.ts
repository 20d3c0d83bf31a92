// The strip above the questions: the opponent's score, and who leads.

import { state } from "../../core/game-state.ts";
import { runtimeUi } from "../../core/language/runtime-texts.ts";
import { renderUiIcon } from "../../core/look/icons.ts";
import { html, type Markup } from "../../core/screen/markup.ts";
import { redrawInPlace } from "../../core/screen/redraw-in-place.ts";
import { percentOf } from "../../game/progress/game-sums.ts";
import { type DuelState, duelSession } from "./duel-session.ts";

/**
 * Gives false when no duel is running. The id lets mettreAJourOverlayDuel find the strip later and
 * replace only what is inside.
 */
export const renderDuelOverlay = (): Markup | false =>
  duelSession.duel !== null &&
  html`<section class="match-strip duel-strip" id="duelOverlay" aria-label="${runtimeUi("Duel en cours")}">${content(duelSession.duel)}</section>`;

function content({ opponent, opponentProgress: { score, question }, isOpponentGone }: DuelState): Markup {
  // The scores make way for this message until a later progress update no longer lists the
  // opponent as gone.
  if (isOpponentGone) {
    const text = runtimeUi("{v0} n’est plus là. Continue, tu peux gagner !", { v0: opponent.playerName });
    return html`<span class="duel-gone" role="status">${renderUiIcon("info")} ${text}</span>`;
  }
  // With 30 points against 10 the lead is 20 and the own part of the rope is 30 out of 40. At 0 to
  // 0 there is nothing to divide by, so the rope stays at 50%.
  const lead = state.score - score;
  const both = state.score + score;
  return html`<strong class="duel-rival">${renderUiIcon("sword")} ${opponent.playerName}</strong>
<span class="num duel-news" data-key="${question}">${runtimeUi("{v0} pts", { v0: score })}</span>
<div class="duel-rope" aria-hidden="true" style="--mine:${both ? percentOf(state.score, both) : 50}%"><span></span></div>
<span class="num">${
    lead === 0
      ? runtimeUi("À égalité !")
      : lead > 0
        ? runtimeUi("Tu mènes de {v0}", { v0: lead })
        : runtimeUi("{v0} à rattraper", { v0: -lead })
  }</span>
<small class="num">${question > 0 && runtimeUi("Question {v0}", { v0: question })}</small>`;
}

/**
 * News can arrive during the countdown, when the strip is not on the page yet. Then nothing is
 * drawn.
 */
export function mettreAJourOverlayDuel(): void {
  const strip = document.getElementById("duelOverlay");
  if (strip && duelSession.duel) redrawInPlace(strip, content(duelSession.duel));
}
