import { listOf } from "../../core/record/record-shapes.ts";

/** Progress of one world of the story mode. */
export interface StoryProgress {
  /** "s1", "s2", … */
  stagesCompleted: string[];
  bossBeaten: boolean;
  /** By stage, or "boss": 1 to 3. */
  stars: Record<string, number>;
  /** By stage, or "boss": per cent. */
  bestAccuracy: Record<string, number>;
  [key: string]: unknown;
}

const isStage = (id: unknown): id is string => typeof id === "string" && /^s\d{1,3}$/.test(id);

/** What a player reached on two devices, taken together. */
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
