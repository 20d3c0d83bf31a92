// Apprentices can hold a post in the classroom. A post only shows in the scene and in advice: it never produces
// resources.
import { isStorageRecord } from "../../../core/record/record-shapes.ts";
import { refusal } from "../action.ts";
import { FURNITURE, type FurnitureId, welcomedApprentices } from "../furniture.ts";
import { apprentice, apprentices } from "../journey/journey-catalogues.ts";
import { journeyOf } from "../journey/progress.ts";
import { frozenOnFirstUse, lookup, ruleModule } from "../rule-module.ts";
import { hasExactly, idsOf, isMapOf, mapOf, partOf, sum, toCount } from "../values.ts";

/**
 * `id` is the key of the post in `LifeRecord.assignments`, and `status` copies all these fields
 * into each entry of its answer.
 */
interface DutyRole {
  readonly id: string;
  readonly name: string;
  /** The furniture that the post needs. */
  readonly station: FurnitureId;
  readonly description: string;
}

/**
 * Holds ids alone. Whether a holder is present or travelling is not part of the record; `status`
 * works it out again at each call.
 */
export interface LifeRecord {
  format: 1;
  /** Apprentice id by post; "" for a free post. */
  assignments: Record<string, string>;
}

export interface DutyStatus {
  roles: (DutyRole & { apprenticeId: string; away: boolean; active: boolean; installed: boolean })[];
  apprentices: { id: string; name: string; available: boolean; away: boolean; assignedRole: string }[];
  assignments: Record<string, string>;
}

const FORMAT = 1;

const roles = frozenOnFirstUse((): readonly DutyRole[] => [
  {
    id: "prep",
    name: "Préparation des matériaux",
    station: "library",
    description: "Un apprenti rassemble les livres et prépare les fournitures de la classe.",
  },
  {
    id: "craft",
    name: "Atelier de fabrication",
    station: "desks",
    description: "Un apprenti travaille à l’établi. Les objets sont fabriqués lorsque vous terminez leurs exercices.",
  },
  {
    id: "presentation",
    name: "Présentation des découvertes",
    station: "board",
    description: "Un apprenti présente les travaux de la classe près du tableau.",
  },
]);
const role = lookup(roles);

const create = (): LifeRecord => ({ format: FORMAT, assignments: mapOf(idsOf(roles()), () => "") });

/**
 * One apprentice may hold at most one post: with "rowan" in both `prep` and `craft`, two holders
 * shrink to a set of one and the record is refused.
 */
function valid(value: unknown): value is LifeRecord {
  if (!hasExactly(value, ["format", "assignments"]) || value.format !== FORMAT) return false;
  const { assignments } = value;
  if (!isMapOf(assignments, idsOf(roles()), (id) => id === "" || apprentice(id) !== undefined)) return false;
  // Free posts hold "" and are filtered out first; otherwise two of them would count as a
  // duplicate.
  const holders = Object.values(assignments as object).filter(Boolean);
  return new Set(holders).size === holders.length;
}

/** Takes a room or its record of posts. */
function normalize(value: unknown): LifeRecord {
  // A room keeps its record under `life`. A value without that key is itself tested as the record,
  // so a room that has none ends up with free posts.
  const record = isStorageRecord(value) && value.life !== undefined ? value.life : value;
  const fresh = create();
  // An invalid record is replaced as a whole, with no attempt to keep its sound entries. A valid
  // one is spread into new objects, so changing the result leaves the caller's record as it was.
  return valid(record) ? { ...fresh, assignments: { ...fresh.assignments, ...record.assignments } } : fresh;
}

function status(room: unknown): DutyStatus {
  const { assignments } = normalize(room);
  const levels = mapOf(FURNITURE, (id) => toCount(partOf(partOf(room, "upgrades"), id), 3));
  const present = welcomedApprentices(levels.desks, sum(Object.values(levels)));
  const travellers = journeyOf(room).expedition?.team ?? [];
  // Apprentices are welcomed by catalogue index: with `present` at 2, those of index 0 and 1 are
  // available. Travelling does not clear `assignedRole`, so an absent apprentice keeps the post.
  const everybody = apprentices().map(({ id, name, index }) => ({
    id,
    name,
    available: index < present,
    away: travellers.includes(id),
    assignedRole: Object.keys(assignments).find((post) => assignments[post] === id) ?? "",
  }));
  return {
    roles: roles().map((post) => {
      // Goes through `assignedRole`, which names a single post for each apprentice. That is enough
      // because `valid` refuses an apprentice with two posts.
      const holder = everybody.find(({ assignedRole }) => assignedRole === post.id);
      const installed = levels[post.station] > 0;
      const away = holder?.away ?? false;
      // A post can be held without being active: furniture at level 0, a travelling holder or one
      // who is not yet welcomed is enough.
      const active = installed && !away && (holder?.available ?? false);
      return { ...post, apprenticeId: holder?.id ?? "", away, active, installed };
    }),
    apprentices: everybody,
    assignments,
  };
}

/** The French text of a refusal, or "" when the apprentice may take the post. An empty `apprenticeId` frees the post. */
function canAssign(room: unknown, postId: unknown, apprenticeId: unknown): string {
  const { roles, apprentices } = status(room);
  const post = roles.find(({ id }) => id === postId);
  const candidate = apprentices.find(({ id }) => id === apprenticeId);
  // An unknown apprentice id is refused here, so below this line a missing `candidate` can only
  // mean that the post is to be freed.
  if (!post || (!candidate && apprenticeId !== "")) return "Choisissez un poste et un apprenti valides.";
  // This also answers a request to free a post that is already free, since both ids are then "".
  if (post.apprenticeId === apprenticeId) return "Ce poste utilise déjà cette affectation.";
  // Freeing a post skips the conditions below, so it works even while the holder is away or the
  // furniture is not installed.
  if (!candidate) return "";
  // Each pair is a condition and its message. The present holder of the post is not among the
  // conditions, so an occupied post can be given to someone else.
  return refusal(
    [!candidate.available, "Cet apprenti n’est pas encore accueilli dans la classe."],
    [candidate.away, "Cet apprenti est en expédition. Attendez son retour pour lui confier un poste."],
    [!post.installed, "Installez le mobilier de ce poste avant d’y affecter un apprenti."],
    [candidate.assignedRole, "Cet apprenti occupe déjà un autre poste. Libérez-le avant de changer son affectation."],
  );
}

export const AcademyLife = ruleModule({ FORMAT, role, create, valid, normalize, status, canAssign }, { ROLES: roles });
