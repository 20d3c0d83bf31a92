import { html, type Markup } from "../../core/screen/markup.ts";

/** Above the question: what this game is to reach. */
export const goalStrip = (label: string, title: string, goal: string): Markup =>
  html`<section class="goal-strip" aria-label="${label}"><strong>${title}</strong> <span>${goal}</span></section>`;
