// When the school is read, and what it has a say in while the player is elsewhere in the academy.

import { isOnTab } from "../../session/academy-screen.ts";
import type { AcademySession } from "../../session/academy-session.ts";
import { joinAcademy } from "../../session/tabs.ts";
import { isContributing } from "../contribution/contribution.ts";
import { academyRefreshSchool } from "../school-client.ts";
import { noRewards, schoolState } from "../school-state.ts";
import { dropReading } from "./operations.ts";
import { requestOwner } from "./school-access.ts";
import { academyPersonalSnapshot } from "./take-in.ts";

/** A thing of the player's is on its way to the others: the service compares his room with the one it was sent. */
const isHandingOver = (session: AcademySession): boolean => {
  const { isPreparing, pending } = schoolState(session);
  return isPreparing || (pending !== null && pending.family !== "guild");
};

joinAcademy({
  opened(session, { profile }) {
    schoolState(session).personal = academyPersonalSnapshot(profile.academyRewards) ?? noRewards();
    // Who has just come has no school yet.
    if (!profile.academyRoom || !requestOwner(session).accountToken) return;
    setTimeout(() => {
      if (!session.run && !schoolState(session).isLoaded) void academyRefreshSchool(session, true);
    });
  },
  passed(session) {
    const { school, application, directory } = schoolState(session);
    const isWatched = session.tab === "school" && isOnTab(session);
    if (isWatched && !directory.isBusy && (school || application)) void academyRefreshSchool(session, true);
  },
  // What nobody has confirmed is told by the next look at the school. The time played is saved with the room.
  closes(session) {
    Object.assign(schoolState(session), { pending: null, isPreparing: false });
  },
  isHandingOver,
  isAwaited(session) {
    const { isBusy, quietRead } = schoolState(session);
    return isHandingOver(session) || (isBusy && !quietRead);
  },
  givesWay: dropReading,
  isExercising: isContributing,
});
