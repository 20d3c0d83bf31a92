// Merges two records that two pages saved without having read each other's save. Each page's changes since their common
// starting point are kept. The comparison is generic and needs little knowledge of the fields.
import { fieldsWith, PROFILE_FIELDS, SETTINGS_FIELDS, STATS_FIELDS } from "./record-fields.ts";
import { isStorageRecord, listOf, recordOf, type UnknownRecord } from "./record-shapes.ts";

/** Fields in which the changes of both pages are added. */
const COUNTERS = new Set<string>(
  [PROFILE_FIELDS, SETTINGS_FIELDS, STATS_FIELDS].flatMap((table) => fieldsWith(table, ({ adds }) => adds === true)),
);

const isSame = (one: unknown, other: unknown) => one === other || JSON.stringify(one) === JSON.stringify(other);
const numberOf = (value: unknown) => (typeof value === "number" ? value : 0);

export function joinSaves(
  start: UnknownRecord,
  mine: UnknownRecord,
  theirs: UnknownRecord,
  isCounter = false,
): UnknownRecord {
  const joined: UnknownRecord = {};
  for (const name of new Set([...Object.keys(theirs), ...Object.keys(mine)]))
    joined[name] = joinValue(start[name], mine[name], theirs[name], isCounter || COUNTERS.has(name));
  return joined;
}

function joinValue(start: unknown, mine: unknown, theirs: unknown, isCounter: boolean): unknown {
  if (isSame(mine, start)) return theirs;
  if (isSame(theirs, start)) return mine;
  if (isCounter && typeof mine === "number" && typeof theirs === "number")
    return joinCounts(numberOf(start), mine, theirs);
  if (isSame(mine, theirs)) return theirs;
  if (Array.isArray(mine) && Array.isArray(theirs)) return joinLists(listOf(start), mine, theirs);
  if (!isStorageRecord(mine) || !isStorageRecord(theirs)) return theirs;
  // The record of a game, the forge or the academy cannot be mixed from two records, so the one that is further on is kept.
  for (const rank of ["revision", "score"])
    if (typeof mine[rank] === "number" && typeof theirs[rank] === "number") {
      const later = mine[rank] > theirs[rank] ? mine : theirs;
      if (!Array.isArray(mine["pending"])) return later;
      // This is the experience ledger. Gains that the server has confirmed to either page are no longer in that page's list.
      const before = isStorageRecord(start) ? start["pending"] : [];
      return { ...later, pending: joinLists(listOf(before), mine["pending"], listOf(theirs["pending"])) };
    }
  return joinSaves(recordOf(start), mine, theirs, isCounter);
}

/** A counter that became smaller was reset for a new day. */
const joinCounts = (start: number, mine: number, theirs: number): number =>
  start > mine && start > theirs ? Math.max(mine, theirs) : theirs + mine - start;

/** A bonus that can be won once per account may have been won in both pages, so it is recognised by its key. */
const nameOf = (item: unknown): string => {
  const { bonusKey, id } = recordOf(item);
  return bonusKey ? `bonus ${bonusKey}` : id ? `id ${id}` : JSON.stringify(item);
};

function joinLists(start: unknown[], mine: unknown[], theirs: unknown[]): unknown[] {
  const [before, own, other] = [start, mine, theirs].map((list) => new Set(list.map(nameOf))) as [
    Set<string>,
    Set<string>,
    Set<string>,
  ];
  const isNew = (item: unknown) => !before.has(nameOf(item)) && !other.has(nameOf(item));
  return [...theirs.filter((item) => own.has(nameOf(item)) || !before.has(nameOf(item))), ...mine.filter(isNew)];
}
