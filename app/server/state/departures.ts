// Somebody goes for good, and whatever is kept forgets him.

export interface Departure {
  readonly playerIds: ReadonlySet<string>;
  /** Classes and families that nobody looks after any more. Their table adds those that go with a player. */
  readonly classIds: Set<string>;
}

/**
 * How a table forgets: "nobody" is in it; "own rows", each player's under his id, are deleted; or what becomes of any other
 * row: true, it has changed; "gone", nothing of it stays.
 */
export type Forget<Row> = "nobody" | "own rows" | ((row: Row, departure: Departure, key: string) => boolean | "gone");

/** Whether anything went. */
export function removeWhere<Item>(list: Item[] | undefined, isGone: (item: Item) => boolean): boolean {
  if (!list?.some(isGone)) return false;
  list.splice(0, list.length, ...list.filter((item) => !isGone(item)));
  return true;
}

/** The same for a table, or a set, with players as its keys. */
export function removeKeys(
  table: { delete(key: string): boolean } | undefined,
  { playerIds }: Pick<Departure, "playerIds">,
): boolean {
  let isChanged = false;
  for (const playerId of playerIds) isChanged = table?.delete(playerId) || isChanged;
  return isChanged;
}

/** Fields that hold a player's id; older versions stored some of these. */
const PEOPLE = new Set(["playerId", "studentId", "teacherId", "parentId", "recipientId", "senderId"]);

/**
 * Whether one of them stands anywhere in the record. Only those fields count: a stranger may register under any text, and
 * as "report" or "multiplication" he would take every archive with him.
 */
export function mentions(record: unknown, playerIds: ReadonlySet<unknown>): boolean {
  if (typeof record !== "object" || record === null) return false;
  for (const key in record) {
    const value = (record as Record<string, unknown>)[key];
    if (playerIds.has(value) ? PEOPLE.has(key) : mentions(value, playerIds)) return true;
  }
  return false;
}
