/*
 * Checks how the version is read from a query string and how a number counts up, here with real
 * animation frames.
 */
import { expect, test, vi } from "vitest";
import { countUpAnimation, getRuntimeAppVersion } from "./app-ui-utils.ts";

test.each([
  ["?appVersion=1.2.3&roomServerStatus=ready", "1.2.3"],
  ["?appVersion=", "0.8.1"],
  ["", "0.8.1"],
])("%j runs version %s", (search, version) => {
  expect(getRuntimeAppVersion(search, "0.8.1")).toBe(version);
});

test("a score counts up, never down, to exactly what was reached", async () => {
  const element = document.createElement("b");
  const shown: number[] = [];
  countUpAnimation(element, 0, 182.5, 200, (value) => {
    shown.push(value);
    return `${value} pts`;
  });
  // The frames run in real time, so the test waits for the final text instead of expecting it at
  // once.
  await vi.waitFor(() => expect(element.textContent).toBe("182.5 pts"));
  expect(shown.length).toBeGreaterThan(3);
  expect(shown).toEqual([...shown].sort((a, b) => a - b));
});
