// The mission of the week, three steps told as a small story. The first two are earned inside the save of a real game.

import { offer } from "../../core/page.ts";
import { getWeekMondayKey } from "../../core/record/ids-dates.ts";
import { recordOf } from "../../core/record/record-shapes.ts";
import type { GameRecord, SavedData } from "../../core/record/saved-data-types.ts";

export const MISSION_STEPS = 3;

export interface WeeklyMissionView {
  /** The Monday of the week, "YYYY-MM-DD". */
  week: string;
  /** The player for whom the steps count. */
  owner: string;
  steps: number;
}

/** What is stored, also from another week or another player. */
function storedMission({ profile }: SavedData): Record<string, unknown> {
  const stored = profile.weeklyGameMission;
  return recordOf(stored);
}

/** Where the player stands. A new week or another player begins at 0 without anything being cleared. */
export function weeklyGameMission(data: SavedData, date: Date = new Date()): WeeklyMissionView {
  const { steps, ...stored } = storedMission(data);
  const week = getWeekMondayKey(date);
  const owner = data.profile.playerId || "";
  const isCurrent = owner !== "" && stored["owner"] === owner && stored["week"] === week;
  const isCount = Number.isInteger(steps) && (steps as number) >= 0 && (steps as number) <= MISSION_STEPS;
  return { week, owner, steps: isCurrent && isCount ? (steps as number) : 0 };
}

/** Called while a game is being saved: the step reaches the storage together with the experience of the game. */
export function advanceWeeklyGameMission(data: SavedData, game: GameRecord): void {
  if (game["completed"] !== true) return;
  const mission = weeklyGameMission(data, new Date(game.date ?? Date.now()));
  const earned =
    (mission.steps === 0 && game["activityId"] === "sudoku" && game.correctes > 0) ||
    (mission.steps === 1 && game["activityId"] === "nombre_cible" && game.correctes >= 3);
  if (!mission.owner || !earned) return;
  data.profile.weeklyGameMission = { ...mission, steps: mission.steps + 1, lastGame: game.rewardId };
}

/** Whether this very game brought the mission to the step at which it stands. */
export function hasAdvancedMission(data: SavedData, game: GameRecord): boolean {
  const { steps } = weeklyGameMission(data);
  return Boolean(game.rewardId) && (steps === 1 || steps === 2) && storedMission(data)["lastGame"] === game.rewardId;
}

offer({ advanceWeeklyGameMission });
