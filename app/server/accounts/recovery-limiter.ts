// Limits how many wrong codes may be tried per minute, for each network and in total. Right codes do not count. A school is a
// single network, so the block is short: one guessing pupil must not lock the others out for an hour. Every attempt is written
// to disk as failed before the code is checked, so that a crash or restart gives no additional attempts.
import { randomBytes } from "node:crypto";
import { closeSync, fchmodSync, fsyncSync, mkdirSync, openSync, readFileSync, statSync, writeFileSync } from "node:fs";
import { dirname } from "node:path";
import { siteKey } from "../request/client-address.ts";
import type { RecoveryLimiter, RecoveryLimiterOptions } from "../server-context.ts";
import { renameOverSync } from "../state/file-writer.ts";
import { HASH_LABELS, hmac } from "../state/server-secret.ts";

/** A failed attempt, or one that is not finished yet. */
interface Failure {
  id: string;
  at: number;
}

interface LimiterState {
  /** The times of the failures of all networks. */
  failures: number[];
  /** By a keyed hash of the network, so that the file contains no addresses. */
  networks: Map<string, Failure[]>;
}

/** The format of the file. `requests` stays empty, because only failures are limited. */
interface StoredState {
  schema: unknown;
  globalRequests: number[];
  networks: Record<string, { requests: number[]; failures: Failure[] }>;
}
const MOST_STORED = { globalRequests: 120, requests: 60, failures: 30 };

const DEFAULTS = {
  failuresPerMinute: MOST_STORED.failures,
  globalFailuresPerMinute: MOST_STORED.globalRequests,
};

/** The limit for one network while the total number of failures is high. */
const FEW_FAILURES = 3;

const MINUTE_MS = 60_000;
const MAX_FILE_BYTES = 16 * 1024 * 1024;

function prune({ failures, networks }: LimiterState, now: number): LimiterState {
  // Times in the future come from before the clock was set back. They count as now, so that the block ends.
  const past = (at: number) => Math.min(at, now);
  const isRecent = (at: number) => at > now - MINUTE_MS;
  const kept = new Map<string, Failure[]>();
  for (const [digest, list] of networks) {
    const recent = list.map(({ id, at }) => ({ id, at: past(at) })).filter(({ at }) => isRecent(at));
    if (recent.length) kept.set(digest, recent);
  }
  return { failures: failures.map(past).filter(isRecent), networks: kept };
}

/** The milliseconds until there are fewer than `limit` failures. `times` are those of the last minute, oldest first. */
const waitFor = (times: number[], limit: number, now: number): number =>
  times.length < limit ? 0 : times.at(-limit)! + MINUTE_MS - now;

const isTime = (value: unknown): boolean => Number.isSafeInteger(value) && (value as number) >= 0;

const isList = (value: unknown, maxLength: number, isItem: (item: never) => boolean): boolean =>
  Array.isArray(value) && value.length <= maxLength && value.every(isItem as (item: unknown) => boolean);

function parseState(text: string, limits: typeof DEFAULTS): LimiterState {
  const { schema, globalRequests, networks } = JSON.parse(text) as StoredState;
  const isFailure = ({ id, at }: { id: unknown; at: unknown }) =>
    typeof id === "string" && /^[\da-f]{32}$/.test(id) && isTime(at);
  const entries = Object.entries(networks);
  const valid =
    schema === 1 &&
    isList(globalRequests, Math.max(MOST_STORED.globalRequests, limits.globalFailuresPerMinute), isTime) &&
    !Array.isArray(networks) &&
    entries.every(
      ([digest, { requests, failures }]) =>
        /^[\da-f]{64}$/.test(digest) &&
        isList(requests, MOST_STORED.requests, isTime) &&
        isList(failures, Math.max(MOST_STORED.failures, limits.failuresPerMinute), isFailure),
    );
  if (!valid) throw new Error("Unexpected content");
  return { failures: globalRequests, networks: new Map(entries.map(([digest, { failures }]) => [digest, failures])) };
}

/** Throws when the file is damaged, because recovery without limits would be unsafe. */
export function createRecoveryLimiter({
  filePath,
  secret,
  clock = Date.now,
  limits: ownLimits,
  platform = process.platform,
}: RecoveryLimiterOptions): RecoveryLimiter {
  if (!filePath || !secret) throw new Error("Recovery limiter requires private persistence and a secret");
  const limits = { ...DEFAULTS, ...ownLimits };
  if (Object.values(limits).some((limit) => !Number.isSafeInteger(limit) || limit <= 0))
    throw new Error("Invalid recovery limits");

  function readClock(): number {
    const now = clock();
    if (!isTime(now)) throw new Error("Invalid recovery clock");
    return now;
  }

  function load(): LimiterState {
    try {
      if (statSync(filePath).size > MAX_FILE_BYTES) throw new Error("Too large");
      return prune(parseState(readFileSync(filePath, "utf8"), limits), readClock());
    } catch (error) {
      if ((error as NodeJS.ErrnoException).code === "ENOENT") return { failures: [], networks: new Map() };
      throw new Error("Recovery protection persistence is unavailable", { cause: error });
    }
  }

  let state = load();
  const open = new Map<string, { digest: string; at: number; isShared: boolean }>();

  /** Synchronous, so that the attempt is on disk before the code is checked. */
  function write(next: LimiterState): void {
    const flush = (path: string, flags: string, text?: string) => {
      const file = openSync(path, flags, 0o600);
      try {
        if (text !== undefined) {
          fchmodSync(file, 0o600);
          writeFileSync(file, text);
        }
        fsyncSync(file);
      } finally {
        closeSync(file);
      }
    };
    const folder = dirname(filePath);
    mkdirSync(folder, { recursive: true, mode: 0o700 });
    const networks = Object.fromEntries(
      Array.from(next.networks, ([digest, failures]) => [digest, { requests: [], failures }]),
    );
    const text = JSON.stringify({ schema: 1, globalRequests: next.failures, networks } satisfies StoredState);
    flush(`${filePath}.tmp`, "w", text);
    renameOverSync(`${filePath}.tmp`, filePath);
    if (platform !== "win32") flush(folder, "r");
    state = next;
  }

  function waitOf(digest: string, isShared: boolean, now: number): number {
    const { failures, networks } = state;
    const own = (networks.get(digest) ?? []).map(({ at }) => at);
    // Lowers the limit per network, so that a few networks cannot use up the common limit.
    const isScarce = isShared && failures.length >= limits.globalFailuresPerMinute / 2;
    const ownWait = waitFor(own, isScarce ? FEW_FAILURES : limits.failuresPerMinute, now);
    return isShared ? Math.max(ownWait, waitFor(failures, limits.globalFailuresPerMinute, now)) : ownWait;
  }

  return {
    begin(address, apart) {
      const now = readClock();
      state = prune(state, now);
      for (const [ticket, { at }] of open) if (at <= now - MINUTE_MS) open.delete(ticket);

      const digest = hmac({ secret }, `${HASH_LABELS.recoveryNetwork}\0${apart ?? siteKey(address)}`);
      const isShared = !apart;
      const wait = waitOf(digest, isShared, now);
      if (wait > 0) return { ok: false, retryAfterSeconds: Math.ceil(wait / 1000) };

      const ticket = randomBytes(16).toString("hex");
      write({
        failures: isShared ? [...state.failures, now] : state.failures,
        networks: new Map(state.networks).set(digest, [...(state.networks.get(digest) ?? []), { id: ticket, at: now }]),
      });
      open.set(ticket, { digest, at: now, isShared });
      return { ok: true, ticket };
    },

    finish(ticket, success) {
      const attempt = open.get(ticket);
      if (!attempt) return false;
      if (success) {
        const own = (state.networks.get(attempt.digest) ?? []).filter(({ id }) => id !== ticket);
        const failures = [...state.failures];
        const mine = attempt.isShared ? failures.lastIndexOf(attempt.at) : -1;
        if (mine >= 0) failures.splice(mine, 1);
        write(prune({ failures, networks: new Map(state.networks).set(attempt.digest, own) }, readClock()));
      }
      open.delete(ticket);
      return true;
    },
  };
}
