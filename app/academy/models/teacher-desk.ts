/*
 * Builds the desk by adding simple shapes to the clay it is given and returns nothing. Level 1
 * gets a table with legs, a front cloth, an open book and a small iron pot with a rod in it. The
 * early returns make the levels cumulative: level 2 adds to that table, and level 3 adds to level
 * 2. Positions that depend on the desk's size are derived from its width, while the objects on top
 * have fixed places.
 */
import { modelBook, modelOpenPages } from "./book.ts";
import type { Clay } from "./clay.ts";
import { COLORS } from "./palettes.ts";

const { wood, woodLight, woodDark, gold, goldLight, parchment, iron } = COLORS;
/**
 * Indexed by level, so entry 0 just keeps level 1 at index 1.
 */
const WIDTHS = [0, 1.18, 1.38, 1.56];

/** Stands in front of the board and shares its cells. */
export function modelTeacherDesk(clay: Clay, level: number, cloth: number): void {
  const width = WIDTHS[level]!;
  clay.box([width, 0.09, 0.5], level === 3 ? woodLight : wood, [0, 0.73, 0.23]);
  // The legs stand 0.12 inside the ends: at level 1 the width is 1.18, so x is -0.47 and 0.47.
  for (const x of [0.12 - width / 2, width / 2 - 0.12])
    for (const z of [0.04, 0.42]) clay.box([0.08, 0.68, 0.08], woodDark, [x, 0.34, z]);
  clay.box([width - 0.16, 0.18, 0.045], cloth, [0, 0.57, 0.447]);

  clay.box([0.29, 0.026, 0.19], woodDark, [-0.16, 0.79, 0.25]);
  modelOpenPages(clay, [0.135, 0.17], [parchment, parchment], iron, [-0.16, 0.814, 0.25]);
  clay.cylinder([0.034, 0.042, 0.07], iron, [0.25, 0.81, 0.17]);
  clay.rod([0.25, 0.83, 0.17], [0.32, 0.97, 0.13], goldLight, 0.008);

  if (level === 1) return;
  // Measured from the left end so that the drawers follow the width: -0.51 at level 2 and -0.6 at
  // level 3.
  const drawers = 0.18 - width / 2;
  clay.box([0.25, 0.38, 0.35], woodLight, [drawers, 0.5, 0.25]);
  for (const y of [0.41, 0.58]) {
    clay.box([0.2, 0.13, 0.02], wood, [drawers, y, 0.475], { bevel: 0.008 });
    clay.ball(0.016, gold, [drawers, y, 0.482]);
  }
  clay.box([width - 0.04, 0.018, 0.49], gold, [0, 0.779, 0.23]);
  modelBook(clay, [0.13, 0.12, 0.15], cloth, [0.42, 0.788, 0.16]);

  if (level === 2) return;
  clay.box([0.5, 0.29, 0.05], woodLight, [0.03, 0.49, 0.455]);
  clay.crystal(0.075, goldLight, [0.03, 0.49, 0.475], { scale: [1, 1, 0.3] });
  const [x, z] = [0.56, 0.21];
  clay.cylinder([0.045, 0.07, 0.03], gold, [x, 0.8, z]);
  clay.rod([x, 0.8, z], [x, 0.9, z], gold, 0.012);
  clay.ball(0.1, 0x73b8b1, [x, 0.98, z]);
  clay.ring([0.115, 0.01], gold, [x, 0.98, z], { turn: [0, 0, -0.22] });
}
