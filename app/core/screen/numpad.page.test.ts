/*
 * Builds a page with two read-only answer fields and a keypad, then taps keys or sends key events
 * and compares the fields' values. Taps reach the keypad through the click listener that
 * `page-listeners.ts` adds to the document, and key events through its keydown listeners, so that
 * import is needed although nothing is taken from it. The keypad remembers its field in a module
 * variable, which `mount` sets again by building a new keypad.
 */
import { expect, test, vi } from "vitest";
import { page } from "../page.ts";
import { redraw } from "./actions.ts";
import { html } from "./markup.ts";
import { buildNumpad, numpadSwitchTarget } from "./numpad.ts";
import "./page-listeners.ts";

// `buildNumpad` returns nothing and the key handler stops at once unless this is true. Vitest
// moves the call above the imports, so the keypad already sees the replaced value.
vi.mock("/app/core/device.ts", () => ({ IS_MOBILE_APP: true }));

const validate = vi.fn();
function mount(value: string, language = "fr", type = "text"): HTMLInputElement {
  page.savedLanguage = () => language;
  redraw(
    document.body,
    html`<input id="x" class="eq2-input" readonly type="${type}"><input id="y" class="eq2-input" readonly>`,
  );
  document.body.insertAdjacentHTML("beforeend", "<div></div>");
  redraw(document.body.lastElementChild!, buildNumpad("x", validate));
  const field = document.getElementById("x") as HTMLInputElement;
  field.value = value;
  return field;
}
const keys = () => [...document.querySelectorAll<HTMLElement>(".numpad-btn")];
const tap = (face: string) =>
  keys()
    .find((key) => key.textContent!.trim() === face)!
    .click();

// The limit of 8 counts everything except a leading minus: "1234,567" is full because of its
// comma, while "-1234567" still takes the 8 and refuses the 9.
test.each([
  ["12", ["+/−"], "-12"],
  ["-12", ["+/−"], "12"],
  ["3", [",", "5", ",", "6"], "3,56"],
  ["3", ["/", "/", "4"], "3/4"],
  ["1234,567", ["8"], "1234,567"],
  ["-1234567", ["8", "9"], "-12345678"],
])("%s and the keys %j give %s", (value, typed, result) => {
  const field = mount(value);
  for (const face of typed) tap(face);
  expect(field.value).toBe(result);
});

// An input of type number would turn a lone "-" into an empty value. The first tap changes the
// read-only field to type text, so the sign stays until the 1 follows.
test("a number field keeps a sign without digits, and English uses a decimal point", () => {
  const field = mount("", "en", "number");
  tap("+/−");
  expect(field.value).toBe("-");
  tap("1");
  tap(".");
  expect(field.value).toBe("-1.");
});

test("a connected keyboard types into the focused field only and keeps its shortcuts", () => {
  const field = mount("12");
  // The result is false if a handler prevented the browser's default action, which the keypad does
  // only for keys it has used.
  const press = (key: string, held = {}) =>
    document.activeElement!.dispatchEvent(
      new KeyboardEvent("keydown", { key, bubbles: true, cancelable: true, ...held }),
    );
  // No field has the focus yet, so this 3 must be lost.
  press("3");
  field.focus();
  press("4", { ctrlKey: true });
  expect(press("Enter")).toBe(true);
  expect(field.value).toBe("12");
  expect(press("5")).toBe(false);
  expect(field.value).toBe("125");
  press("Backspace");
  expect(field.value).toBe("12");
  press("Delete");
  expect(field.value).toBe("");
  field.disabled = true;
  tap("7");
  expect(field.value).toBe("");
});

test("in a question with two unknowns, the keypad types into the current field", () => {
  const field = mount("1");
  numpadSwitchTarget("y");
  tap("7");
  expect([field.value, (document.getElementById("y") as HTMLInputElement).value]).toEqual(["1", "7"]);
  expect(document.querySelector(".eq2-input-active")!.id).toBe("y");
  // The mock is shared by the tests of this file and not reset here, so a press of this button in
  // an earlier test would spoil the count.
  document.querySelector<HTMLElement>(".numpad-ok")!.click();
  expect(validate).toHaveBeenCalledOnce();
});
