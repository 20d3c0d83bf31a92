// Chooses between copies of a room from several devices. One copy wins as a whole: combining the resources of one copy
// with the progress of another could pay a reward twice.
import { isStorageRecord } from "../../../core/record/record-shapes.ts";
import { AcademyClassroom } from "../classroom/classroom.ts";
import { AcademyLife } from "../classroom/duties.ts";
import { entryOf } from "../values.ts";
import * as workshop from "../workshop/workshop-record.ts";
import { type AcademyRoom, create, isValidSnapshot, normalize } from "./room-record.ts";

/**
 * Rates the parts that a stored copy has, since a program version drops parts that it does not know. Takes the copy
 * before `normalize`, which adds the missing parts.
 */
export function snapshotCapability(raw: unknown): number {
  if (!isStorageRecord(raw)) return 0;
  const { journey, life, classroom } = raw;
  if (workshop.needsLivingCapability(raw)) return 9;
  if (workshop.needsSpecializedCapability(raw)) return 8;
  if (AcademyLife.valid(life) || workshop.needsNewCapability(raw)) return 7;
  if (AcademyClassroom.valid(classroom)) return 6;
  if (workshop.hasDeposits(raw)) return 5;
  if (workshop.hasProgress(raw)) return 4;
  if (journey === undefined) return 0;
  if (!isStorageRecord(journey)) return 1;
  if (journey.format === 2) return 3;
  return ["expedition", "expeditionsCompleted"].every((name) => Object.hasOwn(journey, name)) ? 2 : 1;
}

/** Positive when the first copy has deposited more of some things and less of none, negative in the opposite case, else 0. */
function leadInDeposits(first: AcademyRoom, second: AcademyRoom): number {
  const [ours, theirs] = [workshop.deposits(first), workshop.deposits(second)];
  const gaps = Object.keys(ours).map((id) => entryOf(ours, id) - entryOf(theirs, id));
  const [least, most] = [Math.min(...gaps), Math.max(...gaps)];
  return least >= 0 ? most : most <= 0 ? least : 0;
}

export function merge(local: unknown, remote: unknown, ownerId: unknown): AcademyRoom {
  const [ours, theirs] = [local, remote].map((raw) => isValidSnapshot(raw, ownerId) && normalize(raw, ownerId));
  if (!ours || !theirs) return ours || theirs || create(ownerId);

  const lead =
    leadInDeposits(ours, theirs) ||
    snapshotCapability(local) - snapshotCapability(remote) ||
    ours.revision - theirs.revision ||
    ours.updatedAt - theirs.updatedAt ||
    (JSON.stringify(ours) >= JSON.stringify(theirs) ? 1 : -1);
  const [winner, winnerRaw, loser, loserRaw] = lead > 0 ? [ours, local, theirs, remote] : [theirs, remote, ours, local];
  // The floor plan has no influence on resources, so it may come from the other copy.
  const takesPlan = !hasLayout(winnerRaw) && hasLayout(loserRaw);
  return takesPlan ? { ...winner, layout: loser.layout } : winner;
}

const hasLayout = (raw: unknown) => isStorageRecord(raw) && raw.layout !== undefined;

/** Whether `raw` and `canonical` are the same room. A copy without a floor plan matches any plan. */
export function matchesSnapshot(raw: unknown, canonical: unknown, ownerId: unknown): boolean {
  if (!isValidSnapshot(raw, ownerId) || !isValidSnapshot(canonical, ownerId)) return false;
  const [copy, winner] = [normalize(raw, ownerId), normalize(canonical, ownerId)];
  if (!hasLayout(raw)) copy.layout = winner.layout;
  return JSON.stringify(copy) === JSON.stringify(winner);
}
