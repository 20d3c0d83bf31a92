// The exercise about carrying, and the series of five calculations with the rule of the lesson. There is no time limit, and
// help and corrections are allowed. Only a complete series is saved, once.

import { appErrorUi, runtimeUi } from "../../core/language/runtime-texts.ts";
import { withoutGroupMarks } from "../../core/language/typed-number.ts";
import { playClock } from "../../core/play-clock.ts";
import { RECOVERY_ALPHABET, secureRandomChars } from "../../core/record/ids-dates.ts";
import { recordSpecialGameResult } from "../../game/progress/learning-results.ts";
import { SFX } from "../../game/sound/sfx.ts";
import { createPractice, matches, parseAnswer } from "./answers.ts";
import { type Chapter, type PracticeRun, say, showPlan, trachtenbergGuard } from "./chapter.ts";
import type { TrachtenbergStep } from "./columns.ts";
import type { TrachtenbergLesson } from "./lessons.ts";
import { explain } from "./plan.ts";

/**
 * The screen repeats this number in its texts and in the width of its progress bar, so they have
 * to change together.
 */
export const CALCULATIONS = 5;

/** A step with a carry, if the rule has one for this number. */
export function carryStep({ id }: TrachtenbergLesson): TrachtenbergStep {
  // The number is fixed, so drawing and checking get the same step. With times11, the units give 7
  // without a carry, then 8 + 7 = 15 is the step that is asked: write 5, carry 1.
  const { steps } = explain(987, id);
  // The leading column is left out because it writes its whole total and keeps no carry.
  return steps.find(({ kind, carryOut }) => kind !== "leading" && carryOut > 0) ?? steps[0]!;
}

export function trachtenbergValidateCarry(chapter: Chapter, digit: string, carry: string): void {
  // The exercise belongs to the introduction, so it is closed during a series and once solved.
  if (!trachtenbergGuard(chapter) || chapter.practice || chapter.carrySolved) return;
  const step = carryStep(chapter.lesson);
  // Compares texts, not numbers: apart from spaces at the ends, the entry must be exactly the
  // digits, and 01 is not taken for 1.
  chapter.carrySolved = digit.trim() === String(step.digit) && carry.trim() === String(step.carryOut);
  if (chapter.carrySolved) say(chapter);
  else say(chapter, runtimeUi("Écrivez le chiffre des unités et gardez le nombre de dizaines."), true);
}

export function trachtenbergStartPractice(chapter: Chapter): void {
  if (!trachtenbergGuard(chapter)) return;
  const { lesson, digits, niveau, _specialOwnerId, _specialOwnerToken } = chapter;
  // Made once per series and kept in its record, so that repeated attempts to save share one id.
  // The random characters separate series started in the same millisecond.
  const _learningProgressId = `trachtenberg-${Date.now()}-${secureRandomChars(RECOVERY_ALPHABET, 12)}`;
  // All the calculations are drawn at the start. hadError and questionAssisted concern the current
  // question, while assisted concerns the whole series and is not reset by the next question.
  chapter.practice = {
    plans: createPractice(lesson.id, { digits, count: CALCULATIONS }),
    index: 0,
    answered: false,
    firstTry: [],
    hadError: false,
    questionAssisted: false,
    assisted: false,
    completed: false,
    // With the owner's marks the result is not saved for another player who uses the device.
    record: { niveau, startTime: playClock(), _learningProgressId, _specialOwnerId, _specialOwnerToken },
  };
  Object.assign(chapter, { tab: "practice", helpFromPractice: false });
  say(chapter);
}

/**
 * Also narrows the type, so callers can use the run without another check for null.
 */
const isOpen = (run: PracticeRun | null): run is PracticeRun => run !== null && !run.answered && !run.completed;

/** Returns false when the text is no valid number. It then stays in the field and does not count. */
export function trachtenbergValidate(chapter: Chapter, typed: string): boolean {
  const run = chapter.practice;
  if (!trachtenbergGuard(chapter) || !isOpen(run)) return false;
  // The check for a valid number uses the text without group marks, but the comparison below tries
  // both readings. A comma can be ambiguous: parseAnswer reads 12,000 as 12.
  const plain = withoutGroupMarks(typed);
  if (Number.isNaN(parseAnswer(plain))) {
    say(chapter, runtimeUi("Entrez un résultat entier, sans unité ni décimale."), true);
    return false;
  }
  const isRight = [typed, plain].some((text) => matches(run.plans[run.index]!, text));
  SFX[isRight ? "correct" : "wrong"]();
  if (isRight) {
    // Happens once per question, since answered then closes it. The entry must be added before
    // trachtenbergPracticeNext clears the two flags.
    run.firstTry.push(!run.hadError && !run.questionAssisted);
    run.answered = true;
    say(chapter);
    return true;
  }
  // The question stays open for another try, but can no longer count as solved at the first
  // attempt.
  run.hadError = true;
  say(
    chapter,
    runtimeUi(
      "Pas encore. Prenez le temps de reprendre les chiffres et les retenues, ou ouvrez la démonstration de ce calcul.",
    ),
    true,
  );
  return true;
}

/** Explains the current calculation, which counts as help. Returns false when there is none. */
export function explainOpenCalculation(chapter: Chapter): boolean {
  const run = chapter.practice;
  if (!isOpen(run)) return false;
  // One flag spoils the first try of this question, the other is saved with the series.
  run.assisted = run.questionAssisted = true;
  Object.assign(chapter, { tab: "demo", helpFromPractice: true });
  // Shows the plan already in the series, so the demonstration has the same number as the open
  // question.
  showPlan(chapter, run.plans[run.index]!);
  return true;
}

export function trachtenbergShowHelp(chapter: Chapter): void {
  if (trachtenbergGuard(chapter) && explainOpenCalculation(chapter))
    say(chapter, runtimeUi("Cette démonstration vous accompagne. Vous pourrez ensuite reprendre le même exercice."));
}

export function trachtenbergPracticeNext(chapter: Chapter): void {
  if (!trachtenbergGuard(chapter)) return;
  const run = chapter.practice;
  // Moves on only from a right answer. The last question is excluded, as only trachtenbergComplete
  // can end the series.
  if (!run?.answered || run.completed || run.index === CALCULATIONS - 1) return;
  Object.assign(run, { index: run.index + 1, answered: false, hadError: false, questionAssisted: false });
  chapter.helpFromPractice = false;
  say(chapter);
}

export function trachtenbergComplete(chapter: Chapter): void {
  if (!trachtenbergGuard(chapter)) return;
  const run = chapter.practice;
  // Five entries mean that every question was solved, whether at the first try or later.
  if (!run || run.completed || run.firstTry.length < CALCULATIONS) return;
  // If saving throws, the assignment does not take place and completed stays false, so the button
  // can be used again.
  try {
    // After a failed save the series stays open, and the next attempt uses the same id.
    run.completed = record(chapter, run);
    if (run.completed) say(chapter);
    else
      say(
        chapter,
        runtimeUi(
          "La série reste à l’écran mais son enregistrement a échoué. Libérez de l’espace puis réessayez de la terminer.",
        ),
        true,
      );
  } catch (error) {
    say(chapter, appErrorUi(error) || runtimeUi("La série n’a pas pu être enregistrée."), true);
  }
}

/**
 * Saves the series and tells whether that worked. Corrected answers lower the score but do not
 * prevent saving: five first tries give 75, three give 65 and none gives 50.
 */
function record({ lesson, niveau }: Chapter, { firstTry, assisted, plans, record }: PracticeRun): boolean {
  const clean = firstTry.filter(Boolean).length;
  const result = recordSpecialGameResult(record, {
    operation: "trachtenberg",
    resultId: record._learningProgressId,
    niveau,
    style: "calme",
    completed: true,
    total: CALCULATIONS,
    correctes: clean,
    score: 50 + 5 * clean,
    metadata: {
      lessonId: lesson.id,
      multiplier: lesson.multiplier,
      digits: String(plans[0]!.number).length,
      assisted,
      firstTry: clean === CALCULATIONS,
    },
  });
  // Only null or an explicit false counts as a failure; a result without the persisted field is
  // accepted.
  return result !== null && result.persisted !== false;
}

/**
 * Leaves the chosen length and the solved carry exercise as they are, so the introduction comes
 * back with both.
 */
export function trachtenbergRestartPractice(chapter: Chapter): void {
  if (!trachtenbergGuard(chapter)) return;
  Object.assign(chapter, { practice: null, tab: "practice", helpFromPractice: false });
  say(chapter);
}
