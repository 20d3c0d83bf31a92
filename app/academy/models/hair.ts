// Coordinates are relative to the centre of the head, whose radius is 0.2. The face looks towards +z.
import type { HairStyle } from "./apprentice-styles.ts";
import type { Clay } from "./clay.ts";
import type { Vec } from "./shapes.ts";

interface HairColors {
  hairColor: number;
  /** Colour of ribbons. */
  trimColor: number;
}

/**
 * The hair colour is already bound in, so a style passes only size, centre and, where the default
 * flattening does not suit, a scale.
 */
type Tuft = (radius: number, at: Vec, scale?: Vec) => void;

/** A row of tufts above the forehead. */
function fringe(tuft: Tuft, count: number, radius: number): void {
  for (let i = 0; i < count; i++) {
    // Centres the row on x = 0. With a count of 3 the tufts sit at -0.08, 0 and 0.08, and the
    // outer ones drop to y = 0.109 and z = 0.122 to follow the curve of the forehead.
    const x = (i - (count - 1) / 2) * (0.24 / count);
    tuft(radius, [x, 0.125 - Math.abs(x) * 0.2, 0.15 - Math.abs(x) * 0.35]);
  }
}

/**
 * Spreads the calls evenly over a full turn. The last angle stays one step short of 2π, so no tuft
 * doubles the first.
 */
const around = (count: number, place: (angle: number, i: number) => void) => {
  for (let i = 0; i < count; i++) place((2 * Math.PI * i) / count, i);
};

/**
 * These shapes are added on top of the cap from modelHair, so a style models only what sticks out
 * of it. The Record type demands an entry for each HairStyle.
 */
const STYLES: Record<HairStyle, (clay: Clay, tuft: Tuft, colors: HairColors) => void> = {
  curls(clay, tuft) {
    around(10, (angle, i) => {
      // Sine goes to x and cosine to z, so the circle starts at the face. Odd tufts sit 0.04
      // higher than even ones, which breaks up the outline.
      tuft(0.073, [0.16 * Math.sin(angle), i % 2 ? 0.125 : 0.085, 0.14 * Math.cos(angle) - 0.02]);
    });
    tuft(0.078, [0.02, 0.2, -0.01]);
    for (const x of [-1, 1])
      for (const [dx, y] of [
        [0.1, -0.045],
        [0.125, -0.03],
      ] as const)
        clay.ball(0.008, 0xb77e59, [x * dx, y, 0.165]);
  },
  puff(_, tuft) {
    tuft(0.235, [0, 0.15, -0.085], [1, 0.85, 0.9]);
    around(9, (angle) => tuft(0.069, [0.2 * Math.sin(angle), 0.15 + 0.17 * Math.cos(angle), -0.05]));
  },
  braid(clay, tuft, { trimColor }) {
    for (let i = 0; i < 5; i++) tuft(0.051, [0, -0.03 - 0.065 * i, -0.2 + 0.006 * i], [1, 0.85, 0.85]);
    // A ring is built in the x-y plane, so a quarter turn about x lays it flat around the hanging
    // braid. It sits at the lower end of the last tuft, whose centre is at y = -0.29.
    clay.ring([0.034, 0.012], trimColor, [0, -0.335, -0.178], { turn: [Math.PI / 2, 0, 0] });
    tuft(0.078, [-0.1, 0.105, 0.12]);
  },
  ponytail(clay, tuft, { trimColor }) {
    tuft(0.09, [0, 0.09, -0.24]);
    tuft(0.084, [0, 0.0, -0.27]);
    tuft(0.065, [0, -0.09, -0.26], [0.9, 1, 0.85]);
    clay.ring([0.055, 0.018], trimColor, [0, 0.125, -0.19], { turn: [0.5, 0, 0] });
    fringe(tuft, 3, 0.06);
  },
  buns(clay, tuft, { trimColor }) {
    for (const x of [-0.19, 0.19]) {
      tuft(0.095, [x, 0.18, -0.03], [1, 1, 1]);
      // The sign of x mirrors the tilt, so both ribbons lean symmetrically.
      clay.ring([0.06, 0.016], trimColor, [x * 0.78, 0.13, -0.025], { turn: [Math.PI / 2, Math.sign(x) * 0.7, 0] });
    }
    fringe(tuft, 3, 0.056);
  },
  bob(clay, tuft, { hairColor }) {
    tuft(0.219, [0, 0.005, -0.045], [1.02, 0.95, 0.85]);
    for (const x of [-0.185, 0.185]) clay.box([0.072, 0.22, 0.15], hairColor, [x, -0.035, 0.01], { bevel: 0.014 });
    fringe(tuft, 4, 0.055);
  },
  "twin-braids"(clay, tuft, { trimColor }) {
    for (const x of [-0.165, 0.165]) {
      for (let i = 0; i < 4; i++) tuft(0.045, [x * (1 + 0.05 * i), -0.05 - 0.067 * i, -0.075], [1, 0.9, 0.9]);
      // The tufts drift outwards by 5% each and the last one reaches x * 1.15, so the ring at x *
      // 1.17 continues that line.
      clay.ring([0.03, 0.011], trimColor, [x * 1.17, -0.295, -0.075], { turn: [Math.PI / 2, 0, 0] });
    }
    fringe(tuft, 3, 0.059);
  },
  short(_, tuft) {
    fringe(tuft, 3, 0.061);
  },
};

export function modelHair(clay: Clay, style: HairStyle, colors: HairColors): void {
  const tuft: Tuft = (radius, at, scale = [1, 0.77, 0.85]) => clay.ball(radius, colors.hairColor, at, { scale });
  // The cap covers the skull for each style. Its scale brings the height down to 0.143 around y =
  // 0.095, which leaves the face free.
  tuft(0.214, [0, 0.095, -0.035], [1.03, 0.67, 0.97]);
  STYLES[style](clay, tuft, colors);
}
