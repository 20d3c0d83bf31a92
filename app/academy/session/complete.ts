// The last exercise is solved: what the action costs and brings is written in the same save as the result, all of it or
// nothing.

import { runtimeUi } from "../../core/language/runtime-texts.ts";
import { type ProgressionResult, recordSpecialGameResult } from "../../game/progress/learning-results.ts";
import type { ApplyResult } from "../../rules/academy/action.ts";
import { AcademyRules } from "../../rules/academy/room/academy-rules.ts";
import type { AcademyRun } from "../../rules/academy/room/exercise-run.ts";
import type { AcademyRoom } from "../../rules/academy/room/room-record.ts";
import { isFinished } from "../../rules/exercise-steps.ts";
import {
  type AcademySession,
  academyCheckpoint,
  academyMessage,
  academyRoom,
  academyStamp,
} from "./academy-session.ts";
import { academyGuard, isKept, noteAction, sayRefusal } from "./actions.ts";
import { actionWitnesses } from "./tabs.ts";

/** Thrown through the save to end it; never seen outside. */
const CHANGED_MEANWHILE = new Error("Votre salle a changé.");

/**
 * Looks for foreign changes twice: the checkpoint comes first, and `record` compares the stamp
 * again inside the save. The rules work out the new room in between, but nothing of it is stored
 * until `record` succeeds. The session is updated last, so a failed save leaves the series open
 * for another press.
 */
export function academyComplete(session: AcademySession): void {
  const failure = runtimeUi(
    "L’enregistrement a échoué. Libérez de l’espace puis réessayez : vos ressources et vos XP sont conservés.",
  );
  // Books the time, and finds out what others changed.
  if (!academyGuard(session) || !session.run || !isFinished(session.run)) return;
  if (!isKept(session, academyCheckpoint(session), failure)) return;
  // Taken after the checkpoint, so that `elapsedMs` includes the time just booked.
  const { run } = session;
  const { id, baseRevision, action } = run;
  const before = academyRoom();
  // Counts the exercises solved at the first try: [false, true, true] gives 2.
  const quality = run.firstTry.filter(Boolean).length;
  // The run's id serves as receipt here and as `resultId` in `record`, so a repeated attempt
  // carries the same identity. `baseRevision` is the room's revision from when the series began.
  const earned = AcademyRules.apply(before, action, { receiptId: id, baseRevision, quality });
  if (!earned.ok) return void sayRefusal(session, earned.error);
  try {
    const progression = record(session, run, quality, earned);
    if (!progression?.persisted || progression.alreadyRecorded) return void academyMessage(session, failure, true);
    // `seen` takes the stamp of the data just written. With the old stamp, this very save would
    // look like a change from another window.
    Object.assign(session, { run: null, seriesOpen: false, seen: academyStamp(progression.savedData) });
    // Must follow the save, because it reads the stored room again, and must precede the result,
    // which uses the `lastChange` it sets.
    noteAction(session, before, action, id);
    const { reward } = earned;
    session.result = { action, reward, change: session.lastChange, correct: quality, progression };
    academyMessage(session);
  } catch (error) {
    // Compared by identity, so any other error passes through. The checkpoint then deals with the
    // foreign change and tells the player.
    if (error !== CHANGED_MEANWHILE) throw error;
    academyCheckpoint(session);
  }
}

function record(
  { seen }: AcademySession,
  { id, action, level, questions, errors, helpUsed, elapsedMs }: AcademyRun,
  quality: number,
  { state }: ApplyResult<AcademyRoom>,
): ProgressionResult | null {
  // These figures describe the room after the action, not before it.
  const { upgradeCount: upgrades, apprentices, roomLevel, missions } = AcademyRules.stats(state);
  // The start is counted back from now by the time spent on the exercises, so 90,000 ms of work
  // gives a start 90 seconds ago even if the series was begun days earlier. The score for three
  // exercises runs from 30 to 45.
  return recordSpecialGameResult(
    { startTime: Date.now() - elapsedMs },
    {
      operation: "academie_savoirs",
      resultId: id,
      niveau: level,
      style: "calme",
      completed: true,
      total: questions.length,
      correctes: quality,
      score: 30 + 5 * quality,
      metadata: {
        actionType: action.type,
        targetId: action.target,
        upgrades,
        apprentices,
        roomLevel,
        missions,
        assisted: helpUsed || errors > 0,
      },
    },
    {
      beforeSave(data) {
        // Tested on the very data about to be written, and before the first assignment, so
        // throwing here leaves the other window's room in place.
        if (academyStamp(data) !== seen) throw CHANGED_MEANWHILE;
        data.profile["academyRoom"] = state;
        // Cleared together with the new room: a paid series cannot remain open in storage.
        data.profile["academyRun"] = null;
        for (const { beforeSave } of actionWitnesses()) beforeSave?.(data, state, action);
      },
    },
  );
}
