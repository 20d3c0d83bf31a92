// Calculations for screen readers, which would read "2 barre oblique 6" or "e 8". Fractions, powers, roots and functions are
// written in words, in the word order of each language.
import { getUiLanguage, type UiLanguage } from "./localisation.ts";
import { withMinus } from "./minus.ts";
import { nombreEnLettres } from "./number-words.ts";

/**
 * The wording of one language. `spokenMaths` inserts these strings directly into the sentence, so
 * French, English and Spanish carry their own spaces in `minus`, `power` and `brackets`, and
 * Chinese has none there.
 */
interface Voice {
  /** The name of the parts, such as "sixièmes". Undefined where people say "7 sur 450" instead. */
  parts: (bottom: number, isOne: boolean) => string | undefined;
  fraction: (top: string, parts: string) => string;
  /** For "?/6". */
  howMany: (parts: string) => string;
  over: (top: string, bottom: string) => string;
  what: string;
  /** For "? minutes". */
  whatOf: (unit: string) => string;
  minus: string;
  /** Placed after the base. */
  power: (exponent: string) => string;
  square: string;
  cube: string;
  root: (of: string) => string;
  functions: Readonly<Record<FunctionName, string>>;
  of: (name: string, argument: string) => string;
  f: (argument: string, isDerivative: boolean) => string;
  /** Spoken around more than one term, because screen readers skip the signs. */
  brackets: readonly [opened: string, closed: string];
}

type FunctionName = "sin" | "cos" | "tan" | "ln";

/** Fractions are named up to this denominator, and for 100 and 1000. */
const NAMED = 20;
const isNamed = (n: number): boolean => n <= NAMED || n === 100 || n === 1000;

const FRENCH_PARTS: Readonly<Record<number, string>> = { 2: "demi", 3: "tiers", 4: "quart", 5: "cinquième" };

/**
 * The ending of the number word may change first: "neuf" swaps its "f" for "v" and gives
 * "neuvième". "tiers" already ends in "s" and takes no second one in the plural.
 */
function frenchParts(n: number, isOne: boolean): string {
  const own = FRENCH_PARTS[n];
  const word = own ?? `${nombreEnLettres(n).replace(/e$/, "").replace(/f$/, "v")}ième`;
  return isOne || word.endsWith("s") ? word : `${word}s`;
}

const ENGLISH_PARTS: Readonly<Record<number, string>> = {
  3: "third",
  4: "quarter",
  5: "fifth",
  8: "eighth",
  9: "ninth",
  12: "twelfth",
  20: "twentieth",
  100: "hundredth",
  1000: "thousandth",
};

/**
 * Adds "th" to the number word unless the table has an irregular form: 6 gives "sixth", 12 gives
 * "twelfth". 2 is handled apart because "halves" is not "half" with an "s".
 */
function englishParts(n: number, isOne: boolean): string {
  if (n === 2) return isOne ? "half" : "halves";
  const word = ENGLISH_PARTS[n] ?? `${nombreEnLettres(n)}th`;
  return isOne ? word : `${word}s`;
}

const SPANISH_PARTS: Readonly<Record<number, string>> = {
  2: "medio",
  3: "tercio",
  4: "cuarto",
  5: "quinto",
  6: "sexto",
  7: "séptimo",
  8: "octavo",
  9: "noveno",
  10: "décimo",
  11: "onceavo",
  16: "dieciseisavo",
  20: "veinteavo",
  100: "centésimo",
  1000: "milésimo",
};

/**
 * 12 is "doce", which loses its "e" and becomes "doceavo". 18 is "dieciocho", which gives
 * "dieciochoeavo" and is then shortened to "dieciochavo".
 */
const spanishParts = (n: number, isOne: boolean): string =>
  (SPANISH_PARTS[n] ?? `${nombreEnLettres(n).replace(/e$/, "")}eavo`.replace("oeavo", "avo")) + (isOne ? "" : "s");

const VOICES: Readonly<Record<UiLanguage, Voice>> = {
  fr: {
    parts: frenchParts,
    fraction: (top, parts) => `${top} ${parts}`,
    howMany: (parts) => `combien de ${parts}`,
    over: (top, bottom) => `${top} sur ${bottom}`,
    what: "combien",
    whatOf: (unit) => `combien ${/^[aeiouhé]/.test(unit) ? "d’" : "de "}${unit}`,
    minus: "moins ",
    power: (exponent) => ` puissance ${exponent}`,
    square: " au carré",
    cube: " au cube",
    root: (of) => `racine carrée de ${of}`,
    functions: { sin: "sinus", cos: "cosinus", tan: "tangente", ln: "logarithme népérien" },
    of: (name, argument) => `${name} de ${argument}`,
    f: (argument, isDerivative) => `f ${isDerivative ? "prime " : ""}de ${argument}`,
    brackets: ["parenthèse ouvrante ", " parenthèse fermante"],
  },
  en: {
    parts: englishParts,
    fraction: (top, parts) => `${top} ${parts}`,
    howMany: (parts) => `how many ${parts}`,
    over: (top, bottom) => `${top} over ${bottom}`,
    what: "what",
    whatOf: (unit) => `how many ${unit}`,
    minus: "minus ",
    power: (exponent) => ` to the power of ${exponent}`,
    square: " squared",
    cube: " cubed",
    root: (of) => `the square root of ${of}`,
    functions: { sin: "sine", cos: "cosine", tan: "tangent", ln: "natural logarithm" },
    of: (name, argument) => `${name} of ${argument}`,
    f: (argument, isDerivative) => `f ${isDerivative ? "prime " : ""}of ${argument}`,
    brackets: ["open bracket ", " close bracket"],
  },
  es: {
    parts: spanishParts,
    // Before a noun "uno" becomes "un", so 1/3 is "un tercio". "veintiuno" also needs an accent
    // and becomes "veintiún".
    fraction: (top, parts) => `${top.replace(/uno$/, top === "veintiuno" ? "ún" : "un")} ${parts}`,
    howMany: (parts) => `cuántos ${parts}`,
    over: (top, bottom) => `${top} sobre ${bottom}`,
    what: "cuánto",
    // Feminine for units in "-as", such as "horas". "días" is masculine, hence the excluded "í".
    whatOf: (unit) => `${/[^í]as$/.test(unit) ? "cuántas" : "cuántos"} ${unit}`,
    minus: "menos ",
    power: (exponent) => ` elevado a ${exponent}`,
    square: " al cuadrado",
    cube: " al cubo",
    root: (of) => `raíz cuadrada de ${of}`,
    functions: { sin: "seno", cos: "coseno", tan: "tangente", ln: "logaritmo neperiano" },
    of: (name, argument) => `${name} de ${argument}`,
    f: (argument, isDerivative) => `f ${isDerivative ? "prima " : ""}de ${argument}`,
    brackets: ["abre paréntesis ", " cierra paréntesis"],
  },
  // In Chinese, the denominator comes before the numerator, and the number before the operation on it.
  zh: {
    parts: (n) => nombreEnLettres(n),
    fraction: (top, parts) => `${parts}分之${top}`,
    howMany: (parts) => `${parts}分之几`,
    over: (top, bottom) => `${bottom}分之${top}`,
    what: "几",
    whatOf: (unit) => `几${unit}`,
    minus: "负",
    power: (exponent) => `的${exponent}次方`,
    square: "的平方",
    cube: "的立方",
    root: (of) => `根号${of}`,
    functions: { sin: "正弦", cos: "余弦", tan: "正切", ln: "自然对数" },
    of: (name, argument) => `${argument}的${name}`,
    f: (argument, isDerivative) => `f在${argument}处的${isDerivative ? "导数" : "值"}`,
    brackets: ["左括号", "右括号"],
  },
};

/** True for "x + 4" and "2 × 3". False for "−3" and for "6 × 7 = 42", which is a remark. */
const hasTerms = (within: string): boolean => /[^\s([]\s*[+−×÷]/.test(within) && !within.includes("=");

/** Replaces the innermost brackets first. */
function sayBrackets(text: string, voice: Voice): string {
  const [opened, closed] = voice.brackets;
  // Each pass turns inner brackets with terms into words, so the pair around them matches in the
  // next pass: in "(8 ÷ (5 − 1))" first "5 − 1", then the whole. Every change removes a pair, so
  // the recursion ends.
  const said = text.replace(/\(([^()]*)\)/g, (all, within) =>
    hasTerms(within) ? opened + within.trim() + closed : all,
  );
  return said === text ? text : sayBrackets(said, voice);
}

const RAISED = "⁰¹²³⁴⁵⁶⁷⁸⁹";

/** The spoken form of a question, a verdict or an explanation. Text outside formulas stays as written. */
export function spokenMaths(text: string): string {
  const voice = VOICES[getUiLanguage()];
  // "e^(-3)" is said without brackets, but "(x + 5)" keeps them for `sayBrackets`, or the listener
  // would not hear where the exponent ends.
  const withoutBrackets = (written: string): string => (hasTerms(written) ? written : written.replace(/[()]/g, ""));
  // A gap is named here, because the later rule for "?" does not recognise one after the words of
  // a power.
  const exponent = (written: string): string => (written === "?" ? voice.what : withoutBrackets(written));
  // The rules for functions consume the brackets. They are put back around several terms so that
  // `sayBrackets` can speak them.
  const argument = (within: string): string => (hasTerms(within) ? `(${within})` : within);
  const raised = (digits: string): string => {
    // The position of a sign in `RAISED` is its digit, so "¹⁰" gives "10".
    const n = [...digits].map((digit) => RAISED.indexOf(digit)).join("");
    return n === "2" ? voice.square : n === "3" ? voice.cube : voice.power(n);
  };
  // The order matters. The rules for functions accept no brackets inside an argument, so powers
  // and roots are put into words first: in "ln(e^(-3))" the inner pair must be gone by then.
  // Raised digits are replaced after a digit, a closing bracket or a lone letter, which leaves the
  // "²" of "sin²" for the function rule.
  const said = withMinus(text)
    .replace(/·/g, " × ")
    .replace(/\^(\([^)]*\)|[\p{L}\d]+|\?)/gu, (_, written) => voice.power(exponent(written)))
    // "cm²" is a unit, which screen readers pronounce correctly.
    .replace(/([\d)]|(?:^|[^\p{L}])\p{L})([⁰¹²³⁴⁵⁶⁷⁸⁹]+)/gu, (_, base, digits) => base + raised(digits))
    .replace(/√(\d+|\p{L}|\([^)]*\))/gu, (_, of) => voice.root(exponent(of)))
    .replace(/(^|[^\d/])([-−]?)(\d+|\?|π)\/(\d+|\?)(?![\d/])/g, (_, before, sign, top, bottom) => {
      // A sign belongs to the fraction when it touches the number and follows no digit: "-1/2"
      // becomes "moins un demi". In "− 3/4" the space separates them, and the sign stays an
      // operator.
      return before + (sign && voice.minus) + fraction(voice, top, bottom);
    })
    .replace(/ \/ /g, voice.over(" ", " "))
    // Screen readers skip a question mark, and the listener would not notice what is missing.
    .replace(
      /(^|[-=+−×÷≈(:,]\s*|\d (?:h|小时) (?:(?:et|and|y) )?)\?(?:\s(\p{L}+))?(?=$|[\s),.])/gu,
      (_, before, unit) => before + (unit ? voice.whatOf(unit) : voice.what),
    )
    .replace(
      /(^|[^A-Za-zÀ-ÿ])(sin|cos|tan|ln)(²?)(?:\(([^()]*)\)| (\d+))/gu,
      (_, before, name: FunctionName, square, within, number) =>
        before + voice.of(voice.functions[name] + (square && voice.square), argument(within ?? number)),
    )
    .replace(
      /(^|[^\p{L}])f([′’']?)\(([^()]*)\)/gu,
      (_, before, prime, of) => before + voice.f(argument(of), prime !== ""),
    );
  // Comes last, because the rules for functions need the written brackets, and those kept around
  // exponents and arguments are still to be spoken.
  return sayBrackets(said, voice);
}

/**
 * Uses words when the denominator has a name, and otherwise `over` with the digits: 7/450 is "7
 * sur 450". A denominator of "?" becomes NaN, which fails the comparison and leads to `over`, as
 * do 0, 1 and a numerator of "π".
 */
function fraction(voice: Voice, top: string, bottom: string): string {
  const n = Number(bottom);
  const parts = n > 1 && isNamed(n) && top !== "π" ? voice.parts(n, top === "1") : undefined;
  if (!parts) return voice.over(top === "?" ? voice.what : top, bottom === "?" ? voice.what : bottom);
  return top === "?" ? voice.howMany(voice.parts(n, false)!) : voice.fraction(nombreEnLettres(Number(top)), parts);
}
