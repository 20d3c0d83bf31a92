// Each region of the forge has its own kinds of exercise, shown as a picture with three answers to choose from.
import { isNiveau, LEVELS, type Niveau } from "../../core/catalogue/tables.ts";
import { type Draw, drawFrom, drawOne, type RandomSource } from "../draws.ts";
import { withComma } from "./exercise-kind.ts";
import { type ForgeKind, type ForgeQuestion, ForgeQuestions } from "./forge-questions.ts";
import { round6 } from "./invention-puzzles.ts";
import { nearAnswers } from "./near-answers.ts";
import { otherThan } from "./primary-kinds.ts";
import { secondaryKinds } from "./secondary-kinds.ts";

/**
 * Describes a picture as data. The mechanic decides how many labels there are and what they mean.
 */
export interface RegionalVisual {
  /** A sequence to continue, an equation with a gap, or three crates. */
  mechanic: "constellation" | "missing" | "supplies";
  /**
   * Two terms and "?" for a constellation, one equation for a gap, and three times "?" for the
   * crates.
   */
  labels: string[];
}

/**
 * The operand names must be the keys of that kind. The type accepts any name, so the compiler
 * won't notice a wrong one.
 */
type Drawn = [kind: ForgeKind, operands: Record<string, number>];

/**
 * Stays inside the ranges of the `polynomial` kind, but draws only positive values for `a`.
 */
function polynomial(draw: Draw): Drawn {
  return ["polynomial", { a: draw(1, 3), b: draw(-3, 3), c: draw(-6, 6), x: draw(-4, 4) }];
}

/**
 * Computes `c` from a whole solution: 4, −3 and the solution 5 give 4x − 3 = 17.
 */
function affine(draw: Draw): Drawn {
  const [a, b] = [draw(2, 6), draw(-9, 9)];
  return ["affine", { a, b, c: a * draw(-6, 6) + b }];
}

/**
 * Returns only kinds that `termsBefore` can show as a sequence; another kind would leave this
 * region without a picture.
 */
function observatory(draw: Draw, level: Niveau, rank: number): Drawn {
  // `a` is larger than `b`, so the first term shown, `a - b`, is at least 1. The decimals below
  // keep the same rule.
  if (rank < 2) return ["add", { a: draw(6, 15), b: draw(2, 5) }];
  if (rank < 5) return ["decimal", { a: draw(30, 80), b: draw(10, 20), scale: level === "6eme" ? 100 : 10 }];
  if (rank === 5) return ["signed", { a: -draw(1, 8), b: draw(1, 4) }];
  // The exponent is at least 2, so the first term shown, with the exponent lowered by 2, is a
  // whole number.
  if (rank < 9) return ["power", { base: draw(2, 4), exponent: draw(2, 3) }];
  return ["sequence", { start: draw(2, 10), step: draw(2, 4), n: draw(3, 6) }];
}

/**
 * Returns only kinds for which `gapText` has an equation.
 */
function quarry(draw: Draw, level: Niveau, rank: number): Drawn {
  if (rank < 2) {
    const total = rank === 0 ? 20 : 100;
    return ["complement", { total, a: draw(1, total - 1) }];
  }
  if (rank < 5) {
    const b = draw(2, 9);
    return ["divide", { a: b * draw(2, 9), b }];
  }
  // Uses the kind's own `draw`, so its ranges and its rule against a zero operand hold here too.
  if (rank === 5) return ["equation", secondaryKinds.equation.draw(draw, level)];
  return level === "terminale" ? polynomial(draw) : affine(draw);
}

/**
 * Its kinds can vary freely, because the picture of three crates doesn't depend on the kind.
 */
function grove(draw: Draw, level: Niveau, rank: number): Drawn {
  if (rank === 0) return ["add", { a: draw(2, 35), b: draw(2, 35) }];
  if (rank === 1) return ["multiply", { a: draw(2, 5), b: draw(2, 9) }];
  if (rank === 2) {
    const denominator = drawOne(draw, [2, 3, 4]);
    return ["fraction", { numerator: 1, denominator, total: denominator * draw(2, 12) }];
  }
  if (rank < 6) {
    const count = draw(2, 6);
    // Keeps the target different from the count, otherwise the question would state its own
    // answer.
    return ["proportion", { count, cost: count * draw(2, 12), target: otherThan(count, draw(2, 9)) }];
  }
  if (level === "1ere") return affine(draw);
  if (level === "terminale") return polynomial(draw);
  return ["percentage", { rate: drawOne(draw, [5, 10, 20, 25, 50]), total: 20 * draw(2, 20) }];
}

const REGIONS: Record<string, (draw: Draw, level: Niveau, rank: number) => Drawn> = { observatory, quarry, grove };

/** An exercise that suits the region of an expedition. */
export function regional(level: unknown, regionId: string, index = 0, random?: RandomSource): ForgeQuestion {
  // Only own properties count. Otherwise an id such as "constructor" would find an inherited
  // function. An unlisted region gets a general expedition exercise.
  if (!Object.hasOwn(REGIONS, regionId)) return ForgeQuestions.create(level, "expedition", index, random);
  const known = isNiveau(level) ? level : "ce1";
  const [kind, operands] = REGIONS[regionId]!(drawFrom(random), known, LEVELS.indexOf(known));
  // Every third exercise, from index 0 on, is told as a story.
  const parameters = { level: known, action: "expedition", kind, operands, isStory: index % 3 === 0 };
  // Falls back to a general exercise if no question can be made from these parameters.
  return ForgeQuestions.fromParameters(parameters) ?? ForgeQuestions.create(known, "expedition", index, random);
}

const label = (value: number) => withComma(round6(value));

/** The two terms before the answer. */
function termsBefore({ kind, operands }: ForgeQuestion): [number, number] | undefined {
  // The zeros and the scale of 1 fill in operands that the kind lacks, so that whole sums can
  // share the formula of the decimals.
  const { a = 0, b = 0, scale = 1, base = 0, exponent = 0, start = 0, step = 0, n = 0 } = operands;
  // Treats `b` as the step of a sequence whose next term is the sum: 10 + 3 shows 7, 10, ? and the
  // answer is 13.
  if (kind === "add" || kind === "signed" || kind === "decimal") return [(a - b) / scale, a / scale];
  // Each term is the one before times the base: 3² shows 1, 3, ?.
  if (kind === "power") return [base ** (exponent - 2), base ** (exponent - 1)];
  // Start 5, step 2 and n = 4 show 9, 11, ? with the answer 13.
  if (kind === "sequence") return [start + (n - 2) * step, start + (n - 1) * step];
  return;
}

/**
 * The gap stands where the answer belongs. Brackets keep negative operands readable, as in "? +
 * (-3) = 5".
 */
function gapText({ kind, operands: { a, b, c, x, total } }: ForgeQuestion): string | undefined {
  if (kind === "complement") return `${a} + ? = ${total}`;
  if (kind === "divide") return `${b} × ? = ${a}`;
  if (kind === "equation") return `? + (${a}) = ${b}`;
  if (kind === "affine") return `${a} × ? + (${b}) = ${c}`;
  if (kind === "polynomial") return `${a} × (${x})² + (${b}) × (${x}) + (${c}) = ?`;
  return;
}

/** Null when the exercise has no picture in that region. The player then types the answer. */
export function regionalVisual(question: unknown, regionId: string): RegionalVisual | null {
  if (!ForgeQuestions.valid(question) || question.action !== "expedition") return null;
  if (regionId === "observatory") {
    const terms = termsBefore(question);
    return terms ? { mechanic: "constellation", labels: [...terms.map(label), "?"] } : null;
  }
  if (regionId === "quarry") {
    const text = gapText(question);
    return text ? { mechanic: "missing", labels: [text] } : null;
  }
  // Region ids other than the two above end here, including unknown ones.
  return { mechanic: "supplies", labels: ["?", "?", "?"] };
}

/** Three answers; the same exercise always gives them in the same order. */
export const choices = (question: unknown): number[] =>
  ForgeQuestions.valid(question) ? nearAnswers(question, Number.isInteger(question.answer) ? 1 : 0.1) : [];
