/*
 * Models the ground of the room in two independent parts: the walkable surface, and the base below
 * and around it. The surface first picks five shades, then lays one of three patterns cell by cell
 * with a shared tile helper. Which shade a tile gets follows from its cell numbers and not from
 * chance. The base uses fixed measures and does not read the grid size, so another grid size needs
 * new numbers there.
 */
import { GRID_SIZE } from "../../rules/academy/room/floor-plan.ts";
import type { Clay } from "./clay.ts";
import { COLORS } from "./palettes.ts";
import type { Vec } from "./shapes.ts";
import { tint } from "./tint.ts";

/** The coordinate of the centre of a row or column of cells. */
const middleOf = (cell: number) => cell - (GRID_SIZE - 1) / 2;
const cells = Array.from({ length: GRID_SIZE }, (_, cell) => cell);

const THICKNESS = 0.045;
const WOOD = [0xc59967, 0xd1a471, 0xbd8d5c, 0xc79b69, 0xd4aa78];
/**
 * Changes of brightness for a painted floor, as many as there are wood colours, so the patterns
 * repeat alike in both cases.
 */
const SHADES = [0, 0.025, -0.025, 0.015, 0.04];

/** The top of the floor is at height 0. A null `color` gives plain wood. */
export function modelFloor(clay: Clay, pattern: string, color: number | null): void {
  const shades = color === null ? WOOD : SHADES.map((change) => tint(color, change));
  const shade = (number: number) => shades[number % shades.length]!;
  const tile = ([width, depth]: readonly [number, number], hex: number, [x, z]: readonly [number, number]) =>
    clay.box([width, THICKNESS, depth], hex, [x, -THICKNESS / 2, z], { bevel: 0.009 });

  if (pattern === "stone") {
    // Steps of 1 along x and 2 along z, taken modulo five shades, keep tiles that touch at a side
    // or a corner from sharing a shade.
    for (const x of cells) for (const z of cells) tile([0.975, 0.975], shade(x + 2 * z), [middleOf(x), middleOf(z)]);
  } else if (pattern === "parquet") {
    for (const x of cells)
      for (const z of cells)
        clay.within([middleOf(x), 0, middleOf(z)], { turn: [0, ((x + z) % 2) * (Math.PI / 2), 0] }, () => {
          for (const plank of [0, 1, 2]) tile([0.315, 0.98], shade(x + z + plank), [(plank - 1) * 0.33, 0]);
        });
  } else {
    // Any other pattern name ends here and gives long boards.
    const [grain, light] = color === null ? [0xb88653, 0xdaa875] : [tint(color, -0.08), tint(color, 0.06)];
    for (const z of cells)
      for (const board of [0, 1, 2, 3]) {
        // Four boards, each two cells long, are centred at -3, -1, 1 and 3 and so span x from -4
        // to 4.
        const [x, depth] = [-3 + 2 * board, middleOf(z)];
        tile([1.97, 0.97], shade(3 * board + 2 * z), [x, depth]);
        const line = (length: number, hex: number, at: Vec) => clay.box([length, 0.002, 0.012], hex, at, { bevel: 0 });
        // The line is 0.002 thick and rests on the floor, so it does not share a plane with the
        // top of the board.
        line(1.23, grain, [x - 0.12, 0.001, depth + 0.17]);
        if ((board + z) % 3 === 0) line(0.57, light, [x + 0.42, 0.001, depth - 0.24]);
      }
  }
}

/** The slab below the room, its border and the steps at the open front. */
export function modelBase(clay: Clay, doormat: number): void {
  const { wood, woodLight, woodDark, gold, goldLight } = COLORS;
  clay.box([8.6, 0.36, 8.6], woodDark, [0, -0.25, 0], { bevel: 0.08 });
  clay.box([8.38, 0.08, 8.38], gold, [0, -0.08, 0]);
  // Its top at -0.035 is higher than the underside of the tiles at -0.045, so no gap opens between
  // them. The gold layer shows around it as a border 0.1 wide.
  clay.box([8.18, 0.07, 8.18], woodDark, [0, -0.07, 0]);

  // Each quarter turn adds one edge and one corner post, so no corner is modelled twice.
  for (const side of [0, 1, 2, 3])
    clay.within([0, 0, 0], { turn: [0, (side * Math.PI) / 2, 0] }, () => {
      clay.box([8.34, 0.11, 0.12], woodLight, [0, -0.005, 4.11]);
      clay.box([7.97, 0.006, 0.022], goldLight, [0, 0.003, 3.94], { bevel: 0 });
      clay.box([0.24, 0.055, 0.24], gold, [4.09, 0.07, 4.09]);
      clay.ball(0.065, goldLight, [4.09, 0.1, 4.09], { scale: [1, 0.5, 1] });
    });

  clay.box([2.15, 0.13, 0.38], woodDark, [0, -0.22, 4.35]);
  clay.box([1.98, 0.045, 0.34], woodLight, [0, -0.135, 4.35]);
  clay.box([1.98, 0.012, 0.014], gold, [0, -0.112, 4.51], { bevel: 0 });

  clay.box([1.6, 0.16, 0.47], woodLight, [0, -0.1, 4.43]);
  clay.box([1.9, 0.13, 0.43], wood, [0, -0.25, 4.76]);
  clay.box([1.55, 0.025, 0.28], doormat, [0, -0.006, 4.4]);
}
