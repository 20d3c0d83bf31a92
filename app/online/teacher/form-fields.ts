// The fields of the teacher's forms.

import { html, type Markup } from "../../core/screen/markup.ts";
import { type Choice, selectField as labelledSelect } from "../../core/screen/select-field.ts";

/**
 * A field that is not on the screen reads as empty, so callers cannot tell it from one left blank.
 * The id goes into a selector as it is and must be valid there.
 */
export const fieldValue = (id: string): string =>
  document.querySelector<HTMLInputElement | HTMLSelectElement>(`#${id}`)?.value ?? "";

/** An invalid number, or 0, is replaced by `usual`. */
export const fieldNumber = (id: string, usual: number): number => Number.parseInt(fieldValue(id), 10) || usual;

/**
 * Ties the label to the control by `id`, so `control` must carry the same one. An empty `help`
 * leaves out the small print.
 */
const field = (id: string, label: string, control: Markup, help = ""): Markup =>
  html`<div class="field"><label for="${id}">${label}</label>${control}${help && html`<small>${help}</small>`}</div>`;

export const textField = (
  id: string,
  label: string,
  { longest, value = "", example = "", help }: { longest: number; value?: string; example?: string; help?: string },
): Markup =>
  field(
    id,
    label,
    html`<input class="form-input" id="${id}" maxlength="${longest}" autocomplete="off" spellcheck="false" value="${value}" placeholder="${example}">`,
    help,
  );

/**
 * `usual` is only the starting value. Give the same number to `fieldNumber`, so that an emptied
 * field falls back to it.
 */
export const numberField = (
  id: string,
  label: string,
  { usual, most, help }: { usual: number; most: number; help?: string },
): Markup =>
  field(
    id,
    label,
    html`<input class="form-input" type="number" inputmode="numeric" id="${id}" min="1" max="${most}" value="${usual}">`,
    help,
  );

/**
 * Passes `chosen` and `help` on under the names the shared select uses.
 */
export const selectField = (
  id: string,
  label: string,
  options: readonly Choice[],
  { chosen, help }: { chosen?: string; help?: string } = {},
): Markup => labelledSelect({ id, label, options, value: chosen, hint: help });
