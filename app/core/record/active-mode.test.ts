/*
 * Covers the order in which settings decide the mode: a valid `activeMode`, then the teacher role,
 * then `preferredMode`, of which only "classroom" has an effect.
 */
import { expect, test } from "vitest";
import { getActiveMode } from "./active-mode.ts";
import type { SavedSettings } from "./saved-data-types.ts";

test.each([
  [{ activeMode: "online", activeRole: "teacher" }, "online"],
  [{ activeMode: "expert", activeRole: "teacher", preferredMode: "classroom" }, "teacher"],
  [{ activeMode: "constructor", preferredMode: "classroom" }, "classroom"],
  [{ preferredMode: "online" }, "solo"],
])("settings %j mean %s", (settings, mode) => {
  expect(getActiveMode({ settings: settings as unknown as SavedSettings })).toBe(mode);
});
