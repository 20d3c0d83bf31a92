// Apprentices and visitors as they live in a scene: they walk about, and stop for what is celebrated.
import type { Apprentice } from "../models/apprentice.ts";
import type { Reaction } from "../models/gestures.ts";
import { step, type Walker } from "./walkers.ts";

export interface Person extends Apprentice {
  walker: Walker;
}

/** Who takes part in a moment. */
export interface Act {
  /** They stop for it. Without one they hop with joy on their way. */
  reaction: Reaction | undefined;
  /** 0 to 1 */
  progress: number;
  /** How many, from the first. */
  actors: number;
}

export interface Tick {
  /** Seconds that the scene has lived. */
  time: number;
  /** Since the last moment. */
  seconds: number;
  /** Nothing is to move by itself. */
  still: boolean;
  act: Act | null;
}

export function livePeople(people: readonly Person[], { time, seconds, act }: Tick): void {
  const walkers = people.map(({ walker }) => walker);
  people.forEach(({ walker, group, rig, animate }, i) => {
    const { phase, speed, position } = walker;
    const joins = act !== null && i < act.actors;
    if (joins && act.reaction) {
      animate(time, { phase, reaction: act.reaction, reactionProgress: act.progress });
      return;
    }
    const walking = step(walker, walkers, seconds);
    group.position.set(position.x, joins ? 0.1 * Math.sin(Math.PI * act.progress) : 0, position.z);
    group.rotation.y = walker.heading;
    animate(time, { walking, speed, phase });
    if (joins) rig.leftArm.rotation.x = -0.9;
  });
}
