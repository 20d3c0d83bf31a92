/*
 * Makes fraction questions and draws them as markup. genFraction finds the list of kinds for the
 * level, picks one and calls it. Many entries in those lists come from small factories that fix
 * the denominators and limits once and return a generator, while special cases are written in
 * place. A question may already carry its markup, and formatFractionHtml builds it from the text
 * for the others. The order of the entries and of the draws inside them decides which question a
 * given random sequence leads to.
 */
import { state } from "../../../core/game-state.ts";
import type { Question } from "../../../core/question.ts";
import { pick, rand } from "../../../core/random.ts";

type Kind = (bonus: number) => Question;

export function genFraction(bonus: number): Question {
  // Levels without their own list, also those below cm1, get the highest one.
  const kinds = KINDS[state.niveau ?? ""] ?? HIGHEST;
  return pick(kinds)(bonus);
}

const fracHtml = (num: string | number, den: string | number) =>
  `<span class="frac"><span class="frac-num">${num}</span><span class="frac-bar"></span><span class="frac-den">${den}</span></span>`;

/**
 * The global flag is needed by matchAll. Neither matchAll nor replace leaves a position behind in
 * this shared expression, but test or exec would.
 */
const FRACTION = /(\?|\d+)\s*\/\s*(\?|\d+)/g;

/** Draws the parts of an equation: "2/3" as a fraction, other parts as text. */
const fracEq = (parts: readonly string[]) =>
  `<div class="frac-equation">${parts
    .map((part) =>
      part.includes("/")
        ? part.replace(FRACTION, (_, num, den) => fracHtml(num, den))
        : `<span class="frac-op">${part}</span>`,
    )
    .join("")}</div>`;

/** Adds markup to a question that only has a text. */
export function formatFractionHtml(question: Question): Question {
  // Markup made by a generator wins, because it can hold an instruction or a grouping that the
  // text alone does not give.
  if (question.html) return question;
  const parts: string[] = [];
  // Blanks at the ends of a piece give empty strings, which are dropped so that no empty operator
  // is drawn.
  const words = (text: string) => parts.push(...text.split(/\s+/).filter(Boolean));
  let end = 0;
  // Walks through the fractions and keeps the words between them in order: "1/4 + 2/4 = ?/4"
  // becomes the parts 1/4, +, 2/4, = and ?/4.
  for (const found of question.texte.matchAll(FRACTION)) {
    words(question.texte.slice(end, found.index));
    parts.push(found[0]);
    end = found.index + found[0].length;
  }
  words(question.texte.slice(end));
  return { ...question, html: fracEq(parts) };
}

/** The screen only shows the markup, so it must contain the instruction. */
const instruction = (text: string, fraction: string) =>
  `<div class="question-text is-long" role="heading" aria-level="2">${text}</div>${fracEq([fraction])}`;

/** The answer is the numerator for the given denominator. */
const numerator = (texte: string, reponse: number, fracDen: number): Question => ({ texte, reponse, fracDen });

const sameSum = (a: number, b: number, d: number) => numerator(`${a}/${d} + ${b}/${d} = ?/${d}`, a + b, d);
const sameDifference = (a: number, b: number, d: number) => numerator(`${a}/${d} − ${b}/${d} = ?/${d}`, a - b, d);

/** Each kind first draws its denominator from the list, then its other numbers. */
const sumWithinOne =
  (denominators: readonly number[]): Kind =>
  () => {
    const d = pick(denominators);
    const a = rand(1, d - 1);
    // The second numerator is at most d − a, so the sum never passes one whole: with d = 5 and a =
    // 3 it is 1 or 2.
    return sameSum(a, rand(1, d - a), d);
  };

const sumOfProper =
  (denominators: readonly number[]): Kind =>
  () => {
    const d = pick(denominators);
    const a = rand(1, d - 1);
    // Both fractions are below 1, but their sum may pass it.
    return sameSum(a, rand(1, d - 1), d);
  };

/**
 * low must be at least 2, or no smaller numerator would be left to subtract. beyond says how far
 * the first numerator may go past the denominator.
 */
const subtraction =
  (denominators: readonly number[], low: number, beyond: (bonus: number) => number): Kind =>
  (bonus) => {
    const d = pick(denominators);
    const a = rand(low, d + beyond(bonus));
    return sameDifference(a, rand(1, a - 1), d);
  };

const decomposition =
  (denominators: readonly number[], largestWhole: number): Kind =>
  () => {
    const d = pick(denominators);
    const whole = rand(1, largestWhole);
    const rest = rand(1, d - 1);
    // The rest stays below d, so the whole part is complete: d = 5, whole = 2 and rest = 3 give
    // 13/5 = 2 + ?/5.
    return numerator(`${whole * d + rest}/${d} = ${whole} + ?/${d}`, rest, d);
  };

const timesWhole =
  (denominators: readonly number[], largestFactor: number): Kind =>
  () => {
    const d = pick(denominators);
    const k = rand(2, 5);
    const factor = rand(2, largestFactor);
    // The fraction is a whole number k in disguise: 12/4 × 5 has k = 3 and the answer 15.
    return { texte: `${k * d}/${d} × ${factor}`, reponse: k * factor };
  };

const missingDenominator =
  (denominators: readonly number[], largestFactor: (bonus: number) => number): Kind =>
  (bonus) => {
    const d = pick(denominators);
    const a = rand(1, d - 1);
    const k = rand(2, largestFactor(bonus));
    // Both parts grow by the same k: 2/3 = 8/? has k = 4 and the answer 12.
    return { texte: `${a}/${d} = ${a * k}/?`, reponse: d * k };
  };

/**
 * Each quantity must be a multiple of den, because shareOf divides first and expects a whole
 * answer: 2/5 of 45 is 9 × 2 = 18.
 */
type Share = readonly [num: number, den: number, quantities: readonly number[]];

const shareOf =
  (cases: readonly Share[]): Kind =>
  () => {
    const [num, den, quantities] = pick(cases);
    const n = pick(quantities);
    return { texte: `${num}/${den} de ${n} = ?`, reponse: (n / den) * num };
  };

const afterComma =
  (cases: readonly (readonly [string, number])[], asked: string): Kind =>
  () => {
    const [fraction, digits] = pick(cases);
    // The answer is only the digits, but the complete decimal is accepted too, with a comma or a
    // point: 25, 0,25 or 0.25 for 1/4.
    return {
      texte: `${fraction} = 0,... Quel ${asked} après la virgule ?`,
      reponse: digits,
      accept: [`0,${digits}`, `0.${digits}`],
    };
  };

const HALVES = [10, 14, 18, 22, 30, 40];
const THIRDS = [12, 18, 21, 27, 33, 45];
const QUARTERS = [16, 24, 28, 32, 40, 60];
const FIFTHS = [20, 30, 45, 55, 75, 100];

const CM1: readonly Kind[] = [
  () => {
    const d = pick([2, 3, 4, 5, 10]);
    const a = rand(1, d);
    return {
      texte: `Quel est le numérateur de ${a}/${d} ?`,
      reponse: a,
      html: instruction("Quel est le numérateur de", `${a}/${d}`),
    };
  },
  sumWithinOne([2, 3, 4, 5, 10]),
  () => {
    const d = pick([2, 3, 4, 5]);
    let a: number;
    let b: number;
    // Equal numerators are drawn again, so the count of random numbers varies. The loop can end
    // because d is at least 2 and leaves two different values.
    do {
      a = rand(1, d);
      b = rand(1, d);
    } while (a === b);
    return { texte: `${a}/${d} est plus grand que ${b}/${d} ? (1=oui, 2=non)`, reponse: a > b ? 1 : 2 };
  },
  () => {
    const d = pick([2, 3, 4, 5]);
    // The case is chosen before the numerator, so equality does not depend on drawing exactly d.
    // The equal case then needs no further random number.
    const size = pick(["less", "equal", "greater"]);
    const a = size === "equal" ? d : size === "less" ? rand(1, d - 1) : rand(d + 1, 2 * d);
    return {
      texte: `${a}/${d} par rapport à 1 : 1=plus grand, 2=égal, 3=plus petit ?`,
      reponse: a > d ? 1 : a === d ? 2 : 3,
      html: instruction(
        "Compare à 1 : <strong>1</strong>=plus grand, <strong>2</strong>=égal, <strong>3</strong>=plus petit",
        `${a}/${d}`,
      ),
    };
  },
  shareOf([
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
    return numerator(`${a}/${d} + ?/${d} = 1`, d - a, d);
  },
];

const CM2: readonly Kind[] = [
  sumWithinOne([2, 3, 4, 5, 6, 8, 10]),
  subtraction([2, 3, 4, 5, 6, 8, 10], 2, () => 0),
  () => {
    const d = pick([2, 3, 4, 5, 6]);
    return { texte: `?/${d} = 1`, reponse: d };
  },
  timesWhole([2, 3, 4, 5], 5),
  afterComma(
    [1, 2, 3, 5, 7, 9].map((digit) => [`${digit}/10`, digit]),
    "chiffre",
  ),
  shareOf([
    [1, 2, [10, 14, 18, 22, 26, 30]],
    [1, 3, THIRDS],
    [1, 4, QUARTERS],
    [1, 5, FIFTHS],
    [1, 10, [30, 50, 70, 90, 100, 200]],
  ]),
  decomposition([2, 3, 4, 5, 6], 4),
];

const SIXIEME: readonly Kind[] = [
  sumOfProper([2, 3, 4, 5, 6, 8, 10, 12]),
  subtraction([2, 3, 4, 5, 6, 8, 10, 12], 2, () => 2),
  afterComma(
    [
      ["1/2", 5],
      ["1/4", 25],
      ["3/4", 75],
      ["1/5", 2],
      ["2/5", 4],
      ["3/5", 6],
      ["4/5", 8],
    ],
    "nombre",
  ),
  () => {
    const b = pick([2, 3, 4, 5, 6, 7, 8, 10]);
    const a = rand(1, 2 * b);
    const parts = [`${a} ÷ ${b}`, "=", `?/${b}`];
    // The markup is built here to keep the division together as one part. Made from the text, it
    // would fall into three.
    return { ...numerator(parts.join(" "), a, b), html: fracEq(parts) };
  },
  () => {
    const b = pick([2, 3, 4, 5, 6]);
    const a = rand(1, b - 1);
    const k = rand(2, 5);
    return pick(["num", "den"]) === "num"
      ? numerator(`${a}/${b} = ?/${b * k}`, a * k, b * k)
      : { texte: `${a}/${b} = ${a * k}/?`, reponse: b * k };
  },
  timesWhole([2, 3, 4, 5, 6], 8),
  shareOf([
    [1, 2, HALVES],
    [1, 3, THIRDS],
    [2, 3, THIRDS],
    [1, 4, QUARTERS],
    [3, 4, QUARTERS],
    [1, 5, FIFTHS],
    [2, 5, FIFTHS],
  ]),
  decomposition([2, 3, 4, 5, 6, 8, 10], 5),
];

const CINQUIEME: readonly Kind[] = [
  (bonus) => {
    const d = pick([2, 3, 4, 5, 6, 8, 10, 12]);
    const a = rand(1, d + 2 + Math.min(bonus, 3));
    return sameSum(a, rand(1, d + 2), d);
  },
  subtraction([2, 3, 4, 5, 6, 8, 10, 12], 3, (bonus) => 4 + Math.min(bonus, 3)),
  missingDenominator([2, 3, 4, 5], () => 3),
];

const QUATRIEME: readonly Kind[] = [
  sumOfProper([2, 3, 4, 5, 6, 8, 10]),
  subtraction([2, 3, 4, 5, 6, 8, 10], 2, () => 3),
  () => {
    const d = pick([2, 3, 4, 5]);
    const whole = rand(1, 3);
    // a stays below whole × d, so the second numerator is at least 1: whole = 2, d = 3 and a = 4
    // give 4/3 + 2/3.
    const a = rand(1, whole * d - 1);
    return { texte: `${a}/${d} + ${whole * d - a}/${d} =`, reponse: whole };
  },
  missingDenominator([2, 3, 4, 5], () => 4),
];

const TROISIEME: readonly Kind[] = [
  (bonus) => {
    const d1 = pick([2, 3, 4, 5]);
    const k = rand(2, 3);
    const d2 = d1 * k;
    const a = rand(1, d1 - 1 + Math.min(bonus, 3));
    const b = rand(1, d2 - 1);
    // The second denominator is k times the first, so only a has to be scaled: 2/3 + 1/6 has k = 2
    // and the answer 2 × 2 + 1 = 5.
    return numerator(`${a}/${d1} + ${b}/${d2} = ?/${d2}`, a * k + b, d2);
  },
  () => {
    const d = pick([2, 3, 4, 5, 6]);
    // Here the factor is drawn before k. timesWhole draws them in the other order, so using it
    // would change the questions of a seeded round.
    const factor = rand(2, 6);
    const k = rand(1, 5);
    return { texte: `${k * d}/${d} × ${factor}`, reponse: k * factor };
  },
  (bonus) => {
    const d = pick([2, 3, 4, 5, 6, 8, 10, 12]);
    const a = rand(1, d + 3 + Math.min(bonus, 3));
    return sameSum(a, rand(1, d + 3 + Math.min(bonus, 3)), d);
  },
  subtraction([2, 3, 4, 5, 6, 8, 10, 12], 2, (bonus) => 5 + Math.min(bonus, 3)),
  missingDenominator([3, 4, 5, 6, 8], () => 5),
];

/**
 * Euclid's algorithm for the greatest common divisor.
 */
const gcd = (a: number, b: number): number => (b === 0 ? a : gcd(b, a % b));

const HIGHEST: readonly Kind[] = [
  (bonus) => {
    const d1 = pick([2, 3, 5, 7]);
    let d2: number;
    // Two different primes have their product as the smallest common denominator: 2/2 + 1/5 = ?/10
    // has the answer 2 × 5 + 1 × 2 = 12.
    do d2 = pick([2, 3, 5, 7]);
    while (d2 === d1);
    const a = rand(1, d1 + Math.min(bonus, 5));
    const b = rand(1, d2 + Math.min(bonus, 5));
    return numerator(`${a}/${d1} + ${b}/${d2} = ?/${d1 * d2}`, a * d2 + b * d1, d1 * d2);
  },
  (bonus) => {
    const d = pick([2, 3, 4, 5, 6, 8]);
    const factor = rand(2, 9 + Math.min(bonus, 5));
    // The numerator is a multiple of the part of d that factor does not cancel, so the answer is
    // whole. With d = 6 and factor = 4 the step is 6 / 2 = 3, and 9/6 × 4 = 6.
    const num = rand(1, 4 + Math.min(bonus, 3)) * (d / gcd(d, factor));
    return { texte: `${num}/${d} × ${factor}`, reponse: (num * factor) / d };
  },
  (bonus) => {
    const d1 = pick([2, 3, 4, 5]);
    const k = rand(2, 4);
    const d2 = d1 * k;
    const a = rand(1, d1 + 3 + Math.min(bonus, 5));
    const b = rand(1, d2 + Math.min(bonus, 3));
    return numerator(`${a}/${d1} + ${b}/${d2} = ?/${d2}`, a * k + b, d2);
  },
  (bonus) => {
    const d1 = pick([2, 3, 4, 5]);
    const k = rand(2, 3);
    const d2 = d1 * k;
    const a = rand(2, d1 + 3 + Math.min(bonus, 5));
    const b = rand(1, d2 - 1);
    // If the first fraction is not larger, the same numbers give another subtraction with the
    // positive answer a × k. With a = 2, k = 3, b = 13 and d2 = 15 it reads 19/15 − 13/15, answer
    // 6.
    return a * k > b ? numerator(`${a}/${d1} − ${b}/${d2} = ?/${d2}`, a * k - b, d2) : sameDifference(a * k + b, b, d2);
  },
  missingDenominator([3, 5, 6, 7, 8, 9], (bonus) => 6 + Math.min(bonus, 3)),
];

/**
 * This table has to follow the lists, since it reads them while the module loads.
 */
const KINDS: Record<string, readonly Kind[]> = {
  cm1: CM1,
  cm2: CM2,
  "6eme": SIXIEME,
  "5eme": CINQUIEME,
  "4eme": QUATRIEME,
  "3eme": TROISIEME,
};
