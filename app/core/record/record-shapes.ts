// Basic checks for the player's record. The room server uses them too, so this file has no imports.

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

/** Names that would access the prototype of an object instead of an entry. */
export const RESERVED_NAMES: ReadonlySet<string> = new Set(["__proto__", "prototype", "constructor"]);

/** Whether the value is an exact whole number in this range. */
export const isWhole = (value: unknown, least: number, most: number): value is number =>
  Number.isSafeInteger(value) && (value as number) >= least && (value as number) <= most;

export const isCount = (value: unknown, most = Number.MAX_SAFE_INTEGER): value is number => isWhole(value, 0, most);

/** Returns the section with this name, and creates it if it is missing or damaged. */
export function sectionOf(record: UnknownRecord, name: string): UnknownRecord {
  const section = record[name];
  if (isStorageRecord(section)) return section;
  const fresh: UnknownRecord = {};
  record[name] = fresh;
  return fresh;
}

/** Converts any value to a count: rounded down, never negative, and 0 for invalid numbers. */
export function collectionCounter(value: unknown): number {
  const number = Number(value);
  return isNumber(number) ? Math.max(Math.floor(number), 0) : 0;
}

/** Whether the value is an existing day in the form "YYYY-MM-DD". */
export function isProgressDateKey(value: unknown): value is string {
  if (typeof value !== "string" || !/^\d{4}-\d{2}-\d{2}$/.test(value)) return false;
  const midnight = new Date(`${value}T00:00:00Z`);
  return !Number.isNaN(midnight.getTime()) && midnight.toISOString().startsWith(value);
}

/** All different day keys of the lists, in chronological order. */
export const mergeStreakFreezeClaims = (...lists: unknown[]): string[] =>
  [...new Set(lists.flatMap(listOf).filter(isProgressDateKey))].sort();
