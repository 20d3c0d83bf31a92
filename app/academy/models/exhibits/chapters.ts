/*
 * Models the small emblems that stand for workshop chapters. A chapter id selects one model, which
 * is drawn on a common plinth around the same origin. The emblems have no ranks, and their details
 * sit slightly in front of a backing or frame, towards +z.
 */
import type { Clay } from "../clay.ts";
import { COLORS } from "../palettes.ts";
import { modelPlinth } from "./plinth.ts";

const { woodLight, gold, goldLight } = COLORS;

export const CHAPTERS = ["open-doors", "shared-garden", "great-discovery"] as const;
type ChapterId = (typeof CHAPTERS)[number];

/**
 * Keyed by the ids in CHAPTERS, so adding a chapter requires adding its emblem here.
 */
const MODELS: Record<ChapterId, (clay: Clay) => void> = {
  "open-doors"(clay) {
    clay.box([0.31, 0.2, 0.03], woodLight, [0, 0.19, 0]);
    for (const x of [-0.18, 0.18]) clay.box([0.03, 0.28, 0.04], gold, [x, 0.19, 0], { bevel: 0.006 });
    clay.rod([-0.1, 0.19, 0.025], [0.1, 0.19, 0.025], goldLight, 0.012);
    // Both short rods end at the tip of the long one, [0.1, 0.19], and form an arrowhead pointing
    // right.
    for (const y of [0.14, 0.24]) clay.rod([0.04, y, 0.025], [0.1, 0.19, 0.025], goldLight, 0.012);
  },
  "shared-garden"(clay) {
    clay.box([0.3, 0.3, 0.03], woodLight, [0, 0.21, 0]);
    for (const x of [-1, 0, 1])
      for (const y of [-1, 0, 1]) {
        // Equal distances from the middle mark the four corners and the centre, which gives five
        // green tiles and four gold ones in a chequered pattern. The centre tile also gets an
        // eighth of a turn to stand out.
        const isGreen = Math.abs(x) === Math.abs(y);
        const turn = x === 0 && y === 0 ? Math.PI / 4 : 0;
        clay.box([0.078, 0.078, 0.014], isGreen ? 0x7fc5ac : goldLight, [0.09 * x, 0.21 + 0.09 * y, 0.02], {
          turn: [0, 0, turn],
          bevel: 0.003,
        });
      }
  },
  "great-discovery"(clay) {
    clay.box([0.04, 0.1, 0.04], woodLight, [0, 0.1, 0]);
    clay.ring([0.13, 0.016], gold, [0, 0.28, 0]);
    clay.crystal(0.09, 0xaa9bdf, [0, 0.28, 0]);
    // `side` mirrors both the place and the lean, so the two leaves spread away from the stem.
    for (const side of [-1, 1])
      clay.ball(0.05, 0x7fc5ac, [side * 0.15, 0.12, 0.02], { turn: [0, 0, side * -0.7], scale: [0.6, 1.5, 0.4] });
  },
};

/** The emblem of a completed workshop chapter. */
export function modelChapter(clay: Clay, id: ChapterId): void {
  modelPlinth(clay, [0.46, 0.035, 0.32]);
  MODELS[id](clay);
}
