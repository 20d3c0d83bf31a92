// Connects the school to the academy: when the school is loaded, and when the room may not change.

import { isOnTab } from "../../session/academy-screen.ts";
import type { AcademySession } from "../../session/academy-session.ts";
import { joinAcademy } from "../../session/tabs.ts";
import { isContributing } from "../contribution/contribution.ts";
import { academyRefreshSchool } from "../school-client.ts";
import { noRewards, schoolState } from "../school-state.ts";
import { dropReading } from "./operations.ts";
import { requestOwner } from "./school-access.ts";
import { academyPersonalSnapshot } from "./take-in.ts";

/**
 * The room was sent to the service together with an operation. It must not change until the reply, because the service
 * compares both.
 */
const isHandingOver = (session: AcademySession): boolean => {
  const { isPreparing, pending } = schoolState(session);
  return isPreparing || (pending !== null && pending.family !== "guild");
};

joinAcademy({
  opened(session, { profile }) {
    schoolState(session).personal = academyPersonalSnapshot(profile.academyRewards) ?? noRewards();
    // A player who opens the academy for the first time has no school.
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
  // Without a pending operation the last save can write the room and the time played. Whether the operation has counted is
  // seen when the school is read next.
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
