// The number forge: a workshop in which solved exercises bring tools, materials and expeditions. There is no clock.

import { addUiRows } from "../../core/language/runtime-texts.ts";
import { offerScreens } from "../../core/page.ts";
import { makeWay } from "../puzzles/make-way.ts";
import { newSession, openKeptGame } from "../session/kept-exercises/opening.ts";
import { forgeGame } from "./forge-game.ts";
import { forgeRulesRows } from "./forge-rules-ui-rows.ts";
import type { ForgeSession } from "./forge-session.ts";
import { forgeRows } from "./forge-ui-rows.ts";

addUiRows("forge", forgeRows);
addUiRows("forgeRules", forgeRulesRows);

/** Returns false when the parents' time limit is reached. */
export function menuForge(): boolean {
  if (!makeWay()) return false;
  const session: ForgeSession = { ...newSession(forgeGame), tab: "workshop" };
  openKeptGame(session);
  return true;
}

offerScreens({ menuForge });
