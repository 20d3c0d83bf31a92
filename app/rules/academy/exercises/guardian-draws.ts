// Ranges of the numbers in guardians' riddles. They lie within the ranges that the forge accepts.
import type { Niveau } from "../../../core/catalogue/tables.ts";
import { type Draw, drawOne } from "../../draws.ts";
import type { ForgeKind } from "../../forge/forge-questions.ts";
import type { Mechanic } from "./academy-question.ts";

type Operands = Readonly<Record<string, number>>;

/** The kind of exercise by mechanic and level. A "target" riddle takes any kind. */
export const GUARDIAN_KINDS: Readonly<Record<Exclude<Mechanic, "target">, Readonly<Record<Niveau, ForgeKind>>>> = {
  missing: {
    ce1: "add",
    ce2: "multiply",
    cm1: "decimal",
    cm2: "proportion",
    "6eme": "decimal",
    "5eme": "equation",
    "4eme": "affine",
    "3eme": "affine",
    "2nde": "affine",
    "1ere": "sequence",
    terminale: "derivative",
    concours: "combinations",
  },
  sequence: {
    ce1: "add",
    ce2: "add",
    cm1: "decimal",
    cm2: "decimal",
    "6eme": "decimal",
    "5eme": "signed",
    "4eme": "signed",
    "3eme": "signed",
    "2nde": "affine",
    "1ere": "sequence",
    terminale: "sequence",
    concours: "sequence",
  },
};

/** Changing the order of the draws changes the exercises that a seed gives. */
export function drawOperands(draw: Draw, kind: ForgeKind, mechanic: Mechanic, level: Niveau): Operands {
  const isRow = mechanic === "sequence";
  switch (kind) {
    case "add":
      return isRow ? { a: draw(2, 15), b: draw(2, 5) } : { a: draw(2, 35), b: draw(2, 35) };
    case "multiply":
      return { a: draw(2, 5), b: draw(2, 9) };
    case "decimal": {
      const isFirst = level === "cm1";
      const [most, mostAdded] = isRow ? [60, 30] : isFirst ? [90, 60] : [450, 350];
      return { a: draw(1, most), b: draw(1, mostAdded), scale: isFirst ? 10 : drawOne(draw, [10, 100]) };
    }
    case "proportion": {
      const count = draw(2, 6);
      return { count, cost: count * draw(2, 12), target: draw(2, 9) };
    }
    case "equation": {
      // A term of 0 would make the equation trivial.
      const a = draw(-12, 12) || 1;
      return { a, b: a + draw(-12, 12) };
    }
    case "affine": {
      const [a, b] = [draw(2, 6), draw(-9, 9)];
      return { a, b, c: a * draw(-6, 6) + b };
    }
    case "sequence":
      return { start: draw(2, 15), step: draw(2, 8), n: draw(3, 6) };
    case "derivative":
      return { a: drawOne(draw, [-3, -2, -1, 1, 2, 3]), b: draw(-3, 3), c: draw(-6, 6), x: draw(-4, 4) };
    case "signed":
      return { a: -draw(1, 12), b: draw(-5, 5) || 1 };
    default:
      return { n: draw(4, 15) };
  }
}

/** Whether the sequence has small enough numbers to be continued by mental arithmetic. */
export function isShortRow(kind: string, { a = 0, b = 0, n = 0 }: Operands): boolean {
  switch (kind) {
    case "add":
      return a <= 15 && b <= 5;
    case "decimal":
      return a <= 60 && b <= 30;
    case "signed":
      return a >= -12 && b !== 0 && Math.abs(b) <= 5;
    case "sequence":
      return n <= 6;
    default:
      return true;
  }
}
