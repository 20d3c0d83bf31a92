// Detects long absences of the page. After a short one, the same pupil is still there; after a long one, the class may have
// changed, and the tablet may be in another pupil's hands.

/** Teachers may explain something for many minutes while the tablets sleep, so this is longer. */
export const LONG_MS = 20 * 60_000;

const sight = { lostAt: 0 };
function noteLostSight(): void {
  if (document.hidden) sight.lostAt = performance.now();
}

/**
 * For callers that ask every few seconds: returns true after the device has slept for longer than `LONG_MS` since the last
 * call. When the page was visible all the time, only the device's clock was set, and it returns false.
 */
export function watchSleep(): () => boolean {
  // Adding the same listener again has no effect.
  document.addEventListener("visibilitychange", noteLostSight);
  const look = () => ({ at: Date.now(), since: document.hidden ? 0 : performance.now() });
  let last = look();
  return () => {
    const { at, since } = last;
    last = look();
    return Math.abs(last.at - at) > LONG_MS && sight.lostAt >= since;
  };
}
