/*
 * Models an apprentice's head in three steps that add to the same clay: face, then hair, then
 * headgear. One Appearance supplies the colours and the choices for all of them. The positions are
 * fixed numbers fitted to a skull of about 0.2 in radius, so a change to the skull means adjusting
 * eyes, hair and headgear too.
 */
import type { Clay } from "./clay.ts";
import { modelHair } from "./hair.ts";
import { COLORS } from "./palettes.ts";
import type { Appearance } from "./settings.ts";
import { star } from "./star.ts";

const { woodDark, gold, goldLight } = COLORS;

function modelFace(clay: Clay, index: number, { skin, hairColor, eyeColor, outfit }: Appearance): void {
  // The outfit also sets the proportions of the head. With a vest the half width is 0.205 * 1.025
  // = 0.21, otherwise 0.201.
  const scale = [outfit === "vest" ? 1.025 : 0.98, outfit === "jacket" ? 1.02 : 0.97, 0.95] as const;
  clay.ball(0.205, skin, [0, 0, 0], { scale });
  // The remainder gives -0.003, 0 or 0.003, so neighbouring apprentices look in slightly different
  // directions. Both eyes take the same shift, without a mirrored sign, or they would squint.
  const glance = ((index % 3) - 1) * 0.003;
  for (const side of [-1, 1]) {
    clay.ball(0.041, skin, [side * 0.202, -0.01, 0]);
    const x = side * 0.073;
    clay.ball(0.031, 0xfff8e1, [x, 0.012, 0.168], { scale: [1, 1.2, 0.6] });
    clay.ball(0.017, eyeColor, [x + glance, 0.01, 0.186], { scale: [1.15, 1.35, 0.6] });
    clay.ball(0.006, 0xffffff, [x + glance + 0.006, 0.019, 0.195]);
    clay.box([0.062, 0.014, 0.016], hairColor, [x, 0.067, 0.175], { turn: [0, 0, side * -0.09], bevel: 0.004 });
  }
  clay.ball(0.022, skin, [0, -0.025, 0.196]);
  // A half ring arches upwards from +x over +y. The half turn about z flips it into a smile.
  clay.ring([0.035, 0.007], 0x915c4b, [0, -0.055, 0.181], { turn: [0.25, 0, Math.PI], arc: Math.PI });
}

/**
 * At most one branch applies. Other accessories, such as a satchel or a scarf, add nothing to the
 * head.
 */
function modelHeadgear(clay: Clay, { accessory, outfitColor, trimColor, specialtyAccent }: Appearance): void {
  if (accessory === "glasses") {
    for (const side of [-1, 1]) {
      clay.ring([0.045, 0.008], gold, [side * 0.073, 0.01, 0.203]);
      clay.rod([side * 0.118, 0.015, 0.2], [side * 0.2, 0.02, 0.02], gold, 0.007);
    }
    clay.rod([-0.03, 0.018, 0.205], [0.03, 0.018, 0.205], gold, 0.007);
  } else if (accessory === "wizard-hat") {
    clay.cylinder([0.265, 0.28, 0.035], outfitColor, [0, 0.15, -0.01]);
    // Cone, band and crystal share this offset and tilt, so they lean as one while the brim stays
    // level. The cone's centre is at half its height of 0.33, which puts its base on the local
    // origin.
    clay.within([0, 0.16, -0.01], { turn: [-0.115, 0, 0] }, () => {
      clay.cylinder([0, 0.218, 0.33], outfitColor, [0, 0.165, 0], { sides: 14 });
      clay.cylinder([0.19, 0.215, 0.05], trimColor, [0, 0.035, 0]);
      clay.crystal(0.035, specialtyAccent, [0, 0.05, 0.2]);
    });
  } else if (accessory === "goggles") {
    clay.ring([0.207, 0.016], woodDark, [0, 0.095, -0.01], { turn: [Math.PI / 2 - 0.15, 0, 0] });
    for (const x of [-0.06, 0.06]) {
      clay.ring([0.049, 0.013], gold, [x, 0.12, 0.19], { turn: [-0.35, 0, 0] });
      // Flattened to about a third of its depth, the ball becomes a lens. It needs the same turn
      // as its rim to sit flush.
      clay.ball(0.042, specialtyAccent, [x, 0.12, 0.185], { turn: [-0.35, 0, 0], scale: [1, 1, 0.35] });
    }
  } else if (accessory === "star-pin") {
    clay.plate(star(0.06, 0.027), 0.012, goldLight, [0.13, 0.13, 0.12], { turn: [-0.3, 0.7, 0] });
  }
}

export function modelHead(clay: Clay, index: number, look: Appearance): void {
  modelFace(clay, index, look);
  modelHair(clay, look.hairStyle, look);
  modelHeadgear(clay, look);
}
