/*
 * Checks the count-up animation on a fake clock, which must also drive the animation frames and
 * `performance.now`.
 */
import { expect, onTestFinished, test, vi } from "vitest";
import { countUpAnimation } from "./count-up.ts";

test("a score counts up, never down, to exactly its value", () => {
  vi.useFakeTimers();
  onTestFinished(() => void vi.useRealTimers());
  const element = document.createElement("b");
  const shown: number[] = [];
  countUpAnimation(element, 0, 182.5, 200, (value) => {
    shown.push(value);
    return `${value} pts`;
  });
  // 300 ms leave room for the frame that ends the 200 ms run.
  vi.advanceTimersByTime(300);
  expect(element.textContent).toBe("182.5 pts");
  expect(shown.length).toBeGreaterThan(3);
  // Sorting a copy changes nothing only if no value was lower than the one before.
  expect(shown).toEqual([...shown].sort((a, b) => a - b));
});
