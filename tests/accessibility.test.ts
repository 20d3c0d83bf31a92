// Checks every screen in both themes, on a computer and a phone, for screen readers, readable colours and large enough buttons.
import { readFileSync } from "node:fs";
import { availableParallelism } from "node:os";
import type { AxeResults, RunOptions } from "axe-core";
import { type Browser, chromium, type Frame, type Page } from "playwright-core";
import { afterAll, beforeAll, describe, expect, test } from "vitest";
import { findBrowser } from "../scripts/browser.ts";
import {
  buildGalleryPage,
  clearAway,
  LOW_WINDOWS,
  type Look,
  openDevice,
  openScreen,
  showScreen,
  visitScreens,
} from "../scripts/gallery/gallery-page.ts";
import { FRAME_ACCESS, hiddenParts, openWindow, type Size } from "../scripts/gallery/windows.ts";

/**
 * The checker is read once as text and later run inside each page. The path is relative, so the
 * tests must start in the project's root folder.
 */
const AXE = readFileSync("node_modules/axe-core/axe.min.js", "utf8");
/**
 * The name of a single rule, while the list below it holds tags that each stand for a group of
 * rules. The checker accepts either kind in the same option.
 */
const COLOURS = ["color-contrast"];
const ALL_RULES = ["wcag2a", "wcag2aa", "wcag21a", "wcag21aa", "wcag22aa", "best-practice"];

/**
 * Without a graphics card, drawing rooms in 3D slows down all other tests. The text and the buttons are the same without it.
 */
const PICTURES_ONLY = ["--disable-3d-apis"];

/**
 * The first entry only fills the %s in the title of the test; the second is the look with which
 * the pages are opened.
 */
const DEVICES = [
  ["computer", { width: 1280, height: 800, still: true }],
  ["phone", { width: 390, height: 844, still: true }],
] as const;
/** The smallest size of a button for a finger, in pixels. */
const TARGET = 44;
/** Long lists are cut to this length, because their later items are built like the first ones and take as long to check. */
const ENOUGH = 8;

/**
 * Tells the compiler about a global that exists only inside the browser, after the text of the
 * checker has been run there.
 */
declare const axe: { run(context: { exclude: string[] }, options: RunOptions): Promise<AxeResults> };

/** Shortens long lists, and waits until all transitions have ended. */
const settle = (page: Page) =>
  page.evaluate(async (enough) => {
    // A list is cut only if it has more than twice the limit: 16 items stay, 17 become 8. The
    // children are copied into an array first, because the live collection would shrink while its
    // items are being removed.
    for (const list of document.querySelectorAll(".tfx-content :is(div, ul, ol, tbody, svg)"))
      if (list.childElementCount > 2 * enough) for (const more of [...list.children].slice(enough)) more.remove();
    // Only transitions and two named animations are waited for. An animation that repeats without
    // end has a promise that does not resolve, so waiting for all of them could block the test.
    const changes = document
      .getAnimations()
      .filter(
        (one) =>
          one instanceof CSSTransition || ["card-dealt", "fusion-said"].includes((one as CSSAnimation).animationName),
      );
    // A cancelled animation rejects its promise. With allSettled that counts as ended too, instead
    // of making the check fail.
    await Promise.allSettled(changes.map(({ finished }) => finished));
  }, ENOUGH);

/**
 * Runs the checker in the page and returns one line of text for each faulty element, so an empty
 * array means no fault. The HTML and the explanation are cut to keep the report readable.
 */
const violations = (page: Page, runOnly: string[]) =>
  page.evaluate(
    async (options) => {
      // The fox in the corner is a picture with a name, outside every section.
      const { violations } = await axe.run({ exclude: [".mascot"] }, options);
      // The theme is part of each line, because the faults of both themes are collected under the
      // same screen name.
      const theme = document.documentElement.dataset["theme"];
      return violations.flatMap(({ id, nodes }) =>
        nodes.map(
          ({ html, failureSummary }) => `${theme}: ${id}: ${html.slice(0, 120)}: ${failureSummary?.slice(0, 250)}`,
        ),
      );
    },
    { runOnly, resultTypes: ["violations"], preload: false } as RunOptions,
  );

/** Buttons and fields that are too small for a finger. Links within a sentence may be as high as their line. */
const smallTargets = (page: Page) =>
  page.evaluate((least) => {
    const controls = "button, a[href], input, select, textarea, summary, [role=button]";
    return [...document.querySelectorAll<HTMLElement>(controls)].flatMap((control) => {
      // Controls that cannot be seen are left out, also those hidden by opacity or visibility
      // alone. A control anywhere inside a paragraph counts as part of a sentence.
      if (!control.checkVisibility({ opacityProperty: true, visibilityProperty: true }) || control.closest("p"))
        return [];
      // A press on a label also reaches its field, so the label's box is measured where there is
      // one. The shorter side decides: 43.6 pixels pass and 43.4 are reported. Boxes at most 1
      // pixel wide are skipped, as fields kept only for screen readers often have that size.
      const { width, height } = (control.closest("label") ?? control).getBoundingClientRect();
      // Rounding can take half a pixel.
      const small = width > 1 && Math.min(width, height) < least - 0.5;
      return small ? [`small: ${Math.round(width)} × ${Math.round(height)}: ${control.outerHTML.slice(0, 120)}`] : [];
    });
  }, TARGET);

/** An element may still be fading in. Only faults that are there some seconds later, on the page's own clock, are returned. */
async function lasting(page: Page, rules: string[]): Promise<string[]> {
  const found = await violations(page, rules);
  // Most of the cost is saved here: a screen without faults needs no second check.
  if (!found.length) return found;
  // Runs the page's timers for four seconds without real waiting. The second result alone is
  // returned, so a fault that has gone by then is not reported.
  await page.clock.runFor(4000);
  await settle(page);
  return violations(page, rules);
}

/**
 * The browser and the address of the gallery are shared by all tests below. Each test opens its
 * own pages or contexts in them.
 */
let browser: Browser;
let address: string;
beforeAll(async () => {
  [browser, address] = await Promise.all([
    chromium.launch({ executablePath: findBrowser(), args: [...PICTURES_ONLY, FRAME_ACCESS] }),
    buildGalleryPage(),
  ]);
});
afterAll(() => browser.close());

test.each(DEVICES)("every screen is accessible on a %s", async (_, look) => {
  // Faults are collected by screen instead of failing at the first one, so that one run reports
  // every faulty screen.
  const faults: Record<string, string[]> = {};
  const see = async (page: Page, name: string) => {
    await settle(page);
    // The full set of rules and the sizes of the buttons are checked in the first theme only. They
    // depend on structure and layout, while a change of theme mainly affects the colours.
    const found = [...(await lasting(page, ALL_RULES)), ...(await smallTargets(page))];
    await page.evaluate(() => gallery.toggleTheme());
    // Changing the theme can start colour transitions. Measured in the middle of one, the contrast
    // would be that of a passing mixture.
    await settle(page);
    found.push(...(await lasting(page, COLOURS)));
    if (found.length) faults[name] = found;
  };
  // Runs the checker's text in a page once it has been opened, which defines the global that the
  // rules are run with.
  const opened = (page: Page) => page.evaluate(AXE);
  // The screens are shared among as many pages as the computer can work on in parallel.
  await visitScreens({ browser, address, look, pages: availableParallelism(), open: openScreen, opened, see });
  expect(faults).toEqual({});
});

/**
 * The page's size in pixels on phones, tablets and computers, without the bars of the browser. Letters enlarged by 15 % leave a
 * tablet fewer pixels.
 */
const WINDOWS: Readonly<Record<string, readonly Size[]>> = {
  touched: [
    ...([
      [360, 553],
      [667, 331],
      [384, 700],
      [780, 360],
      [664, 430],
      [430, 740],
      [960, 520],
    ] as const),
    ...([
      [600, 880],
      [939, 640],
      [768, 954],
      [900, 1206],
      [1024, 672],
      [1024, 1292],
      [1280, 720],
    ] as const),
  ],
  "on a computer": [
    [1280, 593],
    [1366, 645],
    [1280, 800],
  ],
};
/**
 * Windows for touch start from a small phone, the others from the default size of the look.
 * Spreading false adds no fields.
 */
const lookIn = (kind: string): Look => ({ still: true, ...(kind === "touched" && { width: 360, height: 560 }) });

describe.each(Object.entries(WINDOWS))("in every window, %s,", (kind, sizes) => {
  test("every game shows its question, answer, keypad and next button without scrolling", async () => {
    const hidden: Record<string, string[]> = {};
    // One loaded screen is measured in all sizes of its kind, which spares opening it again for
    // each window.
    const see = async (frame: Frame, name: string) => {
      const found = await hiddenParts(frame, sizes);
      if (found.length) hidden[name] = found;
    };
    const pages = availableParallelism();
    await visitScreens({ browser, address, look: lookIn(kind), pages, open: openWindow, see });
    expect(hidden).toEqual({});
  });

  test("so do the questions of every operation and level, with their feedback", async () => {
    const context = await openDevice(browser, lookIn(kind));
    const frame = await openWindow(context, address, ["question", "week"]);
    const hidden: string[] = [];
    // Collects the kinds of question that came up, for the check at the end that none was missed.
    const asked = new Set<string>();
    let seen = 0;
    // The counter moves on by one per call, so that neighbouring sizes are used in turn. With
    // three sizes the calls take the first and second, the second and third, then the third and
    // first.
    const see = async (question: string) => {
      // Each question is checked in two windows only, because there are a thousand.
      const found = await hiddenParts(frame, [sizes[seen % sizes.length]!, sizes[++seen % sizes.length]!]);
      hidden.push(...found.map((fault) => `${question}: ${fault}`));
    };
    // Each operation is paired with its own first level and three fixed ones. The set drops a
    // repeated level, so an operation that starts at "cm2" is played at three levels instead of
    // four.
    const games = await frame.evaluate(() =>
      Object.entries(gallery.OPERATION_FIRST_LEVEL).flatMap(([operation, first]) =>
        [...new Set([first, "cm2", "6eme", "terminale"])].map((niveau) => ({ operation, niveau })),
      ),
    );
    for (const game of games) {
      // The operation and level must be in the state before the style is chosen, as the game uses
      // them. The bonuses are set afterwards, so that choosing the style cannot replace them.
      await frame.evaluate((game) => {
        const { state, page } = gallery;
        Object.assign(state, { ...game, negatifs: true });
        page.choisirStyle!("normal");
        // The state of a game with many bonuses, before its first mistake.
        state.powerups = { timeBonus: 1, shield: 1, reveal: 2 };
      }, game);
      // The first seven answers are right and the last three are "1", which is wrong unless 1
      // happens to be the solution. The feedback is checked from the seventh on, so a game shows
      // both kinds and is measured 14 times: 10 questions and 4 answers.
      for (let n = 1; n <= 10; n++) {
        // Read before answering, because the text also names the question in the report on its
        // feedback.
        const [mode, text] = await frame.evaluate(() => [gallery.state.questionMode, gallery.state.questionTexte]);
        asked.add(mode!);
        await see(`${game.niveau}: ${mode}: ${text}`);
        await frame.evaluate((isRight) => {
          const { state, page } = gallery;
          document.querySelector<HTMLInputElement>("#answerInput")!.value = isRight
            ? String(state.reponseCorrecte)
            : "1";
          page.validerReponse!();
        }, n < 8);
        if (n > 6) await see(`${game.niveau}: answer to ${text}`);
        await frame.evaluate(() => gallery.page.questionSuivante!());
      }
    }
    await context.close();
    expect(hidden).toEqual([]);
    // Guards the test itself: if a kind of question had not come up in any game, its layout would
    // be unchecked and the empty list above would prove too little. The list is sorted because the
    // order of appearance varies.
    expect([...asked].sort()).toEqual(["bonus", "boss", "loot", "miroir", "normal", "piege"]);
  });
});

/** Rewards that need the whole window. */
const WHOLE = ["chest-opening", "cards-won", "school-bought"];
/**
 * Joined with commas, the parts form one selector that matches any of them.
 */
const PARTS = [".reward-content", ".chest-scene", ".card-drop", ".validate-btn"].join();

test.each(LOW_WINDOWS)("in a window of $width × $height a reward is visible above its button", async (size) => {
  const context = await openDevice(browser, { ...size, still: true });
  const page = await openScreen(context, address, ["question", "parent"]);
  const hidden: Record<string, string[]> = {};
  for (const name of WHOLE) {
    await showScreen(page, name);
    // Animations are moved to their end before measuring. Those without an end are left out,
    // because finish throws an error for them.
    const found = await page.evaluate((sought) => {
      // A button that is still fading in cannot be pressed.
      for (const animation of document.getAnimations())
        if (Number.isFinite(animation.effect!.getComputedTiming().endTime)) animation.finish();
      const over = document.querySelector(".reward-box");
      // If a reward box lies over the page, only its parts count; otherwise the parts are sought
      // in the page's content.
      const parts = (over ?? document.querySelector(".tfx-content")!).querySelectorAll<HTMLElement>(sought);
      return [...parts].flatMap((part) => {
        const { top, bottom, left, width } = part.getBoundingClientRect();
        if (!part.checkVisibility() || !width) return [];
        // Asks which element lies on top at the middle of the part, 2 pixels above its lower edge.
        // This also finds a part that is inside the window but covered by something else.
        const seen = document.elementFromPoint(left + width / 2, bottom - 2);
        // The element found may be inside the part, or around it if the part itself ignores the
        // pointer. Any other element covers the part, and its position is reported.
        return top >= 0 && bottom <= innerHeight && (part.contains(seen) || seen?.contains(part))
          ? []
          : [`${part.className}: ${Math.round(top)} to ${Math.round(bottom)}`];
      });
    }, PARTS);
    if (found.length) hidden[name] = found;
    // Removes what this reward has left on the page, so that the next one in the loop is not
    // measured beneath it.
    await clearAway(page);
  }
  await context.close();
  expect(hidden).toEqual({});
});

test("on a school's laptop the button that starts a lesson is visible below the room code", async () => {
  const context = await openDevice(browser, { width: 1366, height: 610, still: true });
  const page = await openScreen(context, address, ["lesson-lobby", "teacher"]);
  const { y, height } = (await page.locator(".class-launch .validate-btn").boundingBox())!;
  // The position is already measured, so the context can be closed before the check and does not
  // stay open if that fails.
  await context.close();
  // The lower edge of the button must lie within the window, whose height is 610.
  expect(y + height).toBeLessThan(610);
});

test("with the system's high contrast, fractions keep their line and chosen options stand out", async () => {
  const context = await openDevice(browser, { still: true });
  const page = await openScreen(context, address, ["question-fraction", "full"]);
  await page.emulateMedia({ forcedColors: "active" });
  // High contrast replaces many colours by those of the system. The computed background is what is
  // left to tell two elements apart.
  const ground = (selector: string) =>
    page
      .locator(selector)
      .first()
      .evaluate((element) => getComputedStyle(element).backgroundColor);
  // The line of a fraction is drawn as a background. If it had the same colour as the page, the
  // numbers would stand above each other without a line.
  expect(await ground(".frac-bar")).not.toBe(await ground("body"));
  await showScreen(page, "setup-operation");
  expect(await ground('.setup-choice[aria-pressed="true"]')).not.toBe(await ground('[aria-pressed="false"]'));
  await context.close();
});

test("enlarged to 400 %, a question and its button are visible, and no element with the focus is covered", async () => {
  const context = await openDevice(browser, { still: true });
  const page = await openScreen(context, address, ["question-combo", "week"]);
  // A window of 1280 × 1024 enlarged to 400 % leaves a quarter of each side: 320 × 256.
  await page.setViewportSize({ width: 320, height: 256 });
  // The screen is shown again after the change of size, so that it is built for the small window.
  await showScreen(page, "question-combo");
  const places = await page.evaluate(() =>
    [".question-text", ".answer-row .validate-btn"].map((part) => {
      const { top, bottom } = document.querySelector(part)!.getBoundingClientRect();
      return top >= 0 && bottom <= innerHeight;
    }),
  );
  expect(places).toEqual([true, true]);

  // The focus is followed in a very low window, where bars take up much of the height, and in a
  // high one.
  for (const height of [256, 800]) {
    await page.setViewportSize({ width: 500, height });
    await showScreen(page, "setup-operation");
    const hidden: string[] = [];
    // Presses the Tab key 25 times for each height, and looks after each press whether the element
    // with the focus can be seen.
    for (let stop = 0; stop < 25; stop++) {
      await page.keyboard.press("Tab");
      const covered = await page.evaluate(() => {
        const focused = document.activeElement!;
        const { left, top, width, height } = focused.getBoundingClientRect();
        const seen = document.elementFromPoint(left + width / 2, top + height / 2);
        // An element counts as covered if the one on top at its centre is neither itself nor
        // inside it. A centre outside the window gives null and counts as covered too. If the body
        // is active, no control has the focus and there is nothing to check. The text names the
        // element in the report.
        return focused !== document.body && !focused.contains(seen) && focused.textContent;
      });
      if (covered) hidden.push(covered);
    }
    expect(hidden).toEqual([]);
  }
  await context.close();
});
