import { html, type Markup } from "../../core/screen/markup.ts";

/** The page's one large thing. Signs step back behind their numbers, and what is looked for is lit. */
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
