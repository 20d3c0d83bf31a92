// Complements, doubles and halves, rounding.

import type { Niveau } from "../../core/catalogue/tables.ts";
import type { Question } from "../../core/question.ts";
import { pick, rand } from "../../core/random.ts";
import { choose, currentLevel, drawRange, isFromLevel, type Range } from "./level-draws.ts";

/**
 * `low` and `high` limit the number shown, not the answer. `high` must stay below the target, so
 * that the answer is at least 1.
 */
type Complement = readonly [target: number, low: number, high: number];

const MIDDLE_COMPLEMENTS: readonly Complement[] = [
  [100, 1, 99],
  [1000, 10, 990],
  [1000, 1, 999],
];
/**
 * For every level without an entry in COMPLEMENTS.
 */
const LAST_COMPLEMENTS: readonly Complement[] = [
  [1000, 1, 999],
  [10000, 100, 9999],
  [10000, 1000, 9999],
];
const COMPLEMENTS: Partial<Record<Niveau, readonly Complement[]>> = {
  ce1: [[10, 1, 9]],
  ce2: [
    [10, 1, 9],
    [100, 10, 99],
  ],
  cm1: [
    [10, 1, 9],
    [100, 1, 99],
  ],
  cm2: MIDDLE_COMPLEMENTS,
  "6eme": MIDDLE_COMPLEMENTS,
};

/**
 * Draws the known part and subtracts it from the target: 640 with the target 1000 gives 360.
 */
export function genComplement(): Question {
  const [target, low, high] = choose(COMPLEMENTS[currentLevel()] ?? LAST_COMPLEMENTS);
  const n = rand(low, high);
  return { texte: `${n}  +  ?  =  ${target}`, reponse: target - n };
}

/**
 * Ranges of the number that is shown and then doubled.
 */
const DOUBLED: Partial<Record<Niveau, Range>> = {
  ce1: [2, 10, 2],
  ce2: [5, 30, 2, 8],
  cm1: [2, 50, 3, 10],
  cm2: [10, 500, 20],
};
/**
 * Ranges of the answer, not of the number shown, which is twice as large.
 */
const HALVES: Partial<Record<Niveau, Range>> = {
  ce1: [1, 10, 1],
  ce2: [2, 25, 1, 8],
  cm1: [1, 25, 2, 10],
  cm2: [5, 250, 10],
};

/** The question contains the drawn number multiplied by `shown`, and the answer is the number multiplied by `answer`. */
type Share = readonly [word: string, range: Range, shown: number, answer: number];

/**
 * Multiplies a drawn number instead of dividing one, so halves, thirds and quarters are always
 * whole. For "Tiers", a draw of 12 shows 12 × 3 = 36 and expects 12.
 */
export function genDoublesMoities(bonus: number): Question {
  const shares: Share[] = [
    ["Double", DOUBLED[currentLevel()] ?? [50, 5000, 100], 1, 2],
    ["Moitié", HALVES[currentLevel()] ?? [50, 2500, 50], 2, 1],
  ];
  // These kinds have one range for all their levels and are added to the two basic ones.
  if (isFromLevel("cm1")) shares.push(["Tiers", [3, 100, 10], 3, 1], ["Quart", [4, 100, 10], 4, 1]);
  if (isFromLevel("2nde")) shares.push(["Triple", [10, 500, 50], 1, 3]);
  const [word, range, shown, answer] = pick(shares);
  const n = drawRange(range, bonus);
  return { texte: `${word} de ${n * shown}`, reponse: n * answer };
}

/**
 * The keys are the units as numbers. They define the type Unit, so a unit without its wording is a
 * type error.
 */
const ROUNDED_TO = { 10: "à la dizaine", 100: "à la centaine", 1000: "au millier" };
type Unit = keyof typeof ROUNDED_TO;

export function genOrdreGrandeur(): Question {
  // Higher levels get larger numbers and more units to choose from.
  const [low, high, units]: [number, number, Unit[]] = isFromLevel("5eme")
    ? [101, 99999, [100, 1000, 10]]
    : isFromLevel("cm2")
      ? [11, 999, [10, 100]]
      : [11, 99, [10]];
  const n = rand(low, high);
  const unit = choose(units);
  // An exact half is rounded up: 45 to the nearest ten is 4.5, then 5, so 50.
  return { texte: `Arrondi de ${n} ${ROUNDED_TO[unit]}`, reponse: Math.round(n / unit) * unit };
}
