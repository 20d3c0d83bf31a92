/** The typographic signs, as the grid shows them. */
export type CrossmathOperator = "+" | "−" | "×" | "÷";
/**
 * Used as the keys of CROSSMATH_DIFFICULTIES. "initiation" is a special case: its calculations
 * stay at the classic level, and the maker gives it a mini grid instead of searching at random.
 */
export type CrossmathDifficulty = "initiation" | "facile" | "moyen" | "difficile" | "expert";
export type CrossmathCalculation = "classique" | "avance" | "maitre";
/** "narrow" is below 600 px. Such screens get smaller grids, so that their cells are large enough for a finger. */
export type CrossmathScreen = "wide" | "narrow";

interface GridBounds {
  /**
   * Side of the square grid, in cells. An equation fills five cells in a line, so 5 is the
   * smallest size that can hold one.
   */
  gridSize: number;
  /** The lowest and the highest number of equations. */
  eqTarget: readonly [number, number];
}

interface CrossmathDifficultyRow extends Record<CrossmathScreen, GridBounds> {
  label: string;
  /**
   * The order matters to the tests: entries after the first two are the operations that a grid
   * above the classic level must ask for.
   */
  ops: readonly CrossmathOperator[];
  /**
   * Counts at the classic level only, where it replaces maxOperand and lowers the other maximums.
   */
  maxNum: number;
  /** Null when errors cost no lives. */
  lives: number | null;
}

/** In the order of the menu. */
export const CROSSMATH_DIFFICULTIES: Readonly<Record<CrossmathDifficulty, CrossmathDifficultyRow>> = {
  initiation: {
    label: "Initiation",
    ops: ["+", "−"],
    maxNum: 6,
    lives: null,
    wide: { gridSize: 5, eqTarget: [2, 3] },
    narrow: { gridSize: 5, eqTarget: [2, 3] },
  },
  facile: {
    label: "Facile",
    ops: ["+", "−"],
    maxNum: 12,
    lives: 3,
    wide: { gridSize: 13, eqTarget: [8, 11] },
    narrow: { gridSize: 11, eqTarget: [6, 9] },
  },
  moyen: {
    label: "Moyen",
    ops: ["+", "−", "×"],
    maxNum: 15,
    lives: 3,
    wide: { gridSize: 15, eqTarget: [10, 14] },
    narrow: { gridSize: 11, eqTarget: [7, 10] },
  },
  difficile: {
    label: "Difficile",
    ops: ["+", "−", "×", "÷"],
    maxNum: 20,
    lives: 3,
    wide: { gridSize: 15, eqTarget: [12, 16] },
    narrow: { gridSize: 13, eqTarget: [8, 11] },
  },
  expert: {
    label: "Expert",
    ops: ["+", "−", "×", "÷"],
    maxNum: 25,
    lives: 2,
    wide: { gridSize: 15, eqTarget: [14, 18] },
    narrow: { gridSize: 13, eqTarget: [9, 12] },
  },
};

/** "mulA" and "mulB" limit the two factors. In a division, only divisor and quotient are limited. */
interface CalculationBounds {
  minOperand: number;
  /**
   * The classic level never uses its own 25 from the table, because maxNum of the difficulty takes
   * its place.
   */
  maxOperand: number;
  mulAMin: number;
  mulAMax: number;
  mulBMin: number;
  mulBMax: number;
  divisorMin: number;
  divisorMax: number;
  quotientMin: number;
  quotientMax: number;
}

/**
 * The keys also decide which level names are valid. Even at the highest level, 499 + 499 = 998 and
 * 39 × 25 = 975 stay within the 999 that crossmathMissingValue accepts.
 */
export const CROSSMATH_CALCULATIONS: Readonly<
  Record<CrossmathCalculation, CalculationBounds & { label: string; description: string }>
> = {
  classique: {
    label: "Classique",
    description: "Nombres usuels et tables de multiplication.",
    minOperand: 1,
    maxOperand: 25,
    mulAMin: 2,
    mulAMax: 12,
    mulBMin: 2,
    mulBMax: 9,
    divisorMin: 2,
    divisorMax: 9,
    quotientMin: 1,
    quotientMax: 12,
  },
  avance: {
    label: "Avancé",
    description: "Calculs à deux chiffres et multiplications plus exigeantes.",
    minOperand: 10,
    maxOperand: 99,
    mulAMin: 3,
    mulAMax: 25,
    mulBMin: 3,
    mulBMax: 12,
    divisorMin: 2,
    divisorMax: 12,
    quotientMin: 3,
    quotientMax: 30,
  },
  maitre: {
    label: "Maître",
    description: "Grands nombres et produits de deux nombres à deux chiffres.",
    minOperand: 25,
    maxOperand: 499,
    mulAMin: 11,
    mulAMax: 39,
    mulBMin: 11,
    mulBMax: 25,
    divisorMin: 3,
    divisorMax: 25,
    quotientMin: 11,
    quotientMax: 99,
  },
};

export interface CrossmathCalculationProfile extends CalculationBounds {
  /**
   * The level in force, which differs from the requested one after a fallback to "classique".
   */
  calculationLevel: CrossmathCalculation;
  ops: readonly CrossmathOperator[];
}

/**
 * Object.hasOwn accepts the table's own keys only, so an inherited name such as "toString" is
 * refused.
 */
export const isCrossmathDifficulty = (value: unknown): value is CrossmathDifficulty =>
  typeof value === "string" && Object.hasOwn(CROSSMATH_DIFFICULTIES, value);

const isCalculation = (value: unknown): value is CrossmathCalculation =>
  typeof value === "string" && Object.hasOwn(CROSSMATH_CALCULATIONS, value);

/** The calculations that a grid may contain. Only the classic level depends on the difficulty. */
export function getCrossmathCalculationConfig(
  difficulty: unknown,
  calculationLevel: unknown = "classique",
): CrossmathCalculationProfile {
  const { ops, maxNum } = CROSSMATH_DIFFICULTIES[isCrossmathDifficulty(difficulty) ? difficulty : "facile"];
  // Tests the raw argument: "initiation" overrides any requested level, while an unknown
  // difficulty keeps a valid level and gets the operations of "facile".
  const level = difficulty !== "initiation" && isCalculation(calculationLevel) ? calculationLevel : "classique";
  // Takes the two display texts out, so that the profile holds only limits.
  const { label, description, ...bounds } = CROSSMATH_CALCULATIONS[level];
  if (level !== "classique") return { ...bounds, calculationLevel: level, ops };
  // Lowers a limit but never raises it. With maxNum 6, quotientMax drops from 12 to 6; with 12,
  // divisorMax stays 9.
  const capped = (max: number) => Math.min(max, maxNum);
  // The spread must come first, or it would overwrite the capped values. The minimums need no cap,
  // since 2 is below the smallest maxNum, 6.
  return {
    ...bounds,
    maxOperand: maxNum,
    mulAMax: capped(bounds.mulAMax),
    mulBMax: capped(bounds.mulBMax),
    divisorMax: capped(bounds.divisorMax),
    quotientMax: capped(bounds.quotientMax),
    calculationLevel: level,
    ops,
  };
}
