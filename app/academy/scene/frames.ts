interface Frames {
  /** At least one more frame. */
  ask: () => void;
  stop: () => void;
}

/** After a pause nobody jumps ahead. */
const LONGEST_STEP = 0.08;

/**
 * `show` draws a frame, that many seconds after the last one, and says whether something moves on. While nothing does,
 * no frame is drawn. `pace` is the least time between two of them, in seconds.
 */
export function createFrames(pace: () => number, show: (seconds: number) => boolean): Frames {
  let asked = 0;
  /** When the last frame was drawn; 0 after a pause. */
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
