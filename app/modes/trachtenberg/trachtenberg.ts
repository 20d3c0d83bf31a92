// A fast way to multiply: a workshop without a clock, where nine rules are shown column by column and practised.

import { startActivity, stopActivity } from "../../core/activity.ts";
import { addUiRows, runtimeUi } from "../../core/language/runtime-texts.ts";
import { registerRows } from "../../core/language/text-pack.ts";
import { offerScreens } from "../../core/page.ts";
import { showQuitConfirmModal } from "../../core/screen/quit-modal.ts";
import { makeWay } from "../puzzles/make-way.ts";
import { finishSpecialModeSession, prepareSpecialModeSession } from "../session/session.ts";
import { tfxMiniLevel } from "../session/short-game.ts";
import { type Chapter, isPractising, openLesson, trachtenbergGuard, trachtenbergTrackTime } from "./chapter.ts";
import { renderTrachtenberg } from "./chapter-screen.ts";
import { chapterRows } from "./chapter-ui-rows.ts";
import { lessonRows } from "./lesson-ui-rows.ts";
import { getLesson, LESSONS } from "./lessons.ts";

addUiRows("multiply", chapterRows);
addUiRows("lessons", lessonRows);
// In the story "Étape suivante" is the next stage.
registerRows("trachtenberg", [["next", "Étape suivante", "Next step", "Paso siguiente", "下一步"]]);

const KEEP_EVERY_MS = 15_000;

/** False when the parents' limit is reached. What is no lesson opens the first one. */
function menuTrachtenberg(lessonId?: string): boolean {
  if (!makeWay()) return false;
  const chapter = { digits: 2, niveau: tfxMiniLevel() } as Chapter;
  openLesson(chapter, getLesson(lessonId) ?? LESSONS[0]!);
  prepareSpecialModeSession(chapter);
  open(chapter);
  renderTrachtenberg(chapter);
  return true;
}

function open(chapter: Chapter): void {
  const listening = new AbortController();
  startActivity({
    name: "trachtenberg",
    lasting: true,
    // Whatever else comes on the screen, such as the end of the parents' time, ends the chapter.
    ownScreensOnly: true,
    leave: () => quitterTrachtenberg(chapter),
    stop() {
      trachtenbergTrackTime(chapter);
      listening.abort();
      // The last save has booked it.
      chapter._parentTimeRecorded = true;
      finishSpecialModeSession(chapter);
    },
  });
  const keep = () => trachtenbergTrackTime(chapter);
  // Hidden time does not count, and a closed page loses none.
  document.addEventListener("visibilitychange", keep, listening);
  window.addEventListener("pagehide", keep, listening);
  chapter._timerId = setInterval(() => {
    if (!document.hidden) trachtenbergGuard(chapter);
  }, KEEP_EVERY_MS);
}

async function quitterTrachtenberg(chapter: Chapter): Promise<boolean> {
  const message = runtimeUi(
    "Quitter les cinq calculs en cours ? Seule une série terminée rejoint la progression. Vous pourrez recommencer une nouvelle série.",
  );
  if (isPractising(chapter) && !(await showQuitConfirmModal({ message, warning: "" }))) return false;
  if (chapter._finished) return false;
  stopActivity();
  return true;
}

offerScreens({ menuTrachtenberg });
