const UNITS =
  "zero un deux trois quatre cinq six sept huit neuf dix onze douze treize quatorze quinze seize dixsept dixhuit dixneuf";

const WORDS = new Map<string, number>([
  ...UNITS.split(" ").map((word, value) => [word, value] as const),
  ["une", 1],
  ["vingt", 20],
  ["trente", 30],
  ["quarante", 40],
  ["cinquante", 50],
  ["soixante", 60],
]);

/** Numbers recognised as a single word, or with a plural form that occurs nowhere else. */
const WHOLE_PHRASES = new Map<string, number>([
  ...WORDS,
  ["soixantedix", 70],
  ["quatrevingt", 80],
  ["quatrevingts", 80],
  ["quatrevingtdix", 90],
]);

const MINUS_SIGNS = /[\u2010-\u2015\u2212]/g;

/** The whole number that was said, in French words or digits. Null when any part of the text is something else. */
export function spokenAnswerToInteger(text: unknown): number | null {
  const said = String(text ?? "")
    .toLowerCase()
    .normalize("NFD")
    .replace(/[\u0300-\u036f]/g, "")
    .replace(MINUS_SIGNS, "-")
    .replace(/[^a-z0-9\s-]/g, " ")
    .replace(/\bet\b/g, " ")
    .trim();
  const amount = said.replace(/^-\s*/, "");
  const number = /^\d+$/.test(amount) ? Number(amount) : readWords(amount.split(/[\s-]+/).filter(Boolean));
  if (number === null || amount === said) return number;
  // A minus sign before "moins" would reverse the meaning. Subtracting from 0 avoids −0.
  return number < 0 ? null : 0 - number;
}

function readWords(words: string[]): number | null {
  if (!words.length) return null;
  const phrase = WHOLE_PHRASES.get(words.join(""));
  if (phrase !== undefined) return phrase;

  let total = 0;
  let current = 0;
  let sign = 1;
  for (const word of words) {
    const value = WORDS.get(word);
    if (word === "moins") {
      sign = -1;
    } else if (word === "cent" || word === "cents") {
      total += (current || 1) * 100;
      current = 0;
    } else if (value === undefined) {
      return null;
    } else if (word === "vingt" && current === 4) {
      current = 80;
    } else {
      current += value;
    }
  }
  return sign * (total + current) + 0;
}
