// A place that nothing fills yet: an open ring, as for a trophy that waits, and words that say what will fill it.
import { renderUiIcon, type UiIconName } from "./look/icons.ts";
import { html, type Markup } from "./screen/markup.ts";

export const renderEmpty = (icon: UiIconName, ...content: readonly (Markup | string)[]): Markup =>
  html`<div class="empty">${renderUiIcon(icon)}${content.map((part) => (typeof part === "string" ? html`<p>${part}</p>` : part))}</div>`;
