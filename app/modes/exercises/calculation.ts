import { html, type Markup } from "../../core/screen/markup.ts";

/** The largest element of the page. Operation signs are drawn in a softer colour, and the unknown number is highlighted. */
export function calculation(...lines: string[]): Markup {
  const length = Math.max(...lines.map((line) => line.length));
  return html`<div class="question-text" style="--len:${length}">${lines.map((line) => html`<p>${parts(line)}</p>`)}</div>`;
}

const parts = (line: string): Markup[] =>
  line
    .split(/([XY?]|[+−×÷=])/)
    .map((part, i) =>
      i % 2
        ? html`<span class="${/[XY?]/.test(part) ? "unknown" : "op"}">${part}</span>`
        : html`${part.replace("-", "−")}`,
    );
