/*
 * Builds a random chain of operations and the written steps that explain it. Each link starts from
 * the result of the link before, and the second number is picked from those that suit the current
 * value, so that subtraction stays above zero and division comes out even. The running value
 * therefore remains a positive whole number. The same links supply both the texts shown to the
 * player and the explanation, so the two cannot differ.
 */
import { NIVEAUX, type Niveau } from "../../core/catalogue/tables.ts";
import { runtimeUi } from "../../core/language/runtime-texts.ts";
import { chance, type Draw, drawOne } from "../../rules/draws.ts";

type Sign = "+" | "−" | "×" | "÷";

interface Link {
  before: number;
  op: Sign;
  operand: number;
  result: number;
}

export interface ChainQuestion {
  /** The first number, followed by one operation for each step, for example "× 3". */
  steps: { display: string }[];
  /**
   * The result of the last entry in `work`.
   */
  answer: number;
  work: Link[];
}

const from = (min: number, max: number): number[] =>
  Array.from({ length: Math.max(0, max - min + 1) }, (_, i) => min + i);

/** For each operation: the possible second numbers for a value, and the calculation. */
const OPERATIONS: Readonly<
  Record<Sign, [operands: (value: number) => number[], apply: (a: number, b: number) => number]>
> = {
  "+": [() => from(1, 20), (a, b) => a + b],
  "−": [(value) => from(1, Math.min(value - 1, 20)), (a, b) => a - b],
  "×": [() => from(2, 5), (a, b) => a * b],
  "÷": [(value) => from(2, 10).filter((divisor) => value % divisor === 0), (a, b) => a / b],
};
const SIGNS = Object.keys(OPERATIONS) as Sign[];

function drawLink(before: number, draw: Draw): Link {
  const op = drawOne(draw, SIGNS);
  const [operands, apply] = OPERATIONS[op];
  const possible = operands(before);
  // Nothing can be subtracted from 1, and a number may have no divisor up to 10.
  if (possible.length === 0) {
    const operand = op === "÷" ? draw(1, 5) : 1;
    // Replaces the drawn operation by an addition: 13 has no divisor from 2 to 10, so a drawn "÷"
    // becomes, for example, 13 + 4 = 17.
    return { before, op: "+", operand, result: before + operand };
  }
  // The limit of 1000 is a preference. From 400 only × 2 remains for a multiplication, but from
  // 600 no factor stays below it, and then the full list is used.
  const small = possible.filter((operand) => apply(before, operand) < 1000);
  const operand = drawOne(draw, small.length > 0 ? small : possible);
  return { before, op, operand, result: apply(before, operand) };
}

export function genererChaine(niveau: Niveau, draw: Draw = chance): ChainQuestion {
  // Counts operations, not numbers: 4 or 5 for the "Collège" group, 5 or 6 for the others. `steps`
  // has one entry more, for the starting number.
  const length = draw(4, 5) + (NIVEAUX[niveau].groupe === "Collège" ? 0 : 1);
  let answer = draw(5, 30);
  const steps = [{ display: String(answer) }];
  const work: Link[] = [];
  while (work.length < length) {
    const link = drawLink(answer, draw);
    work.push(link);
    steps.push({ display: `${link.op} ${link.operand}` });
    answer = link.result;
  }
  return { steps, answer, work };
}

export const getChainLearningSteps = ({ work, answer }: ChainQuestion): string[] => [
  ...work.map(({ before, op, operand, result }) => `${before} ${op} ${operand} = ${result}`),
  runtimeUi("Le résultat final de la chaîne est {v0}.", { v0: answer }),
];
