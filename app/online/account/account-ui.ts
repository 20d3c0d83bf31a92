// How the account screens speak. Only what is shown is translated; identifiers, names and codes never pass through here.
import { getUiLanguage, withUiLanguage } from "../../core/localisation.ts";
import { page } from "../../core/page.ts";
import { appErrorUi } from "../../core/runtime-texts.ts";
import { accountMessage, accountText } from "../../texts/account-texts.ts";

export const accountUiText = accountText;

/** The account texts know the message, or else the table of the errors does. */
export function accountUiMessage(message: unknown): string {
  const known = accountMessage(message);
  return known === message ? appErrorUi(message) : String(known);
}

interface Cosmetic {
  id: string;
  label?: string;
  name?: string;
}

export const accountCosmeticLabel = (item: Cosmetic): string =>
  page.getCosmeticUiLabel?.(item) || item.label || item.name || "";

/** Draws a screen in one language, even when the setting changes meanwhile. */
export const accountRenderScope = <T>(render: () => T): T => withUiLanguage(getUiLanguage(), render);
