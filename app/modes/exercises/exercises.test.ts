/*
 * Plays random questions of four number games and solves them again from their terms or displayed
 * text, so that a wrong or ambiguous answer shows up. An entry of `games` returns an empty string
 * for a good question and a description for a bad one, and the single test at the end collects
 * these descriptions. Texts are turned into JavaScript functions by `calculated`, which keeps them
 * in the shared map `read`. Sequences are instead checked by trying numbers in the gap against
 * `RULES`.
 */
import { expect, test } from "vitest";
import { NIVEAUX, type Niveau } from "../../core/catalogue/tables.ts";
import { genererChaine, getChainLearningSteps } from "./chains.ts";
import { genererEquation2, getEquationLearningSteps } from "./equations.ts";
import { genererSuite, getSequenceLearningSteps } from "./sequences.ts";
import { genClmQuestion } from "./time-attack.ts";

const LEVELS = Object.keys(NIVEAUX) as Niveau[];
const ADVANCED = LEVELS.slice(4);

type Calculation = (x: number, y: number) => number;
/**
 * Compiled calculations by their text. X and Y are passed on each call and are not part of the
 * key, so one entry serves all values of the unknowns.
 */
const read = new Map<string, Calculation>();

/** The value of a calculation as a pupil reads it. */
function calculated(text: string, x = 0, y = 0): number {
  const known = read.get(text);
  if (known) return known(x, y);
  const signs: Record<string, string> = { "×": "*", "÷": "/", "−": "-" };
  // A digit directly before an unknown is a product, and the typographic signs are not JavaScript
  // operators: "3X − 2Y" becomes "3*X - 2*Y".
  const code = text.replace(/(\d)([XY])/g, "$1*$2").replace(/[×÷−]/g, (sign) => signs[sign]!);
  const calculation = new Function("X", "Y", `return ${code}`) as Calculation;
  read.set(text, calculation);
  return calculation(x, y);
}

/** Every "3 × 4 + 5 = 17" of an explanation that is not true. */
const untrue = (steps: string[], x = 0, y = 0): string[] =>
  steps
    .flatMap((step) => step.match(/[-(\dXY][-+−×÷() \dXY]*(?: = [-+−×÷() \dXY]*[\dXY)])+/g) ?? [])
    .filter((equation) => new Set(equation.split(" = ").map((side) => calculated(side, x, y))).size > 1);

/**
 * The primes below 100. For 2 the list of divisors is empty, so `every` accepts it.
 */
const PRIMES = Array.from({ length: 100 }, (_, n) => n).filter(
  (n) => n > 1 && Array.from({ length: n - 2 }, (_, i) => i + 2).every((divisor) => n % divisor > 0),
);

/** The rules that a pupil knows: what has to hold at each place of a row. */
const RULES: ((row: number[], i: number) => boolean)[] = [
  (row, i) => i < 2 || row[i]! - row[i - 1]! === row[1]! - row[0]!,
  (row, i) => i < 2 || row[i]! / row[i - 1]! === row[1]! / row[0]!,
  (row, i) => i < 1 || row[i]! - row[i - 1]! === i,
  (row, i) => i < 2 || row[i]! === row[i - 1]! + row[i - 2]!,
  (row, i) => i < 3 || row[i]! - row[i - 1]! === row[i - 2]! - row[i - 3]!,
  (row, i) => row[i] === PRIMES[PRIMES.indexOf(row[0]!) + i],
];

/** All that can stand in the gap. */
function readings(seq: number[], gap: number): number[] {
  // The gap needs a neighbour on both sides. At either end one of them is undefined, the limits
  // become NaN and nothing is found.
  const [before, after] = [seq[gap - 1]!, seq[gap + 1]!];
  const row = [...seq];
  const fits = (rule: (typeof RULES)[number]) => row.every((_, i) => rule(row, i));
  const found: number[] = [];
  // The difference of the neighbours is included because in a sum sequence the second number can
  // be smaller than the first: 5, ?, 8 also allows 3, since 5 + 3 = 8.
  for (let value = Math.min(before, after, Math.abs(after - before)); value <= Math.max(before, after); value++) {
    row[gap] = value;
    // `some` adds a value once, even when several rules accept it.
    if (RULES.some(fits)) found.push(value);
  }
  return found;
}

const games: [string, readonly Niveau[], (level: Niveau, round: number) => string][] = [
  [
    "sequences",
    LEVELS,
    (level) => {
      const suite = genererSuite(level);
      const { seq, hideIdx, answer } = suite;
      const possible = readings(seq, hideIdx);
      const whole = seq.every((term) => Number.isInteger(term) && term >= 0 && term <= 10_000);
      const told = getSequenceLearningSteps(suite).length === 3;
      // Comparing as text also rejects ambiguous gaps: the readings 7 and 9 give "7,9", which
      // differs from "7".
      return String(possible) === String(answer) && whole && told ? "" : `${seq} (${answer}): ${possible}`;
    },
  ],
  [
    "chains",
    ADVANCED,
    (level) => {
      const chain = genererChaine(level);
      const [start, ...operations] = chain.steps.map(({ display }) => display);
      const values = [Number(start)];
      // The previous result takes the place of X, so "× 3" after 4 is calculated as "X × 3" with X
      // = 4.
      for (const operation of operations) values.push(calculated(`X ${operation}`, values.at(-1)));
      const whole = values.every((value) => Number.isInteger(value) && value > 0);
      const steps = getChainLearningSteps(chain);
      const told = steps.length === chain.steps.length && untrue(steps).length === 0;
      return whole && values.at(-1) === chain.answer && told ? "" : [start, ...operations, ...steps].join(" ");
    },
  ],
  [
    "time attack",
    ADVANCED,
    (level, round) => {
      const { texte, answer } = genClmQuestion(level, round % 20);
      return calculated(texte) === answer && Number.isInteger(answer) && answer > 0 ? "" : `${texte} = ${answer}`;
    },
  ],
  [
    "equations",
    ADVANCED,
    (level) => {
      const equation = genererEquation2(level);
      const { x, y, eq1, eq2 } = equation;
      // How much each unknown weighs, read from the text itself.
      const [first, second] = [eq1, eq2 ?? "Y = 0"].map((line) => {
        const [left, right] = line.split(" = ") as [string, string];
        const rest = calculated(left);
        // The left side is linear, so setting one unknown to 1 and subtracting the constant gives
        // its coefficient. "3X + 5 = 20" gives a = 3, b = 0 and c = 15, hence X = 5.
        return { a: calculated(left, 1) - rest, b: calculated(left, 0, 1) - rest, c: Number(right) - rest };
      }) as [Record<"a" | "b" | "c", number>, Record<"a" | "b" | "c", number>];
      // Zero means that the two lines do not have exactly one common solution, which counts as a
      // fault below.
      const crossing = first.a * second.b - second.a * first.b;
      const solved = (first.c * second.b - second.c * first.b) / crossing === x;
      const checked = [first, second].every(({ a, b, c }) => a * x + b * (y ?? 0) === c);
      const steps = getEquationLearningSteps(equation);
      const told = untrue(steps, x, y ?? 0).length === 0;
      return crossing && solved && checked && told ? "" : [eq1, eq2, x, y, ...steps].join(" | ");
    },
  ],
];

test.each(games)("%s: the stated answer, and no other, solves what is shown", (_name, levels, faultOf) => {
  const faults = new Set<string>();
  // Stops early at five different faults, so a broken generator gives a short report.
  for (let round = 0; round < 100_000 && faults.size < 5; round++) {
    const fault = faultOf(levels[round % levels.length]!, round);
    if (fault) faults.add(fault);
    // Random texts rarely repeat, so the map is emptied before it grows without limit.
    if (read.size > 50_000) read.clear();
  }
  expect([...faults]).toEqual([]);
});
