// Estimates how much data this machine can hold. A server that runs out of memory crashes and may not be able to restart. So it
// first warns the operator, then refuses new accounts, and finally refuses all growth. Existing data is never deleted.
import { totalmem } from "node:os";
import { constants, PerformanceObserver } from "node:perf_hooks";
import { getHeapStatistics } from "node:v8";
import { MAX_RANKINGS_ENTRIES } from "../server-limits.ts";
import { type StoredTables, storedSections } from "../stored-sections.ts";
import { isTracked } from "./stored-table.ts";

/** The part of the memory for stored texts. The rest is for the program, running games and the file cache of the system. */
const SHARE = 0.5;
/** The memory that an account needs as an object even when its text is compressed. */
const RECORD_BYTES = 4096;

/** The part of the memory for live objects, and for objects and texts together. */
const LIVE_SHARE = 0.6;

const WARNING = 0.8;
const LAST_GROWTH = 1.3;

export const SERVER_IS_FULL = "Les inscriptions sont complètes.";

/** A container may have less memory than the machine. */
const memory = Math.min(totalmem(), process.constrainedMemory() || Number.POSITIVE_INFINITY);
const recordMemory = getHeapStatistics().heap_size_limit;

/** The memory used by all live objects, measured after each full garbage collection. */
let liveBytes = 0;

/** Returns a function that ends the measurement. */
export function watchLiveRecords(): () => void {
  const observer = new PerformanceObserver((list) => {
    const collections = list.getEntries() as { detail?: { kind?: number } }[];
    if (collections.some(({ detail }) => detail?.kind === constants.NODE_PERFORMANCE_GC_MAJOR))
      liveBytes = getHeapStatistics().used_heap_size;
  });
  observer.observe({ entryTypes: ["gc"] });
  return () => observer.disconnect();
}

/** The memory of the texts that the state writer keeps for all tables. */
function storedBytes(tables: StoredTables): number {
  let bytes = 0;
  for (const name in storedSections) {
    const content: object = tables[name as keyof StoredTables];
    for (const table of isTracked(content) ? [content] : Object.values(content))
      if (isTracked(table)) bytes += table.stored.bytes;
  }
  return bytes;
}

/** From 1, the server refuses new accounts. */
export function serverLoad(tables: StoredTables): number {
  const [stored, accounts] = [storedBytes(tables), tables.rankings.size];
  return Math.max(
    stored / (memory * SHARE),
    liveBytes / (recordMemory * LIVE_SHARE),
    (stored + liveBytes) / (memory * LIVE_SHARE),
    (accounts * RECORD_BYTES) / (recordMemory * SHARE),
    // Above this number, a new account would evict an older one.
    accounts / MAX_RANKINGS_ENTRIES,
  );
}

/** How many bytes can still be stored until the load rises from `load` to `until`. */
export const freeBytes = (load: number, until = LAST_GROWTH): number =>
  Math.max(0, Math.min(memory * SHARE, recordMemory * LIVE_SHARE) * (until - load));

export const hasRoomForAccounts = (tables: StoredTables): boolean => serverLoad(tables) < 1;

/** A warning for the operator; undefined while there is enough memory. */
export function describeShortage(tables: StoredTables): string | undefined {
  const load = serverLoad(tables);
  if (load < WARNING) return;
  const taken = `Les données de ${tables.rankings.size} comptes occupent ${Math.floor(load * 100)} % de la place qui leur revient`;
  const end = load < 1 ? "À 100 %, le serveur refusera les nouveaux comptes" : "Le serveur refuse les nouveaux comptes";
  return `${taken}. ${end} : donnez-lui une machine avec plus de mémoire.`;
}
