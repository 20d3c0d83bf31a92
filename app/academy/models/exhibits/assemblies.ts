// Machines assembled from several inventions. Each rank adds parts.
import type { Clay } from "../clay.ts";
import { COLORS } from "../palettes.ts";
import type { Vec } from "../shapes.ts";
import { modelPlinth } from "./plinth.ts";

const { woodDark, gold, goldLight, parchment, iron } = COLORS;

export const ASSEMBLIES = ["orrery", "arithmometer", "harmonograph"] as const;
type AssemblyId = (typeof ASSEMBLIES)[number];

/**
 * The record needs a model for each id in ASSEMBLIES, so a new id without one doesn't compile. The
 * models share the plinth's origin and start their shapes above it.
 */
const MODELS: Record<AssemblyId, (clay: Clay, rank: number) => void> = {
  orrery(clay, rank) {
    const accent = 0x7ca6cc;
    clay.cylinder([0.12, 0.14, 0.09], accent, [0, 0.2, 0]);
    clay.rod([0, 0.2, 0], [0, 0.4, 0], gold, 0.013);
    clay.ball(0.075, goldLight, [0, 0.43, 0], { finish: { roughness: 0.4, metalness: 0.1, glow: 0.35 } });
    // The bound is inclusive, so rank 1 has two orbits and rank 3 has four, with radii from 0.11
    // to 0.215.
    for (let orbit = 0; orbit <= rank; orbit++) {
      const radius = 0.11 + 0.035 * orbit;
      const angle = 1.8 * orbit;
      clay.within([0, 0.39 + 0.025 * orbit, 0], { turn: [Math.PI / 2 + 0.22, 0, 0.35 * orbit] }, () => {
        clay.ring([radius, 0.006], gold, [0, 0, 0]);
        // The planet is placed in the ring's own plane, before the turn that lays both nearly
        // flat. It therefore stays on its ring however the orbit leans.
        const planet: Vec = [radius * Math.cos(angle), radius * Math.sin(angle), 0];
        clay.ball(0.025 + 0.003 * orbit, orbit % 2 ? 0x77bea3 : accent, planet);
      });
    }
  },
  arithmometer(clay, rank) {
    clay.box([0.48, 0.19, 0.25], 0x70b9a3, [0, 0.25, 0]);
    clay.box([0.5, 0.025, 0.27], woodDark, [0, 0.355, 0], { bevel: 0.005 });
    // Rank 1 gives four columns and rank 3 gives six. The sixth sits at x = 0.16, mirroring the
    // first at -0.16, so the row fills up to the right and is centred at the top rank.
    for (let column = 0; column < 3 + rank; column++) {
      const x = -0.16 + 0.064 * column;
      clay.cylinder([0.025, 0.025, 0.02], parchment, [x, 0.26, 0.128], { turn: [Math.PI / 2, 0, 0] });
      // The sine puts the sliders at different but repeatable positions, at most 0.05 from the
      // middle of the lid.
      clay.box([0.02, 0.022, 0.05], goldLight, [x, 0.377, 0.05 * Math.sin(2 * column)], { bevel: 0.004 });
    }
    // The crank starts at x = 0.24, the right side of the box, whose width is 0.48.
    clay.rod([0.24, 0.26, 0], [0.3, 0.26, 0], gold, 0.012);
    clay.rod([0.3, 0.26, 0], [0.3, 0.35, 0.04], gold, 0.012);
    clay.ball(0.024, woodDark, [0.3, 0.37, 0.05]);
  },
  harmonograph(clay, rank) {
    const accent = 0xb19bcf;
    clay.box([0.5, 0.055, 0.28], accent, [0, 0.19, 0]);
    for (const x of [-0.19, 0.19]) clay.rod([x, 0.21, -0.1], [x, 0.51, -0.1], gold, 0.013);
    clay.rod([-0.19, 0.51, -0.1], [0.19, 0.51, -0.1], gold, 0.013);
    for (const x of [-0.11, 0.11]) {
      clay.rod([x, 0.51, -0.1], [x, 0.3, -0.06], iron, 0.007);
      clay.ball(0.037, accent, [x, 0.29, -0.06]);
      // Multiplying x by 0.3 draws both arms inwards, from 0.11 to 0.033 on either side, so that
      // they meet over the drawn figure.
      clay.rod([x, 0.27, -0.05], [x * 0.3, 0.225, 0.02], gold, 0.006);
    }
    // Rank + 1 nested ovals form the drawing. They lie at 0.221, just above the table's surface at
    // 0.2175; any lower and the thin lines would sink into it.
    for (let figure = 0; figure <= rank; figure++)
      clay.ring([0.045 + 0.017 * figure, 0.004], parchment, [0, 0.221, 0.03], {
        turn: [Math.PI / 2, 0, 0],
        scale: [1.5, 0.6, 1],
      });
  },
};

/** `rank`: 1 to 3. */
export function modelAssembly(clay: Clay, id: AssemblyId, rank: number): void {
  // The plinth has the same size at any rank, so ranks change the machine and not its footprint.
  modelPlinth(clay, [0.63, 0.13, 0.31]);
  MODELS[id](clay, rank);
}
