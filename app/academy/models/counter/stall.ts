// The counter with its sign and awning.
import type { GuildIdentity } from "../../../rules/academy/school/guild-identity.ts";
import type { Clay } from "../clay.ts";
import { modelCrest } from "../exhibits/crest.ts";
import { COLORS } from "../palettes.ts";
import type { Finish } from "../press.ts";
import { CLERK_PLACE } from "./clerk-place.ts";

const { wood, woodLight, woodDark, gold, goldLight, parchment, stoneDark } = COLORS;

/** The default colour of cloth, until the counter's level unlocks the school's colour. */
export const VELVET = 0x48677e;

const LAMP: Finish = { roughness: 0.4, metalness: 0, glow: 0.75 };

/**
 * The choices that the parts of the stall share. The parts compare `level` with their own
 * thresholds, so a higher level keeps what the lower ones added.
 */
interface StallLook {
  /** From 0 to 3. */
  level: number;
  identity: GuildIdentity;
  /** The school's colour. */
  color: number;
}

export function modelCarpet(clay: Clay, { level, color }: StallLook): void {
  // The carpet's top is at 0.014 + 0.008 = 0.022. The gold strips are 0.002 thick and centred at
  // 0.023, so they rest exactly on it; a lower centre would sink them into the cloth.
  clay.box([3.55, 0.016, 3.45], level > 1 ? color : VELVET, [0.05, 0.014, 1.23], { bevel: 0.004 });
  const strip = (width: number, depth: number, x: number, z: number) =>
    clay.box([width, 0.002, depth], goldLight, [x, 0.023, z], { bevel: 0 });
  // The strips are symmetrical about the carpet's centre (0.05, 1.23), not about the origin: -1.65
  // and 1.75 are both 1.7 away from 0.05. If the carpet moves, these places have to move as well.
  for (const x of [-1.65, 1.75]) strip(0.035, 3.26, x, 1.23);
  for (const z of [-0.36, 2.82]) strip(3.39, 0.035, 0.05, z);
}

/**
 * Draws around the counter's own origin on the floor, with the front towards +z. modelStall moves
 * it into the room.
 */
function modelDesk(clay: Clay, { level, color }: StallLook): void {
  clay.box([3.55, 0.91, 0.94], wood, [0, 0.455, 0]);
  clay.box([3.78, 0.14, 1.14], woodDark, [0, 0.99, 0], { bevel: 0.03 });
  clay.box([3.67, 0.038, 1.03], woodLight, [0, 1.08, 0]);
  clay.box([3.62, 0.09, 1], woodDark, [0, 0.045, 0]);
  for (const x of [-1.2, 0, 1.2]) {
    clay.box([1.01, 0.65, 0.04], woodDark, [x, 0.5, 0.48]);
    // The inner panel ends at z = 0.515 and its frame at 0.5, so the panel stands out by 0.015 and
    // the two faces don't flicker.
    clay.box([0.91, 0.55, 0.04], level > 0 ? color : woodLight, [x, 0.5, 0.495]);
    if (level > 0) clay.crystal(0.085, gold, [x, 0.5, 0.52], { scale: [1, 1, 0.6] });
  }
}

/** A ledger, a bell and a parcel on the counter. */
function modelGoods(clay: Clay, { color }: StallLook): void {
  // The counter's top is at 1.08 + 0.019 = 1.099. The ledger's underside is at 1.095, so it sinks
  // in slightly and shows no gap.
  clay.within([-1.1, 1.11, 0.05], { turn: [0, -0.2, 0] }, () => {
    clay.box([0.46, 0.03, 0.34], parchment, [0, 0, 0], { bevel: 0.006 });
    clay.box([0.012, 0.034, 0.34], gold, [0, 0.001, 0], { bevel: 0 });
    for (const x of [-0.11, 0.11])
      for (const z of [-0.09, 0, 0.09]) clay.box([0.15, 0.004, 0.012], woodDark, [x, 0.016, z], { bevel: 0 });
    clay.rod([0.28, 0.005, 0.14], [0.36, 0.03, -0.12], woodDark, 0.014);
  });
  clay.cylinder([0.13, 0.14, 0.03], woodDark, [0.62, 1.115, 0.18]);
  // Flattened to 0.65 of its height, the ball reaches 1.14 + 0.0715, about 1.21, which is just
  // enough to touch the button above it.
  clay.ball(0.11, goldLight, [0.62, 1.14, 0.18], { scale: [1, 0.65, 1] });
  clay.ball(0.022, gold, [0.62, 1.22, 0.18]);
  clay.within([1.42, 1.1, 0], { turn: [0, 0.15, 0] }, () => {
    clay.box([0.35, 0.26, 0.32], parchment, [0, 0.13, 0]);
    // The two ribbons are 0.01 larger than the parcel in height and in the direction they run, so
    // they show on its faces instead of coinciding with them.
    clay.box([0.06, 0.27, 0.33], color, [0, 0.131, 0], { bevel: 0.004 });
    clay.box([0.36, 0.27, 0.05], color, [0, 0.131, 0], { bevel: 0.004 });
    for (const side of [-1, 1])
      clay.ball(0.045, color, [0.045 * side, 0.285, 0], { turn: [0, 0, 0.5 * side], scale: [1.2, 0.7, 0.7] });
  });
}

/**
 * Uses the same x as the desk but an origin 0.35 further back, which is still above the counter's
 * top. The rods can therefore start at 1.1, where the counter ends.
 */
function modelSign(clay: Clay, { level, identity, color }: StallLook): void {
  for (const side of [-1.25, 1.25]) {
    clay.box([0.1, 0.69, 0.1], woodDark, [side, 2.35, 0]);
    // Connects the sign with the counter.
    clay.rod([side, 1.1, 0], [side, 2.02, 0], gold, 0.028);
    clay.cylinder([0.05, 0.08, 0.05], woodDark, [side, 1.12, 0]);
    // These rods lead up to the awning at about 2.92. They are drawn at level 0 too, when there is
    // no awning.
    clay.rod([side, 2.61, 0], [side, 2.93, 0], gold, 0.024);
  }
  clay.box([2.9, 0.68, 0.15], woodDark, [0, 2.4, 0], { bevel: 0.03 });
  clay.box([2.65, 0.5, 0.03], level > 0 ? color : VELVET, [0, 2.4, 0.075]);
  // At a scale of 0.63 the crest is about 0.46 high and fits on the cloth, which is 0.5 high.
  clay.within([0, 2.4, 0.12], { scale: 0.63 }, () => modelCrest(clay, identity));
  for (const x of [-0.76, 0.76]) clay.crystal(0.075, goldLight, [x, 2.4, 0.11]);
}

/** Above the seller's head; further forward, the awning would hide the sign. */
function modelCanopy(clay: Clay, { color }: StallLook): void {
  for (let stripe = 0; stripe < 8; stripe++) {
    // Eight stripes of 0.43 cover 3.44, so the first centre is -1.72 + 0.215 = -1.505 and the last
    // is 1.505. Changing the number or width of the stripes needs a new start to stay centred.
    const x = -1.505 + 0.43 * stripe;
    const hex = stripe % 2 ? parchment : color;
    // The tilt lowers the front edge to about 2.87 near z = 0, where the hanging strip of the same
    // colour begins at 2.9 and hides the joint.
    clay.box([0.43, 0.035, 0.73], hex, [x, 2.92, -0.36], { turn: [0.13, 0, 0], bevel: 0.006 });
    clay.box([0.43, 0.2, 0.03], hex, [x, 2.8, 0], { bevel: 0.01 });
  }
}

/** Above the awning, at the highest level only. */
function modelGrandCrest(clay: Clay, { color }: StallLook): void {
  // The rod ends at 3.16, the lowest point of the ring's centre line: 3.45 - 0.29.
  clay.rod([0, 2.9, -0.35], [0, 3.16, -0.35], gold, 0.03);
  clay.ring([0.29, 0.04], goldLight, [0, 3.45, -0.35]);
  clay.crystal(0.17, color, [0, 3.45, -0.35]);
}

export function modelStall(clay: Clay, look: StallLook): void {
  const [x, height, z] = CLERK_PLACE;
  // The step fills the space from the floor to the height in CLERK_PLACE. A box is placed by its
  // centre, hence half the height. Because the seller's place comes from the same constant, the
  // two stay aligned.
  clay.box([0.9, height, 0.5], woodLight, [x, height / 2, z]);
  clay.within([-0.35, 0, -1.9], {}, () => {
    modelDesk(clay, look);
    modelGoods(clay, look);
  });
  // The sign has its own origin behind the desk's. The awning and the top crest share it, so they
  // move with the sign.
  clay.within([-0.35, 0, -2.25], {}, () => {
    modelSign(clay, look);
    if (look.level > 0) modelCanopy(clay, look);
    if (look.level > 2) modelGrandCrest(clay, look);
  });
}

/** Lamps from level 2 on, and plants at level 3. */
export function modelOrnaments(clay: Clay, { level, color }: StallLook): void {
  if (level > 1)
    for (const x of [-1.9, 1.9])
      clay.within([x, 0, 3.1], {}, () => {
        clay.cylinder([0.12, 0.2, 0.14], woodDark, [0, 0.07, 0]);
        clay.cylinder([0.032, 0.032, 1.55], gold, [0, 0.875, 0]);
        // The glowing box spans 1.55 to 1.95, and the dark plates at 1.55 and 1.99 close it below
        // and above.
        clay.box([0.32, 0.4, 0.32], 0xffd68a, [0, 1.75, 0], { finish: LAMP });
        for (const side of [-0.165, 0.165]) clay.box([0.03, 0.42, 0.06], woodDark, [side, 1.75, 0], { bevel: 0.006 });
        clay.box([0.36, 0.04, 0.36], woodDark, [0, 1.55, 0]);
        clay.box([0.43, 0.08, 0.43], woodDark, [0, 1.99, 0]);
        clay.ball(0.045, gold, [0, 2.05, 0]);
      });
  if (level > 2)
    for (const x of [-3.60125, 3.60125])
      clay.within([x, 0, 2.15], {}, () => {
        clay.cylinder([0.28, 0.23, 0.4], stoneDark, [0, 0.2, 0]);
        // The three stems start from one point just below the pot's rim at 0.4 and end in the
        // centre of their ball of leaves. The uneven offsets keep the plant from looking regular.
        for (const [dx, y, dz] of [
          [0, 0.78, 0],
          [-0.17, 0.56, 0.06],
          [0.14, 0.64, -0.08],
        ] as const) {
          clay.rod([0, 0.38, 0], [dx, y, dz], color, 0.026);
          clay.ball(0.18, 0x6e9e72, [dx, y, dz]);
        }
      });
}
