// What one action of the academy is given, and how it refuses. Actions run one after the other, each on a draft that counts
// only when it is on the disk: a refusal thrown half-way leaves no trace.
import { isCount, type UnknownRecord } from "../../core/record/record-shapes.ts";
import type { AcademyRoom } from "../../rules/academy/room/room-record.ts";
import type { SchoolReply } from "../../rules/academy/school/school-view.ts";
import { problem } from "../request/problem.ts";
import { type DecidedOn, hasChangedSince, noteChanges } from "./decided-on.ts";
import type { AcademySchool, AcademyState, Receipt } from "./school-record.ts";

export interface Deed {
  state: AcademyState;
  playerId: string;
  body: UnknownRecord;
  /** One reading of the clock for the whole action. */
  now: number;
  lang: string;
  /** Whether what has had its time may go. */
  mayEnd: boolean;
  /** As his device last synchronised it. */
  profile: { academyRoom?: unknown; academyRun?: unknown } | undefined;
  /** The player's room as the ledger of the draft allows it. */
  room: () => AcademyRoom | null;
}

/** What an action adds to the view of the player, which every answer carries. */
type Addition = Partial<Omit<SchoolReply, "ok" | "beta">> & { sale?: unknown };
export type SchoolAction = (deed: Deed) => Addition | undefined;
/** For what only members can do. */
export type MemberAction = (deed: Deed, school: AcademySchool) => Addition | undefined;

/** Every request asks this of up to thirty thousand members: plain loops take a third of the time. */
export function schoolOf({ schools }: AcademyState, playerId: string): AcademySchool | undefined {
  for (const school of schools) for (const member of school.members) if (member.playerId === playerId) return school;
  return;
}

export function bump(school: AcademySchool, now: number): void {
  school.revision += 1;
  school.updatedAt = now;
  noteChanges(school);
}

const SAFE_ID = /^[\w:-]{1,160}$/;
export const isSafeId = (value: unknown): value is string => typeof value === "string" && SAFE_ID.test(value);

export interface Journal {
  /** In which the school keeps them, and how many. */
  receipts: "marketRequests" | "guildRequests" | "questRequests";
  kept: number;
  /** "Demande … invalide." */
  malformed: string;
  /** The name was used for something else. */
  reused: string;
  /** The player saw a school that this one has never been. */
  outdated: string;
}

/** Refuses what the player decided on something that is no longer so. What else the others have done is no matter. */
export function checkDecision(
  school: AcademySchool,
  seenRevision: unknown,
  unknownRevision: string,
  decidedOn: DecidedOn | undefined,
): void {
  if (!isCount(seenRevision, school.revision)) throw problem(409, unknownRevision);
  if (!decidedOn) return;
  const [aspect, hasChanged] = decidedOn;
  if (hasChangedSince(school, aspect, seenRevision)) throw problem(409, hasChanged);
}

/**
 * Does something once. Whether it was done is looked at first: a player whose answer got lost sends the revision that he saw
 * then.
 */
export function once(
  { receipts, kept, malformed, reused, outdated }: Journal,
  { body, playerId, now }: Deed,
  school: AcademySchool,
  fingerprint: string,
  decidedOn: DecidedOn | undefined,
  act: () => Addition | undefined,
): Addition | undefined {
  const { requestId, schoolRevision } = body;
  if (!isSafeId(requestId)) throw problem(400, malformed);
  const done = school[receipts].find(({ id }) => id === requestId);
  if (done) {
    if (done.playerId !== playerId || done.fingerprint !== fingerprint) throw problem(409, reused);
    return { alreadyApplied: true };
  }
  checkDecision(school, schoolRevision, outdated, decidedOn);
  const addition = act();
  // What turned out to be done already leaves no second receipt.
  if (addition?.alreadyApplied) return addition;
  const receipt: Receipt = { id: requestId, playerId, fingerprint };
  school[receipts] = [...school[receipts], receipt].slice(-kept);
  bump(school, now);
  return addition;
}
