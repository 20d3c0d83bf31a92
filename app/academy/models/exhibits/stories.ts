// The creation at the end of an apprentice's story.
import type { CreationKind } from "../../../rules/academy/journey/story-rows.ts";
import type { Clay } from "../clay.ts";
import { COLORS } from "../palettes.ts";
import { modelGear, modelPlinth } from "./plinth.ts";

const { wood, woodLight, woodDark, gold, goldLight, parchment, iron } = COLORS;

interface Creation {
  kind: CreationKind;
  /**
   * A number such as 0xff8000, already parsed by the caller.
   */
  color: number;
  /** Whether the creation comes from the "share" branch of the story, not from "explore". */
  isShared: boolean;
}

/**
 * Each function draws on a plinth whose surface is at 0.045 + 0.018 = 0.063, so the lowest shapes
 * start at about 0.06 to 0.07.
 */
const MODELS: Record<CreationKind, (clay: Clay, color: number, isShared: boolean) => void> = {
  book(clay, color) {
    for (const [width, y, cover] of [
      [0.32, 0.1, woodLight],
      [0.27, 0.17, color],
    ] as const) {
      clay.box([width, 0.065, width * 0.75], cover, [0, y, 0], { bevel: 0.01 });
      // The pages are smaller than the cover but shifted, so they stick out by a few thousandths
      // at +x and +z and stay hidden at -x, which looks like the spine.
      clay.box([width * 0.94, 0.04, width * 0.73], parchment, [0.014, y, 0.006], { bevel: 0 });
    }
    clay.box([0.03, 0.008, 0.22], goldLight, [0.05, 0.207, 0], { bevel: 0 });
  },
  lantern(clay, color) {
    clay.box([0.2, 0.03, 0.2], color, [0, 0.08, 0]);
    clay.ball(0.07, goldLight, [0, 0.18, 0], { finish: { roughness: 0.5, metalness: 0, glow: 0.7 } });
    for (const x of [-0.08, 0.08]) for (const z of [-0.08, 0.08]) clay.rod([x, 0.09, z], [x, 0.28, z], color, 0.01);
    clay.cylinder([0.02, 0.15, 0.09], color, [0, 0.325, 0]);
    clay.ring([0.03, 0.008], gold, [0, 0.4, 0]);
  },
  bridge(clay, color) {
    // The height of the deck at x, a flat arch: 0.19 in the middle and about 0.164 at x = 0.17.
    // Planks, posts and rails all use it, so they keep together when the curve changes.
    const plank = (x: number) => 0.19 - 0.9 * x * x;
    for (const side of [-1, 1]) {
      clay.box([0.05, 0.1, 0.18], color, [side * 0.18, 0.11, 0]);
      for (const z of [-0.08, 0.08]) {
        for (const x of [0.06, 0.17]) clay.rod([side * x, plank(x), z], [side * x, plank(x) + 0.09, z], wood, 0.008);
        clay.rod([0, plank(0) + 0.09, z], [side * 0.17, plank(0.17) + 0.09, z], color, 0.01);
      }
    }
    // The tilt grows with the distance from the middle and changes sign there, so the planks
    // roughly follow the slope of the arch on both sides.
    for (const step of [-2, -1, 0, 1, 2])
      clay.box([0.07, 0.02, 0.19], woodLight, [step * 0.08, plank(step * 0.08), 0], {
        turn: [0, 0, step * -0.12],
        bevel: 0.004,
      });
  },
  orrery(clay, color) {
    clay.cylinder([0.03, 0.08, 0.09], gold, [0, 0.11, 0]);
    clay.ball(0.09, color, [0, 0.24, 0]);
    // Ring and planet share one tilted frame. The planet's x equals the ring's radius, so it stays
    // on the ring whatever the tilt.
    clay.within([0, 0.24, 0], { turn: [Math.PI / 2 - 0.4, 0.2, 0] }, () => {
      clay.ring([0.15, 0.009], gold, [0, 0, 0]);
      clay.ball(0.03, goldLight, [0.15, 0, 0]);
    });
  },
  clock(clay, color) {
    clay.box([0.2, 0.28, 0.11], color, [0, 0.205, 0], { bevel: 0.02 });
    clay.cylinder([0.07, 0.07, 0.018], parchment, [0, 0.255, 0.058], { turn: [Math.PI / 2, 0, 0] });
    // The front of the dial is at z = 0.058 + 0.009 = 0.067, so the hands at 0.072 lie just before
    // it.
    clay.rod([0, 0.255, 0.072], [0.03, 0.275, 0.072], woodDark, 0.006);
    clay.rod([0, 0.255, 0.072], [0, 0.305, 0.072], woodDark, 0.005);
    clay.rod([0, 0.17, 0.06], [0, 0.12, 0.06], gold, 0.005);
    clay.ball(0.02, gold, [0, 0.115, 0.062]);
  },
  mosaic(clay, color, isShared) {
    clay.box([0.3, 0.3, 0.03], woodLight, [0, 0.215, 0]);
    for (const x of [-1, 0, 1])
      for (const y of [-1, 0, 1]) {
        // Both patterns colour five of the nine tiles: a shared mosaic shows a diagonal cross, the
        // centre with the four corners, and the other an upright cross, the centre with the four
        // sides.
        const isMain = isShared ? Math.abs(x) === Math.abs(y) : x === 0 || y === 0;
        clay.box([0.078, 0.078, 0.014], isMain ? color : goldLight, [0.088 * x, 0.215 + 0.088 * y, 0.02], {
          turn: [0, 0, isShared && x === y ? 0.1 : 0],
          bevel: 0.003,
        });
      }
  },
  bottle(clay, color) {
    clay.ball(0.1, color, [0, 0.16, 0], { finish: { roughness: 0.22, metalness: 0.05, glow: 0.12 } });
    clay.cylinder([0.03, 0.038, 0.09], color, [0, 0.285, 0]);
    clay.cylinder([0.034, 0.028, 0.04], woodLight, [0, 0.345, 0]);
    clay.box([0.09, 0.06, 0.012], parchment, [0, 0.16, 0.098], { bevel: 0.003 });
  },
  machine(clay, color) {
    clay.box([0.24, 0.15, 0.16], color, [0, 0.14, -0.02], { bevel: 0.02 });
    modelGear(clay, 0.07, 6, gold, [-0.05, 0.2, 0.08]);
    clay.rod([0.09, 0.2, 0], [0.14, 0.33, 0], iron, 0.011);
    clay.ball(0.026, color, [0.145, 0.345, 0]);
  },
};

export function modelCreation(clay: Clay, { kind, color, isShared }: Creation): void {
  modelPlinth(clay, [0.48, 0.045, 0.36]);
  MODELS[kind](clay, color, isShared);
  // The seal shows the branch of the story, since both branches can end with the same kind of creation.
  const [y, z] = [0.03, 0.185];
  // The front of the plinth is at z = 0.18, so the seal at 0.185 protrudes from it. Two joined
  // balls stand for "share", a single crystal for "explore".
  if (isShared) {
    for (const x of [-0.03, 0.03]) clay.ball(0.015, goldLight, [x, y, z]);
    clay.rod([-0.03, y, z], [0.03, y, z], gold, 0.005);
  } else clay.crystal(0.026, goldLight, [0, y, z]);
}
