import type { Object3D } from "three";
import { release } from "./release.ts";

interface Kept {
  group: Object3D;
}

/**
 * Returns the model of the previous round while its `source` is unchanged, otherwise creates a new one. `create` gets
 * the old model, whose geometry is released after the round.
 */
type Keep = <Thing extends Kept>(name: string, source: unknown, create: (old?: Thing) => Thing) => Thing;

interface Keeper {
  /** Releases all models that the round does not request. */
  round: (ask: (keep: Keep) => void) => void;
}

export function createKeeper(parent: Object3D): Keeper {
  let kept = new Map<string, { source: string; thing: Kept }>();
  return {
    round(ask) {
      const before = kept;
      kept = new Map();
      ask(<Thing extends Kept>(name: string, source: unknown, create: (old?: Thing) => Thing) => {
        const text = JSON.stringify(source);
        const old = before.get(name);
        const thing = (old?.source === text ? old.thing : create(old?.thing as Thing | undefined)) as Thing;
        kept.set(name, { source: text, thing });
        parent.add(thing.group);
        return thing;
      });
      for (const [name, { thing }] of before) if (kept.get(name)?.thing !== thing) release(thing.group);
    },
  };
}
