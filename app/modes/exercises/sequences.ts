/*
 * Draws a number sequence with one hidden number and explains its rule afterwards. A school level
 * selects the allowed kinds and the size limits, one kind is drawn, and its rule builds the
 * complete sequence, usually by extending a first number through `grow`. A result that ends too
 * high is thrown away and everything is drawn again. The hidden position is drawn last, from the
 * sequence that was really built, and the explanation later reads the rule back from the first
 * three numbers.
 */
import type { Niveau } from "../../core/catalogue/tables.ts";
import { runtimeUi } from "../../core/language/runtime-texts.ts";
import { chance, type Draw, drawOne } from "../../rules/draws.ts";

type SequenceType =
  | "add_const"
  | "sub_const"
  | "mul_const"
  | "add_inc"
  | "mul2"
  | "powers"
  | "fib"
  | "alternate"
  | "geo"
  | "triangular"
  | "prime";

/**
 * `seq` is complete and still contains the hidden number, so whoever displays the puzzle has to
 * leave out position `hideIdx`. `answer` repeats that number, and `type` selects the wording of
 * the explanation.
 */
export interface SequencePuzzle {
  seq: number[];
  /** The index of the missing number, never the first or the last one. */
  hideIdx: number;
  answer: number;
  type: SequenceType;
}

interface SequenceLevel {
  types: readonly SequenceType[];
  maxStep: number;
  seqLen: number;
  maxStart: number;
}

const level = (maxStep: number, seqLen: number, maxStart: number, ...types: SequenceType[]): SequenceLevel => ({
  types,
  maxStep,
  seqLen,
  maxStart,
});

/**
 * The upper levels no longer draw the plain `add_const` and `mul_const`. `as const` keeps the
 * literal names, so the spread fits the `SequenceType` parameters of `level`.
 */
const UPPER = ["add_inc", "powers", "fib", "geo", "triangular", "prime", "alternate"] as const;

const SEQ_LEVEL_CONFIG: Readonly<Record<Niveau, SequenceLevel>> = {
  ce1: level(3, 5, 10, "add_const"),
  ce2: level(5, 5, 20, "add_const", "sub_const"),
  cm1: level(5, 6, 30, "add_const", "sub_const", "mul_const"),
  cm2: level(8, 6, 50, "add_const", "sub_const", "mul_const", "add_inc"),
  "6eme": level(10, 7, 50, "add_const", "sub_const", "mul_const", "add_inc", "mul2", "powers"),
  "5eme": level(12, 7, 80, "add_const", "mul_const", "add_inc", "mul2", "powers", "fib", "alternate"),
  "4eme": level(15, 8, 100, "add_const", "mul_const", "add_inc", "mul2", "powers", "fib", "alternate", "geo"),
  "3eme": level(20, 8, 100, "add_const", "mul_const", "add_inc", "powers", "fib", "alternate", "geo", "triangular"),
  "2nde": level(25, 8, 150, "add_const", "mul_const", "add_inc", "powers", "fib", "geo", "triangular", "prime"),
  "1ere": level(28, 8, 175, ...UPPER),
  terminale: level(30, 9, 200, ...UPPER),
  concours: level(30, 9, 200, ...UPPER),
};

/**
 * These must stay successive primes without a gap, because the explanation says so. The list must
 * also be at least as long as the longest `seqLen` of a level with "prime", which is 9.
 */
const PRIMES = [2, 3, 5, 7, 11, 13, 17, 19, 23, 29, 31, 37, 41, 43, 47];
const LARGEST = 10_000;

/** `next` gets the last number and the current length. */
function grow(length: number, seq: number[], next: (last: number, count: number) => number): number[] {
  // Extends the given array itself and needs at least one number in it. The length is read before
  // the push, so it is 1 when the second number is made.
  while (seq.length < length) seq.push(next(seq.at(-1)!, seq.length));
  return seq;
}

function multiply(draw: Draw, length: number, maxFactor: number, maxFirst: number): number[] {
  const factor = draw(2, maxFactor);
  return grow(length, [draw(1, maxFirst)], (last) => last * factor);
}

type Rule = (draw: Draw, level: SequenceLevel) => number[];

const RULES: Readonly<Record<SequenceType, Rule>> = {
  add_const: (draw, { maxStep, seqLen, maxStart }) => {
    const step = draw(1, maxStep);
    return grow(seqLen, [draw(1, maxStart)], (last) => last + step);
  },
  sub_const: (draw, { maxStep, seqLen, maxStart }) => {
    // The first number is at least step × length, which keeps the whole sequence above zero. With
    // step 5 and 5 numbers it starts at 25 or more, and the last one is at least 25 − 4 × 5 = 5.
    const step = draw(1, Math.min(maxStep, 5));
    return grow(seqLen, [draw(step * seqLen, maxStart + step * seqLen)], (last) => last - step);
  },
  mul_const: (draw, { maxStep, seqLen }) => multiply(draw, seqLen, Math.min(5, maxStep), 5),
  // The count serves as the gap, so the gaps are 1, 2, 3 and so on: from 4 come 5, 7 and 10.
  add_inc: (draw, { seqLen, maxStart }) => grow(seqLen, [draw(1, maxStart)], (last, count) => last + count),
  mul2: (draw, { seqLen }) => multiply(draw, seqLen, 2, 8),
  powers: (draw, { seqLen }) => {
    const base = draw(2, 4);
    // The first number is the base itself, and the sequence stops at 7 numbers even where the
    // level asks for 8 or 9. Base 3 ends at 2187, while base 4 would end at 16384 and is drawn
    // again.
    return grow(Math.min(seqLen, 7), [base], (last) => last * base);
  },
  fib: (draw, { seqLen }) => {
    const seq = [draw(1, 3), draw(1, 3)];
    // `count - 2` is the position before the last number, which is why two numbers are needed to
    // begin with. From 2 and 3 come 5, 8 and 13.
    return grow(Math.min(seqLen, 8), seq, (last, count) => last + seq[count - 2]!);
  },
  alternate: (draw, { maxStep, seqLen }) => {
    const first = draw(1, 20);
    const steps = [draw(2, maxStep), draw(1, maxStep)];
    // With one number present the index is 0, so the first gap is `steps[0]`, then both take
    // turns. From 4 with steps 3 and 5 come 7, 12 and 15.
    return grow(seqLen, [first], (last, count) => last + steps[(count - 1) % 2]!);
  },
  geo: (draw, { seqLen }) => multiply(draw, seqLen, 3, 5),
  triangular: (draw, { seqLen }) => grow(seqLen, [draw(0, 5)], (last, count) => last + count),
  prime: (draw, { seqLen }) => {
    // The latest start still leaves `seqLen` primes: with 15 primes and a length of 9 it is
    // position 6.
    const from = draw(0, PRIMES.length - seqLen);
    return PRIMES.slice(from, from + seqLen);
  },
};

export function genererSuite(niveau: Niveau, draw: Draw = chance): SequencePuzzle {
  const level = SEQ_LEVEL_CONFIG[niveau] ?? SEQ_LEVEL_CONFIG.cm1;
  const type = drawOne(draw, level.types);
  const seq = RULES[type](draw, level);
  // The numbers are too large for mental arithmetic, so another sequence is drawn.
  if (seq.at(-1)! > LARGEST) return genererSuite(niveau, draw);
  // Uses the real length and not `level.seqLen`, since powers and fib may be shorter than the
  // level asks for.
  const hideIdx = draw(1, seq.length - 2);
  return { seq, hideIdx, answer: seq[hideIdx]!, type };
}

function ruleText({ seq, type }: SequencePuzzle): string {
  // Three numbers are enough for each rule, and the shortest level has five. The differences and
  // quotients give back the drawn step or factor exactly, so the puzzle need not store it.
  const [a, b, c] = seq as [number, number, number];
  switch (type) {
    case "add_const":
      return runtimeUi("On ajoute {value} à chaque nombre.", { value: b - a });
    case "sub_const":
      return runtimeUi("On retire {value} à chaque nombre.", { value: a - b });
    case "mul_const":
    case "geo":
    case "powers":
      return runtimeUi("On multiplie chaque nombre par {value}.", { value: b / a });
    case "mul2":
      return runtimeUi("On double chaque nombre.");
    case "add_inc":
    case "triangular":
      return runtimeUi("Les écarts augmentent de 1 à chaque étape : +1, +2, +3, puis ainsi de suite.");
    case "fib":
      return runtimeUi("À partir du troisième nombre, chaque nombre est la somme des deux précédents.");
    case "alternate":
      // Both steps may be equal by chance.
      return b - a === c - b
        ? runtimeUi("On ajoute {value} à chaque nombre.", { value: b - a })
        : runtimeUi("On alterne deux écarts : +{first}, puis +{second}.", { first: b - a, second: c - b });
    case "prime":
      return runtimeUi("Ce sont des nombres premiers successifs : ils ne sont divisibles que par 1 et par eux-mêmes.");
  }
}

/** The explanation: the rule, the complete sequence and the answer. */
export const getSequenceLearningSteps = (suite: SequencePuzzle): string[] => [
  ruleText(suite),
  runtimeUi("La suite complète est : {values}.", { values: suite.seq.join(" → ") }),
  runtimeUi("La case manquante contient donc {answer}.", { answer: suite.answer }),
];
