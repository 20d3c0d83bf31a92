// Sends an operation that must count only once. Until the service confirms it, it is repeated unchanged, and the
// service recognises it by its id.

import { runtimeUi } from "../../../core/language/runtime-texts.ts";
import { loadData } from "../../../core/record/storage.ts";
import { ONLINE_SERVER_URL } from "../../../core/sharing/addresses.ts";
import { adopt, newReceipt, tell } from "../../../modes/session/kept-exercises/keeping.ts";
import type { AcademyPayload } from "../../../online/client/academy-operations.ts";
import type { RoomRequestError } from "../../../online/client/request-error.ts";
import { RoomClient } from "../../../online/client/room-client.ts";
import type { SchoolReply, SchoolView } from "../../../rules/academy/school/school-view.ts";
import type { AcademyActionName } from "../../../rules/replies/academy-replies.ts";
import { refreshAcademy } from "../../session/academy-screen.ts";
import { type AcademySession, academyRoom } from "../../session/academy-session.ts";
import { type Family, type PendingOperation, schoolState } from "../school-state.ts";
import {
  bringToAccount,
  isReady,
  isSameSession,
  mayAsk,
  reasonOf,
  requestOwner,
  withPatience,
} from "./school-access.ts";
import { academyApplySchoolResponse } from "./take-in.ts";

export interface OperationFamily {
  name: Family;
  actions: readonly AcademyActionName[];
  /** Whether school and player allow a new operation. A pending one is not checked again. */
  allows: (session: AcademySession, action: AcademyActionName) => boolean;
  /** Asks the player for confirmation. */
  agrees?: (session: AcademySession, action: AcademyActionName, payload: AcademyPayload) => Promise<boolean>;
  /** The action that sends the room along. `unsynced` and `seriesOpen` are the messages when this is not possible. */
  handsOver?: { action: AcademyActionName; unsynced: () => string; seriesOpen: () => string };
  /** Message when another operation is pending. */
  waiting: () => string;
  /** Message when the reply was lost, so that the result is unknown. */
  interrupted: () => string;
  settled: (session: AcademySession, operation: PendingOperation, reply: SchoolReply) => string;
}

/** Status codes of a final refusal: repeating the request would not change the result. */
const REFUSALS = [400, 403, 404, 409, 410];
export const isRefusal = ({ status = 0 }: RoomRequestError): boolean => REFUSALS.includes(status);

export async function runOperation(
  session: AcademySession,
  family: OperationFamily,
  action: AcademyActionName | null,
  payload: AcademyPayload = {},
): Promise<boolean> {
  const state = schoolState(session);
  // The school as the player sees it at the press of the button. The service compares its revision, so it must be taken
  // before any refresh or question.
  const { pending, directory, school } = state;
  if (!mayAsk(session) || directory.isBusy || session.run || (pending && pending.family !== family.name)) return false;
  // A background refresh does not block the player's action.
  if (state.isBusy && !state.quietRead) return false;
  if (!pending && !(action && family.actions.includes(action) && family.allows(session, action))) return false;
  if (!isReady(session)) return false;
  if (pending && action) return fail(session, family.waiting());
  if (!pending && family.agrees && !(await isAgreed(session, family.agrees(session, action!, payload)))) return false;
  dropReading(session);
  state.isBusy = true;
  try {
    const operation = pending ?? (await create(session, family, action!, payload, school));
    return operation !== null && (await send(session, family, operation));
  } finally {
    if (isSameSession(session)) Object.assign(state, { isPreparing: false, isBusy: false });
  }
}

export function dropReading(session: AcademySession): void {
  const state = schoolState(session);
  if (state.quietRead) Object.assign(state, { quietRead: null, isBusy: false });
}

function fail(session: AcademySession, message: string): false {
  tell(session, message, true);
  return false;
}

/** While the question was open, the player may have changed school. */
async function isAgreed(session: AcademySession, answer: Promise<boolean>): Promise<boolean> {
  const state = schoolState(session);
  const { school } = state;
  if (!(await answer) || !mayAsk(session) || (state.isBusy && !state.quietRead) || state.pending) return false;
  if (state.school?.id === school?.id) return true;
  return fail(session, runtimeUi("La guilde a changé. Actualisez-la avant de confirmer cette action."));
}

async function create(
  session: AcademySession,
  family: OperationFamily,
  action: AcademyActionName,
  payload: AcademyPayload,
  school: SchoolView | null,
): Promise<PendingOperation | null> {
  const state = schoolState(session);
  const handsOver = family.handsOver?.action === action;
  if (handsOver && !(await bringRoom(session, family.handsOver!))) return null;
  state.pending = {
    family: family.name,
    action,
    payload: {
      schoolId: school?.id ?? null,
      ...payload,
      schoolRevision: school?.revision ?? null,
      requestId: newReceipt(session),
      ...(action === "market-equip" && { expectedRevision: state.personal.revision }),
      ...(handsOver && { room: academyRoom() }),
    },
  };
  return state.pending;
}

/** First stores the room in the account. The room must not change afterwards, because the service compares both. */
async function bringRoom(
  session: AcademySession,
  { unsynced, seriesOpen }: NonNullable<OperationFamily["handsOver"]>,
): Promise<boolean> {
  schoolState(session).isPreparing = true;
  refreshAcademy(session);
  const isSynced = await bringToAccount();
  if (!mayAsk(session)) return false;
  if (!isSynced) return fail(session, unsynced());
  adopt(session, loadData());
  return session.run ? fail(session, seriesOpen()) : true;
}

async function send(session: AcademySession, family: OperationFamily, operation: PendingOperation): Promise<boolean> {
  refreshAcademy(session);
  const { action, payload } = operation;
  try {
    const asked = { ...payload, ...requestOwner(session) };
    const reply = await RoomClient.academyAction(ONLINE_SERVER_URL, action, asked, withPatience());
    if (!academyApplySchoolResponse(session, reply)) return false;
    schoolState(session).pending = null;
    tell(session, family.settled(session, operation, reply));
    return true;
  } catch (caught) {
    if (!isSameSession(session)) return false;
    const error = caught as RoomRequestError;
    if (isRefusal(error)) Object.assign(schoolState(session), { pending: null, isLoaded: false });
    return fail(session, reasonOf(error, family.interrupted()));
  }
}
