// The monuments of the grand quests, one for each proposal.
import type { Clay } from "../clay.ts";
import { COLORS } from "../palettes.ts";
import { around } from "./plinth.ts";
import { modelTheory } from "./theories.ts";

const { woodDark, gold, goldLight, parchment } = COLORS;

/**
 * The dais ends at 0.23 + 0.02 = 0.25, and that is the height from which the galleries' exhibits
 * start. Changing the layers means moving what stands on them.
 */
function modelDais(clay: Clay): void {
  clay.cylinder([0.53, 0.61, 0.14], woodDark, [0, 0.07, 0]);
  clay.cylinder([0.49, 0.53, 0.055], gold, [0, 0.1675, 0]);
  clay.cylinder([0.45, 0.49, 0.04], parchment, [0, 0.23, 0]);
}

/**
 * The frame that the two exhibition monuments share: an exhibit at rank 3 between two posts, with
 * a coloured plaque in front. `top` runs once per post with -1 or 1, so that the caller can mirror
 * its ornament by multiplying x.
 */
function modelGallery(clay: Clay, color: number, exhibit: "balance" | "polyhedron", top: (side: number) => void): void {
  clay.within([0, 0.25, 0], { scale: 1.25 }, () => modelTheory(clay, exhibit, 3));
  for (const side of [-1, 1]) {
    clay.rod([side * 0.43, 0.24, -0.14], [side * 0.43, 1.08, -0.14], gold, 0.022);
    // The sloping rods from both sides meet at [0, 1.27, -0.14] and form a gable behind the
    // exhibit.
    clay.rod([side * 0.43, 1.08, -0.14], [0, 1.27, -0.14], gold, 0.022);
    top(side);
  }
  clay.box([0.59, 0.14, 0.04], color, [0, 0.17, 0.53], { bevel: 0.01 });
  for (const x of [-0.18, 0, 0.18]) clay.ball(0.022, goldLight, [x, 0.17, 0.555]);
}

/**
 * The base for both observatories. The gold cap ends at 0.785, so the instruments above have to
 * begin near that height.
 */
function modelTower(clay: Clay, color: number): void {
  clay.cylinder([0.18, 0.25, 0.47], color, [0, 0.49, 0]);
  clay.cylinder([0.28, 0.2, 0.07], gold, [0, 0.75, 0]);
}

/**
 * Looked up by a plain string with no fallback, so an id that has no entry here throws in
 * modelGrandQuest.
 */
const MODELS: Record<string, (clay: Clay) => void> = {
  "exhibition-garden"(clay) {
    const color = 0x568c64;
    modelGallery(clay, color, "balance", (side) => {
      clay.ball(0.13, color, [side * 0.47, 0.99, -0.12], { turn: [0, 0, side * -0.5], scale: [0.65, 1.7, 0.4] });
      clay.ball(0.055, 0xe9c46c, [side * 0.43, 1.12, -0.08]);
    });
  },
  "exhibition-stars"(clay) {
    modelGallery(clay, 0x7c68a5, "polyhedron", (side) => clay.crystal(0.11, goldLight, [side * 0.43, 1.13, -0.14]));
  },
  "observatory-precision"(clay) {
    modelTower(clay, 0x3e7b8f);
    // The turn tips the upright tube forwards, stopping 0.32 short of level, so the lens end
    // points up and to the front. Inside this frame y runs along the tube: the lens at 0.355
    // covers one end at 0.35, and the eyepiece at -0.39 overlaps the other.
    clay.within([0, 0.91, 0], { turn: [Math.PI / 2 - 0.32, 0, -0.25] }, () => {
      clay.cylinder([0.14, 0.11, 0.7], 0x456e85, [0, 0, 0]);
      for (const y of [-0.2, 0.25]) clay.cylinder([0.15, 0.14, 0.05], gold, [0, y, 0]);
      clay.cylinder([0.125, 0.125, 0.02], 0x8ccad1, [0, 0.355, 0], {
        finish: { roughness: 0.2, metalness: 0.1, glow: 0.3 },
      });
      clay.cylinder([0.07, 0.06, 0.1], woodDark, [0, -0.39, 0]);
    });
    // The three legs run from the cap down to the dais at 0.25. Their feet are 0.36 from the
    // centre, within the top layer's radius of 0.45.
    around(3, (angle) => clay.rod([0, 0.76, 0], [0.36 * Math.cos(angle), 0.25, 0.36 * Math.sin(angle)], gold, 0.02));
  },
  "observatory-wonder"(clay) {
    modelTower(clay, 0x7c68a5);
    clay.cylinder([0.022, 0.022, 0.4], gold, [0, 0.94, 0]);
    clay.ball(0.12, goldLight, [0, 1.15, 0], { finish: { roughness: 0.4, metalness: 0, glow: 0.6 } });
    // Orbits grow from 0.22 through 0.31 to 0.4 and the planets grow with them. Steps of 2.1,
    // about a third of a turn, keep the planets from lining up.
    [0x79c4ba, 0x7c68a5, 0xd49c6d].forEach((color, i) => {
      const radius = 0.22 + 0.09 * i;
      clay.within([0, 1.15, 0], { turn: [0.7 + 0.42 * i, 0.6 * i, 0] }, () => {
        clay.ring([radius, 0.012], gold, [0, 0, 0]);
        clay.ball(0.045 + 0.014 * i, color, [radius * Math.cos(2.1 * i), radius * Math.sin(2.1 * i), 0]);
      });
    });
  },
};

/** Each monument has its own round base. */
export function modelGrandQuest(clay: Clay, id: string): void {
  modelDais(clay);
  MODELS[id]!(clay);
}
