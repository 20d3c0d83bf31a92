// Draws the screens. The main element contains one screen at a time, and drawing the next one stops the timers and handlers of
// the previous one.

import { runningActivity, stopActivity } from "../activity.ts";
import { clearTimer, clearUiTimeout } from "../clocks.ts";
import { t } from "../language/legacy-text.ts";
import { runtimeUi } from "../language/runtime-texts.ts";

import { getGameIconPack } from "../look/game-icons.ts";
import { renderUiIcon, renderUiLabel, uiLabelText } from "../look/icons.ts";
import { applyPlayerTheme } from "../look/player-theme.ts";
import type { NavSection } from "../neighbours.ts";
import { page } from "../page.ts";
import { getModeUiInfo } from "../record/active-mode.ts";
import { viewData } from "../record/storage.ts";
import { promoteClickableCardsToButtons, redraw, uiActionAttrs } from "./actions.ts";
import { restMascot } from "./effects.ts";
import { isLost } from "./kept-focus.ts";
import { html, type Markup } from "./markup.ts";
import { removeKeyHandler } from "./menu-keys.ts";
import { noteNewView } from "./second-press.ts";

/** A game waits for answers, and leaving it may lose something. Its results can be left at any time. */
export type ScreenKind = "menu" | "game" | "results";

export interface RenderOptions {
  /** The default is a menu. */
  kind?: ScreenKind;
  /**
   * The name of the activity that draws the screen. An activity with `ownScreensOnly` ends with the first screen of another.
   */
  activity?: string;
  /** False hides the navigation around the screen. */
  shell?: boolean;
  /** The section of the navigation to which the screen belongs. */
  navSection?: NavSection;
}

export interface ScreenOptions extends RenderOptions {
  title: Markup | string;
  navSection: NavSection;
  subtitle?: Markup | string;
  /** A French label, which is translated here. */
  heroBadge?: string;
  /** An additional class of the header, such as "hero-levels". */
  accent?: string;
  content: Markup;
  backAction?: (() => unknown) | null;
  /** Null uses the word "Back" in the current language. */
  backLabel?: string | null;
  compact?: boolean;
  homeAction?: (() => unknown) | null;
  showHome?: boolean;
}

/** The scroll position at which the player left each menu, by the menu's title. */
const places = new Map<string, number>();
const titleIn = (app: Element): string => app.querySelector("h1")?.textContent ?? "";

const shown: { kind: ScreenKind } = { kind: "menu" };

export const shownKind = (): ScreenKind => shown.kind;

/** For a game that redraws its own screen to show the results. */
export function turnIntoResults(): void {
  shown.kind = "results";
}

let goingBack: object | undefined;

export const isGoingBack = (): boolean => goingBack !== undefined;

/** Opens a previous screen at the scroll position where the player left it. Other screens open at the top. */
export async function goBack(open: () => unknown): Promise<unknown> {
  const way = {};
  goingBack = way;
  try {
    return await open();
  } finally {
    if (goingBack === way) goingBack = undefined;
  }
}

/** Replaces the screen. */
export function render(markup: Markup, options: RenderOptions & { focusTitle?: boolean } = {}): void {
  const { kind = "menu", shell = true, navSection = "", focusTitle = false } = options;
  page.closeCardLearningQuestion?.({ restoreFocus: false });
  const activity = runningActivity();
  if (activity?.ownScreensOnly && activity.name !== options.activity) stopActivity();
  page.resetPersonalizationPreview?.();
  clearTimer();
  clearUiTimeout();
  removeKeyHandler();

  const data = viewData();
  applyPlayerTheme(data);
  const inShell = Boolean(page.renderAppShell && page.shouldRenderAppShell?.({ shell }));
  const inGame = kind !== "menu";
  const app = document.getElementById("app")!;
  // Depending on the layout, the window or the main element scrolls.
  const left = { title: titleIn(app), place: window.scrollY || app.scrollTop, view: document.body.dataset["tfxView"] };
  shown.kind = kind;
  document.body.classList.add("tfx-interface");
  document.body.dataset["tfxView"] = inGame ? "game" : inShell ? "menu" : "onboarding";
  document.body.dataset["tfxShell"] = String(inShell);
  document.body.dataset["tfxIconPack"] = getGameIconPack(data);

  app.classList.toggle("opening", !app.hasChildNodes());
  noteNewView();
  if (!inGame) restMascot();
  redraw(app, inShell ? page.renderAppShell!(markup, navSection || (inGame ? "home" : "")) : markup);

  const title = titleIn(app);
  // A screen that is only redrawn, for example after a wait, was not left.
  if (left.view === "menu" && left.title !== title) places.set(left.title, left.place);
  const top = (goingBack && !inGame && places.get(title)) || 0;
  window.scrollTo({ top, left: 0, behavior: "instant" });
  app.scrollTop = top;
  promoteClickableCardsToButtons(app);
  if (focusTitle) focusHeading(app);
}

const focusHeading = (app: Element): boolean => focusFirst(app, ".tfx-content h1") || focusFirst(app, "h1");

/** For a part that replaces the pressed button: its heading gets the focus, so that users of a screen reader continue there. */
export const focusNewPart = (part: Element | null): void => {
  if (part && isLost()) focusFirst(part, "h2, h3");
};

function focusFirst(part: Element, headings: string): boolean {
  const heading = part.querySelector<HTMLElement>(headings);
  if (!heading) return false;
  heading.tabIndex = -1;
  heading.focus({ preventScroll: true });
  return true;
}

const standing = () => document.querySelector("#app .screen-shell");

/**
 * Returns a function that tells whether the current screen is still shown, so that a late reply does not change another screen.
 */
export function watchScreen(): () => boolean {
  const screen = standing();
  return () => screen === standing();
}

/** Draws a standard screen: a header with title, badge, mode and buttons, then the content. */
export function renderScreen(options: ScreenOptions): void {
  const { title, subtitle = "", accent = "", content, backAction = null, compact = false, showHome = true } = options;
  const { heroBadge = "", homeAction = () => page.menuChoixRole?.() } = options;
  const backLabel = options.backLabel ?? t("back_button");
  const home = runtimeUi("Retour à l'accueil");

  render(
    html`<div class="screen-shell ${compact && "screen-shell-compact"}">
<header class="hero-panel hero-compact animate-fade ${accent}">
${backAction && html`<button type="button" class="hero-back-btn" ${uiActionAttrs(() => goBack(backAction))} aria-label="${uiLabelText(backLabel)}">${renderUiIcon("back")}</button>`}
<div class="hero-copy">
<div class="hero-top-line">${heroBadge && html`<span class="hero-badge">${heroBadge}</span>`}<span class="hero-mode-pill">${renderUiLabel(getModeUiInfo().label)}</span></div>
<h1 class="title">${title}</h1>
${subtitle && html`<p class="subtitle">${subtitle}</p>`}
</div>
${showHome && homeAction && html`<button type="button" class="hero-home-btn" ${uiActionAttrs(homeAction)} aria-label="${home}" title="${home}">${renderUiIcon("home")}</button>`}
</header>
${content}
${backAction && html`<button type="button" class="back-btn" ${uiActionAttrs(() => goBack(backAction))}>${renderUiIcon("back")} ${renderUiLabel(backLabel.replace(/^\s*[←‹]\s*/, ""))}</button>`}
</div>`,
    { ...options, focusTitle: true },
  );
}

/** Draws a standard screen whose content is a grid of cards. */
export function renderMenuScreen({ cards, ...options }: Omit<ScreenOptions, "content"> & { cards: Markup }): void {
  renderScreen({ ...options, content: html`<div class="card-list menu-grid">${cards}</div>` });
}
