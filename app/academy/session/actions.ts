// Every change of the room starts here. What is free happens at once; what is earned opens a series of three exercises, and
// nothing is paid before its end.

import { runtimeUi } from "../../core/language/runtime-texts.ts";
import { mayGoOn } from "../../modes/session/session.ts";
import { syncAccountInBackground } from "../../online/sync/background-sync.ts";
import type { AcademyAction, ApplyResult, ExerciseActionType } from "../../rules/academy/action.ts";
import { AcademyQuestions } from "../../rules/academy/exercises/academy-questions.ts";
import { AcademyRules } from "../../rules/academy/room/academy-rules.ts";
import type { AcademyRun } from "../../rules/academy/room/exercise-run.ts";
import type { AcademyRoom } from "../../rules/academy/room/room-record.ts";
import { newSteps } from "../../rules/exercise-steps.ts";
import {
  type AcademySession,
  academyCheckpoint,
  academyMessage,
  academyReceipt,
  academyRoom,
  type Kept,
} from "./academy-session.ts";
import { academyError, rewardSummary } from "./academy-text.ts";
import { academyRoomChange } from "./room-change.ts";
import { actionWitnesses, sharedSchool } from "./tabs.ts";

export const academyGuard = (session: AcademySession): boolean => mayGoOn(session);

/** Says why a save was refused. What others changed has been told already. */
export function isKept(session: AcademySession, kept: Kept, failure: string): boolean {
  if (kept === "refused") academyMessage(session, failure, true);
  return kept === "saved";
}

/** The rules refuse. They may do so because another window has acted meanwhile, which is then what is said. */
export function sayRefusal(session: AcademySession, error: string): void {
  if (academyCheckpoint(session) !== "changed") academyMessage(session, academyError(error), true);
}

/** Nothing changes in the room before the service has answered to what left it. The player is led to where he can ask. */
function isHeldBack(session: AcademySession): boolean {
  if (!sharedSchool.isAwaited?.(session)) return false;
  Object.assign(session, { tab: "school", result: null });
  academyMessage(session, runtimeUi("Confirmez l’opération du comptoir avant de modifier votre salle."), true);
  return true;
}

/** True when the action is done, or its series begun. */
export function academyStartAction(session: AcademySession, action: AcademyAction): boolean {
  if (!academyGuard(session) || isHeldBack(session) || session.run) return false;
  const room = academyRoom();
  const { ok, error, questions } = AcademyRules.canAction(room, action);
  if (!ok) {
    sayRefusal(session, error);
    return false;
  }
  return questions ? begin(session, action, room) : actAtOnce(session, action);
}

/** These end in a result of their own, like a series. */
const CELEBRATED: readonly AcademyAction["type"][] = ["chapter", "deliverTheory", "deliverCommission"];

function actAtOnce(session: AcademySession, action: AcademyAction): boolean {
  const failure = runtimeUi("Ce choix n’a pas pu être enregistré. Réessayez après avoir libéré de l’espace.");
  const done = academyAct(session, action, failure);
  if (!done) return false;
  const { reward, state } = done;
  if (CELEBRATED.includes(action.type)) session.result = { action, reward, change: session.lastChange };
  else academyMessage(session, rewardSummary(reward, action, state));
  return true;
}

/** Does a free action and stores it. Null, with the reason in the message, when it was refused. */
export function academyAct(
  session: AcademySession,
  action: AcademyAction,
  failure: string,
): ApplyResult<AcademyRoom> | null {
  if (isHeldBack(session)) return null;
  sharedSchool.givesWay?.(session);
  const receiptId = academyReceipt();
  const before = academyRoom();
  let done: ApplyResult<AcademyRoom> | undefined;
  const kept = academyCheckpoint(session, {
    run: null,
    act(room) {
      done = AcademyRules.apply(room, action, { receiptId, baseRevision: room.revision });
      return done.ok ? done.state : undefined;
    },
    also: (data, room) => {
      for (const { beforeSave } of actionWitnesses()) beforeSave?.(data, room, action);
    },
  });
  if (!isKept(session, kept, done?.error ? academyError(done.error) : failure)) return null;
  noteAction(session, before, action, receiptId);
  void syncAccountInBackground();
  return done!;
}

/** The room is stored as the action left it. */
export function noteAction(session: AcademySession, before: AcademyRoom, action: AcademyAction, receipt: string): void {
  const room = academyRoom();
  session.lastChange = academyRoomChange(before, room, action);
  for (const { saved } of actionWitnesses()) saved?.(session, room, action, receipt);
}

function begin(session: AcademySession, { type, target }: AcademyAction, room: AcademyRoom): boolean {
  sharedSchool.givesWay?.(session);
  const { niveau: level } = session;
  const run: AcademyRun = {
    schema: 1,
    id: academyReceipt(),
    ownerId: room.ownerId,
    baseRevision: room.revision,
    action: { type: type as ExerciseActionType, target },
    level,
    ...newSteps(AcademyQuestions.series(level, type, target), Date.now()),
  };
  const failure = runtimeUi("Impossible d’enregistrer la série. Vos ressources sont conservées.");
  if (!isKept(session, academyCheckpoint(session, { run }), failure)) return false;
  Object.assign(session, { seriesOpen: true, typed: "", result: null });
  academyMessage(session);
  return true;
}
