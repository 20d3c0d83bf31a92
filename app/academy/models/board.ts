/*
 * Models a classroom board that gets taller and richer with its level. Everything is placed
 * relative to the top edge, so one height per level moves frame, slate, ledge and drawing
 * together. Each level keeps the parts of the one below, and early returns stop the function
 * before the decorations of higher levels.
 */
import type { BoardSwatch } from "../../rules/academy/classroom/classroom.ts";
import type { Clay } from "./clay.ts";
import { COLORS, type Palette } from "./palettes.ts";
import type { Vec } from "./shapes.ts";

const { wood, woodLight, woodDark, gold, chalk } = COLORS;
/**
 * Indexed by level, from 1 to 3; the leading 0 only fills the unused place.
 */
const TOPS = [0, 1.89, 2.03, 2.19];

function modelDrawing(clay: Clay, level: number, middle: number, ink: number, accent: number): void {
  // The slate's front is at 0.09 + 0.0125 = 0.1025, so the lines stand out slightly and don't sink
  // into it.
  const z = 0.107;
  const corners: Vec[] = [
    [-0.51, middle - 0.26, z],
    [-0.11, middle + 0.26, z],
    [0.2, middle - 0.26, z],
  ];
  corners.forEach((corner, i) => {
    // The remainder joins the last corner to the first and closes the triangle.
    clay.rod(corner, corners[(i + 1) % 3]!, ink, 0.015);
    clay.ball(0.025, accent, corner);
  });
  clay.rod([0.36, middle + 0.1, z], [0.64, middle + 0.1, z], ink);
  clay.rod([0.5, middle - 0.04, z], [0.5, middle + 0.24, z], ink);
  if (level > 1) clay.ring([0.1, 0.013], ink, [0.53, middle - 0.25, z]);
}

export function modelBoard(clay: Clay, level: number, finish: BoardSwatch | undefined, palette: Palette): void {
  const top = TOPS[level]!;
  const slate = finish?.hex ?? (level > 1 ? 0x244d50 : 0x334e48);
  // A finish without a colour keeps the normal chalk, just as the slate falls back to the colour
  // for its level.
  const ink = finish?.hex == null ? chalk : finish.chalkHex;

  for (const x of [-0.66, 0.66]) {
    clay.box([0.11, 1.8, 0.11], wood, [x, 0.91, 0]);
    clay.box([0.39, 0.1, 0.65], woodDark, [x, 0.05, 0]);
  }
  clay.box([1.78, 1.27, 0.15], woodLight, [0, top - 0.56, 0], { bevel: 0.03 });
  clay.box([1.57, 1.08, 0.025], slate, [0, top - 0.56, 0.09], { bevel: 0 });
  clay.box([1.7, 0.075, 0.28], wood, [0, top - 1.17, 0.09]);
  clay.rod([0.43, top - 1.12, 0.15], [0.57, top - 1.12, 0.15], ink);
  modelDrawing(clay, level, top - 0.43, ink, palette.accent);

  if (level === 1) return;
  clay.box([1.84, 0.06, 0.18], palette.cloth, [0, top + 0.05, 0]);
  for (const x of [-0.82, 0.82]) clay.box([0.045, 1.16, 0.17], gold, [x, top - 0.56, 0]);

  if (level === 2) return;
  clay.box([1.89, 0.11, 0.23], gold, [0, top + 0.11, 0]);
  clay.crystal(0.12, palette.accent, [0, top + 0.25, 0]);
  clay.box([0.28, 0.12, 0.17], gold, [0, top - 1.25, 0.09]);
}
