// The player's own room. `normalize` repairs a damaged record as far as possible. `isValidSnapshot` accepts a copy from
// another device unchanged or not at all.
import { MAX_DATE } from "../../../core/durations.ts";
import { isCount, isStorageRecord, listOf } from "../../../core/record/record-shapes.ts";
import { isOwnerId, isReceiptId } from "../../record-ids.ts";
import { AcademyClassroom, type ClassroomRecord } from "../classroom/classroom.ts";
import { AcademyLife, type LifeRecord } from "../classroom/duties.ts";
import { FURNITURE, type FurnitureId, welcomedApprentices } from "../furniture.ts";
import * as journeyRecord from "../journey/journey-record.ts";
import { RESOURCES, type Resources, type SpecialtyId } from "../resources.ts";
import { isMapOf, LIMIT, mapOf, partOf, sum, toCount } from "../values.ts";
import * as workshopRecord from "../workshop/workshop-record.ts";
import { copyLayout, DEFAULT_LAYOUT, type Layout, layoutError } from "./floor-plan.ts";
import { specialty } from "./room-catalogues.ts";

/** Records are compared as text, so the order of the fields matters. */
export interface AcademyRoom {
  schema: 1;
  /**
   * Empty when the room was created for an invalid id; `normalize` then returns a new room.
   */
  ownerId: string;
  /** Increases by 1 with each action. */
  revision: number;
  /**
   * Grows with each applied action, even if the device clock goes back.
   */
  updatedAt: number;
  specialty: SpecialtyId;
  resources: Resources;
  upgrades: Record<FurnitureId, number>;
  layout: Layout;
  journey: journeyRecord.JourneyRecord;
  totals: Record<"missions" | "upgraded" | "mathCorrect" | "perfect", number>;
  /** Receipts of the last actions, oldest first. */
  receipts: string[];
  /**
   * `normalize` leaves this out as long as the workshop has no progress.
   */
  workshop?: workshopRecord.WorkshopRecord;
  classroom?: ClassroomRecord;
  life?: LifeRecord;
}

/**
 * Values derived from the record on each call and not stored in it.
 */
export interface RoomStats {
  upgradeCount: number;
  roomLevel: number;
  capacity: number;
  apprentices: number;
  comfort: number;
  teacherKnowledgeBonus: number;
  knowledgeBonus: number;
  hints: number;
  missions: number;
  completedRoom: boolean;
}

export const SCHEMA = 1;
export const TOTAL_LIMIT = 10_000_000_000;
/**
 * A repeated action is recognized as long as its receipt is among these last ones.
 */
export const RECEIPT_LIMIT = 200;
export const MAX_REVISION = 1_000_000_000;

const TOTALS = ["missions", "upgraded", "mathCorrect", "perfect"];

/**
 * Builds new objects on each call, so a caller may change the result. The starting resources pay
 * for the first level of the desks, which costs 6 knowledge and 4 wood.
 */
export const create = (ownerId: unknown): AcademyRoom => ({
  schema: SCHEMA,
  ownerId: isOwnerId(ownerId) ? ownerId : "",
  revision: 0,
  updatedAt: 0,
  specialty: "potions",
  resources: { knowledge: 10, wood: 8, crystal: 0 },
  upgrades: { desks: 0, board: 0, library: 0, decor: 0 },
  layout: copyLayout(DEFAULT_LAYOUT),
  journey: journeyRecord.create(),
  totals: { missions: 0, upgraded: 0, mathCorrect: 0, perfect: 0 },
  receipts: [],
});

/**
 * Accepts unchecked data and counts each piece up to level 3, so the sum is at most 12. The
 * teacher's desk is not included.
 */
const furnitureLevels = (upgrades: unknown) => sum(FURNITURE.map((id) => toCount(partOf(upgrades, id), 3)));

/**
 * Starts from a new room and copies over the parts that can be used. A wrong schema or another
 * owner gives the new room itself. The optional parts are added in a fixed order after the fields
 * of `create`, because rooms are compared as text.
 */
export function normalize(raw: unknown, ownerId: unknown): AcademyRoom {
  const room = create(ownerId);
  if (!isStorageRecord(raw) || !room.ownerId || raw.schema !== SCHEMA || raw.ownerId !== ownerId) return room;
  const repaired = (part: string, names: readonly string[], most: number) =>
    mapOf(names, (name) => toCount(partOf(raw[part], name), most));

  room.revision = toCount(raw.revision, MAX_REVISION);
  room.updatedAt = toCount(raw.updatedAt, MAX_DATE);
  room.specialty = specialty(raw.specialty)?.id ?? room.specialty;
  room.resources = repaired("resources", RESOURCES, LIMIT) as Resources;
  room.upgrades = repaired("upgrades", FURNITURE, 3) as AcademyRoom["upgrades"];
  // A floor plan is taken whole or not at all; one invalid place brings back the default plan.
  if (!layoutError(raw.layout)) room.layout = copyLayout(raw.layout as Layout);
  room.journey = journeyRecord.normalize(raw.journey);
  room.totals = repaired("totals", TOTALS, TOTAL_LIMIT) as AcademyRoom["totals"];
  // `isValidSnapshot` refuses a total below the levels of the furniture. Four pieces at level 3
  // raise a stored total of 5 to 12.
  room.totals.upgraded = Math.max(room.totals.upgraded, furnitureLevels(room.upgrades));
  // Duplicates go first, so they take no place among the receipts kept. Slicing from the end keeps
  // the latest ones.
  room.receipts = [...new Set(listOf(raw.receipts).filter(isReceiptId))].slice(-RECEIPT_LIMIT);

  if (workshopRecord.hasProgress(raw.workshop)) room.workshop = workshopRecord.normalize(raw.workshop);
  // Kept even with only default choices: the presence of the record shows that the device supports classroom styles.
  if (AcademyClassroom.valid(raw.classroom)) {
    room.classroom = AcademyClassroom.normalize(raw.classroom);
    // `isValidSnapshot` refuses a desk above the board, and the repair of a damaged board can lower its level.
    room.classroom.teacherDesk = Math.min(room.classroom.teacherDesk, room.upgrades.board);
  }
  if (AcademyLife.valid(raw.life)) room.life = AcademyLife.normalize(raw.life);
  return room;
}

/** Normalizes a room for the owner that it names. */
export const ownRoom = (raw: unknown): AcademyRoom => normalize(raw, partOf(raw, "ownerId"));

/**
 * Changes nothing and answers for the whole copy: one bad field refuses it. The floor plan,
 * journey, workshop, classroom and life may be missing, but must be valid if present. Workshop
 * progress also requires a journey of format 2.
 */
export function isValidSnapshot(raw: unknown, ownerId: unknown): raw is AcademyRoom {
  if (!isStorageRecord(raw) || raw.schema !== SCHEMA || raw.ownerId !== ownerId || !isOwnerId(ownerId)) return false;
  const { upgrades, totals, receipts, layout, journey, workshop, classroom, life } = raw;
  const isPart = (value: unknown, accepts: (value: unknown) => boolean) => value === undefined || accepts(value);
  // Reads `upgrades` without a check of its own, so it must run after the test of `upgrades` in
  // the chain below.
  const desk = (value: unknown) =>
    AcademyClassroom.valid(value) && value.teacherDesk <= (upgrades as AcademyRoom["upgrades"]).board;
  return (
    isCount(raw.revision, MAX_REVISION) &&
    isCount(raw.updatedAt, MAX_DATE) &&
    specialty(raw.specialty) !== undefined &&
    isMapOf(raw.resources, RESOURCES, (amount) => isCount(amount, LIMIT)) &&
    isMapOf(upgrades, FURNITURE, (level) => isCount(level, 3)) &&
    isMapOf(totals, TOTALS, (count) => isCount(count, TOTAL_LIMIT)) &&
    (totals as AcademyRoom["totals"]).upgraded >= furnitureLevels(upgrades) &&
    isPart(layout, (plan) => layoutError(plan) === "") &&
    isPart(journey, journeyRecord.valid) &&
    isPart(workshop, workshopRecord.isWorkshopRecord) &&
    isPart(classroom, desk) &&
    isPart(life, AcademyLife.valid) &&
    (!workshopRecord.hasProgress(workshop) || partOf(journey, "format") === 2) &&
    Array.isArray(receipts) &&
    receipts.length <= RECEIPT_LIMIT &&
    receipts.every(isReceiptId) &&
    new Set(receipts).size === receipts.length
  );
}

/**
 * Repairs the room first, so damaged input still gives usable numbers. Desks, board and library at
 * level 1 make 3 upgrades: room level 1 + 3 / 3 = 2, capacity 2 + 2 * 1 = 4 and comfort 2 * 0 + 1
 * = 1. A room is complete at 12, four pieces with three levels each, so another piece or level in
 * the catalogue would require a change here.
 */
export function stats(raw: unknown): RoomStats {
  const { upgrades, classroom, totals } = ownRoom(raw);
  const upgradeCount = furnitureLevels(upgrades);
  const teacherKnowledgeBonus = AcademyClassroom.level(classroom);
  return {
    upgradeCount,
    roomLevel: 1 + Math.floor(upgradeCount / 3),
    capacity: 2 + 2 * upgrades.desks,
    apprentices: welcomedApprentices(upgrades.desks, upgradeCount),
    comfort: 2 * upgrades.decor + upgrades.library,
    teacherKnowledgeBonus,
    knowledgeBonus: upgrades.library + teacherKnowledgeBonus,
    hints: upgrades.board,
    missions: totals.missions,
    completedRoom: upgradeCount === 12,
  };
}
