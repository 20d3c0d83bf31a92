// The operations and numbers that each school level may get in a calculation.

/** The typographic signs, as players see them. */
export type ConquestOperation = "+" | "−" | "×" | "÷";

export interface ConquestLevelConfig {
  level: string;
  /** The limits of the numbers drawn, and of factors and divisors. */
  operandMax: number;
  factorMax: number;
  /** The limits of the three numbers of a puzzle, and of every result. */
  maxNumber: number;
  maxResult: number;
  operations: ConquestOperation[];
}

const LIMITS: Readonly<Record<string, readonly [operand: number, factor: number, number: number, result: number]>> =
  Object.freeze({
    ce1: [6, 1, 9, 20],
    ce2: [9, 9, 81, 100],
    cm1: [15, 9, 135, 300],
    cm2: [30, 9, 270, 1000],
    "6eme": [35, 10, 350, 1500],
    "5eme": [45, 12, 540, 2000],
    "4eme": [60, 12, 720, 4000],
    "3eme": [80, 12, 960, 5000],
    "2nde": [100, 15, 1500, 10_000],
    "1ere": [120, 15, 1800, 15_000],
    terminale: [150, 15, 2250, 20_000],
    concours: [99, 25, 2475, 25_000],
  });

export const LEVELS: readonly string[] = Object.freeze(Object.keys(LIMITS));

export function getLevelConfig(level: string): ConquestLevelConfig {
  if (!LEVELS.includes(level)) throw new RangeError("Niveau scolaire inconnu");
  const [operandMax, factorMax, maxNumber, maxResult] = LIMITS[level]!;
  const operations: ConquestOperation[] = level === "ce1" ? ["+", "−"] : ["+", "−", "×", "÷"];
  return { level, operandMax, factorMax, maxNumber, maxResult, operations };
}

const ALIASES = new Map<unknown, ConquestOperation>([
  ["+", "+"],
  ["−", "−"],
  ["-", "−"],
  ["×", "×"],
  ["*", "×"],
  ["÷", "÷"],
  ["/", "÷"],
]);

export const operationSymbol = (sign: unknown): ConquestOperation | undefined => ALIASES.get(sign);
