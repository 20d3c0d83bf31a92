// A list to choose from, with its label.
import { type Fragment, html, type Markup, NOTHING } from "./markup.ts";

export type Choice<Value = string> = readonly [value: Value, label: string];

interface SelectList<Value> {
  id?: string;
  label: Fragment;
  /** With what is chosen in `value`, or finished. */
  options: readonly Choice<Value>[] | Markup;
  value?: Value | undefined;
  /** Of the list itself, such as "disabled". */
  attributes?: Fragment;
}

interface SelectField<Value> extends SelectList<Value> {
  id: string;
  /** Stands right below the list. */
  after?: Markup;
  /** Said under the field. */
  hint?: Fragment;
  /** Small, beside its label. */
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

/** A list beside what it is for: its label is only heard. */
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
