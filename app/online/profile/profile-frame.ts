// The parts around the fields that all three profiles share.

import { type TextKey, t } from "../../core/language/legacy-text.ts";
import { renderUiLabel } from "../../core/look/icons.ts";
import { page } from "../../core/page.ts";
import { isStandIn, viewData } from "../../core/record/storage.ts";
import { uiActionAttrs } from "../../core/screen/actions.ts";
import { html, type Markup } from "../../core/screen/markup.ts";

export const fold = (key: TextKey, content: Markup): Markup =>
  html`<details class="fold"><summary>${renderUiLabel(t(key))}</summary>${content}</details>`;

/** A submit button, so that pressing Enter in a field saves too. The form's default action would reload the page. */
export function saveButton(label: Markup, save: () => unknown): Markup {
  const { playerId } = viewData().profile;
  const submit = (event: MouseEvent) => {
    event.preventDefault();
    const data = viewData();
    // In another window of the browser, the device may have changed to another player, who must not get the typed values.
    return data.profile.playerId === playerId || isStandIn(data) ? save() : page.menuProfil?.();
  };
  return html`<div class="settings-save"><button class="validate-btn" ${uiActionAttrs(submit)}>${label}</button></div>`;
}

/** Call it after the form was drawn. After the first change, the save button stays visible while the page scrolls. */
export function followForm(): void {
  const form = document.querySelector(".settings-form")!;
  form.addEventListener("input", () => form.classList.add("is-changed"), { once: true });
}
