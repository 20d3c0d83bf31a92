import type { Calculation } from "./crossmath-equations.ts";
import { CROSSMATH_DIFFICULTIES, type CrossmathCalculation, type CrossmathDifficulty } from "./crossmath-levels.ts";

export type Direction = "h" | "v";

/** An equation takes five cells: a, operator, b, "=", r. */
export interface CrossmathEquation extends Calculation {
  dir: Direction;
  row: number;
  col: number;
}

export interface CrossmathCell {
  type: "empty" | "number" | "op" | "eq";
  value?: number | string;
  /** True for a visible number, false for a blank. */
  fixed?: boolean;
  /** The index of the blank in the list of blanks. */
  blankIdx?: number;
}

export type CellPlace = readonly [row: number, col: number];

export interface CrossmathPuzzle {
  grid: CrossmathCell[][];
  blanks: { gridRow: number; gridCol: number; answer: number }[];
  /** In the order of the blanks. */
  answers: number[];
  difficulty: CrossmathDifficulty;
  calculationLevel: CrossmathCalculation;
  lives: number | null;
  gridSize: number;
  /** The only source for which cells form an equation: neighbouring cells may belong to different ones. */
  equations: CrossmathEquation[];
}

/** The cell at this step of the equation, starting at 0. */
export const cellAt = ({ dir, row, col }: Pick<CrossmathEquation, "dir" | "row" | "col">, step: number): CellPlace =>
  dir === "h" ? [row, col + step] : [row + step, col];

export const numbersOf = (equation: CrossmathEquation): { place: CellPlace; value: number }[] => [
  { place: cellAt(equation, 0), value: equation.a },
  { place: cellAt(equation, 2), value: equation.b },
  { place: cellAt(equation, 4), value: equation.r },
];

/** Every cell with a number once, in the order of the equations. */
export function numberCells(equations: readonly CrossmathEquation[]): CellPlace[] {
  const cells = new Map<string, CellPlace>();
  for (const { place } of equations.flatMap(numbersOf)) if (!cells.has(`${place}`)) cells.set(`${place}`, place);
  return [...cells.values()];
}

export function createCrossmathGrid(
  equations: readonly CrossmathEquation[],
  size: number,
  difficulty: CrossmathDifficulty,
  hiddenCells: readonly CellPlace[],
  calculationLevel: CrossmathCalculation = "classique",
): CrossmathPuzzle {
  const grid = Array.from({ length: size }, () =>
    Array.from({ length: size }, (): CrossmathCell => ({ type: "empty" })),
  );
  const write = ([row, col]: CellPlace, cell: CrossmathCell) => {
    grid[row]![col] = { ...cell, fixed: true };
  };
  for (const equation of equations) {
    for (const { place, value } of numbersOf(equation)) write(place, { type: "number", value });
    write(cellAt(equation, 1), { type: "op", value: equation.op });
    write(cellAt(equation, 3), { type: "eq", value: "=" });
  }
  const blanks = hiddenCells.map(([gridRow, gridCol], blankIdx) => {
    const cell = grid[gridRow]![gridCol]!;
    Object.assign(cell, { fixed: false, blankIdx });
    return { gridRow, gridCol, answer: cell.value as number };
  });
  return {
    grid,
    blanks,
    answers: blanks.map(({ answer }) => answer),
    difficulty,
    calculationLevel,
    lives: CROSSMATH_DIFFICULTIES[difficulty].lives,
    gridSize: size,
    equations: [...equations],
  };
}
