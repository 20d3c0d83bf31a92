// The mission of a stage, which depends on its position in the world, the chosen branch and the player's level.

import { getOperationsForLevel, type Niveau, type Operation } from "../../core/catalogue/tables.ts";
import type { SavedData } from "../../core/record/saved-data-types.ts";
import { dailyPracticeLevel } from "../../game/progress/practice-stats.ts";
import { BOSS, STORY_WORLDS, type StoryWorld } from "./worlds.ts";

export type MissionKind = "discovery" | "missing" | "precision" | "mini-boss" | "boss";

/** The two ways through a stage with a choice. */
export const BRANCHES = ["assist", "explore"] as const;
export type Branch = (typeof BRANCHES)[number];

export interface StoryMission {
  worldId: string;
  /** The id of a stage, or "boss". */
  stageId: string;
  kind: MissionKind;
  branch: Branch | "";
  /** The number of questions. All of them must be answered. */
  questions: number;
  /** The required percentage of right answers. */
  minPct: number;
  style: "calme" | "vies";
  level: Niveau;
  operation: Operation;
}

const MINI_BOSS = "s5";
const KINDS = ["discovery", "missing", "precision", "missing"] as const;
const QUESTIONS: Readonly<Record<MissionKind, number>> = {
  discovery: 6,
  missing: 8,
  precision: 10,
  "mini-boss": 10,
  boss: 15,
};
const BRANCH_QUESTIONS = 8;

export const storyStageHasBranches = ({ stages }: StoryWorld, stageId: string): boolean =>
  stageId !== MINI_BOSS && stages.indexOf(stageId) % 3 === 1;

export function getStoryMission(
  world: StoryWorld,
  stageId: string,
  data: SavedData,
  way: Branch | "" = "",
): StoryMission {
  const level = dailyPracticeLevel(data);
  const branch = storyStageHasBranches(world, stageId) ? way : "";
  const kind = kindOf(world, stageId, branch);
  const fight = kind === "boss" || kind === "mini-boss";
  return {
    worldId: world.id,
    stageId,
    kind,
    branch,
    level,
    questions: branch ? BRANCH_QUESTIONS : QUESTIONS[kind],
    minPct: fight ? 70 : 80,
    style: fight ? "vies" : "calme",
    operation: operationFor(world, level),
  };
}

function kindOf({ stages }: StoryWorld, stageId: string, branch: Branch | ""): MissionKind {
  if (stageId === BOSS) return "boss";
  if (stageId === MINI_BOSS) return "mini-boss";
  if (branch) return branch === "assist" ? "precision" : "missing";
  return KINDS[stages.indexOf(stageId) % KINDS.length]!;
}

/** Some operations are too difficult for young players, whose worlds then practise another one. */
function operationFor(world: StoryWorld, level: Niveau): Operation {
  const allowed = getOperationsForLevel(level).map(({ id }) => id);
  if (allowed.includes(world.operation)) return world.operation;
  const others = (["addition", "soustraction", "melange"] as const).filter((id) => allowed.includes(id));
  return others[STORY_WORLDS.indexOf(world) % others.length]!;
}

export const BOSS_PHASES = 3;

/** A boss changes its questions after every five: plain calculations, hidden numbers, then an additional step. */
export const bossPhase = (questionNum: number): number =>
  Math.min(BOSS_PHASES - 1, Math.floor(Math.max(0, questionNum - 1) / 5));
