// The open school levels. All levels up to the player's own are open. Higher ones are opened by playing.

import { isNiveau, LEVELS, type Niveau } from "../../core/catalogue/tables.ts";
import { NO_LEVEL } from "../../core/record/lifetime.ts";
import type { SavedData } from "../../core/record/saved-data-types.ts";
import { lifetimeOf } from "../progress/all-games.ts";

interface LevelProgressStatus {
  /** The number of games at the level. `goodRuns` counts those with at least 80 % right answers. */
  parties: number;
  goodRuns: number;
  mastered: boolean;
  status: "locked" | "open" | "mastered";
}

type LevelProgress = Readonly<Record<Niveau, LevelProgressStatus>>;

/** Reaching one of the two numbers opens the next level. With the second one, this level is also mastered. */
export const GAMES_TO_OPEN = 3;
export const GOOD_RUNS_TO_MASTER = 5;

/** The competition level is always open, because it is not a school level. */
const LADDER: readonly Niveau[] = LEVELS.filter((level) => level !== "concours");

export function getNiveauProgressionStatus(data: SavedData): LevelProgress {
  const { settings, profile } = data;
  const { levels } = lifetimeOf(data);
  const school = [settings.defaultLevel, profile.teacherClassLevel].find(
    (level) => isNiveau(level) && LADDER.includes(level),
  );
  const openUpTo = LADDER.indexOf(school as Niveau);

  const progress = {
    concours: { parties: 0, goodRuns: 0, mastered: false, status: "open" },
  } as Record<Niveau, LevelProgressStatus>;
  let reached = true;
  for (const [index, level] of LADDER.entries()) {
    const { games: parties, good: goodRuns } = levels[level] ?? NO_LEVEL;
    const mastered = goodRuns >= GOOD_RUNS_TO_MASTER;
    reached ||= index <= openUpTo;
    progress[level] = {
      parties,
      goodRuns,
      mastered,
      status: !reached ? "locked" : mastered ? "mastered" : "open",
    };
    reached &&= mastered || parties >= GAMES_TO_OPEN;
  }
  return progress;
}
