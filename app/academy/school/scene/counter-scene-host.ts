// Keeps the 3D view of the counter on the school's tab, and plays its celebrations.

import { identity } from "../../../rules/academy/school/guild-identity.ts";
import type { SchoolView } from "../../../rules/academy/school/school-view.ts";
import { roomState } from "../../room/room-state.ts";
import type { AcademySession } from "../../session/academy-session.ts";
import type { AcademyView } from "../../session/tabs.ts";
import type { SchoolEvent } from "../school-state.ts";
import { celebrateInPicture } from "./picture-celebration.ts";
import { closeScene, keepScene } from "./scene-host.ts";

/** The parts of a school that the counter shows. */
export type CounterSchool = Pick<SchoolView, "id" | "name" | "management" | "market" | "grandQuests">;

/** Celebrated events, and the monuments at the last check. */
const seen = new WeakMap<AcademySession, { events: Set<string>; monuments: readonly string[] }>();

/** Call after each drawing of the tab. `element` contains the `counterScene`. */
export function keepCounterView(
  element: HTMLElement,
  { session }: AcademyView,
  school: CounterSchool,
  event: SchoolEvent | null,
): void {
  const host = element.querySelector<HTMLElement>("[data-academy-counter-3d]");
  if (!host) {
    closeScene(session);
    return;
  }
  const { market, grandQuests } = school;
  const options = { market, grandQuests, guildIdentity: identity(school) };
  const view = keepScene(host, session, {
    options,
    update(view) {
      view.updateMarket(market);
      view.updateGrandQuests(grandQuests);
      view.updateGuildIdentity(options.guildIdentity);
    },
  });

  const monuments = grandQuests.monuments.map(({ questId }) => questId);
  const known = seen.get(session) ?? { events: new Set(), monuments };
  seen.set(session, known);
  const picture = element.querySelector<HTMLElement>(".counter-picture");
  // The event stays uncelebrated until the view or the picture is ready.
  if (!view && !(picture && roomState(session).look === "fallback")) return;
  if (event && !known.events.has(event.id)) {
    known.events.add(event.id);
    const { id, kind } = event;
    const questId = monuments.find((monument) => !known.monuments.includes(monument));
    if (kind === "quest" && !questId) return;
    if (!view) celebrateInPicture(picture!);
    else if (kind === "quest") view.playGrandQuestEvent({ id, questId: questId! });
    else view.playMarketEvent({ id, kind });
  }
  known.monuments = monuments;
}
