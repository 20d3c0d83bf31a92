// Makes a grid from one equation in the middle. Each further equation crosses a number that is already placed.
import { chance, shuffled } from "../draws.ts";
import {
  type Calculation,
  type CrossmathEquationGenerator,
  createCrossmathEquationGenerator,
  type Position,
} from "./crossmath-equations.ts";
import { genererGrilleSecoursChiffresCroises, genererMiniGrilleChiffresCroises } from "./crossmath-fallback.ts";
import {
  type CellPlace,
  type CrossmathEquation,
  type CrossmathPuzzle,
  cellAt,
  createCrossmathGrid,
  type Direction,
  numberCells,
  numbersOf,
} from "./crossmath-grid.ts";
import {
  CROSSMATH_DIFFICULTIES,
  type CrossmathOperator,
  type CrossmathScreen,
  getCrossmathCalculationConfig,
  isCrossmathDifficulty,
} from "./crossmath-levels.ts";
import { chooseCrossmathExpertBlanks, getCrossmathReasoning } from "./crossmath-reasoning.ts";

const POSITIONS: readonly Position[] = [0, 1, 2];
/**
 * Counts successful turns as well, so growth ends even if the other two limits are not reached.
 */
const TURNS = 300;
/**
 * Consecutive attempts that placed no equation. After `STUCK` of them a separate equation is placed; after `FULL` the grid is
 * complete.
 */
const STUCK = 15;
const FULL = 40;
/** How many choices of blanks are tried to find one that can be solved without guessing. */
const CHOICES = 30;

/**
 * The working state while a grid grows. Both lists must change together, which is why place()
 * writes them.
 */
interface Sheet {
  size: number;
  /** Numbers, operators and "=" of all cells, row by row. */
  cells: (number | string | undefined)[];
  equations: CrossmathEquation[];
}

/**
 * The five cells in reading order. Numbers stand at steps 0, 2 and 4, so position p of a
 * calculation is at step 2 × p.
 */
const contentsOf = ({ a, op, b, r }: Calculation) => [a, op, b, "=", r];

/**
 * Cells outside the grid read as empty. Without the column check, a column equal to the size would
 * read the first cell of the next row.
 */
function at({ size, cells }: Sheet, [row, col]: CellPlace): number | string | undefined {
  return row >= 0 && col >= 0 && row < size && col < size ? cells[row * size + col] : undefined;
}

/** Equations may only cross at equal numbers, and none may directly continue another. */
function canPlace(sheet: Sheet, equation: CrossmathEquation): boolean {
  const [lastRow, lastCol] = cellAt(equation, 4);
  // Must be tested explicitly, because at() reports places outside the grid as empty.
  if (equation.row < 0 || equation.col < 0 || lastRow >= sheet.size || lastCol >= sheet.size) return false;
  // The cells just before and just after the equation must be free, or two equations in one line
  // would read as one.
  if (at(sheet, cellAt(equation, -1)) !== undefined || at(sheet, cellAt(equation, 5)) !== undefined) return false;
  return contentsOf(equation).every((content, step) => {
    const present = at(sheet, cellAt(equation, step));
    // Signs never overlap, not even two equal ones: only a number may be shared.
    return present === undefined || (typeof present === "number" && present === content);
  });
}

/**
 * Writes without checking, so canPlace must have agreed unless the sheet is still empty. At a
 * crossing, the shared number is overwritten with itself.
 */
function place(sheet: Sheet, equation: CrossmathEquation): void {
  contentsOf(equation).forEach((content, step) => {
    const [row, col] = cellAt(equation, step);
    sheet.cells[row * sheet.size + col] = content;
  });
  sheet.equations.push(equation);
}

/** An equation that crosses one of the placed numbers. */
function crossing(sheet: Sheet, dir: Direction, generator: CrossmathEquationGenerator): CrossmathEquation | undefined {
  // Both orders are random, and the first candidate that fits is taken.
  for (const [row, col] of shuffled(numberCells(sheet.equations)))
    for (const position of shuffled(POSITIONS)) {
      // Moves back from the crossed number to the start of the equation. A number in column 6 that
      // serves as the result (position 2) gives the start column 6 − 4 = 2.
      const start = dir === "h" ? { row, col: col - 2 * position } : { row: row - 2 * position, col };
      const found = generator.withValue(at(sheet, [row, col]) as number, position);
      if (!found) continue;
      const equation = { dir, ...start, ...found };
      if (canPlace(sheet, equation)) return equation;
    }
  return;
}

/** An equation that crosses no other. */
function apart(sheet: Sheet, dir: Direction, generator: CrossmathEquationGenerator): CrossmathEquation | undefined {
  const calculation = generator.free();
  // The last start that leaves room for five cells, and the last row or column: 8 and 12 for size
  // 13.
  const [along, across] = [sheet.size - 5, sheet.size - 1];
  for (let attempt = 0; attempt < 30; attempt++) {
    const [row, col] = dir === "h" ? [chance(0, across), chance(0, along)] : [chance(0, along), chance(0, across)];
    const equation = { dir, row, col, ...calculation };
    if (canPlace(sheet, equation)) return equation;
  }
  return;
}

/**
 * May return fewer equations than the minimum, so the caller has to count them.
 */
function grow(
  size: number,
  [fewest, most]: readonly [number, number],
  generator: CrossmathEquationGenerator,
  firstOperation?: CrossmathOperator,
): CrossmathEquation[] {
  const sheet: Sheet = { size, cells: [], equations: [] };
  // Starts near the middle, with a free column at both ends. For size 13 the start column is at
  // most 7, so the equation ends at column 11 or earlier.
  const [row, col] = [Math.floor(size / 2) - 2 + chance(0, 2), chance(1, Math.max(1, size - 6))];
  place(sheet, { dir: "h", row, col, ...generator.free(firstOperation) });
  let dir: Direction = "v";
  let fruitless = 0;
  for (let turn = 0; turn < TURNS && sheet.equations.length < most && fruitless <= FULL; turn++) {
    let next = crossing(sheet, dir, generator);
    // A failed crossing raises the counter even when no separate equation is allowed. Once the
    // minimum is reached, only crossings are added.
    if (!next && ++fruitless > STUCK && sheet.equations.length < fewest) next = apart(sheet, dir, generator);
    if (!next) continue;
    place(sheet, next);
    // The direction turns only after a success, so failed turns keep trying the same one.
    dir = dir === "v" ? "h" : "v";
    fruitless = 0;
  }
  return sheet.equations;
}

/** Chooses two numbers in five as blanks, with at least one in an equation of each required operation. */
function chooseBlanks(equations: readonly CrossmathEquation[], required: readonly CrossmathOperator[]): CellPlace[] {
  const cells = shuffled(numberCells(equations));
  const first = new Set(
    required.map((operation) => {
      const own = equations.filter(({ op }) => op === operation).flatMap(numbersOf);
      // Compares coordinates as text, since separate arrays are never equal by reference. It
      // returns the array from `cells` itself, which the lookups in `first` below rely on.
      return cells.find((cell) => own.some(({ place }) => `${place}` === `${cell}`));
    }),
  );
  const ordered = [...cells.filter((cell) => first.has(cell)), ...cells.filter((cell) => !first.has(cell))];
  // Required cells come first, so the cut cannot drop them: there are at most two, and at least
  // three blanks are asked for. From 20 numbers, 8 become blanks.
  return ordered.slice(0, Math.max(3, Math.floor(0.4 * cells.length)));
}

/**
 * Returns the last choice even if it cannot be solved without guessing, so that quality is likely
 * but not guaranteed.
 */
function fairest(choose: () => CrossmathPuzzle): CrossmathPuzzle {
  let puzzle = choose();
  for (let choice = 1; choice < CHOICES && !getCrossmathReasoning(puzzle).solved; choice++) puzzle = choose();
  return puzzle;
}

/** A new puzzle. When the random search finds none, a simple grid is returned. */
export function genererGrilleChiffresCroises(
  difficulty: unknown,
  calculationLevel: unknown = "classique",
  screen: CrossmathScreen = "wide",
): CrossmathPuzzle {
  if (difficulty === "initiation") return genererMiniGrilleChiffresCroises();
  const known = isCrossmathDifficulty(difficulty) ? difficulty : "facile";
  const { gridSize, eqTarget } = CROSSMATH_DIFFICULTIES[known][screen];
  const profile = getCrossmathCalculationConfig(known, calculationLevel);
  const level = profile.calculationLevel;
  const generator = createCrossmathEquationGenerator(profile);
  const isClassic = level === "classique";
  const required = isClassic ? [] : profile.ops.filter((op) => op === "×" || op === "÷");

  for (let attempt = 0; attempt < (isClassic ? 60 : 12); attempt++) {
    // Alternates the first operation between attempts, "×" then "÷". When nothing is required, the
    // index is NaN and the operation stays undefined, which leaves it open.
    const equations = grow(gridSize, eqTarget, generator, required[attempt % required.length]);
    if (equations.length < eqTarget[0]) continue;
    if (!required.every((operation) => equations.some(({ op }) => op === operation))) continue;
    const choose = () => createCrossmathGrid(equations, gridSize, known, chooseBlanks(equations, required), level);
    if (known !== "expert") return fairest(choose);
    // Null sends the search on to a new set of equations. The helper is not given the calculation
    // level, so it is added to the result below.
    const puzzle = chooseCrossmathExpertBlanks(equations, gridSize, required);
    if (puzzle) return { ...puzzle, calculationLevel: level };
  }
  return genererGrilleSecoursChiffresCroises(known, level, screen);
}
