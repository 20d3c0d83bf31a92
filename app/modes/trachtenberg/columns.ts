// What a multiplication is made of, and what is added up in one column. The labels are French; they are also the keys of
// their translations.

import type { LessonId } from "./lessons.ts";

type StepKind = "units" | "digit" | "leading";

export interface TrachtenbergTerm {
  label: string;
  /** Negative only for the correction at the left end. */
  value: number;
  /** How the term stands in the calculation. */
  expression: string;
  /** The digit that it is made of: the one whose turn it is, or its neighbour. The correction is made of none. */
  from: "digit" | "neighbor" | "";
}

export interface TrachtenbergStep {
  index: number;
  /** Place of the current digit in `inputDigits`; −1 at the last step, which has none. */
  sourceIndex: number;
  /** Places in `paddedDigits`. */
  inputPosition: number;
  neighborPosition: number;
  kind: StepKind;
  current: number;
  neighbor: number;
  carryIn: number;
  /** What the terms add up to, without the carry. */
  base: number;
  total: number;
  carryOut: number;
  digit: number;
  /** What the step adds to the result: one digit, at the last step the whole total or nothing. */
  written: string;
  /** The result so far. */
  partial: string;
  explanation: string;
  calculation: string;
  terms: TrachtenbergTerm[];
}

export interface TrachtenbergPlan {
  version: number;
  lessonId: LessonId;
  number: number;
  multiplier: number;
  result: number;
  inputDigits: number[];
  /** With a zero at each end. */
  paddedDigits: number[];
  resultDigits: number[];
  steps: TrachtenbergStep[];
  note: string;
}

const term = (
  from: TrachtenbergTerm["from"],
  label: string,
  value: number,
  expression = String(value),
): TrachtenbergTerm => ({ label, value, expression, from });

const half = (from: TrachtenbergTerm["from"], label: string, digit: number) =>
  term(from, label, Math.floor(digit / 2), `moitié entière de ${digit}`);

/** How many times the number is taken besides its ten times, or its five times. */
const EXTRA: Readonly<Record<number, number>> = { 11: 1, 12: 2, 5: 0, 6: 1, 7: 2, 9: -1, 8: -2, 4: -1, 3: -2 };

export function columnTerms(multiplier: number, digit: number, neighbor: number, kind: StepKind): TrachtenbergTerm[] {
  const extra = EXTRA[multiplier]!;
  const isHalved = multiplier < 8;
  // There it is the turn of the first digit once more.
  if (extra < 0 && kind === "leading")
    return [
      isHalved
        ? half("digit", "Moitié entière du premier chiffre", neighbor)
        : term("digit", "Premier chiffre du nombre", neighbor),
      term("", "Correction de gauche", extra),
    ];

  const terms: TrachtenbergTerm[] = [];
  if (extra === 1) terms.push(term("digit", "Chiffre courant", digit));
  if (extra === 2) terms.push(term("digit", "Double du chiffre courant", 2 * digit, `2 × ${digit}`));
  if (extra < 0) terms.push(complement(kind === "units" ? 10 : 9, digit, extra === -2));
  // The digit at the right end has no neighbour to add, only a zero, which the rules with a complement leave out.
  if (extra >= 0 || kind !== "units")
    terms.push(
      isHalved
        ? half("neighbor", "Moitié entière du voisin de droite", neighbor)
        : term("neighbor", "Voisin de droite", neighbor),
    );
  if (isHalved && digit % 2) terms.push(term("digit", "Supplément car le chiffre courant est impair", 5));
  return terms;
}

function complement(to: 9 | 10, digit: number, isDoubled: boolean): TrachtenbergTerm {
  const missing = to - digit;
  return isDoubled
    ? term("digit", `Double du complément à ${to}`, 2 * missing, `2 × (${to} − ${digit})`)
    : term("digit", `Complément à ${to}`, missing, `${to} − ${digit}`);
}
