// Texts found by key. They use the stored language and ignore `withUiLanguage`.
import { chooseForms, getLang, isUiLanguage, LANGS, type UiLanguage, type UiValues } from "./localisation.ts";

/** All keys. The tables are in higher areas and declare their keys here. */
// biome-ignore lint/suspicious/noEmptyInterface: the tables fill it by declaration merging
export interface KeyedTexts {}

export type TextKey = keyof KeyedTexts;

/** For keys made of several parts: "date" is a `TextPart` of "profile_table_date". */
export type TextPart<Before extends string, After extends string = ""> = TextKey extends infer Key
  ? Key extends `${Before}${infer Part}${After}`
    ? Part
    : never
  : never;

export type LegacyKeyTable = Record<string, string>;

/** Writes the texts of one table and language into `texts`. */
type Fill = (texts: LegacyKeyTable) => void;

// An object without a prototype takes thousands of keys several times faster.
const startWith = (back_button: string): LegacyKeyTable => Object.assign(Object.create(null), { back_button });
const tables = {
  fr: startWith("← Retour"),
  en: startWith("← Back"),
  es: startWith("← Volver"),
  zh: startWith("← 返回"),
};
const waiting: Record<UiLanguage, Fill[]> = { fr: [], en: [], es: [], zh: [] };

/** Tables are read one after the other until one contains the key, because the first screen only needs the first table. */
function tableWith(language: UiLanguage, key?: string): LegacyKeyTable {
  const texts = tables[language];
  while (waiting[language].length > 0 && (key === undefined || !(key in texts))) waiting[language].shift()!(texts);
  return texts;
}

export const I18N: Readonly<Record<UiLanguage, LegacyKeyTable>> = {
  get fr() {
    return tableWith("fr");
  },
  get en() {
    return tableWith("en");
  },
  get es() {
    return tableWith("es");
  },
  get zh() {
    return tableWith("zh");
  },
};

/** Adds texts in each language. They replace existing texts with the same key. */
export function mergeKeyedTexts(added: Partial<Record<UiLanguage, Readonly<LegacyKeyTable>>>): void {
  for (const [language, texts] of Object.entries(added)) Object.assign(I18N[language as UiLanguage], texts);
}

/** Adds a table whose keys are in no other table. Its texts are created when one of them is first needed. */
export function addKeyedTable(fills: Readonly<Record<UiLanguage, Fill>>): void {
  for (const language of LANGS) waiting[language].push(fills[language]);
}

const textIn = (language: string, key: string): string | undefined =>
  isUiLanguage(language) ? tableWith(language, key)[key] : undefined;

/**
 * The text of an id that comes from a record, a server or another player, in the player's language or else in French. Undefined
 * when no table contains it.
 */
export const translationOf = (key: string): string | undefined =>
  textIn(getLang(), key) || textIn("fr", key) || undefined;

/** The text of a key. While the tables are not loaded, it returns the key itself. */
export const t = (key: TextKey): string => translationOf(key) ?? key;

/** Inserts values into "{name}" slots. Slots without a value are removed. */
export const _ti18nFormat = (template: string, values: UiValues): string =>
  chooseForms(String(template), values, getLang()).replace(/\{(\w+)\}/g, (_, name) =>
    String((Object.hasOwn(values, name) ? values[name] : "") ?? ""),
  );
