// The two back walls, each modelled as seen from the centre of the room: x runs along the wall, and -z points outwards.
import { Group } from "three";
import type { GuildIdentity } from "../../rules/academy/school/guild-identity.ts";
import { type Clay, createClay } from "./clay.ts";
import { modelCrest } from "./exhibits/crest.ts";
import { type Earned, modelResearchShelf } from "./galleries.ts";
import { COLORS } from "./palettes.ts";
import type { Finish } from "./press.ts";
import type { Outline, Vec } from "./shapes.ts";

/**
 * One look serves both walls, and each reads its own part of it. The side wall uses the banner,
 * the identity and what was earned; the back wall uses the glass and `dark`. The wall colour is
 * common to both.
 */
export interface WallLook {
  wall: number;
  glass: number;
  banner: number;
  /** The school's crest on the banner. */
  identity: GuildIdentity | null;
  earned: Earned;
  dark: boolean;
}

const { wood, woodLight, woodDark, gold, goldLight, stoneDark } = COLORS;

/**
 * Does not depend on `dark`, unlike the finish of the window panes.
 */
const LAMP: Finish = { roughness: 0.4, metalness: 0, glow: 0.75 };

/**
 * The part both walls share. The trims are set at slightly different depths so that their faces do
 * not coincide: the panel's front is at z = -4.03, the lower boarding's at -3.99 and the rail
 * above it at -3.965.
 */
function modelPanel(clay: Clay, color: number): void {
  clay.box([8.12, 2.62, 0.18], color, [0, 1.35, -4.12]);
  clay.box([8.15, 0.48, 0.22], wood, [0, 0.29, -4.1]);
  clay.box([8.25, 0.12, 0.27], woodLight, [0, 0.57, -4.1]);
  for (const x of [-3, -1, 1, 3]) clay.box([0.06, 0.36, 0.03], woodDark, [x, 0.29, -3.98], { bevel: 0.008 });
  clay.box([8.22, 0.17, 0.27], wood, [0, 2.64, -4.1]);
  clay.box([8.26, 0.045, 0.28], gold, [0, 2.745, -4.1]);
  clay.box([8.23, 0.14, 0.23], woodDark, [0, 2.7, -4.08]);
  // Three lamps, each an arm, a holder and a glowing ball. On the back wall they stay clear of the
  // windows, whose frames cover 1.24 to 3.06 on either side of the centre.
  for (const x of [-3.48, 0, 3.48]) {
    clay.rod([x, 2.2, -4.02], [x, 2.4, -3.83], woodLight, 0.035);
    clay.cylinder([0.075, 0.045, 0.05], gold, [x, 2.42, -3.82]);
    clay.ball(0.085, goldLight, [x, 2.5, -3.82], { finish: LAMP });
  }
}

/**
 * The centre at 1.37 is half of the height 2.74, so the shaft stands on the floor.
 */
function modelPillar(clay: Clay, x: number, collar: boolean): void {
  clay.box([0.36, 2.74, 0.36], stoneDark, [x, 1.37, -4.04], { bevel: 0.04 });
  clay.box([0.48, 0.19, 0.48], woodLight, [x, 2.66, -4.04]);
  clay.box([0.44, 0.2, 0.44], wood, [x, 0.15, -4.04]);
  if (collar) clay.box([0.42, 0.05, 0.42], gold, [x, 2.51, -4.04]);
}

/** The outline of a window or door with a round top and its bottom at height 0. */
function arch(width: number, height: number): Outline {
  // The points run along the bottom from left to right, then over the curve from right to left.
  // With width 1.82 and height 1.91 the radius is 0.91, the straight sides end at 1.0 and the top
  // is at 1.91. The height must be at least half the width, or the curve would start below 0.
  const [radius, steps] = [width / 2, 10];
  const round = Array.from({ length: steps + 1 }, (_, step) => {
    const angle = (Math.PI * step) / steps;
    return [radius * Math.cos(angle), height - radius + radius * Math.sin(angle)] as const;
  });
  return [[-radius, 0], [radius, 0], ...round];
}

function modelWindow(clay: Clay, x: number, glass: number, dark: boolean): void {
  // The panes glow less in the dark look.
  const pane: Finish = { roughness: 0.42, metalness: 0.02, glow: dark ? 0.11 : 0.16 };
  clay.plate(arch(1.82, 1.91), 0.04, woodLight, [x, 0.64, -4.035]);
  // Narrower than the frame behind it and 0.1 higher, which leaves a border of 0.125 at the sides.
  clay.plate(arch(1.57, 1.7), 0.025, glass, [x, 0.74, -4.01], { finish: pane });

  const flat = 0.12;
  // Flattens balls into thin discs on the pane. A radius of 0.18 gives a half depth of about
  // 0.022, and `height` below 1 makes them wider than tall.
  const onGlass = (radius: number, hex: number, [dx, y]: readonly [number, number], height = 1) =>
    clay.ball(radius, hex, [x + dx, y, -3.99], { scale: [1, height, flat] });
  onGlass(0.18, 0xf8e2a0, [0.36, 1.93]);
  onGlass(0.2, 0xe8f2ed, [-0.42, 1.03], 0.5);
  onGlass(0.25, 0xe8f2ed, [-0.2, 1], 0.55);
  onGlass(0.18, 0xe8f2ed, [0.04, 0.98], 0.45);
  clay.ring([0.23, 0.018], gold, [x, 2.06, -3.96], { turn: [0, 0, Math.PI / 4] });

  clay.box([0.045, 1.66, 0.045], goldLight, [x, 1.57, -3.965], { bevel: 0.01 });
  clay.box([1.58, 0.045, 0.045], goldLight, [x, 1.38, -3.965], { bevel: 0.01 });
  clay.box([2.02, 0.12, 0.35], woodLight, [x, 0.66, -3.96], { bevel: 0.03 });
}

/**
 * The middle of the lower edge is the lowest point, so the cloth ends in a tip, 0.19 below its
 * corners.
 */
const PENNANT: Outline = [
  [-0.44, 0.19],
  [0, 0],
  [0.44, 0.19],
  [0.44, 1.51],
  [-0.44, 1.51],
];

/**
 * The cloth reaches from 0.95 to 2.46, just under the rod at 2.48. A school without an identity
 * gets a ring and a crystal in place of the crest.
 */
function modelBanner(clay: Clay, x: number, { banner, identity }: WallLook): void {
  clay.plate(PENNANT, 0.025, banner, [x, 0.95, -3.94]);
  clay.rod([x - 0.525, 2.48, -3.92], [x + 0.525, 2.48, -3.92], gold, 0.04);
  for (const end of [-0.525, 0.525]) clay.ball(0.06, goldLight, [x + end, 2.48, -3.92]);
  if (identity) {
    clay.within([x, 1.78, -3.87], { scale: 0.9 }, () => modelCrest(clay, identity));
    return;
  }
  const at: Vec = [x, 1.78, -3.9];
  clay.ring([0.23, 0.024], goldLight, at);
  clay.crystal(0.15, goldLight, at, { scale: [1, 1, 0.45] });
}

/**
 * Call it once the shapes are in the clay, because it takes the mesh from it. The side is stored
 * in the name and in `userData`.
 */
function wallGroup(side: "x" | "z", clay: Clay): Group {
  const group = new Group();
  group.name = `academy-wall-${side}`;
  group.userData = { wallSide: side };
  group.add(clay.mesh());
  return group;
}

/** The wall at x = -4. It is modelled like the back wall and rotated, so its own x is the room's -z. */
export function createSideWall(look: WallLook): Group {
  const clay = createClay();
  // The quarter turn maps x to -z and z to x. The pillar at x = 3.88, z = -4.04 therefore lands at
  // x = -4.04, z = -3.88, in the corner shared with the back wall.
  clay.within([0, 0, 0], { turn: [0, Math.PI / 2, 0] }, () => {
    modelPanel(clay, look.wall);
    modelBanner(clay, 0.2, look);
    modelResearchShelf(clay, look.earned);
    modelPillar(clay, 3.88, true);
    modelPillar(clay, -3.9, true);
  });
  return wallGroup("x", clay);
}

/** The wall at z = -4. */
export function createBackWall(look: WallLook): Group {
  const clay = createClay();
  modelPanel(clay, look.wall);
  for (const x of [-2.15, 2.15]) modelWindow(clay, x, look.glass, look.dark);
  // One pillar is enough here, since the side wall's first pillar fills the other corner.
  modelPillar(clay, 3.9, false);
  return wallGroup("z", clay);
}
