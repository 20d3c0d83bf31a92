// What the games ask of the areas above them, and of each other where an import would run in a circle. The owner of a
// function only assigns it: page.showOnlineToast = …
import type { Question } from "../core/question.ts";

declare module "../core/page.ts" {
  interface Page {
    // game
    menuStyle: () => void;
    updateTimer: () => void;

    // modes
    genererQuestionEntrainement: () => Question;

    // online
    showOnlineToast: (message: string, action?: (() => void) | null) => void;
  }
}
