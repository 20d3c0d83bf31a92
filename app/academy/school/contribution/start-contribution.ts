// Starts or resumes a contribution of five exercises.

import { tell } from "../../../modes/session/kept-exercises/keeping.ts";
import type { AcademyPayload } from "../../../online/client/academy-operations.ts";
import type { ProjectId, RaidId } from "../../../rules/academy/school/school-view.ts";
import type { AcademyActionName } from "../../../rules/replies/academy-replies.ts";
import type { AcademySession } from "../../session/academy-session.ts";
import { academyPost, academyRefreshSchool } from "../school-client.ts";
import { schoolState } from "../school-state.ts";

/** The unfinished contribution, or null. A player has at most one. */
export function openContribution(session: AcademySession) {
  const { challenge } = schoolState(session);
  return challenge && !challenge.completed ? challenge : null;
}

/** No contribution can start during a series, a request or another contribution. */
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
  // When only the reply was lost, the refresh finds the started exercises.
  if (!isBegun && !(await academyRefreshSchool(session, true))) return;
  const begun = openContribution(session);
  if (!begun || begun.projectId !== target["projectId"] || begun.raidId !== target["raidId"]) return;
  schoolState(session).pendingAnswer = null;
  academyResumeOnline(session);
}

/** Keeps an unconfirmed answer, so that it can be repeated. */
export function academyResumeOnline(session: AcademySession): void {
  if (session.run || !openContribution(session)) return;
  Object.assign(schoolState(session), { challengeOpen: true, feedback: null });
  tell(session);
}
