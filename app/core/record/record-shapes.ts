// The smallest rules of the player's record. Everything that repairs the record stands on them, and the room server
// uses them too, so this file imports nothing.

export type UnknownRecord = Record<string, unknown>;

export const isStorageRecord = (value: unknown): value is UnknownRecord =>
  typeof value === "object" && value !== null && !Array.isArray(value);

export const recordOf = (value: unknown): UnknownRecord => (isStorageRecord(value) ? value : {});

export const listOf = (value: unknown): unknown[] => (Array.isArray(value) ? value : []);

export const isText = (value: unknown): value is string => typeof value === "string";
export const textOf = (value: unknown): string => (isText(value) ? value : "");

/**
 * Larger numbers are not exact. They come from damaged data, and would win against every correct number. The limit itself is
 * excluded too, because damaged numbers may have been cut to it.
 */
export const isNumber = (value: unknown): value is number =>
  typeof value === "number" && Math.abs(value) < Number.MAX_SAFE_INTEGER;
export const numberOf = (value: unknown): number => (isNumber(value) ? value : 0);

/** They would reach the prototype of a map instead of an entry. */
export const RESERVED_NAMES: ReadonlySet<string> = new Set(["__proto__", "prototype", "constructor"]);

/** A whole number of that range, held exactly. */
export const isWhole = (value: unknown, least: number, most: number): value is number =>
  Number.isSafeInteger(value) && (value as number) >= least && (value as number) <= most;

export const isCount = (value: unknown, most = Number.MAX_SAFE_INTEGER): value is number => isWhole(value, 0, most);

/** The section of that name, put in place when it is missing or damaged. */
export function sectionOf(record: UnknownRecord, name: string): UnknownRecord {
  const section = record[name];
  if (isStorageRecord(section)) return section;
  const fresh: UnknownRecord = {};
  record[name] = fresh;
  return fresh;
}

/** Any value as a count: rounded down, never negative, 0 for what is no number or none that is held exactly. */
export function collectionCounter(value: unknown): number {
  const number = Number(value);
  return isNumber(number) ? Math.max(Math.floor(number), 0) : 0;
}

/** "YYYY-MM-DD" that names a day of the calendar. */
export function isProgressDateKey(value: unknown): value is string {
  if (typeof value !== "string" || !/^\d{4}-\d{2}-\d{2}$/.test(value)) return false;
  const midnight = new Date(`${value}T00:00:00Z`);
  return !Number.isNaN(midnight.getTime()) && midnight.toISOString().startsWith(value);
}

/** The distinct day keys of all the lists, in order of time. */
export const mergeStreakFreezeClaims = (...lists: unknown[]): string[] =>
  [...new Set(lists.flatMap(listOf).filter(isProgressDateKey))].sort();
