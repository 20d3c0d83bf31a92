// The server refuses some names, and with them everything that is sent under them. Whoever types one reads it in the field.
import { runtimeUi } from "../../core/language/runtime-texts.ts";
import { validatePlayerName } from "../../rules/player-names.ts";

/** An empty field passes: a name is found for him then. */
export function isNameAccepted(field: HTMLInputElement | null): boolean {
  const name = field?.value.trim();
  if (!field || !name) return true;
  const check = validatePlayerName(name);
  field.setCustomValidity(check.ok ? "" : runtimeUi(check.error));
  if (check.ok) return true;
  field.addEventListener("input", () => field.setCustomValidity(""), { once: true });
  return field.reportValidity();
}
