// The last exercise is solved: price and reward are written in the same save as the result, all of it or nothing.

import { runtimeUi } from "../../core/language/runtime-texts.ts";
import { type ProgressionResult, recordSpecialGameResult } from "../../game/progress/learning-results.ts";
import { isFinished } from "../../rules/exercise-steps.ts";
import { apply, type ForgeApplyResult } from "../../rules/forge/actions.ts";
import type { ForgeRun } from "../../rules/forge/run.ts";
import { step } from "./challenge.ts";
import {
  type ForgeSession,
  forgeCheckpoint,
  forgeEconomy,
  forgeMessage,
  forgeStamp,
  forgeStats,
  forgeText,
} from "./forge-session.ts";

/** Thrown through the save to end it; never seen outside. */
const CHANGED_MEANWHILE = new Error("L’atelier a changé.");

/**
 * Works in three stages: `step` must accept the finished run, `apply` calculates price and reward,
 * and `record` writes them. The session changes only after the save has succeeded, so each early
 * return leaves the run in place and the order can be finished later.
 */
export function forgeComplete(session: ForgeSession): void {
  const failure = runtimeUi(
    "L’enregistrement de la commande a échoué. Libérez de l’espace puis réessayez : ni matériaux, ni XP n’ont été modifiés.",
  );
  // Books the time, and finds out what others changed.
  if (!step(session, failure, (run) => (isFinished(run) ? run : undefined))) return;
  const run = session.run!;
  const correct = run.firstTry.filter(Boolean).length;
  // A whole number from 0 to 3, rounded down: 2 of 3 right at the first try give 2, 4 of 5 give
  // floor(12 / 5) = 2. Only a series without a mistake reaches 3.
  const quality = Math.floor((3 * correct) / run.questions.length);
  // Nothing is stored yet. The new state in `earned` gets into the record only through
  // `beforeSave` below.
  const earned = apply(forgeEconomy(), run.action, { receiptId: run.id, baseRevision: run.baseRevision, quality });
  if (!earned.ok) {
    const error = forgeText(earned.error);
    return void forgeMessage(session, runtimeUi("{error} Votre défi reste enregistré.", { error }), true);
  }
  try {
    const progression = record(session, run, correct, earned);
    // Without a stored, new result the run stays in the session, so that the player can try again.
    if (!progression?.persisted || progression.alreadyRecorded) return void forgeMessage(session, failure, true);
    Object.assign(session, { run: null, challengeOpen: false, seen: forgeStamp(progression.savedData) });
    session.result = { ...earned, run, correct, progression };
  } catch (error) {
    // Compared by identity: one shared error object marks this case, and other errors go on to the
    // caller.
    if (error !== CHANGED_MEANWHILE) throw error;
    forgeCheckpoint(session);
  }
}

/**
 * The score is 10 for each exercise and 5 more for each one right at the first try: 3 exercises
 * with 2 right give 30 + 10 = 40.
 */
function record(
  { seen }: ForgeSession,
  { id, action, level, questions, errors, helpUsed, elapsedMs }: ForgeRun,
  correct: number,
  { state }: ForgeApplyResult,
): ProgressionResult | null {
  const { crafts, expeditions, workshopLevel, completedCampaign } = forgeStats(state);
  const total = questions.length;
  return recordSpecialGameResult(
    { startTime: Date.now() - elapsedMs },
    {
      operation: "forge_nombres",
      resultId: id,
      niveau: level,
      style: "calme",
      completed: true,
      total,
      correctes: correct,
      score: 10 * total + 5 * correct,
      metadata: {
        actionType: action.type,
        targetId: action.target,
        crafts,
        expeditions,
        workshopLevel,
        completedCampaign,
        firstTry: correct === total,
        assisted: helpUsed || errors > 0,
      },
    },
    {
      beforeSave(data) {
        // This check has to come before the two writes. `state` was calculated from the economy
        // read earlier, and would otherwise replace what another window has saved since.
        if (forgeStamp(data) !== seen) throw CHANGED_MEANWHILE;
        data.profile["forge"] = state;
        // Removed together with the new state, so the paid order cannot be resumed.
        data.profile["forgeRun"] = null;
      },
    },
  );
}
