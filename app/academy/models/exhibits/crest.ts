/*
 * Draws the school's crest from a guild identity: a shield in the chosen colour with one emblem on
 * it. The shield's outline is sampled from curves once, when the module loads, and is used for
 * both the gold rim and the coloured field. Emblems are modelled flat around the origin, and
 * modelCrest moves the chosen one in front of the shield. Callers scale and place the whole crest.
 */
import { type GuildIdentity, guildColors } from "../../../rules/academy/school/guild-identity.ts";
import type { Clay } from "../clay.ts";
import { COLORS } from "../palettes.ts";
import type { Outline } from "../shapes.ts";
import { star } from "../star.ts";
import { modelGear } from "./plinth.ts";

const { gold, goldLight, parchment } = COLORS;

type Point = readonly [x: number, y: number];

/** Five points of a quadratic Bézier curve with start, control point and end. The start itself is not included. */
const curve = ([x0, y0]: Point, [x1, y1]: Point, [x2, y2]: Point): Point[] =>
  [0.2, 0.4, 0.6, 0.8, 1].map((t) => {
    // The three weights add up to 1, so the point stays between the given ones. At t = 0.2 they
    // are 0.64, 0.32 and 0.04, still close to the start.
    const [start, bend, end] = [(1 - t) ** 2, 2 * t * (1 - t), t * t];
    return [start * x0 + bend * x1 + end * x2, start * y0 + bend * y1 + end * y2];
  });

/**
 * The outline runs from the bottom tip up the left side, across the top and down the right. The
 * first curve omits its start, [0, -0.37], but the last one ends there, so the tip appears once
 * and the shape closes.
 */
const SHIELD: Outline = [
  ...curve([0, -0.37], [-0.31, -0.18], [-0.31, 0.02]),
  [-0.31, 0.3],
  ...curve([-0.31, 0.3], [0, 0.42], [0.31, 0.3]),
  [0.31, 0.02],
  ...curve([0.31, 0.02], [0.31, -0.18], [0, -0.37]),
];

/**
 * Keyed by plain strings, so the compiler doesn't check that an emblem exists. An identity with an
 * unknown emblem would throw in modelCrest.
 */
const EMBLEMS: Record<string, (clay: Clay) => void> = {
  star: (clay) => clay.plate(star(0.19, 0.083), 0.018, goldLight, [0, 0, 0]),
  book(clay) {
    for (const side of [-1, 1])
      clay.within([side * 0.08, 0, 0], { turn: [0, 0, side * -0.08] }, () => {
        clay.box([0.15, 0.235, 0.018], parchment, [0, 0, 0], { bevel: 0.003 });
        for (const y of [-0.06, 0, 0.06]) clay.box([0.1, 0.01, 0.006], gold, [0, y, 0.011], { bevel: 0 });
      });
    clay.rod([0, -0.12, 0.01], [0, 0.12, 0.01], goldLight, 0.012);
  },
  compass(clay) {
    clay.ring([0.165, 0.018], goldLight, [0, 0, 0]);
    clay.rod([-0.09, -0.11, 0.015], [0.09, 0.11, 0.015], goldLight, 0.018);
    clay.rod([-0.08, 0.06, 0.01], [0.08, -0.06, 0.01], parchment, 0.01);
    clay.ball(0.028, gold, [0, 0, 0.02]);
  },
  tree(clay) {
    clay.box([0.038, 0.22, 0.02], goldLight, [0, -0.13, 0], { bevel: 0.004 });
    // The tiers overlap so that no gap shows: the middle one has its tip at 0.16, above the top
    // one's lower edge at 0.105.
    for (const [base, width] of [
      [0.14, 0.17],
      [0.06, 0.22],
      [-0.025, 0.27],
    ] as const) {
      const tier: Outline = [
        [-width / 2, base - 0.035],
        [width / 2, base - 0.035],
        [0, base + 0.1],
      ];
      clay.plate(tier, 0.02, goldLight, [0, 0, 0]);
    }
  },
  gear(clay) {
    modelGear(clay, 0.12, 8, goldLight, [0, 0, 0]);
    clay.ring([0.044, 0.014], goldLight, [0, 0, 0]);
  },
  moon(clay) {
    // The arc leaves 0.55π of the circle open. Turning it by 0.28π, about half of that, centres
    // the opening on the right, where the small crystal sits.
    clay.ring([0.14, 0.047], goldLight, [0, 0, 0], { turn: [0, 0, 0.28 * Math.PI], arc: 1.45 * Math.PI });
    clay.crystal(0.04, parchment, [0.13, 0.13, 0]);
  },
};

/** The school's crest, centred on the origin and facing +z. */
export function modelCrest(clay: Clay, { emblem, color }: GuildIdentity): void {
  // Takes the colour directly from the guild colours, so the crest isn't darkened as the market
  // room's cloth is.
  const { hex } = guildColors().find(({ id }) => id === color)!;
  clay.plate(SHIELD, 0.055, gold, [0, 0, -0.01]);
  // The same outline, slightly smaller and further forward, leaves a rim of the gold plate visible
  // around the field.
  clay.plate(SHIELD, 0.055, hex, [0, 0, 0.045], { scale: [0.88, 0.87, 0.3] });
  clay.within([0, 0, 0.075], {}, () => EMBLEMS[emblem]!(clay));
  for (const x of [-0.22, 0.22]) clay.ball(0.022, goldLight, [x, 0.26, 0.06]);
}
