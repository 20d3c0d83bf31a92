// Goes with one screen that is played through many windows, and finds what a player would have to scroll to.
import type { BrowserContext, Frame } from "playwright-core";
import { type Look, openPage, showScreen } from "./gallery-page.ts";
import type { Owner } from "./owner.ts";

export type Size = readonly [width: number, height: number];

/** The browser has to be started with it: the page sets the size of its own window, which is a frame. */
export const FRAME_ACCESS = "--allow-file-access-from-files";

/** What the question, its answer and the way on are made of. Ways out and what is only looked up may stand below. */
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

/** A screen whose window gets another size within milliseconds. */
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

/** Each part that is out of view or lies under another one, in each of these windows, and a screen that does not open at its top. */
export const hiddenParts = (frame: Frame, sizes: readonly Size[]): Promise<string[]> =>
  frame.evaluate(
    ({ needed, sizes }) => {
      // A button that still fades in cannot be pressed yet.
      for (const animation of document.getAnimations())
        if (Number.isFinite(animation.effect!.getComputedTiming().endTime)) animation.finish();
      const played = document.querySelector(".tfx-content :is(.tfx-game-screen, .tfx-feedback)");
      const opened = played && scrollY >= 1 ? [`opens scrolled down by ${Math.round(scrollY)} px`] : [];
      // Puzzles are made for the window in which they begin: the first is seen last, for the next one to begin in it.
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
          // Half a pixel is lost in rounding.
          const out = Math.ceil(Math.max(-top, bottom - height, -left, right - width) - 0.5);
          const seen = document.elementFromPoint((left + right) / 2, bottom - 2);
          // A dialog lies above on purpose.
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
