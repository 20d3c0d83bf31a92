// Makes a game fit into the window, whatever its height: question, answer and continue button are visible without scrolling. If
// the game is too high, its parts become smaller one after the other. `--tight` says how much; `look/play.css` defines what
// that means for each part.

import { viewsShown } from "./second-press.ts";

const STEPS = 18;
/**
 * The groups of parts, in the order in which they shrink. The body names those that have begun to, so that style sheets can
 * hide less important parts.
 */
const ORDER = ["air", "aside", "ask"] as const;

/** Links to other pages and reference material may be below the window. */
const LATER = ".may-follow";

let given = 0;
let view = 0;

function give(steps: number): void {
  if (steps === given) return;
  given = steps;
  const { dataset, style } = document.body;
  style.setProperty("--tight", String(steps / STEPS));
  if (steps) dataset["gives"] = ORDER.filter((_, i) => steps > (i * STEPS) / ORDER.length).join(" ");
  else delete dataset["gives"];
}

function isWhole(played: Element): boolean {
  const parts = [...played.children].filter((part) => !part.matches(LATER));
  const lowest = Math.max(...parts.map((part) => part.getBoundingClientRect().bottom));
  // Positions are rounded by up to half a pixel.
  return lowest + window.scrollY <= document.documentElement.clientHeight + 0.5;
}

/** The latest values for each kind of screen, the newest first. The next question mostly needs one of them. */
const givenLately = new Map<string, readonly number[]>();
const REMEMBERED = 3;

/**
 * Finds the smallest value with which the game fits, but at least `least`: while a question is shown, nothing grows under the
 * player's finger.
 */
function shareHeight(least: number): void {
  const played = document.querySelector(".tfx-content :is(.tfx-game-screen, .tfx-feedback)");
  if (!played) {
    give(0);
    return;
  }
  const lately = givenLately.get(played.className) ?? [];
  // Each attempt makes the browser lay out the whole page. A value is right if the game fits with it but not with one less.
  const guesses = [...lately, least].flatMap((steps) => [steps - 1, steps]);
  let [enough, tooLittle] = [STEPS, least - 1];
  while (enough - tooLittle > 1) {
    const isOpen = (steps: number) => tooLittle < steps && steps < enough;
    const next = guesses.find(isOpen) ?? Math.floor((enough + tooLittle) / 2);
    give(next);
    if (isWhole(played)) enough = next;
    else tooLittle = next;
  }
  give(enough);
  givenLately.set(played.className, [enough, ...lately.filter((steps) => steps !== enough)].slice(0, REMEMBERED));
}

const shareAnew = () => shareHeight(0);

/**
 * Scrolls only as far as necessary to show these parts. It waits until `shareWindow` has adapted the sizes, because before that
 * the page is higher and would stay scrolled.
 */
export const bringIntoView = (...parts: readonly (Element | null | undefined)[]): void =>
  queueMicrotask(() => {
    for (const part of parts) part?.scrollIntoView({ block: "nearest" });
  });

/** Scrolling needs a layout of the page, which exists a moment later anyway. */
export const scrollToTop = (): void => queueMicrotask(() => window.scrollTo({ top: 0, left: 0, behavior: "instant" }));

/** Adapts the sizes after each change of the page or the window, before the browser paints. */
export function shareWindow(app: Element): void {
  const drawn = new MutationObserver((changes) => {
    // The clock changes the page ten times a second without changing its height.
    if (changes.every(({ target }) => (target as Element).closest?.(".clock"))) return;
    const isSame = view === viewsShown();
    view = viewsShown();
    shareHeight(isSame ? given : 0);
  });
  drawn.observe(app, { childList: true, subtree: true, attributeFilter: ["hidden", "open"] });
  window.addEventListener("resize", shareAnew);
  document.fonts.addEventListener("loadingdone", shareAnew);
}
