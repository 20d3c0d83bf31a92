// Operands written in words or Roman numerals. In a shared round, all clients must draw the same random numbers: the levels,
// the range, the thresholds and the single draw must not change. The words may.
import { state } from "../game-state.ts";
import { rand } from "../random.ts";
import { getLang, isUiLanguage, type UiLanguage } from "./localisation.ts";

const NIVEAUX_TEXTE = new Set(["6eme", "5eme", "4eme", "3eme", "2nde", "1ere", "terminale", "concours"]);

interface Words {
  minus: string;
  /** The numbers from 0 to 20. */
  small: string[];
  /** The key is the number of tens. */
  tens: Record<number, string>;
  /** Irregular numbers. */
  others: Record<number, string>;
  compose(tens: string, unit: string, n: number): string;
}

const wordsOf = (small: string, tens: string): Pick<Words, "small" | "tens"> => ({
  small: small.split(" "),
  tens: Object.fromEntries(tens.split(" ").map((word, index) => [index + 2, word])),
});

const FRENCH: Words = {
  ...wordsOf(
    "zéro un deux trois quatre cinq six sept huit neuf dix onze douze treize quatorze quinze seize dix-sept dix-huit dix-neuf vingt",
    "vingt trente quarante cinquante soixante soixante quatre-vingt quatre-vingt",
  ),
  minus: "moins",
  others: { 80: "quatre-vingts", 100: "cent", 200: "deux cents", 500: "cinq cents", 1000: "mille" },
  compose(tens, unit, n) {
    // 70 to 79 and 90 to 99 are formed with the tens before them: 71 is "soixante et onze".
    const rest = n >= 70 && Math.floor(n / 10) % 2 === 1 ? FRENCH.small[10 + (n % 10)]! : unit;
    return n % 10 === 1 && n < 80 ? `${tens} et ${rest}` : `${tens}-${rest}`;
  },
};

const WORDS: Readonly<Record<UiLanguage, Words>> = {
  fr: FRENCH,
  en: {
    ...wordsOf(
      "zero one two three four five six seven eight nine ten eleven twelve thirteen fourteen fifteen sixteen seventeen eighteen nineteen twenty",
      "twenty thirty forty fifty sixty seventy eighty ninety",
    ),
    minus: "minus",
    others: { 100: "one hundred", 200: "two hundred", 500: "five hundred", 1000: "one thousand" },
    compose: (tens, unit) => `${tens}-${unit}`,
  },
  es: {
    ...wordsOf(
      "cero uno dos tres cuatro cinco seis siete ocho nueve diez once doce trece catorce quince dieciséis diecisiete dieciocho diecinueve veinte",
      "veinte treinta cuarenta cincuenta sesenta setenta ochenta noventa",
    ),
    minus: "menos",
    others: {
      22: "veintidós",
      23: "veintitrés",
      26: "veintiséis",
      100: "cien",
      200: "doscientos",
      500: "quinientos",
      1000: "mil",
    },
    compose: (tens, unit, n) => (n < 30 ? `veinti${unit}` : `${tens} y ${unit}`),
  },
  zh: {
    ...wordsOf(
      "零 一 二 三 四 五 六 七 八 九 十 十一 十二 十三 十四 十五 十六 十七 十八 十九 二十",
      "二十 三十 四十 五十 六十 七十 八十 九十",
    ),
    minus: "负",
    others: { 100: "一百", 200: "二百", 500: "五百", 1000: "一千" },
    compose: (tens, unit) => tens + unit,
  },
};

/** A whole number in words of the player's language. From 100 on, only a few round numbers have words. */
export function nombreEnLettres(n: number): string {
  const lang = getLang();
  const words = isUiLanguage(lang) ? WORDS[lang] : FRENCH;
  if (n < 0) return `${words.minus} ${nombreEnLettres(-n)}`;
  const whole = words.small[n] ?? words.others[n];
  if (whole || n >= 100) return whole ?? String(n);
  const tens = words.tens[Math.floor(n / 10)]!;
  const countsOn = words === FRENCH && (n === 70 || n === 90);
  return n % 10 === 0 && !countsOn ? tens : words.compose(tens, words.small[n % 10]!, n);
}

const ROMAINS: readonly (readonly [number, string])[] = [
  [1000, "M"],
  [900, "CM"],
  [500, "D"],
  [400, "CD"],
  [100, "C"],
  [90, "XC"],
  [50, "L"],
  [40, "XL"],
  [10, "X"],
  [9, "IX"],
  [5, "V"],
  [4, "IV"],
  [1, "I"],
];

export function nombreEnRomain(n: number): string {
  if (n <= 0 || n > 3999) return String(n);
  let text = "";
  let rest = n;
  for (const [value, symbol] of ROMAINS) for (; rest >= value; rest -= value) text += symbol;
  return text;
}

/** An operand as shown in the question: mostly digits, and from the first year of collège sometimes words or Roman numerals. */
export function formaterNombreAleatoire(n: number): string {
  if (!NIVEAUX_TEXTE.has(state.niveau ?? "") || n < 1 || n > 99) return String(n);
  const draw = rand(1, 10);
  if (draw <= 2) return nombreEnLettres(n);
  return draw === 3 && n <= 50 ? nombreEnRomain(n) : String(n);
}
