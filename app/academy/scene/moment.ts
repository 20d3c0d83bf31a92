// The animation of a celebration: objects fly up and fade while the apprentices react.
import { Mesh, type MeshStandardMaterial, type Object3D } from "three";
import { createLivingCelebration, createMarketCelebration, PARTICLE } from "../models/celebrations.ts";
import { translucentClay } from "../models/clay-material.ts";
import type { Reaction } from "../models/gestures.ts";
import type { Celebration } from "./view.ts";

export interface Moment extends Celebration {
  model: Object3D;
  /** Seconds since the start. */
  elapsed: number;
}

const MOMENT_SECONDS = 0.9;

/**
 * Kinds missing here, such as "sale" or "success", have no reaction. They get a market model in
 * createMoment, and their participants hop while walking on.
 */
const REACTIONS: Record<string, Reaction> = {
  craft: "install",
  assemble: "install",
  commission: "celebrate",
  inauguration: "admire",
};

export const reactionTo = ({ kind }: Celebration): Reaction | undefined => REACTIONS[kind];

export function createMoment(celebration: Celebration): Moment {
  const { kind, at } = celebration;
  const model = reactionTo(celebration) ? createLivingCelebration(kind) : createMarketCelebration(kind);
  // One material for the whole model, so that its parts fade together.
  const material = translucentClay(1);
  model.traverse((node) => {
    if (node instanceof Mesh) Object.assign(node, { material, castShadow: false });
  });
  model.position.set(...at);
  return { ...celebration, model, elapsed: 0 };
}

/** Returns the progress from 0 to 1. */
export function advance(moment: Moment, seconds: number): number {
  moment.elapsed += seconds;
  // After 0.45 seconds the progress is 0.5, the model has risen by 0.375 and the opacity is 0.75.
  // From 0.9 seconds on it stays 1.
  const progress = Math.min(1, moment.elapsed / MOMENT_SECONDS);
  const { model, at } = moment;
  model.position.y = at[1] + 0.75 * progress;
  model.rotation.y = 0.65 * progress;
  for (const node of model.children as Mesh[]) {
    (node.material as MeshStandardMaterial).opacity = 1 - progress ** 2;
    if (node.name !== PARTICLE) continue;
    // Particles spread in steps of 30 degrees; index 3 moves along z. Their drift adds up from
    // frame to frame, whereas height, turn and opacity are computed afresh from the progress.
    const angle = (node.userData.eventIndex * Math.PI) / 6;
    node.position.x += Math.cos(angle) * 0.28 * seconds;
    node.position.z += Math.sin(angle) * 0.28 * seconds;
  }
  return progress;
}
