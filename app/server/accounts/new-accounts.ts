// How many accounts may come from one address. A school is one: whoever invents accounts there must neither fill the server
// nor keep the others from getting theirs. Beyond the usual number an account costs work, which is a moment for one device and
// gets dearer with each: see `online/client/work.ts`.
import { createHash } from "node:crypto";
import { networkKey } from "../request/client-address.ts";
import type { ServerContext } from "../server-context.ts";
import {
  MANY_NEW_ACCOUNTS_PER_HOUR,
  MAX_NEW_ACCOUNTS_PER_MINUTE,
  MIN_NEW_ACCOUNTS_PER_MINUTE,
  NEW_ACCOUNTS_WINDOW_MS,
  SHARE_OF_FREE_PLACES,
} from "../server-limits.ts";
import { freePlaces } from "../state/capacity.ts";
import { type CreationCount, runningCount, type WindowCount } from "../state/operation-records.ts";

/** Tries: a second of a slow tablet. */
const LEAST_WORK = 200_000;
/** After so many accounts in an hour it costs twice as much, after twice as many three times. */
const DEARER_AFTER = 5;

/** About how many tries it takes to find this number for the player. */
export function triesFor(playerId: string, work: unknown): number {
  const number = Number(work);
  if (!work || !Number.isInteger(number) || number < 0 || number >= 2 ** 32) return 0;
  const suffix = Buffer.alloc(4);
  suffix.writeUInt32BE(number);
  return 2 ** 48 / (createHash("sha256").update(playerId).update(suffix).digest().readUIntBE(0, 6) + 1);
}

/** Worth to be heard where everybody at the address has to wait. */
export const hasWorked = (playerId: string, work: unknown): boolean => triesFor(playerId, work) >= LEAST_WORK;

/** The count of this hour, and in it that of this minute. */
function creationsFrom({ newAccountsByIp, now }: ServerContext, network: string): CreationCount {
  const time = now();
  const start = (): WindowCount => ({ count: 0, windowStart: time });
  const hour = runningCount(newAccountsByIp.get(network), NEW_ACCOUNTS_WINDOW_MS, time) ?? {
    ...start(),
    minute: start(),
    worked: 0,
  };
  hour.minute = runningCount(hour.minute, 60_000, time) ?? start();
  return hour;
}

/** Of the thousands that somebody invents, the server keeps room for everybody else. */
function isUsual(server: ServerContext, { count, minute }: CreationCount): boolean {
  const isShareTaken = count >= Math.max(MANY_NEW_ACCOUNTS_PER_HOUR, SHARE_OF_FREE_PLACES * freePlaces(server));
  return minute.count < (isShareTaken ? MIN_NEW_ACCOUNTS_PER_MINUTE : MAX_NEW_ACCOUNTS_PER_MINUTE);
}

/** Whether one more account may come from there. What is refused for another reason costs nothing: a class retries. */
export function checkAccountCreationRate(server: ServerContext, address: string, tries = 0): boolean {
  if (!address) return true;
  const creations = creationsFrom(server, networkKey(address));
  return isUsual(server, creations) || tries >= LEAST_WORK * (1 + creations.worked / DEARER_AFTER);
}

export function countAccountCreation(server: ServerContext, address: string): void {
  const network = networkKey(address);
  const current = creationsFrom(server, network);
  if (!isUsual(server, current)) current.worked++;
  current.count++;
  current.minute.count++;
  server.newAccountsByIp.set(network, current);
}
