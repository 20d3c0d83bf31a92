/*
 * Closes a cross-number session and writes its outcome as a learning result, together with the
 * badges it earns. Closing is skipped once the session is marked as finished, but recording is
 * tried on each call, and this is what lets a retry reach the save.
 */
import { endActivity, runningActivity } from "../../../core/activity.ts";
import { recordSpecialGameResult } from "../../../game/progress/learning-results.ts";
import { unlockCustomModeBadges } from "../../session/mode-badge-awards.ts";
import { finishSpecialModeSession } from "../../session/session.ts";
import type { CrossmathSession } from "./crossmath-moves.ts";

const ID = "chiffres_croises";
const POINTS = 10;

/** Ends the game and saves the result once. After a failed save, another call only saves what is missing. */
export function enregistrerResultatChiffresCroises(session: CrossmathSession): void {
  if (!session._finished) {
    finishSpecialModeSession(session);
    endActivity(runningActivity());
  }
  const { niveau, style, placed, errors, correctes, completed, difficulty, calculationLevel, zen, hintsUsed } = session;
  const assisted = hintsUsed > 0;
  // One hint or Zen mode rules out a perfect result, even with zero errors.
  const perfect = errors === 0 && !assisted && !zen;
  // With 10 numbers placed, 2 errors and 8 correct, `total` is 12 and `score` is 80.
  recordSpecialGameResult(
    session,
    {
      operation: ID,
      niveau,
      style,
      total: placed.length + errors,
      correctes,
      score: POINTS * correctes,
      completed,
      difficulty,
      practice: zen,
      assisted,
      metadata: { difficulty, calculationLevel, zen, practice: zen, assisted },
    },
    {
      beforeSave(data) {
        if (completed) unlockCustomModeBadges(data, ID, { difficulty, completed, perfect });
      },
    },
  );
}
