// One stand for each invention that the counter sells.
import type { Clay } from "../clay.ts";
import { type BASE_THEORIES, modelTheory } from "../exhibits/theories.ts";
import { COLORS } from "../palettes.ts";
import { VELVET } from "./stall.ts";

/**
 * Derived from the list of base theories, so the ids that PLACES and modelStand accept follow that
 * list.
 */
type StandId = (typeof BASE_THEORIES)[number];

const PLACES: Readonly<Record<StandId, readonly [x: number, z: number]>> = {
  compass: [-2.95, -0.95],
  prism: [-2.95, 1.05],
  bridge: [2.9, -0.9],
  clock: [2.9, 1.1],
};

const { wood, woodLight, woodDark, gold, parchment } = COLORS;

/** Four posts and a rail around the exhibit. */
function modelCase(clay: Clay): void {
  // Half the width and depth of the case. Both stay inside the velvet top, which reaches 0.525 and
  // 0.46, so the posts stand on it.
  const [x, z] = [0.48, 0.41];
  for (const side of [-1, 1]) {
    for (const end of [-1, 1]) clay.rod([side * x, 0.95, end * z], [side * x, 1.72, end * z], gold, 0.018);
    clay.rod([side * x, 1.73, -z], [side * x, 1.73, z], gold, 0.019);
    clay.rod([-x, 1.73, side * z], [x, 1.73, side * z], gold, 0.019);
  }
}

/** `stock`: the visible quantity, from 0 to 3. */
export function modelStand(clay: Clay, id: StandId, stock: number, level: number, color: number): void {
  const [x, z] = PLACES[id];
  clay.within([x, 0, z], {}, () => {
    clay.box([1.12, 0.12, 0.98], woodDark, [0, 0.06, 0]);
    clay.box([0.93, 0.64, 0.79], wood, [0, 0.44, 0]);
    clay.box([1.18, 0.12, 1.05], level > 0 ? gold : woodLight, [0, 0.84, 0]);
    clay.box([1.05, 0.045, 0.92], VELVET, [0, 0.93, 0]);
    clay.box([0.51, 0.19, 0.03], parchment, [0, 0.53, 0.4], { bevel: 0.006 });
    // The exhibit's rank is one above the counter's level but stops at 3: level 0 shows rank 1,
    // and levels 2 and 3 both show rank 3. Without stock the stand remains, but empty.
    if (stock > 0) clay.within([0, 0.96, 0], { scale: 1.3 }, () => modelTheory(clay, id, Math.min(3, level + 1)));
    // The crystals fill the label from the left at x = -0.13, 0 and 0.13. A fourth would land at
    // 0.26, past the label's edge at 0.255, so `stock` has to stay within 3.
    for (let i = 0; i < stock; i++) clay.crystal(0.035, color, [0.13 * (i - 1), 0.53, 0.425]);
    // The case comes with level 2, whether or not there is an exhibit inside.
    if (level > 1) modelCase(clay);
  });
}
