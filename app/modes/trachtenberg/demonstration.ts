// The player's actions in the demonstration.

import { runtimeUi } from "../../core/language/runtime-texts.ts";
import { showQuitConfirmModal } from "../../core/screen/quit-modal.ts";
import {
  type Chapter,
  type ChapterTab,
  isPractising,
  openLesson,
  say,
  showPlan,
  trachtenbergGuard,
} from "./chapter.ts";
import type { TrachtenbergLesson } from "./lessons.ts";
import { explain } from "./plan.ts";
import { explainOpenCalculation } from "./practice.ts";

/**
 * Switches the chapter to another rule. It is async because a running practice series may first
 * have to wait for the player's answer in the modal.
 */
export async function trachtenbergChooseLesson(chapter: Chapter, lesson: TrachtenbergLesson): Promise<void> {
  // Compares object references, not ids, so an equal copy of the current lesson would count as a
  // change and go on to the question.
  if (lesson === chapter.lesson) return;
  const question = {
    message: runtimeUi(
      "Changer de règle abandonnera les cinq calculs en cours. Le cours reste disponible et vous pourrez recommencer une série.",
    ),
    warning: "",
  };
  // The modal opens only while practising, because && stops early otherwise. A falsy answer
  // returns before anything on the chapter has changed, so the series goes on.
  if (isPractising(chapter) && !(await showQuitConfirmModal(question))) return;
  // The guard has to come after the await: the chapter's state may have moved on while the
  // question was open, so a check made earlier could be out of date by now.
  if (trachtenbergGuard(chapter)) openLesson(chapter, lesson);
}

/**
 * Switches the tab, then replaces the message. The order matters for the demonstration: the tab is
 * set first, and the plain message is put out before the more specific one about the open
 * exercise.
 */
export function trachtenbergTab(chapter: Chapter, tab: ChapterTab): void {
  if (!trachtenbergGuard(chapter)) return;
  chapter.tab = tab;
  say(chapter);
  // explainOpenCalculation is called only for the demo tab, since && stops early for the others.
  // Its result decides whether the second message replaces the one just given.
  if (tab === "demo" && explainOpenCalculation(chapter))
    say(
      chapter,
      runtimeUi("Cette démonstration accompagne l’exercice en cours. Vous pouvez ensuite reprendre le même calcul."),
    );
}

export function trachtenbergSetNumber(chapter: Chapter, number: number): void {
  if (!trachtenbergGuard(chapter)) return;
  // The plan depends on both the number and the current lesson's id, so it has to be built again
  // whenever either changes. trachtenbergApplyNumber ends up here once the typed text has passed
  // its check.
  showPlan(chapter, explain(number, chapter.lesson.id));
  say(chapter);
}

/** Reads the typed number. */
export function trachtenbergApplyNumber(chapter: Chapter, typed: string): void {
  // One to six digits means 0 to 999999. Empty text, "-3", "1,5" and "1234567" fail and get the
  // message below, while "007" passes and becomes 7. Only the test trims, which is enough because
  // Number ignores surrounding spaces too. The void drops the result so that the function returns
  // nothing.
  if (/^\d{1,6}$/.test(typed.trim())) return void trachtenbergSetNumber(chapter, Number(typed));
  say(chapter, runtimeUi("Choisissez un nombre entier de 0 à 999 999, sans virgule ni signe."), true);
}

/**
 * Moves through the steps of the current plan by delta, which may be negative to go back.
 */
export function trachtenbergStep(chapter: Chapter, delta: number): void {
  if (!trachtenbergGuard(chapter)) return;
  const last = chapter.plan.steps.length - 1;
  // Keeps the index between 0 and last, so moving past either end stays on the end step. With four
  // steps last is 3: index 3 and delta 1 give 4, cut to 3; index 0 and delta -1 give -1, raised to
  // 0. The plan needs at least one step, or last would be -1.
  chapter.stepIndex = Math.min(Math.max(chapter.stepIndex + delta, 0), last);
  say(chapter);
}
