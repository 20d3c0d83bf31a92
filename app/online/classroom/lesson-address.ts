// Browsers keep levels and cards under the address where they were won: at a new one, a whole class stands before
// "Bienvenue !". School networks like to give the teacher's computer another number.
import { read, write } from "./room-memory.ts";

const KEY = "tallyfox_lesson_addresses";
const MOST = 8;

/** A number's first three parts. */
const networkOf = (url: string): string => new URL(url).hostname.replace(/\.\d+$/, "");

/**
 * Those of the last lessons, the latest first. A teacher may have two schools, and whoever gives her computer its old address
 * again, as she was told to, shall not hear that it has changed.
 */
const toldAddresses = (): readonly string[] => read<string[]>(KEY) ?? [];

export const rememberAddress = (address: string): void =>
  write(KEY, [...new Set([address, ...toldAddresses()])].slice(0, MOST));

/** The one that the pupils know from the last lesson comes first, whatever other networks this computer is in. */
export function knownFirst(addresses: readonly string[]): string[] {
  const told = toldAddresses();
  const place = (url: string) => (told.includes(url) ? told.indexOf(url) : MOST);
  return [...addresses].sort((one, other) => place(one) - place(other));
}

/** Where the pupils' records are, when that is not here; "" when nothing has changed, or nothing is known. */
export function addressBefore(address: string): string {
  const told = toldAddresses();
  if (told.includes(address)) return "";
  return told.find((url) => networkOf(url) === networkOf(address)) ?? told[0] ?? "";
}
