// Checks whether the server has stored the academy data. A server that does not know a part of it accepts the data but drops
// that part.
import { isStorageRecord, recordOf, type UnknownRecord } from "../../core/record/record-shapes.ts";
import { AcademyRules } from "../../rules/academy/room/academy-rules.ts";

/** Whether the answer contains the academy data as it was sent. */
export function accountWorkshopSyncConfirmed(profile: UnknownRecord, answer: UnknownRecord): boolean {
  const ownerId = String(profile.playerId ?? "");
  const room = profile.academyRoom;
  if (!isStorageRecord(room) || !AcademyRules.isValidSnapshot(room, ownerId)) return true;
  const run = AcademyRules.normalizeRun(profile.academyRun, ownerId, Number(room["revision"]));
  const { type, target } = (run?.action ?? {}) as { type?: unknown; target?: unknown };
  const makesSomething = type === "craft" || (type === "upgrade" && target === "teacherDesk");
  const hasWorkshop = AcademyRules.workshopHasProgress(room["workshop"]);
  const isNewKind =
    makesSomething ||
    hasWorkshop ||
    AcademyRules.CLASSROOM.valid(room["classroom"]) ||
    AcademyRules.LIFE.valid(room["life"]);
  if (!isNewKind) return true;

  const server = recordOf(answer["serverProfile"]);
  const held = server.academyRoom;
  if (!isStorageRecord(held) || !AcademyRules.isValidSnapshot(held, ownerId)) return false;
  if (hasWorkshop && !AcademyRules.workshopHasProgress(held["workshop"])) return false;
  const winner = AcademyRules.merge(room, held, ownerId);
  if (!AcademyRules.matchesSnapshot(held, winner, ownerId)) return false;
  if (!makesSomething) return true;

  if (!Object.hasOwn(server, "academyRun")) return false;
  const heldRun = AcademyRules.normalizeRun(server.academyRun, ownerId, winner.revision);
  if (server.academyRun !== null && !heldRun) return false;
  const isOurs = winner.revision === room["revision"] && winner.updatedAt <= Number(room["updatedAt"]);
  return !isOurs || JSON.stringify(heldRun) === JSON.stringify(run);
}
