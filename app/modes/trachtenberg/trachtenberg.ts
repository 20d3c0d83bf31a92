// The Trachtenberg method of fast multiplication: nine rules are demonstrated column by column and practised without a clock.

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
// A key of its own, because in the story the same French text means the next stage.
registerRows("trachtenberg", [["next", "Étape suivante", "Next step", "Paso siguiente", "下一步"]]);

const KEEP_EVERY_MS = 15_000;

/** Returns false when the parents' time limit is reached. An unknown lesson opens the first one. */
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
    // Any other screen, for example when the parents' time limit is reached, ends the chapter.
    ownScreensOnly: true,
    leave: () => quitterTrachtenberg(chapter),
    stop() {
      trachtenbergTrackTime(chapter);
      listening.abort();
      // The play time was already booked by the last save.
      chapter._parentTimeRecorded = true;
      finishSpecialModeSession(chapter);
    },
  });
  const keep = () => trachtenbergTrackTime(chapter);
  // Time while the page is hidden does not count, and closing the page loses no time.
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
