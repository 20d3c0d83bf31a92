// Moves the apprentices and visitors of a scene.
import type { Apprentice } from "../models/apprentice.ts";
import type { Reaction } from "../models/gestures.ts";
import { step, type Walker } from "./walkers.ts";

export interface Person extends Apprentice {
  walker: Walker;
}

/** The participants of a celebration. */
export interface Act {
  /** With a reaction they stop walking; without one they hop while they walk on. */
  reaction: Reaction | undefined;
  /** From 0 to 1. */
  progress: number;
  /** Number of participants, counted from the first one. */
  actors: number;
}

export interface Tick {
  /** Seconds since the scene was created. */
  time: number;
  /** Seconds since the last frame. */
  seconds: number;
  /** Whether animations are switched off. */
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
