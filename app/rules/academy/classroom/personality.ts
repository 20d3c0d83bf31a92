// The character of each apprentice, and the advice of the one at the workbench. All of it follows from the room's
// record.

import { isCount } from "../../../core/record/record-shapes.ts";
import { isOwnerId } from "../../record-ids.ts";
import { FURNITURE } from "../furniture.ts";
import { apprentices } from "../journey/journey-catalogues.ts";
import { storyStatus } from "../journey/progress.ts";
import type { StoryBranchId } from "../journey/story-rows.ts";
import type { SpecialtyId } from "../resources.ts";
import { frozenOnFirstUse, lookup, ruleModule } from "../rule-module.ts";
import { entryOf, partOf } from "../values.ts";
import { recipe } from "../workshop/workshop-content.ts";
import { AcademyLife } from "./duties.ts";
import { personalityRows, type Talent, talentRows } from "./personality-rows.ts";

/**
 * `away` is true only for an available apprentice, whereas `assignedRole` is passed on as the
 * record of posts has it, available or not.
 */
interface ApprenticeView {
  id: string;
  name: string;
  affinity: SpecialtyId;
  personality: string;
  quote: string;
  /**
   * From 0 to 3. It selects the quote, and from 2 it unlocks the talent of an available
   * apprentice.
   */
  rank: number;
  available: boolean;
  away: boolean;
  assignedRole: string;
  storyComplete: boolean;
  storyChoice: StoryBranchId | "";
  /**
   * Null for tier 0, that is, for an apprentice who is not available or is still at rank 0.
   */
  accessory: { id: string; kind: string; tier: number; name: string } | null;
  talent: Pick<Talent, "id" | "name" | "description" | "strategy"> & { unlocked: boolean; active: boolean };
}

interface CraftAdvice {
  apprenticeId: string;
  name: string;
  talentId: string;
  talentName: string;
  strategy: string;
  recipeId: string;
}

const talents = frozenOnFirstUse(talentRows);
const personalities = frozenOnFirstUse(personalityRows);
const personality = lookup(personalities);
const talent = (affinity: unknown): Talent | undefined => talents().find((entry) => entry.affinity === affinity);

/**
 * The owner's id and every furniture level must be right: a single level that is missing or above
 * 3 makes the whole room unsound.
 */
const isSound = (room: unknown) =>
  isOwnerId(partOf(room, "ownerId")) && FURNITURE.every((id) => isCount(partOf(partOf(room, "upgrades"), id), 3));

function status(value: unknown): ApprenticeView[] {
  // An unsound room is read as no room. The list still has an entry for each apprentice, but
  // nobody is available, so accessories are null and talents stay locked.
  const room = isSound(value) ? value : null;
  const duties = AcademyLife.status(room);
  return apprentices().map(({ id, name, affinity, index }) => {
    const { personality: character, quotes, accessories } = personality(id)!;
    const { rank, choice, complete } = storyStatus(room, id)!;
    // Relies on `AcademyLife.status` listing the apprentices in catalogue order, and on `index`
    // being the position there.
    const duty = entryOf(duties.apprentices, index);
    const available = room !== null && duty.available;
    const away = available && duty.away;
    const { kind, id: talentId, name: talentName, description, strategy } = talent(affinity)!;
    // Being unavailable or at rank 0 gives 0, even with a complete story. After that a complete
    // story gives 3; otherwise rank 1 gives 1, and ranks 2 and 3 give 2.
    const tier = !available || rank === 0 ? 0 : complete ? 3 : rank >= 2 ? 2 : 1;
    const unlocked = available && rank >= 2;
    // `post.active` already requires installed furniture and a holder who is welcomed and not
    // travelling.
    const worksThere = duties.roles.some((post) => post.id === "craft" && post.active && post.apprenticeId === id);
    return {
      id,
      name,
      affinity,
      personality: character,
      quote: entryOf(quotes, rank),
      rank,
      available,
      away,
      assignedRole: duty.assignedRole,
      storyComplete: complete,
      storyChoice: choice ?? "",
      accessory: tier ? { id: `${id}-${kind}-${tier}`, kind, tier, name: entryOf(accessories, tier - 1) } : null,
      talent: {
        id: talentId,
        name: talentName,
        description,
        strategy,
        unlocked,
        active: unlocked && !away && worksThere,
      },
    };
  });
}

/** The advice of the apprentice at the workbench, or null when nobody with a talent works there. */
function craftSupport(room: unknown, recipeId: string): CraftAdvice | null {
  // An unknown recipe ends the search before any status is computed. The `craft` post has one
  // holder, so at most one talent is active.
  const helper = recipe(recipeId) && status(room).find(({ talent }) => talent.active);
  if (!helper) return null;
  const { id: apprenticeId, name, talent } = helper;
  return {
    apprenticeId,
    name,
    talentId: talent.id,
    talentName: talent.name,
    strategy: talent.strategy,
    recipeId,
  };
}

export const AcademyApprenticePersonality = ruleModule(
  { personality, talent, status, craftSupport },
  { PERSONALITIES: personalities, TALENTS: talents },
);
