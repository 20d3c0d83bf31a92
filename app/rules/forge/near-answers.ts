// Makes three answers to choose from. The numbers alone must not show which one is right.
import type { ForgeQuestion } from "./forge-questions.ts";
import { round6 } from "./invention-puzzles.ts";

/** The youngest pupils count up to a hundred. */
const HUNDRED = 100;

/**
 * The exercise's id decides the position of the right answer and how many of the others are smaller, so page and server show
 * the same.
 */
export function nearAnswers({ id, level, answer }: ForgeQuestion, step = 1): number[] {
  const sum = Array.from(id).reduce((all, sign) => all + sign.charCodeAt(0), 0);
  let smaller = Math.floor(sum / 3) % 3;
  if (level === "ce1") smaller = Math.max(smaller, answer + 2 - HUNDRED);
  // Where things are counted, a negative number would obviously be wrong.
  if (answer >= 0) smaller = Math.min(smaller, Math.floor(answer / step));
  const others = [0, 1, 2].filter((i) => i !== smaller).map((i) => round6(answer + (i - smaller) * step));
  others.splice(sum % 3, 0, answer);
  return others;
}
