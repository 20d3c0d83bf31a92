// The current language, and the registry of translated texts. French is the language of the source texts, the default, and the
// fallback for missing translations. The room server also loads this file, so it must not use the page or its storage.
import { page } from "../page.ts";

/** In the order of the language selector. */
export const LANGS = ["fr", "en", "es", "zh"] as const;
export type UiLanguage = (typeof LANGS)[number];

export const LANG_LABELS: Readonly<Record<UiLanguage, string>> = {
  fr: "Français",
  en: "English",
  es: "Español",
  zh: "中文",
};

const LOCALES: Readonly<Record<UiLanguage, string>> = { fr: "fr-FR", en: "en-GB", es: "es-ES", zh: "zh-CN" };

export type UiValues = Readonly<Record<string, unknown>>;
export type UiTranslationPack = Readonly<Record<UiLanguage, Readonly<Record<string, string>>>>;

declare module "../page.ts" {
  interface Page {
    /** The stored language setting, or undefined when the player has chosen none. */
    savedLanguage(): unknown;
  }
}

export const isUiLanguage = (value: unknown): value is UiLanguage => (LANGS as readonly unknown[]).includes(value);

/** The stored setting, ignoring `withUiLanguage`. It may be a language that the program does not have. */
export function getLang(): string {
  try {
    return String(page.savedLanguage?.() || "fr");
  } catch {
    return "fr";
  }
}

const scopes: UiLanguage[] = [];

export function getUiLanguage(override?: unknown): UiLanguage {
  if (isUiLanguage(override)) return override;
  const scope = scopes.at(-1);
  if (scope) return scope;
  const lang = getLang();
  return isUiLanguage(lang) ? lang : "fr";
}

/** Fixes the language for one synchronous rendering. Timers and promises started inside it use the stored setting again. */
export function withUiLanguage<T>(language: unknown, callback: () => T): T {
  if (typeof callback !== "function") throw new TypeError("Une fonction de rendu est requise.");
  scopes.push(getUiLanguage(language));
  try {
    return callback();
  } finally {
    scopes.pop();
  }
}

export const getUiLocale = (override?: unknown): string => LOCALES[getUiLanguage(override)];

export function uiNumber(value: unknown): string {
  if (typeof value !== "number") return String(value ?? "");
  return Number.isFinite(value) ? value.toLocaleString(getUiLocale()) : "—";
}

const CHOICE = /\{(\w+)\|((?:[^{}|]|\{\w+\})*)\|((?:[^{}|]|\{\w+\})*)\}/g;

/** Chooses the plural form in texts such as "{n} {n|jour|jours}". French uses the singular for 0, other languages do not. */
export function chooseForms(text: string, vars: UiValues, language?: unknown): string {
  if (!text.includes("|")) return text;
  const french = getUiLanguage(language) === "fr";
  const isOne = (count: number) => (french ? Math.abs(count) < 2 : count === 1);
  return text.replace(CHOICE, (_, name, one, many) => (isOne(Number(vars[name])) ? one : many));
}

/** Inserts values into "{name}" slots. Slots without a value stay visible. `language` is the language of the text. */
export const fillText = (text: string, vars: UiValues, language?: unknown): string =>
  text.includes("{")
    ? chooseForms(text, vars, language).replace(/\{(\w+)\}/g, (slot, name) =>
        Object.hasOwn(vars, name) ? String(vars[name] ?? "") : slot,
      )
    : text;

type Dictionaries = Record<UiLanguage, Map<string, string>>;
const packs = new Map<string, Dictionaries>();
const waiting = new Map<string, (() => void)[]>();

/**
 * For the tables of the page: registering thousands of texts at the start would delay the first screen, which shows few of
 * them.
 */
export function registerOnFirstUse(namespace: string, register: () => void): void {
  waiting.set(namespace, [...(waiting.get(namespace) ?? []), register]);
}

function packOf(namespace: string): Dictionaries | undefined {
  const tables = waiting.get(namespace);
  waiting.delete(namespace);
  for (const register of tables ?? []) register();
  return packs.get(namespace);
}

const NAMESPACE = /^[a-z][\w-]{0,63}$/i;
const KEY = /^[\w.-]+$/;
const REFUSED_WORD = /(?:^|\.)(?:__proto__|prototype|constructor)(?:\.|$)/;
const MARKUP = /<\/?[a-z][^>]*>|<!--|<!doctype|<\?/i;

const isKey = (key: string) => KEY.test(key) && !REFUSED_WORD.test(key);
const isText = (text: unknown) =>
  typeof text === "string" && text.trim() !== "" && !(text.includes("<") && MARKUP.test(text));
const isRecord = (value: unknown): value is Record<string, unknown> =>
  typeof value === "object" && value !== null && !Array.isArray(value);

/** If one text is refused, the registry stays unchanged. */
export function registerUiTranslations(namespace: string, translations: UiTranslationPack): void {
  if (typeof namespace !== "string" || !NAMESPACE.test(namespace) || REFUSED_WORD.test(namespace))
    throw new TypeError("Espace de traduction invalide.");
  const complete =
    isRecord(translations) &&
    Object.keys(translations).length === LANGS.length &&
    LANGS.every((language) => Object.hasOwn(translations, language) && isRecord(translations[language]));
  if (!complete) throw new TypeError(`Les quatre langues sont requises : ${namespace}.`);

  const stored = packs.get(namespace);
  const next = {} as Dictionaries;
  for (const language of LANGS) {
    const dictionary = new Map(stored?.[language]);
    for (const [key, text] of Object.entries(translations[language])) {
      const known = dictionary.get(key);
      const fault = !isKey(key) || !isText(text) ? "textuelle invalide" : (known ?? text) !== text && "déjà définie";
      if (fault) throw new TypeError(`Traduction ${fault} : ${namespace}.${key} (${language}).`);
      dictionary.set(key, text);
    }
    next[language] = dictionary;
  }
  packs.set(namespace, next);
}

/** The text for a key of the form "namespace.token". A missing text returns the key, so that the fault is visible. */
export function uiT(key: string, vars?: UiValues, override?: unknown): string {
  if (typeof key !== "string") return "";
  const dot = key.indexOf(".");
  if (dot < 1) return key;
  const pack = packOf(key.slice(0, dot));
  const token = key.slice(dot + 1);
  const language = getUiLanguage(override);
  const text = pack?.[language].get(token);
  if (typeof vars !== "object" || vars === null) return text ?? pack?.fr.get(token) ?? key;
  return text === undefined ? fillText(pack?.fr.get(token) ?? key, vars, "fr") : fillText(text, vars, language);
}

/** A frozen copy of every registered text. */
export function getUiTranslations(): Readonly<Record<string, UiTranslationPack>> {
  for (const namespace of [...waiting.keys()]) packOf(namespace);
  return Object.freeze(
    Object.fromEntries(
      [...packs].map(([namespace, pack]) => [
        namespace,
        Object.freeze(
          Object.fromEntries(LANGS.map((language) => [language, Object.freeze(Object.fromEntries(pack[language]))])),
        ) as UiTranslationPack,
      ]),
    ),
  );
}
