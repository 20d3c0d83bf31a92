// A drop-down list with its label.
import { type Fragment, html, type Markup, NOTHING } from "./markup.ts";

export type Choice<Value = string> = readonly [value: Value, label: string];

interface SelectList<Value> {
  id?: string;
  label: Fragment;
  /** Pairs of value and label, of which `value` is selected, or finished markup. */
  options: readonly Choice<Value>[] | Markup;
  value?: Value | undefined;
  /** Attributes of the `<select>` element, such as "disabled". */
  attributes?: Fragment;
}

interface SelectField<Value> extends SelectList<Value> {
  id: string;
  /** Markup directly below the list. */
  after?: Markup;
  /** A hint below the field. */
  hint?: Fragment;
  /** A small field beside its label. */
  isInline?: boolean;
}

export const optionsOf = <Value extends string | number>(choices: readonly Choice<Value>[], chosen?: Value): Markup =>
  html`${choices.map(([value, label]) => html`<option value="${value}" ${value === chosen && "selected"}>${label}</option>`)}`;

export const selectField = <Value extends string | number>({
  id,
  label,
  options,
  value,
  attributes,
  after,
  hint,
  isInline,
}: SelectField<Value>): Markup =>
  html`<div class="field ${isInline && "is-inline"}"><label for="${id}">${label}</label><select class="form-input" id="${id}" ${hint && html`aria-describedby="${id}Hint"`} ${attributes}>${
    "markup" in options ? options : optionsOf(options, value)
  }</select>${after}${hint ? html`<small id="${id}Hint">${hint}</small>` : NOTHING}</div>`;

/** A drop-down list without a visible label, for use beside the text that it belongs to. */
export const selectList = <Value extends string | number>({
  id,
  label,
  options,
  value,
  attributes,
}: SelectList<Value>): Markup =>
  html`<select class="form-input" ${id && html`id="${id}"`} aria-label="${label}" ${attributes}>${
    "markup" in options ? options : optionsOf(options, value)
  }</select>`;
