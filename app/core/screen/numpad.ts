// The keypad for phones and tablets. Answer fields are read-only there, so that the system's keyboard does not cover the
// question.

import { IS_MOBILE_APP } from "../device.ts";
import { getUiLanguage } from "../language/localisation.ts";
import { runtimeUi } from "../language/runtime-texts.ts";

import { renderUiIcon } from "../look/icons.ts";
import { uiActionAttrs } from "./actions.ts";
import { type Fragment, html, type Markup, NOTHING } from "./markup.ts";

const MOST_DIGITS = 8;

let _numpadTarget = "";

/** The keypad for one field, or nothing on devices where answers are typed with a keyboard. */
export function buildNumpad(fieldId: string, validate: () => unknown): Markup {
  if (!IS_MOBILE_APP) return NOTHING;
  _numpadTarget = fieldId;
  const key = (face: Fragment, press: () => unknown, className = "", label = "") =>
    html`<button type="button" class="numpad-btn ${className}" ${uiActionAttrs(press)} ${label && html`aria-label="${label}"`}>${face}</button>`;
  const type = (typed: string, face: string, label = "", className = "numpad-special") =>
    key(face, () => numpadType(typed), className, label);
  const digits = (...row: string[]) => row.map((digit) => type(digit, digit, "", ""));
  const check = html`${renderUiIcon("check", { size: 28 })}<span class="numpad-ok-label">${runtimeUi("Valider")}</span>`;
  return html`<div id="numpadWidget" class="numpad numpad-4col" data-numpad-target="${fieldId}">
${digits("1", "2", "3")}${key(renderUiIcon("backspace"), numpadDel, "numpad-del", runtimeUi("Effacer un chiffre"))}
${digits("4", "5", "6")}${type("-", "+/−", runtimeUi("Signe moins ou plus"))}
${digits("7", "8", "9")}${key(check, validate, "numpad-ok numpad-ok-tall", runtimeUi("Valider la réponse"))}
${type(",", numpadDecimalSeparator(), runtimeUi("Virgule décimale"))}${digits("0")}${type("/", "/", runtimeUi("Barre de fraction"))}
</div>`;
}

export const numpadDecimalSeparator = (): "." | "," => (["en", "zh"].includes(getUiLanguage()) ? "." : ",");

/** The field that the keypad types into, unless it was removed or disabled. */
function numpadEditingInput(): HTMLInputElement | null {
  const field = document.getElementById(_numpadTarget);
  if (!(field instanceof HTMLInputElement) || field.disabled) return null;
  // A number field would delete a "-" without digits.
  if (field.readOnly && field.type === "number") field.type = "text";
  return field;
}

function numpadType(key: string): void {
  const field = numpadEditingInput();
  if (!field) return;
  const { value } = field;
  if (key === "-") field.value = value.startsWith("-") ? value.slice(1) : `-${value}`;
  else if (key === "," || key === ".") field.value += /[,.]/.test(value) ? "" : numpadDecimalSeparator();
  else if (key === "/") field.value += value.includes("/") ? "" : "/";
  else if (value.replace(/^-/, "").length < MOST_DIGITS) field.value += key;
}

function numpadDel(): void {
  const field = numpadEditingInput();
  if (field) field.value = field.value.slice(0, -1);
}

/** Connects the keypad to another field of the same question. */
export function numpadSwitchTarget(fieldId: string): void {
  _numpadTarget = fieldId;
  document.getElementById("numpadWidget")?.setAttribute("data-numpad-target", fieldId);
  for (const field of document.querySelectorAll(".eq2-input")) {
    field.classList.toggle("eq2-input-active", field.id === fieldId);
  }
}

/** Lets a keyboard connected to a tablet type into the focused read-only field. */
export function handleNumpadHardwareKey(event: KeyboardEvent): void {
  if (!IS_MOBILE_APP || event.defaultPrevented || event.isComposing) return;
  if (event.ctrlKey || event.metaKey || event.altKey) return;
  const field = numpadEditingInput();
  if (!field?.readOnly || field !== document.activeElement) return;
  if (document.getElementById("numpadWidget")?.dataset["numpadTarget"] !== field.id) return;

  if (/^[\d,./-]$/.test(event.key)) numpadType(event.key);
  else if (event.key === "Backspace") numpadDel();
  else if (event.key === "Delete") field.value = "";
  else return;
  event.preventDefault();
}
