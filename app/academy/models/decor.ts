/*
 * Models a pedestal and, separately, the crystal that floats above it. The pedestal grows by
 * level: a common base comes first, and early returns then stop levels 1 and 2 before the richer
 * trim. The crystal is drawn around its own origin, so the caller has to place it.
 */
import type { Clay } from "./clay.ts";
import { COLORS, type Palette } from "./palettes.ts";

const { woodDark, gold, goldLight } = COLORS;

export function modelPedestal(clay: Clay, level: number, specialty: unknown, { cloth, accent }: Palette): void {
  clay.cylinder([0.3, 0.35, 0.12], woodDark, [0, 0.07, 0]);
  clay.cylinder([0.19, 0.26, 0.52], cloth, [0, 0.38, 0]);
  clay.cylinder([0.31, 0.22, 0.1], gold, [0, 0.69, 0]);
  // Astronomy gets the two crossed rings at any level, other specialties at level 3.
  if (specialty === "astronomy" || level === 3) {
    clay.ring([0.36, 0.016], goldLight, [0, 1.02, 0], { turn: [0.8, 0.3, 0.25] });
    clay.ring([0.33, 0.012], gold, [0, 1.02, 0], { turn: [-0.5, 0.3, -0.8] });
  }

  if (level === 1) return;
  for (const third of [0, 1, 2]) {
    // Angle 0 gives (0, 0.25) in x and z, so the first crystal faces the front and the others
    // follow at thirds of a turn.
    const angle = (third * 2 * Math.PI) / 3;
    clay.crystal(0.075, accent, [0.25 * Math.sin(angle), 0.8, 0.25 * Math.cos(angle)]);
  }
  // The cloth column narrows by 0.07 over a height of 0.52, a slope of about 0.13, so the strips
  // lean back by the same angle to lie along it.
  for (const x of [-0.09, 0.09])
    clay.box([0.035, 0.39, 0.02], gold, [x, 0.38, 0.215], { turn: [-0.13, 0, 0], bevel: 0.005 });

  if (level === 2) return;
  clay.cylinder([0.38, 0.38, 0.055], gold, [0, 0.13, 0]);
  clay.cylinder([0.36, 0.36, 0.03], goldLight, [0, 0.75, 0]);
}

/** The furniture model places the crystal above the pedestal, at height 0.99. */
export const modelFloatingCrystal = (clay: Clay, level: number, { glow }: Palette): void =>
  clay.crystal(level === 3 ? 0.29 : 0.22, glow, [0, 0, 0]);
