// Checks and helpers for the stored values of the academy.
import { isStorageRecord, type UnknownRecord } from "../../core/record/record-shapes.ts";

/** Maximum of any count in a player's record. */
export const LIMIT = 1_000_000;

export type Counts = Record<string, number>;

/** Converts any value to a count; anything but a number becomes 0. */
export const toCount = (value: unknown, most = LIMIT): number =>
  typeof value === "number" && Number.isFinite(value) ? Math.min(Math.max(Math.floor(value), 0), most) : 0;

export const hasExactly = (value: unknown, names: readonly string[]): value is UnknownRecord =>
  isStorageRecord(value) &&
  Object.keys(value).length === names.length &&
  names.every((name) => Object.hasOwn(value, name));

/** Whether the map has exactly these names and `accepts` holds for every value. */
export const isMapOf = (value: unknown, names: readonly string[], accepts: (entry: unknown) => boolean): boolean =>
  hasExactly(value, names) && names.every((name) => accepts(value[name]));

/** A map with its entries in the order of `names`: stored records are compared as text. */
export const mapOf = <Name extends string, Value>(
  names: readonly Name[],
  entry: (name: Name) => Value,
): Record<Name, Value> => Object.fromEntries(names.map((name) => [name, entry(name)])) as Record<Name, Value>;

/** For a key that the rules or the check of a stored record guarantee. Throws where they fail, before a count is NaN. */
export function entryOf<Value>(
  entries: Readonly<Record<string, Value>> | readonly Value[],
  key: string | number,
): Value {
  const entry = Object.hasOwn(entries, key) ? (entries as Readonly<Record<string | number, Value>>)[key] : undefined;
  if (entry === undefined) throw new Error("Missing entry", { cause: key });
  return entry;
}

/** For counts that keep every name, also at 0. */
export function change(counts: Counts, name: string, by = 1): void {
  counts[name] = entryOf(counts, name) + by;
}

export const idsOf = (list: readonly { readonly id: string }[]): string[] => list.map(({ id }) => id);

export const sum = (numbers: Iterable<number>): number => {
  let total = 0;
  for (const number of numbers) total += number;
  return total;
};

/** The property `name` of any value; undefined where there is none. */
export const partOf = (value: unknown, name: string): unknown => (isStorageRecord(value) ? value[name] : undefined);
