import { html, type Markup } from "../../core/screen/markup.ts";

/** The goal of the current game. `opponent` is a picture of the opponent. */
export const goalStrip = (label: string, title: string, goal: string, opponent?: Markup): Markup =>
  html`<section class="goal-strip" aria-label="${label}">${opponent && html`<span class="opponent" aria-hidden="true">${opponent}</span>`}<p><strong>${title}</strong> <span>${goal}</span></p></section>`;
