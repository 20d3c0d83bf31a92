// A table that can be sorted by its columns. On a phone, the rows become cards, with the column heads as buttons above.
import { getUiLocale } from "../../core/language/localisation.ts";
import { renderUiIcon } from "../../core/look/icons.ts";
import { redraw, uiActionAttrs } from "../../core/screen/actions.ts";
import { type Fragment, html, type Markup } from "../../core/screen/markup.ts";

export interface Column<Row> {
  title: string;
  cell: (row: Row) => Fragment;
  /** The value to sort by. The first press sorts in ascending order. Without it, the column cannot be sorted. */
  order?: (row: Row) => number | string;
  /** "is-extra" columns are hidden on phones. */
  kind?: "is-name" | "is-extra";
}

let tables = 0;

export function sortableTable<Row>(label: string, columns: readonly Column<Row>[], rows: readonly Row[]): Markup {
  const id = `teacherTable${++tables}`;
  let sorted: { column: Column<Row>; isReversed: boolean } | undefined;

  const compare = (a: Row, b: Row): number => {
    const { column, isReversed } = sorted!;
    const [first, second] = [column.order!(a), column.order!(b)];
    const way = typeof first === "string" ? first.localeCompare(String(second), getUiLocale()) : first - Number(second);
    return isReversed ? -way : way;
  };

  function sortBy(column: Column<Row>): void {
    sorted = { column, isReversed: sorted?.column === column && !sorted.isReversed };
    const table = document.getElementById(id)!;
    redraw(table, draw());
    table.querySelector<HTMLElement>("[aria-sort] > button")?.focus({ preventScroll: true });
  }

  const head = (column: Column<Row>): Markup => {
    const { title, order, kind } = column;
    const direction = sorted?.column === column && (sorted.isReversed ? "descending" : "ascending");
    return html`<th role="columnheader" scope="col" class="${kind}" ${direction && html`aria-sort="${direction}"`}>${
      order
        ? html`<button type="button" ${uiActionAttrs(() => sortBy(column))}>${title}${direction && renderUiIcon(sorted!.isReversed ? "up" : "down")}</button>`
        : title
    }</th>`;
  };

  const draw = (): Markup =>
    html`<thead role="rowgroup"><tr role="row">${columns.map(head)}</tr></thead>
<tbody role="rowgroup">${(sorted ? [...rows].sort(compare) : rows).map(
      (row) =>
        html`<tr role="row">${columns.map(({ title, cell, kind }) => html`<td role="cell" class="${kind}" data-title="${title}">${cell(row)}</td>`)}</tr>`,
    )}</tbody>`;

  return html`<table class="data-table teacher-table" role="table" aria-label="${label}" id="${id}">${draw()}</table>`;
}
