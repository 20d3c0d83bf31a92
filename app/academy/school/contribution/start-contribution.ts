// Five exercises for a work of the whole school.

import { tell } from "../../../modes/session/kept-exercises/keeping.ts";
import type { AcademyPayload } from "../../../online/client/academy-operations.ts";
import type { ProjectId, RaidId } from "../../../rules/academy/school/school-view.ts";
import type { AcademyActionName } from "../../../rules/replies/academy-replies.ts";
import type { AcademySession } from "../../session/academy-session.ts";
import { academyPost, academyRefreshSchool } from "../school-client.ts";
import { schoolState } from "../school-state.ts";

/** The player's own share that is begun and not done. There is one at a time. */
export function openContribution(session: AcademySession) {
  const { challenge } = schoolState(session);
  return challenge && !challenge.completed ? challenge : null;
}

/** Nothing new can be begun: a series, a request or a share is under way. */
export const cannotContribute = (session: AcademySession): boolean =>
  session.run !== null || schoolState(session).isBusy || openContribution(session) !== null;

export const academyStartProject = (session: AcademySession, projectId: ProjectId): Promise<void> =>
  start(session, "challenge", { projectId });

export async function academyStartRaid(session: AcademySession, raidId: RaidId): Promise<void> {
  if (schoolState(session).features.raidsBeta === true) await start(session, "raid-challenge", { raidId });
}

async function start(session: AcademySession, action: AcademyActionName, target: AcademyPayload): Promise<void> {
  if (!schoolState(session).school || cannotContribute(session)) return;
  const isBegun = await academyPost(session, action, { ...target, level: session.niveau }, true);
  // When only the answer got lost, the exercises wait for him.
  if (!isBegun && !(await academyRefreshSchool(session, true))) return;
  const begun = openContribution(session);
  if (!begun || begun.projectId !== target["projectId"] || begun.raidId !== target["raidId"]) return;
  schoolState(session).pendingAnswer = null;
  academyResumeOnline(session);
}

/** An answer that nobody has confirmed is still there, to be sent again. */
export function academyResumeOnline(session: AcademySession): void {
  if (session.run || !openContribution(session)) return;
  Object.assign(schoolState(session), { challengeOpen: true, feedback: null });
  tell(session);
}
