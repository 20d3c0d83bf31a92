// The question whether to leave the game. The clocks continue meanwhile, so that it cannot be used as a pause for thinking.

import type { QuitQuestion } from "../activity.ts";
import { runtimeUi } from "../language/runtime-texts.ts";

import { renderUiIcon, renderUiStatus } from "../look/icons.ts";
import { addToPage, uiActionAttrs } from "./actions.ts";
import { html } from "./markup.ts";
import { keepFocusInside } from "./modal.ts";

interface OpenDialog {
  close: (leave: boolean) => void;
  answer: Promise<boolean>;
}

let _quitConfirmModalState: OpenDialog | null = null;

/** Resolves to true to leave, false to stay. A second call while the dialog is open gets the same answer. */
export function showQuitConfirmModal(question: QuitQuestion = {}): Promise<boolean> {
  if (_quitConfirmModalState) return _quitConfirmModalState.answer;
  const {
    title = runtimeUi("Quitter la partie en cours ?"),
    message = runtimeUi("Ta progression ne sera pas sauvegardée."),
    warning = runtimeUi(
      "⏱️ Le chronomètre continue d'avancer pendant cette pause — réponds vite ou prends ta décision !",
    ),
    confirmLabel = runtimeUi("Quitter"),
    cancelLabel = runtimeUi("Continuer la partie"),
  } = question;

  const focused = document.activeElement;
  let resolve: (leave: boolean) => void;
  const answer = new Promise<boolean>((settle) => {
    resolve = settle;
  });
  const overlay =
    addToPage(html`<div class="quit-modal-overlay" role="dialog" aria-modal="true" aria-labelledby="quitModalTitle" aria-describedby="quitModalMessage ${warning && "quitModalWarning"}" ${uiActionAttrs((event) => event.target === overlay && close(false))}>
    <div class="quit-modal animate-pop">
      <h2 id="quitModalTitle">${renderUiIcon("warning")} ${title}</h2>
      <p id="quitModalMessage">${message}</p>
      ${warning && html`<p class="quit-modal-warn" id="quitModalWarning">${renderUiStatus(warning)}</p>`}
      <div class="quit-modal-actions">
        <button type="button" class="quit-modal-cancel" autofocus ${uiActionAttrs(() => close(false))}>${cancelLabel}</button>
        <button type="button" class="quit-modal-confirm" ${uiActionAttrs(() => close(true))}>${confirmLabel}</button>
      </div>
    </div>
  </div>`);
  // A click on the text would take the focus out of the dialog, and the next Enter would answer the question behind it.
  overlay.addEventListener("mousedown", (event) => {
    if (!(event.target as Element).closest("button")) event.preventDefault();
  });
  const releaseFocus = keepFocusInside(overlay, () => close(false));

  const dialog: OpenDialog = { answer, close };
  function close(leave: boolean): void {
    if (_quitConfirmModalState !== dialog) return;
    _quitConfirmModalState = null;
    releaseFocus();
    // `pruneUiActions` must not run here: the next screen may be closing this dialog, and its buttons are not in the page yet.
    overlay.remove();
    if (focused instanceof HTMLElement && focused.isConnected) focused.focus({ preventScroll: true });
    resolve(leave);
  }

  setTimeout(() => _quitConfirmModalState === dialog && overlay.querySelector("button")!.focus(), 30);
  _quitConfirmModalState = dialog;
  return answer;
}

/** Closes the dialog with the answer to stay. */
export function closeQuitConfirmModal(): void {
  _quitConfirmModalState?.close(false);
}
