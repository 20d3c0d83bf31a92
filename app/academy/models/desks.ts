/*
 * Models a study desk with its writing things, a seat and a tool for the room's specialty. The
 * furniture and the tool are drawn at any level; early returns then end level 1 and level 2 before
 * the additions of the next one. Specialty changes just the tool, while the palette colours the
 * cloth and the accents. All coordinates share one origin on the floor, and the desktop's surface
 * is at 0.85.
 */
import { modelBook, modelOpenPages } from "./book.ts";
import type { Clay } from "./clay.ts";
import { COLORS, type Palette } from "./palettes.ts";

const { wood, woodLight, gold, goldLight, parchment } = COLORS;

function modelTool(clay: Clay, specialty: unknown, { accent, glow }: Palette): void {
  if (specialty === "potions") {
    clay.cylinder([0.045, 0.09, 0.15], glow, [0.65, 0.95, -0.21], {
      finish: { roughness: 0.25, metalness: 0.05, glow: 0.18 },
    });
    clay.cylinder([0.034, 0.03, 0.05], gold, [0.65, 1.045, -0.21]);
  } else if (specialty === "astronomy") {
    clay.cylinder([0.085, 0.12, 0.05], gold, [0.58, 0.89, -0.17]);
    clay.ring([0.14, 0.014], gold, [0.58, 1.08, -0.17], { turn: [0, 0.5, 0] });
    clay.ball(0.075, accent, [0.58, 1.08, -0.17]);
  } else if (specialty === "geometry") {
    const corners = [
      [0.26, 0.88, 0.03],
      [0.53, 0.88, 0.05],
      [0.44, 0.88, -0.17],
    ] as const;
    // The remainder closes the triangle: the third rod runs from corner 2 back to corner 0.
    corners.forEach((corner, i) => {
      clay.rod(corner, corners[(i + 1) % 3]!, gold, 0.013);
    });
  } else {
    // Any specialty without a branch of its own gets this gear and crystal.
    clay.ring([0.1, 0.028], gold, [0.48, 0.9, -0.1], { turn: [Math.PI / 2, 0, 0] });
    for (let tooth = 0; tooth < 8; tooth++) {
      const angle = (tooth * Math.PI) / 4;
      // A positive turn about y swings +x towards -z, so the sine is subtracted to keep the teeth
      // pointing outwards. Tooth 2, at a quarter turn, sits at x = 0.48, z = -0.23.
      const at = [0.48 + 0.13 * Math.cos(angle), 0.9, -0.1 - 0.13 * Math.sin(angle)] as const;
      clay.box([0.035, 0.04, 0.035], gold, at, { turn: [0, angle, 0], bevel: 0.006 });
    }
    clay.crystal(0.07, accent, [0.32, 0.93, 0.12]);
  }
}

export function modelDesks(clay: Clay, level: number, specialty: unknown, palette: Palette): void {
  // From level 2 the trim also wraps the legs, and at level 3 it turns gold.
  const trim = level === 3 ? gold : woodLight;
  clay.box([1.77, 0.12, 0.76], woodLight, [0, 0.79, -0.04], { bevel: 0.024 });
  clay.box([1.79, 0.04, 0.79], trim, [0, 0.732, -0.04]);
  clay.box([1.55, 0.13, 0.06], wood, [0, 0.67, -0.33]);
  for (const x of [-0.7, 0.7])
    for (const z of [-0.29, 0.2]) {
      clay.box([0.1, 0.69, 0.1], wood, [x, 0.35, z]);
      if (level > 1) clay.box([0.115, 0.07, 0.115], trim, [x, 0.15, z]);
    }

  clay.box([0.63, 0.045, 0.28], parchment, [-0.37, 0.872, -0.03]);
  modelOpenPages(clay, [0.3, 0.3], [0xf8edce, 0xe8dab5], 0x9d9b80, [-0.37, 0.908, -0.03]);
  clay.cylinder([0.07, 0.075, 0.105], 0x304c61, [0.22, 0.9, -0.18]);
  clay.rod([0.22, 0.93, -0.18], [0.36, 1.14, -0.25], parchment, 0.012);
  // The stretched ball is the feather. It lies on the rod's line near the upper end, and its turn
  // of -0.6 matches the rod's sideways lean, 0.14 over 0.21.
  clay.ball(0.034, parchment, [0.335, 1.1, -0.238], { turn: [0, 0, -0.6], scale: [0.5, 2, 0.3] });
  modelTool(clay, specialty, palette);

  clay.box([0.44, 0.09, 0.28], palette.cloth, [0.48, 0.41, 0.3], { bevel: 0.02 });
  for (const x of [0.3, 0.66])
    for (const z of [0.2, 0.4]) clay.box([0.055, 0.36, 0.055], wood, [x, 0.18, z], { bevel: 0.01 });

  if (level === 1) return;
  // The backrest stands on the side away from the desk, with its cloth facing the desk.
  clay.box([0.44, 0.23, 0.07], wood, [0.48, 0.57, 0.41]);
  clay.box([0.35, 0.16, 0.03], palette.cloth, [0.48, 0.57, 0.365]);
  modelBook(clay, [0.19, 0.19, 0.22], palette.cloth, [-0.68, 0.85, -0.29]);

  if (level === 2) return;
  for (const x of [-0.84, 0.84]) {
    clay.ball(0.045, goldLight, [x, 0.87, -0.37]);
    clay.box([0.035, 0.045, 0.64], gold, [x, 0.86, -0.04]);
  }
  // The plaque hangs just below the trim under the desktop: its top is at 0.71 and the trim's
  // underside at 0.712.
  clay.box([0.35, 0.18, 0.06], palette.cloth, [-0.45, 0.62, 0.34]);
  clay.crystal(0.08, goldLight, [-0.45, 0.62, 0.375], { scale: [1, 1, 0.5] });
}
