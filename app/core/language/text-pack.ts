// Texts are written in French where a screen needs them, and translations are found by this French wording. A table of rows
// becomes one pack with its own namespace in the registry.
import {
  fillText,
  getUiLanguage,
  registerOnFirstUse,
  registerUiTranslations,
  type UiLanguage,
  type UiTranslationPack,
  type UiValues,
  uiT,
} from "./localisation.ts";

export type UiTextRow = readonly [key: string, fr: string, en: string, es: string, zh: string];

/** A row without a key; the key is generated. */
export type Translations = readonly [fr: string, en: string, es: string, zh: string];

interface TextPack {
  /** Adds another table. `name` distinguishes its generated keys from those of the other tables. */
  add(name: string, table: () => readonly Translations[]): void;
  /** Whether a row exists for this French wording. */
  has(french: string): boolean;
  /** Translates the French text `source` and fills its "{name}" slots. A text without a row is shown in French. */
  text(source: unknown, vars?: UiValues, language?: unknown): string;
  /** Translates a finished French sentence that already contains its values. A sentence without a row is returned unchanged. */
  message<T>(source: T, language?: unknown): T | string;
}

interface TextPackOptions {
  /** Changes values for a language, for example French plural endings that do not exist in it. */
  adjust?: (source: string, vars: UiValues, language: UiLanguage) => UiValues;
}

function dictionariesOf(rows: readonly UiTextRow[]): UiTranslationPack {
  // An object without a prototype takes thousands of keys several times faster.
  const dictionary = (): Record<string, string> => Object.create(null);
  const pack = { fr: dictionary(), en: dictionary(), es: dictionary(), zh: dictionary() };
  for (const [key, fr, en, es, zh] of rows) {
    pack.fr[key] = fr;
    pack.en[key] = en;
    pack.es[key] = es;
    pack.zh[key] = zh;
  }
  return pack;
}

/** Registers a table and returns the accepted rows. A refused row is reported in the console and stays French. */
export function registerRows(namespace: string, rows: readonly UiTextRow[]): readonly UiTextRow[] {
  try {
    registerUiTranslations(namespace, dictionariesOf(rows));
    return rows;
  } catch {
    return rows.filter((row) => {
      try {
        registerUiTranslations(namespace, dictionariesOf([row]));
        return true;
      } catch (error) {
        console.error(`[Tallyfox] ${namespace}.${row[0]} stays French:`, error);
        return false;
      }
    });
  }
}

/**
 * The table is a function, called for the first text that is not French. Browsers parse the body of a function only when it is
 * called, while a list of a thousand rows would slow down every start.
 */
export function textPack(
  namespace: string,
  table: () => readonly UiTextRow[],
  options: TextPackOptions = {},
): TextPack {
  const registered: UiTextRow[] = [];
  const waiting = [table];
  const rows = () => {
    for (const next of waiting.splice(0)) registered.push(...registerRows(namespace, next()));
    return registered;
  };
  registerOnFirstUse(namespace, rows);
  let known: ReadonlyMap<string, string> | undefined;
  const keys = () => (known ??= new Map(rows().map(([key, french]) => [french, key])));
  // Created at the first sentence that is not found in the map, because most sentences are.
  let patterns: SourcePattern[] | undefined;

  function text(source: unknown, vars: UiValues = {}, language?: unknown): string {
    const french = String(source ?? "");
    const spoken = getUiLanguage(language);
    const values = options.adjust?.(french, vars, spoken) ?? vars;
    const key = spoken === "fr" ? undefined : keys().get(french);
    return key === undefined ? fillText(french, values, "fr") : uiT(`${namespace}.${key}`, values, spoken);
  }

  function message<T>(source: T, language?: unknown, depth = 0): T | string {
    if (typeof source !== "string" || getUiLanguage(language) === "fr") return source;
    const core = source.trim();
    const start = source.indexOf(core);
    const within = (translated: string) => source.slice(0, start) + translated + source.slice(start + core.length);
    if (keys().has(core)) return within(text(core, {}, language));
    // Finds a word such as "Fer" when it is written in lower case within a sentence.
    const name = withFirst(core, "toUpperCase");
    if (depth && keys().has(name)) return within(withFirst(text(name, {}, language), "toLowerCase"));

    patterns ??= rows()
      .filter(([, french]) => NUMBERED_SLOT.test(french))
      .map(([, french]) => sourcePattern(french, NUMBERED_SLOT, () => "[^]*?"))
      // The pattern with the most literal text comes first, because it is the most likely match.
      .sort((a, b) => b.weight - a.weight);
    for (const pattern of patterns) {
      const found = pattern.match(core);
      if (!found) continue;
      // Values may themselves be sentences with a row, up to two levels deep.
      if (depth < 2)
        for (const [name, value] of Object.entries(found))
          if (value !== core) found[name] = message(value, language, depth + 1);
      return within(text(pattern.source, found, language));
    }
    return source;
  }

  function add(name: string, more: () => readonly Translations[]): void {
    waiting.push(() => more().map((row, i): UiTextRow => [`${name}${i + 1}`, ...row]));
    registerOnFirstUse(namespace, rows);
    known = patterns = undefined;
  }

  return { add, has: (french) => keys().has(french), text, message: (source, language) => message(source, language) };
}

/** The text of a key, or the given French text when no table contains the key. */
export function keyedText(key: string, french: unknown, vars: UiValues = {}, language?: unknown): string {
  const text = uiT(key, vars, language);
  return text === key ? fillText(String(french ?? ""), vars, "fr") : text;
}

const withFirst = (text: string, change: "toUpperCase" | "toLowerCase"): string =>
  text.charAt(0)[change]() + text.slice(1);

const NUMBERED_SLOT = /\{(v\d+)\}/;
const CHOICE = /\{\w+\|([^{}|]*)\|([^{}|]*)\}/;

export interface SourcePattern {
  source: string;
  /** The length of the literal parts in the regular expression. */
  weight: number;
  /** The values by slot name, if the whole sentence matches. */
  match(sentence: string): Record<string, string> | undefined;
}

/**
 * Recognises sentences made from a French text with slots. `capture` returns the regular expression for the values of a slot.
 */
export function sourcePattern(source: string, slot: RegExp, capture: (name: string) => string): SourcePattern {
  // Splitting by an expression with one group gives literal, name, literal, name, …, literal.
  const pieces = source.split(new RegExp(slot, "g"));
  const names = pieces.filter((_, index) => index % 2 === 1);
  const literals = pieces.filter((_, index) => index % 2 === 0);
  const literally = (text: string) => text.replace(/[.*+?^${}()|[\]\\]/g, "\\$&");
  // A choice such as "{v0|meuble|meubles}" appears in the finished sentence as one of its two forms.
  const escaped = literals.map((piece) =>
    piece
      .split(CHOICE)
      .map((part, i) =>
        i % 3 === 0 ? literally(part) : i % 3 === 1 ? `(?:${literally(part)}|` : `${literally(part)})`,
      )
      .join(""),
  );
  const expression = new RegExp(
    `^${escaped.map((piece, index) => piece + (index < names.length ? `(${capture(names[index]!)})` : "")).join("")}$`,
  );
  const first = literals[0]!.split("{")[0]!;
  const last = literals.at(-1)!.split("}").at(-1)!;
  return {
    source,
    weight: escaped.join("").length,
    match(sentence) {
      // These two comparisons are much faster than the regular expression and exclude most sentences.
      if (!sentence.startsWith(first) || !sentence.endsWith(last)) return;
      const found = expression.exec(sentence);
      return found ? Object.fromEntries(names.map((name, index) => [name, found[index + 1]!])) : undefined;
    },
  };
}
