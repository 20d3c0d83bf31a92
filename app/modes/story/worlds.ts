// The six worlds in the order of the story, and their texts.

import type { Operation } from "../../core/catalogue/tables.ts";
import { registerOnFirstUse, uiT } from "../../core/language/localisation.ts";
import { registerRows } from "../../core/language/text-pack.ts";
import type { UiIconName } from "../../core/look/icons.ts";
import { taleRows } from "./tale-rows.ts";

export interface StoryWorld {
  /** The key of the world's progress and texts. */
  id: string;
  /** The operation that the world practises. */
  operation: Operation;
  color: string;
  icon: UiIconName;
  /** "s1", "s2" and so on. The boss follows after the last one. */
  stages: readonly string[];
}

/** Can be used like the id of a stage. */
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

/** The first world is always open. Each other one opens when the guardian of the previous world is beaten. */
export const worldBefore = (entry: StoryWorld): StoryWorld | undefined => STORY_WORLDS[STORY_WORLDS.indexOf(entry) - 1];
export const worldAfter = (entry: StoryWorld): StoryWorld | undefined => STORY_WORLDS[STORY_WORLDS.indexOf(entry) + 1];

registerOnFirstUse("tale", () => registerRows("tale", taleRows()));

/** A text of the story, for example `tale("foret")` or `tale("foret", "s2", "assist")`. */
export const tale = (...key: string[]): string => uiT(`tale.${key.join(".")}`);
