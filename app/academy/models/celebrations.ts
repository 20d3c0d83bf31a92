// Crystals and coins that fly up during a celebration. Each one is a separate mesh, so that the animation can move it.
import { Group } from "three";
import { type Clay, createClay } from "./clay.ts";
import { COLORS } from "./palettes.ts";
import type { Vec } from "./shapes.ts";

/**
 * Given as the name of each particle mesh, so that particles can be told from the rest, such as
 * the crate.
 */
export const PARTICLE = "academy-market-event-particle";

export type MarketCelebration = "sale" | "upgrade" | "deposit" | "success";
export type LivingCelebration = "craft" | "assemble" | "commission" | "inauguration";

const { wood, woodLight, gold, goldLight } = COLORS;
/**
 * A kind outside this list gives an empty group.
 */
const MARKET_KINDS = ["sale", "upgrade", "deposit", "success"];
const ACCENTS: Record<string, number> = {
  commission: 0x7fc7b5,
  assemble: 0xb2a0d8,
  craft: goldLight,
  inauguration: goldLight,
};

/**
 * The model is built around the origin and the position is set on the mesh. A particle can thus
 * spin around its own centre. The index is stored so that an animation can treat particles
 * differently.
 */
function addParticle(group: Group, index: number, at: Vec, model: (clay: Clay) => void): void {
  const clay = createClay();
  model(clay);
  const mesh = clay.mesh();
  mesh.name = PARTICLE;
  mesh.userData = { eventIndex: index };
  mesh.position.set(...at);
  group.add(mesh);
}

/** The coin stands on its edge. Its dark rim makes it visible in front of the counter's wood. */
function modelCoin(clay: Clay): void {
  // A quarter turn about x points the upright axis of the cylinder towards the viewer. The inner
  // disc is thicker than the rim, 0.036 against 0.026, so it shows on both faces.
  const turn = [Math.PI / 2, 0, 0] as const;
  clay.cylinder([0.095, 0.095, 0.026], wood, [0, 0, 0], { turn });
  clay.cylinder([0.072, 0.072, 0.036], goldLight, [0, 0, 0], { turn });
}

function modelCrate(clay: Clay): void {
  clay.box([0.56, 0.4, 0.42], woodLight, [0, 0.16, 0], { bevel: 0.03 });
  clay.box([0.58, 0.055, 0.44], gold, [0, 0.39, 0]);
  clay.box([0.07, 0.46, 0.45], 0x68c6c3, [0, 0.19, 0], { bevel: 0.006 });
}

/**
 * The group is named and marked with its kind before the kind is checked, so callers always get a
 * usable group.
 */
export function createMarketCelebration(kind: string): Group {
  const group = new Group();
  group.name = "academy-market-celebration";
  group.userData = { kind };
  if (!MARKET_KINDS.includes(kind)) return group;
  if (kind === "deposit") {
    const crate = createClay();
    modelCrate(crate);
    group.add(crate.mesh());
  }
  // Steps of 30 degrees make 12 particles a full circle. The 6 of a deposit cover 0 to 150
  // degrees, where the sine isn't negative, so none starts behind the crate's centre.
  for (let i = 0; i < (kind === "deposit" ? 6 : 12); i++) {
    const angle = (i * Math.PI) / 6;
    // Radius and height repeat at different intervals, which breaks up the circle. For i = 4 the
    // radius is 0.46, the height 0.28 and the angle 120 degrees, so x is -0.23.
    const radius = 0.3 + 0.16 * (i % 3);
    addParticle(group, i, [Math.cos(angle) * radius, 0.28 + 0.13 * (i % 4), Math.sin(angle) * 0.42], (clay) => {
      if (kind === "sale") modelCoin(clay);
      else clay.crystal(0.065, i % 2 ? 0x7ad5c7 : goldLight, [0, 0, 0]);
    });
  }
  return group;
}

export function createLivingCelebration(kind: string): Group {
  const group = new Group();
  group.name = "academy-living-celebration";
  // Doubles as the check of the kind, since a kind without an accent gives an empty group.
  const accent = ACCENTS[kind];
  if (accent === undefined) return group;
  for (let i = 0; i < 7; i++) {
    const angle = (i * 2 * Math.PI) / 7;
    // Even particles are large and golden, odd ones small and in the accent colour. For "craft"
    // and "inauguration" the accent is the same gold, so only the size differs.
    addParticle(group, i, [0.33 * Math.cos(angle), 0.2 + 0.09 * (i % 3), 0.25 * Math.sin(angle)], (clay) =>
      clay.crystal(i % 2 ? 0.045 : 0.065, i % 2 ? accent : goldLight, [0, 0, 0]),
    );
  }
  return group;
}
