// What a player can be proud of after an online game, also after losing it.
import { state } from "../../core/game-state.ts";
import { runtimeUi } from "../../core/language/runtime-texts.ts";
import { renderUiIcon } from "../../core/look/icons.ts";
import { type MascotFace, mascotPicture } from "../../core/screen/effects.ts";
import { html, type Markup } from "../../core/screen/markup.ts";

export interface PlayedGame {
  score: number;
  correct: number;
  answers: number;
  combo: number;
}

/**
 * Copies plain numbers out of the shared `state`, so call it before another game changes them. The
 * result no longer depends on `state`.
 */
export const playedGame = (): PlayedGame => ({
  score: state.score,
  correct: state.resultats.filter((answer) => answer.correct).length,
  answers: state.resultats.length,
  combo: state.meilleurCombo,
});

/**
 * Each fact appears only if it is worth showing: 7 right out of 10 with a combo of 1 and no praise
 * gives just the first one, since a run counts from 2. With no right answer, the count is left
 * out.
 */
export function renderGoodNews({ correct, answers, combo }: PlayedGame, praise: string | false): Markup {
  const found = runtimeUi("{n} {n|bonne réponse|bonnes réponses} sur {total}", { n: correct, total: answers });
  const row = combo > 1 && runtimeUi("{n} d’affilée", { n: combo });
  return html`<p class="duel-facts num">${correct > 0 && html`<span>${renderUiIcon("check-circle")} ${found}</span>`}${row && html`<span>${renderUiIcon("flame")} ${row}</span>`}${
    praise && html`<span>${praise}</span>`
  }</p>`;
}

export const renderMascot = (face: MascotFace): Markup =>
  html`<img class="match-mascot" src="${mascotPicture(face)}" alt="">`;
