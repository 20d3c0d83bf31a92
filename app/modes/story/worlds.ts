// The six worlds in the order of the journey, and what they are called.

import type { Operation } from "../../core/catalogue/tables.ts";
import { registerOnFirstUse, uiT } from "../../core/language/localisation.ts";
import { registerRows } from "../../core/language/text-pack.ts";
import type { UiIconName } from "../../core/look/icons.ts";
import { taleRows } from "./tale-rows.ts";

export interface StoryWorld {
  /** Key of its progress and of its texts. */
  id: string;
  /** What it trains. */
  operation: Operation;
  color: string;
  icon: UiIconName;
  /** "s1", "s2", … in their order. Behind the last waits the boss. */
  stages: readonly string[];
}

/** Stands wherever a stage may stand. */
export const BOSS = "boss";

const world = (id: string, operation: Operation, color: string, icon: UiIconName, stages = 8): StoryWorld => ({
  id,
  operation,
  color,
  icon,
  stages: Array.from({ length: stages }, (_, i) => `s${i + 1}`),
});

export const STORY_WORLDS: readonly StoryWorld[] = [
  world("foret", "addition", "#22c55e", "tree"),
  world("volcan", "soustraction", "#ef4444", "flame"),
  world("ocean", "multiplication", "#3b82f6", "waves"),
  world("desert", "division", "#f59e0b", "sun"),
  world("espace", "puissance", "#a855f7", "rocket"),
  world("abysses", "melange", "#06b6d4", "shuffle", 9),
];

export const worldOf = (id: unknown): StoryWorld | undefined => STORY_WORLDS.find((entry) => entry.id === id);

/** The first is known; each other opens when the guardian of the one before it is beaten. */
export const worldBefore = (entry: StoryWorld): StoryWorld | undefined => STORY_WORLDS[STORY_WORLDS.indexOf(entry) - 1];
export const worldAfter = (entry: StoryWorld): StoryWorld | undefined => STORY_WORLDS[STORY_WORLDS.indexOf(entry) + 1];

registerOnFirstUse("tale", () => registerRows("tale", taleRows()));

/** A line of the tale: `tale("foret")`, `tale("foret", "s2", "assist")`. */
export const tale = (...key: string[]): string => uiT(`tale.${key.join(".")}`);
