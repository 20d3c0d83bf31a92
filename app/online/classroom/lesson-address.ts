// Browsers keep levels and cards under the address where they were won: at a new one, a whole class stands before
// "Bienvenue !". School networks like to give the teacher's computer another number.
import { read, write } from "./room-memory.ts";

const KEY = "tallyfox_lesson_addresses";
const MOST = 8;

/** A number's first three parts. A teacher with two schools has an address in each. */
const networkOf = (url: string): string => new URL(url).hostname.replace(/\.\d+$/, "");

/** Those of the last lessons, one a network, the latest first. */
const toldAddresses = (): readonly string[] => read<string[]>(KEY) ?? [];

export function rememberAddress(address: string): void {
  const others = toldAddresses().filter((url) => networkOf(url) !== networkOf(address));
  write(KEY, [address, ...others].slice(0, MOST));
}

/** The one that the pupils know comes first, whatever other networks this computer is in. */
export function knownFirst(addresses: readonly string[]): string[] {
  const told = toldAddresses();
  return [...addresses].sort((one, other) => Number(told.includes(other)) - Number(told.includes(one)));
}

/** Where the pupils' records are, when that is not here; "" when nothing has changed, or nothing is known. */
export function addressBefore(address: string): string {
  const told = toldAddresses();
  if (told.includes(address)) return "";
  return told.find((url) => networkOf(url) === networkOf(address)) ?? told[0] ?? "";
}
