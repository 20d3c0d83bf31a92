import type { Clay } from "./clay.ts";
import { COLORS } from "./palettes.ts";
import type { Vec } from "./shapes.ts";

const { parchment, gold, woodDark } = COLORS;

/** An upright book with its bottom centre at `at`, tilted by `lean` radians. The spine with the title faces +z. */
export function modelBook(clay: Clay, [width, height, depth]: Vec, color: number, at: Vec, lean = 0): void {
  clay.within(at, { turn: [0, 0, lean] }, () => {
    const band = (share: number) =>
      clay.box([width * 0.9, 0.011, 0.006], gold, [0, height * share, depth / 2], { bevel: 0 });
    clay.box([width, height, depth], color, [0, height / 2, 0], { bevel: 0.008 });
    clay.box([0.012, height * 0.87, depth * 0.8], parchment, [width / 2, height / 2, 0], { bevel: 0 });
    clay.box([width * 0.65, height * 0.17, 0.006], parchment, [0, height * 0.54, depth / 2], { bevel: 0 });
    band(0.2);
    band(0.8);
  });
}

/** An open book with two pages of this size, each with lines of text. */
export function modelOpenPages(
  clay: Clay,
  [width, depth]: readonly [number, number],
  [left, right]: readonly [number, number],
  ink: number,
  at: Vec,
): void {
  clay.within(at, {}, () => {
    for (const side of [-1, 1])
      clay.within([(side * width) / 2, 0, 0], { turn: [0, 0, side * 0.08] }, () => {
        clay.box([width, 0.018, depth], side < 0 ? left : right, [0, 0, 0], { bevel: 0.006 });
        for (const line of [-1, 0, 1])
          clay.box([width * 0.7, 0.004, 0.012], ink, [0, 0.011, line * depth * 0.23], { bevel: 0 });
      });
    clay.box([0.012, 0.012, depth], woodDark, [0, 0.004, 0], { bevel: 0 });
  });
}
