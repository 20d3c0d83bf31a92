/*
 * Turns the plain rows of the journey into catalogues and offers a lookup by id for each. A
 * catalogue is a function that builds its entries on first use, which lets one catalogue read
 * another whatever their order in the module. Entries gain what the rows lack, such as positions,
 * labels and visitor names. The rest of the journey rules reach the data through these catalogues
 * and lookups rather than through the rows.
 */
import { frozenOnFirstUse, lookup } from "../rule-module.ts";
import { VISITORS } from "../visitors.ts";
import { type ApprenticeRow, apprenticeRows } from "./apprentice-rows.ts";
import { type ChapterRow, chapterRows, type Metric, metricLabels } from "./chapter-rows.ts";
import { bossRows, roleRows, routeRows } from "./expedition-rows.ts";
import { ambienceRows, type OrderRow, orderRows, researchRows } from "./journey-rows.ts";
import { branchTexts, type CreationKind, type StoryBranchId, type StoryRow, storyRows } from "./story-rows.ts";

export interface Apprentice extends ApprenticeRow {
  /**
   * Position in the catalogue, from 0. expeditionPreview compares it with the number of welcomed
   * apprentices, so reordering the rows changes who may travel first.
   */
  readonly index: number;
}

export interface Objective {
  readonly metric: Metric;
  readonly label: string;
  readonly target: number;
}

/**
 * The raw targets become objectives, and the ambience survives only as part of rewardLabel.
 */
export interface Chapter extends Omit<ChapterRow, "targets" | "ambience"> {
  readonly rewardLabel: string;
  readonly objectives: readonly Objective[];
}

export interface Order extends OrderRow {
  readonly visitor: string;
  readonly visitorName: string;
}

export interface StoryBranch {
  readonly id: StoryBranchId;
  readonly title: string;
  readonly intro: string;
  readonly stages: readonly string[];
  readonly creation: {
    readonly id: string;
    readonly name: string;
    readonly kind: CreationKind;
    readonly color: string;
  };
}

interface Story {
  /** Id of the apprentice. */
  readonly id: string;
  readonly choices: readonly StoryBranch[];
}

export const apprentices = frozenOnFirstUse((): readonly Apprentice[] =>
  apprenticeRows().map((row, index) => ({ ...row, index })),
);
export const researches = frozenOnFirstUse(researchRows);
export const ambiences = frozenOnFirstUse(ambienceRows);
export const bosses = frozenOnFirstUse(bossRows);
export const roles = frozenOnFirstUse(roleRows);
export const routes = frozenOnFirstUse(routeRows);

export const chapters = frozenOnFirstUse((): readonly Chapter[] => {
  const labels = metricLabels();
  // A chapter without an ambience gets only its title in the label. Objectives keep the order in
  // which the row lists its targets.
  return chapterRows().map(({ targets, ambience, ...row }) => ({
    ...row,
    rewardLabel: `Titre : ${row.titleReward}${ambience ? ` · Ambiance ${ambience}` : ""}`,
    objectives: Object.entries(targets).map(([name, target]) => {
      // Object.entries types its keys as plain strings, so the cast restores the metric type
      // needed to index the labels.
      const metric = name as Metric;
      return { metric, label: labels[metric], target };
    }),
  }));
});

export const orders = frozenOnFirstUse((): readonly Order[] =>
  orderRows().map((row) => ({ ...row, visitor: VISITORS[row.id], visitorName: VISITORS[row.id] })),
);

export const stories = frozenOnFirstUse((): readonly Story[] => {
  const texts = branchTexts();
  // Combines what belongs to one apprentice (title, creation, colour) with the intro and stages
  // that all apprentices share. The lookup must find the row's id, otherwise reading the name
  // throws.
  const branch = (id: StoryBranchId, row: StoryRow): StoryBranch => {
    const [title, name, kind] = row[id];
    const { intro, stages } = texts[id];
    // The creation id joins apprentice and branch, as in "rowan-explore", so the two creations of
    // one apprentice stay distinct.
    const creation = { id: `${row.id}-${id}`, name, kind, color: row.color };
    return { id, title, intro: intro(apprentice(row.id)!.name), stages, creation };
  };
  // Explore comes first and share second; code that picks a choice by position depends on this.
  return storyRows().map((row) => ({ id: row.id, choices: [branch("explore", row), branch("share", row)] }));
});

/**
 * Callers handle an unknown id as undefined, and use a non-null assertion only where the id was
 * checked before.
 */
export const apprentice = lookup(apprentices);
export const story = lookup(stories);
export const research = lookup(researches);
export const chapter = lookup(chapters);
export const ambience = lookup(ambiences);
export const boss = lookup(bosses);
export const role = lookup(roles);
export const route = lookup(routes);
export const order = lookup(orders);

/** The role of the apprentice on an expedition. */
export const apprenticeRole = (id: unknown) => {
  // An unknown id leaves the affinity undefined, which matches no role that has one.
  const affinity = apprentice(id)?.affinity;
  return roles().find((entry) => entry.affinity === affinity);
};
