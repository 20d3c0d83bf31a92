import { html, type Markup } from "../../core/screen/markup.ts";
import { masteryInClass } from "../../rules/mastery.ts";

/** A success rate in per cent, as a number and a coloured bar. */
export const successBar = (pct: number): Markup =>
  html`<span class="teacher-success" style="--bar:var(--chart-${masteryInClass(pct)})"><b class="num">${pct} %</b><span class="bar"><span style="inline-size:${Math.min(pct, 100)}%"></span></span></span>`;
