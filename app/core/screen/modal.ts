// Dialogs of the browser: above everything else, the focus kept inside and given back at the end.

import { runtimeUi } from "../language/runtime-texts.ts";
import { renderUiStatus } from "../look/icons.ts";
import { addToPage, pruneUiActions, uiActionAttrs } from "./actions.ts";
import { html, type Markup } from "./markup.ts";

export interface Modal {
  readonly element: HTMLDialogElement;
  close(): void;
}

/** Tab goes round inside, Escape closes. The keys are heard ahead of the screen below, which has some of its own. */
export function keepFocusInside(element: HTMLElement, close: () => void): () => void {
  const onKey = (event: KeyboardEvent) => {
    // Key code 229: a word is still being put together.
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

/** Shows a `<dialog>`. Escape closes it too; `onClose` runs once, when it is gone. */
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
    // A screen drawn behind the dialog could not take the focus: it goes to the answer, else to the heading.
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

/** A message that waits to be read. `copyable` stands in a field of its own, selected and ready to copy. */
export function showMessage(text: string, copyable?: string): void {
  const modal: Modal = openModal(html`<dialog class="dialog message" aria-labelledby="messageText">
  <p id="messageText" class="message-text">${renderUiStatus(text)}</p>
  ${copyable !== undefined && html`<textarea class="form-input" readonly rows="9" aria-labelledby="messageText">${copyable}</textarea>`}
  <button type="button" class="validate-btn" ${uiActionAttrs(() => modal.close())}>${runtimeUi("Fermer")}</button>
</dialog>`);
  const field = modal.element.querySelector("textarea");
  field?.focus();
  field?.select();
}
