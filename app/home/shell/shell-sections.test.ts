/*
 * Checks that the section named by a screen leads to the expected navigation entry for each kind
 * of user.
 */
import { expect, test } from "vitest";
import type { HubProfile } from "../pages/hub-kit.ts";
import { inferAppShellSection } from "./shell-sections.ts";

test.each([
  ["collection", ["home", "profile", "profile", "collection"]],
  ["personalization", ["profile", "profile", "profile", "collection"]],
  ["family-progress", ["follow", "follow", "follow", "follow"]],
  ["classes", ["classes", "classes", "classes", "classes"]],
] as const)("a screen that names the section %s marks it where each profile has it", (navSection, expected) => {
  // The expected lists use this order, so in the first row a pupil gets "home" and an adult
  // "collection".
  const roles: HubProfile[] = ["student", "teacher", "parent", "adult"];
  expect(roles.map((role) => inferAppShellSection(navSection, role))).toEqual(expected);
});
