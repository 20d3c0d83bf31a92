// Destinations of the buildings in the courtyard. A building whose destination is not available is disabled.

import { tell } from "../../../modes/session/kept-exercises/keeping.ts";
import { refreshAcademy } from "../../session/academy-screen.ts";
import { type AcademySession, academyRoom } from "../../session/academy-session.ts";
import { openAcademyTab } from "../../session/main-screen.ts";
import { mayAsk } from "../client/school-access.ts";
import { isSchoolBusy, type SchoolState, schoolState } from "../school-state.ts";

/** Another version of the service may have no counter. */
export const isCounterOpen = ({ features, school }: SchoolState): boolean =>
  features.marketBeta === true && Boolean(school?.market);

/** `destination`: "room", "apprentices", "counter" or the id of a member to visit. Returns whether it was opened. */
export function academyLivingMapOpen(session: AcademySession, destination: string): boolean {
  const state = schoolState(session);
  if (!mayAsk(session) || isSchoolBusy(session) || !state.school) return false;
  if (destination === "counter") {
    if (!isCounterOpen(state)) return false;
    tell(session);
    refreshAcademy(session);
    return showCounter();
  }
  if (destination === "room" || destination === "apprentices") {
    openAcademyTab(session, destination);
    return true;
  }
  const member = state.school.members.find(({ playerId }) => playerId === destination);
  if (!member?.room) return false;
  if (destination === academyRoom().ownerId) openAcademyTab(session, "room");
  else {
    state.memberView = destination;
    tell(session);
  }
  return true;
}

function showCounter(): boolean {
  const counter = document.querySelector("#app [data-academy-market]");
  if (!counter) return false;
  counter.scrollIntoView({ block: "start", behavior: "instant" });
  const heading = counter.querySelector<HTMLElement>("h2, h3");
  heading?.setAttribute("tabindex", "-1");
  heading?.focus({ preventScroll: true });
  return true;
}
