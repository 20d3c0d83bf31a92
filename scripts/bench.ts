// How long the page keeps a player waiting who has played for months: between an answer and its feedback, from there to
// the next question, and from opening the page to the home. Milliseconds of the main thread count its own work only, so
// a busy computer changes them little.
import { readFileSync, statSync } from "node:fs";
import { createServer } from "node:http";
import type { AddressInfo } from "node:net";
import { build } from "esbuild";
import { type Browser, chromium, type Page } from "playwright-core";
import { ensureBrowser } from "./browser.ts";
import { copyPage, pageOptions } from "./build.ts";

const ANSWERS = 60;
const OPENINGS = 15;
const FRAME = 16;

/** The page as it is, with a handle for this script. */
const ENTRY = `
  import "./app/main.ts";
  import { state } from "./app/core/game-state.ts";
  import { page } from "./app/core/page.ts";
  import { loadData, saveData } from "./app/core/storage.ts";
  globalThis.bench = { state, page, loadData, saveData };`;

const FULL_RECORD = `(() => {
  const data = bench.loadData();
  const day = (i) => new Date(Date.now() - i * 36e5).toISOString();
  data.settings.onboardingCompleted = data.settings.langChosen = data.settings.rgpdConsent = true;
  data.historique = Array.from({ length: 200 }, (_, i) => ({ niveau: "cm1", operation: "melange", style: "normal",
    schoolLevelFixed: true, score: 100 + i, correctes: 18, total: 20, meilleurCombo: 9, tempsMoyen: 3.2,
    reponsesRapides: 4, viesRestantes: 3, miroirReussies: 1, bossReussies: 1, bonusReussies: 0, negatifs: false,
    sharedRoundId: null, roomName: "Salle A", teamName: "Équipe 1", studentName: "Nina", date: day(200 - i),
    rewardId: "classic-" + i + "-0123456789abcdef", streakDays: 3, classChallengeSuccess: false }));
  data.cards = Object.fromEntries(Array.from({ length: 380 }, (_, i) => ["card_" + i, { count: 2, at: day(i), seen: true }]));
  data.badges = Array.from({ length: 150 }, (_, i) => ({ id: "badge_" + i, date: day(i) }));
  return bench.saveData(data);
})()`;

const TYPES: Record<string, string> = { html: "text/html", js: "text/javascript", css: "text/css" };

await copyPage();
await build({
  ...pageOptions,
  entryPoints: undefined,
  outdir: undefined,
  outfile: "dist/page/bench.js",
  stdin: { contents: ENTRY, resolveDir: "." },
});
await build({ ...pageOptions, entryPoints: { style: "app/style.css" } });
const html = readFileSync("dist/page/index.html", "utf8");
const bytes = statSync("dist/page/bench.js").size;
const made: Record<string, string> = {
  "/page.html": html.replace("main.js", "bench.js"),
  "/empty.html": html.replace("main.js", "empty.js").replace('<main id="app">', "$&<h1>Tallyfox</h1>"),
  "/empty.js": `/*${" ".repeat(bytes - 4)}*/`,
};
const server = createServer(({ url = "" }, response) => {
  const path = url.split("?")[0]!;
  response.setHeader("content-type", TYPES[path.split(".").at(-1)!] ?? "application/octet-stream");
  try {
    response.end(made[path] ?? readFileSync(`dist/page${decodeURI(path)}`));
  } catch {
    response.writeHead(404).end();
  }
}).listen(0, "127.0.0.1");
const address = () => `http://127.0.0.1:${(server.address() as AddressInfo).port}`;

const median = (values: number[]) => values.sort((a, b) => a - b)[Math.floor(values.length / 2)] ?? Number.NaN;
const show = (what: string, ms: number, limit: number) =>
  console.log(
    `${ms < limit ? "✓" : "✗"} ${what.padEnd(34)} ${ms.toFixed(1).padStart(6)} ms, limit ${limit.toFixed(0)}`,
  );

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

async function play(browser: Browser, page: Page): Promise<void> {
  await page.evaluate(`
    Object.assign(bench.state, { niveau: "cm1", operation: "melange" });
    bench.page.choisirStyle("normal", { totalQuestions: 999 });
    addEventListener("keydown", ({ key }) => {
      if (key === "Enter") performance.mark(document.getElementById("answerInput") ? "answer" : "next");
    }, true);`);
  const categories = ["toplevel", "blink.user_timing", "devtools.timeline", "disabled-by-default-devtools.timeline"];
  await browser.startTracing(page, { categories });
  for (let n = 0; n < ANSWERS; n++) {
    await page.keyboard.type(n % 4 ? String(await page.evaluate("bench.state.reponseCorrecte")) : "1");
    for (const _ of ["to the feedback", "to the next question"]) {
      await page.keyboard.press("Enter");
      await page.waitForTimeout(50);
    }
  }
  const { traceEvents } = JSON.parse((await browser.stopTracing()).toString()) as { traceEvents: TraceEvent[] };
  traceEvents.sort((a, b) => a.ts - b.ts);
  show("From an answer to its feedback", median(workAfter("answer", traceEvents)), FRAME);
  show("From there to the next question", median(workAfter("next", traceEvents)), FRAME);
}

async function opening(page: Page, path: string): Promise<number> {
  const times: number[] = [];
  for (let n = 0; n < OPENINGS; n++) {
    await page.goto(address() + path);
    const paint = "performance.getEntriesByName('first-contentful-paint')[0]?.startTime";
    times.push((await (await page.waitForFunction(paint)).jsonValue()) as number);
  }
  return median(times);
}

const browser = await chromium.launch({ executablePath: ensureBrowser() });
try {
  const page = await browser.newPage({ viewport: { width: 1280, height: 800 } });
  await page.goto(`${address()}/page.html`);
  if (!(await page.evaluate(FULL_RECORD))) throw new Error("The full record could not be saved.");
  await page.reload();
  await play(browser, page);
  const empty = await opening(page, "/empty.html");
  show("From opening the page to the home", await opening(page, "/page.html"), 2 * empty);
} finally {
  await browser.close();
  server.close();
}
