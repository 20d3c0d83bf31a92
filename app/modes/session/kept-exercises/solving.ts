// The steps of a player in a series. Each one is saved before it is shown. If the save fails, the series stays unchanged.

import { runtimeUi } from "../../../core/language/runtime-texts.ts";
import { page } from "../../../core/page.ts";
import { showQuitConfirmModal } from "../../../core/screen/quit-modal.ts";
import { SFX } from "../../../game/sound/sfx.ts";
import { currentExercise, goneOn, hinted, isSolving, missed, solved } from "../../../rules/exercise-steps.ts";
import { mayGoOn } from "../session.ts";
import { checkpoint, isKept, tell } from "./keeping.ts";
import type { KeptSession, KeptTypes } from "./kept-game.ts";

/** Performs one step. If `next` returns undefined, nothing happens. */
export function step<T extends KeptTypes>(
  session: KeptSession<T>,
  failure: string,
  next: (run: T["run"]) => T["run"] | undefined,
): boolean {
  if (!mayGoOn(session)) return false;
  // `next` works on the run the session still holds. Its result goes to `checkpoint` as an
  // argument, and `session.run` is replaced there only after a successful save.
  const run = session.run && next(session.run);
  // An undefined run ends the step without any message. After a refusal `isKept` shows `failure`;
  // after "changed" the session already holds the stored data and its message.
  if (!run || !isKept(session, checkpoint(session, { run }), failure)) return false;
  // Clears the message of the step before, so callers must set their own text after this returns
  // true.
  tell(session);
  return true;
}

export function validate(session: KeptSession, answer: string): void {
  const { run, game } = session;
  if (!run || !isSolving(run)) return;
  // Taken before the step, because a save replaces `session.run` and the explanation below must
  // belong to the answered exercise.
  const exercise = currentExercise(run);
  // The answer stays in its field until it is saved.
  session.typed = answer;
  // Input that is no number, or that only repeats the question, returns before `step`, so it is
  // not counted as a mistake.
  if (!Number.isFinite(game.exercises.parseAnswer(answer)))
    return void tell(session, runtimeUi("Entre un nombre, par exemple 12, 2,5 ou 1/2."), true);
  if (game.exercises.isAskedAgain(exercise, answer))
    return void tell(session, runtimeUi("C’est la question : écris son résultat."), true);
  const right = game.exercises.matches(exercise, answer);
  const { rightNotKept, wrongNotKept, mistake } = game.texts();
  // On failure `typed` keeps the answer, so a redraw can put it back into the field.
  if (!step(session, right ? rightNotKept : wrongNotKept, right ? solved : missed)) return;
  session.typed = "";
  SFX[right ? "correct" : "wrong"]();
  if (!right) tell(session, mistake(game.present(exercise).explanation), true);
}

export function goOn(session: KeptSession): void {
  step(session, session.game.texts().notGoneOn, goneOn);
}

/**
 * With 3 hints allowed and 2 used, 1 is left. The result never falls below 0, even if the state
 * allows fewer than were used.
 */
export const hintsLeft = ({ run, game }: KeptSession): number =>
  Math.max(0, game.hints(game.stateIn()) - (run?.hintsUsed ?? 0));

export function takeHint(session: KeptSession): void {
  const failure = runtimeUi("Le coup de pouce n’a pas pu être enregistré.");
  if (!step(session, failure, (run) => hinted(hintsLeft(session))(run))) return;
  // The step has just stored a series in `session.run`, so it cannot be null here.
  const { clue, explanation } = session.game.present(currentExercise(session.run!));
  tell(session, clue ?? explanation);
}

// ---- leaving and continuing

export function pause(session: KeptSession): void {
  const { paused, notPaused } = session.game.texts();
  // The series is passed on unchanged, which still saves it together with the play time. If that
  // fails, it stays open.
  if (!step(session, notPaused, (run) => run)) return;
  session.seriesOpen = false;
  tell(session, paused);
  page.syncAccountInBackground?.();
}

export function resume(session: KeptSession): void {
  if (!mayGoOn(session) || !session.run) return;
  session.game.givesWay?.(session);
  Object.assign(session, { seriesOpen: true, typed: "" });
  tell(session);
}

export async function cancel(session: KeptSession): Promise<void> {
  const { cancels, cancelled, notCancelled } = session.game.texts();
  // `mayGoOn` comes after the dialog because the session may have ended while the player was
  // deciding.
  if (!session.run || !(await showQuitConfirmModal(cancels)) || !mayGoOn(session)) return;
  // Null must be given explicitly: with undefined, `checkpoint` would fall back to `session.run`
  // and keep the series. Without `act` the revision stays the same.
  if (!isKept(session, checkpoint(session, { run: null }), notCancelled)) return;
  session.seriesOpen = false;
  tell(session, cancelled);
  page.syncAccountInBackground?.();
}
