// Keeps the unsaved input of a form while the player visits another screen.
import { isAsDrawn } from "../profile/profile-fields.ts";

type Field = HTMLInputElement | HTMLSelectElement | HTMLTextAreaElement;

const fields = () => document.querySelectorAll<Field>("main :is(input, select, textarea)[id]");
const folds = () => document.querySelectorAll<HTMLDetailsElement>("main details");

/** Returns a function that restores the input. Call it when the form has been drawn again. */
export function rememberForm(): () => void {
  const changed = [...fields()].filter((field) => !isAsDrawn(field));
  const input = new Map(changed.map((field) => [field.id, { value: field.value, checked: isTicked(field) }]));
  const open = [...folds()].map((fold) => fold.open);
  return () => {
    for (const field of fields()) {
      const before = input.get(field.id);
      if (!before) continue;
      field.value = before.value;
      if (field instanceof HTMLInputElement) field.checked = before.checked;
    }
    for (const [i, fold] of folds().entries()) fold.open = open[i] ?? fold.open;
  };
}

const isTicked = (field: Field) => field instanceof HTMLInputElement && field.checked;
