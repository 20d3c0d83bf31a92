import { LEVELS } from "../../core/catalogue/tables.ts";
import { getLevelLabel } from "../../core/language/labels.ts";
import { html, type Markup } from "../../core/screen/markup.ts";

/** The twelve levels as steps, lit up to `reached`. */
export const climbStairs = (reached: number): Markup =>
  html`<ol class="climb-stairs" aria-hidden="true" style="--of:${LEVELS.length}">${LEVELS.map(
    (level, i) =>
      html`<li class="${i <= reached && "is-lit"} ${i === reached && "is-here"}" style="--i:${i}"><span>${getLevelLabel(level)}</span></li>`,
  )}</ol>`;
