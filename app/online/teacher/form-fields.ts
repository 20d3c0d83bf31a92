// The fields of the teacher's forms.
import { html, type Markup } from "../../core/screen/markup.ts";

export const fieldValue = (id: string): string =>
  document.querySelector<HTMLInputElement | HTMLSelectElement>(`#${id}`)?.value ?? "";

/** Whatever cannot be read, and 0, stands for the usual number. */
export const fieldNumber = (id: string, usual: number): number => Number.parseInt(fieldValue(id), 10) || usual;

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

export type Choice = readonly [value: string, label: string];

export const optionsOf = (choices: readonly Choice[], chosen?: string): Markup =>
  html`${choices.map(([value, label]) => html`<option value="${value}" ${value === chosen && "selected"}>${label}</option>`)}`;

export const selectField = (
  id: string,
  label: string,
  choices: readonly Choice[],
  { chosen, help }: { chosen?: string; help?: string } = {},
): Markup => field(id, label, html`<select class="form-input" id="${id}">${optionsOf(choices, chosen)}</select>`, help);
