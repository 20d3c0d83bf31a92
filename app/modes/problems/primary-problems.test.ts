/*
 * Draws 500 problems from each factory of three lists and recomputes the answer from the numbers
 * that the statement shows. In `lists`, a calculation belongs to the factory at the same position,
 * so the two orders must change together. `faultsOf` takes a drawn problem with its calculation
 * and yields a text for each mistake, and the test expects to collect none. No random seed is set
 * here.
 */
import { expect, test } from "vitest";
import { LANGS } from "../../core/language/localisation.ts";
import { ce1Problems } from "./ce1.ts";
import { ce2Problems } from "./ce2.ts";
import { cm1Problems } from "./cm1.ts";
import { presentWordProblem, type WordProblem } from "./problem.ts";

/**
 * The arguments arrive in the order in which the statement shows its numbers, so a change of
 * wording can require another parameter order.
 */
type Solve = (...shown: number[]) => number;

const plus: Solve = (...shown) => shown.reduce((a, b) => a + b);
/**
 * Takes away the sum of all later numbers: 20, 5 and 3 give 20 − 8 = 12. At least two numbers are
 * needed, because `plus` has no start value and throws on an empty list.
 */
const minus: Solve = (first, ...others) => first! - plus(...others);
const times: Solve = (...shown) => shown.reduce((a, b) => a * b);
const shared: Solve = (total, parts) => total! / parts!;
const change: Solve = (price, paid) => paid! - price!;
/**
 * For 2 h 40 min + 35 min = 3 h ? min, this gives 60 × (2 − 3) + 40 + 35 = 15.
 */
const missingMinutes: Solve = (hours, minutes, added, wholeHours) => 60 * (hours! - wholeHours!) + minutes! + added!;

/** For each problem of a list, the calculation that leads from the numbers in the statement to the answer. */
const lists: [string, typeof ce1Problems, Solve[]][] = [
  [
    "ce1",
    ce1Problems,
    [
      ...[plus, minus, plus, minus, plus, minus, times, change, plus, minus],
      (pairs) => pairs! * 2,
      ...[plus, minus, plus, minus, plus, minus, plus, plus, minus, plus],
      (hours, minutes) => hours! * 60 + minutes!,
      (minutes, hours) => minutes! - hours! * 60,
      ...[plus, minus, plus, plus, plus],
    ],
  ],
  [
    "ce2",
    ce2Problems,
    [
      ...[plus, minus, times, times, minus, plus, shared, shared, change, plus, plus, times, times, minus, times],
      ...[shared, plus, times, minus],
      (hours) => hours! * 60,
      times,
      missingMinutes,
      (hours, minutes) => (hours! * 60 + minutes!) % 60,
      ...[times, times, times, times, plus, times],
    ],
  ],
  [
    "cm1",
    cm1Problems,
    [
      ...[plus, times, shared],
      (one, parts, packet) => (packet! * one!) / parts!,
      (few, cost, more) => (cost! / few!) * more!,
      (side) => side! * 4,
      times,
      (hours, minutes) => hours! * 60 + minutes!,
      times,
      (money, books, price) => money! - books! * price!,
      (metres) => metres! * 100,
      (length, width) => length! + width! + length! + width!,
      (parts, cherries) => cherries! / parts!,
      times,
      (people, flour, guests) => (flour! / people!) * guests!,
      (side) => side! * side!,
      (price, monday, tuesday) => price! * monday! + price! * tuesday!,
      (kilometres) => kilometres! * 1000,
      ...[times, minus, times, missingMinutes],
      (h1, m1, h2, m2, hours) => 60 * (h1! + h2! - hours!) + m1! + m2!,
      (days, hours) => days! * 24 + hours!,
      ...[times, times, times, times, times],
    ],
  ],
];

/**
 * Reads runs of digits only: a minus sign is lost, and "2.5" would count as 2 and 5.
 */
const numbersIn = (text: string): number[] => (text.match(/\d+/g) ?? []).map(Number);
const unfilled = /undefined|null|NaN|\[object|[{}$]/;
/**
 * The lookbehind keeps "21 billes" and "0,1" out. A singular noun that ends in s, such as "1
 * repas", matches too.
 */
const onePlural = /(?<![\d.,/])1 \p{L}+s\b/u;

/** Lists the mistakes in one problem. */
function* faultsOf(problem: WordProblem, solve: Solve): Generator<string> {
  // A fraction such as "5/10" becomes NaN. The comparison with the calculation then stays silent,
  // and the check for a whole number reports it.
  const answer = Number(problem.answer);
  const versions = LANGS.map((language) => presentWordProblem(problem, language));
  const shown = numbersIn(versions[0]!.text);
  // The tolerance absorbs rounding from calculations that divide before they multiply.
  if (Math.abs(solve(...shown) - answer) > 1e-9) yield "another answer is right";
  if (!Number.isInteger(answer) || answer < 0) yield "no whole answer";
  if (new Set(versions.map(({ text, hint }) => text + hint)).size < LANGS.length) yield "not translated";
  for (const { context, text, unit, hint } of versions) {
    // The answer stands directly before its unit, so that `onePlural` also sees a wrong pair such
    // as "1 billes".
    const whole = `${text} ${hint} ${answer} ${unit}`;
    if (String(numbersIn(text)) !== String(shown)) yield `other numbers: ${text}`;
    if (!(context && text && unit && hint) || unfilled.test(whole)) yield `unfinished: ${whole}`;
    if (onePlural.test(whole)) yield `one of many: ${whole}`;
  }
}

test.each(lists)("%s: the shown numbers lead to the answer in every language", (_level, list, solutions) => {
  const factories = list();
  // Without equal lengths, a factory could be left without a calculation.
  expect(factories).toHaveLength(solutions.length);
  const faults = factories.flatMap((factory, index) =>
    Array.from({ length: 500 }, factory).flatMap((problem) =>
      [...faultsOf(problem, solutions[index]!)].map((fault) => `${fault} (${problem.text} ${problem.answer})`),
    ),
  );
  expect(faults.slice(0, 5)).toEqual([]);
});
