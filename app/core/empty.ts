// The placeholder for an empty list: an open ring, like a trophy that is not earned yet, and a text that says what will appear
// there.
import { renderUiIcon, type UiIconName } from "./look/icons.ts";
import { html, type Markup } from "./screen/markup.ts";

export const renderEmpty = (icon: UiIconName, ...content: readonly (Markup | string)[]): Markup =>
  html`<div class="empty">${renderUiIcon(icon)}${content.map((part) => (typeof part === "string" ? html`<p>${part}</p>` : part))}</div>`;
