// Solves a grid as a player does, through equations that lack only one number, and chooses blanks that can be solved this way.
import { shuffled } from "../draws.ts";
import { crossmathCalculationValue } from "./crossmath-equations.ts";
import {
  type CellPlace,
  type CrossmathEquation,
  type CrossmathPuzzle,
  createCrossmathGrid,
  numberCells,
  numbersOf,
} from "./crossmath-grid.ts";
import type { CrossmathOperator } from "./crossmath-levels.ts";

interface CrossmathReasoning {
  solved: boolean;
  steps: { equationIndex: number; index: number; value: number; depth: number }[];
  /** Blanks that could not be solved. */
  unresolved: number[];
  /** Blanks that belong to two equations. */
  sharedBlanks: number;
  multiBlankEquations: number;
  /** The longest chain of steps that depend on each other. */
  maxDepth: number;
}

type Known = number | null;

function solveFor([a, b, r]: readonly [Known, Known, Known], op: string): number {
  if (r === null) return a === null || b === null ? Number.NaN : crossmathCalculationValue(a, op, b);
  if (a === null && b !== null)
    return op === "+" ? r - b : op === "−" ? r + b : op === "×" ? r / b : op === "÷" ? r * b : Number.NaN;
  if (b === null && a !== null)
    return op === "+" ? r - a : op === "−" ? a - r : op === "×" ? r / a : op === "÷" ? a / r : Number.NaN;
  return Number.NaN;
}

/** The only missing number of an equation. Null when none or several are missing, or when no grid can contain it. */
export function crossmathMissingValue(numbers: readonly [Known, Known, Known], op: string): number | null {
  const value = solveFor(numbers, op);
  return Number.isInteger(value) && value >= 1 && value <= 999 ? value : null;
}

export function getCrossmathReasoning({ grid, equations, answers }: CrossmathPuzzle): CrossmathReasoning {
  const found: Known[] = answers.map(() => null);
  const depths = answers.map(() => 0);
  const incidence = answers.map(() => 0);
  const lines = equations.map((equation) => {
    const cells = numbersOf(equation).map(({ place: [row, col] }) => grid[row]![col]!);
    const blanks = cells.flatMap(({ fixed, blankIdx }) => (fixed || blankIdx === undefined ? [] : [blankIdx]));
    for (const blank of blanks) incidence[blank]!++;
    return { op: equation.op, cells, blanks };
  });

  const steps: CrossmathReasoning["steps"] = [];
  let isSound = true;
  for (let wasUseful = true; wasUseful; ) {
    wasUseful = false;
    lines.forEach(({ op, cells, blanks }, equationIndex) => {
      const numbers = cells.map(({ fixed, value, blankIdx }) => (fixed ? (value as number) : found[blankIdx!]!));
      const [a, b, r] = numbers as [Known, Known, Known];
      if (a !== null && b !== null && r !== null) {
        if (crossmathCalculationValue(a, op, b) !== r) isSound = false;
        return;
      }
      const value = crossmathMissingValue([a, b, r], op);
      if (value === null) return;
      const index = blanks.find((blank) => found[blank] === null)!;
      const depth = 1 + Math.max(0, ...blanks.filter((blank) => blank !== index).map((blank) => depths[blank]!));
      found[index] = value;
      depths[index] = depth;
      steps.push({ equationIndex, index, value, depth });
      wasUseful = true;
    });
  }

  const unresolved = found.flatMap((value, blank) => (value === null ? [blank] : []));
  return {
    solved: isSound && unresolved.length === 0,
    steps,
    unresolved,
    sharedBlanks: incidence.filter((count) => count >= 2).length,
    multiBlankEquations: lines.filter(({ blanks }) => blanks.length >= 2).length,
    maxDepth: Math.max(0, ...depths),
  };
}

export const crossmathExpertReasoningValid = (reasoning: CrossmathReasoning): boolean =>
  reasoning.solved && reasoning.sharedBlanks >= 2 && reasoning.multiBlankEquations >= 2 && reasoning.maxDepth >= 3;

/** Whether a blank belongs to an equation with this operation. */
const asksFor = ({ grid, equations }: CrossmathPuzzle, operation: CrossmathOperator) =>
  equations.some(
    (equation) =>
      equation.op === operation &&
      numbersOf(equation).some(({ place: [row, col] }) => grid[row]![col]!.fixed === false),
  );

const ATTEMPTS = 24;

/** Chooses linked blanks that can all be solved by reasoning. Null when none were found. */
export function chooseCrossmathExpertBlanks(
  equations: readonly CrossmathEquation[],
  size: number,
  requiredOperations: readonly CrossmathOperator[],
): CrossmathPuzzle | null {
  const cells = numberCells(equations);
  for (let attempt = 0; attempt < ATTEMPTS; attempt++) {
    const share = [0.5, 0.55, 0.6][attempt % 3]!;
    let hidden: CellPlace[] = shuffled(cells).slice(0, Math.max(5, Math.floor(cells.length * share)));
    while (hidden.length >= 5) {
      const puzzle = createCrossmathGrid(equations, size, "expert", hidden);
      const reasoning = getCrossmathReasoning(puzzle);
      if (crossmathExpertReasoningValid(reasoning) && requiredOperations.every((op) => asksFor(puzzle, op)))
        return puzzle;
      // The grid is solved but too easy, so revealing more numbers would not help.
      if (reasoning.solved || !reasoning.unresolved.length) break;
      const stuck = reasoning.unresolved[attempt % reasoning.unresolved.length];
      hidden = hidden.filter((_, blank) => blank !== stuck);
    }
  }
  return null;
}
