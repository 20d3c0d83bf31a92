// A clock for play time, in whole milliseconds. It stops while the page is hidden and while the device sleeps, which some
// browsers report late or never. Otherwise it runs like `performance.now()`.

const BEAT_MS = 5000;
/**
 * A longer pause between two timer calls means that the device was asleep. Even a busy page does not delay a timer that long.
 */
const ASLEEP_MS = 30_000;

const away: { from: number; to: number }[] = [];
let lookedAt = 0;
let heart: ReturnType<typeof setTimeout> | undefined;

function look(): void {
  const now = performance.now();
  const slept = heart !== undefined && now - lookedAt > ASLEEP_MS;
  const isHidden = Boolean(globalThis.document?.hidden);
  const last = away.at(-1);
  if (last?.to === Number.POSITIVE_INFINITY) last.to = isHidden ? last.to : now;
  else if (slept || isHidden)
    away.push({ from: slept ? lookedAt : now, to: isHidden ? Number.POSITIVE_INFINITY : now });
  lookedAt = now;
}

/** The play time at the given moment of `performance.now()`. */
export function playClock(at = performance.now()): number {
  look();
  return Math.floor(at - away.reduce((sum, { from, to }) => sum + Math.max(Math.min(to, at) - from, 0), 0));
}

/** Starts the timer that detects a sleeping device. Called while an activity runs. */
export function windPlayClock(): void {
  restPlayClock();
  globalThis.document?.addEventListener("visibilitychange", look);
  heart = setTimeout(windPlayClock, BEAT_MS);
}

export function restPlayClock(): void {
  look();
  clearTimeout(heart);
  heart = undefined;
}
