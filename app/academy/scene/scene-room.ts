// The part of a room's record that the 3D scene shows.
import { AcademyLife } from "../../rules/academy/classroom/duties.ts";
import { AcademyApprenticePersonality } from "../../rules/academy/classroom/personality.ts";
import type { FurnitureId } from "../../rules/academy/furniture.ts";
import { apprentices } from "../../rules/academy/journey/journey-catalogues.ts";
import { storyStatus } from "../../rules/academy/journey/progress.ts";
import type { Layout } from "../../rules/academy/room/floor-plan.ts";
import { type AcademyRoom, normalize, stats } from "../../rules/academy/room/room-record.ts";
import { idsOf } from "../../rules/academy/values.ts";
import { status as workshopStatus } from "../../rules/academy/workshop/workshop-status.ts";
import type { ApprenticeOptions } from "../models/apprentice.ts";
import type { Earned, Made } from "../models/galleries.ts";
import { apprenticeRoster } from "../models/settings.ts";

/**
 * An apprentice as the models need it, joined from the roster, the active duties and the
 * personality by presentApprentices.
 */
export interface SceneApprentice extends ApprenticeOptions {
  id: string;
  /**
   * Position in the list of personalities, not in the list of apprentices present.
   */
  index: number;
  /** The furniture of the apprentice's post; null for an apprentice who walks around freely. */
  station: FurnitureId | null;
}

/** Everything that the models depend on. Models are reused while it stays the same. */
export interface RoomLook extends Required<Omit<Earned, "decor">> {
  specialty: string;
  ambience: string;
  classroom: NonNullable<AcademyRoom["classroom"]> | undefined;
  levels: Record<FurnitureId, number>;
  apprentices: SceneApprentice[];
}

/**
 * Splits the record by how it is drawn: the layout stays outside look, so moving furniture leaves
 * the models' options unchanged.
 */
export interface SceneRoom {
  revision: number;
  receipts: readonly string[];
  layout: Layout;
  /** Ids of delivered commissions. */
  commissions: string[];
  look: RoomLook;
}

/**
 * Rank 0 means not mastered and is left out: ranks 0 and 2 give a single entry with rank 2.
 */
const masteredOf = (things: readonly { id: string; masteryRank: number }[]): Made[] =>
  things.filter(({ masteryRank }) => masteryRank > 0).map(({ id, masteryRank }) => ({ id, rank: masteryRank }));

/**
 * The roster decides who is in the room, from the number of apprentices and the team of a running
 * expedition. Each one is then matched to a duty by id and to a personality by index.
 */
function presentApprentices(room: AcademyRoom): SceneApprentice[] {
  // An apprentice whose duty is inactive counts as having none, and so gets no station and an
  // empty staffRole.
  const duties = AcademyLife.status(room).roles.filter(({ active }) => active);
  const characters = AcademyApprenticePersonality.status(room);
  return apprenticeRoster(stats(room).apprentices, room.journey.expedition?.team).map(({ id, index }) => {
    const duty = duties.find(({ apprenticeId }) => apprenticeId === id);
    // The roster's index must lie within the personalities; the assertion relies on both coming
    // from the same room.
    const { rank, accessory, storyComplete, storyChoice } = characters[index]!;
    return {
      id,
      index,
      specialty: room.specialty,
      mentorRank: rank,
      staffRole: duty?.id ?? "",
      station: duty?.station ?? null,
      earnedAccessory: accessory && { kind: accessory.kind, tier: accessory.tier },
      storyComplete,
      storyChoice,
    };
  });
}

/**
 * Accepts a missing record, because normalize turns it into a complete room first. Everything
 * below reads the normalized room and never the saved one, so that all parts agree.
 */
export function readRoom(saved: AcademyRoom | null | undefined): SceneRoom {
  const room = normalize(saved, saved?.ownerId);
  const { revision, receipts, layout, specialty, upgrades, classroom, journey } = room;
  // Recipes need only a mastery rank to be shown, while assemblies must also have been crafted at
  // least once.
  const { recipes, assemblies, commissions, chapters } = workshopStatus(room);
  return {
    revision,
    receipts,
    layout,
    commissions: idsOf(commissions.filter(({ delivered }) => delivered)),
    look: {
      specialty,
      ambience: journey.ambience,
      classroom,
      levels: upgrades,
      research: journey.research,
      apprentices: presentApprentices(room),
      storyCreations: apprentices().flatMap(({ id: apprenticeId }) => {
        // The ids come from the catalogue itself, so a status is expected for each. A completed
        // story must have a selected choice, whose creation is shown; an unfinished story adds
        // nothing.
        const { complete, selected } = storyStatus(room, apprenticeId)!;
        return complete ? [{ ...selected!.creation, apprenticeId }] : [];
      }),
      theories: masteredOf(recipes),
      assemblies: masteredOf(assemblies.filter(({ crafted }) => crafted > 0)),
      workshopChapters: idsOf(chapters.filter(({ complete }) => complete)),
    },
  };
}
