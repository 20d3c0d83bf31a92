// A short lesson before the first sudoku and the first fusion. It is no game: it brings no score, no experience and no entry in
// the history. Only its play time counts, for the parents' limit.

import { startActivity, stopActivity } from "../../core/activity.ts";
import { sentences } from "../../core/language/joined-texts.ts";
import { runtimeUi } from "../../core/language/runtime-texts.ts";
import { renderUiIcon } from "../../core/look/icons.ts";
import { page } from "../../core/page.ts";
import { isStorageRecord } from "../../core/record/record-shapes.ts";
import type { SavedData } from "../../core/record/saved-data-types.ts";
import { loadData, saveData, viewData } from "../../core/record/storage.ts";
import { uiActionAttrs } from "../../core/screen/actions.ts";
import { html, type Markup } from "../../core/screen/markup.ts";
import { redrawInPlace } from "../../core/screen/redraw-in-place.ts";
import { focusNewPart, renderScreen } from "../../core/screen/screen.ts";
import { verifierAccesJeuParental } from "../../game/stand-ins.ts";
import { menuHubTraining } from "../../home/pages/catalogue.ts";
import { sayStep } from "../session/aloud.ts";
import { answerWithEnter } from "./answer-with-enter.ts";
import { makeWay } from "./make-way.ts";
import {
  type Lesson,
  newLesson,
  nextActivityTutorialStep,
  stepsOf,
  type TutorialActivity,
} from "./tutorial-lessons.ts";
import { fusionLesson, sudokuLesson, type Try } from "./tutorial-views.ts";

/** The value stored for a completed lesson. */
const ACTIVITY_TUTORIAL_VERSION = 1;
/**
 * Profile key that holds the completed lessons by activity, for example { sudoku: 1 }.
 */
const SEEN = "activityTutorials";

/**
 * Functions rather than plain strings, so that the text is looked up when a lesson is drawn and
 * not when the module loads.
 */
const NAMES: Readonly<Record<TutorialActivity, () => string>> = {
  sudoku: () => runtimeUi("Sudoku"),
  fusion: () => runtimeUi("Fusion Glimmerkins"),
};

/**
 * State of one open lesson. The activity handlers, the page listeners and the buttons all share
 * this one object, and each opening creates a new one.
 */
interface Tutorial {
  lesson: Lesson;
  /**
   * Taken from ownerOf when the lesson opens. isCurrent compares it with the player in the record
   * at that moment.
   */
  owner: string;
  onComplete: () => unknown;
  /**
   * Set once on stopping and never reset, so a late press on a button of the old screen has no
   * effect on the record.
   */
  isClosed: boolean;
  /** The start of the time that is not booked yet, or null while the page is hidden. */
  clock: number | null;
  /** Earlier time that could not be saved. */
  pendingMs: number;
}

/**
 * The comparison is strict: a missing profile entry or any other stored value counts as not seen.
 * Raising the constant would therefore show the lesson once more to everyone.
 */
const hasSeenActivityTutorial = (activity: TutorialActivity, { profile }: Readonly<SavedData>): boolean =>
  profile[SEEN]?.[activity] === ACTIVITY_TUTORIAL_VERSION;

/** Returns true when the lesson is shown instead of the menu. */
export function maybeShowActivityTutorial(activity: TutorialActivity, onComplete: () => unknown): boolean {
  if (hasSeenActivityTutorial(activity, viewData())) return false;
  showActivityTutorial(activity, onComplete);
  return true;
}

/**
 * Opens the lesson without asking whether it has been seen. When makeWay refuses, it returns false
 * before anything is created or registered.
 */
export function showActivityTutorial(activity: TutorialActivity, onComplete: () => unknown): boolean {
  if (!makeWay()) return false;
  const tutorial: Tutorial = {
    lesson: newLesson(activity),
    owner: ownerOf(viewData()),
    onComplete,
    isClosed: false,
    clock: performance.now(),
    pendingMs: 0,
  };
  // One controller removes both page listeners. It can be passed directly as their options,
  // because addEventListener only reads its `signal` property.
  const closed = new AbortController();
  startActivity({
    name: "tutorial",
    leave() {
      stopActivity();
      return true;
    },
    ownScreensOnly: true,
    stop() {
      // Must come before isClosed is set, since isCurrent is false from then on and the last
      // stretch of time would be lost. If another player has taken over, nothing is booked, so the
      // time does not count against them.
      if (isCurrent(tutorial)) bookTime(tutorial);
      tutorial.isClosed = true;
      closed.abort();
    },
  });
  addEventListener("pagehide", () => stopActivity(), closed);
  document.addEventListener("visibilitychange", () => lookAway(tutorial), closed);
  open(tutorial);
  return true;
}

/**
 * Hiding the page books the time so far and leaves the clock at null, so hidden time is not
 * counted. A failed save can be ignored here because the time stays in pendingMs. On return the
 * clock starts afresh and mayGoOn repeats its checks, as the player or the remaining time may have
 * changed meanwhile.
 */
function lookAway(tutorial: Tutorial): void {
  if (document.hidden) return void bookTime(tutorial);
  tutorial.clock = performance.now();
  mayGoOn(tutorial);
}

/** Identifies the player of the lesson. The result is only used for comparisons. */
function ownerOf({ profile, settings }: Readonly<SavedData>): string {
  const { playerId, recoveryCode, studentName, teacherName } = profile;
  // The prefixes keep a playerId and a recoveryCode with the same characters apart.
  if (playerId) return `player:${playerId}`;
  if (recoveryCode) return `local:${recoveryCode}`;
  // Without any id, the names and the user type have to do. JSON keeps their borders, so "ab", "c"
  // and "a", "bc" give different results, and a missing value counts as an empty text.
  return JSON.stringify([studentName, teacherName, settings.userType].map((value) => value ?? ""));
}

const isCurrent = ({ isClosed, owner }: Tutorial): boolean => !isClosed && owner === ownerOf(viewData());

/** Returns false when the time could not be saved. It is then added to the next attempt. */
function bookTime(tutorial: Tutorial): boolean {
  const now = performance.now();
  // With 3000 ms pending, the clock at 10000 and now at 14000, the duration is 7000 ms.
  const duration = tutorial.pendingMs + (tutorial.clock === null ? 0 : now - tutorial.clock);
  // The clock moves on before the save is tried. If the save fails, only the old duration becomes
  // pending, and the next attempt counts no moment twice.
  tutorial.clock = document.hidden ? null : now;
  tutorial.pendingMs = 0;
  // Without a function to book the time there is nothing to save, and the lesson may go on.
  if (duration <= 0 || !page.enregistrerTempsJeuParental) return true;
  const data = loadData();
  // The start is moved back by the whole duration, which includes the pending time: 14000 - 7000 =
  // 7000 in the example above.
  page.enregistrerTempsJeuParental(now - duration, data);
  if (saveData(data)) return true;
  tutorial.pendingMs = duration;
  return false;
}

/** Checked before every step: the same player must be signed in, the time must be saved, and there must be time left today. */
function mayGoOn(tutorial: Tutorial): boolean {
  if (!isCurrent(tutorial)) {
    // stopActivity takes no lesson as argument. Called for a lesson that is already closed, it
    // could end whatever has started since.
    if (!tutorial.isClosed) stopActivity();
    return false;
  }
  if (!bookTime(tutorial)) {
    tutorial.lesson.message = runtimeUi("La sauvegarde du temps n’a pas abouti. Réessayez avant de continuer.");
    // Draws the message itself, because the callers simply stop when they get false.
    show(tutorial);
    return false;
  }
  // Asked last, after the time up to now has been booked.
  return verifierAccesJeuParental();
}

/** Stores that the lesson is done, so that its menu opens directly from now on. */
function finishActivityTutorial(tutorial: Tutorial): boolean {
  if (!mayGoOn(tutorial)) return false;
  const { lesson, onComplete } = tutorial;
  // Loaded only after mayGoOn, which may have saved play time itself. Data loaded earlier would
  // overwrite that time.
  const data = loadData();
  const seen = data.profile[SEEN];
  // Keeps the entry of the other activity: { fusion: 1 } becomes { fusion: 1, sudoku: 1 }. A
  // stored value of the wrong shape is dropped, as spreading false adds nothing.
  data.profile[SEEN] = { ...(isStorageRecord(seen) && seen), [lesson.activity]: ACTIVITY_TUTORIAL_VERSION };
  // The lesson stays open with the message, so the same button can be pressed again.
  if (!saveData(data)) {
    lesson.message = runtimeUi("Le choix n’a pas pu être enregistré. Vous pouvez réessayer.");
    show(tutorial);
    return false;
  }
  stopActivity();
  // The limit is checked again after stopping. If it refuses, the lesson remains stored as done,
  // but onComplete is not called.
  if (!verifierAccesJeuParental()) return false;
  onComplete();
  return true;
}

/**
 * Leaves without storing the lesson as done, so maybeShowActivityTutorial will offer it again.
 */
function quitterActivityTutorial(): void {
  stopActivity();
  menuHubTraining();
}

// ---- screen

function open(tutorial: Tutorial): void {
  const { lesson } = tutorial;
  renderScreen({
    kind: "game",
    activity: "tutorial",
    title: runtimeUi("{v0} — premiers pas", { v0: NAMES[lesson.activity]() }),
    subtitle: runtimeUi("Quelques gestes pour comprendre, à votre rythme."),
    heroBadge: runtimeUi("Initiation"),
    accent: "hero-series",
    navSection: "home",
    backAction: quitterActivityTutorial,
    content: html`<section class="tfx-game-screen lesson" data-activity-tutorial="${lesson.activity}">${contentOf(tutorial)}</section>`,
  });
  const screen = document.querySelector<HTMLElement>(".lesson")!;
  // Added once to the section. show only passes new content for the inside of that section.
  screen.addEventListener("keydown", answerWithEnter);
  sayTask(screen);
}

/** Reads the target or the instruction aloud, because only the heading gets the focus. */
function sayTask(screen: Element): void {
  const parts = [...screen.querySelectorAll(".fusion-goal, .lesson-body h2 + p")];
  // sayStep remembers the last task of this section, so a redraw with the same task is not read
  // again. The message needs no mention here, because its paragraph is a live region.
  sayStep(screen, "", sentences(...parts.map(({ textContent }) => textContent)));
}

/**
 * Does nothing when the lesson is no longer on the screen. `focus` is a selector within the new
 * content, and a selector without a match is ignored.
 */
function show(tutorial: Tutorial, focus = ""): void {
  const screen = document.querySelector("[data-activity-tutorial]");
  if (!screen) return;
  redrawInPlace(screen, contentOf(tutorial));
  if (focus) screen.querySelector<HTMLElement>(focus)?.focus({ preventScroll: true });
  focusNewPart(screen);
  sayTask(screen);
}

function contentOf(tutorial: Tutorial): Markup {
  const { lesson } = tutorial;
  const { step, solved, message, activity } = lesson;
  const steps = stepsOf(lesson);
  // The step goes one past the last exercise: with three steps, 0 to 2 are exercises and 3 is the
  // closing panel.
  const isOver = step === steps;
  // A solved step counts before the player moves on: at step 1 of 3, solved, the bar shows 2 of 3
  // while the label also reads 2 / 3.
  const done = step + (solved ? 1 : 0);
  const isSudoku = activity === "sudoku";
  // Wraps each action of the lesson views, so that none changes the lesson unless mayGoOn agrees.
  // The action may return the selector of the element to focus.
  const attempt: Try = (act) => () => {
    if (mayGoOn(tutorial)) show(tutorial, act(lesson) ?? "");
  };
  // The finish button only exists on the closing panel. After earlier steps the selector finds
  // nothing, and focusNewPart alone decides.
  const advance = attempt((now) => {
    nextActivityTutorialStep(now);
    return ".lesson-finish";
  });
  // Serves both the button that skips the lesson and the one on the closing panel, so skipping
  // also stores it as done.
  const finish = () => finishActivityTutorial(tutorial);

  return html`<div class="lesson-progress num"><span>${isOver ? steps : step + 1} / ${steps}</span><span class="tally" style="--of:${steps}" role="progressbar" aria-label="${runtimeUi("Coups expliqués")}" aria-valuemin="0" aria-valuemax="${steps}" aria-valuenow="${done}"><span style="inline-size:${(100 * done) / steps}%"></span></span>
<span>${isSudoku ? runtimeUi("Deux cases pour découvrir les règles") : runtimeUi("Trois combinaisons pour comprendre")}</span></div>
<div class="lesson-body" data-key="${isOver ? "over" : step}">${isOver ? overPanel(isSudoku, finish) : (isSudoku ? sudokuLesson : fusionLesson)(lesson, attempt)}</div>
<p class="lesson-status" role="status" aria-live="polite" data-answer="${message && (solved ? "right" : "wrong")}">${message && html`<span class="verdict-mark">${renderUiIcon(solved ? "check" : "info")}</span><span>${message}</span>`}</p>
<div class="network-actions"><span>${solved && html`<button type="button" class="validate-btn lesson-next" ${uiActionAttrs(advance)}>${step + 1 === steps ? runtimeUi("J’ai compris") : runtimeUi("Continuer")}</button>`}</span>
<span>${!isOver && html`<button type="button" class="text-btn" ${uiActionAttrs(finish)}>${runtimeUi("Je connais déjà")}</button>`}</span>
<button type="button" class="text-btn" ${uiActionAttrs(quitterActivityTutorial)}>${runtimeUi("Quitter l’initiation")}</button></div>`;
}

function overPanel(isSudoku: boolean, finish: () => unknown): Markup {
  // Name and text are joined without a space, which is why the texts below begin with one.
  const power = (icon: string, name: string, text: string) =>
    html`<li>${renderUiIcon(icon)}<span><strong>${name}</strong>${text}</span></li>`;
  return html`<div class="lesson-over"><span class="verdict-mark">${renderUiIcon("check")}</span>
<h2>${runtimeUi("Les bases sont en place.")}</h2>
${
  isSudoku
    ? html`<p>${runtimeUi("Une fois chaque nombre dans la ligne, dans la colonne et dans le bloc. Vous pouvez maintenant choisir votre grille.")}</p>`
    : html`<p>${runtimeUi("Atteindre la cible déclenche une attaque. Une autre fusion prépare le plateau pour la suite.")}</p>
<ul class="lesson-powers">${power("trash", runtimeUi("Libérer"), runtimeUi(" retire une tuile pour faire de la place."))}
${power("refresh", runtimeUi("Renouveler"), runtimeUi(" change le nombre d’une tuile."))}
${power("shield", runtimeUi("Bouclier"), runtimeUi(" protège une vie lors de la prochaine erreur."))}</ul>`
}
<p class="panel-desc">${runtimeUi("Cette initiation n’ajoute ni score, ni XP, ni carte à votre collection.")}</p>
<button type="button" class="validate-btn lesson-finish" ${uiActionAttrs(finish)}>${isSudoku ? runtimeUi("Choisir ma grille") : runtimeUi("Préparer mon expédition")}</button></div>`;
}
