// Texts are written in French where a screen needs them and found by that French wording. A table of rows becomes one
// pack, which owns a namespace of the registry.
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

/** A row whose key makes itself. */
export type Translations = readonly [fr: string, en: string, es: string, zh: string];

interface TextPack {
  /** Another table joins. `name` tells its keys from those of the others. */
  add(name: string, table: () => readonly Translations[]): void;
  /** Whether a French wording has a row. */
  has(french: string): boolean;
  /** The text written in French as `source`, its "{name}" slots filled. Without a row the French text is shown. */
  text(source: unknown, vars?: UiValues, language?: unknown): string;
  /** A finished French sentence whose values are already inside it. Without a row it comes back as it is. */
  message<T>(source: T, language?: unknown): T | string;
}

interface TextPackOptions {
  /** Changes values for a language, such as French plural endings that it does not have. */
  adjust?: (source: string, vars: UiValues, language: UiLanguage) => UiValues;
}

function dictionariesOf(rows: readonly UiTextRow[]): UiTranslationPack {
  // Without a prototype an object takes a thousand keys several times faster.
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

/** Registers a table and returns the rows that hold. A refused row is reported and stays French; the page goes on. */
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
 * The table comes from a function, which runs with the first text that is not French: browsers skim a function that
 * nobody calls, and a list of a thousand rows would hold up every start.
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
  // Most sentences are found in the map, so the patterns are made when the first one is not.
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
    // "Fer" within a sentence.
    const name = withFirst(core, "toUpperCase");
    if (depth && keys().has(name)) return within(withFirst(text(name, {}, language), "toLowerCase"));

    patterns ??= rows()
      .filter(([, french]) => NUMBERED_SLOT.test(french))
      .map(([, french]) => sourcePattern(french, NUMBERED_SLOT, () => "[^]*?"))
      // The most literal text first: it is the likeliest meaning.
      .sort((a, b) => b.weight - a.weight);
    for (const pattern of patterns) {
      const found = pattern.match(core);
      if (!found) continue;
      // Values may be controlled sentences themselves, two levels deep.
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

/** The text of a key, or the caller's own French text when no table holds the key. */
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
  /** Length of the literal parts as written in the expression. */
  weight: number;
  /** The values by slot name when the whole sentence matches. */
  match(sentence: string): Record<string, string> | undefined;
}

/** Recognises sentences made from a French text with slots; `capture` gives the expression of each slot's values. */
export function sourcePattern(source: string, slot: RegExp, capture: (name: string) => string): SourcePattern {
  // Splitting at a slot with one group gives literal, name, literal, name, …, literal.
  const pieces = source.split(new RegExp(slot, "g"));
  const names = pieces.filter((_, index) => index % 2 === 1);
  const literals = pieces.filter((_, index) => index % 2 === 0);
  const literally = (text: string) => text.replace(/[.*+?^${}()|[\]\\]/g, "\\$&");
  // A finished sentence shows one of the two forms: "{v0|meuble|meubles}".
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
      // Two plain comparisons spare most sentences the expression.
      if (!sentence.startsWith(first) || !sentence.endsWith(last)) return;
      const found = expression.exec(sentence);
      return found ? Object.fromEntries(names.map((name, index) => [name, found[index + 1]!])) : undefined;
    },
  };
}
