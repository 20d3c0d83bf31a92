// Two marks of the lists: places on the podium, and icons that older screens name by a picture.
import { renderGameIcon } from "../../core/look/game-icons.ts";
import { getUiIconForSymbol, renderUiIcon } from "../../core/look/icons.ts";
import { html, type Markup } from "../../core/screen/markup.ts";

const MEDALS = ["gold", "silver", "bronze"];

export function _medalHTML(rank: number, size = 28): Markup {
  const medal = MEDALS[rank - 1];
  if (!medal) return html`${rank}`;
  const icon = renderUiIcon("medal", { className: `medal-icon tfx-ui-icon-${medal}`, size });
  return html`<span class="tfx-podium-rank" role="img" aria-label="${rank}">${icon}<span aria-hidden="true">${rank}</span></span>`;
}

const UTILITY_ICONS = new Map([
  ["copier", "copy"],
  ["changer-rafraichir", "refresh"],
  ["vocal", "mic"],
  ["badge-new", "badge"],
]);

export function _appIconHTML(emoji: string, iconName?: string): Markup {
  const utility = UTILITY_ICONS.get(iconName ?? "");
  if (utility) return renderUiIcon(utility);
  return iconName ? renderGameIcon(iconName, "app-icon") : renderUiIcon(getUiIconForSymbol(emoji) ?? "hint");
}
