// A whole lesson with real browsers: a teacher and thirty pupils, each with a device of their own, and the room server as
// a program beside them. Whatever goes wrong in a classroom does so here too: a slow pupil, a page loaded again, a closed
// teacher window, a computer that is switched off in the middle of a round. Says how long everything took, and fails when
// a result is missing.
//   npm run lesson        npm run lesson -- 4
import { type ChildProcess, spawn } from "node:child_process";
import { randomUUID } from "node:crypto";
import { once } from "node:events";
import { mkdirSync, mkdtempSync, rmSync } from "node:fs";
import { createServer } from "node:net";
import { tmpdir } from "node:os";
import { join } from "node:path";
import { setTimeout as sleep } from "node:timers/promises";
import { pathToFileURL } from "node:url";
import { type BrowserContext, chromium, type Page } from "playwright-core";
import { RECORDS } from "../tests/records.ts";
import { ensureBrowser } from "./browser.ts";
import "./build-changes.ts";

const PUPILS = Number(process.argv[2]) || 30;
const QUESTIONS = 10;
/** Teachers do not count to three before the next pupil may type. */
const JOIN_AT_ONCE = 6;
const PATIENCE_MS = 90_000;
/** Longer than the server waits for somebody who says nothing. */
const DREAM_MS = 40_000;
const OFF_MS = 8000;
/** One computer draws the screens of all pupils. */
const SMALL = { width: 800, height: 500 };
/** Where a page looks for the server of its own computer. */
const OWN_SERVER = "http://127.0.0.1:31845";

const dataDir = mkdtempSync(join(tmpdir(), "tallyfox-lesson-"));
const port = await freePort();
const url = `http://127.0.0.1:${port}`;
const faults: string[] = [];
const seconds = (ms: number) => `${(ms / 1000).toFixed(1)} s`;
const say = (text: string) => console.log(`  ${text}`);
const expectThat = (isSo: boolean, text: string) => {
  say(`${isSo ? "✓" : "✗"} ${text}`);
  if (!isSo) faults.push(text);
};

async function freePort(): Promise<number> {
  const probe = createServer().listen(0);
  await once(probe, "listening");
  const { port } = probe.address() as { port: number };
  await new Promise((resolve) => probe.close(resolve));
  return port;
}

async function startServer(): Promise<ChildProcess> {
  const env = {
    ...process.env,
    PORT: String(port),
    HOST: "127.0.0.1",
    TALLYFOX_DATA_DIR: dataDir,
    ADMIN_TOKEN: randomUUID(),
  };
  const server = spawn(process.execPath, ["dist/server.mjs"], { env, stdio: ["ignore", "ignore", "inherit"] });
  for (let i = 0; i < 100; i++) {
    if (await fetch(`${url}/api/ping`).catch(() => null)) return server;
    await sleep(100);
  }
  throw new Error("The server does not start");
}

/** Milliseconds until the server began to answer, as the browsers saw it. */
const waits: number[] = [];

async function openDevice(
  record: ReturnType<(typeof RECORDS)["fresh" | "teacher"]>,
  viewport = { width: 1280, height: 720 },
): Promise<BrowserContext> {
  const context = await browser.newContext({ locale: "fr-FR", viewport, reducedMotion: "reduce" });
  context.setDefaultTimeout(PATIENCE_MS);
  const settings = { ...record.settings, offlineMode: false };
  await context.addInitScript(
    (text) => {
      if (!localStorage.getItem("tallyfox_data")) localStorage.setItem("tallyfox_data", text);
      const seen: [at: number, question: string][] = [];
      Object.assign(globalThis, { seen });
      new MutationObserver(() => {
        const question = document.querySelector(".question-text")?.textContent?.replace(/\s+/g, " ").trim();
        if (question && question !== seen.at(-1)?.[1]) seen.push([Date.now(), question]);
      }).observe(document, { childList: true, subtree: true, characterData: true });
    },
    JSON.stringify({ ...record, settings }),
  );
  context.on("requestfinished", (request) => {
    const { requestStart, responseStart } = request.timing();
    if (request.url().includes("/api/") && requestStart >= 0) waits.push(responseStart - requestStart);
  });
  return context;
}

const press = (page: Page, name: string | RegExp) => page.getByRole("button", { name }).first().click();

// The teacher

async function openTeacher(): Promise<{ context: BrowserContext; page: Page }> {
  const context = await openDevice(RECORDS.teacher(new Date()));
  await context.route(`${OWN_SERVER}/**`, (route) =>
    route.continue({ url: route.request().url().replace(OWN_SERVER, url) }),
  );
  return { context, page: await openProgram(context) };
}

async function openProgram(context: BrowserContext): Promise<Page> {
  const page = await context.newPage();
  page.on("pageerror", (error) => faults.push(`teacher: ${error}`));
  await page.goto(pathToFileURL("dist/page/index.html").href);
  return page;
}

// The pupils

interface Pupil {
  name: string;
  page: Page;
  /** Of the ten questions, how many are answered wrongly. */
  mistakes: number;
}

async function join_(i: number, code: string): Promise<Pupil> {
  const name = `Élève ${String(i + 1).padStart(2, "0")}`;
  const record = RECORDS.fresh(new Date());
  const profile = { ...record.profile, playerId: `player_${String(i).padStart(12, "0")}` };
  const context = await openDevice({ ...record, profile }, SMALL);
  const page = await context.newPage();
  page.on("pageerror", (error) => faults.push(`${name}: ${error}`));
  await page.addLocatorHandler(page.locator("#chestCollectBtn"), (button) => button.click());
  await page.goto(url);
  await press(page, "Ma classe");
  await press(page, "Rejoindre une séance");
  await page.getByLabel("Ton prénom").fill(name);
  await page.getByLabel("Code de salle").fill(code);
  await page.keyboard.press("Enter");
  await page.getByText("En attente du lancement par l’enseignant…").waitFor();
  return { name, page, mistakes: i % 4 };
}

/** Answers the questions `from` to `to`, the first of them wrongly. */
async function answer({ page, mistakes }: Pupil, paceMs: number, from = 0, to = QUESTIONS): Promise<void> {
  for (let i = from; i < to; i++) {
    const field = page.locator("#answerInput");
    await field.waitFor();
    await sleep(paceMs * (0.5 + Math.random()));
    const text = await page.locator(".question-text").innerText();
    const [a, b] = text.match(/\d+/g)!.map(Number) as [number, number];
    await field.fill(i < mistakes ? "0" : String(a + b));
    await page.keyboard.press("Enter");
    await sleep(600);
    await page.locator(".tfx-feedback .validate-btn").click();
  }
}

/** What the teacher reads in the table of results. */
async function compareResults(teacher: Page, pupils: readonly Pupil[]): Promise<void> {
  await press(teacher, "Voir les résultats détaillés");
  await teacher.getByText("Classement final").waitFor();
  const rows = await teacher.locator(".class-ranking tbody tr").allInnerTexts();
  const missing = pupils.filter(
    ({ name, mistakes }) =>
      !rows.some((row) => row.includes(name) && row.includes(`\t${100 - (100 * mistakes) / QUESTIONS} %`)),
  );
  expectThat(
    rows.length === pupils.length && !missing.length,
    `${rows.length} of ${pupils.length} results, each as it was calculated ${missing.map(({ name }) => name).join(", ")}`,
  );
  await press(teacher, "Voir le bilan");
  const counted = await teacher.getByRole("row", { name: "Participants" }).locator(".is-number").innerText();
  expectThat(Number(counted) === pupils.length, `the report counts ${counted} pupils`);
  await press(teacher, "Retour");
}

async function compareFirstQuestions(pupils: readonly Pupil[]): Promise<void> {
  const firsts = await Promise.all(
    pupils.map(async ({ page }) => {
      await page.locator(".question-text").waitFor();
      return page.evaluate(() => (globalThis as unknown as { seen: [number, string][] }).seen[0]!);
    }),
  );
  const times = firsts.map(([at]) => at);
  const spread = Math.max(...times) - Math.min(...times);
  expectThat(new Set(firsts.map(([, text]) => text)).size === 1, `all read the same first question: ${firsts[0]![1]}`);
  const typical = times.sort((a, b) => a - b)[Math.floor(times.length / 2)]! - times[0]!;
  expectThat(spread < 1000, `half of them within ${typical} ms, the last one ${spread} ms after the first`);
}

let server = await startServer();
const browser = await chromium.launch({
  executablePath: ensureBrowser(),
  args: ["--disable-gpu", "--host-resolver-rules=MAP * ~NOTFOUND, EXCLUDE 127.0.0.1"],
});
try {
  console.log(`A lesson with ${PUPILS} pupils`);
  const began = performance.now();
  const teacher = await openTeacher();
  await press(teacher.page, "Préparer une séance");
  await teacher.page.getByLabel("Niveau").selectOption("ce1");
  await teacher.page.getByLabel("Opération").selectOption("addition");
  await teacher.page.getByLabel("Style de partie").selectOption("calme");
  await press(teacher.page, "Créer la salle");
  const code = await teacher.page.locator(".class-code").innerText();
  say(`the code stands on the board after ${seconds(performance.now() - began)}`);

  const pupils: Pupil[] = [];
  for (let i = 0; i < PUPILS; i += JOIN_AT_ONCE)
    pupils.push(
      ...(await Promise.all(Array.from({ length: Math.min(JOIN_AT_ONCE, PUPILS - i) }, (_, n) => join_(i + n, code)))),
    );
  await teacher.page.getByText(`Élèves connectés (${PUPILS})`).waitFor();
  say(`all are in after ${seconds(performance.now() - began)}`);

  console.log("One dreams, one loads the page again, the teacher closes the window");
  await press(teacher.page, `Lancer la séance (${PUPILS} élèves)`);
  await compareFirstQuestions(pupils);
  const [dreamer, reloader, ...others] = pupils as [Pupil, Pupil, ...Pupil[]];
  await Promise.all([
    ...others.map((pupil) => answer(pupil, 3000)),
    answer(dreamer, 1000, 0, 5)
      .then(() => sleep(DREAM_MS))
      .then(() => answer(dreamer, 1000, 5)),
    answer(reloader, 3000, 0, 4)
      .then(() => reloader.page.reload())
      .then(() => answer(reloader, 3000, 4)),
    sleep(10_000)
      .then(() => teacher.page.close())
      .then(() => sleep(3000))
      .then(async () => {
        teacher.page = await openProgram(teacher.context);
      }),
  ]);
  await teacher.page.getByText("Tous les élèves ont terminé !").waitFor();
  await compareResults(teacher.page, pupils);

  console.log("The teacher's computer is switched off when half of them have finished");
  await press(teacher.page, "Nouvelle manche");
  await teacher.page.getByText(`Élèves connectés (${PUPILS})`).waitFor();
  await Promise.all(
    pupils.map(({ page }) => page.evaluate(() => Object.assign(globalThis, { seen: [] }) && undefined)),
  );
  await press(teacher.page, `Lancer la séance (${PUPILS} élèves)`);
  const half = Math.ceil(PUPILS / 2);
  const slow = pupils.slice(half).map((pupil) => answer(pupil, 6000));
  await Promise.all(pupils.slice(0, half).map((pupil) => answer(pupil, 1000)));
  await sleep(1000);
  await teacher.page.close();
  server.kill("SIGKILL");
  await sleep(OFF_MS);
  server = await startServer();
  teacher.page = await openProgram(teacher.context);
  await Promise.all(slow);
  await teacher.page.getByText("Tous les élèves ont terminé !").waitFor();
  expectThat((await teacher.page.locator(".class-lobby .class-code").count()) === 0, "the teacher still follows it");
  await compareResults(teacher.page, pupils);

  waits.sort((a, b) => a - b);
  const at = (share: number) => Math.round(waits[Math.floor((waits.length - 1) * share)]!);
  console.log(
    `The server answered ${waits.length} requests: half within ${at(0.5)} ms, 99 % ${at(0.99)} ms, all ${at(1)} ms`,
  );
} catch (error) {
  faults.push(String(error));
  mkdirSync("shots/lesson", { recursive: true });
  for (const [i, context] of browser.contexts().entries())
    for (const page of context.pages()) await page.screenshot({ path: `shots/lesson/${i}.png` }).catch(() => {});
  console.error("What everybody saw then is in shots/lesson/, the teacher first.");
} finally {
  await browser.close();
  server.kill("SIGKILL");
  await once(server, "exit");
  rmSync(dataDir, { recursive: true, force: true });
}
for (const fault of faults) console.error(`✗ ${fault}`);
process.exitCode = faults.length ? 1 : 0;
