// Units that pupils type next to a number.

/**
 * Removes the unit if it is the one asked for, also in another form: "8 billes", "1 bille", "30 minutes" for "min", "€12.50",
 * "11/20".
 */
export function withoutUnit(typed: string, unit: string): string {
  if (unit.startsWith("/") && typed.endsWith(unit)) return typed.slice(0, -unit.length);
  const [, sign, number, word = sign] = /^([€$])?\s*([-+−]?[\d\s.,]*\d)\s*(\D.*)?$/.exec(typed) ?? [];
  return number && word && isUnit(word.toLowerCase(), unit.toLowerCase()) ? number : typed;
}

const METRES = "m[eè]t(re|er|ro)s?";
const GRAMS = "gram(me|o)?s?";
/** The long forms of units, because questions ask for "centimètres" and answers are in "cm". */
const WRITTEN_OUT: Record<string, string> = {
  "€": "euros?",
  mm: `mill?[ií]${METRES}`,
  cm: `cent[ií]${METRES}|厘米`,
  m: METRES,
  km: `kil[oó]${METRES}`,
  g: GRAMS,
  kg: `kilo(s|${GRAMS})?`,
  ml: "mill?ilit(re|er|ro)s?",
  h: "(heure|hour|hora)s?",
  j: "jours?",
  d: "(day|d[ií]a)s?",
};

const isWrittenOut = (short: string, long: string): boolean =>
  short in WRITTEN_OUT && new RegExp(`^(${WRITTEN_OUT[short]})$`).test(long);

const isUnit = (word: string, unit: string): boolean =>
  word === unit ||
  isWrittenOut(unit, word) ||
  isWrittenOut(word, unit) ||
  (Math.min(word.length, unit.length) >= 3 && (word.startsWith(unit) || unit.startsWith(word)));
