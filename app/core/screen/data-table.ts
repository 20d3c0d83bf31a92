// A table of records. On a phone, a table with many columns becomes a list in which each value has its column's name above it.
import { listed } from "../language/joined-texts.ts";
import { type Fragment, html, type Markup } from "./markup.ts";

interface ColumnHead {
  title: string;
  /** Numbers are aligned to the right. */
  isNumber?: boolean;
}

/** More columns than fit on a phone. */
const MANY = 5;

export function dataTable(
  heads: readonly ColumnHead[],
  rows: readonly (readonly Fragment[])[],
  { name = listed(heads.map(({ title }) => title)), look = "", empty = "" } = {},
): Markup {
  const side = ({ isNumber }: ColumnHead) => isNumber && "is-number";
  const wide = heads.length > MANY && rows.length > 0 && "is-wide";
  // The explicit roles keep it a table for screen readers when the cells have another layout.
  return html`<div class="table-scroll" tabindex="0" role="group" aria-label="${name}"><table class="data-table ${look} ${wide}" role="table"><thead role="rowgroup"><tr role="row">${heads.map(
    (head) => html`<th scope="col" role="columnheader" class="${side(head)}">${head.title}</th>`,
  )}</tr></thead><tbody role="rowgroup">${
    rows.length
      ? rows.map(
          (row) =>
            html`<tr role="row">${row.map((value, i) => html`<td role="cell" class="${side(heads[i]!)}" data-title="${heads[i]!.title}">${value}</td>`)}</tr>`,
        )
      : html`<tr role="row"><td role="cell" colspan="${heads.length}">${empty}</td></tr>`
  }</tbody></table></div>`;
}
