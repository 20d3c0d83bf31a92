// A page that was away for some minutes is still the one of the same pupil. Later his class may have gone, and the tablet be
// in other hands.

/** Longer than a teacher explains while the tablets of his class lie there. */
export const LONG_MS = 20 * 60_000;

const sight = { lostAt: 0 };
function noteLostSight(): void {
  if (document.hidden) sight.lostAt = performance.now();
}

/**
 * For whoever asks every few seconds: true once the page has slept for long in between. Nobody sees a sleeping one; where the
 * pupil had it before his eyes, only the clock was set.
 */
export function watchSleep(): () => boolean {
  // Once, however many watch.
  document.addEventListener("visibilitychange", noteLostSight);
  const look = () => ({ at: Date.now(), since: document.hidden ? 0 : performance.now() });
  let last = look();
  return () => {
    const { at, since } = last;
    last = look();
    return Math.abs(last.at - at) > LONG_MS && sight.lostAt >= since;
  };
}
