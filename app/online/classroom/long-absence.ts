// A page that was away for some minutes is still the one of the same pupil. Later his class may have gone, and the tablet be
// in other hands.

export const LONG_MS = 10 * 60_000;

/** For whoever asks every few seconds: true once the page has slept for long in between. */
export function watchSleep(): () => boolean {
  let at = Date.now();
  return () => {
    const before = at;
    at = Date.now();
    return Math.abs(at - before) > LONG_MS;
  };
}
