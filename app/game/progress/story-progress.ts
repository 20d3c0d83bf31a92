import { listOf } from "../../core/record/record-shapes.ts";

/** The progress in one world of the story mode. */
export interface StoryProgress {
  /** "s1", "s2", … */
  stagesCompleted: string[];
  bossBeaten: boolean;
  /** From 1 to 3, by stage or for "boss". */
  stars: Record<string, number>;
  /** In per cent, by stage or for "boss". */
  bestAccuracy: Record<string, number>;
  [key: string]: unknown;
}

const isStage = (id: unknown): id is string => typeof id === "string" && /^s\d{1,3}$/.test(id);

/** Merges the progress of two devices. */
export function mergeLearningStoryProgress(
  local: Partial<StoryProgress> = {},
  remote: Partial<StoryProgress> = {},
): StoryProgress {
  const stages = [local, remote].flatMap(({ stagesCompleted }) => listOf(stagesCompleted).filter(isStage));
  const best = (field: "stars" | "bestAccuracy", most: number) => {
    const merged: Record<string, number> = {};
    for (const [id, value] of [local, remote].flatMap((progress) => Object.entries(progress[field] ?? {}))) {
      if ((id !== "boss" && !isStage(id)) || !Number.isFinite(value)) continue;
      merged[id] = Math.max(merged[id] ?? 0, Math.min(Math.max(value, 0), most));
    }
    return merged;
  };
  return {
    ...local,
    stagesCompleted: [...new Set(stages)],
    bossBeaten: local.bossBeaten === true || remote.bossBeaten === true,
    stars: best("stars", 3),
    bestAccuracy: best("bestAccuracy", 100),
  };
}
