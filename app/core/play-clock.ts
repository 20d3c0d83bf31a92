// The clock of play, in whole milliseconds. It stands still while nobody can see the page, and while the device sleeps: some
// browsers tell of a shut lid only afterwards, or never. In between it goes like `performance.now()`.

const BEAT_MS = 5000;
/** No busy page holds a beat back for so long. */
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

/** What the clock of play showed at that moment of `performance.now()`. */
export function playClock(at = performance.now()): number {
  look();
  return Math.floor(at - away.reduce((sum, { from, to }) => sum + Math.max(Math.min(to, at) - from, 0), 0));
}

/** As long as something is played, its beats notice a sleep. */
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
