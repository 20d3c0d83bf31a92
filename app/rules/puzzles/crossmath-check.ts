// Checks the equations that the player has built. They are not compared with the generator's, because the numbers often fit in
// more than one way.
import { isCount } from "../../core/record/record-shapes.ts";
import { crossmathCalculationValue } from "./crossmath-equations.ts";
import { type CrossmathCell, type CrossmathEquation, cellAt } from "./crossmath-grid.ts";
import { crossmathMissingValue } from "./crossmath-reasoning.ts";

/** The part of a running game that the check reads. */
export interface CrossmathBoard {
  grid: readonly (readonly CrossmathCell[])[];
  equations?: readonly CrossmathEquation[];
  /** One entry for each blank. */
  placed?: readonly (number | null | undefined)[];
  /** The numbers that the player can place. */
  bank?: readonly number[];
  /**
   * Stands in for the bank when the session has no bank array.
   */
  answers?: readonly number[];
}

export interface CrossmathValidation {
  complete: boolean;
  /**
   * Needs more than true equations: every blank must be filled and belong to an equation, and the
   * numbers must use up the bank.
   */
  valid: boolean;
  /** Indexes of blanks. A blank in neither set is still open. */
  incorrect: Set<number>;
  correct: Set<number>;
}

type Value = number | null | undefined;

const isNumber = (value: unknown): value is number => isCount(value, 999);
/**
 * Tests for null and undefined instead of truthiness, so that a 0 counts as filled.
 */
const isFilled = (value: Value): value is number => value !== undefined && value !== null;

/**
 * The calculation knows only the typographic signs. "+" is the same in both forms and passes
 * through unchanged.
 */
const OPERATORS: Record<string, string> = { "-": "−", "*": "×", "/": "÷" };

/**
 * An explicit flag decides. Without one, a cell is a clue when it has no blank index.
 */
const isClue = ({ fixed, blankIdx }: CrossmathCell) => fixed === true || (fixed !== false && blankIdx === undefined);

interface Line {
  /**
   * False when a cell is absent or has the wrong type. Such a line can't be right, but its blanks
   * count as open, not as wrong.
   */
  isSound: boolean;
  values: Value[];
  blanks: number[];
  op: unknown;
}

/**
 * Reads the equation from the grid cells and the placed numbers, not from the equation's own a, b
 * and r, which hold the generator's solution.
 */
function readLine({ grid, placed = [] }: CrossmathBoard, equation: CrossmathEquation): Line {
  const { dir, row, col } = equation;
  const hasPlace = [row, col].every((place) => Number.isInteger(place) && place >= 0) && (dir === "h" || dir === "v");
  const cells = [0, 1, 2, 3, 4].map((step) => {
    const [cellRow, cellCol] = cellAt(equation, step);
    return hasPlace ? grid[cellRow]?.[cellCol] : undefined;
  });
  const [, op, , equals] = cells;
  const line: Line = {
    isSound: op?.type === "op" && equals?.type === "eq" && equals.value === "=",
    values: [],
    blanks: [],
    op: op?.value,
  };
  // Steps 0, 2 and 4 hold a, b and r. Each step adds one value, even an undefined one, so that the
  // positions in `values` stay fixed.
  for (const cell of [cells[0], cells[2], cells[4]]) {
    const blank = cell?.blankIdx;
    if (cell?.type === "number" && isClue(cell)) line.values.push(cell.value as number);
    else if (cell?.type === "number" && isNumber(blank) && blank < placed.length) {
      line.values.push(placed[blank]);
      line.blanks.push(blank);
    } else {
      line.values.push(undefined);
      line.isSound = false;
    }
  }
  return line;
}

function isTrue({ values, op }: Line): boolean {
  const [a, b, r] = values;
  // An unknown operator gives NaN, which equals nothing, so the line is false.
  return (
    isNumber(a) && isNumber(b) && isNumber(r) && crossmathCalculationValue(a, OPERATORS[`${op}`] ?? `${op}`, b) === r
  );
}

/** Whether the placed numbers are the offered ones, each as often as offered. */
function usesBank(placed: readonly Value[], bank: readonly unknown[]): boolean {
  // Works on a copy, because numbers are struck off as they are used. With the bank 3, 3, 5 and
  // the placed numbers 3, 5, 5, the second 5 is no longer found.
  const left = [...bank];
  return placed.every((value) => {
    const place = left.indexOf(value);
    if (place >= 0) left.splice(place, 1);
    return place >= 0;
  });
}

export function getCrossmathValidation(session: CrossmathBoard): CrossmathValidation {
  const { placed = [], equations = [], answers = [] } = session;
  const bank: readonly unknown[] = Array.isArray(session.bank) ? session.bank : answers;
  // Spreading turns holes in the array into undefined. Without it `every` would skip them and a
  // game with gaps could look complete.
  const complete = placed.length > 0 && [...placed].every(isFilled);
  const [open, wrong, linked] = [new Set<number>(), new Set<number>(), new Set<number>()];
  // Without equations there is nothing to prove, so the result can't be valid.
  let holds = equations.length > 0;

  for (const equation of equations) {
    const line = readLine(session, equation);
    const isFull = line.isSound && line.values.every(isFilled);
    const isRight = isFull && isTrue(line);
    holds &&= isRight;
    // A blank at a crossing is visited once for each equation. It may be open in one and wrong in
    // the other; then it is reported as incorrect.
    for (const blank of line.blanks) {
      linked.add(blank);
      if (!isFull) open.add(blank);
      else if (!isRight) wrong.add(blank);
    }
  }

  // Before the game is complete, only the size and content of the bank are checked, since open
  // blanks have no match in it.
  const fits = bank.length === placed.length && bank.every(isNumber) && (!complete || usesBank(placed, bank));
  const blanks = [...placed.keys()];
  // With a wrong set of numbers no single blank can be blamed, so all are marked.
  if (complete && !fits) for (const blank of blanks) wrong.add(blank);
  const isRight = (blank: number) =>
    isNumber(placed[blank]) && linked.has(blank) && !open.has(blank) && !wrong.has(blank);
  return {
    complete,
    valid: complete && holds && fits && linked.size === placed.length,
    incorrect: wrong,
    correct: new Set(blanks.filter(isRight)),
  };
}

/** Explains how to find the missing number, depending on its position. */
function reasonFor([a, b, r]: readonly Value[], op: string, value: number): string {
  // Undoes the operation where that is needed. In 5 + ? = 9 the sum is reversed, 9 − 5 = 4, but in
  // 12 ÷ ? = 4 the same sign is kept, 12 ÷ 4 = 3.
  const inverse = { "+": "−", "−": "+", "×": "÷", "÷": "×" }[op];
  if (!isFilled(a)) return `${r} ${inverse} ${b} = ${value}`;
  if (isFilled(b)) return `${a} ${op} ${b} = ${value}`;
  return op === "−" || op === "÷" ? `${a} ${op} ${r} = ${value}` : `${r} ${inverse} ${a} = ${value}`;
}

/** The equation for the next hint: the first one that lacks one number, else the first wrong one. */
export function crossmathHintEquation(session: CrossmathBoard): CrossmathEquation | undefined {
  let mistake: CrossmathEquation | undefined;
  for (const equation of session.equations ?? []) {
    const { op } = equation;
    // The defaults turn undefined into null, so that both kinds of open blank look the same below.
    const [a = null, b = null, r = null] = readLine(session, equation).values;
    if (crossmathMissingValue([a, b, r], op) !== null) return equation;
    // Keeps the first mistake but goes on searching, because a later equation with one gap is the
    // better hint.
    if (a !== null && b !== null && r !== null && crossmathCalculationValue(a, op, b) !== r) mistake ??= equation;
  }
  return mistake;
}

/** Returns a French sentence, which the screen translates by its pattern. */
export function getCrossmathHint(session: CrossmathBoard): string {
  if (getCrossmathValidation(session).valid) return "Toutes les égalités sont déjà correctes.";
  const equation = crossmathHintEquation(session);
  if (!equation)
    return "Cherche d’abord une égalité avec un seul nombre manquant. Les croisements débloquent les autres cases.";
  const { op } = equation;
  const { values } = readLine(session, equation);
  const [a = null, b = null, r = null] = values;
  const value = crossmathMissingValue([a, b, r], op);
  const shown = `${a ?? "?"} ${op} ${b ?? "?"} = ${r ?? "?"}`;
  // No number can be derived, so this equation was chosen as a mistake and the player is asked to
  // take a number back.
  if (value === null) return `Vérifie cette égalité : ${shown}. Retire un nombre pour chercher le nombre manquant.`;
  const reason = reasonFor(values, op, value);
  return `Une solution possible : ${shown}. Pour trouver le nombre manquant, calcule ${reason}.`;
}
