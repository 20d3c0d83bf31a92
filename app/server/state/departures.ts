// Removes players and classes from stored tables.

export interface Departure {
  readonly playerIds: ReadonlySet<string>;
  /** Deleted classes and families. The table of classes adds those that lose their last teacher or parent. */
  readonly classIds: Set<string>;
}

/**
 * What a table does when a player is deleted. "nobody": it contains no players. "own rows": rows with the player's id as key
 * are deleted. Otherwise a function is called for each row; it returns whether it has changed the row, or "gone" to delete it.
 */
export type Forget<Row> = "nobody" | "own rows" | ((row: Row, departure: Departure, key: string) => boolean | "gone");

/** True when something was removed. */
export function removeWhere<Item>(list: Item[] | undefined, isGone: (item: Item) => boolean): boolean {
  if (!list?.some(isGone)) return false;
  list.splice(0, list.length, ...list.filter((item) => !isGone(item)));
  return true;
}

/** Like `removeWhere`, for a table or set whose keys are player ids. */
export function removeKeys(
  table: { delete(key: string): boolean } | undefined,
  { playerIds }: Pick<Departure, "playerIds">,
): boolean {
  let isChanged = false;
  for (const playerId of playerIds) isChanged = table?.delete(playerId) || isChanged;
  return isChanged;
}

/** The fields that contain a player id. */
const PEOPLE = new Set(["playerId", "studentId", "teacherId", "parentId", "recipientId", "senderId"]);

/**
 * Whether the record contains one of the ids at any depth. Only the fields above count: anybody may register an id such as
 * "report" or "multiplication", and deleting that account must not delete every archive that contains the word.
 */
export function mentions(record: unknown, playerIds: ReadonlySet<unknown>): boolean {
  if (typeof record !== "object" || record === null) return false;
  for (const key in record) {
    const value = (record as Record<string, unknown>)[key];
    if (playerIds.has(value) ? PEOPLE.has(key) : mentions(value, playerIds)) return true;
  }
  return false;
}
