/*
 * Checks the arithmetic, the choice of targets and the repair of boards that offer none.
 * `sessionWith` puts a chosen board into a real session, which the tests then pass to the target
 * functions. The main test draws thousands of random sessions and judges the result with
 * `reaches`, which plays the moves on copies of the board and so does not rely on the planner it
 * checks. The other tests use small boards whose results can be worked out by hand.
 */
import fc from "fast-check";
import { afterEach, expect, test, vi } from "vitest";
import { LEVELS } from "../../core/catalogue/tables.ts";
import {
  type FusionBoard,
  type FusionSession,
  fusionAttackAllowed,
  fusionCalculate,
  fusionRules,
} from "./fusion-rules.ts";
import { createFusionSession } from "./fusion-start.ts";
import { fusionChooseTarget, fusionMoves, fusionPreparationPlans, fusionTargetOptions } from "./fusion-targets.ts";

// Gives `Math.random` back after the test that fixes it, so that the others draw freely again.
afterEach(() => vi.restoreAllMocks());

// Null means that the calculation is refused, while 0 is a real result. 12 + 9 = 21 is refused
// because it passes 20, and the last row because its sign is a plain hyphen, not the minus sign
// "−".
test.each([
  [7, "−", 9, 999, null],
  [7, "÷", 2, 999, null],
  [7, "÷", 0, 999, null],
  [12, "+", 9, 20, null],
  [5, "−", 5, 20, 0],
  [0, "×", 7, 20, 0],
  [null, "+", 7, 20, null],
  [8, "-", 3, 20, null],
])("%s %s %s within %s is %s", (left, operation, right, max, value) => {
  expect(fusionCalculate(left, operation, right, max)).toBe(value);
});

/** A session with this board, at this guardian. */
function sessionWith(
  board: FusionBoard,
  change: Partial<FusionSession> = {},
  level = "ce1",
  difficulty = "defi",
): FusionSession {
  const session = createFusionSession(level, difficulty);
  // Short boards are filled up with empty cells, since `fusionMoves` finds nothing on a board
  // without exactly 16.
  const cells = [...board, ...Array(16 - board.length).fill(null)];
  // `change` comes last, so a test can override even the values reset here.
  return Object.assign(
    session,
    { board: cells, target: 0, preparedTiles: Array(16).fill(false), repairNotice: undefined },
    change,
  );
}

/** Whether the target can be reached by an allowed attack, or by a preparation and an attack with its result. */
function reaches(session: FusionSession, target: number): boolean {
  const { board, rules, phase } = session;
  const moves = (on: FusionBoard) => fusionMoves(on, rules.operations, rules.maxValue);
  if (moves(board).some((move) => move.value === target && fusionAttackAllowed(session, move))) return true;
  return (
    phase === 1 &&
    moves(board).some(({ left, right, value }) => {
      // Plays the preparation on a copy: [2, 3, 4] becomes [5, null, 4] after 2 + 3.
      const after = board.with(left, value).with(right, null);
      // The second move must use the new tile, otherwise the first one would not be a preparation.
      return moves(after).some((move) => move.value === target && (move.left === left || move.right === left));
    })
  );
}

test("the target can be reached on any board", () => {
  // About two cells in five are empty, which gives both crowded and sparse boards.
  const tile = fc.oneof({ weight: 2, arbitrary: fc.constant(null) }, { weight: 3, arbitrary: fc.nat(999) });
  const sessions = fc.record({
    board: fc.array(fc.record({ tile, isPrepared: fc.boolean() }), { minLength: 16, maxLength: 16 }),
    level: fc.constantFrom(...LEVELS),
    difficulty: fc.constantFrom("decouverte", "defi"),
    phase: fc.nat(2),
    lastAttackOperation: fc.constantFrom(undefined, "+", "−", "×", "÷"),
    emptied: fc.nat(15),
    keepCurrent: fc.boolean(),
    target: fc.nat(50),
  });
  fc.assert(
    fc.property(sessions, ({ board, level, difficulty, emptied, keepCurrent, ...change }) => {
      const { maxValue, targetCaps } = fusionRules(level, difficulty);
      // Brings each tile into the range of the level, from 0 to `maxValue`: with 20, a drawn 999
      // becomes 999 % 21 = 12. The emptied cell is cleared here so that the end of the test can
      // tell whether a repair has filled it.
      const tiles = board.map((cell, place) =>
        place === emptied || cell.tile === null ? null : cell.tile % (maxValue + 1),
      );
      // An empty cell cannot hold a prepared tile.
      const preparedTiles = board.map((cell, place) => cell.isPrepared && tiles[place] !== null);
      const session = sessionWith(tiles, { ...change, preparedTiles } as Partial<FusionSession>, level, difficulty);
      fusionChooseTarget(session, keepCurrent, emptied);
      expect(session.target).toBeGreaterThan(0);
      expect(session.target).toBeLessThanOrEqual(targetCaps[session.phase]!);
      expect(reaches(session, session.target)).toBe(true);
      expect(session.board[emptied]).toBeNull();
    }),
    { numRuns: 3000 },
  );
});

test("changes a random board that cannot be played", () => {
  // Draws now land at the top of their range, so the board starts with nines only. 9 + 9 = 18 is
  // too high and 9 − 9 = 0 is not a move, so 2 and 3 are added.
  vi.spyOn(Math, "random").mockReturnValue(0.999);
  const { board, target } = createFusionSession("ce1");
  expect(board.filter((tile) => tile !== null).sort()).toEqual([2, 3, 9, 9, 9, 9, 9, 9, 9, 9]);
  expect(target).toBeLessThanOrEqual(10);
});

test("keeps a target and its hint while they are possible, else gives new ones", () => {
  const hint = { left: 0, right: 1, operation: "+", value: 5 } as const;
  const session = sessionWith([2, 3, 4], { target: 5, hint, targetAssisted: true });
  fusionChooseTarget(session, true);
  expect(session).toMatchObject({ target: 5, hint, targetAssisted: true });
  // 2 + 1 no longer makes 5, but 4 + 1 does: the target stays and the hint goes.
  session.board[1] = 1;
  fusionChooseTarget(session, true);
  expect(session).toMatchObject({ target: 5, hint: undefined, targetAssisted: true });
  fusionChooseTarget(session);
  expect(session.target).not.toBe(5);
  expect(session.targetAssisted).toBe(false);
});

test("beginners start with easy operations and several ways, a challenge does not", () => {
  const board = [2, 3, 4, 1];
  const targets = (difficulty: string, phase: number) => {
    const session = sessionWith(board, { phase }, "ce2", difficulty);
    const moves = fusionMoves(session.board, session.rules.operations, session.rules.maxValue);
    return fusionTargetOptions(session, moves)
      .map(({ value }) => value)
      .sort((a, b) => a - b);
  };
  // 7 is missing because 3 + 4 is its only way, and 8 and 12 because they need ×. 6 stays with 2 +
  // 4 and 2 × 3.
  expect(targets("decouverte", 0)).toEqual([1, 2, 3, 4, 5, 6]);
  expect(targets("decouverte", 1)).toEqual([1, 2, 3, 4, 5, 6, 7, 8, 12]);
  expect(targets("defi", 0)).toEqual([1, 2, 3, 4, 5, 6, 7, 8, 12]);
});

test("the second guardian asks for two steps that never stop at the target", () => {
  const plans = fusionPreparationPlans(sessionWith([2, 3, 4], { phase: 1 }));
  // No single move on 2, 3, 4 gives 9, but 2 + 3 = 5 and then 5 + 4 does.
  expect(plans.map(({ value }) => value)).toContain(9);
  for (const { value, first } of plans) expect(value).not.toBe(first.value);
});
