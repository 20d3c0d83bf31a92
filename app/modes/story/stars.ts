/*
 * Draws a row of `MOST_STARS` stars with the first `count` marked as earned, which a screen reader
 * announces as one image.
 */
import { runtimeUi } from "../../core/language/runtime-texts.ts";
import { renderUiIcon } from "../../core/look/icons.ts";
import { html, type Markup } from "../../core/screen/markup.ts";
import { MOST_STARS } from "./progress.ts";

export function storyStarsMarkup(count: number): Markup {
  // The 3 is part of the text, so it has to change together with `MOST_STARS`.
  const label = runtimeUi("{count} {count|étoile|étoiles} sur 3", { count });
  return html`<span class="story-stars" role="img" aria-label="${label}">${Array.from(
    { length: MOST_STARS },
    (_, i) => html`<span class="${i < count && "is-earned"}">${renderUiIcon("star")}</span>`,
  )}</span>`;
}
