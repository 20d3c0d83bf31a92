// How long the page keeps a player waiting who has played for months. Milliseconds of the main thread count its own work
// only, so a busy computer changes them little.
import { readFileSync, writeFileSync } from "node:fs";
import { type Browser, chromium, type Page } from "playwright-core";
import { RECORDS } from "../tests/records.ts";
import { ensureBrowser } from "./browser.ts";
import { buildAll } from "./build.ts";
import { buildGalleryPage } from "./gallery/gallery-page.ts";

const ANSWERS = 60;
const HOMES = 30;
const OPENINGS = 60;
const FRAME = 16;
const QUESTIONS = 100_000;

const median = (values: number[]) => values.sort((a, b) => a - b)[Math.floor(values.length / 2)] ?? Number.NaN;

/** The mean of the middle half: the browser tells the time of a paint in steps of 4 ms, too coarse for one value. */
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

/** Work of the main thread from each mark to the frame that shows what came of it. */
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

/** Each operation at the first level that has it, in an ordinary game. */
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

/**
 * Pages that draw a heading and nothing else. One reads the same scripts without running them, the other gets as many
 * bytes that are no code. The heading comes last, so that nothing is shown before all has come.
 */
function writeEmptyPages(): void {
  const heading = 'document.querySelector("main").innerHTML="<h1>Tallyfox</h1>"';
  const html = readFileSync("dist/page/index.html", "utf8");
  const write = (page: string, fill: (script: string) => string) => {
    writeFileSync(`dist/page/${page}.html`, html.replace(/(?=(main|tables)\.js)/g, `${page}-`));
    for (const name of ["tables.js", "main.js"])
      writeFileSync(`dist/page/${page}-${name}`, `${heading};${fill(readFileSync(`dist/page/${name}`, "utf8"))}`);
  };
  write("empty", (script) => `if(0){${script}\n}`);
  write("blank", (script) => `/*${" ".repeat(script.length)}*/`);
}

/** In turns, so that whatever else the computer does slows all pages down. */
async function opening(page: Page, address: (name: string) => string): Promise<void> {
  const times: Record<string, number[]> = { blank: [], empty: [], index: [] };
  for (let n = 0; n < OPENINGS; n++)
    for (const [name, list] of Object.entries(times)) {
      // Leaving a full page takes longer than leaving an empty one, and the next page would pay for it.
      await page.goto("about:blank");
      await page.goto(address(name));
      const paint = await page.waitForFunction(
        () => performance.getEntriesByName("first-contentful-paint")[0]?.startTime,
      );
      list.push((await paint.jsonValue())!);
      if (name === "index") await page.waitForSelector(".hub .validate-btn");
    }
  const [blank, empty, home] = [times["blank"]!, times["empty"]!, times["index"]!].map(middle) as [
    number,
    number,
    number,
  ];
  const others = `an empty page that reads the same scripts: ${empty.toFixed(0)} ms, one of spaces only: ${blank.toFixed(0)} ms`;
  show("From opening the page to the home", home, 2 * blank, ` (${others})`);
}

const executablePath = ensureBrowser();
await buildAll();
writeEmptyPages();
const built = await buildGalleryPage();
const address = (name: string) => built.replace("gallery.html", `${name}.html`);
const browser = await chromium.launch({ executablePath });
try {
  const page = await browser.newPage({ viewport: { width: 1280, height: 800 } });
  await page.goto(address("empty"));
  await page.evaluate(
    (record) => localStorage.setItem("tallyfox_data", record),
    JSON.stringify(RECORDS.full(new Date())),
  );
  await page.goto(address("gallery"));
  await storage(page);
  await home(browser, page);
  await questions(page);
  await play(browser, page);
  await opening(page, address);
} finally {
  await browser.close();
}
