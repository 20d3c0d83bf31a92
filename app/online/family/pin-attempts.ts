// Wrong PINs are counted. The fifth in a row closes the lock for a minute, whatever is done meanwhile: a page that is
// loaded again, another window and another clock know it too, as far as a page can tell.

import { isStorageRecord } from "../../core/record/record-shapes.ts";

interface PinAttempts {
  failures: number;
  /** By the clock of the device; 0 when the lock is open. */
  blockedUntil: number;
}

const KEY = "tallyfox_parent_pin_attempts";
const MOST_FAILURES = 5;
const LOCKED_MS = 60_000;

/** What a read returns when no store answers. */
let latest: PinAttempts = { failures: 0, blockedUntil: 0 };
/** On the page's own clock, which nobody can put forward. */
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

/** The window's own count, or that of another window where it is further. */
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
      // The copy in memory holds for the life of the page.
    }
  }
}

export function clearPinAttempts(): void {
  lockedUntil = 0;
  _sauverTentativesPin({ failures: 0, blockedUntil: 0 });
}

/** When the lock opens again, or 0. */
export function pinBlockedUntil(): number {
  const now = Date.now();
  const attempts = _lireTentativesPin();
  const left = Math.max(attempts.blockedUntil - now, lockedUntil - performance.now());
  if (left <= 0) return 0;
  // A clock that was put back must not keep the parents out for a day.
  if (left > LOCKED_MS) _sauverTentativesPin({ ...attempts, blockedUntil: now + LOCKED_MS });
  return now + Math.min(left, LOCKED_MS);
}

/** Counts a wrong PIN that was typed at `now`. When it closes the lock, the answer says until when; else it is 0. */
export function countWrongPin(now: number): number {
  const before = _lireTentativesPin();
  const failures = before.blockedUntil ? 1 : before.failures + 1;
  const blockedUntil = failures >= MOST_FAILURES ? now + LOCKED_MS : 0;
  if (blockedUntil) lockedUntil = performance.now() + LOCKED_MS;
  _sauverTentativesPin({ failures, blockedUntil });
  return blockedUntil;
}
