/*
 * Tests whether the answer and the numbers in the statement satisfy the relation that belongs to
 * the problem. Checks are matched to factories by position, and each receives the answer first,
 * then the numbers in the order in which `numbersIn` reads them. Every factory is drawn 400 times,
 * and each draw is checked in every language separately, because the statements may contain
 * different numbers.
 */
import { expect, test } from "vitest";
import { LANGS } from "../../core/language/localisation.ts";
import { cm2Problems } from "./cm2.ts";
import { collegeProblems } from "./college.ts";
import { lyceeProblems } from "./lycee.ts";
import { type ProblemFactory, presentWordProblem } from "./problem.ts";

/** Whether the answer is right for the numbers in the statement. */
type Check = (answer: number, ...shown: number[]) => boolean;

/**
 * Decimal results are rarely exact in binary: 0.1 + 0.2 differs slightly from 0.3 but must count
 * as equal.
 */
const same = (a: number, b: number): boolean => Math.abs(a - b) < 1e-9;
const sum = (values: number[]): number => values.reduce((a, b) => a + b);
const product: Check = (answer, first, ...others) =>
  same(
    answer,
    others.reduce((a, b) => a * b, first!),
  );
/**
 * Doubling the answer avoids a division: 6 and 5 fit 15, because 2 × 15 = 6 × 5.
 */
const halfProduct: Check = (answer, a, b) => same(2 * answer, a! * b!);
const thousandfold: Check = (answer, amount) => answer === 1000 * amount!;
/**
 * 25 % of 80 is 20, because 100 × 20 = 80 × 25.
 */
const percentOf: Check = (answer, whole, percent) => same(100 * answer, whole! * percent!);
/**
 * The price after a reduction: for 80 and 25 % the answer 60 fits, as the missing 20 is 25 % of
 * 80. The absolute value accepts a reduction written as "−25 %".
 */
const left: Check = (answer, price, percent) => percentOf(price! - answer, price!, Math.abs(percent!));
const mean: Check = (answer, ...values) => same(answer * values.length, sum(values));
/** a x + b + … = r */
const equation: Check = (x, a, ...others) => a! * x + sum(others.slice(0, -1)) === others.at(-1);
/**
 * For 1 h 40 min + 2 h 35 min = 4 h ? min, the answer 15 fits: 180 + 75 = 240 + 15. The limit of
 * 60 demands that full hours are carried over.
 */
const minutesOfSum: Check = (answer, h1, m1, h2, m2, hours) =>
  60 * (h1! + h2!) + m1! + m2! === 60 * hours! + answer && answer < 60;

/**
 * The order must follow `cm2Problems()`. The test compares only the lengths, so two exchanged
 * checks show up as wrong answers.
 */
const cm2: Check[] = [
  ...[percentOf, left, halfProduct],
  (volume, edge) => Math.cbrt(volume) === edge,
  ...[thousandfold, thousandfold, product],
  (unknown, added, total) => unknown + added! === total,
  (answer, hours, minutes, pause) => answer === 60 * hours! + minutes! + pause!,
  (answer, whole, part, parts) => answer * parts! === whole! * part!,
  (each, total, groups) => each * groups! === total,
  (answer, price, percent) => percentOf(answer - price!, price!, percent!),
  (answer, long, wide, high) => product(answer, long!, wide!, high!) && long! >= wide!,
  (answer, kilometres, metres) => answer === 1000 * kilometres! + metres!,
  (answer, pupils, percent) => percentOf(answer, pupils!, percent!) && Number.isInteger(answer),
  ...[halfProduct, product],
  (answer, centilitres) => answer === 10 * centilitres!,
  minutesOfSum,
  (answer, d1, h1, m1, h2, m2, days, hours) =>
    minutesOfSum(answer, 24 * d1! + h1!, m1!, h2!, m2!, 24 * days! + hours!) && hours! < 24,
  (answer, weeks, days) => answer === 7 * weeks! + days!,
  (percent, shots, scored) => percentOf(scored!, shots!, percent),
  (answer, grams, kilometres) => 1000 * answer === grams! * kilometres!,
  ...[product, product],
  // Chinese shops show the part of the price that is still paid, other shops the reduction.
  (answer, price, percent, paid) => (paid ? percentOf(answer, price!, paid) : left(answer, price!, percent!)),
];

/**
 * A fraction reaches its check as a quotient: for 3/10 + 5/10, both "8/10" and "4/5" arrive as 0.8
 * and pass.
 */
const college: Check[] = [
  // Compared by value.
  (answer, a, parts, b, sameParts) => same(answer, (a! + b!) / parts!) && parts === sameParts && answer <= 1,
  percentOf,
  (x, added, total) => x + added! === total,
  (answer, a, b) => answer === Math.hypot(a!, b!),
  (answer, hypotenuse, leg) => same(hypotenuse!, Math.hypot(answer, leg!)),
  (bc, ad, ab, de) => same(ad! / ab!, de! / bc),
  equation,
  (x, a, b, result) => a! * x - b! === result,
  product,
  (hours, distance, speed) => hours * speed! === distance,
  ...[left, mean],
  (diameter, radius) => diameter / 2 === radius,
  ...[product, equation],
  (answer, w1, d1, h1, m1, h2, m2, weeks, days, hours) =>
    minutesOfSum(answer, (7 * w1! + d1!) * 24 + h1!, m1!, h2!, m2!, (7 * weeks! + days!) * 24 + hours!) &&
    days! < 7 &&
    hours! < 24,
  (answer, h1, m1, h2, m2, hours) =>
    60 * (h2! - h1!) + m2! - m1! === 60 * hours! + answer && hours! >= 0 && answer >= 0 && answer < 60,
  (answer, _outOf, ...marks) => mean(answer, ...marks) && Math.max(...marks) <= 20,
  mean,
];

/**
 * In the two checks with `u`, the first number read must be the index 0, as in "u₀". With first
 * term 5, difference 3 and rank 4, the answer 17 fits: (17 − 5) / 3 = 4.
 */
const lycee: Check[] = [
  equation,
  (answer, start, rate, t) => answer === start! + rate! * t!,
  (area, side) => Math.sqrt(area) === side,
  (slope, a, b, x) => slope === 2 * a! * x! + b!,
  (answer, u, _first, difference, rank) => u === 0 && (answer - _first!) / difference! === rank,
  (answer, u, _first, ratio, rank) => u === 0 && same(Math.log(answer / _first!) / Math.log(ratio!), rank!),
  (outcomes, dice) => outcomes === 6 ** dice!,
  (speed, a, b, t) => speed === 2 * a! * t! + b!,
  (answer, _one, _two, last) => answer === sum(Array.from({ length: last! }, (_, i) => i + 1)),
  (y, a, b, x) => y === a! * x! + b!,
  (x, total, difference) => x - (total! - x) === difference,
];

/** The numbers in a text. "u₁₂" contains 12, "− 6x" contains −6, and "x" alone counts as 1x. */
const numbersIn = (text: string): number[] =>
  text
    .replace(/(?<=u)[₀-₉]+/g, (digits) => [...digits].map((digit) => digit.charCodeAt(0) - 0x2080).join(""))
    .replace(/(= −?|[a-z]² [+−] )(?=[xt]\b)/g, (before) => `${before}1`)
    .match(/([-−] ?)?\d+([.,]\d+)?/g)!
    .map((number) => Number(number.replace(/[-−] ?/, "-").replace(",", ".")));

/**
 * Drops the level and the skill, so that graded lists have the same shape as the list from
 * `cm2Problems()`.
 */
const plain = (factories: { generate: ProblemFactory }[]) => factories.map(({ generate }) => generate);

test.each<[string, ProblemFactory[], Check[]]>([
  ["cm2", cm2Problems(), cm2],
  ["collège", plain(collegeProblems()), college],
  ["lycée", plain(lyceeProblems()), lycee],
])("%s: the answer fits the statement in every language", (_, factories, checks) => {
  expect(factories).toHaveLength(checks.length);
  const wrong: string[] = [];
  for (const [index, factory] of factories.entries())
    for (let draw = 0; draw < 400; draw++) {
      const problem = factory();
      // "3/4" gives 3 and 4, while a whole or decimal answer has no second part and is divided by
      // 1.
      const [over, under = 1] = String(problem.answer).split("/").map(Number);
      // Allows at most two decimals after a point, or a fraction. An unrounded result such as
      // 0.30000000000000004 is therefore reported even if its value fits.
      const canBeTyped = /^-?\d+(\.\d\d?|\/\d+)?$/.test(String(problem.answer));
      for (const language of LANGS) {
        const { text } = presentWordProblem(problem, language);
        if (!canBeTyped || !checks[index]!(over! / under, ...numbersIn(text)))
          wrong.push(`${text} → ${problem.answer}`);
      }
    }
  // Five examples are enough to read, and an empty list stays empty.
  expect(wrong.slice(0, 5)).toEqual([]);
});
