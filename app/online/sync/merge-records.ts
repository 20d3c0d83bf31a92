// Merges parts of the profile that have rules of their own.
import { isStorageRecord, listOf, recordOf, type UnknownRecord } from "../../core/record/record-shapes.ts";
import { COMMERCE_PROGRESS, COMMERCE_SKIPPED, COMMERCE_STEPS } from "../../rules/academy/commerce-record.ts";
import { AcademyRules } from "../../rules/academy/room/academy-rules.ts";
import { ForgeRules } from "../../rules/forge/forge-rules.ts";

const isOwnedBy = (record: unknown, ownerId: string): boolean => recordOf(record).ownerId === ownerId;

/** Keeps one of the two forges as a whole. A running challenge is only kept together with the forge in which it was started. */
export function mergeForge(profile: UnknownRecord, from: UnknownRecord, ownerId: string): void {
  const isValid = (forge: unknown) => ForgeRules.isValidSnapshot(forge, ownerId);
  // Repairs the local forge first: otherwise one damaged field would make an older forge win.
  if (isOwnedBy(profile.forge, ownerId)) profile.forge = ForgeRules.normalize(profile.forge, ownerId);
  if (!isValid(profile.forge) && !isValid(from.forge)) return;
  const forge = ForgeRules.merge(profile.forge, from.forge, ownerId);
  const isRemote =
    isValid(from.forge) &&
    JSON.stringify(ForgeRules.normalize(from.forge, ownerId)) === JSON.stringify(forge) &&
    Object.hasOwn(from, "forgeRun");
  profile.forgeRun = ForgeRules.normalizeRun(isRemote ? from.forgeRun : profile.forgeRun, ownerId, forge.revision);
  profile.forge = forge;
}

/** Like `mergeForge`, for the room of the academy. */
export function mergeAcademy(profile: UnknownRecord, from: UnknownRecord, ownerId: string): void {
  const isValid = (room: unknown) => AcademyRules.isValidSnapshot(room, ownerId);
  if (isOwnedBy(profile.academyRoom, ownerId))
    profile.academyRoom = AcademyRules.normalize(profile.academyRoom, ownerId);
  if (!isValid(profile.academyRoom) && !isValid(from.academyRoom)) return;
  const room = AcademyRules.merge(profile.academyRoom, from.academyRoom, ownerId);
  const isRemote = AcademyRules.matchesSnapshot(from.academyRoom, room, ownerId) && Object.hasOwn(from, "academyRun");
  const run = isRemote ? from.academyRun : profile.academyRun;
  profile.academyRun = AcademyRules.normalizeRun(run, ownerId, room.revision);
  profile.academyRoom = room;
}

/** For plans of the same day, the one with more completed steps wins. */
export function betterPlan(local: unknown, remote: unknown): unknown {
  const [mine, theirs] = [local, remote].map((plan) => {
    const { day = "", completed } = recordOf(plan);
    return { day: String(day), steps: listOf(completed).length };
  }) as [{ day: string; steps: number }, { day: string; steps: number }];
  return mine.day > theirs.day || (mine.day === theirs.day && mine.steps > theirs.steps) ? local : remote;
}

/** An explanation that was shown on one device is not shown again on another. */
export function mergeTutorials(profile: UnknownRecord, from: UnknownRecord): void {
  const sides = [profile, from].map(({ activityTutorials }) => recordOf(activityTutorials));
  const tutorials: UnknownRecord = Object.assign({}, ...sides);
  const steps = sides.map((side) => side[COMMERCE_PROGRESS]);
  if (steps.some(Boolean)) {
    const done = COMMERCE_STEPS.filter((step) => steps.some((side) => isStorageRecord(side) && side[step] === 1));
    tutorials[COMMERCE_PROGRESS] = Object.fromEntries(done.map((step) => [step, 1]));
  }
  if (sides.some((side) => side[COMMERCE_SKIPPED] === 1)) tutorials[COMMERCE_SKIPPED] = 1;
  profile.activityTutorials = tutorials;
}
