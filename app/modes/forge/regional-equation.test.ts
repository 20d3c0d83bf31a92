/*
 * Checks the shortened equations as the player reads them, before and after solving.
 */
import { expect, test } from "vitest";
import { equationWith } from "./regional-equation.ts";

// Zero terms and factors of 1 vanish, but a negative answer after "×" keeps its brackets: 2 ×
// (-5).
test.each([
  ["?", "12 + ? = 20", "12 + ? = 20"],
  ["?", "? + (-12) = -13", "? − 12 = -13"],
  ["-1", "? + (-12) = -13", "-1 − 12 = -13"],
  ["?", "3 × ? + (0) = 12", "3 × ? = 12"],
  ["-5", "2 × ? + (9) = -1", "2 × (-5) + 9 = -1"],
  ["?", "1 × (4)² + (-1) × (4) + (2) = ?", "4² − 4 + 2 = ?"],
  ["18", "2 × (-3)² + (0) × (-3) + (0) = ?", "2 × (-3)² = 18"],
])("with the answer %s the equation %j is shown as %j", (answer, text, shown) => {
  expect(equationWith(answer, text)).toBe(shown);
});
