// The open chapter: whose it is, what it shows, and whether its player may go on. Its time counts for the parents' limit,
// so every action books it first.

import { stopActivity } from "../../core/activity.ts";
import type { Niveau } from "../../core/catalogue/tables.ts";
import { runtimeUi } from "../../core/language/runtime-texts.ts";
import { loadData, saveData } from "../../core/record/storage.ts";
import type { Markup } from "../../core/screen/markup.ts";
import { verifierAccesJeuParental } from "../../game/stand-ins.ts";
import { menuChoixRole } from "../../home/pages/homes.ts";
import { collectSpecialModeCheckpointTime, commitSpecialModeCheckpointTime } from "../session/play-time.ts";
import { type SpecialModeSession, specialModeSessionOwned } from "../session/session.ts";
import type { TrachtenbergPlan } from "./columns.ts";
import type { TrachtenbergLesson } from "./lessons.ts";
import { explain } from "./plan.ts";

export type ChapterTab = "demo" | "practice";

/** Five multiplications by one rule. */
export interface PracticeRun {
  plans: readonly TrachtenbergPlan[];
  /** The open calculation. */
  index: number;
  answered: boolean;
  /** For each solved calculation, whether it took neither a second try nor help. */
  firstTry: boolean[];
  hadError: boolean;
  questionAssisted: boolean;
  /** Help was used somewhere in the series. */
  assisted: boolean;
  /** It is recorded. */
  completed: boolean;
  /** What its result is recorded under. */
  record: SpecialModeSession & { _learningProgressId: string };
}

export interface Chapter extends SpecialModeSession {
  lesson: TrachtenbergLesson;
  tab: ChapterTab;
  /** The multiplication of the demonstration. */
  plan: TrachtenbergPlan;
  stepIndex: number;
  /** Length of the numbers to practise with. */
  digits: 2 | 3 | 4;
  niveau: Niveau;
  practice: PracticeRun | null;
  carrySolved: boolean;
  message: string;
  /** The same, until it has been said aloud. */
  unheard: string;
  isError: boolean;
  /** The demonstration explains the open calculation. */
  helpFromPractice: boolean;
}

type Act = (chapter: Chapter) => unknown;

/** What the parts of the screen are drawn from. */
export interface ChapterView {
  chapter: Chapter;
  /** Does something in the chapter, then draws it. */
  act: (step: Act) => () => Promise<void>;
  /** The same for a click. */
  does: (step: Act) => Markup;
}

export function say(chapter: Chapter, message = "", isError = false): void {
  chapter.message = chapter.unheard = message;
  chapter.isError = isError;
}

export function showPlan(chapter: Chapter, plan: TrachtenbergPlan): void {
  chapter.plan = plan;
  chapter.stepIndex = 0;
}

export function openLesson(chapter: Chapter, lesson: TrachtenbergLesson): void {
  Object.assign(chapter, { lesson, tab: "demo", practice: null, carrySolved: false, helpFromPractice: false });
  showPlan(chapter, explain(lesson.examples[0], lesson.id));
  say(chapter);
}

/** False when the storage refused; the minutes go into the next save then. */
export function trachtenbergTrackTime(chapter: Chapter): boolean {
  const data = loadData();
  if (!specialModeSessionOwned(chapter, data)) return false;
  collectSpecialModeCheckpointTime(chapter, data);
  if (!Object.keys(chapter._pendingParentMinutes!).length) return true;
  if (!saveData(data)) return false;
  commitSpecialModeCheckpointTime(chapter);
  return true;
}

/** Whether this player may go on. Else the chapter closes, or says what is wrong. */
export function trachtenbergGuard(chapter: Chapter): boolean {
  if (chapter._finished) return false;
  if (!specialModeSessionOwned(chapter)) {
    stopActivity();
    menuChoixRole();
    return false;
  }
  if (!trachtenbergTrackTime(chapter)) {
    say(chapter, runtimeUi("L’enregistrement sur cet appareil a échoué. Libérez de l’espace puis réessayez."), true);
    return false;
  }
  if (verifierAccesJeuParental()) return true;
  stopActivity();
  return false;
}

/** A series was begun and is not recorded yet. */
export const isPractising = ({ practice }: Chapter): boolean => practice !== null && !practice.completed;
