// The sixteen tiles, and the movement between them by arrow keys.

import { runtimeUi } from "../../../core/language/runtime-texts.ts";
import { uiActionAttrs } from "../../../core/screen/actions.ts";
import { html, type Markup } from "../../../core/screen/markup.ts";
import type { FusionEffect, FusionExpedition } from "./fusion-session.ts";

/** Equal numbers have the same colour. */
const COLOURS = 6;

export const fusionTiles = (
  session: FusionExpedition,
  effect: FusionEffect | undefined,
  select: (cell: number) => unknown,
): Markup[] =>
  session.board.map((value, cell) => {
    const { selected, preparedTiles, hint } = session;
    const index = cell + 1;
    // The same flag has two meanings: a touched cell that is now empty has just lost its number,
    // and a touched cell with a value has just received one.
    const isTouched = Boolean(effect?.cells.includes(cell));
    // An empty cell remains a disabled button, because `fusionMoveFocus` counts on sixteen tiles
    // in board order.
    if (value === null)
      return html`<button type="button" class="fusion-tile is-empty ${isTouched && "is-gone"}" disabled aria-label="${runtimeUi("Case {index}, vide", { index })}"><span aria-hidden="true" data-key="${isTouched && session.answeredCount}">·</span></button>`;

    // `indexOf` gives -1 for a tile that is not selected, so 0 means unselected, and 1 and 2 are
    // the order of choice.
    const order = selected.indexOf(cell) + 1;
    const isPrepared = preparedTiles[cell]!;
    const marks = [
      isPrepared && "is-prepared",
      (cell === hint?.left || cell === hint?.right) && "is-hinted",
      isTouched && "is-new",
    ];
    const said = [
      order > 0 && runtimeUi(", sélection {number}", { number: order }),
      isPrepared && runtimeUi(", tuile préparée"),
    ];
    const label = runtimeUi("Tuile {index} : {value}{selected}", {
      index,
      value,
      selected: said.filter(Boolean).join(""),
    });
    return html`<button type="button" class="fusion-tile ${marks.filter(Boolean).join(" ")}" data-colour="${value % COLOURS}" aria-pressed="${String(order > 0)}" aria-label="${label}" ${uiActionAttrs(() => select(cell))}><b data-key="${value}">${value}</b>${
      order > 0 ? html`<small data-drawn="${order}"></small>` : isPrepared && html`<small data-drawn="★"></small>`
    }</button>`;
  });

/**
 * The board is four tiles wide, so one row up or down is four places.
 */
const STEPS: Readonly<Record<string, number>> = { ArrowLeft: -1, ArrowRight: 1, ArrowUp: -4, ArrowDown: 4 };

/** Moves the focus to the next tile in that direction, skipping empty cells and continuing at the opposite edge. */
export function fusionMoveFocus(event: KeyboardEvent): boolean {
  const step = STEPS[event.key];
  const tiles = [...document.querySelectorAll<HTMLButtonElement>(".fusion-board .fusion-tile")];
  const from = tiles.indexOf((event.target as Element).closest(".fusion-tile") as HTMLButtonElement);
  // Other keys and events from outside the tiles return false, so the caller leaves their default
  // action alone.
  if (!step || from < 0) return false;
  for (let distance = 1; distance <= 16; distance++) {
    // The lowest sum before adding 64 is 0 − 4 × 16 = −64, so the remainder is never negative. Up
    // from tile 2 gives (2 − 4 + 64) % 16 = 14, in the same column.
    const tile = tiles[(from + step * distance + 64) % 16]!;
    if (tile.disabled) continue;
    tile.focus();
    break;
  }
  return true;
}
