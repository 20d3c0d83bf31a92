// Number keys as shortcuts of a menu. A screen has at most one key handler, which the next screen removes.
import { live } from "../game-state.ts";

/** On a French keyboard the digits of the upper row need the shift key, so the position of the key is used. */
export const digitOf = ({ key, code }: KeyboardEvent): string | undefined =>
  /^\d$/.test(key) ? key : /^Digit(\d)$/.exec(code)?.[1];

/** Key 1 runs the first action, and so on up to 9. */
export function setupMenuKeys(actions: readonly (() => unknown)[]): void {
  removeKeyHandler();
  live.keyHandler = (event) => {
    if (event.ctrlKey || event.altKey || event.metaKey || isTyping(event.target)) return;
    const action = actions[Number(digitOf(event)) - 1];
    // The menu behind a dialog must not react.
    if (!action || document.querySelector('dialog[open], [role="dialog"]')) return;
    event.preventDefault();
    action();
  };
  document.addEventListener("keydown", live.keyHandler);
}

export function removeKeyHandler(): void {
  if (live.keyHandler) document.removeEventListener("keydown", live.keyHandler);
  live.keyHandler = null;
}

const isTyping = (target: EventTarget | null): boolean =>
  target instanceof HTMLElement && (target.isContentEditable || target.matches("input, select, textarea"));
