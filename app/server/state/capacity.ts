// How much this machine can hold. A server that runs out of memory dies, and could not even start again: so it warns in time,
// then takes no new accounts, and at last nothing that grows. Nobody loses anything.
import { totalmem } from "node:os";
import { constants, PerformanceObserver } from "node:perf_hooks";
import { getHeapStatistics } from "node:v8";
import { MAX_RANKINGS_ENTRIES } from "../server-limits.ts";
import { type StoredTables, storedSections } from "../stored-sections.ts";
import { isTracked } from "./stored-table.ts";

/** The rest is for the program, for those who play, and for the files that the system keeps at hand. */
const SHARE = 0.5;
/** What stays a record of an account whose text is packed. */
const RECORD_BYTES = 4096;

/** Of what lives in records, and of both together. */
const LIVE_SHARE = 0.6;

const WARNING = 0.8;
const LAST_GROWTH = 1.3;

export const SERVER_IS_FULL = "Les inscriptions sont complètes.";

/** A container may have less than its machine. */
const memory = Math.min(totalmem(), process.constrainedMemory() || Number.POSITIVE_INFINITY);
const recordMemory = getHeapStatistics().heap_size_limit;

/** All records of the process, whichever table holds them: nothing else is left after a full collection. */
let liveBytes = 0;

/** Gives what ends it. */
export function watchLiveRecords(): () => void {
  const observer = new PerformanceObserver((list) => {
    const collections = list.getEntries() as { detail?: { kind?: number } }[];
    if (collections.some(({ detail }) => detail?.kind === constants.NODE_PERFORMANCE_GC_MAJOR))
      liveBytes = getHeapStatistics().used_heap_size;
  });
  observer.observe({ entryTypes: ["gc"] });
  return () => observer.disconnect();
}

/** What the writer of the state holds of all tables. */
function storedBytes(tables: StoredTables): number {
  let bytes = 0;
  for (const name in storedSections) {
    const content: object = tables[name as keyof StoredTables];
    for (const table of isTracked(content) ? [content] : Object.values(content))
      if (isTracked(table)) bytes += table.stored.bytes;
  }
  return bytes;
}

/** 1: as much as it takes. */
export function serverLoad(tables: StoredTables): number {
  const [stored, accounts] = [storedBytes(tables), tables.rankings.size];
  return Math.max(
    stored / (memory * SHARE),
    liveBytes / (recordMemory * LIVE_SHARE),
    (stored + liveBytes) / (memory * LIVE_SHARE),
    (accounts * RECORD_BYTES) / (recordMemory * SHARE),
    // One more, and an older one would have to go.
    accounts / MAX_RANKINGS_ENTRIES,
  );
}

/** What may still be stored at this load, up to another one. */
export const freeBytes = (load: number, until = LAST_GROWTH): number =>
  Math.max(0, Math.min(memory * SHARE, recordMemory * LIVE_SHARE) * (until - load));

export const hasRoomForAccounts = (tables: StoredTables): boolean => serverLoad(tables) < 1;

/** What the operator should know; nothing while there is room. */
export function describeShortage(tables: StoredTables): string | undefined {
  const load = serverLoad(tables);
  if (load < WARNING) return;
  const taken = `Les données de ${tables.rankings.size} comptes occupent ${Math.floor(load * 100)} % de la place qui leur revient`;
  const end = load < 1 ? "À 100 %, le serveur refusera les nouveaux comptes" : "Le serveur refuse les nouveaux comptes";
  return `${taken}. ${end} : donnez-lui une machine avec plus de mémoire.`;
}
