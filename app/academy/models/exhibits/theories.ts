// The teaching instruments of the workshop. Each rank of mastery adds parts.
import type { Clay } from "../clay.ts";
import { COLORS } from "../palettes.ts";
import type { Outline, Vec } from "../shapes.ts";
import { around, modelGear, modelPlinth } from "./plinth.ts";

const { wood, woodLight, woodDark, gold, goldLight, parchment } = COLORS;

/**
 * The number of entries is also the number of places in a row of the gallery, so adding one here
 * shifts the places of the later theories.
 */
export const BASE_THEORIES = ["compass", "prism", "bridge", "clock"] as const;
/**
 * The order fixes the place in the gallery. "abacus" has index 5, which with four places in a row
 * gives the second row and the second column.
 */
export const THEORIES = [...BASE_THEORIES, "astrolabe", "abacus", "balance", "polyhedron"] as const;
/**
 * Taken from the list, so a new entry there does not compile until `MODELS` has a function for it.
 */
type TheoryId = (typeof THEORIES)[number];

/**
 * A quarter turn about x. It makes a cylinder, which stands along y, face the viewer, but it lays
 * a ring flat, since a ring faces +z without a turn.
 */
const UPRIGHT = [Math.PI / 2, 0, 0] as const;

/**
 * Adding `size` to the height puts the lower tip at 0.07 for any size, just inside the plinth,
 * whose surface is at 0.073.
 */
function corners(clay: Clay, color: number, size: number): void {
  for (const x of [-0.24, 0.24]) clay.crystal(size, color, [x, 0.07 + size, 0.15]);
}

/**
 * Ranks are cumulative: the shapes outside the conditions appear at every rank, and rank 3 keeps
 * what rank 2 added.
 */
const MODELS: Record<TheoryId, (clay: Clay, rank: number) => void> = {
  compass(clay, rank) {
    clay.box([0.06, 0.12, 0.06], wood, [0, 0.12, 0]);
    clay.cylinder([0.155, 0.155, 0.035], parchment, [0, 0.275, 0], { turn: UPRIGHT });
    clay.ring([0.155, 0.02], gold, [0, 0.275, 0.01]);
    around(4, (angle) => {
      // Gives the point on the dial at this radius in the current direction, so that each mark is
      // a short radial rod from 0.1 to 0.13.
      const at = (radius: number): Vec => [radius * Math.cos(angle), 0.275 + radius * Math.sin(angle), 0.024];
      clay.rod(at(0.1), at(0.13), woodDark, 0.007);
    });
    clay.rod([0, 0.275, 0.03], [0.02, 0.39, 0.03], woodDark, 0.012);
    clay.rod([0, 0.275, 0.03], [-0.05, 0.215, 0.03], woodDark, 0.009);
    clay.ball(0.02, gold, [0, 0.275, 0.035]);
    if (rank > 1)
      for (const side of [-1, 1]) {
        clay.rod([side * 0.22, 0.07, 0], [side * 0.22, 0.275, 0], gold, 0.014);
        // The arm ends at 0.165, inside the rim, which reaches from 0.135 to 0.175, so no gap
        // shows between them.
        clay.rod([side * 0.22, 0.275, 0], [side * 0.165, 0.275, 0], gold, 0.012);
      }
    if (rank > 2) {
      clay.ring([0.03, 0.01], goldLight, [0, 0.475, 0]);
      corners(clay, goldLight, 0.04);
    }
  },
  prism(clay, rank) {
    // The corners of a triangle seen from above, as x and z. The first is at the front, (0,
    // 0.135), and the other two are at z = -0.0675.
    const edges = [0, 1, 2].map((corner): readonly [number, number] => {
      const angle = (2 * Math.PI * corner) / 3;
      return [0.135 * Math.sin(angle), 0.135 * Math.cos(angle)];
    });
    // The turn makes the outline's second coordinate the room's z and points the thickness
    // downwards, from 0.36 to 0.36 - 0.285 = 0.075. The edge rods below use the same pairs and the
    // same two heights, so a change here must be repeated there.
    clay.plate(edges as Outline, 0.285, 0xaa9bdf, [0, 0.36, 0], {
      turn: UPRIGHT,
      finish: { roughness: 0.25, metalness: 0.1, glow: 0.12 },
    });
    for (const [x, z] of edges) clay.rod([x, 0.075, z], [x, 0.36, z], goldLight, 0.01);
    if (rank > 1)
      for (const side of [-1, 1]) {
        clay.box([0.016, 0.25, 0.16], 0x9dc7cb, [side * 0.205, 0.2, 0], { turn: [0, side * 0.4, 0], bevel: 0 });
        clay.rod([side * 0.235, 0.07, 0], [side * 0.235, 0.34, 0], gold, 0.012);
      }
    if (rank > 2) {
      clay.crystal(0.055, goldLight, [0, 0.42, 0]);
      for (const x of [-0.23, 0.23]) clay.box([0.06, 0.06, 0.06], 0xaa9bdf, [x, 0.1, 0.14]);
    }
  },
  bridge(clay, rank) {
    const color = 0x7fc5ac;
    for (const x of [-0.225, 0.225]) clay.box([0.1, 0.12, 0.24], wood, [x, 0.125, 0]);
    // The parts are centred on x = 0 by the 1.5: they lie at -0.2025, -0.0675, 0.0675 and 0.2025.
    // A step of 0.135 for a width of 0.13 leaves thin gaps.
    for (const part of [0, 1, 2, 3])
      clay.box([0.13, 0.035, 0.26], part % 2 ? color : gold, [(part - 1.5) * 0.135, 0.19, 0], { bevel: 0.006 });
    for (const z of [-0.12, 0.12]) {
      if (rank > 1) {
        for (const x of [-0.255, 0.255]) clay.rod([x, 0.2, z], [x, 0.31, z], gold, 0.012);
        clay.rod([-0.255, 0.31, z], [0.255, 0.31, z], color, 0.013);
      }
      if (rank > 2) {
        // From each end of the railing, a rod rises to a common peak at x = 0, just below the
        // crystal.
        for (const side of [-1, 1]) clay.rod([side * 0.255, 0.2, z], [0, 0.435, z], goldLight, 0.013);
        clay.crystal(0.032, color, [0, 0.455, z]);
      }
    }
  },
  clock(clay, rank) {
    clay.box([0.25, 0.305, 0.14], 0xdc9c78, [0, 0.225, 0], { bevel: 0.024 });
    clay.cylinder([0.095, 0.095, 0.02], parchment, [0, 0.27, 0.075], { turn: UPRIGHT });
    clay.rod([0, 0.27, 0.09], [0.035, 0.3, 0.09], woodDark, 0.008);
    clay.rod([0, 0.27, 0.09], [0, 0.335, 0.09], woodDark, 0.007);
    around(4, (angle) => {
      clay.ball(0.009, gold, [0.078 * Math.cos(angle), 0.27 + 0.078 * Math.sin(angle), 0.086]);
    });
    if (rank > 1) {
      clay.rod([0, 0.17, 0.085], [0.02, 0.115, 0.085], gold, 0.007);
      clay.ball(0.024, goldLight, [0.022, 0.105, 0.085]);
      // The wheel reaches about 0.078 from its centre at x = 0.2, so it just touches the side of
      // the case at 0.125.
      modelGear(clay, 0.064, 6, gold, [0.2, 0.15, 0.02]);
    }
    if (rank > 2) {
      // Flattened to 0.7 of their height, the bells reach down to about 0.36 and so sink slightly
      // into the case, whose top is at 0.3775.
      for (const x of [-0.09, 0.09]) clay.ball(0.055, goldLight, [x, 0.4, 0], { scale: [1, 0.7, 1] });
      clay.rod([-0.09, 0.44, 0], [0.09, 0.44, 0], gold, 0.012);
    }
  },
  astrolabe(clay, rank) {
    // The centre of the disc. The rings, marks and pointer are placed from it, but the small ring
    // on top has a height of its own.
    const y = 0.3;
    clay.box([0.06, 0.1, 0.06], wood, [0, 0.11, 0]);
    clay.cylinder([0.17, 0.17, 0.03], 0x315e77, [0, y, 0], { turn: UPRIGHT });
    clay.ring([0.17, 0.018], goldLight, [0, y, 0.008]);
    clay.ring([0.1, 0.008], gold, [0, y, 0.018]);
    around(8, (angle) => {
      const at = (radius: number): Vec => [radius * Math.cos(angle), y + radius * Math.sin(angle), 0.02];
      clay.rod(at(0.12), at(0.145), goldLight, 0.006);
    });
    clay.rod([-0.11, y - 0.11, 0.028], [0.11, y + 0.11, 0.028], gold, 0.012);
    clay.ball(0.022, goldLight, [0, y, 0.03]);
    if (rank > 1) clay.ring([0.2, 0.011], gold, [0, y, 0], { turn: [0, 0.6, 0] });
    if (rank > 2) {
      clay.ring([0.032, 0.01], goldLight, [0, 0.516, 0]);
      clay.crystal(0.045, 0x6e92c5, [0.24, 0.115, 0.14]);
    }
  },
  abacus(clay, rank) {
    for (const x of [-0.24, 0.24]) clay.box([0.035, 0.38, 0.06], wood, [x, 0.25, 0], { bevel: 0.007 });
    for (const y of [0.09, 0.42]) clay.box([0.5, 0.035, 0.06], woodLight, [0, y, 0], { bevel: 0.007 });
    const beads = [0x5bada6, 0x8d79b9, 0xd4ab58];
    // The five rods lie at heights from 0.145 to 0.365, between the two beams of the frame.
    for (let rod = 0; rod < 5; rod++) {
      const y = 0.145 + 0.055 * rod;
      clay.rod([-0.23, y, 0], [0.23, y, 0], gold, 0.006);
      for (let bead = 0; bead < 4; bead++) {
        // The first 1 + rod % 3 beads are pushed to the left, the others to the right. On rod 1
        // the beads are at -0.18, -0.135, 0.135 and 0.18. The step of 0.045 is slightly more than
        // the width of a flattened bead, 0.0434, so neighbours do not cut into each other.
        const x = bead < 1 + (rod % 3) ? -0.18 + 0.045 * bead : 0.18 - 0.045 * (3 - bead);
        clay.ball(0.031, beads[rod % 3]!, [x, y, 0], { scale: [0.7, 1, 1] });
      }
    }
    if (rank > 1) clay.box([0.54, 0.025, 0.075], gold, [0, 0.45, 0], { bevel: 0.005 });
    if (rank > 2) for (const x of [-0.24, 0.24]) clay.crystal(0.04, 0x5bada6, [x, 0.5, 0]);
  },
  balance(clay, rank) {
    const color = 0x639f8f;
    clay.cylinder([0.022, 0.035, 0.33], color, [0, 0.235, 0]);
    clay.rod([-0.22, 0.4, 0], [0.22, 0.4, 0], gold, 0.014);
    clay.ball(0.032, goldLight, [0, 0.415, 0]);
    for (const side of [-1, 1]) {
      const x = side * 0.2;
      // Two cords spread from one point of the beam to the dish, 0.06 to either side and so within
      // its radius of 0.085.
      for (const dx of [-0.06, 0.06]) clay.rod([x, 0.4, 0], [x + dx, 0.22, 0], gold, 0.005);
      clay.cylinder([0.085, 0.055, 0.025], goldLight, [x, 0.21, 0]);
      if (rank > 2) clay.crystal(0.036, side < 0 ? 0x8d79b9 : 0x5bada6, [x, 0.25, 0]);
    }
    if (rank > 1) clay.box([0.19, 0.045, 0.19], color, [0, 0.09, 0]);
  },
  polyhedron(clay, rank) {
    const [y, radius] = [0.35, 0.18];
    clay.cylinder([0.016, 0.03, 0.12], gold, [0, 0.12, 0]);
    clay.crystal(radius, 0xa28ac9, [0, y, 0]);
    // The four corners at the height of the centre, in order around it; the loop below relies on
    // that order.
    const ring = [0, 1, 2, 3].map((side): Vec => {
      const angle = (side * Math.PI) / 2;
      return [radius * Math.cos(angle), y, radius * Math.sin(angle)];
    });
    // Each corner is joined to the next one, to the top and to the bottom. That gives 4 * 3 = 12
    // rods, every edge of an octahedron exactly once.
    ring.forEach((corner, i) => {
      for (const other of [ring[(i + 1) % 4]!, [0, y + radius, 0], [0, y - radius, 0]] as Vec[])
        clay.rod(corner, other, goldLight, 0.008);
    });
    // Here the turn lays the ring flat around the middle. Its inner edge at 0.195 clears the
    // corners at 0.18.
    if (rank > 1) clay.ring([0.205, 0.01], gold, [0, y, 0], { turn: UPRIGHT });
    if (rank > 2) {
      clay.crystal(0.042, 0x5bada6, [0.24, 0.115, 0.14]);
      clay.crystal(0.042, 0x8d79b9, [-0.24, 0.115, 0.14]);
    }
  },
};

/** `rank`: 1 to 3. */
export function modelTheory(clay: Clay, id: TheoryId, rank: number): void {
  modelPlinth(clay, [0.62, 0.055, 0.43]);
  MODELS[id](clay, rank);
}
