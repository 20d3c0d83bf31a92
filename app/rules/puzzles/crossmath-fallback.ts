// Grids that can always be made: the small one for beginners, and simple ones for when the random search finds no grid.
import { chance, type Draw } from "../draws.ts";
import { type Calculation, createCrossmathEquationGenerator } from "./crossmath-equations.ts";
import {
  type CellPlace,
  type CrossmathEquation,
  type CrossmathPuzzle,
  cellAt,
  createCrossmathGrid,
  type Direction,
} from "./crossmath-grid.ts";
import {
  CROSSMATH_DIFFICULTIES,
  type CrossmathCalculationProfile,
  type CrossmathOperator,
  type CrossmathScreen,
  getCrossmathCalculationConfig,
  isCrossmathDifficulty,
} from "./crossmath-levels.ts";

const placed = (dir: Direction, row: number, col: number, calculation: Calculation): CrossmathEquation => ({
  dir,
  row,
  col,
  ...calculation,
});

/**
 * Builds two or three linked equations around the right-hand column. The sum in the top corner
 * starts the vertical subtraction, whose result ends the optional bottom row.
 */
export function genererMiniGrilleChiffresCroises(): CrossmathPuzzle {
  const [a, b] = [chance(2, 6), chance(2, 6)];
  const sum = a + b;
  // Leaves a rest of at least 2, which the optional third equation has to split into two positive
  // numbers. For the sum 4, at most 2 is taken away.
  const taken = chance(1, Math.min(3, sum - 2));
  const rest = sum - taken;
  const equations = [
    placed("h", 0, 0, { a, op: "+", b, r: sum }),
    placed("v", 0, 4, { a: sum, op: "−", b: taken, r: rest }),
  ];
  // Hides the first addend and the number taken away, so each equation lacks one number and can be
  // solved by itself.
  const blanks: CellPlace[] = [
    [0, 0],
    [2, 4],
  ];
  if (chance(0, 1)) {
    const first = chance(1, rest - 1);
    equations.push(placed("h", 4, 0, { a: first, op: "+", b: rest - first, r: rest }));
    blanks.push([4, 0]);
  }
  return createCrossmathGrid(equations, 5, "initiation", blanks);
}

/** Numbers from a counter instead of a random source, so that the loops below always end. */
function countedDraw(): Draw {
  let count = 0;
  // Stays between min and max, both included. For a range from 1 to 10 the first three draws are
  // 8, 5 and 2. Each new counter starts again, so the same settings give the same grid.
  return (min, max) => min + ((37 * ++count) % (max - min + 1));
}

export function genererGrilleSecoursChiffresCroises(
  difficulty: unknown,
  calculationLevel: unknown = "classique",
  screen: CrossmathScreen = "wide",
): CrossmathPuzzle {
  if (difficulty === "initiation") return genererMiniGrilleChiffresCroises();
  // Unknown difficulties fall back to "facile" instead of failing.
  const known = isCrossmathDifficulty(difficulty) ? difficulty : "facile";
  const profile = getCrossmathCalculationConfig(known, calculationLevel);
  if (known === "expert") return genererGrilleExpertSecoursChiffresCroises(profile, screen);

  const { gridSize, eqTarget } = CROSSMATH_DIFFICULTIES[known][screen];
  const generator = createCrossmathEquationGenerator(profile, countedDraw());
  // An equation takes five cells and a gap of one, but the last in a row needs no gap: 11 columns
  // hold two.
  const perRow = Math.floor((gridSize + 1) / 6);
  const equations = Array.from({ length: eqTarget[0] }, (_, k) => {
    const [a, b] = [2 + (k % 7), 1 + (k % 4)];
    const calculation =
      profile.calculationLevel === "classique"
        ? ({ a, op: "+", b, r: a + b } as const)
        : generator.free(profile.ops[k % profile.ops.length]);
    // Rows lie two apart and all equations are horizontal, so no cell is shared. With two per row,
    // equation 3 starts at row 2, column 6.
    return placed("h", 2 * Math.floor(k / perRow), 6 * (k % perRow), calculation);
  });
  // Only the first number of each equation is hidden, so none depends on another.
  const blanks = equations.map((equation) => cellAt(equation, 0));
  return createCrossmathGrid(equations, gridSize, known, blanks, profile.calculationLevel);
}

/** Three equations in a chain. Solving one of them gives the next one its missing number. */
function chain(operation: CrossmathOperator, profile: CrossmathCalculationProfile, draw: Draw): Calculation[] {
  const generator = createCrossmathEquationGenerator(profile, draw);
  // Limits the search, since a bottom result may have no fitting partner. After that, the fixed
  // chains below are used.
  for (let attempt = 0; attempt < 24; attempt++) {
    const bottom = generator.free(operation);
    // Works backwards from the bottom: the side must end in the bottom's result, and the top must
    // end in the side's first number. Those are the cells they share.
    const side = generator.withValue(bottom.r, 2);
    const top = side && generator.withValue(side.a, 2);
    if (top) return [top, side, bottom];
  }
  const { minOperand: m, mulAMin, mulBMin, divisorMin: d, quotientMin } = profile;
  if (operation === "+" || operation === "−") {
    const double: Calculation = { a: m, op: "+", b: m, r: 2 * m };
    // Keeps both links with the smallest operand. For 3 this gives 6 − 3 = 3 on top and 3 + 3 = 6
    // for the side and the bottom.
    return [{ a: 2 * m, op: "−", b: m, r: m }, double, double];
  }
  const bottom: Calculation =
    operation === "×"
      ? { a: mulAMin, op: "×", b: mulBMin, r: mulAMin * mulBMin }
      : { a: d * quotientMin, op: "÷", b: d, r: quotientMin };
  // The side repeats the bottom, so their results agree, and the top divides down to their first
  // number. With 2 × 3 = 6 and the divisor 2, the top is 4 ÷ 2 = 2.
  return [{ a: bottom.a * d, op: "÷", b: d, r: bottom.a }, bottom, bottom];
}

function genererGrilleExpertSecoursChiffresCroises(
  profile: CrossmathCalculationProfile,
  screen: CrossmathScreen = "wide",
): CrossmathPuzzle {
  const { gridSize, eqTarget } = CROSSMATH_DIFFICULTIES.expert[screen];
  // One counter serves all modules, so that they continue the sequence instead of repeating it.
  const draw = countedDraw();
  const equations: CrossmathEquation[] = [];
  const blanks: CellPlace[] = [];
  for (let module = 0; module < Math.floor(eqTarget[0] / 3); module++) {
    // Places two modules side by side, six cells apart, and then moves down: module 3 starts at
    // row 6, column 6.
    const [row, col] = [6 * Math.floor(module / 2), 6 * (module % 2)];
    const [top, side, bottom] = chain((["×", "÷", "+", "−"] as const)[module % 4]!, profile, draw);
    equations.push(placed("h", row, col, top!), placed("v", row, col + 4, side!), placed("h", row + 4, col, bottom!));
    // Hides both shared cells and the top's first number. Only the bottom can be solved at once;
    // its result opens the side, and the side's first number opens the top.
    blanks.push([row, col], [row, col + 4], [row + 4, col + 4]);
  }
  const { free } = createCrossmathEquationGenerator(profile, draw);
  // Fills up to the target when it is not a multiple of three. Row 12 lies below two rows of
  // modules, which end at row 10.
  for (let extra = 0; equations.length < eqTarget[0]; extra++) {
    equations.push(placed("h", 12, 6 * extra, free(profile.ops[extra % profile.ops.length])));
    blanks.push([12, 6 * extra]);
  }
  return createCrossmathGrid(equations, gridSize, "expert", blanks, profile.calculationLevel);
}
