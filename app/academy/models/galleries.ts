// The places for everything that the player has earned. Each exhibit has a fixed place outside the walkable floor.
import type { CreationKind } from "../../rules/academy/journey/story-rows.ts";
import type { Counts } from "../../rules/academy/values.ts";
import { apprenticeStyles } from "./apprentice-styles.ts";
import { ASSEMBLY_PLACES } from "./assembly-places.ts";
import type { Clay } from "./clay.ts";
import { ASSEMBLIES, modelAssembly } from "./exhibits/assemblies.ts";
import { CHAPTERS, modelChapter } from "./exhibits/chapters.ts";
import { modelResearch } from "./exhibits/research.ts";
import { modelRewardDecor } from "./exhibits/reward-decor.ts";
import { modelCreation } from "./exhibits/stories.ts";
import { BASE_THEORIES, modelTheory, THEORIES } from "./exhibits/theories.ts";
import { COLORS, SPECIALTIES } from "./palettes.ts";

/** An invention from the workshop and its rank of mastery, 1 to 3. */
export interface Made {
  id: string;
  rank: number;
}

export interface Earned {
  /** Finished series by research, 0 to 9. Three series make a stage. */
  research?: Counts;
  storyCreations?: readonly { apprenticeId: string; id: string; kind: CreationKind; color: string }[];
  theories?: readonly Made[];
  assemblies?: readonly Made[];
  workshopChapters?: readonly string[];
  /** The decoration bought with tokens, shown beside the banner. */
  decor?: string;
}

const { wood, woodDark, gold } = COLORS;

/** A free place between the banner and the back corner. */
const DECOR_PLACE = 1.35;

const rankOf = (things: readonly Made[], id: string) => things.find((thing) => thing.id === id)?.rank ?? 0;

/** Exhibits on the side wall. Their x is the room's -z, since the wall is rotated. */
export function modelResearchShelf(clay: Clay, { research = {} }: Earned): void {
  SPECIALTIES.forEach((id, slot) => {
    const stage = Math.floor((research[id] ?? 0) / 3);
    if (stage > 0) clay.within([-0.8 - 0.72 * slot, 1.96, -3.74], {}, () => modelResearch(clay, id, stage));
  });
}

/**
 * A frame inside the wall, visible only while the wall is hidden from the camera. The exhibits stay visible then, and
 * the frame keeps them from floating in the air.
 */
function modelFrame(clay: Clay, height: number, posts: readonly number[]): void {
  clay.box([2 * Math.max(...posts), 0.06, 0.06], wood, [0, 2.7, -4.1]);
  for (const x of posts) clay.box([0.06, height, 0.06], wood, [x, height / 2, -4.1]);
}

/** Connects an exhibit with the frame. */
const modelArm = (clay: Clay, x: number, y: number) => clay.box([0.06, 0.05, 0.34], wood, [x, y, -3.94]);

function modelRail(clay: Clay, height: number): void {
  clay.box([6.84, 0.075, 0.3], woodDark, [0, 2.79 + height, -3.78]);
  clay.box([6.9, 0.025, 0.32], gold, [0, 2.83 + height, -3.78], { bevel: 0.005 });
  for (const x of [-3.2, 3.2]) {
    clay.box([0.08, 0.28, 0.1], wood, [x, 2.65 + height, -3.82]);
    modelArm(clay, x, 2.73 + height);
  }
}

/** Along the top of the back wall. */
function modelWorkshopGallery(clay: Clay, { theories = [], workshopChapters = [] }: Earned): void {
  let rails = 0;
  THEORIES.forEach((id, slot) => {
    const rank = rankOf(theories, id);
    if (rank === 0) return;
    const row = Math.floor(slot / BASE_THEORIES.length);
    rails = Math.max(rails, row + 1);
    const place = [-2.7 + 1.8 * (slot % BASE_THEORIES.length), 2.84 + 0.65 * row, -3.75] as const;
    clay.within(place, {}, () => modelTheory(clay, id, rank));
  });
  CHAPTERS.forEach((id, slot) => {
    if (!workshopChapters.includes(id)) return;
    rails = Math.max(rails, 1);
    clay.within([-1.8 + 1.8 * slot, 2.84, -3.75], {}, () => modelChapter(clay, id));
  });
  for (let rail = 0; rail < rails; rail++) modelRail(clay, 0.65 * rail);
  if (rails > 0) modelFrame(clay, 2.1 + 0.65 * rails, [-3.2, 3.2]);
}

/** Along the side wall, with a fixed place for each apprentice. Its x is the room's -z. */
function modelStoryGallery(clay: Clay, { storyCreations = [], decor = "" }: Earned): void {
  for (const { apprenticeId, id, kind, color } of storyCreations) {
    const x = 3.15 - 0.9 * apprenticeStyles().findIndex((style) => style.id === apprenticeId);
    const creation = { kind, color: Number.parseInt(color.slice(1), 16), isShared: id.endsWith("-share") };
    clay.within([x, 2.82, -3.76], {}, () => modelCreation(clay, creation));
    modelArm(clay, x, 2.795);
  }
  if (decor) {
    clay.within([DECOR_PLACE, 1.45, -3.78], {}, () => modelRewardDecor(clay, decor));
    modelArm(clay, DECOR_PLACE, 1.38);
  }
  if (decor || storyCreations.length > 0) modelFrame(clay, 2.7, [-3.6, DECOR_PLACE, 3.6]);
}

export function modelGalleries(clay: Clay, earned: Earned): void {
  modelWorkshopGallery(clay, earned);
  clay.within([0, 0, 0], { turn: [0, Math.PI / 2, 0] }, () => modelStoryGallery(clay, earned));
  for (const id of ASSEMBLIES) {
    const rank = rankOf(earned.assemblies ?? [], id);
    if (rank > 0) clay.within([ASSEMBLY_PLACES[id], 0, 4.25], {}, () => modelAssembly(clay, id, rank));
  }
}
