// Finishes a series: the cost and the gain of its action are saved together with the result, or not at all.

import { playClock } from "../../../core/play-clock.ts";
import { type ProgressionResult, recordSpecialGameResult } from "../../../game/progress/learning-results.ts";
import { isFinished } from "../../../rules/exercise-steps.ts";
import { sayRefusal } from "./acting.ts";
import { checkpoint, stampOf, tell } from "./keeping.ts";
import type { KeptSession, KeptTypes } from "./kept-game.ts";
import { step } from "./solving.ts";

/** Thrown during the save to cancel it, and caught in this file. */
const CHANGED_MEANWHILE = new Error("Another window has changed the record.");

/**
 * Checks the series, works out the result of its action in memory, and leaves the saving to
 * record. Until that save succeeds, the session keeps its run, so the player can try again.
 */
export function finish<T extends KeptTypes>(session: KeptSession<T>): void {
  const { game } = session;
  const { notFinished, notEarned } = game.texts();
  // This save books the play time and detects changes of other windows.
  if (!step(session, notFinished, (run) => (isFinished(run) ? run : undefined))) return;
  const run = session.run!;
  const { id: receiptId, baseRevision, action, firstTry, questions } = run;
  const before = game.stateIn();
  const correct = firstTry.filter(Boolean).length;
  // Ranges from 0 to 3 and only counts first tries: 4 of 5 gives floor(12 / 5) = 2, and 3 needs
  // all of them right.
  const quality = Math.floor((3 * correct) / questions.length);
  const outcome = game.apply(before, action, { receiptId, baseRevision, quality });
  if (!outcome.ok) return void sayRefusal(session, notEarned(game.errorText(outcome.error)));
  try {
    const progression = record(session, run, correct, outcome.state);
    if (!progression?.persisted || progression.alreadyRecorded) return void tell(session, notFinished, true);
    // The stamp comes from the data just saved. With the old one, the next comparison would take
    // this save for a change by another window.
    Object.assign(session, { run: null, seriesOpen: false, seen: stampOf(game, progression.savedData) });
    game.acted?.(session, before, action, receiptId);
    game.showEarned(session, { run, outcome, correct, progression });
  } catch (error) {
    // Only the deliberate cancellation is handled here. Any other error goes on to the caller.
    if (error !== CHANGED_MEANWHILE) throw error;
    checkpoint(session);
  }
}

function record<T extends KeptTypes>(
  { game, seen }: KeptSession<T>,
  { id, action, level, questions, errors, helpUsed, elapsedMs }: T["run"],
  correct: number,
  state: T["state"],
): ProgressionResult | null {
  const total = questions.length;
  // The start is set back by the time spent on the series. The score gives 10 for each question
  // and 5 more for each one right at the first try: 4 of 5 makes 70.
  return recordSpecialGameResult(
    { startTime: playClock() - elapsedMs },
    {
      operation: game.name,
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
        ...game.facts(state, correct === total),
        assisted: helpUsed || errors > 0,
      },
    },
    {
      beforeSave(data) {
        // Compares the very data about to be saved, so a change made since the check in finish is
        // still noticed. Throwing leaves that change in place.
        if (stampOf(game, data) !== seen) throw CHANGED_MEANWHILE;
        data.profile[game.fields.state] = state;
        // Cleared in the same save as the new state, so a finished series cannot be found again
        // and earn its gain twice.
        data.profile[game.fields.run] = null;
        game.beforeSave?.(data, state, action);
      },
    },
  );
}
