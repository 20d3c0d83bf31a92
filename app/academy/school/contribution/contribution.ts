// A contribution to a common project: five exercises that the service creates and checks. The page does not know the
// answers. Each answer has an id, so that a repeated one counts once.

import { runtimeUi } from "../../../core/language/runtime-texts.ts";
import { SFX } from "../../../game/sound/sfx.ts";
import { newReceipt, tell } from "../../../modes/session/kept-exercises/keeping.ts";
import { AcademyQuestions } from "../../../rules/academy/exercises/academy-questions.ts";
import { AcademyRules } from "../../../rules/academy/room/academy-rules.ts";
import type { ChallengeView, RaidView, SchoolReply } from "../../../rules/academy/school/school-view.ts";
import type { AcademySession } from "../../session/academy-session.ts";
import { academyText } from "../../session/academy-text.ts";
import { isSameSession, mayAsk } from "../client/school-access.ts";
import { academyPost } from "../school-client.ts";
import { type Contribution, schoolState } from "../school-state.ts";

/** Whether the exercises are on the screen. */
export function isContributing(session: AcademySession): boolean {
  // The challenge stays in the state after the player leaves, so its presence alone does not mean
  // that the exercises are shown. leaveContribution lowers challengeOpen and academyResumeOnline
  // raises it again.
  const { challenge, challengeOpen } = schoolState(session);
  return challengeOpen && challenge !== null && !challenge.completed && mayAsk(session);
}

/**
 * Gives undefined when the challenge has no raid id or no school is loaded, so callers need a
 * fallback.
 */
const raidOf = (session: AcademySession, { raidId }: ChallengeView): RaidView | undefined =>
  raidId && schoolState(session).school?.raids[raidId];

/** The name of the project or guardian. */
export function workName(session: AcademySession, challenge: ChallengeView, raid = raidOf(session, challenge)): string {
  // outcome passes its own raid, which may be the one read before the request, so the guardian
  // keeps its name even if the state no longer holds it.
  if (challenge.kind === "raid") return raid ? academyText(raid.name) : runtimeUi("Gardien de l’école");
  const project = AcademyRules.project(challenge.projectId);
  return project ? academyText(project.name) : runtimeUi("Projet collectif");
}

/**
 * Sends one answer and moves the contribution on by what the reply says. A wrong answer leaves the
 * exercise open, a right one sets the feedback, and the last one closes the exercises and stores
 * the outcome.
 */
export async function academySubmitOnline(session: AcademySession, answer: string): Promise<void> {
  const state = schoolState(session);
  const { challenge, feedback, isBusy } = state;
  // Feedback blocks a new answer until nextExercise clears it, so the next exercise cannot be
  // answered while the explanation of the previous one is still there.
  if (!challenge || isBusy || feedback) return;
  session.typed = answer;
  // The number is checked only for a new answer. When one is pending, the field's text is not
  // sent, so it must not stop the repeat.
  if (!state.pendingAnswer && !Number.isFinite(AcademyQuestions.parseAnswer(answer)))
    return tell(session, runtimeUi("Entre un nombre, par exemple 12, 2,5 ou 1/2."), true);
  // Read before the request, because outcome compares its victories with those in the state
  // afterwards. Read later, both would come from the same state and no victory could show.
  const before = raidOf(session, challenge);
  // An unconfirmed answer is repeated unchanged, whatever the field contains now.
  state.pendingAnswer ??= { challengeId: challenge.id, index: challenge.index, answer, requestId: newReceipt(session) };
  const reply = await academyPost(session, "answer", { ...state.pendingAnswer });
  // Without a reply, pendingAnswer stays, and the next call sends it again with the same
  // requestId. After a change of session, the late reply must not touch the new one.
  if (!reply || !isSameSession(session)) return;
  // The service has now judged this answer, right or wrong. Clearing it gives the next attempt a
  // new requestId.
  state.pendingAnswer = null;
  session.typed = "";
  SFX[reply.correct ? "correct" : "wrong"]();
  if (!reply.correct) {
    const v0 = reply.explanation || runtimeUi("Prenez le temps de retravailler ce calcul.");
    return tell(session, runtimeUi("{v0} Réessaie pour valider l’étape.", { v0 }), true);
  }
  tell(session);
  // Completion may be told by the reply itself or by its challenge, and either is enough.
  if (!reply.completed && !reply.challenge?.completed)
    state.feedback = { explanation: reply.explanation || runtimeUi("Exercice validé.") };
  else {
    state.challengeOpen = false;
    // A reply without a challenge falls back on the one read before the request, which still gives
    // the kind and the raid.
    state.contributed = outcome(session, reply.challenge ?? challenge, reply, before);
  }
}

/** When the guardian was beaten before the fifth exercise, the contribution does not count for the next round. */
export function outcome(
  session: AcademySession,
  challenge: ChallengeView,
  reply: SchoolReply,
  before: RaidView | undefined,
): Contribution {
  const { kind } = challenge;
  // If the state has lost the raid, the earlier one stands in. Its victories then equal those of
  // before, so no victory is announced.
  const raid = raidOf(session, challenge) ?? before;
  const v0 = workName(session, challenge, raid);
  if (kind !== "raid")
    return {
      summary: runtimeUi("{v0} : contribution enregistrée !", { v0 }),
      note: runtimeUi(
        "Votre contribution est enregistrée dans le projet de l’école. Les ressources de votre salle sont conservées.",
      ),
    };
  const { raidId } = challenge;
  // This case comes before the victory check: victories may also have risen here, and the player
  // would be told of a win to which these exercises added nothing. A missing contributionApplied
  // does not count as a refusal, since the comparison is with false.
  if (reply.alreadyDefeated || reply.contributionApplied === false)
    return {
      raidId,
      summary: runtimeUi("{v0} : votre épreuve est validée.", { v0 }),
      note: runtimeUi(
        "L’école avait déjà vaincu ce tour pendant votre épreuve. Vos cinq exercices sont reconnus, et aucune contribution n’a été ajoutée au tour suivant. Vous pourrez préparer une nouvelle épreuve quand vous le souhaiterez.",
      ),
    };
  // With 2 victories before and 3 now, the round was won during this contribution. Without an
  // earlier raid there is nothing to compare, and the ordinary message below is used.
  if (raid && before && raid.victories > before.victories)
    return {
      raidId,
      summary: runtimeUi("{v0} : une victoire pour votre école !", { v0 }),
      note: runtimeUi(
        "L’insigne « {v0} » rejoint votre école. Un nouveau tour du même gardien est disponible, sans échéance.",
        { v0: academyText(raid.badge) },
      ),
    };
  return {
    raidId,
    summary: runtimeUi("{v0} : contribution enregistrée !", { v0 }),
    note: runtimeUi(
      "Votre contribution fait avancer le tour de ce gardien. L’insigne sera acquis par l’école lorsque son objectif commun sera atteint.",
    ),
  };
}

/**
 * Clearing the feedback is what lets academySubmitOnline accept an answer again.
 */
export function nextExercise(session: AcademySession): void {
  schoolState(session).feedback = null;
  tell(session);
}

/** Returns to the school, where the player can resume the exercises. */
export function leaveContribution(session: AcademySession): void {
  // The challenge and any pendingAnswer are left alone, so academyResumeOnline can reopen the same
  // exercises and repeat an unconfirmed answer.
  Object.assign(schoolState(session), { challengeOpen: false, feedback: null });
  const message = runtimeUi("Votre épreuve reste enregistrée. Vous pourrez la reprendre depuis votre école.");
  tell(session, message);
}
