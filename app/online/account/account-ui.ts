// How the account screens speak. Only what is shown is translated; identifiers, names and codes never pass through here.

import { getUiLanguage, type UiValues, withUiLanguage } from "../../core/language/localisation.ts";
import { addUiRows, runtimeUi } from "../../core/language/runtime-texts.ts";
import { renderUiIcon, type UiIconName } from "../../core/look/icons.ts";
import { html, type Markup } from "../../core/screen/markup.ts";
import { getCosmeticUiLabel } from "../../texts/cosmetic-labels.ts";
import { accountUiRows } from "./account-ui-rows.ts";

addUiRows("account", accountUiRows);

/** A text in which an icon stands for the slot: accountUiLabel("{v8} Enregistrer", "save"). */
export const accountUiLabel = (source: string, icon: UiIconName, values: UiValues = {}): Markup =>
  html`${runtimeUi(source, values)
    .split(/\{v\d+\}/)
    .map((part, i) => [i > 0 && renderUiIcon(icon), part])}`;

interface Cosmetic {
  id: string;
  label?: string;
  name?: string;
}

export const accountCosmeticLabel = (item: Cosmetic): string => getCosmeticUiLabel(item);

/** Draws a screen in one language, even when the setting changes meanwhile. */
export const accountRenderScope = <T>(render: () => T): T => withUiLanguage(getUiLanguage(), render);
