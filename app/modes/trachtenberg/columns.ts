// The parts of a multiplication, and the terms that are added in each column. The labels are French and also serve as keys of
// their translations.

import type { LessonId } from "./lessons.ts";

type StepKind = "units" | "digit" | "leading";

export interface TrachtenbergTerm {
  label: string;
  /** Only negative for the correction in the last column. */
  value: number;
  /** The term as written in the calculation. */
  expression: string;
  /** The digit from which the term is calculated: the current one or its neighbour. The correction has none. */
  from: "digit" | "neighbor" | "";
}

export interface TrachtenbergStep {
  index: number;
  /** The index of the current digit in `inputDigits`, or −1 in the last step, which has none. */
  sourceIndex: number;
  /** Indexes in `paddedDigits`. */
  inputPosition: number;
  neighborPosition: number;
  kind: StepKind;
  current: number;
  neighbor: number;
  carryIn: number;
  /** The sum of the terms without the carry. */
  base: number;
  total: number;
  carryOut: number;
  digit: number;
  /** The digits that the step adds to the result. Usually one; in the last step the whole total, or nothing when it is 0. */
  written: string;
  /** The result up to this step. */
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
  /** The digits with an additional zero at each end. */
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

/** The multiplier is 10 or 5 plus this number. */
const EXTRA: Readonly<Record<number, number>> = { 11: 1, 12: 2, 5: 0, 6: 1, 7: 2, 9: -1, 8: -2, 4: -1, 3: -2 };

export function columnTerms(multiplier: number, digit: number, neighbor: number, kind: StepKind): TrachtenbergTerm[] {
  const extra = EXTRA[multiplier]!;
  const isHalved = multiplier < 8;
  // The last column uses the first digit again.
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
  // The last digit has no right-hand neighbour. Rules with a complement leave this term out, the others add a zero.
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
