// Draws the chapter: its lessons, the current calculation of a series, or the result of a series.

import { sentences } from "../../core/language/joined-texts.ts";
import { runtimeUi } from "../../core/language/runtime-texts.ts";
import { uiActionAttrs } from "../../core/screen/actions.ts";
import { html, type Markup } from "../../core/screen/markup.ts";
import { redrawInPlace } from "../../core/screen/redraw-in-place.ts";
import { renderScreen } from "../../core/screen/screen.ts";
import { noteNewView } from "../../core/screen/second-press.ts";
import { answerWithEnter } from "../puzzles/answer-with-enter.ts";
import { sayStep } from "../session/aloud.ts";
import { stepAloud } from "../session/exercise-parts.ts";
import { focusNext } from "../session/focus-next.ts";
import { sayResult } from "../session/result-panel.ts";
import { asksFirst, leaveForHome, specialModeSessionOwned } from "../session/session.ts";
import { type Chapter, type ChapterTab, type ChapterView, isPractising } from "./chapter.ts";
import { trachtenbergApplyNumber, trachtenbergChooseLesson, trachtenbergTab } from "./demonstration.ts";
import { demonstrationMarkup } from "./demonstration-screen.ts";
import { LESSONS } from "./lessons.ts";
import { CALCULATIONS, trachtenbergValidateCarry } from "./practice.ts";
import { practiceMarkup } from "./practice-screen.ts";
import { presentTrachtenberg } from "./step-words.ts";
import { menuAstucesCalcul } from "./tips.ts";

/** The calculation is shown as a game, without the navigation. */
const viewNameOf = (chapter: Chapter) => {
  // The demonstration counts as a lesson even while a series is waiting behind it, for example
  // when help was opened from an exercise. The name decides which frame is used and whether the
  // page can be kept.
  if (chapter.tab === "demo" || !chapter.practice) return "lesson";
  return isPractising(chapter) ? "question" : "results";
};

/**
 * For each view, the kind of screen and an additional class of its section.
 */
const VIEWS = {
  lesson: ["menu", ""],
  question: ["game", "tfx-game-screen"],
  results: ["results", "tfx-play-results"],
} as const;

export function renderTrachtenberg(chapter: Chapter): void {
  // Steps are asynchronous. One that ends after the chapter was finished, or after another session
  // took over, must not draw over the screen that is shown by then.
  if (chapter._finished || !specialModeSessionOwned(chapter)) return;
  // Wraps a step for a button or an event: remember the state, wait for the step, redraw, then
  // scroll. The step changes the chapter itself, and its return value is not used.
  const act: ChapterView["act"] = (step) => async () => {
    // A shallow copy is enough, because a new plan replaces the old object and the comparison in
    // bringIntoView is by identity. Without the copy, before and after would be the same object
    // and no change would be seen.
    const before = { ...chapter, view: viewNameOf(chapter) };
    await step(chapter);
    renderTrachtenberg(chapter);
    bringIntoView(before, chapter);
  };
  const view: ChapterView = { chapter, act, does: (step) => uiActionAttrs(act(step)) };
  const name = viewNameOf(chapter);
  const content = chapterMarkup(view);
  // When the same view is already on the page, just its content is replaced and its listeners
  // stay. Another view gets a whole new screen, with its own title, frame and listeners.
  const shown = document.querySelector<HTMLElement>(`#app [data-multiply="${name}"]`);
  if (shown) redrawInPlace(shown, content);
  else {
    const [kind, className] = VIEWS[name];
    renderScreen({
      kind,
      activity: "trachtenberg",
      title: runtimeUi("La méthode Trachtenberg"),
      subtitle: runtimeUi("Des multiplications rapides, expliquées pas à pas."),
      heroBadge: runtimeUi("Aide au calcul"),
      navSection: "home",
      backAction: asksFirst(menuAstucesCalcul),
      homeAction: leaveForHome,
      content: html`<section class="multiply ${className}" data-multiply="${name}">${content}</section>`,
    });
    // Called just for a new section. Calling it after a redraw in place as well would run a step
    // twice for one key press.
    listen(document.querySelector<HTMLElement>("[data-multiply]")!, view);
  }
  const field = document.querySelector<HTMLInputElement>("#trachtenbergNumber");
  // After an error the typed number stays, so that it can be corrected.
  if (field && !chapter.isError) field.value = String(chapter.plan.number);
  placeFocus();
  speak(chapter);
}

/** Announces the result of the last step and the next calculation, each only once. */
function speak(chapter: Chapter): void {
  const screen = document.querySelector("[data-multiply]")!;
  const { practice, unheard } = chapter;
  // Emptied before the view is known, so a message that is not spoken in this view does not turn
  // up later in another one.
  chapter.unheard = "";
  const name = viewNameOf(chapter);
  if (name === "results") return void sayResult();
  if (name === "lesson" || !practice) return void sayStep(screen, unheard, "");
  const { plans, index, answered } = practice;
  const { number, multiplier, result } = plans[index]!;
  const sum = `${number} × ${multiplier}`;
  // After a right answer the whole equation is spoken, such as "23 × 11 = 253", in place of the
  // stored message. Before it, the message is followed by the position in the series and the
  // calculation to solve.
  if (answered) sayStep(screen, sentences(runtimeUi("Exact !"), `${sum} = ${result}`), "");
  else sayStep(screen, unheard, sentences(stepAloud(index + 1, CALCULATIONS), sum));
}

function chapterMarkup(view: ChapterView): Markup {
  const { chapter, does } = view;
  // The pressed state of a lesson button compares objects, so `chapter.lesson` has to be an entry
  // of LESSONS itself and not a copy.
  const { lesson, tab, message, isError } = chapter;
  const tabs: readonly (readonly [ChapterTab, string])[] = [
    ["demo", runtimeUi("Comprendre pas à pas")],
    ["practice", runtimeUi("M’entraîner")],
  ];
  return html`<header class="multiply-intro"><p class="panel-kicker">${runtimeUi("Comprendre, observer, essayer")}</p>
<h2>${runtimeUi("Une multiplication, de petits calculs sur les chiffres")}</h2>
<p>${runtimeUi("La méthode Trachtenberg est un système de calcul rapide, imaginé par l’ingénieur Jakow Trachtenberg.")} ${runtimeUi("Ce chapitre présente neuf règles de multiplication, avec les voisins de droite et les retenues.")}</p>
<p class="panel-desc">${runtimeUi("Un atelier facultatif : progressez à votre rythme. Pour les plus jeunes, découvrez les premières règles avec un adulte après les additions et les retenues.")}</p></header>
<div class="multiply-lessons" role="group" aria-label="${runtimeUi("Règles de multiplication")}">${LESSONS.map(
    (one, i) =>
      html`<button type="button" class="mini-action-btn" aria-pressed="${String(one === lesson)}" ${does((open) => trachtenbergChooseLesson(open, one))}><small>${String(i + 1).padStart(2, "0")}</small><strong class="num">× ${one.multiplier}</strong><span>${presentTrachtenberg(one).title}</span></button>`,
  )}</div>
<div class="network-actions multiply-tabs" role="group" aria-label="${runtimeUi("Étapes du chapitre")}">${tabs.map(
    ([id, label]) =>
      html`<button type="button" class="mini-action-btn" aria-pressed="${String(id === tab)}" ${does((open) => trachtenbergTab(open, id))}>${label}</button>`,
  )}</div>
<div class="multiply-content"><p class="multiply-said ${isError && "is-error"}">${message}</p>
${tab === "demo" ? demonstrationMarkup(view) : practiceMarkup(view)}</div>`;
}

/**
 * The listeners sit on the section and not on the fields, so they also serve fields that a later
 * redraw puts in.
 */
function listen(screen: HTMLElement, { act }: ChapterView): void {
  screen.addEventListener("keydown", (event) => {
    const { target } = event;
    if (!(target instanceof HTMLInputElement)) return;
    // The answer field leaves the key to answerWithEnter. In the number field, Enter that confirms
    // text from an input method is not taken as the end of the number.
    if (target.id === "trachtenbergAnswer") answerWithEnter(event);
    else if (target.id === "trachtenbergNumber" && event.key === "Enter" && !event.isComposing)
      void act((chapter) => trachtenbergApplyNumber(chapter, target.value))();
  });
  screen.addEventListener("submit", (event) => {
    // Without this the browser would send the form and load a page. The fields are read at once,
    // before the step waits for anything.
    event.preventDefault();
    const typed = new FormData(event.target as HTMLFormElement);
    void act((chapter) => trachtenbergValidateCarry(chapter, String(typed.get("digit")), String(typed.get("carry"))))();
  });
  screen.addEventListener("change", ({ target }) => {
    // Whichever list is changed in this section, its value becomes the number of digits. A second
    // list would need a test of its own here.
    if (target instanceof HTMLSelectElement)
      void act((chapter) => {
        chapter.digits = Number(target.value) as Chapter["digits"];
      })();
  });
}

/** The changed part may be outside the window. A step is scrolled into view together with the button for the next one. */
function bringIntoView(before: Chapter & { view: string }, now: Chapter): void {
  // A change of view, tab or lesson shows the chapter from the start of its content. Within the
  // same lesson just the step is moved, and no further than needed.
  const isNew = before.view !== viewNameOf(now) || before.tab !== now.tab || before.lesson !== now.lesson;
  const [selector, block] = isNew
    ? ([".multiply-content", "start"] as const)
    : ([".multiply-step", "nearest"] as const);
  // When only the message has changed, as after an error, the window stays where it is.
  if (isNew || before.plan !== now.plan || before.stepIndex !== now.stepIndex)
    document.querySelector(selector)?.scrollIntoView({ block, behavior: "instant" });
}

function placeFocus(): void {
  const screen = document.querySelector("[data-multiply]")!;
  // Focus does not scroll here, because bringIntoView decides the position afterwards.
  const focus = (selector: string) => screen.querySelector<HTMLElement>(selector)?.focus({ preventScroll: true });
  const next = screen.querySelector<HTMLElement>(".multiply-next");
  // The button for going on has priority over the answer field, so that the keyboard can continue
  // at once after a solved calculation.
  if (next) {
    noteNewView();
    return void focusNext(next);
  }
  if (screen.querySelector("#trachtenbergAnswer")) return void focus("#trachtenbergAnswer");
  // The pressed button may have been disabled or removed.
  const { activeElement } = document;
  // Focus that is still on a usable element is left alone, so a step button can be pressed
  // repeatedly. At the last step the button becomes disabled, and the heading of the step takes
  // the focus instead.
  if (activeElement === document.body || activeElement?.matches(":disabled")) focus("[tabindex='-1']");
}
