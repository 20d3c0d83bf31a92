// The state of the open chapter, and the checks before each action. The time counts for the parents' limit, so every action
// books it first.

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

/** A series of five multiplications with one rule. */
export interface PracticeRun {
  plans: readonly TrachtenbergPlan[];
  /** The index of the current calculation. */
  index: number;
  answered: boolean;
  /** For each solved calculation, whether it was right at once and without help. */
  firstTry: boolean[];
  hadError: boolean;
  questionAssisted: boolean;
  /** Help was used for at least one calculation. */
  assisted: boolean;
  /** The result has been saved. */
  completed: boolean;
  /** The session under which the result is saved. */
  record: SpecialModeSession & { _learningProgressId: string };
}

export interface Chapter extends SpecialModeSession {
  lesson: TrachtenbergLesson;
  tab: ChapterTab;
  /** The multiplication that the demonstration explains. */
  plan: TrachtenbergPlan;
  stepIndex: number;
  /** The number of digits for practice. */
  digits: 2 | 3 | 4;
  niveau: Niveau;
  practice: PracticeRun | null;
  carrySolved: boolean;
  message: string;
  /** The message, until it has been announced. */
  unheard: string;
  isError: boolean;
  /** True when the demonstration explains the current calculation of the series. */
  helpFromPractice: boolean;
}

type Act = (chapter: Chapter) => unknown;

/** The data from which the parts of the screen are drawn. */
export interface ChapterView {
  chapter: Chapter;
  /** Returns a function that performs a step and redraws the chapter. */
  act: (step: Act) => () => Promise<void>;
  /** The same as attributes for a button. */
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

/** Returns false when the storage is full. The next save then contains the time. */
export function trachtenbergTrackTime(chapter: Chapter): boolean {
  const data = loadData();
  if (!specialModeSessionOwned(chapter, data)) return false;
  collectSpecialModeCheckpointTime(chapter, data);
  if (!Object.keys(chapter._pendingParentMinutes!).length) return true;
  if (!saveData(data)) return false;
  commitSpecialModeCheckpointTime(chapter);
  return true;
}

/** Whether the player may continue. If not, the chapter closes or shows the reason. */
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

/** True while a series has begun and is not saved yet. */
export const isPractising = ({ practice }: Chapter): boolean => practice !== null && !practice.completed;
