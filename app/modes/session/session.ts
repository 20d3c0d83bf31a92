// The session of every special game: its player, its answers, its play time and its end. Before anything is saved for a
// session, `specialModeSessionOwned` must be checked.

import { startActivity, stopActivity } from "../../core/activity.ts";
import { offer, page } from "../../core/page.ts";
import { currentOwner, isCurrentOwner } from "../../core/record/owner.ts";
import { isStorageRecord } from "../../core/record/record-shapes.ts";
import type { SavedData } from "../../core/record/saved-data-types.ts";
import { isStandIn, viewData } from "../../core/record/storage.ts";
import { leaveRunningActivity } from "../../core/screen/activity-exit.ts";
import type { ProgressionSession } from "../../game/progress/learning-results.ts";
import { verifierAccesJeuParental } from "../../game/stand-ins.ts";
import { menuChoixRole } from "../../home/pages/homes.ts";
import { menuPrincipal } from "../../home/pages/main-menu.ts";
import "../neighbours.ts";

type Timer = ReturnType<typeof setTimeout>;

/** Games add their own fields. */
export interface SpecialModeSession extends ProgressionSession {
  /** Number of the question on screen, 0 before the first. */
  questionNum?: number;
  /** The number of answered questions, each counted once, and how many of them were wrong. */
  answeredCount?: number;
  errors?: number;
  /** The end of the game on the monotonic clock. Without it there is no time limit. */
  contreMontreFin?: number;

  /** The session has ended, and its remaining timers have no effect. */
  _finished?: boolean;
  /** Cleared at the end: a repeating timer, and the timer of the next step. */
  _timerId?: Timer | null;
  _nextTimeoutId?: Timer | null;

  _specialSessionId?: number;
  _specialOwnerId?: string;
  _specialOwnerToken?: string;
  _deadlineTimerId?: Timer | null;
  _lastAnsweredQuestion?: number;
  /** The start of the time that is not booked yet, or null while the page is hidden. */
  _parentStartTime?: number | null;
  _parentTimeRecorded?: boolean;
  /** Time that is in no successful save yet: the minutes of each local day, and the total. */
  _pendingParentMinutes?: Record<string, number>;
  _pendingPlayedMs?: number;
}

let _specialSessionSerial = 0;

const now = () => performance.now();
export const segmentStart = () => (globalThis.document?.hidden ? null : now());

/** Assigns a new session to the current player. A second call has no effect. */
export function prepareSpecialModeSession(session: SpecialModeSession | null | undefined): void {
  if (!session || session._specialSessionId) return;
  session._specialSessionId = ++_specialSessionSerial;
  const data = viewData();
  // A stand-in record has invented credentials. A session without an owner belongs to any player.
  if (!isStandIn(data)) {
    const { playerId, accountToken } = currentOwner(data);
    Object.assign(session, { _specialOwnerId: playerId, _specialOwnerToken: accountToken });
  }
  session._parentStartTime = segmentStart();
  session.answeredCount = finiteOr0(session.answeredCount);
  session.errors = finiteOr0(session.errors);
}

const finiteOr0 = (value: unknown): number => (Number.isFinite(value) ? (value as number) : 0);

/** Whether the session still belongs to the current player. After one negative answer it never does again. */
export function specialModeSessionOwned(
  session: SpecialModeSession | null | undefined,
  data: Readonly<SavedData> = viewData(),
): boolean {
  if (!isStorageRecord(session)) return false;
  if (session._specialOwnerInvalidated) return false;
  // A record that could not be read does not identify the player, and nothing can be saved in the meantime.
  if (!Object.hasOwn(session, "_specialOwnerId") || isStandIn(data)) return true;
  const { _specialOwnerId: playerId, _specialOwnerToken: accountToken } = session as SpecialModeSession;
  const owned = isCurrentOwner({ playerId: playerId ?? "", accountToken: accountToken ?? "" }, data);
  if (!owned) session._specialOwnerInvalidated = true;
  return owned;
}

/** Counts the first answer to the current question. Returns false when it was already counted. */
export function recordSpecialModeAttempt(session: SpecialModeSession, correct: boolean): boolean {
  if (!specialModeSessionOwned(session) || session._lastAnsweredQuestion === session.questionNum) return false;
  session._lastAnsweredQuestion = session.questionNum!;
  session.answeredCount = finiteOr0(session.answeredCount) + 1;
  session.errors = finiteOr0(session.errors) + (correct ? 0 : 1);
  return true;
}

/** Ends the session, stops its timers and books its play time. */
export function finishSpecialModeSession(session: SpecialModeSession | null | undefined): void {
  if (!session) return;
  session._finished = true;
  clearInterval(session._deadlineTimerId ?? undefined);
  clearInterval(session._timerId ?? undefined);
  clearTimeout(session._nextTimeoutId ?? undefined);
  session._deadlineTimerId = session._timerId = session._nextTimeoutId = null;
  if (!specialModeSessionOwned(session)) {
    session._parentTimeRecorded = true;
    session._parentStartTime = null;
  } else if (!session._parentTimeRecorded && typeof session._parentStartTime === "number") {
    session._parentTimeRecorded = true;
    page.enregistrerTempsJeuParental?.(session._parentStartTime);
  }
}

/** Whether the player may continue. If not, the game closes. */
export function mayGoOn(session: SpecialModeSession): boolean {
  if (session._finished) return false;
  const isOwn = specialModeSessionOwned(session);
  if (isOwn && verifierAccesJeuParental()) return true;
  stopActivity();
  // Another player's game must not stay on the screen.
  if (!isOwn) menuChoixRole();
  return false;
}

// ---- running session

interface SessionActivity {
  name: string;
  session: SpecialModeSession;
  /** Also called when another activity ends the session. */
  stopped?: () => void;
}

/** Makes the session the running activity: the shell asks before it is left, and the next activity ends it. */
export function startSession({ name, session, stopped }: SessionActivity): void {
  prepareSpecialModeSession(session);
  startActivity({
    name,
    quitQuestion: () => (session.contreMontreFin || session._timerId ? {} : { warning: "" }),
    leave() {
      stopActivity();
      return true;
    },
    stop() {
      finishSpecialModeSession(session);
      stopped?.();
    },
  });
}

/** For buttons that leave a game: the player is asked first. */
export const asksFirst = (open: () => unknown) => async (): Promise<void> => {
  if (await leaveRunningActivity()) open();
  // If the player stays, the focus returns from the button to the answer field.
  else document.querySelector<HTMLElement>(".answer-input")?.focus({ preventScroll: true });
};
export const leaveForMenu = asksFirst(() => menuPrincipal());
export const leaveForHome = asksFirst(menuChoixRole);

offer({ specialModeSessionOwned });
