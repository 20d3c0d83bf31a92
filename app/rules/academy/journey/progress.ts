// Progress of a journey. Every function here accepts any room, also an invalid one, and counts only its valid parts.
import { isCount } from "../../../core/record/record-shapes.ts";
import { FURNITURE } from "../furniture.ts";
import { entryOf, partOf, sum } from "../values.ts";
import type { Metric } from "./chapter-rows.ts";
import { apprentice, type Chapter, chapters, type Objective, type StoryBranch, story } from "./journey-catalogues.ts";
import { normalize } from "./journey-record.ts";
import type { StoryBranchId } from "./story-rows.ts";

interface JourneyStats {
  /**
   * The sum of all ranks, not a number of apprentices: ranks 3, 1 and 0 give 4.
   */
  mentorCount: number;
  trained: number;
  graduated: number;
  researchCount: number;
  /**
   * Opened stages over all research, where three finished series open one.
   */
  researchStages: number;
  researchCompleted: number;
}

export interface ChapterStatus extends Chapter {
  readonly objectives: readonly (Objective & { readonly value: number; readonly complete: boolean })[];
  readonly claimed: boolean;
  /**
   * Stays true for a celebrated chapter; only ready excludes those.
   */
  readonly unlocked: boolean;
  readonly ready: boolean;
}

interface StoryStatus {
  choice: StoryBranchId | null;
  choices: readonly StoryBranch[];
  selected: StoryBranch | null;
  complete: boolean;
  rank: number;
  /** The current state of the story: the dream, the next step or the finished creation. */
  line: string;
}

/**
 * Gives a new normalized copy on each call, so changes to the result do not reach the room.
 */
export const journeyOf = (room: unknown) => normalize(partOf(room, "journey"));

export function stats(room: unknown): JourneyStats {
  const journey = journeyOf(room);
  const ranks = Object.values(journey.mentors);
  const series = Object.values(journey.research);
  // Series of 7, 3, 9 and 0 give a count of 19, then 2 + 1 + 3 = 6 stages and 1 completed
  // research. Stages are rounded down for each research, so leftovers of two do not add up to a
  // stage.
  return {
    mentorCount: sum(ranks),
    trained: ranks.filter((rank) => rank >= 1).length,
    graduated: ranks.filter((rank) => rank === 3).length,
    researchCount: sum(series),
    researchStages: sum(series.map((done) => Math.floor(done / 3))),
    researchCompleted: series.filter((done) => done === 9).length,
  };
}

export function chapterStatus(room: unknown): ChapterStatus[] {
  const celebrated = journeyOf(room).chapters;
  // A missing part or a value that is not a count is worth 0, so a damaged room can delay a
  // chapter but not break the calculation.
  const count = (part: string, name: string) => {
    const value = partOf(partOf(room, part), name);
    return isCount(value) ? value : 0;
  };
  // The record type demands a value for every metric, so a new metric does not compile until it is
  // counted here. For the sum of upgrades each piece of furniture counts for at most 3.
  const values: Record<Metric, number> = {
    ...stats(room),
    desks: count("upgrades", "desks"),
    upgrades: sum(FURNITURE.map((id) => Math.min(count("upgrades", id), 3))),
    math: count("totals", "mathCorrect"),
    missions: count("totals", "missions"),
  };
  return chapters().map((chapter, position) => {
    const objectives = chapter.objectives.map((objective) => {
      const value = values[objective.metric];
      return { ...objective, value, complete: value >= objective.target };
    });
    // The length is enough because valid accepts only an unbroken start of the catalogue. With one
    // celebrated chapter, position 0 is claimed, position 1 is unlocked and position 2 is still
    // closed.
    const claimed = position < celebrated.length;
    const unlocked = position <= celebrated.length;
    const ready = !claimed && unlocked && objectives.every(({ complete }) => complete);
    return { ...chapter, objectives, claimed, unlocked, ready };
  });
}

export function storyStatus(room: unknown, apprenticeId: unknown): StoryStatus | null {
  const hero = apprentice(apprenticeId);
  if (!hero) return null;
  const { storyChoices, mentors } = journeyOf(room);
  const choice = entryOf(storyChoices, hero.id);
  // Needs a story row for every apprentice in the catalogue; without one this line throws.
  const { choices } = story(hero.id)!;
  const selected = choices.find(({ id }) => id === choice) ?? null;
  const rank = entryOf(mentors, hero.id);
  const complete = rank === 3 && selected !== null;
  // Ranks 0 to 2 pick one of the three stages. Rank 3 with a chosen branch is complete and takes
  // the finished line, so the index stays within the list.
  const line = !selected
    ? hero.dream
    : complete
      ? `${hero.name} a terminé sa création : ${selected.creation.name.toLowerCase()}.`
      : entryOf(selected.stages, rank);
  return { choice, choices, selected, complete, rank, line };
}
