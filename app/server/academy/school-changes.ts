// Computes the changes between two states for the journal, and applies them when the server starts.

/** Ledger accounts have no id of their own. */
type Keyed = { id: string } | { playerId: string };
const keyOf = (record: Keyed): string => ("id" in record ? record.id : record.playerId);

/** The lists of `academy-schools.json`, by name. */
export type Lists = Readonly<Record<string, readonly Keyed[]>>;

/** `changed`: new and replaced records; `gone`: keys of deleted records. */
export function changesBetween(before: Lists, after: Lists): { changed: Lists; gone: Record<string, string[]> } {
  const changed: Record<string, readonly Keyed[]> = {};
  const gone: Record<string, string[]> = {};
  for (const [name, records] of Object.entries(after)) {
    const list = before[name]!;
    // Most records keep their position, so only the others are searched.
    const moved = records.filter((record, i) => record !== list[i]);
    const former = new Set(list.filter((record, i) => record !== records[i]));
    const fresh = moved.filter((record) => !former.has(record));
    for (const record of moved) former.delete(record);
    const replaced = new Set(fresh.map(keyOf));
    changed[name] = fresh;
    gone[name] = [...former].map(keyOf).filter((key) => !replaced.has(key));
  }
  return { changed, gone };
}

/** The stored state with all changes of the journal. The caller must check it. */
export function withChanges(stored: object, lines: readonly Buffer[]): object {
  if (!lines.length) return stored;
  const tables = Object.entries(stored)
    .filter(([, records]) => Array.isArray(records))
    .map(([name, records]) => [name, new Map((records as Keyed[]).map((record) => [keyOf(record), record]))] as const);
  for (const line of lines) {
    const { gone, ...changed } = JSON.parse(line.toString());
    for (const [name, table] of tables) {
      for (const key of gone[name]) table.delete(key);
      for (const record of changed[name]) table.set(keyOf(record), record);
    }
  }
  return { ...stored, ...Object.fromEntries(tables.map(([name, table]) => [name, [...table.values()]])) };
}
