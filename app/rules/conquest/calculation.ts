// A calculation reaches a target from three numbers in two steps. Only its steps count: everything else that a client sends is
// calculated again from them.
import { isWhole } from "../../core/record/record-shapes.ts";
import { type ConquestOperation, getLevelConfig, LEVELS, operationSymbol } from "./conquest-levels.ts";

/** One step that a player asks for. `left` and `right` are ids of tokens. */
export interface StepRequest {
  left: unknown;
  right: unknown;
  /**
   * Read through `operationSymbol`, which must yield a symbol that the puzzle offers.
   */
  operation: unknown;
}

export interface SolutionStep {
  left: number;
  right: number;
  operation: ConquestOperation;
}

export interface ConquestPuzzle {
  level: string;
  /** Three, in the order shown. */
  numbers: number[];
  target: number;
  /** All operations that the level allows. Every way to the target counts. */
  operations: ConquestOperation[];
  solutionSteps: SolutionStep[];
  /** "((4 + 2) × 3) = 18" */
  solution: string;
}

/** A number that can still be used. */
interface ConquestToken {
  /** 0 to 2: a number of the puzzle; 3 and 4: the result of a step. */
  id: number;
  value: number;
  expression: string;
  /** The indexes of the puzzle's numbers that this token was made from, ascending. */
  used: number[];
}

/**
 * An accepted step. `resultId` is the id under which a later step can use its value.
 */
interface ConquestStep extends SolutionStep {
  resultId: number;
  value: number;
  expression: string;
}

/**
 * Each step replaces two tokens by one, so the count goes from 3 to 2 to 1. `nextId` only grows,
 * and the id of a used token therefore never points to another one.
 */
export interface ConquestCalculation {
  tokens: ConquestToken[];
  steps: ConquestStep[];
  nextId: number;
}

type Refused = { ok: false; error: string };
type StepOutcome = { ok: true; calculation: ConquestCalculation } | Refused;
type Reached = { calculation: ConquestCalculation; value: number; expression: string };
/**
 * A refusal carries as much as was reached: nothing for a bad step, the calculation when steps are
 * lacking, and also the value and expression when the target is missed.
 */
type SolutionOutcome = ({ ok: true } & Reached) | (Refused & Partial<Reached>);

/**
 * Joining three numbers two at a time takes 3 − 1 = 2 steps.
 */
export const MAX_STEPS = 2;

const refused = (error: string): Refused => ({ ok: false, error });

/**
 * A puzzle may offer fewer operations than its level, but at least one and none from outside it.
 * Its numbers start at 1, while the target may be 0.
 */
function puzzleValid(puzzle: ConquestPuzzle | null | undefined): puzzle is ConquestPuzzle {
  if (!puzzle || !LEVELS.includes(puzzle.level)) return false;
  const { maxNumber, maxResult, operations } = getLevelConfig(puzzle.level);
  return (
    Array.isArray(puzzle.numbers) &&
    puzzle.numbers.length === 3 &&
    puzzle.numbers.every((number) => isWhole(number, 1, maxNumber)) &&
    isWhole(puzzle.target, 0, maxResult) &&
    Array.isArray(puzzle.operations) &&
    puzzle.operations.length > 0 &&
    puzzle.operations.every((operation) => operations.includes(operation))
  );
}

/**
 * Throws on an invalid puzzle, unlike the step functions, which return a refusal. The numbers 4, 2
 * and 3 get the ids 0, 1 and 2, so the first result gets 3.
 */
export function initialCalculation(puzzle: ConquestPuzzle | null | undefined): ConquestCalculation {
  if (!puzzleValid(puzzle)) throw new TypeError("Énigme invalide");
  const tokens = puzzle.numbers.map((value, id) => ({ id, value, expression: String(value), used: [id] }));
  return { tokens, steps: [], nextId: tokens.length };
}

function compute(left: number, operation: ConquestOperation, right: number, maxResult: number): number | Refused {
  // Must come before the remainder check: a remainder by 0 is NaN, which would give the message
  // about whole numbers instead.
  if (operation === "÷" && right === 0) return refused("On ne peut pas diviser par zéro.");
  if (operation === "÷" && left % right !== 0) return refused("La division doit donner un nombre entier.");
  // All four results are computed, but only the chosen one is checked: 2 − 4 gives −2 and is
  // refused.
  const results = { "+": left + right, "−": left - right, "×": left * right, "÷": left / right };
  return isWhole(results[operation], 0, maxResult)
    ? results[operation]
    : refused("Le résultat doit rester un entier positif ou nul dans les limites du niveau.");
}

/**
 * Expects a puzzle that has already been checked. It leaves the given calculation unchanged and
 * returns a new one.
 */
function applyRawStep(
  { level, operations }: ConquestPuzzle,
  { tokens, steps, nextId }: ConquestCalculation,
  step: StepRequest | null | undefined,
): StepOutcome {
  // A missing step ends here as well, because its undefined ids are not integers.
  if (!Number.isInteger(step?.left) || !Number.isInteger(step?.right) || step?.left === step?.right)
    return refused("Choisissez deux nombres disponibles différents.");
  if (steps.length >= MAX_STEPS) return refused("Les trois nombres ont déjà été utilisés.");
  const operation = operationSymbol(step?.operation);
  if (!operation || !operations.includes(operation))
    return refused("Cette opération n'est pas proposée pour ce niveau.");
  // Used tokens are no longer in the list, so an id that an earlier step consumed is not found.
  const left = tokens.find(({ id }) => id === step?.left);
  const right = tokens.find(({ id }) => id === step?.right);
  if (!left || !right) return refused("Ce nombre a déjà été utilisé. Choisissez un nombre disponible.");
  const value = compute(left.value, operation, right.value, getLevelConfig(level).maxResult);
  // Tests the type and not the truth of the value, since 0 is a valid result.
  if (typeof value !== "number") return value;

  // With 4, 2 and 3, adding ids 0 and 1 makes token 3: value 6, "(4 + 2)", used [0, 1].
  // Multiplying it by id 2 makes token 4: value 18, "((4 + 2) × 3)", used [0, 1, 2].
  const expression = `(${left.expression} ${operation} ${right.expression})`;
  const used = [...left.used, ...right.used].sort((a, b) => a - b);
  const untouched = tokens.filter((token) => token !== left && token !== right);
  const done = { left: left.id, right: right.id, operation, resultId: nextId, value, expression };
  return {
    ok: true,
    calculation: {
      tokens: [...structuredClone(untouched), { id: nextId, value, expression, used }],
      steps: [...structuredClone(steps), done],
      nextId: nextId + 1,
    },
  };
}

/**
 * Checks the puzzle before `initialCalculation` can throw, and the number of steps before any is
 * computed.
 */
function replayCalculation(puzzle: ConquestPuzzle | null | undefined, steps: unknown): StepOutcome {
  if (!puzzleValid(puzzle) || !Array.isArray(steps) || steps.length > MAX_STEPS)
    return refused("Construction invalide");
  let outcome: StepOutcome = { ok: true, calculation: initialCalculation(puzzle) };
  // After the first refusal the remaining steps are skipped, and that refusal is returned.
  for (const step of steps) if (outcome.ok) outcome = applyRawStep(puzzle, outcome.calculation, step);
  return outcome;
}

/**
 * Names `steps` alone, so that tokens or values sent along cannot be read by mistake.
 */
type Claimed = { steps: readonly StepRequest[] } | null | undefined;

/**
 * A first step needs an empty `steps` list; without a calculation the answer is a refusal.
 */
export function applyStep(puzzle: ConquestPuzzle, calculation: Claimed, step: StepRequest): StepOutcome {
  const replayed = replayCalculation(puzzle, calculation?.steps);
  return replayed.ok ? applyRawStep(puzzle, replayed.calculation, step) : replayed;
}

export function validateSolution(puzzle: ConquestPuzzle, steps: readonly StepRequest[]): SolutionOutcome {
  const replayed = replayCalculation(puzzle, steps);
  if (!replayed.ok) return replayed;
  const { calculation } = replayed;
  // After two accepted steps, one token is left that contains all three numbers.
  if (calculation.steps.length < MAX_STEPS)
    return { ...refused("Utilisez les trois nombres, une seule fois chacun."), calculation };
  const { value, expression } = calculation.tokens[0]!;
  const reached = { calculation, value, expression };
  return value === puzzle.target
    ? { ok: true, ...reached }
    : { ...refused("Le résultat n'atteint pas encore la cible."), ...reached };
}

/**
 * Gives false for a missing calculation, and also for an invalid puzzle, which the replay refuses
 * without throwing.
 */
export const checkSolution = (puzzle: ConquestPuzzle, calculation: Claimed): boolean =>
  Boolean(calculation && validateSolution(puzzle, calculation.steps).ok);
