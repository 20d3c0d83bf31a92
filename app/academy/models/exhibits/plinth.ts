import type { Clay } from "../clay.ts";
import { COLORS } from "../palettes.ts";
import type { Vec } from "../shapes.ts";

/** A dark base with a golden top. Returns the height of its surface. */
export function modelPlinth(clay: Clay, [width, height, depth]: Vec, top: number = COLORS.gold): number {
  const lid = 0.018;
  clay.box([width, height, depth], COLORS.woodDark, [0, height / 2, 0]);
  clay.box([width * 0.94, lid, depth * 0.92], top, [0, height + lid / 2, 0], { bevel: 0.004 });
  return height + lid;
}

/** Calls `place` with the angle and the index of `count` positions on a circle. */
export function around(count: number, place: (angle: number, i: number) => void, start = 0): void {
  for (let i = 0; i < count; i++) place(start + (2 * Math.PI * i) / count, i);
}

/** A gear wheel facing +z. */
export function modelGear(clay: Clay, radius: number, teeth: number, color: number, [x, y, z]: Vec): void {
  const tube = radius * 0.22;
  clay.ring([radius, tube], color, [x, y, z]);
  around(teeth, (angle) => {
    const reach = radius + tube;
    const at = [x + reach * Math.cos(angle), y + reach * Math.sin(angle), z] as const;
    clay.box([tube * 1.6, tube * 1.5, tube * 1.6], color, at, { turn: [0, 0, angle], bevel: 0.004 });
  });
}
