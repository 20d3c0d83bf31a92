// The last line of every home screen: account, theme, language and version.

import { APP_VERSION } from "../../core/device.ts";
import { LANG_LABELS, LANGS } from "../../core/language/localisation.ts";
import { runtimeUi } from "../../core/language/runtime-texts.ts";
import { page } from "../../core/page.ts";
import type { SavedData } from "../../core/record/saved-data-types.ts";
import { uiActionAttrs } from "../../core/screen/actions.ts";
import { html, type Markup } from "../../core/screen/markup.ts";
import { selectField } from "../../core/screen/select-field.ts";
import { themeSwitchLabel, toggleTheme } from "../shell/theme-switch.ts";
import { hubButton, opens } from "./hub-kit.ts";

export function hubCommonFooter({ settings }: SavedData): Markup {
  const lang = settings.lang || "fr";
  return html`<footer class="hub-footer">
${hubButton(runtimeUi("Récupérer un compte"), opens("menuRecupererCompte"), "text-btn")}
<button type="button" class="text-btn" data-theme-switch ${uiActionAttrs(() => toggleTheme())}>${themeSwitchLabel()}</button>
${page.changerLangue && selectField({ id: "hubLanguage", label: runtimeUi("Langue"), options: LANGS.map((id) => [id, LANG_LABELS[id]]), value: lang, isInline: true })}
<small>v${APP_VERSION}</small>
</footer>`;
}

/** Must be called after the footer was added to the page. */
export function connectHubFooter(): void {
  const select = document.querySelector<HTMLSelectElement>("#hubLanguage");
  select?.addEventListener("change", () => {
    page.changerLangue?.(select.value);
    // Each arrow key changes the language and redraws the screen, so the selector needs the focus again for the next key.
    document.querySelector<HTMLElement>("#hubLanguage")?.focus();
  });
}
