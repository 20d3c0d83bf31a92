// What a player does in the forge. Every step is saved before it is shown; a refused save leaves everything as it was.
// Nothing is paid before the last exercise is solved and the challenge is finished.

import { runtimeUi } from "../../core/language/runtime-texts.ts";
import { page } from "../../core/page.ts";
import { RECOVERY_ALPHABET, secureRandomChars } from "../../core/record/ids-dates.ts";
import { showQuitConfirmModal } from "../../core/screen/quit-modal.ts";
import { SFX } from "../../game/sound/sfx.ts";
import { currentExercise, goneOn, hinted, isSolving, missed, newSteps, solved } from "../../rules/exercise-steps.ts";
import { apply, canAction, type ForgeAction, type ForgeApplyResult } from "../../rules/forge/actions.ts";
import { isChallenge } from "../../rules/forge/challenges.ts";
import type { ForgeEconomy } from "../../rules/forge/economy.ts";
import { ForgeQuestions } from "../../rules/forge/forge-questions.ts";
import { regional } from "../../rules/forge/regional-exercises.ts";
import type { ForgeRun } from "../../rules/forge/run.ts";
import { presentForge } from "../../texts/exercises/present-exercise.ts";
import { mayGoOn } from "../session/session.ts";
import {
  type ForgeSession,
  forgeCheckpoint,
  forgeEconomy,
  forgeMessage,
  forgeStats,
  forgeText,
  type Kept,
} from "./forge-session.ts";

/** The id of a challenge is also the receipt of what it earns: neither can count twice. */
const newId = () => `forge-${Date.now()}-${secureRandomChars(RECOVERY_ALPHABET, 12)}`;

export const forgeGuard = (session: ForgeSession): boolean => mayGoOn(session);

/** Says why a save was refused. What others changed has been told already. */
function isKept(session: ForgeSession, kept: Kept, failure: string): boolean {
  if (kept === "refused") forgeMessage(session, failure, true);
  // Anything but "saved" stops the caller, including the outcome for which no message is set here.
  return kept === "saved";
}

/** One step in the running challenge; undefined takes none. */
export function step(session: ForgeSession, failure: string, next: (run: ForgeRun) => ForgeRun | undefined): boolean {
  if (!forgeGuard(session)) return false;
  // Without a running challenge `next` is not called and the step fails silently, just as when
  // `next` returns undefined.
  const run = session.run && next(session.run);
  if (!run || !isKept(session, forgeCheckpoint(session, run), failure)) return false;
  // Sets the message back after the save. Callers with something to say must therefore do so after
  // `step` has returned, or their text would be replaced.
  forgeMessage(session);
  return true;
}

const explanationOf = (run: ForgeRun) => presentForge(currentExercise(run)).explanation;

// ------------------------------------------------------------------ beginning

/** Equipping and selling act at once; everything else is earned by a challenge, which begins. */
export function forgeStartAction(session: ForgeSession, action: ForgeAction): boolean {
  if (!forgeGuard(session)) return false;
  // Only one challenge can run at a time. This also blocks equipping and selling, because
  // `actAtOnce` saves null as the run and would drop the open challenge.
  if (session.run) {
    forgeMessage(session, runtimeUi("Reprenez ou annulez le défi déjà commencé."));
    return false;
  }
  // The same economy is used for the check and for the owner and revision noted in the new run, so
  // both describe one state.
  const economy = forgeEconomy();
  const { ok, error, questions } = canAction(economy, action);
  if (!ok) {
    forgeMessage(session, forgeText(error), true);
    return false;
  }
  // The number of questions decides the way: with none the action is carried out now, otherwise
  // that many exercises have to be solved first.
  return questions ? begin(session, action, economy, questions) : actAtOnce(session, action);
}

function actAtOnce(session: ForgeSession, action: ForgeAction): boolean {
  let done: ForgeApplyResult | undefined;
  // The action is applied inside the checkpoint, to the economy handed over there and not to the
  // one checked before. Its new state and the empty run are saved together.
  const kept = forgeCheckpoint(session, null, (economy) => {
    done = apply(economy, action, { receiptId: newId() });
    return done.state;
  });
  const failure = runtimeUi("L’action n’a pas pu être enregistrée. Réessayez après avoir libéré de l’espace.");
  if (!isKept(session, kept, failure)) return false;
  // `done` is set only when the callback has run, so it may be read only after the save has
  // succeeded.
  forgeMessage(session, forgeText(done!.reward.summary));
  page.syncAccountInBackground?.();
  return true;
}

function begin(
  session: ForgeSession,
  { type, target }: ForgeAction,
  { ownerId, revision }: ForgeEconomy,
  questions: number,
): boolean {
  // Turns away other actions before anything is created, and narrows the type for the run below.
  if (!isChallenge(type)) return false;
  const { niveau: level } = session;
  // The position goes into each exercise. Expeditions also depend on their target, the other
  // challenges on their type.
  const exercise = (_: unknown, i: number) =>
    type === "expedition" ? regional(level, target, i) : ForgeQuestions.create(level, type, i);
  // All exercises are created now and saved with the run, so a challenge resumed later continues
  // with the same ones.
  const run: ForgeRun = {
    schema: 1,
    id: newId(),
    ownerId,
    baseRevision: revision,
    action: { type, target },
    level,
    ...newSteps(Array.from({ length: questions }, exercise), Date.now()),
  };
  const failure = runtimeUi("Impossible d’enregistrer le défi. Aucun matériau n’a été dépensé.");
  if (!isKept(session, forgeCheckpoint(session, run), failure)) return false;
  // The screen switches only after the save. The input is emptied, so that text from an earlier
  // exercise does not appear in the first field.
  Object.assign(session, { challengeOpen: true, typed: "" });
  forgeMessage(session);
  return true;
}

// ------------------------------------------------------------------ solving

export function forgeValidate(session: ForgeSession, answer: string): void {
  const { run } = session;
  // A solved exercise waits for `forgeNext`, so submitting again in between does not count as
  // another answer.
  if (!run || !isSolving(run)) return;
  const exercise = currentExercise(run);
  // Until it is saved it stays in its field.
  session.typed = answer;
  // Input that is no number, or that only repeats the question, is turned back before `step`. It
  // is not recorded as a mistake and stays in the field for correction.
  if (!Number.isFinite(ForgeQuestions.parseAnswer(answer)))
    return void forgeMessage(session, runtimeUi("Entre un nombre, par exemple 12, 2,5 ou 1/2."), true);
  if (ForgeQuestions.isAskedAgain(exercise, answer))
    return void forgeMessage(session, runtimeUi("C’est la question : écris son résultat."), true);
  const right = ForgeQuestions.matches(exercise, answer);
  const failure = right
    ? runtimeUi("Cette réponse n’a pas pu être enregistrée. Réessayez après avoir libéré de l’espace.")
    : runtimeUi("Impossible d’enregistrer cette réponse. Réessayez après avoir libéré de l’espace.");
  // `solved` and `missed` turn the old run into the next one. If that cannot be saved, the
  // function stops here with the input still in `session.typed`, and no sound suggests that the
  // answer counted.
  if (!step(session, failure, right ? solved : missed)) return;
  session.typed = "";
  SFX[right ? "correct" : "wrong"]();
  // `run` is still the state before the step, so the explanation belongs to the exercise just
  // answered.
  if (!right)
    forgeMessage(
      session,
      runtimeUi("Prenons le temps : {explanation} Réessaie pour valider cette étape.", {
        explanation: explanationOf(run),
      }),
      true,
    );
}

export function forgeNext(session: ForgeSession): void {
  step(session, runtimeUi("L’exercice suivant n’a pas pu être enregistré. Réessayez."), goneOn);
}

/**
 * The allowance comes from the current equipment, the use from the run. If 3 hints were used and
 * the economy now allows 2, the result is 0 and not −1.
 */
export const hintsLeft = (run: ForgeRun, economy: ForgeEconomy): number =>
  Math.max(0, forgeStats(economy).hints - run.hintsUsed);

export function forgeHint(session: ForgeSession): void {
  // The remaining hints are counted again at the moment of asking. The use is saved before the
  // explanation appears, so a refused save gives no free hint.
  const given = step(session, runtimeUi("Le coup de pouce n’a pas pu être enregistré."), (run) =>
    hinted(hintsLeft(run, forgeEconomy()))(run),
  );
  if (given) forgeMessage(session, explanationOf(session.run!));
}

export function forgePause(session: ForgeSession): void {
  const failure = runtimeUi(
    "L’enregistrement a échoué. Libérez de l’espace sur cet appareil, puis réessayez. Aucun matériau n’a été dépensé.",
  );
  // Returns the run unchanged, which saves it once more as it is. The challenge closes only if
  // that works.
  if (!step(session, failure, (run) => run)) return;
  session.challengeOpen = false;
  forgeMessage(session, runtimeUi("Votre défi est enregistré. Vous pourrez le reprendre à cette étape."));
  page.syncAccountInBackground?.();
}

/**
 * The run never left the session, so reopening needs no save. Input left from before the pause is
 * dropped.
 */
export function forgeResume(session: ForgeSession): void {
  if (!forgeGuard(session) || !session.run) return;
  Object.assign(session, { challengeOpen: true, typed: "" });
  forgeMessage(session);
}

export async function forgeCancel(session: ForgeSession): Promise<void> {
  const question = {
    message: runtimeUi("Annuler ce défi ? Les matériaux sont conservés. Vous pourrez préparer une autre commande."),
    warning: "",
  };
  // The guard comes after the dialog, because the session may have changed while the player was
  // deciding.
  if (!session.run || !(await showQuitConfirmModal(question)) || !forgeGuard(session)) return;
  const failure = runtimeUi("L’annulation n’a pas pu être enregistrée. Réessayez.");
  // Saves an empty run without changing the economy. The materials need no refund, since the
  // challenge had not taken any.
  if (!isKept(session, forgeCheckpoint(session, null), failure)) return;
  session.challengeOpen = false;
  forgeMessage(session, runtimeUi("Défi annulé. Vos matériaux sont conservés."));
  page.syncAccountInBackground?.();
}
