// The guide to the school's economy in the open academy.

import { runtimeUi } from "../../../core/language/runtime-texts.ts";
import { sectionOf } from "../../../core/record/record-shapes.ts";
import { checkpoint, tell } from "../../../modes/session/kept-exercises/keeping.ts";
import { resume } from "../../../modes/session/kept-exercises/solving.ts";
import { mayGoOn } from "../../../modes/session/session.ts";
import { COMMERCE_SKIPPED, type CommerceStepId } from "../../../rules/academy/commerce-record.ts";
import type { AcademySession, TabId } from "../../session/academy-session.ts";
import { type AcademyView, watchActions } from "../../session/tabs.ts";
import { leadTo } from "../../workshop/tab-parts.ts";
import { academyPersonalSnapshot } from "../client/take-in.ts";
import { schoolState } from "../school-state.ts";
import { academyCommerceTutorialStatus, academyRememberCommerce, type CommerceStatus } from "./commerce-progress.ts";

// Adds new steps to the data about to be saved, so they need no save of their own. No school is
// passed, so the school and sale steps cannot be discovered here. Those already remembered are
// kept.
watchActions({
  beforeSave: (data, room) =>
    void academyRememberCommerce(data, room, null, academyPersonalSnapshot(data.profile.academyRewards)),
});

/** Stored with the open panels of the session: a player who has hidden the guide can open it again. */
const REOPENED = "commerceGuide";

/**
 * Reopening does not erase the stored skip mark. The session's panel flag only outweighs it, so a
 * skipped guide shows again while that flag is true.
 */
export function commerceGuide({ session, room }: AcademyView): CommerceStatus {
  const { school, personal } = schoolState(session);
  const status = academyCommerceTutorialStatus(room, school, personal);
  return { ...status, skipped: status.skipped && !session.panels[REOPENED] };
}

/** The tab and the selector for each step. */
const PLACES: Readonly<Record<CommerceStepId, readonly [tab: TabId, target: string]>> = {
  craft: ["workshop", "[data-academy-theory-recipe=compass]"],
  school: ["school", "[data-academy-panel=guildDiscovery]"],
  deposit: ["school", "[data-academy-market-reserve]"],
  sale: ["school", "[data-academy-market-sell]"],
  reward: ["room", "[data-academy-rewards]"],
};

/** Returns whether the action was possible. */
export function academyCommerceTutorialAction(
  session: AcademySession,
  kind: CommerceStepId | "skip" | "reopen",
): boolean {
  const { isBusy, pending } = schoolState(session);
  // A running request or an unconfirmed operation blocks all the kinds, including skip and reopen.
  if (!mayGoOn(session) || isBusy || pending) return false;
  if (kind === "skip") return skip(session);
  // Reopening changes no tab. For a step, a series in progress comes first: the player is taken
  // back to it and not to the step's place.
  if (kind === "reopen") session.panels[REOPENED] = true;
  else if (session.run) resume(session);
  else leadTo(session, ...PLACES[kind])();
  return true;
}

/**
 * Returns true only when the skip mark was saved. A refused save shows a message, and any other
 * result returns false silently.
 */
function skip(session: AcademySession): boolean {
  const kept = checkpoint(session, {
    also({ profile }) {
      sectionOf(profile, "activityTutorials")[COMMERCE_SKIPPED] = 1;
    },
  });
  // The flag must be lowered here. After a reopening it is still true, and commerceGuide would go
  // on showing the guide despite the new mark.
  if (kept === "saved") session.panels[REOPENED] = false;
  else if (kept === "refused")
    tell(session, runtimeUi("Le tutoriel n’a pas pu être masqué. Réessayez après avoir libéré de l’espace."), true);
  return kept === "saved";
}
