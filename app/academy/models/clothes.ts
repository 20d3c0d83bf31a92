// The clothes of an apprentice below the head. The figure stands at height 0 and faces +z; its left side is at -x.
import type { Clay } from "./clay.ts";
import { COLORS } from "./palettes.ts";
import type { Appearance, Cosmetics } from "./settings.ts";
import { star } from "./star.ts";

const { woodDark, gold, goldLight, parchment, iron } = COLORS;
/**
 * Indexed by rank. At rank 0 nothing is drawn, so its colour isn't used.
 */
const RANKS = [0, 0xc38b54, 0xcbd3da, 0xf2ce73];

/**
 * The tier runs from 1 to 3 and decides the colour and the extra parts on the back.
 */
export interface EarnedAccessory {
  kind: "pouch" | "starglass" | "ruler" | "toolbelt";
  tier: number;
}

function modelRobe(clay: Clay, { outfitColor, trimColor, id }: Appearance): void {
  // The two robe wearers get different capes: for "elya" the cape takes the trim colour and its
  // stripe the outfit colour.
  const cape = id === "elya" ? trimColor : outfitColor;
  // Shifted back and flattened in depth. At half height the cape reaches back to -0.055 - 0.205 *
  // 0.75, about -0.209, so the stripe at -0.212 just shows.
  clay.cylinder([0.175, 0.235, 0.36], cape, [0, 0.55, -0.055], { scale: [1, 1, 0.75] });
  clay.box([0.022, 0.33, 0.012], id === "elya" ? outfitColor : trimColor, [0, 0.55, -0.212], {
    turn: [0.12, 0, 0],
    bevel: 0,
  });
}

/**
 * Draws the clothes that everyone wears and the parts that depend on the outfit. Baggage, rank and
 * cosmetics are added later by the other functions, at depths chosen to lie on top of this torso.
 */
export function modelTorso(clay: Clay, look: Appearance): void {
  const { outfit, outfitColor, trimColor, trouserColor, skin, specialtyAccent } = look;
  const robe = outfit === "robe";
  if (outfit === "jacket") clay.box([0.33, 0.37, 0.27], outfitColor, [0, 0.56, 0], { bevel: 0.045 });
  else
    clay.cylinder([0.16, robe ? 0.23 : 0.205, robe ? 0.47 : 0.4], outfitColor, [0, robe ? 0.515 : 0.55, 0], {
      scale: [1, 1, 0.79],
    });
  // Covers the gap between the torso and the leg joints at 0.3, also when the legs swing.
  clay.box([0.29, 0.13, 0.2], trouserColor, [0, 0.35, 0], { bevel: 0.03 });
  clay.cylinder([0.075, 0.08, 0.12], skin, [0, 0.785, 0]);
  clay.box([0.3, 0.045, 0.25], woodDark, [0, 0.435, 0], { bevel: 0.01 });
  clay.box([0.05, 0.04, 0.02], gold, [0, 0.435, 0.13], { bevel: 0.005 });

  if (outfit === "vest") {
    clay.box([0.115, 0.28, 0.03], parchment, [0, 0.6, 0.128]);
    // The sign of side mirrors both position and tilt, so the two trims form a symmetrical pair.
    for (const side of [-1, 1])
      clay.box([0.035, 0.24, 0.03], trimColor, [side * 0.068, 0.61, 0.132], { turn: [0, 0, side * -0.12] });
  } else
    for (const side of [-1, 1])
      clay.box([0.1, 0.04, 0.05], trimColor, [side * 0.05, 0.735, 0.1], { turn: [0, 0, side * 0.3], bevel: 0.01 });
  if (outfit === "jacket") for (const y of [0.52, 0.6, 0.68]) clay.ball(0.014, gold, [0, y, 0.14]);
  if (robe) modelRobe(clay, look);
  // Shows the specialty by its colour on the left of the chest. It is flattened so that it lies on
  // the clothes like a brooch.
  clay.crystal(0.033, specialtyAccent, [-0.09, 0.63, 0.14], { scale: [1, 1, 0.6] });
}

/** Stripes on the shoulders, which stay visible from the front and from behind, also with a bag or a cape. */
export function modelRank(clay: Clay, rank: number): void {
  const color = RANKS[rank]!;
  for (const x of [-0.155, 0.155])
    for (let stripe = 0; stripe < rank; stripe++)
      clay.box([0.055, 0.019, 0.065], color, [x, 0.745 - 0.025 * stripe, 0], { bevel: 0.004 });
  // The highest rank also gets a crystal that mirrors the specialty crystal on the other side of
  // the chest.
  if (rank === 3) clay.crystal(0.033, color, [0.09, 0.63, 0.14], { scale: [1, 1, 0.6] });
}

/**
 * At most one accessory is drawn. Most parts are at negative z, on the back, so that apprentices
 * can be recognised from behind. An accessory without a branch adds nothing here.
 */
export function modelBaggage(clay: Clay, { accessory, trimColor }: Appearance): void {
  if (accessory === "satchel") {
    clay.box([0.17, 0.2, 0.09], woodDark, [0.15, 0.43, -0.16]);
    clay.box([0.18, 0.09, 0.1], trimColor, [0.15, 0.5, -0.162]);
    // The strap is two rods, one behind the body and one in front, so it seems to cross the torso
    // without passing through it.
    clay.rod([0.16, 0.52, -0.13], [-0.11, 0.755, -0.09], woodDark, 0.017);
    clay.rod([0.16, 0.5, 0.1], [-0.11, 0.74, 0.11], woodDark, 0.017);
    clay.ball(0.018, gold, [0.15, 0.46, -0.215]);
  } else if (accessory === "glasses") {
    clay.box([0.05, 0.27, 0.02], trimColor, [0, 0.58, -0.147], { turn: [0.08, 0, 0], bevel: 0.005 });
  } else if (accessory === "scroll") {
    // The tilt applies to the roll and its bands together, so inside the block they can be placed
    // along a straight line.
    clay.within([0, 0.6, -0.19], { turn: [0, 0, 0.6] }, () => {
      clay.cylinder([0.061, 0.061, 0.34], parchment, [0, 0, 0], { turn: [0, 0, Math.PI / 2] });
      for (const x of [-0.15, 0, 0.15]) clay.ring([0.061, 0.012], trimColor, [x, 0, 0], { turn: [0, Math.PI / 2, 0] });
    });
    clay.rod([0.12, 0.48, 0.14], [-0.12, 0.735, 0.13], woodDark, 0.015);
  } else if (accessory === "scarf") {
    // The quarter turn lays the ring flat. Its inner radius, 0.13 - 0.035 = 0.095, leaves room for
    // the neck, which is at most 0.08 wide from its centre.
    clay.ring([0.13, 0.035], trimColor, [0, 0.765, 0], { turn: [Math.PI / 2, 0, 0] });
    clay.box([0.085, 0.3, 0.028], trimColor, [0.05, 0.61, -0.185], { turn: [0.08, 0, 0.1], bevel: 0.008 });
    // The fringe overlaps the lower end of the scarf, which hangs down to about 0.46.
    for (const x of [0.02, 0.045, 0.07]) clay.box([0.014, 0.05, 0.02], parchment, [x + 0.02, 0.44, -0.2], { bevel: 0 });
  } else if (accessory === "backpack") {
    clay.box([0.25, 0.28, 0.135], 0xb56e3b, [0, 0.59, -0.21], { bevel: 0.03 });
    clay.box([0.26, 0.1, 0.145], trimColor, [0, 0.69, -0.212], { bevel: 0.025 });
    clay.box([0.16, 0.1, 0.04], woodDark, [0, 0.53, -0.285]);
    // The straps lie on the chest, so the backpack can be seen from the front too.
    for (const x of [-0.1, 0.1]) clay.box([0.035, 0.26, 0.02], woodDark, [x, 0.62, 0.142], { bevel: 0.005 });
    clay.ball(0.018, gold, [0, 0.64, -0.285]);
  } else if (accessory === "star-pin") {
    // The half turn makes the star face backwards.
    clay.plate(star(0.06, 0.027), 0.012, goldLight, [0, 0.66, -0.2], { turn: [0, Math.PI, 0] });
  }
}

/**
 * Adds only the extra parts of a uniform; its colours were already set in the appearance. Outfit
 * and effect are independent, so both can be shown at once.
 */
export function modelCosmetics(clay: Clay, { outfit, effect }: Cosmetics): void {
  if (outfit === "astral-uniform")
    for (const x of [-0.045, 0.045]) clay.crystal(0.028, goldLight, [x, 0.54, 0.155], { scale: [1, 1, 0.6] });
  if (outfit === "botanist-uniform") {
    // The apron lies in front of the belt buckle and ends at 0.595, below the specialty crystal at
    // 0.63, which stays visible.
    clay.box([0.23, 0.21, 0.025], 0x9fc694, [0, 0.49, 0.165], { bevel: 0.008 });
    clay.ball(0.016, gold, [0, 0.575, 0.18]);
  }
  if (effect === "delivery-ribbon") {
    // The opposite tilts spread the lower ends of the two ribbons apart.
    clay.box([0.08, 0.37, 0.012], 0x68c6c3, [-0.045, 0.53, -0.24], { turn: [0.14, 0, -0.08], bevel: 0 });
    clay.box([0.08, 0.29, 0.012], 0xc3e7df, [0.045, 0.57, -0.235], { turn: [0.14, 0, 0.08], bevel: 0 });
  }
}

/** Worn at the left hip. */
export function modelEarned(clay: Clay, { kind, tier }: EarnedAccessory, look: Appearance): void {
  // Tier 1 uses the apprentice's trim colour, tier 2 gold and tier 3 light gold. The 0 fills the
  // unused first place.
  const color = [0, look.trimColor, gold, goldLight][tier]!;
  // All parts of the accessory are placed relative to the hip, so it can be moved by changing this
  // one position.
  clay.within([-0.2, 0.42, 0.06], {}, () => {
    if (kind === "pouch") {
      clay.box([0.13, 0.16, 0.08], color, [0, 0, 0], { bevel: 0.02 });
      clay.cylinder([0.024, 0.03, 0.08], look.specialtyAccent, [0, 0.1, 0.02]);
      clay.cylinder([0.018, 0.018, 0.025], woodDark, [0, 0.15, 0.02]);
    } else if (kind === "starglass") {
      clay.within([0, 0, 0], { turn: [0, 0, -0.35] }, () => {
        clay.cylinder([0.044, 0.035, 0.2], color, [0, 0, 0]);
        clay.cylinder([0.036, 0.036, 0.014], 0x91c9dd, [0, 0.102, 0]);
      });
    } else if (kind === "ruler") {
      clay.within([0, 0, 0], { turn: [0, 0, -0.2] }, () => {
        clay.box([0.055, 0.3, 0.02], color, [0, 0, 0], { bevel: 0.004 });
        // A higher tier has more marks, spread evenly around the centre. Tier 1 has four, at
        // -0.0975, -0.0325, 0.0325 and 0.0975, all within the ruler's length of 0.3.
        const marks = 3 + tier;
        for (let mark = 0; mark < marks; mark++)
          clay.box([0.03, 0.008, 0.024], woodDark, [0.012, 0.26 * ((mark + 0.5) / marks - 0.5), 0], { bevel: 0 });
      });
    } else {
      // The last branch stands for "toolbelt", the only kind left.
      clay.box([0.13, 0.11, 0.07], color, [0, 0, 0], { bevel: 0.016 });
      clay.rod([0.01, 0, 0.03], [0.01, 0.13, 0.03], woodDark, 0.012);
      clay.box([0.09, 0.04, 0.04], iron, [0.01, 0.14, 0.03], { bevel: 0.008 });
    }
  });
  if (tier === 1) return;
  // From tier 2 on, a slanted band on the back makes the accessory's tier visible from behind as
  // well.
  clay.box([0.34, 0.05, 0.02], color, [0, 0.68, -0.15], { turn: [0, 0, 0.5], bevel: 0.006 });
  // The factor 0.55 is close to the slope of the band, tan(0.5), so the crystals lie along it. At
  // x = 0.08 the height is 0.724, and at -0.08 it is 0.636.
  if (tier === 3) for (const x of [-0.08, 0.08]) clay.crystal(0.026, goldLight, [x, 0.68 + x * 0.55, -0.17]);
}
