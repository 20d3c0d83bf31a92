// The one way from the academy to its service, and the one place where an answer is taken in.

import type { AcademyActionName, AcademyPayload } from "../../online/client/academy-operations.ts";
import type { SchoolReply } from "../../rules/academy/school/school-view.ts";
import type { AcademySession } from "../session/academy-session.ts";
import type { DirectoryKind } from "./school-state.ts";

/** Whether this player may go online; `ignoreOffline`: whether he might, if he switched the offline mode off. */
export function academyOnlineAllowed(_ignoreOffline?: boolean): boolean {
  return true;
}

/** A plain action, such as "create". Null when it was refused; the reason has been said. */
export async function academyPost(
  _session: AcademySession,
  _action: AcademyActionName,
  _payload?: AcademyPayload,
  _syncRoom?: boolean,
): Promise<SchoolReply | null> {
  return null;
}

export async function academyRefreshSchool(_session: AcademySession, _quiet?: boolean): Promise<boolean> {
  return false;
}
export async function academyEnableOnline(_session: AcademySession): Promise<void> {}

/** These run one operation that must count once. Null sends the pending one again. True when the service has done it. */
export async function academyMarketAction(
  _session: AcademySession,
  _action: AcademyActionName | null,
  _payload?: AcademyPayload,
): Promise<boolean> {
  return false;
}
export async function academyGuildAction(
  _session: AcademySession,
  _action: AcademyActionName | null,
  _payload?: AcademyPayload,
): Promise<boolean> {
  return false;
}
export async function academyGrandQuestAction(
  _session: AcademySession,
  _action: AcademyActionName | null,
  _payload?: AcademyPayload,
): Promise<boolean> {
  return false;
}

export async function academyLoadGuildDirectory(
  _session: AcademySession,
  _kind?: DirectoryKind,
  _query?: string,
  _page?: number,
): Promise<boolean> {
  return false;
}

/** A master leaves only when nobody remains. */
export function academyGuildCanLeave(_session: AcademySession): boolean {
  return true;
}
export function academyGuildCanSpend(_session: AcademySession): boolean {
  return true;
}
