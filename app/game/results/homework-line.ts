// The progress of the homework, shown with the results of its games.

import { renderUiLabel } from "../../core/look/icons.ts";
import { page } from "../../core/page.ts";
import { html, type Markup } from "../../core/screen/markup.ts";

export function homeworkLine(): Markup | false {
  const count = page.homeworkCount?.();
  return Boolean(count) && html`<p class="results-homework num">${renderUiLabel(count ?? "")}</p>`;
}
