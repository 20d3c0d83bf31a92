// Schools keep amounts by player. A name that a map already has of its own would not be an entry, and the school itself
// takes over what belonged to somebody who has left for good.
import { RESERVED_NAMES } from "../../core/record/record-shapes.ts";
import type { Counts } from "./values.ts";

export const ANONYMOUS = "~school";
/** Players that one list of a school may name. */
export const MAX_IDENTITIES = 512;

/** No control sign, which would break a line or hide. */
export const isPrintable = (text: string): boolean => Array.from(text).every((sign) => sign >= " " && sign !== "\x7f");

export const isPlayerId = (value: unknown): value is string =>
  typeof value === "string" &&
  value !== "" &&
  value.length <= 200 &&
  isPrintable(value) &&
  value !== ANONYMOUS &&
  !RESERVED_NAMES.has(value);

export const isContributor = (value: unknown): value is string => value === ANONYMOUS || isPlayerId(value);

/** A player may be called "toString", which every map seems to have. */
export const amountOf = (amounts: Readonly<Counts> | undefined, id: string): number =>
  amounts && Object.hasOwn(amounts, id) ? (amounts[id] ?? 0) : 0;

/** A holder of nothing has no entry. */
export function add(amounts: Counts, id: string, amount: number): void {
  const total = amountOf(amounts, id) + amount;
  if (total) amounts[id] = total;
  else delete amounts[id];
}

export function passToSchool(amounts: Counts, playerId: string): void {
  const amount = amountOf(amounts, playerId);
  if (!amount) return;
  delete amounts[playerId];
  add(amounts, ANONYMOUS, amount);
}
