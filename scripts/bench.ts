// Measures how long the page makes a player wait who has played for months. The times are those of the main thread's own work,
// so other programs change them little.
import { spawn } from "node:child_process";
import { once } from "node:events";
import { mkdtempSync, readFileSync, rmSync, statSync, writeFileSync } from "node:fs";
import { tmpdir } from "node:os";
import { join } from "node:path";
import { setTimeout as sleep } from "node:timers/promises";
import { type Browser, chromium, type Page } from "playwright-core";
import { connectPipe } from "../desktop/devtools-pipe.ts";
import { RECORDS } from "../tests/records.ts";
import { ensureBrowser } from "./browser.ts";
import { buildAll } from "./build.ts";
import { buildGalleryPage, openScreen } from "./gallery/gallery-page.ts";
import type { Owner } from "./gallery/owner.ts";

const ANSWERS = 60;
const HOMES = 30;
const OPENINGS = 40;
const FRAME = 16;
const QUESTIONS = 100_000;

const median = (values: number[]) => values.sort((a, b) => a - b)[Math.floor(values.length / 2)] ?? Number.NaN;

/** The mean of the middle half. The browser reports paints in steps of 4 ms, too coarse for a single value. */
function middle(values: number[]): number {
  const quarter = Math.floor(values.length / 4);
  const half = values.sort((a, b) => a - b).slice(quarter, values.length - quarter);
  return half.reduce((sum, value) => sum + value, 0) / half.length;
}

function show(what: string, ms: number, limit?: number, note = ""): void {
  const mark = limit === undefined ? " " : ms < limit ? "✓" : "✗";
  const bound = limit === undefined ? "" : `, limit ${limit.toFixed(0)}`;
  console.log(`${mark} ${what.padEnd(40)} ${ms.toFixed(1).padStart(7)} ms${bound}${note}`);
}

interface TraceEvent {
  name: string;
  cat: string;
  pid: number;
  tid: number;
  ts: number;
  dur?: number;
  tdur?: number;
}

/** The work of the main thread from each mark to the frame that shows the result. */
function workAfter(mark: string, events: TraceEvent[]): number[] {
  const marks = events.filter(({ name, cat }) => name === mark && cat.includes("user_timing"));
  const own = events.filter(({ pid, tid }) => pid === marks[0]?.pid && tid === marks[0].tid);
  const tasks = own.filter(({ name }) => name === "RunTask");
  const frames = own.filter(({ name }) => name === "Commit");
  return marks.flatMap(({ ts }) => {
    const frame = frames.find((event) => event.ts > ts);
    if (!frame) return [];
    const during = tasks.filter((task) => task.ts + (task.dur ?? 0) > ts && task.ts <= frame.ts);
    return [during.reduce((sum, task) => sum + (task.tdur ?? 0), 0) / 1000];
  });
}

async function trace(browser: Browser, page: Page, act: () => Promise<void>): Promise<TraceEvent[]> {
  const categories = ["toplevel", "blink.user_timing", "devtools.timeline", "disabled-by-default-devtools.timeline"];
  await browser.startTracing(page, { categories });
  await act();
  const { traceEvents } = JSON.parse((await browser.stopTracing()).toString()) as { traceEvents: TraceEvent[] };
  return traceEvents.sort((a, b) => a.ts - b.ts);
}

async function storage(page: Page): Promise<void> {
  for (const name of ["loadData", "saveData"] as const) {
    const times = await page.evaluate((act) => {
      const data = gallery.loadData();
      return Array.from({ length: 50 }, () => {
        const start = performance.now();
        gallery[act](data);
        return performance.now() - start;
      });
    }, name);
    show(name, median(times));
  }
}

async function home(browser: Browser, page: Page): Promise<void> {
  const events = await trace(browser, page, async () => {
    for (let n = 0; n < HOMES; n++) {
      await page.evaluate(() => {
        performance.mark("home");
        gallery.page.menuChoixRole!();
      });
      await page.waitForTimeout(50);
    }
  });
  show("A whole screen, the home", median(workAfter("home", events)), FRAME);
}

/** Measures the questions of each operation at its lowest level. */
async function questions(page: Page): Promise<void> {
  const times = await page.evaluate((count) => {
    const { state, genererQuestion, OPERATION_FIRST_LEVEL } = gallery;
    return Object.entries(OPERATION_FIRST_LEVEL).map(([operation, niveau]) => {
      Object.assign(state, { operation, niveau, style: "normal", difficulteBonus: 0 });
      const start = performance.now();
      for (let n = 0; n < count; n++) {
        state.questionNum = 1 + (n % 20);
        genererQuestion();
      }
      return [operation, performance.now() - start] as const;
    });
  }, QUESTIONS);
  const [slowest, ms] = times.reduce((a, b) => (b[1] > a[1] ? b : a));
  const all = times.reduce((sum, [, time]) => sum + time, 0);
  show(`100,000 questions, mean of ${times.length} kinds`, all / times.length);
  show(`100,000 questions, slowest (${slowest})`, ms);
}

/** A grid is created without a pause, so the slowest one is also the longest time for which the page is blocked. */
async function grids(page: Page): Promise<void> {
  const times = await page.evaluate(() =>
    [4, 6, 9].flatMap((size) =>
      ["facile", "normal", "defi"].flatMap((difficulty) =>
        Array.from({ length: 100 }, () => {
          const start = performance.now();
          gallery.generateSudoku(size, difficulty);
          return performance.now() - start;
        }),
      ),
    ),
  );
  times.sort((a, b) => a - b);
  show("A new sudoku, 99 of 100", times[Math.floor(0.99 * times.length)]!, 300);
  show("The slowest of 900, in one block", times.at(-1)!, 50);
}

async function play(browser: Browser, page: Page): Promise<void> {
  await page.evaluate(() => {
    Object.assign(gallery.state, { niveau: "cm1", operation: "melange" });
    gallery.page.choisirStyle!("normal", { totalQuestions: 999 });
    addEventListener(
      "keydown",
      ({ key }) => key === "Enter" && performance.mark(document.getElementById("answerInput") ? "answer" : "next"),
      true,
    );
  });
  const events = await trace(browser, page, async () => {
    for (let n = 0; n < ANSWERS; n++) {
      await page.keyboard.type(n % 4 ? String(await page.evaluate(() => gallery.state.reponseCorrecte)) : "1");
      for (const _ of ["to the feedback", "to the next question"]) {
        await page.keyboard.press("Enter");
        await page.waitForTimeout(50);
      }
    }
  });
  show("From an answer to its feedback", median(workAfter("answer", events)), FRAME);
  show("From there to the next question", median(workAfter("next", events)), FRAME);
}

/** Presses the buttons of a screen one after the other, and measures the work until the page shows the result. */
async function presses(
  browser: Browser,
  what: string,
  screen: readonly [name: string, owner: Owner],
  buttons: string[],
  { times = HOMES, limit }: { times?: number; limit?: number } = {},
): Promise<void> {
  const context = await browser.newContext({ viewport: { width: 1280, height: 800 } });
  const page = await openScreen(context, address("gallery"), screen);
  await page.waitForTimeout(1500);
  const events = await trace(browser, page, async () => {
    for (let n = 0; n < times; n++) {
      const button = page.locator(buttons[n % buttons.length]!).first();
      await button.evaluate((element: HTMLElement) => {
        for (const field of document.querySelectorAll<HTMLInputElement>(".answer-input")) field.value ||= "999";
        performance.mark("press");
        element.click();
      });
      // An earlier press would be ignored as a double click.
      await page.waitForTimeout(450);
    }
  });
  show(what, median(workAfter("press", events)), limit);
  await context.close();
}

/** Creates a page that only shows a heading but loads as many bytes as the home screen. */
function writeEmptyPage(): void {
  const heading = 'document.querySelector("main").innerHTML="<h1>Tallyfox</h1>"';
  const html = readFileSync("dist/page/index.html", "utf8");
  writeFileSync("dist/page/empty.html", html.replace(/(?=(main|tables)\.js)/g, "empty-"));
  for (const name of ["tables.js", "main.js"])
    writeFileSync(`dist/page/empty-${name}`, `${heading};/*${" ".repeat(statSync(`dist/page/${name}`).size)}*/`);
}

/**
 * Opens the page in a new tab without any tool that would slow it down, and reads the time of the first paint afterwards. Both
 * pages are opened alternately, so that other work of the computer affects both.
 */
async function opening(address: (name: string) => string, record: string): Promise<void> {
  const profile = mkdtempSync(join(tmpdir(), "tallyfox-bench-"));
  const flags = [
    ...["--headless", "--remote-debugging-pipe", "--no-first-run", "--window-size=1280,800"],
    ...["--disable-background-networking", "--disable-component-update", `--user-data-dir=${profile}`],
    ...(process.getuid?.() === 0 ? ["--no-sandbox"] : []),
  ];
  const browser = spawn(executablePath, flags, { stdio: ["ignore", "ignore", "ignore", "pipe", "pipe"] });
  const { send } = connectPipe(browser, () => {});

  async function inNewTab(name: string, expression: string): Promise<unknown> {
    const { targetId } = await send("Target.createTarget", { url: address(name) });
    await sleep(600);
    const { sessionId } = await send("Target.attachToTarget", { targetId, flatten: true });
    const { result } = await send("Runtime.evaluate", { expression, awaitPromise: true }, sessionId);
    await send("Target.closeTarget", { targetId });
    await sleep(200);
    return result["value"];
  }
  /** For the home screen, the time counts once its button is shown. */
  const seen = (sign: string) => `new Promise((done) => {
    const look = () => {
      const [paint] = performance.getEntriesByName("first-contentful-paint");
      if (paint && document.querySelector("${sign}")) done(paint.startTime);
      else setTimeout(look, 50);
    };
    look();
  })`;

  try {
    await inNewTab("empty", `localStorage.setItem("tallyfox_data", ${JSON.stringify(record)})`);
    const empty: number[] = [];
    const home: number[] = [];
    for (let n = 0; n < OPENINGS; n++) {
      empty.push((await inNewTab("empty", seen("h1"))) as number);
      home.push((await inNewTab("index", seen(".hub .validate-btn"))) as number);
    }
    const limit = 2 * middle(empty);
    show("From opening the page to the home", middle(home), limit, ` (twice an empty page with the same bytes)`);
  } finally {
    // If the browser were killed, some of its processes would continue to write into the folder.
    const gone = once(browser, "exit");
    await send("Browser.close").catch(() => {});
    await gone;
    rmSync(profile, { recursive: true, force: true });
  }
}

const executablePath = ensureBrowser();
await buildAll();
writeEmptyPage();
const built = await buildGalleryPage();
const address = (name: string) => built.replace("gallery.html", `${name}.html`);
const record = JSON.stringify(RECORDS.full(new Date()));
const browser = await chromium.launch({ executablePath });
try {
  const page = await browser.newPage({ viewport: { width: 1280, height: 800 } });
  await page.goto(address("empty"));
  await page.evaluate((value) => localStorage.setItem("tallyfox_data", value), record);
  await page.goto(address("gallery"));
  await storage(page);
  await home(browser, page);
  await questions(page);
  await grids(page);
  await play(browser, page);
  // A calm game has ten questions.
  const answer = [".answer-row .validate-btn, .numpad-ok", "#seriesFeedback .validate-btn"];
  await presses(browser, "A special game, answer and next question", ["equation-brackets", "parent"], answer, {
    times: 18,
    limit: FRAME,
  });
  // Without a graphics card, most of this time is spent on drawing the room in 3D.
  const tabs = ["workshop", "room"].map((tab) => `[data-academy-dock=${tab}]`);
  await presses(browser, "Another tab of the academy", ["academy-first", "fresh"], tabs);
} finally {
  await browser.close();
}
await opening(address, record);
