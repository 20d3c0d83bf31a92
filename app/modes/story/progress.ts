// The player's progress in each world.

import { isStorageRecord, listOf, sectionOf } from "../../core/record/record-shapes.ts";
import type { GameRecord, SavedData } from "../../core/record/saved-data-types.ts";
import type { StoryProgress } from "../../game/progress/story-progress.ts";
import type { StoryMission } from "./missions.ts";
import { BOSS, STORY_WORLDS, type StoryWorld, worldBefore } from "./worlds.ts";

export const MOST_STARS = 3;

/** Returns a valid copy, whatever is stored. */
export function progressIn({ id }: StoryWorld, { settings }: Readonly<SavedData>): StoryProgress {
  const stored = Object(Object(settings.storyProgress)[id]) as Partial<StoryProgress>;
  return {
    ...stored,
    stagesCompleted: [...new Set(listOf(stored.stagesCompleted) as string[])],
    bossBeaten: stored.bossBeaten === true,
    stars: { ...(isStorageRecord(stored.stars) && stored.stars) },
    bestAccuracy: { ...(isStorageRecord(stored.bestAccuracy) && stored.bestAccuracy) },
  };
}

export const isDone = ({ stagesCompleted, bossBeaten }: StoryProgress, stageId: string): boolean =>
  stageId === BOSS ? bossBeaten : stagesCompleted.includes(stageId);

/** From 0 to 3. Completed stages without stored stars have one. */
export function getStoryStars(progress: StoryProgress, stageId: string): number {
  const stars = Number(progress.stars[stageId]);
  return stars >= 1 ? Math.min(Math.floor(stars), MOST_STARS) : Number(isDone(progress, stageId));
}

/** Progress from another device keeps its world open, even if the boss of the previous world is not beaten here. */
export function isStoryWorldUnlocked(world: StoryWorld, data: Readonly<SavedData>): boolean {
  const before = worldBefore(world);
  const { bossBeaten, stagesCompleted } = progressIn(world, data);
  return !before || progressIn(before, data).bossBeaten || bossBeaten || stagesCompleted.length > 0;
}

/** The boss opens after all stages, and each stage after the previous one. */
export function isStageOpen({ stages }: StoryWorld, progress: StoryProgress, stageId: string): boolean {
  if (isDone(progress, stageId)) return true;
  if (stageId === BOSS) return stages.every((stage) => isDone(progress, stage));
  const place = stages.indexOf(stageId);
  return place === 0 || (place > 0 && isDone(progress, stages[place - 1]!));
}

interface WorldSummary {
  progress: StoryProgress;
  /** The number of completed stages, including the boss. */
  done: number;
  total: number;
  stars: number;
  mostStars: number;
  /** The next open stage, or undefined when the world is complete. */
  next: string | undefined;
}

export function summaryOf(world: StoryWorld, data: Readonly<SavedData>): WorldSummary {
  const progress = progressIn(world, data);
  const steps = [...world.stages, BOSS];
  return {
    progress,
    done: steps.filter((step) => isDone(progress, step)).length,
    total: steps.length,
    stars: steps.reduce((sum, step) => sum + getStoryStars(progress, step), 0),
    mostStars: steps.length * MOST_STARS,
    next: steps.find((step) => !isDone(progress, step) && isStageOpen(world, progress, step)),
  };
}

export const worldsFreed = (data: Readonly<SavedData>): number =>
  STORY_WORLDS.filter((world) => progressIn(world, data).bossBeaten).length;

/** The badges for a first stage, for each world and for the whole story. */
export function storyBadges(data: Readonly<SavedData>): string[] {
  const reached = STORY_WORLDS.map((world) => progressIn(world, data));
  const freed = reached.flatMap(({ bossBeaten }, i) => (bossBeaten ? [`histoire_monde_${i + 1}`] : []));
  const hasBegun = freed.length > 0 || reached.some(({ stagesCompleted }) => stagesCompleted.length > 0);
  return [
    ...(hasBegun ? ["histoire_premier"] : []),
    ...freed,
    ...(freed.length === STORY_WORLDS.length ? ["histoire_complete"] : []),
  ];
}

/** The result of one mission. */
export interface StoryResult {
  success: boolean;
  stars: number;
  bestStars: number;
}

/** Adds the game to the progress. A mission fails when the lives run out before the last question. */
export function recordStoryGame(
  data: SavedData,
  world: StoryWorld,
  { stageId, questions, minPct }: StoryMission,
  { total, correctes }: GameRecord,
): StoryResult {
  const progress = progressIn(world, data);
  const pct = total > 0 ? (100 * correctes) / total : 0;
  const success = total >= questions && pct >= minPct;
  const stars = !success ? 0 : correctes === total ? 3 : pct >= 90 ? 2 : 1;
  const bestStars = Math.max(stars, getStoryStars(progress, stageId));
  if (success) {
    if (stageId === BOSS) progress.bossBeaten = true;
    else if (!progress.stagesCompleted.includes(stageId)) progress.stagesCompleted.push(stageId);
    progress.stars[stageId] = bestStars;
    progress.bestAccuracy[stageId] = Math.max(Number(progress.bestAccuracy[stageId]) || 0, Math.round(pct));
    sectionOf(data.settings, "storyProgress")[world.id] = progress;
  }
  return { success, stars, bestStars };
}
