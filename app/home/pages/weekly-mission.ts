// The mission of the week: three steps with a small story. The first two are completed by games and saved together with them.

import { offer } from "../../core/page.ts";
import { getWeekMondayKey } from "../../core/record/ids-dates.ts";
import { recordOf } from "../../core/record/record-shapes.ts";
import type { GameRecord, SavedData } from "../../core/record/saved-data-types.ts";

export const MISSION_STEPS = 3;

export interface WeeklyMissionView {
  /** The Monday of the week as "YYYY-MM-DD". */
  week: string;
  /** The player whose progress this is. */
  owner: string;
  steps: number;
}

/** The stored mission, which may belong to another week or another player. */
function storedMission({ profile }: SavedData): Record<string, unknown> {
  const stored = profile.weeklyGameMission;
  return recordOf(stored);
}

/** The player's progress. In a new week, or for another player, it is 0 although the stored mission was not deleted. */
export function weeklyGameMission(data: SavedData, date: Date = new Date()): WeeklyMissionView {
  const { steps, ...stored } = storedMission(data);
  const week = getWeekMondayKey(date);
  const owner = data.profile.playerId || "";
  const isCurrent = owner !== "" && stored["owner"] === owner && stored["week"] === week;
  const isCount = Number.isInteger(steps) && (steps as number) >= 0 && (steps as number) <= MISSION_STEPS;
  return { week, owner, steps: isCurrent && isCount ? (steps as number) : 0 };
}

/** Called while a game is being saved, so that the step is stored together with the game's experience. */
export function advanceWeeklyGameMission(data: SavedData, game: GameRecord): void {
  if (game["completed"] !== true) return;
  const mission = weeklyGameMission(data, new Date(game.date ?? Date.now()));
  const earned =
    (mission.steps === 0 && game["activityId"] === "sudoku" && game.correctes > 0) ||
    (mission.steps === 1 && game["activityId"] === "nombre_cible" && game.correctes >= 3);
  if (!mission.owner || !earned) return;
  data.profile.weeklyGameMission = { ...mission, steps: mission.steps + 1, lastGame: game.rewardId };
}

/** Whether this game completed the step that the mission has reached. */
export function hasAdvancedMission(data: SavedData, game: GameRecord): boolean {
  const { steps } = weeklyGameMission(data);
  return Boolean(game.rewardId) && (steps === 1 || steps === 2) && storedMission(data)["lastGame"] === game.rewardId;
}

offer({ advanceWeeklyGameMission });
