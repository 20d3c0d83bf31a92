// Draws the current screen of the academy: a tab, an exercise or the results.

import { runtimeUi } from "../../core/language/runtime-texts.ts";
import { redraw, uiActionAttrs } from "../../core/screen/actions.ts";
import { isFocusPromised } from "../../core/screen/kept-focus.ts";
import { html, type Markup } from "../../core/screen/markup.ts";
import { redrawInPlace } from "../../core/screen/redraw-in-place.ts";
import { focusNewPart, renderScreen, type ScreenKind } from "../../core/screen/screen.ts";
import { noteNewView } from "../../core/screen/second-press.ts";
import { menuHubTraining } from "../../home/pages/catalogue.ts";
import { answerWithEnter } from "../../modes/puzzles/answer-with-enter.ts";
import { focusExercise, sayExercise } from "../../modes/session/exercise-parts.ts";
import { asksFirst, leaveForHome, specialModeSessionOwned } from "../../modes/session/session.ts";
import { tfxMiniLevel } from "../../modes/session/short-game.ts";
import { stats } from "../../rules/academy/room/room-record.ts";
import { type AcademySession, academyRoom, type TabId } from "./academy-session.ts";
import { academySeriesMarkup } from "./exercise-screen.ts";
import { academyMainScreen } from "./main-screen.ts";
import { academyResultsMarkup } from "./results-screen.ts";
import { type AcademyView, academyScreen, academyTab } from "./tabs.ts";

type ScreenName = "main" | "series" | "results";

interface Screen {
  like: ScreenName;
  content: (view: AcademyView) => Markup;
}

const MAIN: Screen = { like: "main", content: academyMainScreen };
const SERIES: Screen = { like: "series", content: academySeriesMarkup };
const RESULTS: Screen = { like: "results", content: academyResultsMarkup };

const screenOf = (session: AcademySession): Screen =>
  session.run && session.seriesOpen ? SERIES : session.result ? RESULTS : (academyScreen(session) ?? MAIN);

const LOOKS: Readonly<Record<ScreenName, readonly [kind: ScreenKind, className: string]>> = {
  main: ["menu", "is-near-top"],
  series: ["game", "tfx-game-screen exercise"],
  results: ["results", "tfx-play-results is-near-top"],
};

/** The screen element of each open session. Opening the academy again creates a new session. */
const screens = new WeakMap<AcademySession, HTMLElement>();
const shownScreen = (session: AcademySession): HTMLElement | undefined => {
  const screen = screens.get(session);
  return screen?.isConnected ? screen : undefined;
};

/** Draws the result of a player's step, announces it and sets the focus. */
export function renderAcademy(session: AcademySession): void {
  const isOther = refreshAcademy(session);
  const screen = shownScreen(session);
  if (isOther === undefined || !screen) return;
  placeFocus(screen, isOther);
  sayExercise(screen, session.message);
}

/**
 * Redraws the screen. Unchanged elements stay, so that nothing flickers and the 3D view is kept. Returns true when the
 * screen or tab has changed, and undefined when the academy is no longer open.
 */
export function refreshAcademy(session: AcademySession): boolean | undefined {
  if (session._finished || !specialModeSessionOwned(session)) return;
  const { like: name, content: draws } = screenOf(session);
  if (!academyTab(session.tab)) session.tab = "room";
  const room = academyRoom();
  const act: AcademyView["act"] = (step) => async () => {
    const from = shownScreen(session);
    await step(session);
    // If another screen has opened in the meantime, the player may be typing an answer there.
    if (shownScreen(session) === from) renderAcademy(session);
    else showAcademyNews(session);
  };
  const view: AcademyView = { session, room, stats: stats(room), act, does: (step) => uiActionAttrs(act(step)) };

  const before = shownScreen(session);
  const isOther = before?.dataset["academy"] !== name || before.dataset["tab"] !== session.tab;
  if (isOther) leaveAcademyTab(session);
  const content = draws(view);
  if (before?.dataset["academy"] !== name) draw(session, name, content);
  else {
    if (name === "main") redrawInPlace(before, content);
    else redraw(before, content);
    if (isOther || name !== "main") noteNewView();
    if (isOther) window.scrollTo({ top: 0, behavior: "instant" });
  }
  const screen = shownScreen(session)!;
  screen.dataset["tab"] = session.tab;
  if (name === "main") academyTab(session.tab)?.drawn?.(screen.querySelector<HTMLElement>("[data-academy-tab]")!, view);
  return isOther;
}

/** Whether the screen shows a tab, not an exercise or results. */
export const isOnTab = (session: AcademySession): boolean => shownScreen(session)?.dataset["academy"] === "main";

/** Shows a change that the player did not cause. Waits while the player uses a field or a list. */
export function showAcademyNews(session: AcademySession): void {
  if (isOnTab(session) && !document.activeElement?.matches("input, textarea, select")) refreshAcademy(session);
}

function draw(session: AcademySession, name: ScreenName, content: Markup): void {
  const [kind, className] = LOOKS[name];
  renderScreen({
    kind,
    activity: session.game.name,
    title: runtimeUi("L’Académie des Savoirs · Bêta"),
    compact: true,
    navSection: "home",
    backAction: asksFirst(() => menuHubTraining()),
    homeAction: leaveForHome,
    content: html`<section class="academy ${className}" data-academy="${name}">${content}</section>`,
  });
  const screen = document.querySelector<HTMLElement>("#app [data-academy]")!;
  screens.set(session, screen);
  listen(screen, session);
}

/** Tells the current tab, if there is one, that it is about to be removed. */
export function leaveAcademyTab(session: AcademySession): void {
  const { academy, tab } = shownScreen(session)?.dataset ?? {};
  if (academy === "main") academyTab(tab as TabId)?.left?.(session);
}

function listen(screen: HTMLElement, session: AcademySession): void {
  screen.addEventListener("change", ({ target }) => {
    if (target instanceof HTMLSelectElement && target.id === "academyLevel")
      session.niveau = tfxMiniLevel(target.value);
  });
  const remember = ({ target }: Event) => {
    const { open, dataset } = target as HTMLDetailsElement;
    // Removing an open panel also fires a toggle event.
    if (dataset["academyPanel"] && (target as Element).isConnected) session.panels[dataset["academyPanel"]] = open;
  };
  // Toggle events do not bubble.
  screen.addEventListener("toggle", remember, { capture: true });
  // The toggle event comes with a delay. Without this, a redraw in between would close the panel again.
  screen.addEventListener("click", ({ target }) => {
    const panel = (target as Element).closest("summary")?.parentElement as HTMLDetailsElement | null | undefined;
    const key = panel?.dataset["academyPanel"];
    if (key) session.panels[key] = !panel.open;
  });
  if (screen.dataset["academy"] === "series") screen.addEventListener("keydown", answerWithEnter);
  // Adding the same function again has no effect, so these listeners exist only once.
  document.addEventListener("pointerdown", closeMenu);
  document.addEventListener("focusin", closeMenu);
  screen.addEventListener("keydown", (event) => {
    const menu = screen.querySelector<HTMLDetailsElement>(".academy-more[open]");
    if (event.key !== "Escape" || !menu) return;
    event.preventDefault();
    menu.open = false;
    menu.querySelector("summary")!.focus();
  });
}

/** Closes the dock's menu and the visitor's card when the player presses or focuses something outside. */
function closeMenu(event: PointerEvent | FocusEvent): void {
  for (const menu of document.querySelectorAll<HTMLDetailsElement>(":is(.academy-more, .academy-quest)[open]")) {
    // A redraw also moves the focus, but not from inside the menu.
    const looksElsewhere = event.type === "pointerdown" || menu.contains(event.relatedTarget as Node | null);
    if (looksElsewhere && !menu.contains(event.target as Node)) menu.open = false;
  }
}

function placeFocus(screen: HTMLElement, isOther: boolean): void {
  const name = screen.dataset["academy"];
  if (name === "series") focusExercise(screen);
  // On the same tab the focus stays, unless its element was removed.
  else if (isOther || document.activeElement === document.body)
    screen.querySelector<HTMLElement>(name === "results" ? "h2" : ".said")?.focus({ preventScroll: true });
  // Waits, since the pressed button may get the focus back first.
  queueMicrotask(() => {
    if (isFocusPromised(screen)) return;
    focusNewPart(screen.querySelector("[data-academy-tab]"));
    // The room's tab has no heading that could take the focus.
    if (document.activeElement === document.body)
      screen.querySelector<HTMLElement>("[data-academy-dock][aria-pressed=true]")?.focus({ preventScroll: true });
  });
}
