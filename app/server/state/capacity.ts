// How many accounts this machine can hold. A server that runs out of memory dies, and could not even start again: so it warns
// in time, then takes no new accounts, and at last none that grow. Nobody loses one.
import { totalmem } from "node:os";
import { getHeapStatistics } from "node:v8";
import { MAX_RANKINGS_ENTRIES } from "../server-limits.ts";
import type { StoredTables } from "../stored-sections.ts";

/** The rest is for the program, for those who play, and for the files that the system keeps at hand. */
const SHARE = 0.5;
/** What stays a record of an account whose text is packed. */
const RECORD_BYTES = 4096;

const WARNING = 0.8;
const LAST_GROWTH = 1.5;

export const SERVER_IS_FULL = "Les inscriptions sont complètes.";

/** A container may have less than its machine. */
const memory = Math.min(totalmem(), process.constrainedMemory() || Number.POSITIVE_INFINITY);
const recordMemory = getHeapStatistics().heap_size_limit;

/** 1: as many as it takes. */
export const accountLoad = ({ rankings }: StoredTables): number =>
  Math.max(
    rankings.stored.bytes / (memory * SHARE),
    (rankings.size * RECORD_BYTES) / (recordMemory * SHARE),
    // One more, and an older one would have to go.
    rankings.size / MAX_RANKINGS_ENTRIES,
  );

/** About how many accounts still fit in. */
export const freePlaces = (tables: StoredTables): number =>
  Math.max(0, MAX_RANKINGS_ENTRIES * (1 - accountLoad(tables)));

export const hasRoomForAccounts = (tables: StoredTables): boolean => accountLoad(tables) < 1;
export const hasRoomToGrow = (tables: StoredTables): boolean => accountLoad(tables) < LAST_GROWTH;

/** What the operator should know; nothing while there is room. */
export function describeShortage(tables: StoredTables): string | undefined {
  const load = accountLoad(tables);
  if (load < WARNING) return;
  const taken = `${tables.rankings.size} comptes occupent ${Math.floor(load * 100)} % de la place qui leur revient`;
  const end = load < 1 ? "À 100 %, le serveur refusera les nouveaux comptes" : "Le serveur refuse les nouveaux comptes";
  return `${taken}. ${end} : donnez-lui une machine avec plus de mémoire.`;
}
