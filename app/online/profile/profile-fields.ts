// The fields of the profile forms.
import { runtimeUi } from "../../core/language/runtime-texts.ts";
import { type Fragment, html, type Markup, NOTHING } from "../../core/screen/markup.ts";

interface Field {
  id: string;
  label: Fragment;
  value: string;
  /** Shown below the field. */
  hint?: Fragment;
}

interface TextField extends Field {
  /** The saved value of an emptied field. The field shows it as a placeholder, in the player's language. */
  standard?: string;
  maxLength?: number;
  placeholder?: string;
  required?: boolean;
  /** Shown below the field. */
  after?: Markup;
}

const described = (id: string, hint?: Fragment) => hint && html`aria-describedby="${id}Hint"`;
const hintOf = (id: string, hint?: Fragment): Markup => (hint ? html`<small id="${id}Hint">${hint}</small>` : NOTHING);

export function textField({ id, label, value, standard, hint, maxLength, required, ...field }: TextField): Markup {
  const placeholder = field.placeholder ?? runtimeUi(standard);
  return html`<div class="field"><label for="${id}">${label}</label><input class="form-input" id="${id}" value="${value === standard ? "" : value}" ${maxLength && html`maxlength="${maxLength}"`} placeholder="${placeholder}" autocomplete="off" ${required && "required"} ${described(id, hint)}>${field.after}${hintOf(id, hint)}</div>`;
}

type Input = HTMLInputElement | HTMLSelectElement;

const fieldOf = (id: string) => document.querySelector<Input>(`#${id}`);

/** The text in a field, which may be empty; undefined when the field is not on the screen. */
export const typed = (id: string): string | undefined => fieldOf(id)?.value;

/** Whether the player has left the field as it was drawn. */
export const isAsDrawn = (field: Input | HTMLTextAreaElement): boolean =>
  field instanceof HTMLSelectElement
    ? field.selectedOptions[0]?.defaultSelected === true
    : field.value === field.defaultValue &&
      !(field instanceof HTMLInputElement && field.checked !== field.defaultChecked);

/**
 * The value of a field that the player has changed since it was drawn, otherwise undefined. An unchanged field must not be
 * saved, because another device may have synchronised a newer value meanwhile.
 */
export function edited(id: string): string | undefined {
  const field = fieldOf(id);
  return field && !isAsDrawn(field) ? field.value : undefined;
}

/** Like `edited`, for a checkbox. */
export function editedTick(id: string): boolean | undefined {
  const box = document.querySelector<HTMLInputElement>(`#${id}`);
  return box && !isAsDrawn(box) ? box.checked : undefined;
}

export const ticked = (id: string): boolean | undefined => document.querySelector<HTMLInputElement>(`#${id}`)?.checked;
