// Dialogs of the browser: above everything else, the focus kept inside and given back at the end.
import { addToPage, pruneUiActions, uiActionAttrs } from "./actions.ts";
import { renderUiStatus } from "./icons.ts";
import { html, type Markup } from "./markup.ts";
import { runtimeUi } from "./runtime-texts.ts";

export interface Modal {
  readonly element: HTMLDialogElement;
  close(): void;
}

/** Shows a `<dialog>`. Escape closes it too; `onClose` runs once, when it is gone. */
export function openModal(dialog: Markup, onClose?: () => void): Modal {
  const focused = document.activeElement;
  const element = addToPage(dialog) as HTMLDialogElement;

  // Ahead of the screen below, which has keys of its own.
  const onKey = (event: KeyboardEvent) => {
    if (event.isComposing || (event.key !== "Escape" && event.key !== "Tab")) return;
    event.preventDefault();
    event.stopImmediatePropagation();
    if (event.key === "Escape") return close();
    const stops = [...element.querySelectorAll<HTMLElement>("button, input, textarea")];
    const next = stops.indexOf(document.activeElement as HTMLElement) + (event.shiftKey ? -1 : 1);
    stops.at(next % stops.length)?.focus();
  };

  function close(): void {
    if (!element.isConnected) return;
    window.removeEventListener("keydown", onKey, true);
    element.close();
    element.remove();
    pruneUiActions();
    if (focused instanceof HTMLElement && focused.isConnected) focused.focus({ preventScroll: true });
    onClose?.();
  }

  window.addEventListener("keydown", onKey, true);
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
