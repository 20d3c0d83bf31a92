// The apprentices in the 3D view react to the invention that was just made or delivered.

import { AcademyRules } from "../../rules/academy/room/academy-rules.ts";
import type { LivingEvent } from "../scene/celebrate.ts";
import type { Room3DController } from "../scene/room-view.ts";
import type { AcademySession } from "../session/academy-session.ts";
import { watchActions } from "../session/tabs.ts";

const latest = new WeakMap<AcademySession, LivingEvent>();

watchActions({
  saved(session, { revision }, { type, target }, id) {
    if (type === "deliverCommission") latest.set(session, { id, revision, target, kind: "commission" });
    if (type !== "craft") return;
    latest.set(session, { id, revision, target, kind: AcademyRules.WORKSHOP.assembly(target) ? "assemble" : "craft" });
  },
});

/** Returns false when there is no such event, or when the room has changed since. */
export function playLivingReaction(session: AcademySession, view: Room3DController): boolean {
  const event = latest.get(session);
  return event !== undefined && view.playLivingEvent(event);
}
