interface Frames {
  /** Requests a frame. */
  ask: () => void;
  stop: () => void;
}

/** Longest time step in seconds, so that nothing jumps after a pause. */
const LONGEST_STEP = 0.08;

/**
 * Calls `show` with the seconds since the last frame. `show` draws a frame and returns whether something is still
 * moving; otherwise no further frames are drawn. `pace`: minimum time between two frames in seconds.
 */
export function createFrames(pace: () => number, show: (seconds: number) => boolean): Frames {
  let asked = 0;
  /** Time of the last frame; 0 after a pause. */
  let last = 0;

  const ask = () => {
    asked ||= requestAnimationFrame(next);
  };
  function next(now: number): void {
    asked = 0;
    const passed = (now - last) / 1000;
    if (last && passed < pace()) {
      ask();
      return;
    }
    const moves = show(last ? Math.min(passed, LONGEST_STEP) : 0);
    last = moves ? now : 0;
    if (moves) ask();
  }
  return {
    ask,
    stop() {
      cancelAnimationFrame(asked);
      [asked, last] = [0, 0];
    },
  };
}
