// Dialogs, shown with the browser's `<dialog>`. They are above everything else, keep the focus inside, and give it back when
// they close.

import { runtimeUi } from "../language/runtime-texts.ts";
import { renderUiStatus } from "../look/icons.ts";
import { addToPage, pruneUiActions, uiActionAttrs } from "./actions.ts";
import { html, type Markup } from "./markup.ts";

export interface Modal {
  readonly element: HTMLDialogElement;
  close(): void;
}

/** Tab moves in a circle inside the dialog, and Escape closes it. The listener runs before those of the screen below. */
export function keepFocusInside(element: HTMLElement, close: () => void): () => void {
  const onKey = (event: KeyboardEvent) => {
    // Key code 229 means that the keyboard is still composing a character.
    if (event.isComposing || event.keyCode === 229 || (event.key !== "Escape" && event.key !== "Tab")) return;
    event.preventDefault();
    event.stopImmediatePropagation();
    if (event.key === "Escape") return close();
    const stops = [
      ...element.querySelectorAll<HTMLElement>(":is(a[href], button, input, select, textarea):not(:disabled)"),
    ];
    const now = stops.indexOf(document.activeElement as HTMLElement);
    stops.at(event.shiftKey ? Math.max(now, 0) - 1 : (now + 1) % stops.length)?.focus();
  };
  window.addEventListener("keydown", onKey, true);
  return () => window.removeEventListener("keydown", onKey, true);
}

/** Shows a `<dialog>`. Escape closes it as well. `onClose` runs once, after the dialog has been removed. */
export function openModal(dialog: Markup, onClose?: () => void): Modal {
  const focused = document.activeElement;
  const element = addToPage(dialog) as HTMLDialogElement;

  const releaseFocus = keepFocusInside(element, close);

  function close(): void {
    if (!element.isConnected) return;
    releaseFocus();
    element.close();
    element.remove();
    pruneUiActions();
    // A screen drawn behind the dialog could not take the focus, so its answer field or heading gets it now.
    const back = focused?.isConnected ? focused : document.querySelector("#answerInput, #app h1");
    if (back instanceof HTMLElement) back.focus({ preventScroll: true });
    onClose?.();
  }

  element.addEventListener("cancel", (event) => {
    event.preventDefault();
    close();
  });
  element.showModal();
  return { element, close };
}

/**
 * A message that stays until it is closed. A symbol at the start of a paragraph becomes an icon. `copyable` is shown in a field
 * of its own, already selected.
 */
export function showMessage(text: string, copyable?: string): void {
  const modal: Modal = openModal(html`<dialog class="dialog message" aria-labelledby="messageText">
  <p id="messageText" class="message-text">${text.split(/(\n\n)/).map(renderUiStatus)}</p>
  ${copyable !== undefined && html`<textarea class="form-input" readonly rows="9" aria-labelledby="messageText">${copyable}</textarea>`}
  <button type="button" class="validate-btn" ${uiActionAttrs(() => modal.close())}>${runtimeUi("Fermer")}</button>
</dialog>`);
  const field = modal.element.querySelector("textarea");
  field?.focus();
  field?.select();
}
