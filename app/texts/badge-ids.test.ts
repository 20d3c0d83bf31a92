/*
 * Compares the ids derived from the text rows with the catalogue, so that a missing, surplus or
 * doubled catalogue id fails the test.
 */
import { expect, test } from "vitest";
import { BADGE_DEFS } from "../game/rewards/badge-catalog.ts";
import "../modes/after-home.ts";
import { ensureCustomModeBadgeDefs } from "../modes/session/mode-badges.ts";
import { badgeIds } from "./badge-ids.ts";

test("the list for the server contains exactly the badges that players can get", () => {
  ensureCustomModeBadgeDefs();
  expect([...badgeIds()].sort()).toEqual(BADGE_DEFS.map(({ id }) => id).sort());
});
