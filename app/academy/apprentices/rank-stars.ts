import { runtimeUi } from "../../core/language/runtime-texts.ts";
import { html, type Markup } from "../../core/screen/markup.ts";

/** Maximum number of times that the player can accompany an apprentice. */
export const RANKS = 3;

export const rankStars = (rank: number): Markup =>
  html`<span class="pupil-rank" role="img" aria-label="${runtimeUi("Rang {v0}/3", { v0: rank })}">${Array.from({ length: RANKS }, (_, i) => html`<span class="${i < rank && "is-earned"}"></span>`)}</span>`;
