/*
 * Builds a small trophy out of simple shapes. The shared plinth and a front plate come first, then
 * the function stored under the research id adds its figure in the palette of that id. Stages are
 * cumulative: a figure draws its basic shapes at any stage and adds more above stage 1 and again
 * above stage 2. The figures use written-out heights and ignore the height that the plinth
 * returns, so a taller plinth needs matching changes in them.
 */
import type { SpecialtyId } from "../../../rules/academy/resources.ts";
import type { Clay } from "../clay.ts";
import { COLORS, PALETTES, type Palette } from "../palettes.ts";
import type { Vec } from "../shapes.ts";
import { modelGear, modelPlinth } from "./plinth.ts";

const { woodLight, gold, goldLight, iron } = COLORS;

const MODELS: Record<SpecialtyId, (clay: Clay, stage: number, palette: Palette) => void> = {
  potions(clay, stage, { cloth, accent, glow }) {
    clay.ball(0.12, glow, [0, 0.22, 0], { finish: { roughness: 0.22, metalness: 0.05, glow: 0.2 } });
    clay.cylinder([0.035, 0.045, 0.1], accent, [0, 0.37, 0]);
    clay.cylinder([0.04, 0.032, 0.045], woodLight, [0, 0.435, 0]);
    if (stage > 1) {
      clay.rod([-0.17, 0.1, 0.13], [-0.17, 0.4, 0.13], gold, 0.011);
      // The marks lie at heights 0.16, 0.22, 0.28 and 0.34, between the ends of the upright rod at
      // 0.1 and 0.4.
      for (const mark of [0, 1, 2, 3])
        clay.rod([-0.17, 0.16 + 0.06 * mark, 0.13], [-0.13, 0.16 + 0.06 * mark, 0.13], gold, 0.006);
    }
    if (stage > 2) for (const x of [-0.16, 0.16]) clay.crystal(0.06, cloth, [x, 0.16, -0.13]);
  },
  astronomy(clay, stage, { accent, glow }) {
    clay.cylinder([0.02, 0.07, 0.08], gold, [0, 0.14, 0]);
    clay.ball(0.13, accent, [0, 0.3, 0]);
    clay.ring([0.155, 0.012], gold, [0, 0.3, 0], { turn: [0, 0, 0.45] });
    if (stage > 1) clay.ring([0.2, 0.01], goldLight, [0, 0.3, 0], { turn: [1.2, 0.3, 0] });
    if (stage > 2) clay.ball(0.043, glow, [0.17, 0.42, 0.08]);
  },
  geometry(clay, stage, { cloth, accent, glow }) {
    const corners: Vec[] = [
      [-0.17, 0.12, 0],
      [0.17, 0.12, 0],
      [0, 0.43, 0],
    ];
    corners.forEach((corner, i) => {
      // The remainder closes the triangle: corner 2 is joined to corner 0.
      clay.rod(corner, corners[(i + 1) % 3]!, gold, 0.014);
      clay.ball(0.03, accent, corner);
    });
    if (stage > 1) clay.box([0.14, 0.14, 0.14], cloth, [-0.12, 0.17, 0.12], { turn: [0, 0.5, 0] });
    if (stage > 2) clay.crystal(0.105, glow, [0.12, 0.2, 0.12]);
  },
  inventions(clay, stage, { cloth, glow }) {
    clay.box([0.22, 0.16, 0.14], cloth, [0, 0.18, -0.05]);
    modelGear(clay, 0.12, 8, gold, [-0.03, 0.28, 0.05]);
    clay.cylinder([0.025, 0.025, 0.08], iron, [-0.03, 0.28, 0.04], { turn: [Math.PI / 2, 0, 0] });
    // The centres are about 0.197 apart, less than the sum of both reaches (0.146 + 0.085), so the
    // two wheels overlap at their teeth.
    if (stage > 1) modelGear(clay, 0.07, 8, goldLight, [0.15, 0.2, 0.06]);
    if (stage > 2) {
      clay.rod([0.13, 0.25, -0.08], [0.13, 0.45, -0.08], iron, 0.012);
      clay.crystal(0.055, glow, [0.13, 0.49, -0.08]);
    }
  },
};

/** A trophy for a research; `stage`: 1 to 3. */
export function modelResearch(clay: Clay, id: SpecialtyId, stage: number): void {
  modelPlinth(clay, [0.48, 0.075, 0.44], stage === 3 ? goldLight : gold);
  clay.box([0.14, 0.035, 0.012], gold, [0, 0.04, 0.225], { bevel: 0 });
  MODELS[id](clay, stage, PALETTES[id]);
}
