/*
 * Makes questions on complements to a round number, on doubles, halves and other simple multiples,
 * and on rounding. Each exported function reads the level from the shared state, finds its bounds
 * or choices, draws a number and builds the text and the answer from it. A missing level is read
 * as an empty string and so takes the same path as a level that is not listed.
 */
import { state } from "../../../core/game-state.ts";
import type { Question } from "../../../core/question.ts";
import { pick, rand } from "../../../core/random.ts";

/** The whole, then the range of the given part. */
type Complement = readonly [whole: number, low: number, high: number];

const MIDDLE: readonly Complement[] = [
  [100, 1, 99],
  [1000, 10, 990],
  [1000, 1, 999],
];
const COMPLEMENTS: Record<string, readonly Complement[]> = {
  ce2: [
    [10, 1, 9],
    [100, 10, 99],
  ],
  cm1: [
    [10, 1, 9],
    [100, 1, 99],
  ],
  cm2: MIDDLE,
  "6eme": MIDDLE,
};
const LARGE: readonly Complement[] = [
  [1000, 1, 999],
  [10000, 100, 9999],
  [10000, 1000, 9999],
];

export function genComplement(): Question {
  // The levels above 6eme are not in the table and use the large wholes.
  const niveau = state.niveau ?? "";
  // ce1 has a single case, and no random number is used to choose it.
  const [whole, low, high] = niveau === "ce1" ? ([10, 1, 9] as const) : pick(COMPLEMENTS[niveau] ?? LARGE);
  const n = rand(low, high);
  return { texte: `${n}  +  ?  =  ${whole}`, reponse: whole - n };
}

/**
 * Levels take a prefix of this list, so a new kind in the middle would change what they ask.
 */
const KINDS: readonly ((niveau: string, bonus: number) => Question)[] = [
  (niveau, bonus) => {
    const n = rand(...doubleBounds(niveau, bonus));
    return { texte: `Double de ${n}`, reponse: 2 * n };
  },
  (niveau, bonus) => {
    // The answer is drawn and the number in the text is derived from it, so the division has no
    // remainder: 732 gives "Moitié de 1464". Thirds and quarters work the same way.
    const half = rand(...halfBounds(niveau, bonus));
    return { texte: `Moitié de ${2 * half}`, reponse: half };
  },
  (_, bonus) => {
    const third = rand(3, 100 + 10 * bonus);
    return { texte: `Tiers de ${3 * third}`, reponse: third };
  },
  (_, bonus) => {
    const quarter = rand(4, 100 + 10 * bonus);
    return { texte: `Quart de ${4 * quarter}`, reponse: quarter };
  },
  (_, bonus) => {
    const n = rand(10, 500 + 50 * bonus);
    return { texte: `Triple de ${n}`, reponse: 3 * n };
  },
];
const KIND_COUNT: Record<string, number> = {
  ce1: 2,
  ce2: 2,
  cm1: 4,
  cm2: 4,
  "6eme": 4,
  "5eme": 4,
  "4eme": 4,
  "3eme": 4,
};

export function genDoublesMoities(bonus: number): Question {
  const niveau = state.niveau ?? "";
  // For a level without a count, slice gets undefined as its end and keeps the whole list. Only
  // those levels can be asked for a triple.
  return pick(KINDS.slice(0, KIND_COUNT[niveau]))(niveau, bonus);
}

function doubleBounds(niveau: string, bonus: number): [number, number] {
  if (niveau === "ce1") return [2, 10 + 2 * bonus];
  if (niveau === "ce2") return [5, 30 + 2 * Math.min(bonus, 8)];
  if (niveau === "cm1") return [2, 50 + 3 * Math.min(bonus, 10)];
  if (niveau === "cm2") return [10, 500 + 20 * bonus];
  return [50, 5000 + 100 * bonus];
}

function halfBounds(niveau: string, bonus: number): [number, number] {
  if (niveau === "ce1") return [1, 10 + bonus];
  if (niveau === "ce2") return [2, 25 + Math.min(bonus, 8)];
  if (niveau === "cm1") return [1, 25 + 2 * Math.min(bonus, 10)];
  if (niveau === "cm2") return [5, 250 + 10 * bonus];
  return [50, 2500 + 50 * bonus];
}

const TO_TEN = ["à la dizaine", 10] as const;
const TO_HUNDRED = ["à la centaine", 100] as const;
const TO_THOUSAND = ["au millier", 1000] as const;

export function genOrdreGrandeur(): Question {
  const niveau = state.niveau ?? "";
  if (niveau === "ce1" || niveau === "ce2" || niveau === "cm1") return rounded(rand(11, 99), TO_TEN);
  if (niveau === "cm2" || niveau === "6eme") return rounded(rand(11, 999), pick([TO_TEN, TO_HUNDRED]));
  return rounded(rand(101, 99999), pick([TO_HUNDRED, TO_THOUSAND, TO_TEN]));
}

/**
 * Math.round takes halves up, so 45 to the nearest ten gives 4.5, then 5, then 50. For 23683 to
 * the nearest hundred, 236.83 becomes 237 and the answer is 23700.
 */
const rounded = (n: number, [unit, size]: readonly [string, number]): Question => ({
  texte: `Arrondi de ${n} ${unit}`,
  reponse: Math.round(n / size) * size,
});
