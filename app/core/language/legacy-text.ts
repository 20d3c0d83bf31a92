// Texts asked for by key. They follow the stored language, never the scope of a rendering.
import { chooseForms, getLang, isUiLanguage, LANGS, type UiLanguage, type UiValues } from "./localisation.ts";

/** All texts that have a key. Their tables stand above and say here which keys they hold. */
// biome-ignore lint/suspicious/noEmptyInterface: the tables fill it by declaration merging
export interface KeyedTexts {}

export type TextKey = keyof KeyedTexts;

/** For keys put together from parts: of "profile_table_date" it is "date". */
export type TextPart<Before extends string, After extends string = ""> = TextKey extends infer Key
  ? Key extends `${Before}${infer Part}${After}`
    ? Part
    : never
  : never;

export type LegacyKeyTable = Record<string, string>;

/** Writes a table's texts in one language into `texts`. */
type Fill = (texts: LegacyKeyTable) => void;

// Without a prototype an object takes a thousand keys several times faster.
const startWith = (back_button: string): LegacyKeyTable => Object.assign(Object.create(null), { back_button });
const tables = {
  fr: startWith("← Retour"),
  en: startWith("← Back"),
  es: startWith("← Volver"),
  zh: startWith("← 返回"),
};
const waiting: Record<UiLanguage, Fill[]> = { fr: [], en: [], es: [], zh: [] };

/** Tables are read one after the other until one holds the key: the first screen needs the first of them only. */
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

/** Adds texts of each language; their wording wins over what is there. */
export function mergeKeyedTexts(added: Partial<Record<UiLanguage, Readonly<LegacyKeyTable>>>): void {
  for (const [language, texts] of Object.entries(added)) Object.assign(I18N[language as UiLanguage], texts);
}

/** Adds a table whose keys no other holds. It is asked for its texts when somebody looks for one of them. */
export function addKeyedTable(fills: Readonly<Record<UiLanguage, Fill>>): void {
  for (const language of LANGS) waiting[language].push(fills[language]);
}

const textIn = (language: string, key: string): string | undefined =>
  isUiLanguage(language) ? tableWith(language, key)[key] : undefined;

/**
 * The text of an id that a record, a server or another player's version names, or undefined when no table holds it.
 * In the player's language, else in French.
 */
export const translationOf = (key: string): string | undefined =>
  textIn(getLang(), key) || textIn("fr", key) || undefined;

/** The text of a key. Before the tables are there, the key itself. */
export const t = (key: TextKey): string => translationOf(key) ?? key;

/** Puts values into "{name}" slots; a slot that nobody fills disappears. */
export const _ti18nFormat = (template: string, values: UiValues): string =>
  chooseForms(String(template), values, getLang()).replace(/\{(\w+)\}/g, (_, name) =>
    String((Object.hasOwn(values, name) ? values[name] : "") ?? ""),
  );
