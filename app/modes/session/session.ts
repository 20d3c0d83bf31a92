// The record of every game that is not a classic one: whose it is, what was answered, how long it took, when it ends.
// Nothing may be written for a session without asking `specialModeSessionOwned` first.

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

/** Games add fields of their own. */
export interface SpecialModeSession extends ProgressionSession {
  /** Number of the question on screen, 0 before the first. */
  questionNum?: number;
  /** Questions answered, each counted once, and how many of them wrongly. */
  answeredCount?: number;
  errors?: number;
  /** When the game ends, on the monotonic clock. Without it there is no limit. */
  contreMontreFin?: number;

  /** The session has ended. Whatever still waits for it does nothing any more. */
  _finished?: boolean;
  /** Cleared at the end: a clock that repeats, and the one step that waits. */
  _timerId?: Timer | null;
  _nextTimeoutId?: Timer | null;

  _specialSessionId?: number;
  _specialOwnerId?: string;
  _specialOwnerToken?: string;
  _deadlineTimerId?: Timer | null;
  _lastAnsweredQuestion?: number;
  /** Start of the time that nobody has booked yet. Null while the page is hidden. */
  _parentStartTime?: number | null;
  _parentTimeRecorded?: boolean;
  /** Measured, but in no successful save yet: minutes by local day, and the time as a whole. */
  _pendingParentMinutes?: Record<string, number>;
  _pendingPlayedMs?: number;
}

let _specialSessionSerial = 0;

const now = () => performance.now();
export const segmentStart = () => (globalThis.document?.hidden ? null : now());

/** Marks a new session as this player's. A second call changes nothing. */
export function prepareSpecialModeSession(session: SpecialModeSession | null | undefined): void {
  if (!session || session._specialSessionId) return;
  session._specialSessionId = ++_specialSessionSerial;
  const data = viewData();
  // Its credentials would be made up: a session without an owner belongs to whoever plays.
  if (!isStandIn(data)) {
    const { playerId, accountToken } = currentOwner(data);
    Object.assign(session, { _specialOwnerId: playerId, _specialOwnerToken: accountToken });
  }
  session._parentStartTime = segmentStart();
  session.answeredCount = finiteOr0(session.answeredCount);
  session.errors = finiteOr0(session.errors);
}

const finiteOr0 = (value: unknown): number => (Number.isFinite(value) ? (value as number) : 0);

/** Whether the session is still this player's. Once it is not, it never becomes so again. */
export function specialModeSessionOwned(
  session: SpecialModeSession | null | undefined,
  data: Readonly<SavedData> = viewData(),
): boolean {
  if (!isStorageRecord(session)) return false;
  if (session._specialOwnerInvalidated) return false;
  // A record that could not be read says nothing about the player, and nothing can be saved meanwhile.
  if (!Object.hasOwn(session, "_specialOwnerId") || isStandIn(data)) return true;
  const { _specialOwnerId: playerId, _specialOwnerToken: accountToken } = session as SpecialModeSession;
  const owned = isCurrentOwner({ playerId: playerId ?? "", accountToken: accountToken ?? "" }, data);
  if (!owned) session._specialOwnerInvalidated = true;
  return owned;
}

/** Counts the first answer to the question on screen. False when it has been counted. */
export function recordSpecialModeAttempt(session: SpecialModeSession, correct: boolean): boolean {
  if (!specialModeSessionOwned(session) || session._lastAnsweredQuestion === session.questionNum) return false;
  session._lastAnsweredQuestion = session.questionNum!;
  session.answeredCount = finiteOr0(session.answeredCount) + 1;
  session.errors = finiteOr0(session.errors) + (correct ? 0 : 1);
  return true;
}

/** Ends the session: its clocks stop and its time is booked. */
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

/** Whether this player may still go on with what he has begun. Else it closes. */
export function mayGoOn(session: SpecialModeSession): boolean {
  if (session._finished) return false;
  const isOwn = specialModeSessionOwned(session);
  if (isOwn && verifierAccesJeuParental()) return true;
  stopActivity();
  // Somebody else's game has no place on the screen.
  if (!isOwn) menuChoixRole();
  return false;
}

// ------------------------------------------------------------------ what runs

interface SessionActivity {
  name: string;
  session: SpecialModeSession;
  /** Also called when the session ends because something else begins. */
  stopped?: () => void;
}

/** Makes a session the running activity: the shell asks before it is left, and whatever begins next ends it. */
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

/** The ways out of a game's screen ask first. */
export const asksFirst = (open: () => unknown) => async (): Promise<void> => {
  if (await leaveRunningActivity()) open();
  // The button that asked is no place to type an answer.
  else document.querySelector<HTMLElement>(".answer-input")?.focus({ preventScroll: true });
};
export const leaveForMenu = asksFirst(() => menuPrincipal());
export const leaveForHome = asksFirst(menuChoixRole);

offer({ specialModeSessionOwned });
