import type { Amounts } from "./resources.ts";

/** What a room can improve, level by level. */
export interface Equipment {
  readonly id: string;
  readonly name: string;
  readonly icon: string;
  readonly artIndex: number;
  readonly maxLevel: number;
  readonly description: string;
  /** Its name at each level, from 0. */
  readonly stages: readonly string[];
  /** The price of the next level, at each level that has one. */
  readonly costs: readonly Amounts[];
}
