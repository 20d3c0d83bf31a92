// Plays a whole lesson with real browsers: a teacher and thirty pupils on separate devices, with the room server as a program
// of its own. It simulates the problems of a real lesson: a slow pupil, a reloaded page, a tablet with an empty battery, a closed
// teacher window, and a computer that is switched off during a round. Prints how long everything took, and fails if a result is
// missing.
//   npm run lesson        npm run lesson -- 4
import { type ChildProcess, spawn } from "node:child_process";
import { randomUUID } from "node:crypto";
import { once } from "node:events";
import { mkdirSync, mkdtempSync, readFileSync, rmSync } from "node:fs";
import { createServer } from "node:net";
import { tmpdir } from "node:os";
import { join } from "node:path";
import { setTimeout as sleep } from "node:timers/promises";
import { pathToFileURL } from "node:url";
import { type BrowserContext, chromium, type Page } from "playwright-core";
import { RECORDS } from "../tests/records.ts";
import { takeRewards } from "../tests/rewards.ts";
import { ensureBrowser } from "./browser.ts";
import "./build-changes.ts";

/**
 * Without an argument, and also for text or 0, the lesson has thirty pupils. The first three
 * pupils get roles of their own in the first round, so the lesson needs at least three.
 */
const PUPILS = Number(process.argv[2]) || 30;
const QUESTIONS = 10;
/** The number of pupils who join at the same time. */
const JOIN_AT_ONCE = 6;
/**
 * Limits each action and wait in a page, in place of Playwright's 30 seconds, because so many
 * pages share one computer.
 */
const PATIENCE_MS = 90_000;
/** Longer than the server keeps a pupil who sends nothing. */
const DREAM_MS = 40_000;
const OFF_MS = 8000;
/** Small windows, because one computer draws the screens of all pupils. */
const SMALL = { width: 800, height: 500 };
/** The address where a page looks for the server of its own computer. */
const OWN_SERVER = "http://127.0.0.1:31845";

/**
 * Chosen once for the whole run, so a restarted server finds the files of the one that was killed.
 */
const dataDir = mkdtempSync(join(tmpdir(), "tallyfox-lesson-"));
/**
 * The port also stays the same for all starts of the server. Pages that are already open can
 * therefore reach the new process at the old address.
 */
const port = await freePort();
const url = `http://127.0.0.1:${port}`;
/**
 * Collects failed checks, errors thrown inside the pages, and the exception that ends a run. One
 * entry is enough for exit code 1.
 */
const faults: string[] = [];
const seconds = (ms: number) => `${(ms / 1000).toFixed(1)} s`;
const say = (text: string) => console.log(`  ${text}`);
/**
 * A failed check is only noted, and the lesson goes on, so one run can report several faults. A
 * wait that takes too long throws instead and ends the lesson.
 */
const expectThat = (isSo: boolean, text: string) => {
  say(`${isSo ? "✓" : "✗"} ${text}`);
  if (!isSo) faults.push(text);
};

/**
 * Listening on port 0 lets the operating system pick a free port. The probe must be closed
 * completely before the number is returned, or the server could not listen there.
 */
async function freePort(): Promise<number> {
  const probe = createServer().listen(0);
  await once(probe, "listening");
  const { port } = probe.address() as { port: number };
  await new Promise((resolve) => probe.close(resolve));
  return port;
}

/**
 * Returns as soon as the server answers, so callers can use it at once. A restart is simply
 * another call: the port and the data folder are the same, only the admin token is new.
 */
async function startServer(): Promise<ChildProcess> {
  const env = {
    ...process.env,
    PORT: String(port),
    HOST: "127.0.0.1",
    TALLYFOX_DATA_DIR: dataDir,
    ADMIN_TOKEN: randomUUID(),
  };
  const server = spawn(process.execPath, ["dist/server.mjs"], { env, stdio: ["ignore", "ignore", "inherit"] });
  // When connections are refused at once, this gives the server about ten seconds: 100 attempts
  // with 100 ms between them.
  for (let i = 0; i < 100; i++) {
    // While nobody listens on the port, fetch rejects, and the null leads to another attempt. Any
    // answer ends the waiting, even one with an error status.
    if (await fetch(`${url}/api/ping`).catch(() => null)) return server;
    await sleep(100);
  }
  throw new Error("The server does not start");
}

/** The milliseconds until the server began to answer, measured by the browsers. */
const waits: number[] = [];

async function openDevice(
  record: ReturnType<(typeof RECORDS)["fresh" | "teacher"]>,
  viewport = { width: 1280, height: 720 },
): Promise<BrowserContext> {
  // A context has its own storage, shared with no other context, and so stands for one device. It
  // outlives its pages: a page that is closed and opened again in it finds the earlier data.
  const context = await browser.newContext({ locale: "fr-FR", viewport, reducedMotion: "reduce" });
  context.setDefaultTimeout(PATIENCE_MS);
  const settings = { ...record.settings, offlineMode: false };
  await context.addInitScript(
    (text) => {
      // This script runs at every page load, not just the first. Without the check, a reload would
      // replace the pupil's progress with the record from the start.
      if (!localStorage.getItem("tallyfox_data")) localStorage.setItem("tallyfox_data", text);
      // Begins empty at every page load. It is put on globalThis so that compareFirstQuestions can
      // read it from outside the page.
      const seen: [at: number, question: string][] = [];
      Object.assign(globalThis, { seen });
      new MutationObserver(() => {
        const question = document.querySelector(".question-text")?.textContent?.replace(/\s+/g, " ").trim();
        // The observer reports many changes while the same question is on the screen. Only a text
        // that differs from the last one is stored, so the time is that of its first appearance.
        if (question && question !== seen.at(-1)?.[1]) seen.push([Date.now(), question]);
      }).observe(document, { childList: true, subtree: true, characterData: true });
    },
    JSON.stringify({ ...record, settings }),
  );
  context.on("requestfinished", (request) => {
    const { requestStart, responseStart } = request.timing();
    // Playwright gives -1 for times that it does not know, and such requests are left out. A
    // request sent at 3 ms whose answer begins at 15 ms counts as 12 ms.
    if (request.url().includes("/api/") && requestStart >= 0) waits.push(responseStart - requestStart);
  });
  return context;
}

/** The visible part of the page, without the texts for screen readers. */
const shown = (page: Page) => page.locator("#app");

/**
 * A name given as a string also matches a part of a longer label, in upper or lower case: "Retour"
 * finds "Retour dans la salle" too. If several buttons match, the first one in the page is
 * pressed.
 */
const press = (page: Page, name: string | RegExp) => page.getByRole("button", { name }).first().click();

// The teacher

async function openTeacher(): Promise<{ context: BrowserContext; page: Page }> {
  const context = await openDevice(RECORDS.teacher(new Date()));
  // The teacher's page is opened from a file and asks for a server at a fixed port. Its requests
  // are sent on to the port of this run. The rule belongs to the context, so it also holds for
  // pages that are opened later.
  await context.route(`${OWN_SERVER}/**`, (route) =>
    route.continue({ url: route.request().url().replace(OWN_SERVER, url) }),
  );
  return { context, page: await openProgram(context) };
}

async function openProgram(context: BrowserContext): Promise<Page> {
  const page = await context.newPage();
  // Must be set before the page is loaded, or errors during the start would be missed.
  page.on("pageerror", (error) => faults.push(`teacher: ${error}`));
  // The path is relative to the working directory, so the script has to be started from the
  // project folder.
  await page.goto(pathToFileURL("dist/page/index.html").href);
  return page;
}

/** On a busy computer, a new page of Chromium may start with an empty storage. Reloading the page helps. */
async function openProgramAgain(context: BrowserContext): Promise<Page> {
  const page = await openProgram(context);
  // Looks for the classroom and not for "tallyfox_data", because the script in openDevice fills
  // that one in at every load, so it would never look empty here.
  const isEmpty = () => page.evaluate(() => localStorage.getItem("tallyfox_classroom") === null);
  for (let i = 0; i < 5 && (await isEmpty()); i++) await page.reload();
  return page;
}

/** Returns the room code. */
async function openRoom(page: Page): Promise<string> {
  await press(page, "Préparer une séance");
  await page.getByLabel("Niveau").selectOption("ce1");
  await page.getByLabel("Opération").selectOption("addition");
  await page.getByLabel("Style de partie").selectOption("calme");
  await press(page, "Créer la salle");
  return page.locator(".class-code").innerText();
}

// The pupils

interface Pupil {
  name: string;
  /**
   * Replaced when the pupil changes the tablet. A call of `answer` keeps the page that it was
   * given at its start, so it must begin after the replacement.
   */
  page: Page;
  /** The number of questions, out of ten, that are answered wrongly. */
  mistakes: number;
}

/**
 * Two digits keep a name from being part of another one: "Élève 1" would also be found in "Élève
 * 10".
 */
const nameOf = (i: number) => `Élève ${String(i + 1).padStart(2, "0")}`;

/** On a new device, with the account of this pupil. */
async function enter(i: number, code: string): Promise<Page> {
  const name = nameOf(i);
  const record = RECORDS.fresh(new Date());
  // The id depends only on the number of the pupil. Pupil 2 is player_000000000002 on the second
  // tablet too, which is how a new device carries on with the same account.
  const profile = { ...record.profile, playerId: `player_${String(i).padStart(12, "0")}` };
  const context = await openDevice({ ...record, profile }, SMALL);
  const page = await context.newPage();
  page.on("pageerror", (error) => faults.push(`${name}: ${error}`));
  await takeRewards(page);
  await page.goto(url);
  await press(page, "Ma classe");
  await press(page, "Rejoindre une séance");
  await page.getByLabel("Ton prénom").fill(name);
  await page.getByLabel("Code de salle").fill(code);
  await page.keyboard.press("Enter");
  return page;
}

async function join_(i: number, code: string): Promise<Pupil> {
  const page = await enter(i, code);
  await shown(page).getByText("En attente du lancement par l’enseignant…").waitFor();
  // The mistakes repeat as 0, 1, 2, 3, so the ranking has pupils with 100, 90, 80 and 70 % right
  // answers.
  return { name: nameOf(i), page, mistakes: i % 4 };
}

/** The pupil's tablet runs out of battery. He takes another one and starts the round again. */
async function changeTablet(pupil: Pupil, i: number, code: string): Promise<void> {
  // Answers questions 0 to 2, so the battery is empty in the middle of a round.
  await answer(pupil, 1000, 0, 3);
  // Without a network, a closing page cannot tell the room.
  const tablet = pupil.page.context();
  await tablet.setOffline(true);
  await tablet.close();
  await sleep(DREAM_MS);
  // Uses `enter` and not `join_`, which would wait for the text of the waiting room, while here
  // the round is already running.
  pupil.page = await enter(i, code);
  await answer(pupil, 1000);
}

/** Answers the questions from `from` to `to`. The first ones are answered wrongly. */
async function answer({ page, mistakes }: Pupil, paceMs: number, from = 0, to = QUESTIONS): Promise<void> {
  for (let i = from; i < to; i++) {
    const field = page.locator("#answerInput");
    await field.waitFor();
    // The factor lies between 0.5 and 1.5, so the pupils do not answer in step. With a pace of
    // 1000 and the pause of 600 ms below, ten questions take about 16 seconds.
    await sleep(paceMs * (0.5 + Math.random()));
    const text = await page.locator(".question-text").innerText();
    // Takes the first two numbers of the question. Only additions and multiplications can be
    // solved here, so another operation in the lesson needs a change in the next line as well.
    const [a, b] = text.match(/\d+/g)!.map(Number) as [number, number];
    // With two mistakes, questions 0 and 1 get the answer "0" and the rest the right one. This
    // relies on questions whose result is not zero.
    await field.fill(i < mistakes ? "0" : String(text.includes("×") ? a * b : a + b));
    await page.keyboard.press("Enter");
    await sleep(600);
    await page.locator(".tfx-feedback .validate-btn").click();
  }
}

type Row = [name: string, score: string, accuracy: string];

const rowsOf = async (page: Page): Promise<Row[]> =>
  (await page.locator(".class-ranking tbody tr").allInnerTexts()).map((text) => {
    // The browser separates the cells of a table row with tabs. The first cell is skipped.
    const [, name = "", score = "", accuracy = ""] = text.split("\t").map((cell) => cell.trim());
    // Removes spaces, including no-break ones, so that "90 %" on a screen equals "90%" in the
    // file.
    return [name, score, accuracy.replace(/\s/g, "")];
  });

/** Reads the exported file with the results and teams. */
async function exported(teacher: Page): Promise<{ rows: Row[]; teams: Map<string, string> }> {
  // The waiting starts before the click, because a download that begins at once would otherwise be
  // missed.
  const download = teacher.waitForEvent("download");
  await press(teacher, "CSV");
  const lines = readFileSync(await (await download).path(), "utf8").split("\n");
  // A simple reader that suffices as long as no cell contains a semicolon or a line break. Only
  // the lines of players are kept, and their columns are then found by position.
  const players = lines
    .map((line) => line.split(";").map((cell) => cell.replace(/^"|"$/g, "")))
    .filter(([type]) => type === "Joueur");
  return {
    rows: players.map(([, , name = "", , , score = "", accuracy = ""]) => [name, score, accuracy]),
    teams: new Map(players.map(([, , name = "", , team = ""]) => [name, team])),
  };
}

/** Checks that board, pupils' screens, report and exported file agree for every pupil who finished in time. */
async function compareResults(teacher: Page, pupils: readonly Pupil[], late?: Pupil): Promise<Map<string, string>> {
  const counted = pupils.filter((pupil) => pupil !== late);
  await press(teacher, "Voir les résultats détaillés");
  await teacher.getByText("Classement final").waitFor();
  const board = await rowsOf(teacher);
  // A pupil with 3 mistakes in 10 questions must be on the board with 70%. Together with the equal
  // number of rows, this finds missing, extra and wrong results.
  const wrong = counted.filter(
    ({ name, mistakes }) =>
      !board.some(([who, , accuracy]) => who === name && accuracy === `${100 - (100 * mistakes) / QUESTIONS}%`),
  );
  expectThat(
    board.length === counted.length && !wrong.length,
    `${board.length} of ${counted.length} results, each with the right accuracy ${wrong.map(({ name }) => name).join(", ")}`,
  );
  const { rows, teams } = await exported(teacher);
  const phones = await Promise.all(
    pupils.map(async ({ page }) => {
      // The late pupil goes back as well: his phone must show the same ranking, and the next round
      // starts from the room.
      await press(page, "Retour dans la salle");
      await page.getByText("Classement de la classe").waitFor();
      return rowsOf(page);
    }),
  );
  // Equal rankings become equal texts, and the set keeps one of them. The order of the rows counts
  // too, so a single differing place makes the set larger than one.
  const texts = new Set([board, rows, ...phones].map((ranking) => JSON.stringify(ranking)));
  if (texts.size > 1) console.error([...texts].join("\n"));
  expectThat(texts.size === 1, `the board, the file and ${phones.length} phones show the same ranking`);
  await press(teacher, "Voir le bilan");
  const value = async (name: string) =>
    Number.parseInt(await teacher.getByRole("row", { name }).locator(".is-number").innerText(), 10);
  // Scores of 100, 90 and 85 give 91.67 and so 92. An empty board gives NaN, which equals nothing,
  // and the check fails.
  const mean = Math.round(board.reduce((sum, [, score]) => sum + Number(score), 0) / board.length);
  expectThat(
    (await value("Participants")) === counted.length && (await value("Score moyen")) === mean,
    `the report counts ${counted.length} pupils with ${mean} points on average`,
  );
  // Leaves the teacher on the detailed results, where publishChallenge starts reading.
  await press(teacher, "Retour");
  return teams;
}

/** The total scores of the teams as shown to the teacher. */
async function readTournament(teacher: Page): Promise<string> {
  await press(teacher, "Équipes et tournoi");
  await press(teacher, "Résultats");
  const panel = teacher.locator(".info-panel", { hasText: "Tournoi par équipes" });
  // The table body may exist before its rows do, so the first score is awaited before the text is
  // read.
  await panel.locator("tbody td:nth-child(2)").first().waitFor();
  const text = await panel.locator("tbody").innerText();
  await press(teacher, "Retour");
  return text;
}

/** Games of a class challenge count for the ranking of the room, but do not change the results of the class. */
async function publishChallenge(teacher: Page, { name, page }: Pupil): Promise<void> {
  const before = await rowsOf(teacher);
  await press(teacher, "Profil");
  await teacher.getByLabel("Titre du défi").fill("Additions du jour");
  await teacher.getByLabel("Opération").selectOption("addition");
  await teacher.getByLabel("Score cible").fill("50");
  await press(teacher, "Publier le défi");
  await press(page, "Jouer le défi");
  // The pupil's usual mistakes are replaced by 0, because the ranking is searched for his row with
  // 100 % below.
  await answer({ name, page, mistakes: 0 }, 500);
  await shown(page).getByText("Défi enseignant réussi : Additions du jour").first().waitFor();
  say("✓ a pupil reads that the goal of the challenge is reached");
  await press(teacher, "Suivi live");
  const ranking = teacher.locator(".info-panel", { hasText: "Classement joueurs" });
  await ranking.getByRole("row", { name }).filter({ hasText: "100 %" }).waitFor();
  await press(teacher, "Retour");
  await press(teacher, "Voir les résultats détaillés");
  await teacher.getByText("Classement final").waitFor();
  expectThat(
    `${before}` === `${await rowsOf(teacher)}`,
    "the game is in the ranking, and the results of the round are unchanged",
  );
}

/** Changes the game on the page where the lesson was prepared, as a teacher would. */
async function changeGame(teacher: Page, code: string): Promise<void> {
  await press(teacher, "Séances");
  await teacher.getByLabel("Opération").selectOption("multiplication");
  await press(teacher, "Retour dans la salle");
  await teacher.getByText(`Élèves connectés (${PUPILS})`).waitFor();
  expectThat((await teacher.locator(".class-code").innerText()) === code, "the class stays in its room");
}

async function compareFirstQuestions(pupils: readonly Pupil[]): Promise<void> {
  const firsts = await Promise.all(
    pupils.map(async ({ page }) => {
      await page.locator(".question-text").waitFor();
      // The first entry since the page was loaded. It belongs to the current round only in the
      // first round and before any reload, so this check has to run right after that start.
      return page.evaluate(() => (globalThis as unknown as { seen: [number, string][] }).seen[0]!);
    }),
  );
  const times = firsts.map(([at]) => at);
  // The times come from the clocks of different pages, but can be compared because all browsers
  // run on the same computer.
  const spread = Math.max(...times) - Math.min(...times);
  expectThat(
    new Set(firsts.map(([, text]) => text)).size === 1,
    `all pupils get the same first question: ${firsts[0]![1]}`,
  );
  // Sorting changes `times` itself, while `firsts` keeps its order. Times of 0, 40 and 100 ms give
  // 40 here and a spread of 100.
  const typical = times.sort((a, b) => a - b)[Math.floor(times.length / 2)]! - times[0]!;
  expectThat(
    spread < 1000,
    `half of the pupils see it within ${typical} ms, the last one ${spread} ms after the first`,
  );
}

/**
 * Replaced after each restart, so the cleanup at the end stops the process that is running then.
 */
let server = await startServer();
/**
 * The host rule lets no name be resolved except the local address, so the result does not depend
 * on anything in the internet.
 */
const browser = await chromium.launch({
  executablePath: ensureBrowser(),
  args: ["--disable-gpu", "--host-resolver-rules=MAP * ~NOTFOUND, EXCLUDE 127.0.0.1"],
});
try {
  console.log(`A lesson with ${PUPILS} pupils`);
  const began = performance.now();
  const teacher = await openTeacher();
  const code = await openRoom(teacher.page);
  say(`the room code is shown after ${seconds(performance.now() - began)}`);

  const pupils: Pupil[] = [];
  // Thirty pupils join in five groups, and four pupils in a single one. Promise.all keeps the
  // order, so the place in `pupils` is also the number from which name and account are made.
  for (let i = 0; i < PUPILS; i += JOIN_AT_ONCE)
    pupils.push(
      ...(await Promise.all(Array.from({ length: Math.min(JOIN_AT_ONCE, PUPILS - i) }, (_, n) => join_(i + n, code)))),
    );
  await teacher.page.getByText(`Élèves connectés (${PUPILS})`).waitFor();
  say(`all pupils have joined after ${seconds(performance.now() - began)}`);

  console.log("Two teams are announced; every other pupil chooses one");
  await press(teacher.page, "Équipes et tournoi");
  await teacher.page.getByLabel("Format").selectOption("teams");
  await teacher.page.getByLabel("Équipes (facultatif)").fill("Renards, Loups");
  await press(teacher.page, "Annoncer les équipes");
  const wolves = pupils.filter((_, i) => i % 2);
  await Promise.all(wolves.map(({ page }) => press(page, "Loups")));
  await press(teacher.page, "Suivi live");
  // Pupils who have not chosen a team are moved to the smaller one at their next request.
  await sleep(4000);
  await press(teacher.page, "Retour");

  console.log("One pupil pauses, one reloads the page, one changes the tablet, and the teacher closes the window");
  // The label contains the number of pupils, so this click also waits until the room counts all of
  // them.
  await press(teacher.page, `Lancer la séance (${PUPILS} élèves)`);
  await compareFirstQuestions(pupils);
  // The places matter: `unlucky` is pupil 2, the number that changeTablet receives below to build
  // the same account again.
  const [dreamer, reloader, unlucky, ...others] = pupils as [Pupil, Pupil, Pupil, ...Pupil[]];
  // All of this happens at the same time. The dreamer stops after five questions for longer than
  // the server keeps him, and the reloader after four; both then go on with the next question, so
  // their round must have been kept.
  await Promise.all([
    changeTablet(unlucky, 2, code),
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
        teacher.page = await openProgramAgain(teacher.context);
      }),
  ]);
  await shown(teacher.page).getByText("Tous les élèves ont terminé !").waitFor();
  const teams = await compareResults(teacher.page, pupils);
  // Doubling avoids fractions: of 30 pupils exactly 15 must be in the team, of 31 either 15 or 16.
  const inLoups = [...teams.values()].filter((team) => team === "Loups").length;
  expectThat(
    wolves.every(({ name }) => teams.get(name) === "Loups") && Math.abs(2 * inLoups - PUPILS) <= 1,
    "pupils play for the team that they have chosen, and the others fill the smaller one",
  );

  console.log(
    "The teacher's computer starts again between two rounds, and the teacher closes the second round before its last pupil has finished",
  );
  await press(teacher.page, "Nouvelle manche");
  const before = await readTournament(teacher.page);
  // SIGKILL leaves the server no time to save anything, as when the power fails. Only what it has
  // already written can survive.
  server.kill("SIGKILL");
  await sleep(OFF_MS);
  server = await startServer();
  await teacher.page.getByText(`Élèves connectés (${PUPILS})`).waitFor();
  const after = await readTournament(teacher.page);
  expectThat(before === after, `the tournament is still there: ${after.replace(/\s+/g, " ")}`);
  await press(teacher.page, `Lancer la séance (${PUPILS} élèves)`);
  // The dreamer answers just five questions, which keeps the round open until the teacher closes
  // it.
  await Promise.all([...pupils.slice(1).map((pupil) => answer(pupil, 1000)), answer(dreamer, 1000, 0, 5)]);
  await teacher.page.locator(".class-counts .is-done strong", { hasText: String(PUPILS - 1) }).waitFor();
  await press(teacher.page, "Clore la manche");
  // The button that opens the dialog has the same label, so the search is limited to the dialog.
  await teacher.page.getByRole("dialog").getByRole("button", { name: "Clore la manche" }).click();
  await shown(teacher.page).getByText("La manche est close.").waitFor();
  await dreamer.page.getByText("La manche était close avant ta dernière réponse").waitFor();
  say("✓ the last pupil reads that the round was closed");
  await compareResults(teacher.page, pupils, dreamer);

  console.log("Between two rounds the teacher publishes a challenge, and chooses another game");
  await publishChallenge(teacher.page, reloader);
  await changeGame(teacher.page, code);

  console.log("The teacher's computer is switched off when half of the pupils have finished");
  await press(teacher.page, `Lancer la séance (${PUPILS} élèves)`);
  const half = Math.ceil(PUPILS / 2);
  // Started but not awaited yet. At this pace ten questions take about 66 seconds, so these pupils
  // are still answering when the others have finished and the server is killed.
  const slow = pupils.slice(half).map((pupil) => answer(pupil, 6000));
  await Promise.all(pupils.slice(0, half).map((pupil) => answer(pupil, 1000)));
  await sleep(1000);
  await teacher.page.close();
  server.kill("SIGKILL");
  await sleep(OFF_MS);
  server = await startServer();
  teacher.page = await openProgramAgain(teacher.context);
  await Promise.all(slow);
  await shown(teacher.page).getByText("Tous les élèves ont terminé !").waitFor();
  // Counting does not wait, so it is only meaningful after the text above has appeared. No room
  // code in the lobby means that the page did not fall back to the waiting room.
  expectThat(
    (await teacher.page.locator(".class-lobby .class-code").count()) === 0,
    "the teacher's page still shows the round",
  );
  await compareResults(teacher.page, pupils);

  console.log("The lesson ends, and the next one begins with the same pupils");
  await press(teacher.page, "Nouvelle séance");
  await teacher.page.getByRole("dialog").getByRole("button", { name: "Terminer la séance" }).click();
  await Promise.all(pupils.map(({ page }) => page.getByText("La séance est terminée.").waitFor()));
  say("✓ all pupils read that the lesson is over, and can enter the next code");
  const next = await openRoom(teacher.page);
  await Promise.all(
    pupils.map(async ({ page }, i) => {
      // One pupil still has the old code.
      if (!i) {
        await page.getByLabel("Code de salle").fill(code);
        await page.keyboard.press("Enter");
        await page.getByText("La séance est terminée.").waitFor();
      }
      await page.getByLabel("Code de salle").fill(next);
      await page.keyboard.press("Enter");
      await shown(page).getByText("En attente du lancement par l’enseignant…").waitFor();
    }),
  );
  // Counting does not wait here either. Each pupil has already reached the waiting room above,
  // where the question about teams would be shown.
  const asked = await Promise.all(pupils.map(({ page }) => shown(page).getByText("Ton équipe").count()));
  expectThat(
    asked.every((count) => !count),
    "no pupil is asked for a team when there are none",
  );
  await press(teacher.page, `Lancer la séance (${PUPILS} élèves)`);
  await Promise.all(pupils.map((pupil) => answer(pupil, 1000)));
  await shown(teacher.page).getByText("Tous les élèves ont terminé !").waitFor();
  await compareResults(teacher.page, pupils);

  // Without the comparison, numbers would be sorted as text, with 100 before 20.
  waits.sort((a, b) => a - b);
  // A share of 0.5 is the middle and 1 the slowest request. Of 201 requests, 0.99 picks index 198.
  const at = (share: number) => Math.round(waits[Math.floor((waits.length - 1) * share)]!);
  console.log(
    `The server answered ${waits.length} requests: half within ${at(0.5)} ms, 99 % ${at(0.99)} ms, all ${at(1)} ms`,
  );
} catch (error) {
  // The exception becomes a fault like the others, so the cleanup still runs and the exit code is
  // 1.
  faults.push(String(error));
  mkdirSync("shots/lesson", { recursive: true });
  for (const [i, context] of browser.contexts().entries())
    for (const page of context.pages()) await page.screenshot({ path: `shots/lesson/${i}.png` }).catch(() => {});
  console.error("Pictures of all pages are in shots/lesson/, the teacher's first.");
} finally {
  await browser.close();
  server.kill("SIGKILL");
  // The folder is removed only after the process has ended, because a running server could still
  // write into it.
  await once(server, "exit");
  rmSync(dataDir, { recursive: true, force: true });
}
for (const fault of faults) console.error(`✗ ${fault}`);
// Sets the code without ending the process at once, so that the messages can still be written
// completely.
process.exitCode = faults.length ? 1 : 0;
