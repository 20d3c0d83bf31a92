import type { Amounts } from "./resources.ts";

/** Something that the player improves level by level. */
export interface Equipment {
  readonly id: string;
  readonly name: string;
  readonly icon: string;
  readonly artIndex: number;
  readonly maxLevel: number;
  readonly description: string;
  /** Name of each level, from 0. */
  readonly stages: readonly string[];
  /** `costs[level]`: the price of the next level. */
  readonly costs: readonly Amounts[];
}
