/*
 * Makes questions on fractions, with one list of kinds per level. Small factories such as
 * sumWithinOne and difference take the numbers that suit a level and return a kind, which draws
 * anew at each call. Most kinds build the equation as parts for fracEq and ask for a numerator
 * over a given denominator, without reducing the fraction. From 4eme on, numerators may be
 * negative if the player has chosen so. genFraction finds the list for the level and runs one of
 * its kinds.
 */
import { state } from "../../core/game-state.ts";
import type { Question } from "../../core/question.ts";
import { pick, rand } from "../../core/random.ts";
import { currentLevel, isFromLevel } from "./level-draws.ts";
import { fracEq, fracHtml } from "./question-layout.ts";

/**
 * Only sumOrDifference uses the bonus; the other kinds leave it out.
 */
type Kind = (bonus: number) => Question;

/** The answer is the numerator for the given denominator. Both "3" and "3/4" are accepted. */
const askNumerator = (parts: readonly string[], reponse: number, fracDen: number): Question => ({
  ...fracEq(parts),
  reponse,
  fracDen,
});

/** An instruction above a fraction, instead of a sentence that contains it. */
const instruction = (text: string, num: number, den: number): string =>
  `<div class="question-text is-long" role="heading" aria-level="2">${text}</div>` +
  `<div class="frac-equation">${fracHtml(num, den)}</div>`;

// Kinds of questions used by several levels with different numbers.

const sameDenominator = (sign: "+" | "−", d: number, a: number, b: number): Question =>
  askNumerator([fracHtml(a, d), sign, fracHtml(b, d), "=", fracHtml("?", d)], sign === "+" ? a + b : a - b, d);

/** A sum of at most 1. */
const sumWithinOne =
  (denominators: readonly number[]): Kind =>
  () => {
    const d = pick(denominators);
    // a leaves at least one part free and the second numerator takes at most what is left: with d
    // = 5 and a = 3, it is 1 or 2.
    const a = rand(1, d - 1);
    return sameDenominator("+", d, a, rand(1, d - a));
  };

/**
 * `above` is how far the first numerator may exceed the denominator; 0 keeps it at 1 or less.
 */
const difference =
  (denominators: readonly number[], above: number): Kind =>
  () => {
    const d = pick(denominators);
    // Starts at 2, so that a smaller second numerator exists and the result is at least 1.
    const a = rand(2, d + above);
    return sameDenominator("−", d, a, rand(1, a - 1));
  };

/** For example 7/3 = 2 + ?/3. */
const decomposition =
  (denominators: readonly number[], largestWhole: number): Kind =>
  () => {
    const [d, whole] = [pick(denominators), rand(1, largestWhole)];
    // Between 1 and d - 1, so the whole part shown is the largest possible: d = 4, whole = 2 and
    // rest = 3 give 11/4 = 2 + ?/4.
    const rest = rand(1, d - 1);
    return askNumerator([fracHtml(whole * d + rest, d), "=", String(whole), "+", fracHtml("?", d)], rest, d);
  };

const timesWhole =
  (denominators: readonly number[], largestFactor: number): Kind =>
  () => {
    const [d, k, factor] = [pick(denominators), rand(2, 5), rand(2, largestFactor)];
    // The numerator is a multiple of the denominator, so the result is whole: 12/4 × 5 is 3 × 5 =
    // 15.
    return { ...fracEq([fracHtml(k * d, d), "×", String(factor)]), reponse: k * factor };
  };

/**
 * Each quantity must be divisible by `den`, or the answer is not whole.
 */
type Shares = readonly (readonly [num: number, den: number, quantities: readonly number[]])[];

const shareOfQuantity =
  (shares: Shares): Kind =>
  () => {
    const [a, d, quantities] = pick(shares);
    const n = pick(quantities);
    // Divides first, so every step stays whole: 3/4 of 28 is 7 × 3 = 21.
    return { texte: `${a}/${d} de ${n} = ?`, reponse: (n / d) * a };
  };

/**
 * Expects the digits after the comma, but also accepts the whole number written with a comma or a
 * point: for 3/4, 75 as well as 0,75 and 0.75. The fraction must be below 1, as the text begins
 * with "0,".
 */
const decimalWriting = (a: number, d: number, asked: string, digits: number): Question => ({
  texte: `${a}/${d} = 0,... Quel ${asked} après la virgule ?`,
  reponse: digits,
  accept: [`0,${digits}`, `0.${digits}`],
});

const CM1: readonly Kind[] = [
  () => {
    const d = pick([2, 3, 4, 5, 10]);
    const a = rand(1, d);
    return {
      texte: `Quel est le numérateur de ${a}/${d} ?`,
      html: instruction("Quel est le numérateur de", a, d),
      reponse: a,
    };
  },
  sumWithinOne([2, 3, 4, 5, 10]),
  () => {
    const d = pick([2, 3, 4, 5]);
    let [a, b] = [rand(1, d), rand(1, d)];
    // Draws again until the numerators differ, since equal fractions have no right answer here. d
    // is at least 2, so two different values exist.
    while (a === b) [a, b] = [rand(1, d), rand(1, d)];
    return { texte: `${a}/${d} est plus grand que ${b}/${d} ? (1=oui, 2=non)`, reponse: a > b ? 1 : 2 };
  },
  () => {
    const d = pick([2, 3, 4, 5]);
    // The answer is picked first and a fitting numerator is drawn for it. Drawing the numerator
    // directly would make "égal" rare.
    const reponse = pick([3, 2, 1]);
    const a = reponse === 3 ? rand(1, d - 1) : reponse === 2 ? d : rand(d + 1, 2 * d);
    return {
      texte: `${a}/${d} par rapport à 1 : 1=plus grand, 2=égal, 3=plus petit ?`,
      html: instruction("Compare à 1 : <b>1</b>=plus grand, <b>2</b>=égal, <b>3</b>=plus petit", a, d),
      reponse,
    };
  },
  shareOfQuantity([
    [1, 2, [4, 6, 8, 10, 12, 14, 16, 18, 20]],
    [1, 3, [6, 9, 12, 15, 18, 21, 24, 30]],
    [1, 4, [8, 12, 16, 20, 24, 28, 32, 40]],
    [1, 5, [10, 15, 20, 25, 30, 35, 40, 50]],
    [1, 10, [10, 20, 30, 40, 50, 60, 70, 80, 100]],
  ]),
  decomposition([2, 3, 4, 5], 3),
  () => {
    const d = pick([2, 3, 4, 5, 10]);
    const a = rand(1, d - 1);
    // The missing part up to d/d: 3/10 needs 7/10.
    return askNumerator([fracHtml(a, d), "+", fracHtml("?", d), "=", "1"], d - a, d);
  },
];

const CM2: readonly Kind[] = [
  sumWithinOne([2, 3, 4, 5, 6, 8, 10]),
  difference([2, 3, 4, 5, 6, 8, 10], 0),
  () => {
    const d = pick([2, 3, 4, 5, 6]);
    // The numerator must equal the denominator for the fraction to be 1.
    return { ...fracEq([fracHtml("?", d), "=", "1"]), reponse: d };
  },
  timesWhole([2, 3, 4, 5], 5),
  () => {
    const a = pick([1, 2, 3, 5, 7, 9]);
    // In tenths, the numerator is itself the digit after the comma.
    return decimalWriting(a, 10, "chiffre", a);
  },
  shareOfQuantity([
    [1, 2, [10, 14, 18, 22, 26, 30]],
    [1, 3, [12, 18, 21, 27, 33, 45]],
    [1, 4, [16, 24, 28, 32, 40, 60]],
    [1, 5, [20, 30, 45, 55, 75, 100]],
    [1, 10, [30, 50, 70, 90, 100, 200]],
  ]),
  decomposition([2, 3, 4, 5, 6], 4),
];

/**
 * Multiples of 3, shared by 1/3 and 2/3. QUARTERS and FIFTHS follow the same rule for 4 and 5.
 */
const THIRDS = [12, 18, 21, 27, 33, 45];
const QUARTERS = [16, 24, 28, 32, 40, 60];
const FIFTHS = [20, 30, 45, 55, 75, 100];

const SIXIEME: readonly Kind[] = [
  () => {
    const d = pick([2, 3, 4, 5, 6, 8, 10, 12]);
    // The two numerators are independent, so the sum may exceed 1: 5/6 + 4/6 = 9/6.
    return sameDenominator("+", d, rand(1, d - 1), rand(1, d - 1));
  },
  difference([2, 3, 4, 5, 6, 8, 10, 12], 2),
  () => {
    // Only fractions with one or two decimals. The digits are written by hand and must match a/d.
    // `as const` keeps each row a tuple of three.
    const [a, d, digits] = pick([
      [1, 2, 5],
      [1, 4, 25],
      [3, 4, 75],
      [1, 5, 2],
      [2, 5, 4],
      [3, 5, 6],
      [4, 5, 8],
    ] as const);
    return decimalWriting(a, d, "nombre", digits);
  },
  () => {
    const b = pick([2, 3, 4, 5, 6, 7, 8, 10]);
    const a = rand(1, 2 * b);
    // Shows that a quotient is a fraction; a may be up to twice b, so values above 1 occur.
    return askNumerator([`${a} ÷ ${b}`, "=", fracHtml("?", b)], a, b);
  },
  () => {
    const b = pick([2, 3, 4, 5, 6]);
    const [a, k] = [rand(1, b - 1), rand(2, 5)];
    // The same pair of equal fractions with either the numerator or the denominator hidden: 2/3
    // with k = 4 gives ?/12 and 8, or 8/? and 12.
    return rand(0, 1) === 0
      ? askNumerator([fracHtml(a, b), "=", fracHtml("?", b * k)], a * k, b * k)
      : missingDenominator(a, b, k);
  },
  timesWhole([2, 3, 4, 5, 6], 8),
  shareOfQuantity([
    [1, 2, [10, 14, 18, 22, 30, 40]],
    [1, 3, THIRDS],
    [2, 3, THIRDS],
    [1, 4, QUARTERS],
    [3, 4, QUARTERS],
    [1, 5, FIFTHS],
    [2, 5, FIFTHS],
  ]),
  decomposition([2, 3, 4, 5, 6, 8, 10], 5),
];

/**
 * Here the answer is the denominator itself, so no `fracDen` is set. A sign in a stays in the
 * numerator and the answer is positive.
 */
function missingDenominator(a: number, b: number, k: number): Question {
  return { ...fracEq([fracHtml(a, b), "=", fracHtml(a * k, "?")]), reponse: b * k };
}

// Used from 5ème on.

const DENOMINATORS = [2, 3, 4, 5, 6];

/**
 * Evaluated for each question, so a change of level or setting takes effect at once.
 */
const usesSigns = (): boolean => state.negatifs && isFromLevel("4eme");
const signed = (n: number): number => (usesSigns() && rand(0, 1) === 1 ? -n : n);

/** The second denominator is the first one multiplied by the factor. */
const sumOrDifference =
  (sign: "+" | "−", multiple: boolean): Kind =>
  (bonus) => {
    const d1 = pick(DENOMINATORS);
    // Without `multiple` the factor is 1 and both fractions have the same denominator.
    const k = multiple ? rand(2, 3) : 1;
    const d2 = d1 * k;
    let a = signed(rand(1, d1 - 1 + Math.min(bonus, 2)));
    const b = signed(rand(1, d2 - 1));
    // Without signs, a is raised until a × k is at least b, so the difference is not negative.
    // With k = 2 and b = 5, a becomes at least 3, and 6 - 5 = 1.
    if (sign === "−" && !usesSigns()) a = Math.max(a, Math.ceil(b / k));
    return askNumerator(
      [fracHtml(a, d1), sign, fracHtml(b, d2), "=", fracHtml("?", d2)],
      sign === "+" ? a * k + b : a * k - b,
      d2,
    );
  };

/**
 * Numerators are never 0, so the second fraction can also be a divisor.
 */
const drawFactors = (): [a: number, d1: number, b: number, d2: number] => {
  const [d1, d2] = [pick(DENOMINATORS), pick(DENOMINATORS)];
  const a = signed(rand(1, d1 - 1));
  return [a, d1, signed(rand(1, d2 - 1)), d2];
};

/**
 * Also part of ADVANCED. At 5eme itself, signed() leaves the numbers positive.
 */
const CINQUIEME: readonly Kind[] = [
  sumOrDifference("+", false),
  sumOrDifference("−", false),
  sumOrDifference("+", true),
  sumOrDifference("−", true),
  () => {
    const d = pick(DENOMINATORS);
    const n = signed(rand(1, d - 1));
    return missingDenominator(n, d, rand(2, 4));
  },
];

const ADVANCED: readonly Kind[] = [
  ...CINQUIEME,
  () => {
    const [a, d1, b, d2] = drawFactors();
    // The product is not reduced: 2/3 × 3/4 asks for 6 over 12.
    return askNumerator([fracHtml(a, d1), "×", fracHtml(b, d2), "=", fracHtml("?", d1 * d2)], a * b, d1 * d2);
  },
  () => {
    const [a, d1, b, d2] = drawFactors();
    // The sign of the result is in the numerator.
    const den = d1 * Math.abs(b);
    // Multiplies by the inverse, d2/b. For 2/3 ÷ -3/4 the denominator is 3 × 3 = 9 and the
    // numerator 2 × 4 × -1 = -8.
    return askNumerator([fracHtml(a, d1), "÷", fracHtml(b, d2), "=", fracHtml("?", den)], a * d2 * Math.sign(b), den);
  },
];

/**
 * Any level not named here gets ADVANCED.
 */
export function genFraction(bonus: number): Question {
  const level = currentLevel();
  const kinds =
    level === "cm1"
      ? CM1
      : level === "cm2"
        ? CM2
        : level === "6eme"
          ? SIXIEME
          : level === "5eme"
            ? CINQUIEME
            : ADVANCED;
  return pick(kinds)(bonus);
}
