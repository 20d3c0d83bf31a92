// The server refuses some names and texts, and with them everything that is sent with them. Whoever types one reads it in
// the field.
import { runtimeUi } from "../../core/language/runtime-texts.ts";
import { contactRefusal, refusalForOthers, validatePlayerName } from "../../rules/player-names.ts";

type Field = HTMLInputElement | HTMLTextAreaElement;

/** An empty field passes. `isNew`: somebody has typed it here. */
const accepts =
  (refusalOf: (text: string, isNew: boolean) => string) =>
  (field: Field | null): boolean => {
    const text = field?.value.trim();
    if (!field || !text) return true;
    const refusal = refusalOf(text, field.value !== field.defaultValue);
    field.setCustomValidity(refusal && runtimeUi(refusal));
    if (!refusal) return true;
    field.addEventListener("input", () => field.setCustomValidity(""), { once: true });
    return field.reportValidity();
  };

export const isNameAccepted = accepts((name, isNew) => {
  const check = validatePlayerName(name);
  if (!check.ok) return check.error;
  return isNew ? contactRefusal(name) : "";
});

/** Some schools bear a name that reads like an insult. */
export const isSchoolAccepted = accepts((school, isNew) => (isNew ? contactRefusal(school) : ""));

/** What a guild says of itself. */
export const isTextAccepted = accepts(refusalForOthers);
