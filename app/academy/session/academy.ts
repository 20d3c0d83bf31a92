// Opens the academy: the player's own room, which grows with every solved series, without a time limit.

import { addUiRows } from "../../core/language/runtime-texts.ts";
import { offer, offerScreens } from "../../core/page.ts";
import { makeWay } from "../../modes/puzzles/make-way.ts";
import { newSession, openKeptGame } from "../../modes/session/kept-exercises/opening.ts";
import { AcademyRules } from "../../rules/academy/room/academy-rules.ts";
import { academyGame } from "./academy-game.ts";
import { academyRulesRows } from "./academy-rules-ui-rows.ts";
import type { AcademySession, TabId } from "./academy-session.ts";
import { academyRows } from "./academy-ui-rows.ts";
import { apprenticeRows } from "./apprentice-ui-rows.ts";
import { academyCatalogueRows } from "./catalogue-ui-rows.ts";

addUiRows("academy", academyRows);
addUiRows("academyRules", academyRulesRows);
addUiRows("academyCatalogue", academyCatalogueRows);
addUiRows("academyApprentices", apprenticeRows);

/** Returns false when the parents' time limit is reached. */
export function menuAcademieSavoirs(tab: TabId = "room"): boolean {
  if (!makeWay()) return false;
  const session: AcademySession = { ...newSession(academyGame), tab, lastChange: null, panels: {} };
  openKeptGame(session);
  return true;
}

offer({ AcademyRules });
offerScreens({ menuAcademieSavoirs: () => menuAcademieSavoirs() });
