// The operations that a round can be played with, beside the level that decides which there are.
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

/** Whoever passes a level without his operation on his way through the list finds it again at the next one that has it. */
export function followLevel(level: HTMLSelectElement, operation: HTMLSelectElement): void {
  let wanted = operation.value;
  operation.addEventListener("change", () => {
    wanted = operation.value;
  });
  level.addEventListener("change", () => redraw(operation, roundOperations(level.value, wanted)));
}
