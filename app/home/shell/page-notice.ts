// A message above all screens, shown until it is closed. During a game it is hidden.

import { runtimeUi } from "../../core/language/runtime-texts.ts";
import { renderUiIcon, type UiIconName } from "../../core/look/icons.ts";
import { addToPage, pruneUiActions, uiActionAttrs } from "../../core/screen/actions.ts";
import { type Fragment, html, type Markup } from "../../core/screen/markup.ts";

interface PageNotice {
  /** There is at most one notice with the same id. */
  id: string;
  icon: UiIconName;
  text: Markup;
  actions?: Fragment;
  onClose?: () => void;
}

export function showPageNotice({ id, icon, text, actions, onClose }: PageNotice): void {
  if (document.getElementById(id)) return;
  const close = () => {
    closePageNotice(id);
    onClose?.();
  };
  const notice = addToPage(
    html`<div class="notice page-notice" id="${id}" role="status">${renderUiIcon(icon)}<p>${text}</p>${actions}<button type="button" class="icon-btn" aria-label="${runtimeUi("Fermer")}" ${uiActionAttrs(close)}>${renderUiIcon("close")}</button></div>`,
  );
  // First in the page, also in the order of the Tab key.
  document.body.prepend(notice);
}

export function closePageNotice(id: string): void {
  document.getElementById(id)?.remove();
  pruneUiActions();
}
