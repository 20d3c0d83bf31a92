// Three answers to choose from. Whoever looks only at the numbers must find nothing that sets the right one apart.
import type { ForgeQuestion } from "./forge-questions.ts";
import { round6 } from "./invention-puzzles.ts";

/** As far as the youngest pupils count. */
const HUNDRED = 100;

/** Its place, and how many of the others are smaller, follow from the exercise alone: page and server show the same. */
export function nearAnswers({ id, level, answer }: ForgeQuestion, step = 1): number[] {
  const sum = Array.from(id).reduce((all, sign) => all + sign.charCodeAt(0), 0);
  let smaller = Math.floor(sum / 3) % 3;
  if (level === "ce1") smaller = Math.max(smaller, answer + 2 - HUNDRED);
  // A number below zero would be no answer at all where things are counted.
  if (answer >= 0) smaller = Math.min(smaller, Math.floor(answer / step));
  const others = [0, 1, 2].filter((i) => i !== smaller).map((i) => round6(answer + (i - smaller) * step));
  others.splice(sum % 3, 0, answer);
  return others;
}
