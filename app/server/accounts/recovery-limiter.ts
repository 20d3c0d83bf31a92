// Limits how often codes typed by people may be tried, per network and altogether. A right code costs the others nothing,
// and wrong ones stop a network for a minute only, though a guesser gets slower and slower. Every attempt is written to disk as a
// failure before it is made, so that neither a crash nor a restart gives a guesser new tries.
import { randomBytes } from "node:crypto";
import { closeSync, fchmodSync, fsyncSync, mkdirSync, openSync, readFileSync, statSync, writeFileSync } from "node:fs";
import { dirname } from "node:path";
import { HOUR_MS } from "../../core/durations.ts";
import { networkKey } from "../request/client-address.ts";
import type { RecoveryLimiter, RecoveryLimiterOptions } from "../server-context.ts";
import { renameOverSync } from "../state/file-writer.ts";
import { HASH_LABELS, hmac } from "../state/server-secret.ts";

interface Network {
  requests: number[];
  /** Failed attempts, and those still open. */
  failures: { id: string; at: number }[];
}

interface LimiterState {
  globalRequests: number[];
  /** By keyed digest: the file names nobody's address. */
  networks: Map<string, Network>;
}

const DEFAULTS = {
  failuresPerMinute: 5,
  /** From then on one a minute. */
  failuresPerHour: 30,
  requestsPerMinute: 60,
  globalRequestsPerMinute: 120,
  maxNetworks: 8192,
};

const MINUTE_MS = 60_000;
const MAX_FILE_BYTES = 16 * 1024 * 1024;

function prune({ globalRequests, networks }: LimiterState, now: number): LimiterState {
  // A time from before the clock was set back would block everybody until the clock is there again: it counts as now.
  const past = (at: number) => Math.min(at, now);
  const lastMinute = (times: number[]) => times.map(past).filter((at) => at > now - MINUTE_MS);
  const kept = new Map<string, Network>();
  for (const [digest, { requests, failures }] of networks) {
    const network = {
      requests: lastMinute(requests),
      failures: failures.map(({ id, at }) => ({ id, at: past(at) })).filter(({ at }) => at > now - HOUR_MS),
    };
    if (network.requests.length || network.failures.length) kept.set(digest, network);
  }
  return { globalRequests: lastMinute(globalRequests), networks: kept };
}

/** How long until fewer than `limit` of the times lie in the window. */
function waitFor(times: number[], limit: number, windowMs: number, now: number): number {
  const inWindow = times.filter((at) => at > now - windowMs).sort((a, b) => a - b);
  return inWindow.length < limit ? 0 : inWindow.at(-limit)! + windowMs - now;
}

const isTime = (value: unknown): boolean => Number.isSafeInteger(value) && (value as number) >= 0;

const isList = (value: unknown, maxLength: number, isItem: (item: never) => boolean): boolean =>
  Array.isArray(value) && value.length <= maxLength && value.every(isItem as (item: unknown) => boolean);

function parseState(text: string, limits: typeof DEFAULTS): LimiterState {
  const { schema, globalRequests, networks } = JSON.parse(text);
  const most = (...names: (keyof typeof DEFAULTS)[]) =>
    Math.max(...names.flatMap((name) => [DEFAULTS[name], limits[name]]));
  const isFailure = ({ id, at }: { id: unknown; at: unknown }) =>
    typeof id === "string" && /^[\da-f]{32}$/.test(id) && isTime(at);
  const entries = Object.entries(networks as Record<string, Network>);
  const valid =
    schema === 1 &&
    isList(globalRequests, most("globalRequestsPerMinute"), isTime) &&
    !Array.isArray(networks) &&
    entries.length <= limits.maxNetworks &&
    entries.every(
      ([digest, { requests, failures }]) =>
        /^[\da-f]{64}$/.test(digest) &&
        isList(requests, most("requestsPerMinute"), isTime) &&
        isList(failures, most("failuresPerHour", "failuresPerMinute"), isFailure),
    );
  if (!valid) throw new Error("Unexpected content");
  return { globalRequests, networks: new Map(entries) };
}

/** Throws when the file cannot be trusted: better no recovery at all than one without limits. */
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
      if ((error as NodeJS.ErrnoException).code === "ENOENT") return { globalRequests: [], networks: new Map() };
      throw new Error("Recovery protection persistence is unavailable", { cause: error });
    }
  }

  let state = load();
  const open = new Map<string, { digest: string; at: number; isShared: boolean }>();

  /** Synchronous: nothing may happen between an attempt and its mark on disk. */
  function write({ globalRequests, networks }: LimiterState): void {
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
    const text = JSON.stringify({ schema: 1, globalRequests, networks: Object.fromEntries(networks) });
    flush(`${filePath}.tmp`, "w", text);
    renameOverSync(`${filePath}.tmp`, filePath);
    if (platform !== "win32") flush(folder, "r");
    state = { globalRequests, networks };
  }

  function waitOf(digest: string, isShared: boolean, now: number): number {
    const { globalRequests, networks } = state;
    const { requests = [], failures = [] } = networks.get(digest) ?? {};
    const failed = failures.map(({ at }) => at);
    const waits = [
      waitFor(failed, failed.length < limits.failuresPerHour ? limits.failuresPerMinute : 1, MINUTE_MS, now),
      waitFor(requests, limits.requestsPerMinute, MINUTE_MS, now),
      isShared ? waitFor(globalRequests, limits.globalRequestsPerMinute, MINUTE_MS, now) : 0,
    ];
    if (!networks.has(digest) && networks.size >= limits.maxNetworks) {
      const ends = Array.from(networks.values(), (network) =>
        Math.max((network.requests.at(-1) ?? 0) + MINUTE_MS, (network.failures.at(-1)?.at ?? 0) + HOUR_MS),
      );
      waits.push(Math.min(...ends) - now);
    }
    return Math.max(...waits);
  }

  return {
    begin(address, sender) {
      const now = readClock();
      state = prune(state, now);
      for (const [ticket, { at }] of open) if (at <= now - HOUR_MS) open.delete(ticket);

      const digest = hmac(
        { secret },
        `${HASH_LABELS.recoveryNetwork}\0${sender ? `account ${sender}` : networkKey(address)}`,
      );
      const isShared = !sender;
      const wait = waitOf(digest, isShared, now);
      if (wait > 0) return { ok: false, retryAfterSeconds: Math.ceil(wait / 1000) };

      const ticket = randomBytes(16).toString("hex");
      const { requests = [], failures = [] } = state.networks.get(digest) ?? {};
      const network = {
        requests: [...requests, now],
        failures: [...failures, { id: ticket, at: now }].slice(-limits.failuresPerHour),
      };
      write({
        globalRequests: isShared ? [...state.globalRequests, now] : state.globalRequests,
        networks: new Map(state.networks).set(digest, network),
      });
      open.set(ticket, { digest, at: now, isShared });
      return { ok: true, ticket };
    },

    finish(ticket, success) {
      const attempt = open.get(ticket);
      if (!attempt) return false;
      if (success) {
        const networks = new Map(state.networks);
        const network = networks.get(attempt.digest);
        if (network)
          networks.set(attempt.digest, { ...network, failures: network.failures.filter(({ id }) => id !== ticket) });
        const globalRequests = [...state.globalRequests];
        const mine = attempt.isShared ? globalRequests.lastIndexOf(attempt.at) : -1;
        if (mine >= 0) globalRequests.splice(mine, 1);
        write(prune({ globalRequests, networks }, readClock()));
      }
      open.delete(ticket);
      return true;
    },
  };
}
