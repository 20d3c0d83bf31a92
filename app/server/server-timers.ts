// Periodic maintenance tasks. Their timers do not keep the process alive.
import { DAY_MS, HOUR_MS } from "../core/durations.ts";
import { recordRepeatedError, recordServerError, saveServerErrorsToDisk } from "./operator/error-journal.ts";
import { sampleOnlinePlayers } from "./operator/online-counts.ts";
import { checkLeagueReset } from "./rankings/leagues.ts";
import { markRankingsDirty, type ServerContext } from "./server-context.ts";
import { SAVE_INTERVAL_MS, SESSION_TIMEOUT_MS } from "./server-limits.ts";
import { describeShortage, watchLiveRecords } from "./state/capacity.ts";
import { holdRows } from "./state/row-holds.ts";
import { backupRankings } from "./state/state-file.ts";

/**
 * `run` may be synchronous or return a promise: `startTimers` awaits its result either way and
 * ignores the value.
 */
interface Upkeep {
  everyMs: number;
  /** An additional first run after this time. */
  firstMs?: number;
  run(server: ServerContext): unknown;
}

async function saveJournal(server: ServerContext): Promise<void> {
  if (!server.journalChanged) return;
  // Cleared before the write, so that a change marked during the await sets the flag again and
  // goes into the next run. Clearing it afterwards would erase that mark.
  server.journalChanged = false;
  if (!(await saveServerErrorsToDisk(server))) server.journalChanged = true;
}

/** Writes the state if it has changed. False when writing failed. */
export async function saveState(server: ServerContext): Promise<boolean> {
  if (!server.stateChanged) return true;
  // The same order as in `saveJournal`: changes made while the write is running must leave the
  // flag set.
  server.stateChanged = false;
  if (await server.saveRankings()) return true;
  markRankingsDirty(server);
  return false;
}

const saveDeletions = (server: ServerContext) => server.saveDeletions();

async function tidyState(server: ServerContext): Promise<void> {
  // Only a snapshot that should have caught up by now causes a complete write. In all other runs
  // the time goes into the search for changed rows.
  if (server.isSnapshotBehind(true)) await server.writeRankingsSnapshot();
  else await server.findUntaken();
}

function warnOfShortage(server: ServerContext): void {
  const shortage = describeShortage(server);
  if (!shortage) return;
  console.warn(`[Tallyfox] ${shortage}`);
  recordRepeatedError(server, "capacity", shortage);
}

function sweepSubmissions({ now, submitHistoryMap, lastSubmitMap }: ServerContext): void {
  const hourAgo = now() - HOUR_MS;
  for (const [playerId, times] of submitHistoryMap) {
    // Times of exactly one hour ago are dropped here. Setting or deleting the current key is
    // allowed while a Map is being iterated.
    const recent = times.filter((time) => time > hourAgo);
    if (recent.length) submitHistoryMap.set(playerId, recent);
    else submitHistoryMap.delete(playerId);
  }
  for (const [playerId, time] of lastSubmitMap) if (time < hourAgo) lastSubmitMap.delete(playerId);
}

function sweepSessions({ now, activeSessionMap }: ServerContext): void {
  // An entry goes once it is older than ten minutes, twice the five-minute timeout. As the sweep
  // also runs every ten minutes, it can stay for about twenty.
  for (const [playerId, { timestamp }] of activeSessionMap)
    if (now() - timestamp > 2 * SESSION_TIMEOUT_MS) activeSessionMap.delete(playerId);
}

/**
 * Catches its own error, which therefore goes to the console and not into the journal through
 * `runSafely`.
 */
function checkLeagues(server: ServerContext): void {
  try {
    checkLeagueReset(server);
  } catch (error) {
    console.error("[Leagues] reset error:", (error as Error).message);
  }
}

/**
 * Without `firstMs` a task first runs after a whole interval. For the daily backup this would mean
 * that a server restarted more than once a day never makes one.
 */
const UPKEEP: readonly Upkeep[] = [
  { everyMs: 5000, run: saveJournal },
  { everyMs: SAVE_INTERVAL_MS, run: saveState },
  { everyMs: SAVE_INTERVAL_MS, run: tidyState },
  { everyMs: SAVE_INTERVAL_MS, firstMs: 1000, run: saveDeletions },
  { everyMs: DAY_MS, firstMs: 30_000, run: backupRankings },
  { everyMs: HOUR_MS, firstMs: 60_000, run: warnOfShortage },
  { everyMs: 60_000, run: checkLeagues },
  { everyMs: 60_000, run: sampleOnlinePlayers },
  { everyMs: 600_000, run: sweepSubmissions },
  { everyMs: 600_000, run: sweepSessions },
];

/** Returns a function that stops the timers. */
export function startTimers(server: ServerContext): () => void {
  const timers = UPKEEP.flatMap(({ everyMs, firstMs, run }) => {
    // An error in a task, for example because of an invalid entry, must not end the process.
    const runSafely = async () => {
      try {
        await holdRows(server.rowHolds, () => run(server));
      } catch (error) {
        // `run.name` tells the journal which task failed, so the entries of `UPKEEP` should be
        // named functions.
        recordServerError(server, "upkeep", error, run.name);
      }
    };
    return [setInterval(runSafely, everyMs), ...(firstMs ? [setTimeout(runSafely, firstMs)] : [])];
  });
  for (const timer of timers) timer.unref();
  const stopWatch = watchLiveRecords();
  return () => {
    stopWatch();
    // In Node `clearTimeout` also stops intervals. A task that has already begun still runs to its
    // end.
    timers.forEach(clearTimeout);
  };
}
