// Translation helpers of the account screens. For displayed texts only: identifiers, names and codes must not be passed.

import { getUiLanguage, type UiValues, withUiLanguage } from "../../core/language/localisation.ts";
import { addUiRows, runtimeUi } from "../../core/language/runtime-texts.ts";
import { renderUiIcon, type UiIconName } from "../../core/look/icons.ts";
import { html, type Markup } from "../../core/screen/markup.ts";
import { getCosmeticUiLabel } from "../../texts/cosmetic-labels.ts";
import { accountUiRows } from "./account-ui-rows.ts";

addUiRows("account", accountUiRows);

/** Replaces the slot of a text by an icon: accountUiLabel("{v8} Enregistrer", "save"). */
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

/** Draws a whole screen in one language, even if the setting changes while it is drawn. */
export const accountRenderScope = <T>(render: () => T): T => withUiLanguage(getUiLanguage(), render);
