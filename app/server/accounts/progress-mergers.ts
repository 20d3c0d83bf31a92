// The knowledge forge and the academy room are each a record with a running exercise series. One record wins as a whole,
// because a mixture would allow the same resources to be spent twice. The series is kept only with the record in which it was
// started.
import { AcademyRules } from "../../rules/academy/room/academy-rules.ts";
import { ForgeRules } from "../../rules/forge/forge-rules.ts";
import type { ServerContext } from "../server-context.ts";

/** The functions that the rules of both records have. */
interface RecordRules {
  isValidSnapshot(record: unknown, ownerId: string): boolean;
  merge(stored: unknown, sent: unknown, ownerId: string): { revision: number };
  /** Whether `record` is the one that won the merge. */
  matchesSnapshot(record: unknown, merged: unknown, ownerId: string): boolean;
  /** Null when the series does not belong to that revision. */
  normalizeRun(run: unknown, ownerId: string, baseRevision: number): unknown;
}

interface RecordWithRun {
  record: unknown;
  /** Undefined when this side has sent or stored nothing about the series. */
  run: unknown;
}

const progressMergers: Record<"forge" | "academyRoom", RecordRules> = {
  forge: {
    ...ForgeRules,
    matchesSnapshot: (record, merged, ownerId) =>
      ForgeRules.isValidSnapshot(record, ownerId) &&
      JSON.stringify(ForgeRules.normalize(record, ownerId)) === JSON.stringify(merged),
  },
  academyRoom: AcademyRules,
};

const isAnyValid = (rules: RecordRules, ownerId: string, ...sides: RecordWithRun[]) =>
  sides.some(({ record }) => rules.isValidSnapshot(record, ownerId));

export function mergeForge(ownerId: string, stored: RecordWithRun, sent: RecordWithRun): RecordWithRun {
  const rules = progressMergers.forge;
  if (!isAnyValid(rules, ownerId, stored, sent)) return stored;
  const record = rules.merge(stored.record, sent.record, ownerId);
  const sentWins = sent.run !== undefined && rules.matchesSnapshot(sent.record, record, ownerId);
  return { record, run: rules.normalizeRun(sentWins ? sent.run : stored.run, ownerId, record.revision) };
}

/** The academy knows what the player has deposited at his school's market, and ignores a room without these deposits. */
export function mergeAcademyRoom(
  { academy }: ServerContext,
  ownerId: string,
  stored: RecordWithRun,
  sent: RecordWithRun,
): RecordWithRun {
  const rules = progressMergers.academyRoom;
  if (!isAnyValid(rules, ownerId, stored, sent)) return stored;
  const record = academy
    ? (academy.resolveRoom(ownerId, [stored.record, sent.record]) as { revision: number })
    : rules.merge(stored.record, sent.record, ownerId);
  const winner = [sent, stored].find(
    (side) => side.run !== undefined && rules.matchesSnapshot(side.record, record, ownerId),
  );
  return { record, run: rules.normalizeRun(winner?.run, ownerId, record.revision) };
}
