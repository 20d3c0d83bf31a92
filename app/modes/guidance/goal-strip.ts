import { html, type Markup } from "../../core/screen/markup.ts";

/** What this game is to reach, and `opponent`, a picture of who is fought. */
export const goalStrip = (label: string, title: string, goal: string, opponent?: Markup): Markup =>
  html`<section class="goal-strip" aria-label="${label}">${opponent && html`<span class="opponent" aria-hidden="true">${opponent}</span>`}<p><strong>${title}</strong> <span>${goal}</span></p></section>`;
