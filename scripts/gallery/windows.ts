// Shows one screen in windows of many sizes, and finds parts that a player could only reach by scrolling.
import type { BrowserContext, Frame } from "playwright-core";
import { type Look, openPage, showScreen } from "./gallery-page.ts";
import type { Owner } from "./owner.ts";

export type Size = readonly [width: number, height: number];

/** A flag for starting the browser. The page contains a frame as its window, whose size it can change. */
export const FRAME_ACCESS = "--allow-file-access-from-files";

/** Selectors of the question, its answer and the button to continue. Other buttons and help may be below the window. */
const NEEDED = [
  ...[
    ".question-text",
    ".series-ask",
    ".answer-input",
    ".numpad",
    ".numpad-btn",
    ".validate-btn",
    ".mini-action-btn",
    ".tile",
    ".choice",
  ],
  ...[".tfx-play-memory-card", ".fusion-tiles", ".fusion-powers", ".sudoku-board", ".sudoku-keys", ".cm-grid"],
  ...[".cm-numbers", ".conquest-board .cells"],
].join();

/** Opens a screen in a frame, whose size can be changed within milliseconds. */
export async function openWindow(
  context: BrowserContext,
  address: string,
  [name, owner]: readonly [name: string, owner: Owner],
  look: Look = {},
): Promise<Frame> {
  const page = await openPage(context, owner, look);
  await page.goto(new URL("window.html", address).href);
  const frame = page.frames()[1]!;
  await frame.waitForFunction(() => "gallery" in globalThis);
  await showScreen(frame, name);
  return frame;
}

/** Returns each part that is hidden or covered in one of these sizes, and reports a screen that does not open at its top. */
export const hiddenParts = (frame: Frame, sizes: readonly Size[]): Promise<string[]> =>
  frame.evaluate(
    ({ needed, sizes }) => {
      // Ends all animations, because a button that fades in cannot be pressed yet.
      for (const animation of document.getAnimations())
        if (Number.isFinite(animation.effect!.getComputedTiming().endTime)) animation.finish();
      const played = document.querySelector(".tfx-content :is(.tfx-game-screen, .tfx-feedback)");
      const opened = played && scrollY >= 1 ? [`opens scrolled down by ${Math.round(scrollY)} px`] : [];
      // Puzzles are laid out for the window in which they start. The first size is checked last, so that the next puzzle starts
      // in it.
      const hidden = [...sizes.slice(1), sizes[0]!].flatMap(([width, height]) => {
        Object.assign((frameElement as HTMLElement).style, { width: `${width}px`, height: `${height}px` });
        dispatchEvent(new Event("resize"));
        scrollTo(0, 0);
        const found = new Map<string, number>();
        for (const part of played?.querySelectorAll<HTMLElement>(needed) ?? []) {
          const { top, bottom, left, right } = part.getBoundingClientRect();
          if (
            !part.checkVisibility({ visibilityProperty: true }) ||
            right - left < 2 ||
            part.matches(`.may-follow *, .question-text *, [data-gives~="ask"] .sudoku-actions *`)
          )
            continue;
          // Ignores half a pixel, which comes from rounding.
          const out = Math.ceil(Math.max(-top, bottom - height, -left, right - width) - 0.5);
          const seen = document.elementFromPoint((left + right) / 2, bottom - 2);
          // A dialog covers the screen on purpose.
          const isCovered =
            out < 1 && !part.contains(seen) && !seen?.contains(part) && !seen?.closest("dialog, [role=dialog]");
          const name = part.className.split(" ")[0]!;
          if (out >= 1 || isCovered) found.set(name, Math.max(found.get(name) ?? 0, out));
        }
        const faults = [...found].map(([name, out]) => (out > 0 ? `${name} by ${out} px` : `${name} is covered`));
        const wider = document.documentElement.scrollWidth - document.documentElement.clientWidth;
        if (played && wider > 0) faults.push(`the page is ${wider} px wider`);
        return faults.length ? [`${width}×${height}: ${faults.join(", ")}`] : [];
      });
      return [...opened, ...hidden];
    },
    { needed: NEEDED, sizes },
  );
