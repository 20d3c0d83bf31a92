import { html, type Markup } from "../../core/screen/markup.ts";
import { masteryInClass } from "../../rules/mastery.ts";

/** A success rate that can be read from afar: the number first, its colour and length beside it. */
export const successBar = (pct: number): Markup =>
  html`<span class="teacher-success" style="--bar:var(--chart-${masteryInClass(pct)})"><b class="num">${pct} %</b><span class="bar"><span style="inline-size:${Math.min(pct, 100)}%"></span></span></span>`;
