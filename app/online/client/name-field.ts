// The server refuses some names and texts, and with them everything that is sent with them. Whoever types one reads it in
// the field.
import { runtimeUi } from "../../core/language/runtime-texts.ts";
import { contactRefusal, refusalForOthers, validatePlayerName } from "../../rules/player-names.ts";

type Field = HTMLInputElement | HTMLTextAreaElement;

/** An empty field passes. */
const accepts =
  (refusalOf: (text: string) => string) =>
  (field: Field | null): boolean => {
    const text = field?.value.trim();
    if (!field || !text) return true;
    const refusal = refusalOf(text) || (field.value === field.defaultValue ? "" : contactRefusal(text));
    field.setCustomValidity(refusal && runtimeUi(refusal));
    if (!refusal) return true;
    field.addEventListener("input", () => field.setCustomValidity(""), { once: true });
    return field.reportValidity();
  };

export const isNameAccepted = accepts((name) => {
  const check = validatePlayerName(name);
  return check.ok ? "" : check.error;
});

/** Some schools bear a name that reads like an insult. */
export const isSchoolAccepted = accepts(contactRefusal);

/** What a guild says of itself. */
export const isTextAccepted = accepts(refusalForOthers);
