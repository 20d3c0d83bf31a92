/*
 * Turns a rank into markup: a medal with its number for the first three places, the bare number
 * otherwise.
 */
import { renderUiIcon } from "../../core/look/icons.ts";
import { html, type Markup } from "../../core/screen/markup.ts";

const MEDALS = ["gold", "silver", "bronze"];

export function _medalHTML(rank: number, size = 28): Markup {
  // Rank 1 reads index 0, "gold"; ranks 0 and 4 find nothing.
  const medal = MEDALS[rank - 1];
  if (!medal) return html`${rank}`;
  const icon = renderUiIcon("medal", { className: `medal-icon tfx-ui-icon-${medal}`, size });
  return html`<span class="tfx-podium-rank" role="img" aria-label="${rank}">${icon}<span aria-hidden="true">${rank}</span></span>`;
}
