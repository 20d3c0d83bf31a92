// The server refuses a whole request because of one forbidden text. These checks tell the player before it is sent.
import { runtimeUi } from "../../core/language/runtime-texts.ts";
import { contactRefusal, refusalForOthers, validatePlayerName } from "../../rules/player-names.ts";

type Field = HTMLInputElement | HTMLTextAreaElement;

/** An empty field is accepted. `isNew`: the text differs from the one that the field was drawn with. */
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

/** Only contact details are refused: the names of some schools contain rude words. */
export const isSchoolAccepted = accepts((school, isNew) => (isNew ? contactRefusal(school) : ""));

/** For the description of a guild. */
export const isTextAccepted = accepts(refusalForOthers);
