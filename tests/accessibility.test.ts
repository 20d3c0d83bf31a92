// Every screen in both themes, on a computer and on a phone, as a screen reader and an unsteady finger meet it.
import { readFileSync } from "node:fs";
import { availableParallelism } from "node:os";
import type { AxeResults, RunOptions } from "axe-core";
import { type Browser, chromium, type Page } from "playwright-core";
import { afterAll, beforeAll, expect, test } from "vitest";
import { findBrowser } from "../scripts/browser.ts";
import {
  buildGalleryPage,
  clearAway,
  LOW_WINDOWS,
  openDevice,
  openScreen,
  showScreen,
  visitScreens,
} from "../scripts/gallery/gallery-page.ts";
import { FRAME_ACCESS, hiddenParts, openWindow, type Size } from "../scripts/gallery/windows.ts";

const AXE = readFileSync("node_modules/axe-core/axe.min.js", "utf8");
const COLOURS = ["color-contrast"];
const ALL_RULES = ["wcag2a", "wcag2aa", "wcag21a", "wcag21aa", "wcag22aa", "best-practice"];

/** Without a graphics card a room in 3D takes the processors from all others. What is read and pressed is the same. */
const PICTURES_ONLY = ["--disable-3d-apis"];

const DEVICES = [
  ["computer", { width: 1280, height: 800, still: true }],
  ["phone", { width: 390, height: 844, still: true }],
] as const;
/** What a finger needs, in pixels. */
const TARGET = 44;
/** The hundredth card of a shelf is built like the third, and costs as much to check. */
const ENOUGH = 8;

declare const axe: { run(context: { exclude: string[] }, options: RunOptions): Promise<AxeResults> };

/** Leaves the first of many alike, and waits until nothing fades in and no colour is on its way to another. */
const settle = (page: Page) =>
  page.evaluate(async (enough) => {
    for (const list of document.querySelectorAll(".tfx-content :is(div, ul, ol, tbody, svg)"))
      if (list.childElementCount > 2 * enough) for (const more of [...list.children].slice(enough)) more.remove();
    const changes = document
      .getAnimations()
      .filter(
        (one) =>
          one instanceof CSSTransition || ["card-dealt", "fusion-said"].includes((one as CSSAnimation).animationName),
      );
    await Promise.allSettled(changes.map(({ finished }) => finished));
  }, ENOUGH);

const violations = (page: Page, runOnly: string[]) =>
  page.evaluate(
    async (options) => {
      // The fox in the corner is a named picture, and part of no section.
      const { violations } = await axe.run({ exclude: [".mascot"] }, options);
      const theme = document.documentElement.dataset["theme"];
      return violations.flatMap(({ id, nodes }) =>
        nodes.map(
          ({ html, failureSummary }) => `${theme}: ${id}: ${html.slice(0, 120)}: ${failureSummary?.slice(0, 250)}`,
        ),
      );
    },
    { runOnly, resultTypes: ["violations"], preload: false } as RunOptions,
  );

/** What can be pressed and is too small for it. Links within a sentence may be as high as their line. */
const smallTargets = (page: Page) =>
  page.evaluate((least) => {
    const controls = "button, a[href], input, select, textarea, summary, [role=button]";
    return [...document.querySelectorAll<HTMLElement>(controls)].flatMap((control) => {
      if (!control.checkVisibility({ opacityProperty: true, visibilityProperty: true }) || control.closest("p"))
        return [];
      const { width, height } = (control.closest("label") ?? control).getBoundingClientRect();
      // Half a pixel is lost in rounding.
      const small = width > 1 && Math.min(width, height) < least - 0.5;
      return small ? [`small: ${Math.round(width)} × ${Math.round(height)}: ${control.outerHTML.slice(0, 120)}`] : [];
    });
  }, TARGET);

const SMALL_PHONES = [
  { width: 360, height: 640 },
  { width: 390, height: 664 },
];

/** Answer, digits and "Valider" stand in the window together, and nobody has to scroll between them. */
async function hiddenKeys(page: Page): Promise<string[]> {
  const phone = page.viewportSize();
  if (!phone || phone.width > 600 || !(await page.locator("#numpadWidget").count())) return [];
  const hidden: string[] = [];
  for (const size of SMALL_PHONES) {
    await page.setViewportSize(size);
    const [top, bottom] = await page.evaluate(() => {
      const keypad = document.querySelector<HTMLElement>("#numpadWidget")!;
      const field = document.getElementById(keypad.dataset["numpadTarget"]!)!;
      return [field.getBoundingClientRect().top, keypad.getBoundingClientRect().bottom];
    });
    if (top! < 0 || bottom! > size.height + 0.5)
      hidden.push(`keypad: from ${Math.round(top!)} to ${Math.round(bottom!)} of ${size.height}`);
  }
  await page.setViewportSize(phone);
  return hidden;
}

/** Something may still be fading in. What is wrong some seconds later, by the page's own clock, stays wrong. */
async function lasting(page: Page, rules: string[]): Promise<string[]> {
  const found = await violations(page, rules);
  if (!found.length) return found;
  await page.clock.runFor(4000);
  await settle(page);
  return violations(page, rules);
}

let browser: Browser;
let address: string;
beforeAll(async () => {
  [browser, address] = await Promise.all([
    chromium.launch({ executablePath: findBrowser(), args: [...PICTURES_ONLY, FRAME_ACCESS] }),
    buildGalleryPage(),
  ]);
});
afterAll(() => browser.close());

test.each(DEVICES)("on a %s no screen shuts anybody out", async (_, look) => {
  const faults: Record<string, string[]> = {};
  const see = async (page: Page, name: string) => {
    const hidden = await hiddenKeys(page);
    await settle(page);
    const found = [...hidden, ...(await lasting(page, ALL_RULES)), ...(await smallTargets(page))];
    await page.evaluate(() => gallery.toggleTheme());
    await settle(page);
    found.push(...(await lasting(page, COLOURS)));
    if (found.length) faults[name] = found;
  };
  const opened = (page: Page) => page.evaluate(AXE);
  await visitScreens({ browser, address, look, pages: availableParallelism(), opened, see });
  expect(faults).toEqual({});
});

test.each([
  ["a small phone", 360, 560],
  ["an old iPhone", 375, 553],
  ["a small phone on its side", 667, 331],
  ["a phone on its side", 780, 360],
  ["a tablet on its side", 1024, 768],
  ["a school's laptop", 1366, 645],
])(
  "on %s every question stands above its whole keypad, and what is said of the answer above its button",
  async (_, width, height) => {
    const isLaptop = width > 1100;
    const context = await openDevice(browser, { still: true, ...(!isLaptop && { width: 360, height: 560 }) });
    const device = await openScreen(context, address, ["question", "week"]);
    await device.setViewportSize({ width, height });
    const [hidden, kinds] = await device.evaluate(() => {
      const { state, page, OPERATION_FIRST_LEVEL } = gallery;
      const faults: string[] = [];
      const asked = new Set<string>();
      const see = (first: string, last: string) => {
        const [top, bottom] = [first, last].map((part) => document.querySelector(part)!.getBoundingClientRect());
        if (top!.top < 0 || bottom!.bottom > innerHeight + 0.5 || document.documentElement.scrollWidth > innerWidth)
          faults.push(`${state.niveau}: ${state.questionMode}: ${state.questionTexte}: ${last}: ${bottom!.bottom}`);
      };
      for (const [operation, first] of Object.entries(OPERATION_FIRST_LEVEL))
        for (const niveau of [first, "cm2", "6eme", "terminale"]) {
          Object.assign(state, { niveau, operation, negatifs: true });
          page.choisirStyle!("normal");
          // A game in which much was won, up to its first mistakes.
          state.powerups = { timeBonus: 1, shield: 1, reveal: 2 };
          for (let n = 1; n <= 10; n++) {
            asked.add(state.questionMode);
            see(".question-text", ".numpad-ok, .answer-row .validate-btn");
            const field = document.querySelector<HTMLInputElement>("#answerInput")!;
            field.value = n < 8 ? String(state.reponseCorrecte) : "1";
            page.validerReponse!();
            see(".verdict", ".tfx-feedback .validate-btn");
            page.questionSuivante!();
          }
        }
      return [faults, [...asked].sort()];
    });
    await context.close();
    expect(hidden).toEqual([]);
    expect(kinds).toEqual(["bonus", "boss", "loot", "miroir", "normal", "piege"]);
  },
);

/** Upright, on their side, and with letters enlarged by 15 %: what browsers leave of the windows of phones and tablets. */
const TOUCHED: readonly Size[] = [
  ...([
    [360, 553],
    [384, 700],
    [430, 740],
    [600, 880],
    [768, 954],
    [1024, 1292],
  ] as const),
  ...([
    [667, 331],
    [960, 520],
    [939, 640],
    [1024, 672],
    [1280, 720],
  ] as const),
];

const SHARED = [
  /^(sequence|chain|race|equation|answer)-(?!result)/,
  /^(forge|academy|method)-(question|right|wrong|grove|guardian|scale|dial|mirror)$|^school-exercise/,
  /^(fusion|sudoku|crossmath)-(?!menu|result)|^conquest-(first|choose|build|second|commit|not|reveal)/,
];
test("whatever is played stands whole in every window: question, answer, keypad and the way on", async () => {
  const context = await openDevice(browser, { still: true, width: 360, height: 560 });
  const frame = await openWindow(context, address, ["question", "week"]);
  const hidden: Record<string, string[]> = {};
  const played = (await frame.evaluate(() => Object.keys(gallery.SCREENS))).filter((name) =>
    SHARED.some((family) => family.test(name)),
  );
  for (const name of played) {
    await showScreen(frame, name);
    const found = await hiddenParts(frame, TOUCHED);
    if (found.length) hidden[name] = found;
    await clearAway(frame);
  }
  await context.close();
  expect(hidden).toEqual({});
});

/** Played, after a mistake, and earned. Each needs all of its window. */
const WHOLE = [
  ...[
    "question-special",
    "question-practice",
    "coop-ready",
    "coop-chosen",
    "answer-wrong",
    "division-question",
    "division-right",
  ],
  ...["division-calm", "division-wrong", "problem-long", "problem-wrong", "problem-calm", "equation-system"],
  ...["equation-wrong", "equation-calm", "equation-steps", "chain-steps", "sequence-steps", "memory-wrong"],
  ...["detective-right", "chest-opening", "cards-won", "forge-wrong", "forge-grove", "academy-guardian"],
  ...["academy-dial", "school-bought", "fusion-lesson", "fusion-board", "fusion-training", "fusion-wrong"],
  ...["sudoku-lesson", "sudoku-new", "sudoku-hint", "crossmath-question", "conquest-build", "conquest-not-yet"],
  ...["tower-question", "tower-wrong"],
];
const PARTS = [
  ...[".question-text", ".answer-input", ".numpad", ".validate-btn", ".tfx-play-memory-card", ".exercise-choices"],
  ...[".reward-content", ".chest-scene", ".card-drop", ".fusion-tiles", ".fusion-powers", ".sudoku-board"],
  ...[".sudoku-keys", ".lesson-words .tiles", ".cm-numbers", ".conquest-board .cells"],
].join();

test.each(LOW_WINDOWS)(
  "in a window of $width × $height question, answer and the way on stand together",
  async (size) => {
    const context = await openDevice(browser, { ...size, still: true });
    const page = await openScreen(context, address, ["question", "parent"]);
    const hidden: Record<string, string[]> = {};
    for (const name of WHOLE) {
      await showScreen(page, name);
      const found = await page.evaluate((sought) => {
        // A button that still fades in cannot be pressed yet.
        for (const animation of document.getAnimations())
          if (Number.isFinite(animation.effect!.getComputedTiming().endTime)) animation.finish();
        const over = document.querySelector(".reward-box");
        const parts = (over ?? document.querySelector(".tfx-content")!).querySelectorAll<HTMLElement>(sought);
        return [...parts].flatMap((part) => {
          const { top, bottom, left, width } = part.getBoundingClientRect();
          if (!part.checkVisibility() || !width) return [];
          const seen = document.elementFromPoint(left + width / 2, bottom - 2);
          return top >= 0 && bottom <= innerHeight && (part.contains(seen) || seen?.contains(part))
            ? []
            : [`${part.className}: ${Math.round(top)} to ${Math.round(bottom)}`];
        });
      }, PARTS);
      if (found.length) hidden[name] = found;
      await clearAway(page);
    }
    await context.close();
    expect(hidden).toEqual({});
  },
);

test("on a school's laptop the way into a lesson stands below its code", async () => {
  const context = await openDevice(browser, { width: 1366, height: 610, still: true });
  const page = await openScreen(context, address, ["lesson-lobby", "teacher"]);
  const { y, height } = (await page.locator(".class-launch .validate-btn").boundingBox())!;
  await context.close();
  expect(y + height).toBeLessThan(610);
});

test("in the high contrast of the system a fraction keeps its line, and a choice shows that it is chosen", async () => {
  const context = await openDevice(browser, { still: true });
  const page = await openScreen(context, address, ["question-fraction", "full"]);
  await page.emulateMedia({ forcedColors: "active" });
  const ground = (selector: string) =>
    page
      .locator(selector)
      .first()
      .evaluate((element) => getComputedStyle(element).backgroundColor);
  expect(await ground(".frac-bar")).not.toBe(await ground("body"));
  await showScreen(page, "setup-operation");
  expect(await ground('.setup-choice[aria-pressed="true"]')).not.toBe(await ground('[aria-pressed="false"]'));
  await context.close();
});

test("enlarged four times a question stands whole above its button, and nothing hides what has the focus", async () => {
  const context = await openDevice(browser, { still: true });
  const page = await openScreen(context, address, ["question-combo", "week"]);
  await page.setViewportSize({ width: 320, height: 256 });
  await showScreen(page, "question-combo");
  const places = await page.evaluate(() =>
    [".question-text", ".answer-row .validate-btn"].map((part) => {
      const { top, bottom } = document.querySelector(part)!.getBoundingClientRect();
      return top >= 0 && bottom <= innerHeight;
    }),
  );
  expect(places).toEqual([true, true]);

  for (const height of [256, 800]) {
    await page.setViewportSize({ width: 500, height });
    await showScreen(page, "setup-operation");
    const hidden: string[] = [];
    for (let stop = 0; stop < 25; stop++) {
      await page.keyboard.press("Tab");
      const covered = await page.evaluate(() => {
        const focused = document.activeElement!;
        const { left, top, width, height } = focused.getBoundingClientRect();
        const seen = document.elementFromPoint(left + width / 2, top + height / 2);
        return focused !== document.body && !focused.contains(seen) && focused.textContent;
      });
      if (covered) hidden.push(covered);
    }
    expect(hidden).toEqual([]);
  }
  await context.close();
});
