// The list of operations for a round. It depends on the level chosen in the list next to it.
import { chosenForRound, operationsOfRound } from "../catalogue/round-levels.ts";
import { getOperationLabel } from "../language/labels.ts";
import { redraw } from "./actions.ts";
import type { Markup } from "./markup.ts";
import { type Choice, optionsOf } from "./select-field.ts";

export const roundOperations = (level: string, chosen: string): Markup =>
  optionsOf(
    operationsOfRound(level).map(({ id }): Choice => [id, getOperationLabel(id)]),
    chosenForRound(level, chosen),
  );

/**
 * Keeps the chosen operation in mind: if a level in between does not have it, it is selected again at the next level that has
 * it.
 */
export function followLevel(level: HTMLSelectElement, operation: HTMLSelectElement): void {
  let wanted = operation.value;
  operation.addEventListener("change", () => {
    wanted = operation.value;
  });
  level.addEventListener("change", () => redraw(operation, roundOperations(level.value, wanted)));
}
