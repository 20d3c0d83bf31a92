// What a stored value must be to count. All records of the academy are made of these.
import { isStorageRecord, type UnknownRecord } from "../../core/record/record-shapes.ts";

/** How many of each thing a player can have. */
export const LIMIT = 1_000_000;

export type Counts = Record<string, number>;

/** Any value as a count: what is no number becomes 0. */
export const toCount = (value: unknown, most = LIMIT): number =>
  typeof value === "number" && Number.isFinite(value) ? Math.min(Math.max(Math.floor(value), 0), most) : 0;

export const hasExactly = (value: unknown, names: readonly string[]): value is UnknownRecord =>
  isStorageRecord(value) &&
  Object.keys(value).length === names.length &&
  names.every((name) => Object.hasOwn(value, name));

/** A map with exactly these names, whose every value passes. */
export const isMapOf = (value: unknown, names: readonly string[], accepts: (entry: unknown) => boolean): boolean =>
  hasExactly(value, names) && names.every((name) => accepts(value[name]));

/** A map in the order of the names, however the value was ordered: records are compared as text. */
export const mapOf = <Value>(names: readonly string[], entry: (name: string) => Value): Record<string, Value> =>
  Object.fromEntries(names.map((name) => [name, entry(name)]));

export const idsOf = (list: readonly { readonly id: string }[]): string[] => list.map(({ id }) => id);

export const sum = (numbers: Iterable<number>): number => {
  let total = 0;
  for (const number of numbers) total += number;
  return total;
};

/** The part of that name, of anything. */
export const partOf = (value: unknown, name: string): unknown => (isStorageRecord(value) ? value[name] : undefined);
