/*
 * Builds the market room's clock tower and the orbits that circle the sun at its top. The tower
 * and sun are drawn into the caller's clay, while the orbits come back as a separate group with
 * its own mesh, so that they can turn. Both halves rely on the same sun position, and the caller
 * has to move the group to the tower's place.
 */
import { Group } from "three";
import { type Clay, createClay } from "../clay.ts";
import { around } from "../exhibits/plinth.ts";
import { COLORS } from "../palettes.ts";

const { woodDark, gold, goldLight, parchment } = COLORS;

/**
 * The gold rod below ends at 1.825 + 0.325 = 2.15, inside the sun's radius of 0.19, so the sun
 * looks skewered and not afloat.
 */
const SUN = [0, 2.22, 0] as const;

const PLANETS = [
  { radius: 0.42, tilt: 0.4, color: 0x78c8c0 },
  { radius: 0.62, tilt: -0.4, color: 0x9f94d0 },
  { radius: 0.8, tilt: 0.85, color: 0xe7b870 },
];

/** A clock tower; level 2 adds a planetarium on top. */
export function modelMonument(clay: Clay, level: number, color: number): void {
  clay.cylinder([0.54, 0.65, 0.2], woodDark, [0, 0.1, 0]);
  clay.cylinder([0.44, 0.52, 0.12], gold, [0, 0.26, 0]);
  clay.box([0.55, 1.2, 0.38], color, [0, 0.91, 0], { bevel: 0.03 });
  for (const y of [0.34, 1.5]) clay.box([0.62, 0.06, 0.45], gold, [0, y, 0]);
  clay.within([0, 1.4, 0.2], {}, () => {
    // A cylinder stands upright by default, so a quarter turn makes its flat side the dial, facing
    // +z.
    clay.cylinder([0.32, 0.32, 0.05], parchment, [0, 0, 0.01], { turn: [Math.PI / 2, 0, 0] });
    clay.ring([0.33, 0.03], goldLight, [0, 0, 0.03]);
    around(12, (angle) => clay.ball(0.018, gold, [0.275 * Math.cos(angle), 0.275 * Math.sin(angle), 0.04]));
    clay.rod([0, 0, 0.05], [0.14, 0.12, 0.05], woodDark, 0.018);
    // This hand lies 0.005 further forward than the other, so that the two don't share a plane
    // where they cross.
    clay.rod([0, 0, 0.055], [0, 0.26, 0.055], woodDark, 0.014);
    clay.ball(0.03, gold, [0, 0, 0.055]);
  });
  if (level < 2) return;
  clay.cylinder([0.045, 0.045, 0.65], gold, [0, 1.825, 0]);
  clay.ball(0.19, goldLight, SUN, { finish: { roughness: 0.4, metalness: 0, glow: 0.75 } });
}

/** The planets' orbits, which rotate around the sun on top of the monument. */
export function createPlanets(): Group {
  const clay = createClay();
  for (const { radius, tilt, color } of PLANETS) {
    // A quarter turn lays the ring flat and `tilt` leans it from there. The turn is about the x
    // axis, so the planet at [radius, 0, 0] stays on its ring whatever the tilt.
    clay.ring([radius, 0.018], gold, [0, 0, 0], { turn: [Math.PI / 2 + tilt, 0, 0] });
    clay.ball(0.07, color, [radius, 0, 0]);
  }
  const planets = new Group();
  planets.name = "academy-market-planets";
  planets.position.set(...SUN);
  planets.add(clay.mesh());
  return planets;
}
