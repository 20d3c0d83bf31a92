// A list to choose from, with its label.
import { type Fragment, html, type Markup, NOTHING } from "./markup.ts";

export type Choice<Value = string> = readonly [value: Value, label: string];

export interface SelectField<Value> {
  id: string;
  label: Fragment;
  /** With what is chosen in `value`, or finished. */
  options: readonly Choice<Value>[] | Markup;
  value?: Value | undefined;
  /** Said under the field. */
  hint?: Fragment;
}

export const optionsOf = <Value extends string | number>(choices: readonly Choice<Value>[], chosen?: Value): Markup =>
  html`${choices.map(([value, label]) => html`<option value="${value}" ${value === chosen && "selected"}>${label}</option>`)}`;

export const selectField = <Value extends string | number>({
  id,
  label,
  options,
  value,
  hint,
}: SelectField<Value>): Markup =>
  html`<div class="field"><label for="${id}">${label}</label><select class="form-input" id="${id}" ${hint && html`aria-describedby="${id}Hint"`}>${
    "markup" in options ? options : optionsOf(options, value)
  }</select>${hint ? html`<small id="${id}Hint">${hint}</small>` : NOTHING}</div>`;
