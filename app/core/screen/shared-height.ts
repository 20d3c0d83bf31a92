// Whatever is played stands whole in the window, whichever it is: question, answer and the way on. Where it would be
// higher, its parts give way one after the other. One number says how far; `look/play.css` says what it means to each.

import { viewsShown } from "./second-press.ts";

const STEPS = 18;
/** Each says from when on it gives way, so that a sheet can leave out what only accompanies. */
const ORDER = ["air", "aside", "ask"] as const;

/** Ways out, and what is only looked up, may stand below the window. */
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
  // Half a pixel is lost in rounding.
  return lowest + window.scrollY <= document.documentElement.clientHeight + 0.5;
}

/** What each kind of screen had to give last time: the next question mostly needs the same. */
const lastGiven = new Map<string, number>();

/** The least that its parts have to give. While a question is looked at, none of them grows under the finger. */
function shareHeight(least: number): void {
  const played = document.querySelector(".tfx-content :is(.tfx-game-screen, .tfx-feedback)");
  if (!played) {
    give(0);
    return;
  }
  let [enough, tooLittle] = [STEPS, least - 1];
  const last = lastGiven.get(played.className) ?? least;
  // Each try lays out the whole page. Most often one step less is too little, and then the last answer holds.
  let next = Math.max(least, last - 1);
  for (;;) {
    give(next);
    if (isWhole(played)) enough = next;
    else tooLittle = next;
    if (enough - tooLittle < 2) break;
    next = next < last && next === tooLittle ? last : Math.floor((enough + tooLittle) / 2);
  }
  give(enough);
  lastGiven.set(played.className, enough);
}

const shareAnew = () => shareHeight(0);

/**
 * Scrolls no further than these parts need. The window is shared right after the page has changed: until then the page is
 * higher, and would stay scrolled down for nothing.
 */
export const bringIntoView = (...parts: readonly (Element | null | undefined)[]): void =>
  queueMicrotask(() => {
    for (const part of parts) part?.scrollIntoView({ block: "nearest" });
  });

/** Scrolling lays out the page. Later in the same moment that has been done. */
export const scrollToTop = (): void => queueMicrotask(() => window.scrollTo({ top: 0, left: 0, behavior: "instant" }));

/** Sizes are settled before anything is painted: after each change of the page, and with its window. */
export function shareWindow(app: Element): void {
  const drawn = new MutationObserver((changes) => {
    // The clock writes ten times a second.
    if (changes.every(({ target }) => (target as Element).closest?.(".clock"))) return;
    const isSame = view === viewsShown();
    view = viewsShown();
    shareHeight(isSame ? given : 0);
  });
  drawn.observe(app, { childList: true, subtree: true, attributeFilter: ["hidden", "open"] });
  window.addEventListener("resize", shareAnew);
  document.fonts.addEventListener("loadingdone", shareAnew);
}
