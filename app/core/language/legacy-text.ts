// Texts asked for by key. They follow the stored language, never the scope of a rendering.
import { getLang, isUiLanguage, type UiLanguage, type UiValues } from "./localisation.ts";

export type LegacyKeyTable = Record<string, string>;

type Fill = (table: LegacyKeyTable) => void;

// Without a prototype an object takes a thousand keys several times faster.
const startWith = (back_button: string): LegacyKeyTable => Object.assign(Object.create(null), { back_button });
const tables = {
  fr: startWith("← Retour"),
  en: startWith("← Back"),
  es: startWith("← Volver"),
  zh: startWith("← 返回"),
};
const waiting: Record<UiLanguage, Fill[]> = { fr: [], en: [], es: [], zh: [] };

function tableOf(language: UiLanguage): LegacyKeyTable {
  for (const fill of waiting[language].splice(0)) fill(tables[language]);
  return tables[language];
}

export const I18N: Readonly<Record<UiLanguage, LegacyKeyTable>> = {
  get fr() {
    return tableOf("fr");
  },
  get en() {
    return tableOf("en");
  },
  get es() {
    return tableOf("es");
  },
  get zh() {
    return tableOf("zh");
  },
};

/**
 * Adds texts of each language; their wording wins over what is there. They may come from a function that writes them
 * into the table: it runs with the first text in its language, and most players need one language only.
 */
export function mergeKeyedTexts(added: Partial<Record<UiLanguage, Readonly<LegacyKeyTable> | Fill>>): void {
  for (const [language, texts] of Object.entries(added))
    waiting[language as UiLanguage].push(
      typeof texts === "function" ? texts : (table) => void Object.assign(table, texts),
    );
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
