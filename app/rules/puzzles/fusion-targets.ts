// Finds the possible fusions of a board, and chooses a target that the player can reach.
import { runtimeUi } from "../../core/language/runtime-texts.ts";
import { chance, drawOne } from "../draws.ts";
import {
  type FusionBoard,
  type FusionMove,
  type FusionOperation,
  type FusionSession,
  fusionAttackAllowed,
  fusionCalculate,
  fusionGuardianRule,
  fusionTargetLimit,
} from "./fusion-rules.ts";

/**
 * One entry for each result value, built up from the moves that give it.
 */
interface FusionTargetOption {
  value: number;
  /** The different calculations with this result. */
  routes: Set<string>;
  /**
   * True as soon as one move to this value uses an easy operation, even if other moves to it do
   * not.
   */
  preferred: boolean;
}

/** The second move is made on the board that the first one leaves. */
interface FusionPlan {
  value: number;
  first: FusionMove;
  /**
   * Uses the cell `first.left`, where the result of the first move stands, and its result is the
   * plan's `value`.
   */
  second: FusionMove;
}

/**
 * Without a given target, the search stops at this number of different values instead of trying
 * every pair of steps.
 */
const ENOUGH_PLANS = 32;

/** Ordered by left cell, right cell and operation. Hints take the first move that fits. */
export function fusionMoves(
  board: FusionBoard,
  operations: readonly FusionOperation[],
  maxValue = 999,
  target?: number,
): FusionMove[] {
  // A board of the wrong size has no moves, so callers get an empty list and no error.
  if (!Array.isArray(board) || board.length !== 16) return [];
  const moves: FusionMove[] = [];
  for (let left = 0; left < 16; left++)
    for (let right = 0; right < 16; right++) {
      // Both orders of a pair are tried because − and ÷ depend on the order, but a tile cannot be
      // combined with itself.
      if (left === right) continue;
      for (const operation of operations) {
        const value = fusionCalculate(board[left], operation, board[right], maxValue);
        // Drops null and also 0, so 5 − 5 is not a move and 0 cannot become a target.
        if (value && (target === undefined || value === target)) moves.push({ left, right, operation, value });
      }
    }
  return moves;
}

const movesOf = ({ board, rules }: FusionSession) => fusionMoves(board, rules.operations, rules.maxValue);

/** False when the board is full. */
export function fusionAddTile({ board, preparedTiles, phase, rules }: FusionSession): boolean {
  const empty = board.flatMap((value, cell) => (value === null ? [cell] : []));
  if (!empty.length) return false;
  const cell = drawOne(chance, empty);
  // The highest possible tile rises by 2 with each phase, but not above `maxValue`.
  board[cell] = chance(1, Math.min(rules.maxValue, rules.baseMax + 2 * phase));
  preparedTiles[cell] = false;
  return true;
}

/**
 * Names a calculation by its tile values, not its cells. For + and × the order is dropped, so 2 +
 * 3 and 3 + 2 are both "2,3:+" and count as one way.
 */
function routeOf(board: FusionBoard, { left, right, operation }: FusionMove): string {
  const tiles = [board[left]!, board[right]!];
  if (operation === "+" || operation === "×") tiles.sort((a, b) => a - b);
  return `${tiles}:${operation}`;
}

/** Beginners get targets with easy operations and, at first, with several calculations, if there are any. */
export function fusionTargetOptions(session: FusionSession, moves: readonly FusionMove[]): FusionTargetOption[] {
  const { board, phase, rules } = session;
  const isFirst = phase === 0;
  const limit = fusionTargetLimit(session);
  const options = new Map<number, FusionTargetOption>();
  for (const move of moves) {
    if (move.value > limit) continue;
    const option = options.get(move.value) ?? { value: move.value, routes: new Set(), preferred: false };
    option.routes.add(routeOf(board, move));
    // One easy move is enough. In phase 0 that means + or −, afterwards everything except ÷.
    option.preferred ||= isFirst ? move.operation === "+" || move.operation === "−" : move.operation !== "÷";
    options.set(move.value, option);
  }

  const all = [...options.values()];
  // A filter that leaves nothing is ignored, so a value within the limit is not lost just because
  // it is hard.
  const orAll = (chosen: FusionTargetOption[], pool: FusionTargetOption[]) => (chosen.length ? chosen : pool);
  if (rules.difficulty === "defi" || phase > 1) return all;
  const easy = orAll(
    all.filter(({ preferred }) => preferred),
    all,
  );
  return isFirst
    ? orAll(
        easy.filter(({ routes }) => routes.size > 1),
        easy,
      )
    : easy;
}

/** Targets that can be reached by a preparation and an attack with its result. */
export function fusionPreparationPlans(session: FusionSession, target?: number): FusionPlan[] {
  // For the tiles 2, 3, 4, the first move 2 + 3 puts 5 in the left cell and empties the right one,
  // then 5 + 4 gives a plan for 9. The first plan found for a value is the one kept.
  const { board, rules } = session;
  const limit = fusionTargetLimit(session);
  const plans = new Map<number, FusionPlan>();
  for (const first of movesOf(session))
    for (let third = 0; third < 16; third++) {
      // The third tile must be a cell that the first move does not touch: its left cell holds the
      // result and its right cell is empty by then.
      if (board[third] === null || third === first.left || third === first.right) continue;
      for (const operation of rules.operations)
        for (const [left, right] of [
          [first.left, third],
          [third, first.left],
        ] as const) {
          // Reads the board as it would be after the first move, without copying or changing it.
          const tile = (cell: number) => (cell === third ? board[cell] : first.value);
          const value = fusionCalculate(tile(left), operation, tile(right), rules.maxValue);
          // A value equal to the first result is left out, since the preparation alone would
          // already give it.
          if (!value || value > limit || value === first.value || plans.has(value)) continue;
          if (target !== undefined && value !== target) continue;
          plans.set(value, { value, first, second: { left, right, operation, value } });
          if (target !== undefined || plans.size === ENOUGH_PLANS) return [...plans.values()];
        }
    }
  return [...plans.values()];
}

/**
 * Direct attacks come first. Two-step plans are searched only when there are none and the
 * guardian's rule is "chaine".
 */
function fusionTargetPlans(session: FusionSession): { value: number }[] {
  const attacks = movesOf(session).filter((move) => fusionAttackAllowed(session, move));
  const direct = fusionTargetOptions(session, attacks);
  return direct.length || fusionGuardianRule(session) !== "chaine" ? direct : fusionPreparationPlans(session);
}

/** Places numbers on the board: on empty cells first, and never on the cell that the player has just emptied. */
function repair(session: FusionSession, numbers: readonly number[], avoided?: number): void {
  const { board, preparedTiles } = session;
  const cells = [...board.keys()].filter((cell) => cell !== avoided);
  const isEmpty = (cell: number) => board[cell] === null;
  // Filled cells come last, so tiles are overwritten only when there are too few empty cells.
  const ordered = [...cells.filter(isEmpty), ...cells.filter((cell) => !isEmpty(cell))];
  numbers.forEach((number, place) => {
    // At most three numbers are placed and at most one cell is avoided, so a cell is found for
    // each.
    const cell = ordered[place]!;
    board[cell] = number;
    preparedTiles[cell] = false;
  });
  session.repairNotice = runtimeUi("Le plateau a été rééquilibré pour ouvrir une combinaison.");
}

/**
 * Looks only at the size of the results. Whether the guardian allows the attack is checked
 * separately.
 */
export const hasMoveWithinLimit = (session: FusionSession): boolean =>
  movesOf(session).some(({ value }) => value <= fusionTargetLimit(session));

function isReachable(session: FusionSession, target: number): boolean {
  const moves = movesOf(session).filter(({ value }) => value === target);
  if (moves.some((move) => fusionAttackAllowed(session, move))) return true;
  return fusionGuardianRule(session) === "chaine" && fusionPreparationPlans(session, target).length > 0;
}

/** Gives the session a reachable target. When the board has none, its tiles are changed. */
export function fusionChooseTarget(session: FusionSession, keepCurrent = false, avoided?: number): void {
  // This must come before the targets are listed, because it changes the board they are calculated
  // from.
  if (!hasMoveWithinLimit(session)) repair(session, [2, 3], avoided);
  let targets = fusionTargetPlans(session);
  if (!targets.length) {
    // Reached when moves exist but give no target under the guardian's rule. With 2, 3, 4 a chain
    // is possible: 2 + 3 = 5, then 5 + 4 = 9. After an attack with +, the 5 also allows 5 − 2 = 3.
    const needsOther = fusionGuardianRule(session) === "alternance" && session.lastAttackOperation === "+";
    repair(session, needsOther ? [5, 2, 3] : [2, 3, 4], avoided);
    targets = fusionTargetPlans(session);
  }

  const { target, hint } = session;
  // Asks `isReachable` instead of looking in `targets`, because that list can leave out reachable
  // values: those filtered out for beginners, and two-step ones when a direct attack exists.
  if (keepCurrent && target <= fusionTargetLimit(session) && isReachable(session, target)) {
    const isStillThere = movesOf(session).some(
      (move) =>
        move.value === target &&
        move.left === hint?.left &&
        move.right === hint.right &&
        move.operation === hint.operation,
    );
    // The target stays but the hinted move no longer gives it, so only the hint is dropped.
    if (!isStillThere) session.hint = undefined;
    return;
  }
  // Draws a different target from the present one unless it is the only choice.
  const others = targets.filter(({ value }) => value !== target);
  session.target = drawOne(chance, others.length ? others : targets).value;
  session.hint = undefined;
  session.targetAssisted = false;
}
