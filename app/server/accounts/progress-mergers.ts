// Two records belong together with an exercise series begun on them: the knowledge forge and the academy room. One whole
// record wins, because mixed halves would spend the same resources twice, and a series goes on only with the record that
// it was begun on.
import { AcademyRules } from "../../rules/academy/room/academy-rules.ts";
import { ForgeRules } from "../../rules/forge/forge-rules.ts";
import type { ServerContext } from "../server-context.ts";

/** What the rules of such a record know. */
interface RecordRules {
  isValidSnapshot(record: unknown, ownerId: string): boolean;
  merge(stored: unknown, sent: unknown, ownerId: string): { revision: number };
  /** Whether the record is the one that won. */
  matchesSnapshot(record: unknown, merged: unknown, ownerId: string): boolean;
  /** Null when the series does not belong to that revision. */
  normalizeRun(run: unknown, ownerId: string, baseRevision: number): unknown;
}

interface RecordWithRun {
  record: unknown;
  /** Undefined: the side says nothing about it. */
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

/** The academy knows what the player has deposited at his school's market: a copy that denies it does not count. */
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
