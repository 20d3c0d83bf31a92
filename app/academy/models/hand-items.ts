// Objects in the right hand. The origin is the hand.
import type { Clay } from "./clay.ts";
import { COLORS } from "./palettes.ts";
import type { Appearance } from "./settings.ts";

const { woodLight, woodDark, gold, goldLight, parchment } = COLORS;
const WITH_BOOK = ["satchel", "glasses", "scarf", "backpack"];

/**
 * The first match wins: a known duty decides the object, whatever the accessory is. Any other duty
 * falls through to the accessory, and without one from WITH_BOOK the hand gets the rod with a
 * crystal.
 */
export function modelHandItem(clay: Clay, duty: string, look: Appearance): void {
  const { outfitColor, accessory, specialtyAccent } = look;
  if (duty === "prep") {
    clay.box([0.23, 0.035, 0.18], woodLight, [0, 0.02, 0.13]);
    clay.box([0.23, 0.06, 0.018], woodLight, [0, 0.045, 0.212], { bevel: 0.004 });
    for (const x of [-0.05, 0.05]) clay.crystal(0.045, 0x8cd5ba, [x, 0.075, 0.13]);
  } else if (duty === "craft") {
    clay.cylinder([0.115, 0.115, 0.03], gold, [0, 0.02, 0.1], { turn: [Math.PI / 2, 0, 0] });
    clay.rod([0, -0.08, 0.12], [0, 0.13, 0.12], goldLight, 0.013);
  } else if (duty === "presentation") {
    clay.box([0.18, 0.23, 0.022], outfitColor, [0, 0.05, 0.09], { turn: [-0.25, 0, 0] });
    // Has the same turn as the board behind it, so the two stay parallel. Change both together, or
    // the sheet cuts into the board.
    clay.box([0.15, 0.19, 0.008], parchment, [0, 0.05, 0.105], { turn: [-0.25, 0, 0], bevel: 0 });
    clay.box([0.06, 0.025, 0.03], gold, [0, 0.155, 0.075], { bevel: 0.005 });
  } else if (WITH_BOOK.includes(accessory)) {
    clay.box([0.055, 0.19, 0.15], outfitColor, [0.01, 0, 0.07]);
    // The pages are thinner than the cover but shifted forwards: they end at z = 0.15 and the
    // cover at 0.145, so their edge shows.
    clay.box([0.037, 0.17, 0.14], parchment, [0.01, 0, 0.08], { bevel: 0 });
    clay.box([0.06, 0.195, 0.012], gold, [0.01, 0, -0.004], { bevel: 0.003 });
  } else {
    clay.rod([0, 0, -0.03], [0, 0.05, 0.24], woodDark, 0.014);
    clay.crystal(0.034, specialtyAccent, [0, 0.055, 0.26]);
  }
}
