// The input and result of an action on a school. Actions run one after the other, each on a draft that counts only once
// it is on the disk. An action may therefore throw a refusal at any point.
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
  /** Time of the request, the same for the whole action. */
  now: number;
  lang: string;
  /** False while the server's clock is not trusted: then nothing may be deleted because of its age. */
  mayEnd: boolean;
  /** The player's record from the last synchronisation. */
  profile: { academyRoom?: unknown; academyRun?: unknown } | undefined;
  /** The player's current room, with the deposits of the draft's ledger. */
  room: () => AcademyRoom | null;
}

/** Fields that an action adds to the player's view of the school, which every reply contains. */
type Addition = Partial<Omit<SchoolReply, "ok" | "beta">> & { sale?: unknown };
export type SchoolAction = (deed: Deed) => Addition | undefined;
/** An action that needs a membership. */
export type MemberAction = (deed: Deed, school: AcademySchool) => Addition | undefined;

/** Every request searches up to 30,000 members. Plain loops take a third of the time of `find`. */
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
  /** The school's list of receipts, and the number that it keeps. */
  receipts: "marketRequests" | "guildRequests" | "questRequests";
  kept: number;
  /** Refusal of a request without a valid id. */
  malformed: string;
  /** Refusal of a request whose id belongs to another request. */
  reused: string;
  /** Refusal of a revision that this school has not reached. */
  outdated: string;
}

/** Refuses when the aspect behind the player's decision has changed since the revision that the page showed. */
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
 * Applies a request once. The receipt is checked before the revision, because a player whose reply was lost repeats the
 * request with the old revision.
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
  // An action that recognises a repeated request itself gets no second receipt.
  if (addition?.alreadyApplied) return addition;
  const receipt: Receipt = { id: requestId, playerId, fingerprint };
  school[receipts] = [...school[receipts], receipt].slice(-kept);
  bump(school, now);
  return addition;
}
