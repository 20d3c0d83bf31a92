// The field for the quantity of things that a player gives to the school.
import { isCount } from "../../core/record/record-shapes.ts";
import { html, type Markup } from "../../core/screen/markup.ts";
import { optionsOf } from "../../core/screen/select-field.ts";

const MOST = 10;

export const mostToGive = (own: number, needed: number): number => Math.min(MOST, own, needed);

interface QuantityList {
  id: string;
  label: string;
  most: number;
  isOff: boolean;
}

export const quantityList = ({ id, label, most, isOff }: QuantityList): Markup =>
  html`<select class="form-input num" id="${id}" data-key="${most}" aria-label="${label}" ${isOff && "disabled"}>${optionsOf(
    Array.from({ length: Math.max(most, 1) }, (_, i) => [i + 1, String(i + 1)]),
  )}</select>`;

/** Returns 0 for an invalid quantity. */
export function chosenQuantity(id: string, most: number): number {
  const quantity = Number(document.querySelector<HTMLSelectElement>(`#${id}`)?.value);
  return isCount(quantity, most) ? quantity : 0;
}
