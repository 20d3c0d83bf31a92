// The choices for the next expedition, kept while the academy is open. The rules fix duration and reward at the
// departure.

import { runtimeUi } from "../../core/language/runtime-texts.ts";
import { tell } from "../../modes/session/kept-exercises/keeping.ts";
import { AcademyRules } from "../../rules/academy/room/academy-rules.ts";
import type { AcademyRoom } from "../../rules/academy/room/room-record.ts";
import type { AcademySession } from "../session/academy-session.ts";

export interface TripPlan {
  team: string[];
  routeId: string;
  /** The guardian selected on the map. */
  guardianId: string;
}

const LARGEST_TEAM = 3;
const plans = new WeakMap<AcademySession, TripPlan>();

const present = (room: AcademyRoom): string[] =>
  AcademyRules.APPRENTICES.slice(0, AcademyRules.stats(room).apprentices).map(({ id }) => id);

/** Initially the team has the first apprentice. Apprentices who are no longer in the room are removed from the team. */
export function tripPlan(session: AcademySession, room: AcademyRoom): TripPlan {
  const here = present(room);
  const plan = plans.get(session) ?? {
    team: here.slice(0, 1),
    routeId: AcademyRules.ROUTES[0]!.id,
    guardianId: AcademyRules.BOSSES[0]!.id,
  };
  plan.team = plan.team.filter((id) => here.includes(id));
  plans.set(session, plan);
  return plan;
}

export const chooseTraveller = (plan: TripPlan, id: string) => (session: AcademySession) => {
  tell(session);
  if (plan.team.includes(id)) plan.team = plan.team.filter((other) => other !== id);
  else if (plan.team.length < LARGEST_TEAM) plan.team = [...plan.team, id];
  else tell(session, runtimeUi("L’équipe peut compter au maximum trois apprentis."), true);
};

/** Such as "2 min 24 s". */
export function durationText(milliseconds: number): string {
  const seconds = Math.max(0, Math.ceil(milliseconds / 1000));
  return runtimeUi("{v0} min {v1} s", {
    v0: Math.floor(seconds / 60),
    v1: String(seconds % 60).padStart(2, "0"),
  });
}

export const arrivalText = ({ ready, remainingMs }: { ready: boolean; remainingMs: number }): string =>
  ready
    ? runtimeUi("Votre équipe est prête. Le gardien attend vos trois énigmes.")
    : runtimeUi("Arrivée dans {v0}.", { v0: durationText(remainingMs) });
