/*
 * Checks that a refused request is neither repeated nor reported as an error.
 */
import { expect, test, vi } from "vitest";

test.each([
  ["Version/17.4 Safari/605.1.15", 1],
  // Firefox would ask the child.
  ["Gecko/20100101 Firefox/140.0", 0],
])("asks once to keep the record, where the browser decides by itself: %s", async (userAgent, times) => {
  const persist = vi.fn().mockRejectedValue(new Error("not now"));
  vi.stubGlobal("navigator", { userAgent, storage: { persist } });
  // The module remembers that it has asked, so each case needs a new copy.
  vi.resetModules();
  const { askToKeepRecord } = await import("./keep-record.ts");
  askToKeepRecord();
  askToKeepRecord();
  expect(persist).toHaveBeenCalledTimes(times);
});
