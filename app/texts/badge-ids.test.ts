import { expect, test } from "vitest";
import { BADGE_DEFS } from "../game/rewards/badge-catalog.ts";
import "../modes/after-home.ts";
import { ensureCustomModeBadgeDefs } from "../modes/session/mode-badges.ts";
import { badgeIds } from "./badge-ids.ts";

test("the server counts every badge that a player can hold, and no other", () => {
  ensureCustomModeBadgeDefs();
  expect([...badgeIds()].sort()).toEqual(BADGE_DEFS.map(({ id }) => id).sort());
});
