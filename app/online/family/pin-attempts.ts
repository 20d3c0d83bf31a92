// Counts wrong PINs. The fifth in a row blocks the PIN for a minute. The block is stored twice and timed on two clocks, so that
// reloading the page, opening another window or changing the device's clock does not lift it.

import { isStorageRecord } from "../../core/record/record-shapes.ts";

interface PinAttempts {
  failures: number;
  /** The end of the block on the device's clock; 0 when there is none. */
  blockedUntil: number;
}

const KEY = "tallyfox_parent_pin_attempts";
const MOST_FAILURES = 5;
const LOCKED_MS = 60_000;

/** Used when neither storage can be read. */
let latest: PinAttempts = { failures: 0, blockedUntil: 0 };
/** The end of the block on the page's own clock, which users cannot change. */
let lockedUntil = 0;

function readFrom(store: "sessionStorage" | "localStorage"): PinAttempts | null {
  try {
    const value: unknown = JSON.parse(globalThis[store].getItem(KEY) ?? "null");
    if (!isStorageRecord(value)) return null;
    const { failures, blockedUntil } = value;
    return Number.isFinite(failures) && Number.isFinite(blockedUntil) ? (value as unknown as PinAttempts) : null;
  } catch {
    return null;
  }
}

/** The window's own count, or the count of another window when it is higher. */
function _lireTentativesPin(): PinAttempts {
  const own = readFrom("sessionStorage") ?? latest;
  const others = readFrom("localStorage") ?? own;
  return others.blockedUntil > own.blockedUntil || others.failures > own.failures ? others : own;
}

function _sauverTentativesPin(attempts: PinAttempts): void {
  latest = attempts;
  for (const store of ["sessionStorage", "localStorage"] as const) {
    try {
      globalThis[store].setItem(KEY, JSON.stringify(attempts));
    } catch {
      // The copy in memory lasts as long as the page.
    }
  }
}

export function clearPinAttempts(): void {
  lockedUntil = 0;
  _sauverTentativesPin({ failures: 0, blockedUntil: 0 });
}

/** The end of the block, or 0. */
export function pinBlockedUntil(): number {
  const now = Date.now();
  const attempts = _lireTentativesPin();
  const left = Math.max(attempts.blockedUntil - now, lockedUntil - performance.now());
  if (left <= 0) return 0;
  // When the device's clock was set back, the block must not become longer.
  if (left > LOCKED_MS) _sauverTentativesPin({ ...attempts, blockedUntil: now + LOCKED_MS });
  return now + Math.min(left, LOCKED_MS);
}

/** Counts a wrong PIN that was typed at `now`. Returns the end of the block that it causes, else 0. */
export function countWrongPin(now: number): number {
  const before = _lireTentativesPin();
  const failures = before.blockedUntil ? 1 : before.failures + 1;
  const blockedUntil = failures >= MOST_FAILURES ? now + LOCKED_MS : 0;
  if (blockedUntil) lockedUntil = performance.now() + LOCKED_MS;
  _sauverTentativesPin({ failures, blockedUntil });
  return blockedUntil;
}
