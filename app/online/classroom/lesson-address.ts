// Browsers keep levels and cards under the address where they were won: at a new one, a whole class stands before
// "Bienvenue !". School networks like to give the teacher's computer another number.
import { PAGE_SERVER_URL } from "../../core/device.ts";
import { ONLINE_SERVER_URL } from "../../core/sharing/addresses.ts";
import { askServer } from "./find-rooms.ts";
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

/**
 * Where a pupil's browser finds the lesson: where it found the last one first, whatever other networks this computer is in.
 * A computer knows itself by a name that nobody else can use.
 */
export async function addressesOf(hostUrl: string): Promise<readonly string[]> {
  if (hostUrl === ONLINE_SERVER_URL && PAGE_SERVER_URL !== hostUrl) return [];
  const isOwn = (url: string) => /^https?:\/\/(localhost|127\.|\[::1\])/.test(url);
  if (!isOwn(hostUrl)) return [hostUrl];
  const found = ((await askServer(hostUrl))?.urls ?? []).filter((url) => !isOwn(url));
  const told = toldAddresses();
  const place = (url: string) => (told.includes(url) ? told.indexOf(url) : MOST);
  return found.sort((one, other) => place(one) - place(other));
}

/** Call it for every lesson that begins, wherever it was started. */
export async function rememberAddress(hostUrl: string): Promise<void> {
  const [address] = await addressesOf(hostUrl);
  if (address) write(KEY, [...new Set([address, ...toldAddresses()])].slice(0, MOST));
}

/** Where the pupils' records are, when that is not here; "" when nothing has changed, or nothing is known. */
export function addressBefore(address: string): string {
  const told = toldAddresses();
  if (told.includes(address)) return "";
  return told.find((url) => networkOf(url) === networkOf(address)) ?? told[0] ?? "";
}
