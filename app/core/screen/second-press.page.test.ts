/*
 * Checks that the second half of a double click does nothing when the first half has opened a
 * screen or dialog, and counts as usual when the view stays the same. `press` sends clicks with a
 * chosen time to the last button of the page, and `pressed` records the actions that ran.
 */
import { beforeEach, expect, test, vi } from "vitest";
import { uiActionAttrs } from "./actions.ts";
import { html } from "./markup.ts";
import { openModal } from "./modal.ts";
import "./page-listeners.ts";
import { render } from "./screen.ts";

const pressed: string[] = [];
const button = (name: string, then?: () => unknown) =>
  html`<button ${uiActionAttrs(() => {
    pressed.push(name);
    then?.();
  })}>${name}</button>`;

let now = 0;
/** Presses the newest button, which is under the finger. */
function press(kind: PointerEventInit, after: number): PointerEvent {
  now += after;
  const click = new PointerEvent("click", { bubbles: true, cancelable: true, clientX: 9, clientY: 9, ...kind });
  // The browser sets `timeStamp` itself and offers no setter, so an own property hides it.
  Object.defineProperty(click, "timeStamp", { value: now });
  [...document.querySelectorAll("button")].at(-1)!.dispatchEvent(click);
  return click;
}

const MOUSE = [{ detail: 1 }, { detail: 2 }];
const FINGER = [
  { detail: 1, pointerType: "touch" },
  { detail: 1, pointerType: "touch" },
];

beforeEach(() => {
  document.body.innerHTML = '<main id="app"></main>';
  pressed.length = 0;
});

test.each([
  ["mouse", "screen", MOUSE, () => render(button("new"))],
  ["finger", "screen", FINGER, () => render(button("new"))],
  ["finger", "dialog", FINGER, () => openModal(html`<dialog>${button("new")}</dialog>`)],
])("a double click with the %s opens a %s and presses nothing on it", (_, __, [first, second], open) => {
  render(button("old", open));
  press(first!, 5000);
  const stray = press(second!, 200);
  expect(stray.defaultPrevented, "it would send a form").toBe(true);
  expect(pressed).toEqual(["old"]);
  // The ignored click has not become the new first one: this press comes 200 + 400 = 600 ms after
  // the first, beyond the limit of 350 ms.
  press(first!, 400);
  expect(pressed).toEqual(["old", "new"]);
});

test.each([
  ["mouse", MOUSE],
  ["finger", FINGER],
])("two quick presses with the %s on one key type two digits", (_, [first, second]) => {
  const type = vi.fn();
  render(button("5", type));
  press(first!, 5000);
  press(second!, 100);
  expect(type).toHaveBeenCalledTimes(2);
});
