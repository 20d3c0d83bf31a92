// Solves calculations for tests and pictures.
import { validateSolution } from "../../rules/conquest/calculation.ts";
import type { ConquestOperation } from "../../rules/conquest/conquest-levels.ts";
import type { ConquestOwnPart } from "../../rules/conquest/room-view.ts";

interface FoundStep {
  left: number;
  operation: ConquestOperation;
  right: number;
}

/** Finds two steps that lead to the target. With `reaches` false they lead to another number. */
export function findSteps(asked: NonNullable<ConquestOwnPart["puzzle"]>, reaches = true): FoundStep[] {
  const puzzle = { ...asked, level: "concours", solutionSteps: [], solution: "" };
  const moves = (ids: number[]) =>
    ids.flatMap((left) => ids.flatMap((right) => asked.operations.map((operation) => ({ left, operation, right }))));
  for (const first of moves([0, 1, 2]))
    for (const second of moves([3, 3 - first.left - first.right])) {
      const { ok, value } = validateSolution(puzzle, [first, second]);
      if (value !== undefined && ok === reaches) return [first, second];
    }
  throw new Error(`Nobody can make ${asked.target} of ${asked.numbers}`);
}
