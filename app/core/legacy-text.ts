// Texts asked for by key. They follow the stored language, never the scope of a rendering.
import { getLang, isUiLanguage, type UiLanguage, type UiValues } from "./localisation.ts";

export type LegacyKeyTable = Record<string, string>;

export const I18N: Readonly<Record<UiLanguage, LegacyKeyTable>> = {
  fr: { back_button: "← Retour" },
  en: { back_button: "← Back" },
  es: { back_button: "← Volver" },
  zh: { back_button: "← 返回" },
};

/** Adds the tables of each language; their wording wins over what is there. */
export function mergeKeyedTexts(tables: Partial<Record<UiLanguage, Readonly<LegacyKeyTable>>>): void {
  for (const [language, table] of Object.entries(tables)) Object.assign(I18N[language as UiLanguage], table);
}

const textIn = (language: string, key: string): string | undefined =>
  isUiLanguage(language) && Object.hasOwn(I18N[language], key) ? I18N[language][key] : undefined;

/** The text of a key: in the player's language, else in French, else the key itself. */
export const t = (key: string): string => textIn(getLang(), key) || textIn("fr", key) || key;

/** The text of a key, or undefined when no table holds it: for callers that have a French text of their own. */
export function translationOf(key: string): string | undefined {
  const text = t(key);
  return text === key ? undefined : text;
}

/** Puts values into "{name}" slots; a slot that nobody fills disappears. */
export const _ti18nFormat = (template: string, values: UiValues): string =>
  String(template).replace(/\{(\w+)\}/g, (_, name) => String((Object.hasOwn(values, name) ? values[name] : "") ?? ""));
