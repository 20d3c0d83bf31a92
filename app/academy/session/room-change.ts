// Compares a room before and after an action: resources, statistics and furniture.
import type { AcademyAction } from "../../rules/academy/action.ts";
import { AcademyClassroom } from "../../rules/academy/classroom/classroom.ts";
import { FURNITURE, type FurnitureId } from "../../rules/academy/furniture.ts";
import { RESOURCES, type ResourceId } from "../../rules/academy/resources.ts";
import { type AcademyRoom, type RoomStats, stats } from "../../rules/academy/room/room-record.ts";

const CHANGING_STATS = [
  "roomLevel",
  "capacity",
  "apprentices",
  "hints",
  "knowledgeBonus",
  "comfort",
] as const satisfies readonly (keyof RoomStats)[];
type ChangingStat = (typeof CHANGING_STATS)[number];

export interface Difference<Id extends string> {
  id: Id;
  before: number;
  after: number;
}

export interface RoomChange {
  ownerId: string;
  /** The room's revision after the action. */
  revision: number;
  resources: Difference<ResourceId>[];
  stats: Difference<ChangingStat>[];
  upgrade: Difference<FurnitureId | "teacherDesk"> | null;
  /** Ids of the apprentices who came back from an expedition. */
  returned: string[];
}

/** The level of the teacher's desk is stored with the classroom, all other levels with the furniture. */
export const equipmentLevel = ({ upgrades, classroom }: AcademyRoom, id: string): number =>
  id === "teacherDesk" ? AcademyClassroom.level(classroom) : (upgrades[id as FurnitureId] ?? 0);

const differences = <Id extends string>(ids: readonly Id[], pairOf: (id: Id) => readonly [number, number]) =>
  ids
    .map((id): Difference<Id> => {
      const [before, after] = pairOf(id);
      return { id, before, after };
    })
    .filter(({ before, after }) => before !== after);

/** Null when nothing visible has changed, or when the second room is not the next revision of the first one. */
export function academyRoomChange(
  before: AcademyRoom,
  after: AcademyRoom,
  { type, target }: AcademyAction,
): RoomChange | null {
  if (before.ownerId !== after.ownerId || after.revision !== before.revision + 1) return null;
  const [old, now] = [stats(before), stats(after)];
  const [upgrade] = differences(type === "upgrade" ? ([...FURNITURE, "teacherDesk"] as const) : [], (id) =>
    id === target ? [equipmentLevel(before, id), equipmentLevel(after, id)] : [0, 0],
  );
  const team = before.journey.expedition?.team ?? [];
  const change: RoomChange = {
    ownerId: after.ownerId,
    revision: after.revision,
    resources: differences(RESOURCES, (id) => [before.resources[id], after.resources[id]]),
    stats: differences(CHANGING_STATS, (id) => [old[id], now[id]]),
    upgrade: upgrade ?? null,
    returned: type === "boss" && !after.journey.expedition ? [...team] : [],
  };
  const isSeen = change.resources.length || change.stats.length || change.upgrade || change.returned.length;
  return isSeen ? change : null;
}

/** Returns false when the room has changed again since the action. */
export function isCurrentChange(room: AcademyRoom, change: RoomChange | null): change is RoomChange {
  if (change?.ownerId !== room.ownerId || change.revision !== room.revision) return false;
  const now = stats(room);
  return (
    change.resources.every(({ id, after }) => room.resources[id] === after) &&
    change.stats.every(({ id, after }) => now[id] === after) &&
    (!change.upgrade || equipmentLevel(room, change.upgrade.id) === change.upgrade.after)
  );
}
