import { renderUiIcon, type UiIconName } from "../../core/icons.ts";
import { html, type Markup } from "../../core/markup.ts";
import { accountUiText } from "./account-ui.ts";

/** An account text with an icon in its numbered slot: "{v8} Enregistrer". */
export function iconText(french: string, icon: UiIconName): Markup {
  const [before, after] = accountUiText(french).split(/\{v\d+\}/);
  return html`${before}${renderUiIcon(icon)}${after}`;
}
