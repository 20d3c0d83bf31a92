// The sheet of an exam stands on its results alone. Whoever leaves them before it was printed is asked, as during the exam.

import { type Activity, endActivity, startActivity } from "../../core/activity.ts";
import { runtimeUi } from "../../core/language/runtime-texts.ts";
import { showQuitConfirmModal } from "../../core/screen/quit-modal.ts";
import { askBeforeClosing } from "../play/guards.ts";

const examSheet: Activity = {
  name: "exam-sheet",
  lasting: true,
  ownsScreen: (markup) => markup.includes("results-exam"),
  async leave() {
    const leaves = await showQuitConfirmModal({
      title: runtimeUi("Quitter sans imprimer la fiche ?"),
      message: runtimeUi("Le nom, la note et les réponses ne pourront plus être imprimés ensuite."),
      warning: "",
      cancelLabel: runtimeUi("Rester ici"),
    });
    if (leaves) releaseExamSheet();
    return leaves;
  },
  stop: forgetWindow,
};

export function guardExamSheet(): void {
  startActivity(examSheet);
  window.addEventListener("beforeunload", askBeforeClosing);
  // Also without our button. Nobody can tell whether paper came.
  window.addEventListener("afterprint", releaseExamSheet);
}

export function releaseExamSheet(): void {
  endActivity(examSheet);
  forgetWindow();
}

function forgetWindow(): void {
  window.removeEventListener("beforeunload", askBeforeClosing);
  window.removeEventListener("afterprint", releaseExamSheet);
}
