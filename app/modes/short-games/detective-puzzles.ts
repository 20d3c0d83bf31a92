// The cases of the calculation detective: a calculation in three steps, one of which ends with a wrong number.
import type { Niveau } from "../../core/catalogue/tables.ts";
import { runtimeUi } from "../../core/language/runtime-texts.ts";
import { chance } from "../../rules/draws.ts";

/**
 * Builds a case from a goal, three steps with their right results, and a wrong number for one of
 * those steps. One builder per operation draws the operands and derives the steps;
 * generateDetectiveCalculation picks the builder from the place, then draws the faulty step and
 * the wrong number. The steps themselves stay correct, so a consumer has to put wrongValue in
 * place of the value at errorIndex. The explanation is a function, so its text is built when it is
 * called.
 */
interface DetectiveStep {
  /** The step up to its result: "8 + 2 = ". */
  prefix: string;
  value: number;
}

export interface DetectivePuzzle {
  /** The calculation that is explained: "8 + 5". */
  goal: string;
  steps: readonly DetectiveStep[];
  errorIndex: number;
  /** Shown instead of the value of the wrong step. */
  wrongValue: number;
  explanation: () => string;
}

type Reasoning = Pick<DetectivePuzzle, "goal" | "steps" | "explanation">;

const PRIMARY: readonly string[] = ["ce1", "ce2", "cm1", "cm2"];

function addition(): Reasoning {
  const a = chance(6, 9);
  const bridge = 10 - a;
  // The lower bound bridge + 1 keeps rest at 1 or more, so the last step still has something to
  // add. With a = 8 and b = 5, bridge is 2, rest is 3 and the last step is 10 + 3 = 13.
  const b = chance(bridge + 1, 9);
  const rest = b - bridge;
  return {
    goal: `${a} + ${b}`,
    steps: [
      { prefix: `${a} + ${bridge} = `, value: 10 },
      { prefix: `${b} − ${bridge} = `, value: rest },
      { prefix: `10 + ${rest} = `, value: a + b },
    ],
    explanation: () =>
      runtimeUi(
        "On prend {v0} dans {v1} pour compléter {v2} jusqu’à 10. Il reste {v3}. Donc {v4} + {v5} = 10 + {v6} = {v7}.",
        { v0: bridge, v1: b, v2: a, v3: rest, v4: a, v5: b, v6: rest, v7: a + b },
      ),
  };
}

function subtraction(isPrimary: boolean): Reasoning {
  const a = chance(12, isPrimary ? 19 : 29);
  const b = chance(3, 9);
  // Takes away the units of a to land on a round ten, or 2 if a already ends in 0. The cap b - 1
  // leaves at least 1 for the second subtraction. 14 − 6 passes through 10 to 8; 18 − 3 is capped
  // at 2 and passes through 16 to 15.
  const first = Math.min(a % 10 || 2, b - 1);
  const rest = b - first;
  const between = a - first;
  return {
    goal: `${a} − ${b}`,
    steps: [
      { prefix: `${a} − ${first} = `, value: between },
      { prefix: `${b} − ${first} = `, value: rest },
      { prefix: `${between} − ${rest} = `, value: a - b },
    ],
    explanation: () =>
      runtimeUi("On retire {v0} en deux fois : d’abord {v1}, puis {v2}. {v3} − {v4} = {v5}, puis {v6} − {v7} = {v8}.", {
        v0: b,
        v1: first,
        v2: rest,
        v3: a,
        v4: first,
        v5: between,
        v6: between,
        v7: rest,
        v8: a - b,
      }),
  };
}

function multiplication(isPrimary: boolean): Reasoning {
  const a = chance(2, isPrimary ? 6 : 12);
  const b = chance(6, 9);
  // b starts at 6, so the part beyond 5 is at least 1: 4 × 8 becomes 20 + 12.
  const rest = b - 5;
  return {
    goal: `${a} × ${b}`,
    steps: [
      { prefix: `${a} × 5 = `, value: 5 * a },
      { prefix: `${a} × ${rest} = `, value: a * rest },
      { prefix: `${5 * a} + ${a * rest} = `, value: a * b },
    ],
    explanation: () =>
      runtimeUi("On décompose {v0} en 5 + {v1}. {v2} × {v3} = ({v4} × 5) + ({v5} × {v6}) = {v7} + {v8} = {v9}.", {
        v0: b,
        v1: rest,
        v2: a,
        v3: b,
        v4: a,
        v5: a,
        v6: rest,
        v7: 5 * a,
        v8: a * rest,
        v9: a * b,
      }),
  };
}

function division(isPrimary: boolean): Reasoning {
  const divisor = chance(2, isPrimary ? 5 : 12);
  const quotient = chance(2, isPrimary ? 9 : 15);
  // Derived from the quotient, so the division leaves no remainder and the last step really ends
  // with 0.
  const dividend = divisor * quotient;
  return {
    goal: `${dividend} ÷ ${divisor}`,
    steps: [
      { prefix: `${dividend} ÷ ${divisor} = `, value: quotient },
      { prefix: `${divisor} × ${quotient} = `, value: dividend },
      { prefix: `${dividend} − ${dividend} = `, value: 0 },
    ],
    explanation: () =>
      runtimeUi(
        "On vérifie la division avec la multiplication : {v0} × {v1} = {v2}. Le quotient est {v3} et il ne reste rien.",
        { v0: divisor, v1: quotient, v2: dividend, v3: quotient },
      ),
  };
}

const KINDS = [addition, subtraction, multiplication, division];

/** The operations alternate. At the lowest level there are only additions and subtractions. */
export function generateDetectiveCalculation(niveau: Niveau, place = 0): DetectivePuzzle {
  const isPrimary = PRIMARY.includes(niveau);
  // Relies on the order of KINDS, whose first two entries are addition and subtraction.
  const kinds = niveau === "ce1" ? KINDS.slice(0, 2) : KINDS;
  const reasoning = kinds[place % kinds.length]!(isPrimary);
  const errorIndex = chance(0, 2);
  const { value } = reasoning.steps[errorIndex]!;
  const downwards = Math.random() < 0.5 && value > 1;
  const distance = chance(1, isPrimary ? 2 : 5);
  const wrong = downwards ? value - distance : value + distance;
  // The distance is at least 1, so the wrong number differs from the right one. Lowering a small
  // result can go below 0: 2 with a distance of 5 gives −3, which is replaced by 2 + 1 = 3.
  return { ...reasoning, errorIndex, wrongValue: wrong < 0 ? value + 1 : wrong };
}
