// Schools keep amounts by player id. Names such as "__proto__" cannot be keys of these maps, and ANONYMOUS stands for
// players who have deleted their account.
import { RESERVED_NAMES } from "../../core/record/record-shapes.ts";
import type { Counts } from "./values.ts";

export const ANONYMOUS = "~school";
/** Maximum number of players in one map of a school. */
export const MAX_IDENTITIES = 512;

/** Control characters would break lines or stay invisible. */
export const isPrintable = (text: string): boolean => Array.from(text).every((sign) => sign >= " " && sign !== "\x7f");

export const isPlayerId = (value: unknown): value is string =>
  typeof value === "string" &&
  value !== "" &&
  value.length <= 200 &&
  isPrintable(value) &&
  value !== ANONYMOUS &&
  !RESERVED_NAMES.has(value);

export const isContributor = (value: unknown): value is string => value === ANONYMOUS || isPlayerId(value);

/** A player id may be "toString", which every object inherits. */
export const amountOf = (amounts: Readonly<Counts> | undefined, id: string): number =>
  amounts && Object.hasOwn(amounts, id) ? (amounts[id] ?? 0) : 0;

/** An amount of 0 removes the entry. */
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
