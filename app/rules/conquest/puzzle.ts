// Makes a target and the three numbers that lead to it.
import { type Draw, type RandomSource, shuffled } from "../draws.ts";
import { type ConquestPuzzle, type SolutionStep, validateSolution } from "./calculation.ts";
import { type ConquestLevelConfig, type ConquestOperation, getLevelConfig } from "./conquest-levels.ts";

/** `first` combines `a` and `b`, `second` combines their result with `c`. */
type Construction = readonly [a: number, b: number, c: number, first: ConquestOperation, second: ConquestOperation];

/** Each number takes exactly one call of the source, so that one seed gives the same board everywhere. */
export const drawFromSource =
  (random: RandomSource): Draw =>
  (min, max) => {
    const value = random();
    if (!(value >= 0 && value < 1)) throw new RangeError("Tirage aléatoire invalide");
    return min + Math.floor(value * (max - min + 1));
  };

function drawFirstYear(draw: Draw, max: number): Construction {
  const takesAway = draw(0, 1) === 1;
  const a = draw(1, max);
  const b = draw(1, max);
  return takesAway ? [a, b, draw(1, Math.min(max, a + b - 1)), "+", "−"] : [a, b, draw(1, max), "+", "+"];
}

function drawConstruction(draw: Draw, { level, operandMax: max, factorMax }: ConquestLevelConfig): Construction {
  if (level === "ce1") return drawFirstYear(draw, max);
  const kind = draw(0, 3);
  if (kind === 0) return [draw(1, max), draw(1, max), draw(1, max), "+", "+"];
  if (kind === 1) {
    // Younger pupils multiply a sum that is still in the multiplication tables.
    const addend = level === "ce2" ? 5 : max;
    return [draw(1, addend), draw(1, addend), draw(2, factorMax), "+", "×"];
  }
  if (kind === 2) {
    const a = draw(3, max);
    return [a, draw(1, a - 1), draw(2, factorMax), "−", "×"];
  }
  const quotient = draw(2, max);
  const divisor = draw(2, factorMax);
  return [quotient * divisor, divisor, draw(1, max), "÷", "+"];
}

export function createPuzzle(level: string, random: RandomSource = Math.random): ConquestPuzzle {
  const config = getLevelConfig(level);
  const draw = drawFromSource(random);
  const [a, b, c, first, second] = drawConstruction(draw, config);
  const order = shuffled([0, 1, 2], draw);
  const numbers = order.map((position) => [a, b, c][position]!);
  const solutionSteps: SolutionStep[] = [
    { left: order.indexOf(0), right: order.indexOf(1), operation: first },
    { left: 3, right: order.indexOf(2), operation: second },
  ];
  const puzzle = { level, numbers, target: 0, operations: config.operations, solutionSteps, solution: "" };
  const { value, expression } = validateSolution(puzzle, solutionSteps);
  if (value === undefined) throw new Error("L'énigme générée doit posséder une construction exacte.");
  return { ...puzzle, target: value, solution: `${expression} = ${value}` };
}
