// "-" is the sign of a negative number, "−" the operation: X − 15 = -12.
import type { Niveau } from "../../core/catalogue/tables.ts";
import { runtimeUi } from "../../core/language/runtime-texts.ts";
import { chance, type Draw } from "../../rules/draws.ts";

/** a × X + b = c */
interface Linear {
  /**
   * Never 0 in the equations generated here, so there is exactly one solution and the explanation
   * can divide by it.
   */
  a: number;
  b: number;
  c: number;
}

/** a1 × X + b1 × Y = c1, and the same with a2, b2 and c2. */
interface Pair {
  a1: number;
  b1: number;
  c1: number;
  a2: number;
  b2: number;
  c2: number;
}

/**
 * `eq2` and `y` are null together. The game tells the two kinds apart by these nulls, while the
 * explanation uses `display`.
 */
interface OneUnknown {
  display: "simple";
  eq1: string;
  eq2: null;
  x: number;
  y: null;
  /**
   * Holds the multiplied-out form even when the equation is shown with a bracket. For 3 × (X + 2)
   * − 4 = 17 it is a = 3, b = 2, c = 17, and the −4 is kept in `expanded.b`.
   */
  coefficients: Linear;
  /** If set, the equation is shown as a × (X + offset) + b = c. */
  expanded: { a: number; offset: number; b: number } | null;
}

interface TwoUnknowns {
  display: "system";
  eq1: string;
  eq2: string;
  x: number;
  y: number;
  coefficients: Pair;
}

export type EquationQuestion = OneUnknown | TwoUnknowns;

/**
 * Gives " + 4" for 4, " − 4" for −4 and nothing for 0. The sign is written as an operation with
 * spaces around it, so `calculation` can split it off and colour it.
 */
const equationSignedOffset = (value: number): string => (value === 0 ? "" : value > 0 ? ` + ${value}` : ` − ${-value}`);

/**
 * `size` must not be 0. The callers draw it from 1 upwards, so factors and offsets cannot vanish.
 */
const withSign = (draw: Draw, size: number): number => (draw(0, 1) ? size : -size);

/**
 * A factor of 1 is left out, giving "X + 4", but −1 is written in full as "-1 × X". The text must
 * keep " = " between its two sides, because `stepsOfOne` cuts the left side off there.
 */
function simple(x: number, coefficients: Linear, expanded: OneUnknown["expanded"] = null): OneUnknown {
  const { a, b, c } = coefficients;
  const left = expanded
    ? `${expanded.a} × (X${equationSignedOffset(expanded.offset)})${equationSignedOffset(expanded.b)}`
    : `${a === 1 ? "" : `${a} × `}X${equationSignedOffset(b)}`;
  return { display: "simple", eq1: `${left} = ${c}`, eq2: null, x, y: null, coefficients, expanded };
}

/** An equation with a single operation: X + 4 = 9, X − 4 = 5 or 3 × X = 12. */
function missingNumber(draw: Draw, largest: number, largestAdded: number, largestFactor: number): OneUnknown {
  // For a subtraction the drawn number becomes the right side and X is the sum, so no negative
  // number appears. X can therefore exceed `largest`: with 20 and 30 it reaches 50.
  const kind = draw(0, 2);
  const number = draw(1, largest);
  if (kind === 2) {
    const a = draw(2, largestFactor);
    return simple(number, { a, b: 0, c: a * number });
  }
  const added = draw(1, largestAdded);
  return kind === 0
    ? simple(number, { a: 1, b: added, c: number + added })
    : simple(number + added, { a: 1, b: -added, c: number });
}

function linear(draw: Draw, factored: boolean): OneUnknown {
  // X is drawn first and the right side calculated from it, so the solution is a whole number.
  const x = draw(-12, 12);
  const a = withSign(draw, draw(1, 5));
  const b = draw(-20, 20);
  if (!factored) return simple(x, { a, b, c: a * x + b });
  const offset = withSign(draw, draw(1, 6));
  // Multiplying out a × (X + offset) + b adds a × offset to the constant. With a = 3, offset = 2
  // and b = −4 it is 2, and X = 5 gives 17 in both forms.
  const constant = b + a * offset;
  return simple(x, { a, b: constant, c: a * x + constant }, { a, offset, b });
}

/** A term as written in the equations of a system, for example "3X". */
const term = (factor: number, name: string) => (factor === 1 ? name : `${factor}${name}`);

function system(draw: Draw): TwoUnknowns {
  const [x, y] = [draw(1, 20), draw(1, 20)];
  const [a1, b1] = [draw(1, 5), draw(1, 5)];
  // Starts as a copy of the first pair, so the loop condition holds and at least one new pair is
  // drawn. Proportional pairs such as 1, 2 and 2, 4 are drawn again, at most 20 times. The
  // fallback differs only in the factor of X, which is enough because b1 is at least 1.
  let [a2, b2] = [a1, b1];
  for (let tries = 0; tries < 20 && a1 * b2 === a2 * b1; tries++) [a2, b2] = [draw(1, 5), draw(1, 5)];
  // Makes sure that the system has exactly one solution.
  if (a1 * b2 === a2 * b1) [a2, b2] = [a1 + 1, b1];
  const [c1, c2] = [a1 * x + b1 * y, a2 * x + b2 * y];
  const line = (a: number, b: number, c: number) => `${term(a, "X")} + ${term(b, "Y")} = ${c}`;
  const coefficients = { a1, b1, c1, a2, b2, c2 };
  return { display: "system", eq1: line(a1, b1, c1), eq2: line(a2, b2, c2), x, y, coefficients };
}

export function genererEquation2(niveau: Niveau, draw: Draw = chance): EquationQuestion {
  // The first four levels have one unknown; the remaining ones all get systems.
  switch (niveau) {
    case "6eme":
      return missingNumber(draw, 10, 10, 5);
    case "5eme":
      return missingNumber(draw, 20, 30, 9);
    case "4eme":
    case "3eme":
      return linear(draw, niveau === "3eme");
    default:
      return system(draw);
  }
}

function stepsOfOne({ eq1, x, coefficients: { a, b, c }, expanded }: OneUnknown): string[] {
  const alone = c - b;
  const steps: string[] = [];
  if (expanded) {
    const left = eq1.slice(0, eq1.indexOf(" = "));
    const equation = `${left} = ${a} × X${equationSignedOffset(b)}`;
    steps.push(runtimeUi("On développe : {equation}.", { equation }));
  }
  // Moves b to the other side with its sign reversed: b = 2 and c = 17 give "17 − 2 = 15". When b
  // is 0, neither of the next two steps is added.
  const undone = { value: Math.abs(b), calculation: `${c}${equationSignedOffset(-b)} = ${alone}` };
  if (b > 0) steps.push(runtimeUi("On retire {value} des deux côtés : {calculation}.", undone));
  if (b < 0) steps.push(runtimeUi("On ajoute {value} des deux côtés : {calculation}.", undone));
  return [
    ...steps,
    runtimeUi("Il reste {equation}.", { equation: `${a} × X = ${alone}` }),
    runtimeUi("On divise par {value} : X = {answer}.", { value: a, answer: x }),
    runtimeUi("Vérification : {equation}.", { equation: `${a} × (${x})${equationSignedOffset(b)} = ${c}` }),
  ];
}

function stepsOfTwo({ x, y, coefficients }: TwoUnknowns): string[] {
  const { a1, b1, c1, a2, b2, c2 } = coefficients;
  const check = (a: number, b: number, c: number) => `${a} × ${x} + ${b} × ${y} = ${c}`;
  return [
    runtimeUi(
      "On multiplie la première équation par {first} et la seconde par {second} : les coefficients de Y deviennent égaux.",
      { first: b2, second: b1 },
    ),
    runtimeUi("On soustrait les deux équations : {equation}. Donc X = {answer}.", {
      equation: `${a1 * b2 - a2 * b1} × X = ${c1 * b2 - c2 * b1}`,
      answer: x,
    }),
    runtimeUi("On remplace X dans la première équation : {equation}. Donc Y = {answer}.", {
      equation: `${a1} × ${x} + ${b1} × Y = ${c1}`,
      answer: y,
    }),
    runtimeUi("Vérification : {first} et {second}.", { first: check(a1, b1, c1), second: check(a2, b2, c2) }),
  ];
}

export const getEquationLearningSteps = (equation: EquationQuestion): string[] =>
  equation.display === "system" ? stepsOfTwo(equation) : stepsOfOne(equation);
