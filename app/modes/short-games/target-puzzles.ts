// The puzzles of the number target. Each is created from a solution, so it can be solved; any other solution counts too.
import type { Niveau } from "../../core/catalogue/tables.ts";
import { runtimeUi } from "../../core/language/runtime-texts.ts";
import { chance, shuffled } from "../../rules/draws.ts";

/**
 * The minus is the typographic sign "−", not a hyphen; lookups by sign depend on it.
 */
export type Operation = "+" | "−" | "×" | "÷";

export interface TargetPuzzle {
  /**
   * Shuffled, so their order can differ from that in the solution.
   */
  numbers: readonly number[];
  target: number;
  operations: readonly Operation[];
  /** One possible solution: "(3 + 4) × 2 = 14". */
  solution: string;
  /**
   * A function, so the text is looked up only when the hint is asked for.
   */
  hint: () => string;
}

/**
 * The order matters: the ce1 puzzles take the first two, "+" and "−".
 */
const ALL: readonly Operation[] = ["+", "−", "×", "÷"];

export function generateNumberTarget(niveau: Niveau): TargetPuzzle {
  if (niveau === "ce1") {
    const numbers = [chance(1, 6), chance(1, 6), chance(1, 6)];
    const target = numbers[0]! + numbers[1]! + numbers[2]!;
    return {
      numbers: shuffled(numbers),
      target,
      operations: ALL.slice(0, 2),
      solution: `${numbers.join(" + ")} = ${target}`,
      hint: () => runtimeUi("Additionnez les trois nombres. Une somme peut se construire en deux étapes."),
    };
  }
  if (["ce2", "cm1", "cm2"].includes(niveau)) {
    const [a, b, c] = [chance(2, 8), chance(2, 8), chance(2, 5)];
    const target = (a + b) * c;
    return {
      numbers: shuffled([a, b, c]),
      target,
      operations: ALL,
      solution: `(${a} + ${b}) × ${c} = ${target}`,
      hint: () => runtimeUi("Cherchez d’abord {v0}, puis multipliez ce résultat.", { v0: a + b }),
    };
  }
  // The dividend is built as a × d, so the division always comes out whole. With a = 6, b = 3, c =
  // 4, d = 2 the numbers are 12, 2, 3 and 4, and 12 ÷ 2 + 3 × 4 = 18.
  const [a, b, c, d] = [chance(3, 9), chance(2, 6), chance(2, 5), chance(2, 5)];
  const target = a + b * c;
  return {
    numbers: shuffled([a * d, d, b, c]),
    target,
    operations: ALL,
    solution: `${a * d} ÷ ${d} + ${b} × ${c} = ${target}`,
    hint: () =>
      runtimeUi(
        "Construisez deux résultats, l’un avec une division et l’autre avec une multiplication, puis additionnez-les.",
      ),
  };
}

const MOST = 1_000_000;

/** The result, or a text that explains why the operation is not possible. */
export function numberTargetOperation(left: number, operation: Operation, right: number): number | (() => string) {
  // Must come before the remainder check: 7 % 0 is NaN, which differs from 0 and would give the
  // message about whole numbers.
  if (operation === "÷" && right === 0) return () => runtimeUi("On ne peut pas diviser par zéro.");
  if (operation === "÷" && left % right !== 0)
    return () => runtimeUi("Dans ce jeu, une division doit donner un nombre entier.");
  // All four results are computed before one is picked; dividing by 0 does not throw in
  // JavaScript, so this is harmless for the other signs.
  const result = { "+": left + right, "−": left - right, "×": left * right, "÷": left / right }[operation];
  if (result < 0 || result > MOST)
    return () => runtimeUi("Le résultat doit être un entier positif ou nul, inférieur à un million.");
  return result;
}
