// The ladder of school levels. Up to the player's own class every level is open; the ones above open by playing.

import { isNiveau, LEVELS, type Niveau } from "../../core/catalogue/tables.ts";
import type { SavedData } from "../../core/record/saved-data-types.ts";

interface LevelProgressStatus {
  /** Games played at the level, and those of them that went well. */
  parties: number;
  goodRuns: number;
  mastered: boolean;
  status: "locked" | "open" | "mastered";
}

type LevelProgress = Readonly<Record<Niveau, LevelProgressStatus>>;

/** Either of them opens the next level; good runs master this one too. */
export const GAMES_TO_OPEN = 3;
export const GOOD_RUNS_TO_MASTER = 5;
const GOOD_RUN = 0.8;

/** The competition level is nobody's class: it always stands open, beside the ladder. */
const LADDER: readonly Niveau[] = LEVELS.filter((level) => level !== "concours");

export function getNiveauProgressionStatus({ historique, settings, profile }: SavedData): LevelProgress {
  const school = [settings.defaultLevel, profile.teacherClassLevel].find(
    (level) => isNiveau(level) && LADDER.includes(level),
  );
  const schoolIndex = LADDER.indexOf(school as Niveau);
  const counted = historique.filter(
    ({ allowChallengeProgress, total }) => allowChallengeProgress !== false && total > 0,
  );

  const progress = {
    concours: { parties: 0, goodRuns: 0, mastered: false, status: "open" },
  } as Record<Niveau, LevelProgressStatus>;
  let reached = true;
  for (const [index, level] of LADDER.entries()) {
    const games = counted.filter(({ niveau }) => niveau === level);
    const goodRuns = games.filter(({ correctes, total }) => correctes / total >= GOOD_RUN).length;
    const mastered = goodRuns >= GOOD_RUNS_TO_MASTER;
    reached ||= index <= schoolIndex;
    progress[level] = {
      parties: games.length,
      goodRuns,
      mastered,
      status: !reached ? "locked" : mastered ? "mastered" : "open",
    };
    reached &&= mastered || games.length >= GAMES_TO_OPEN;
  }
  return progress;
}
