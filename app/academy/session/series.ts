// A player's way through the three exercises. Every step is saved before it is shown; a refused save leaves the series as
// it was.

import { runtimeUi } from "../../core/language/runtime-texts.ts";
import { showQuitConfirmModal } from "../../core/screen/quit-modal.ts";
import { SFX } from "../../game/sound/sfx.ts";
import { syncAccountInBackground } from "../../online/sync/background-sync.ts";
import { AcademyQuestions } from "../../rules/academy/exercises/academy-questions.ts";
import { AcademyRules } from "../../rules/academy/room/academy-rules.ts";
import type { AcademyRun } from "../../rules/academy/room/exercise-run.ts";
import type { AcademyRoom } from "../../rules/academy/room/room-record.ts";
import { currentExercise, goneOn, hinted, isSolving, missed, solved } from "../../rules/exercise-steps.ts";
import { presentAcademy } from "../../texts/exercises/present-academy.ts";
import { type AcademySession, academyCheckpoint, academyMessage, academyRoom } from "./academy-session.ts";
import { academyGuard, isKept } from "./actions.ts";
import { sharedSchool } from "./tabs.ts";

/** One step in the running series; undefined takes none. */
function step(session: AcademySession, failure: string, next: (run: AcademyRun) => AcademyRun | undefined): boolean {
  // The guard runs before `next`, so a refused session does not even compute a new run.
  if (!academyGuard(session)) return false;
  const run = session.run && next(session.run);
  // The order matters: without a new run no checkpoint is made and nothing is stored. The failure
  // text goes to isKept, so callers need only the boolean and show no error of their own.
  if (!run || !isKept(session, academyCheckpoint(session, { run }), failure)) return false;
  // Comes last on success. Callers with a text of their own therefore set it after step has
  // returned; set earlier, it would be followed by this call without a text.
  academyMessage(session);
  return true;
}

/**
 * Input that is no number, or that only repeats the question, is turned back before step is
 * reached, so it is not recorded as a miss. Only then is the answer compared and the run changed
 * by solved or missed.
 */
export function academyValidate(session: AcademySession, answer: string): void {
  const { run } = session;
  if (!run || !isSolving(run)) return;
  // Taken before the step, so that the explanation below belongs to the exercise that was
  // answered.
  const exercise = currentExercise(run);
  // Until it is saved it stays in its field.
  session.typed = answer;
  // Number.isFinite turns back NaN as well as infinite values.
  if (!Number.isFinite(AcademyQuestions.parseAnswer(answer)))
    return void academyMessage(session, runtimeUi("Entre un nombre, par exemple 12, 2,5 ou 1/2."), true);
  if (AcademyQuestions.isAskedAgain(exercise, answer))
    return void academyMessage(session, runtimeUi("C’est la question : écris son résultat."), true);
  const right = AcademyQuestions.matches(exercise, answer);
  const failure = right
    ? runtimeUi("Cette réponse n’a pas pu être enregistrée. Réessayez.")
    : runtimeUi("Impossible d’enregistrer cette réponse. Réessayez.");
  // A wrong answer is stored too. If saving fails, the method ends here: the typed answer stays in
  // place, and no sound reveals whether it was right.
  if (!step(session, failure, right ? solved : missed)) return;
  session.typed = "";
  SFX[right ? "correct" : "wrong"]();
  if (right) return;
  const { explanation: v0 } = presentAcademy(exercise);
  academyMessage(session, runtimeUi("{v0} Réessaie pour valider cette étape.", { v0 }), true);
}

/**
 * The result of step can be ignored, because nothing follows a success and a failed save already
 * has its message.
 */
export function academyNext(session: AcademySession): void {
  step(session, runtimeUi("L’exercice suivant n’a pas pu être enregistré."), goneOn);
}

// ------------------------------------------------------------------ help

export const hintsLeft = (run: AcademyRun, room: AcademyRoom): number =>
  Math.max(0, AcademyRules.stats(room).hints - run.hintsUsed);

/** One observation a series, when an astronomer travels with the team. */
export const mayObserve = ({ action }: AcademyRun, room: AcademyRoom): boolean =>
  action.type === "boss" && AcademyRules.expeditionStatus(room).hintBonus > 0;

export function academyHint(session: AcademySession): void {
  // The remaining hints are counted inside the callback, from the very run that is about to
  // change. hinted receives that number first and returns the function that is applied to the run.
  const given = step(session, runtimeUi("Le coup de pouce n’a pas pu être enregistré."), (run) =>
    hinted(hintsLeft(run, academyRoom()))(run),
  );
  if (given) academyMessage(session, presentAcademy(currentExercise(session.run!)).clue);
}

/**
 * Leaves hintsUsed as it is, so an observation takes nothing from hintsLeft, but it marks the run
 * as helped through helpUsed and questionHintUsed.
 */
export function academyAstronomerObservation(session: AcademySession): void {
  const failure = runtimeUi("L’observation n’a pas pu être enregistrée. Réessayez.");
  const given = step(session, failure, (run) =>
    isSolving(run) && !run.roleHintUsed && mayObserve(run, academyRoom())
      ? { ...run, roleHintUsed: true, helpUsed: true, questionHintUsed: true }
      : undefined,
  );
  if (given) academyMessage(session, presentAcademy(currentExercise(session.run!)).explanation);
}

// ------------------------------------------------------------------ leaving it and coming back

export function academyPause(session: AcademySession): void {
  const failure = runtimeUi(
    "La sauvegarde a échoué. Libérez de l’espace puis réessayez ; vos ressources sont conservées.",
  );
  // The run is returned unchanged on purpose: any run that is not undefined makes step store a
  // checkpoint. The series closes only after that save; without a run, or when saving fails, it
  // stays as it is.
  if (!step(session, failure, (run) => run)) return;
  session.seriesOpen = false;
  academyMessage(session, runtimeUi("Votre série est enregistrée. Vous pourrez la reprendre à cette étape."));
  // Not awaited, so the player does not wait for the network; the local save has already
  // succeeded.
  void syncAccountInBackground();
}

export function academyResume(session: AcademySession): void {
  // Resuming stores nothing; it only opens the series that the session still holds.
  if (!academyGuard(session) || !session.run) return;
  // The `?.` is needed because sharedSchool is empty until joinAcademy has been called.
  sharedSchool.givesWay?.(session);
  Object.assign(session, { seriesOpen: true, typed: "" });
  academyMessage(session);
}

export async function academyCancel(session: AcademySession): Promise<void> {
  const question = {
    title: runtimeUi("Annuler cette série ?"),
    message: runtimeUi("Les exercices déjà réussis de cette série seront effacés. Vos ressources sont conservées."),
    warning: "",
    confirmLabel: runtimeUi("Annuler la série"),
    cancelLabel: runtimeUi("Garder la série"),
  };
  // The guard comes after the dialog, because the session may have changed while the player was
  // deciding. Without a run the question is not asked.
  if (!session.run || !(await showQuitConfirmModal(question)) || !academyGuard(session)) return;
  const failure = runtimeUi("L’annulation n’a pas pu être enregistrée.");
  // Storing null removes the series. If that is refused, the method ends before seriesOpen
  // changes, so the player remains in the series.
  if (!isKept(session, academyCheckpoint(session, { run: null }), failure)) return;
  session.seriesOpen = false;
  academyMessage(session, runtimeUi("Série annulée. Vos ressources sont conservées."));
  void syncAccountInBackground();
}
