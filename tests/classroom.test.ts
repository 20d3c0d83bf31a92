// A lesson with a teacher, two pupils, and the room server of the teacher's computer.
import type { Page } from "playwright-core";
import { afterEach, expect, test } from "vitest";
import { toLocalDateString } from "../app/core/record/ids-dates.ts";
import { emptyFolder, startServer } from "../app/server/testing.ts";
import { type Journey, type JourneyOptions, startJourney } from "./journey.ts";
import { online } from "./online-devices.ts";
import { openPublicNames, WINDOW } from "./public-names.ts";
import { RECORDS } from "./records.ts";
import { takeRewards } from "./rewards.ts";

const journeys: Journey[] = [];
// `splice(0)` empties the shared list while handing over its journeys, so the next test does not
// close them again.
afterEach(() => Promise.all(journeys.splice(0).map((journey) => journey.close())));

/** The room server that runs on every computer with the program. */
const OWN_SERVER = "http://127.0.0.1:31845";

async function open(
  server: string,
  record: ReturnType<(typeof RECORDS)["fresh" | "teacher"]>,
  options: JourneyOptions = {},
) {
  // The records are switched to online use, because the lessons need a room server.
  const settings = { ...record.settings, offlineMode: false };
  const journey = await startJourney({ record: { ...record, settings }, ...options });
  journeys.push(journey);
  const context = journey.page.context();
  // Playwright asks the route added last first, so requests to this server reach it whatever
  // earlier routes do with them.
  await context.route(`${server}/**`, (route) => route.continue());
  return journey;
}

/**
 * Gives each pupil of a test an own player id. Letters outside a to z are dropped and the rest is
 * filled up to twelve characters: "Léa" becomes "la0000000000". Names that differ only in such
 * letters would share an id.
 */
function named(name: string) {
  const record = RECORDS.fresh(new Date());
  const letters = name.toLowerCase().replace(/[^a-z]/g, "");
  return { ...record, profile: { ...record.profile, playerId: `player_${letters.padEnd(12, "0")}` } };
}

/** The visible part of the page, without texts that are only announced. */
const shown = (page: Page) => page.locator("#app");

const press = (page: Page, name: string | RegExp) => page.getByRole("button", { name }).first().click();

/**
 * Only sends the form and waits for nothing, so it also serves entries that are refused or that
 * lead straight into a running round. The code may be followed by a blank and the address of the
 * teacher's computer.
 */
async function join(page: Page, name: string, code: string) {
  await press(page, "Ma classe");
  await press(page, "Rejoindre une séance");
  await page.getByLabel("Ton prénom").fill(name);
  await page.getByLabel("Code de salle").fill(code);
  await page.keyboard.press("Enter");
}

/**
 * For entries that must succeed before the round has started: returns once the pupil sees the
 * waiting room.
 */
async function enter(page: Page, name: string, code: string) {
  await join(page, name, code);
  await shown(page).getByText("En attente du lancement par l’enseignant…").waitFor();
}

/** Answers questions correctly, or with 0, and returns the questions. */
async function answer(page: Page, count: number, right = true): Promise<string[]> {
  const asked: string[] = [];
  for (let i = 0; i < count; i++) {
    const field = page.locator("#answerInput");
    await field.waitFor();
    // Blanks and line breaks are evened out, so that the questions of two pupils can be compared
    // as texts.
    const text = (await page.locator(".question-text").innerText()).replace(/\s+/g, " ").trim();
    asked.push(text);
    // Takes the first two numbers of the question as the terms of a sum: from "12 + 7" it types
    // 19. This fits only because `prepareLesson` chooses addition.
    const [a, b] = text.match(/\d+/g)!.map(Number) as [number, number];
    await field.fill(right ? String(a + b) : "0");
    await page.keyboard.press("Enter");
    // Leaves the feedback. The next pass then waits for the answer field, so the caller must not
    // ask for more answers than the round has left.
    await page.locator(".tfx-feedback .validate-btn").click();
  }
  return asked;
}

/**
 * Opens the teacher's home with a choice for the class, in the program or in a browser that has loaded the page from a server.
 */
async function prepareLesson(dataDir = emptyFolder(), inBrowser = false) {
  const server = await startServer({ programDir: "dist", dataDir });
  const { page, visit } = await open(server.url, RECORDS.teacher(new Date()));
  // A browser page is loaded from the test's server itself. The program instead calls the fixed
  // address of its own computer, so those requests are sent on to the test's server, which has
  // another address.
  if (inBrowser) await visit(server.url);
  else
    await page
      .context()
      .route(`${OWN_SERVER}/**`, (route) =>
        route.continue({ url: route.request().url().replace(OWN_SERVER, server.url) }),
      );
  await press(page, "Préparer une séance");
  await page.getByLabel("Niveau").selectOption("ce1");
  await page.getByLabel("Opération").selectOption("addition");
  await page.getByLabel("Style de partie").selectOption("calme");
  return { server, page };
}

/**
 * Continues to an open room and returns its code, which is what pupils need to enter.
 */
async function openLesson(dataDir = emptyFolder(), inBrowser = false) {
  const { server, page } = await prepareLesson(dataDir, inBrowser);
  await press(page, "Créer la salle");
  return { server, page, code: await page.locator(".class-code").innerText() };
}

test("a class plays the same questions, also after a reload of the page or a restart of the teacher's computer", async () => {
  const dataDir = emptyFolder();
  const { server, page, code } = await openLesson(dataDir);
  const { port } = new URL(server.url);
  // With no pupil in the room the lesson cannot be started.
  expect(await page.getByRole("button", { name: "Lancer la séance (0 élève)" }).isDisabled()).toBe(true);

  const lea = await open(server.url, RECORDS.fresh(new Date()));
  const record = RECORDS.fresh(new Date());
  const other = { ...record, profile: { ...record.profile, playerId: "player_tom000000000" } };
  const tom = await open(server.url, other, { viewport: { width: 390, height: 844 } });
  // Tom has only a browser, and loads the page from the teacher's computer.
  await tom.visit(server.url);
  // Léa's page was not loaded from the teacher's computer, so she types its address after the
  // code. The small letters check that the code is accepted in either case.
  await enter(lea.page, "Léa", `${code.toLowerCase()} 127.0.0.1:${port}`);
  await enter(tom.page, "Tom", code);

  await page.getByText("Élèves connectés (2)").waitFor();
  await press(page, "Lancer la séance (2 élèves)");
  // Léa reloads after 4 of 10 questions and has to go on with the fifth, so 6 more answers finish
  // her round.
  const first = await answer(lea.page, 4);
  await lea.page.reload();
  const [mine, his] = await Promise.all([answer(lea.page, 6), answer(tom.page, 10, false)]);
  // Tom's ten questions equal Léa's 4 and 6 put together, in the same order, although all his
  // answers were 0.
  expect([...first, ...mine]).toEqual(his);

  await shown(page).getByText("Tous les élèves ont terminé !").waitFor();
  await press(page, "Voir les résultats détaillés");
  await page.getByRole("heading", { name: "Classement final" }).waitFor();
  // The ranking follows the points: all of Léa's answers were right and none of Tom's. `\s` also
  // matches a no-break space before the percent sign.
  expect(await page.locator(".class-ranking tbody tr").allInnerTexts()).toEqual([
    expect.stringMatching(/^1\s+Léa\s+\d+\s+100\s%/),
    expect.stringMatching(/^2\s+Tom\s+0\s+0\s%/),
  ]);

  // The teacher's computer restarts. The pupils only see that the next round starts.
  await press(page, "Nouvelle manche");
  // The old server must be closed before the new one can take the same port. The port keeps the
  // addresses in the open pages valid, and the same folder gives the new server the saved room.
  await server.close();
  await startServer({ programDir: "dist", dataDir, port: Number(port) });
  // Both pupils are back without any action in their pages, and the room has kept its code.
  await page.getByText("Élèves connectés (2)").waitFor();
  expect(await page.locator(".class-code").innerText()).toBe(code);
  for (const pupil of [lea, tom]) await takeRewards(pupil.page);
  await press(page, "Lancer la séance (2 élèves)");
  // Waits for the live view, so that the teacher's reload falls into the running round.
  await page.getByText("Suivi en direct").waitFor();
  await page.reload();
  await Promise.all([answer(lea.page, 10), answer(tom.page, 10)]);
  await shown(page).getByText("Tous les élèves ont terminé !").waitFor();
  // The browser's messages about failed requests are no faults of the page.
  const faults = journeys.flatMap(({ errors }) => errors.filter((text) => !text.startsWith("Failed to load resource")));
  // Both pupils have played two rounds by now, and the list covers the three pages of this test.
  expect(faults).toEqual([]);
});

test("a pupil who returns after the end of a round finishes it without disturbing the others", async () => {
  const { server, page, code } = await openLesson();
  const enterFromBrowser = async (name: string) => {
    const pupil = await open(server.url, named(name));
    await pupil.visit(server.url);
    await join(pupil.page, name, code);
    return pupil;
  };
  const lea = await enterFromBrowser("Léa");
  const tom = await enterFromBrowser("Tom");
  await press(page, "Lancer la séance (2 élèves)");
  await answer(tom.page, 3);
  // Leaves the page but keeps the browser context, so what Tom's page has stored is still there
  // when he returns.
  await tom.page.goto("about:blank");
  // Only Léa completes the round. Tom has 3 of 10 answers when the teacher goes on to the next
  // one.
  await answer(lea.page, 10);
  await press(page, "Voir les résultats détaillés");
  await press(page, "Nouvelle manche");
  // Zoé enters after the first round has ended, so she has nothing to finish and waits for the
  // next one.
  const zoe = await enterFromBrowser("Zoé");
  const waits = () => shown(zoe.page).getByText("En attente de la prochaine manche…").waitFor();
  await waits();

  await tom.visit(server.url);
  // Three answers were kept, so Tom goes on with the fourth question of the old round, and 7
  // answers complete it.
  await tom.page.getByText("Question 4 / 10").waitFor();
  await page.getByText("Élèves connectés (3)").waitFor();
  await answer(tom.page, 7);
  await shown(tom.page).getByText("En attente de la prochaine manche…").waitFor();
  // Zoé's screen still waits: Tom's late answers have not started anything for her.
  await waits();
  await zoe.page.getByRole("row", { name: /Tom/ }).waitFor();
  await press(page, "Voir les résultats détaillés");
  // Tom's 3 early and 7 late answers count together, which gives 100 %.
  await page.getByRole("row", { name: /Tom\s+\d+\s+100\s%/ }).waitFor();
  // Zoé is in the room but not in the ranking, because she did not play that round.
  expect(await page.locator(".class-ranking tbody tr").count()).toBe(2);
});

test("a pupil who reaches the time limit is told on entering or after the round, and the teacher only in the room's table", async () => {
  const { server, page, code } = await openLesson();
  // Opens a pupil who has already played the given minutes today, with a limit of 30. The minutes
  // are stored under the local date, not the UTC date, which can differ around midnight.
  const played = (name: string, minutes: number) => {
    const record = named(name);
    const stats = { dailyMinutesByDate: { [toLocalDateString(new Date())]: minutes } };
    return open(server.url, {
      ...record,
      settings: { ...record.settings, parentTimeLimit: 30 },
      stats,
    } as typeof record);
  };
  const tom = await played("Tom", 30);
  // Léa has 0.01 minutes left, which is 0.6 seconds. That is enough to enter, but the limit is
  // reached long before her ten questions are answered.
  const lea = await played("Léa", 29.99);
  // Neither pupil loads the page from the teacher's computer, so both enter its host and port
  // after the code.
  const entry = `${code} ${server.url.replace("http://", "")}`;
  await join(tom.page, "Tom", entry);
  await shown(tom.page).getByText("Ta limite de temps est atteinte pour aujourd’hui").waitFor();
  await enter(lea.page, "Léa", entry);
  // Léa is let in without a word about the limit, although it is almost reached.
  expect(await shown(lea.page).innerText()).not.toContain("limite");
  await press(page, "Lancer la séance (2 élèves)");
  // A single answer keeps the round open while the teacher's view is checked; the other nine
  // follow below.
  await answer(lea.page, 1);
  // The button counted two pupils, but only Léa is playing.
  expect(await page.locator(".class-counts .is-running").innerText()).toMatch(/^1\s/);
  // Tom's name must not stand on the view that the class may see; the table opened next is where
  // it appears.
  expect(await shown(page).innerText()).not.toContain("Tom");
  await press(page, "Où en est chacun ?");
  await page.getByRole("row", { name: /Tom.*Limite de temps atteinte/ }).waitFor();
  await press(page, "Retour");
  await answer(lea.page, 9);
  // Léa may finish all ten questions beyond her limit, and Tom, who never played, does not keep
  // the round open.
  await shown(page).getByText("La manche est close.").waitFor();
  for (const pupil of [tom, lea])
    await shown(pupil.page).getByText("Ta limite de temps est atteinte pour aujourd’hui").waitFor();
});

test("a teacher in a browser sets up teams, pupils choose one, and the teams play a tournament", async () => {
  const { server, page, code } = await openLesson(emptyFolder(), true);
  const tom = await open(server.url, RECORDS.fresh(new Date()));
  await tom.visit(server.url);
  await enter(tom.page, "Tom", code);
  await press(page, "Équipes et tournoi");
  await page.getByLabel("Format").selectOption("teams");
  // The names are separated by a comma, and each becomes a team that pupils can choose by a
  // button.
  await page.getByLabel("Équipes (facultatif)").fill("Rouge, Bleu");
  await press(page, "Annoncer les équipes");
  await press(tom.page, "Bleu");
  await press(page, "Suivi live");
  await page.getByRole("cell", { name: "Bleu" }).waitFor();
  await press(page, "Pilotage");
  // The anchors demand the exact name, without a number of pupils as in the button of the other
  // lessons.
  await press(page, /^Lancer la séance$/);
  // Ten correct answers make sure that the winning team has more than 0 points, as the pattern at
  // the end demands.
  await answer(tom.page, 10);
  await press(page, "Résultats");
  await press(page, "Voir le résumé");
  // The number of points depends on the pupil's speed.
  await page.getByText(/Équipe gagnante\s: Bleu • [1-9]\d*\spts/).waitFor();
});

test("a quick session that fails without a server starts at the second try with the same choice", async () => {
  const { server, page } = await prepareLesson();
  const context = page.context();
  const off = `${OWN_SERVER}/api/rooms/**`;
  // This route comes after the one from `prepareLesson`, so it is asked first and every room
  // request fails as if no server ran.
  await context.route(off, (route) => route.abort());
  await press(page, "Lancer tout de suite");
  await page.getByText("Séance non lancée").waitFor();
  // Without the failing route, the requests are sent on to the test's server again.
  await context.unroute(off);
  await press(page, "Réessayer");
  await shown(page)
    .getByText(/^Séance lancée\s! Code salle/)
    .waitFor();
  // The level, operation and style chosen before the failure are still in use; nothing was chosen
  // again.
  await page.getByText("CE1 • Addition • Calme").waitFor();

  const tom = await open(server.url, RECORDS.fresh(new Date()));
  await tom.visit(server.url);
  // The session is already running, so `join` is used: Tom gets his first question without a
  // waiting room.
  await join(tom.page, "Tom", await page.locator("#sharedRoomView .class-ip").innerText());
  await answer(tom.page, 10);
  // Pupils who come late still need the code.
  expect(
    await shown(page)
      .getByText(/^Séance lancée\s! Code salle/)
      .count(),
  ).toBe(1);
  await press(page, "Voir le bilan");
  await page.getByRole("row", { name: /Participants\s+1/ }).waitFor();
});

test("a pupil can enter only under an acceptable name, and leaves the room for good", async () => {
  const { server, page: teacher, code } = await openLesson();
  const { page, visit } = await open(server.url, RECORDS.week(new Date()));
  await visit(server.url);
  // The refused name keeps the pupil out, so `join` is used here and not `enter`.
  await join(page, "Gros con", code);
  await page.getByText("Il faut le changer.").waitFor();
  // Only the name is typed again; the form must have kept the code.
  await page.getByLabel("Ton prénom").fill("Léa");
  await page.keyboard.press("Enter");
  await shown(page).getByText("En attente du lancement par l’enseignant…").waitFor();
  await teacher.getByText("Élèves connectés (1)").waitFor();

  // Going to another screen does not leave the room: the profile offers the way back. Only the
  // button in the room takes the pupil off the teacher's list.
  await press(page, "Profil");
  await press(page, "Voir la salle");
  await press(page, "Quitter la salle");
  await teacher.getByText("Élèves connectés (0)").waitFor();
  // The reload shows whether the page has stored the room, in which case it would bring the pupil
  // back into it.
  await page.reload();
  await press(page, "Ma classe");
  // Waits until the screen is there, because the count below does not wait and would also be 0 on
  // an empty page.
  await page.getByRole("button", { name: "Rejoindre une séance" }).waitFor();
  expect(await shown(page).getByText("En attente du lancement par l’enseignant…").count()).toBe(0);
});

test("the installed program finds the teacher's computer with the room code only", async () => {
  const { server, code } = await openLesson();
  const { page } = await open(server.url, named("Léa"));
  const urls = ["http://192.168.1.20:31845"];
  const teacher = "http://192.168.1.7:31845";
  const headers = { "access-control-allow-origin": "*" };
  // The pupil's own server reports only the pupil's address in the network. The teacher's address
  // is a different one there, which the page has to find without being told. The header lets the
  // page read an answer from another origin.
  await page.context().route(`${OWN_SERVER}/api/meta`, (route) => route.fulfill({ headers, json: { ok: true, urls } }));
  await page
    .context()
    .route(`${teacher}/**`, (route) => route.continue({ url: route.request().url().replace(teacher, server.url) }));
  await enter(page, "Léa", code);
});

test("after a lesson on the maker's server all accounts have its games, also when the page was closed first", async () => {
  const { online: server, open } = await openPublicNames();
  const { body: room } = await server.post("/api/rooms/create", { teacherName: "Mme Roy" });
  const path = `/api/rooms/${room.roomCode}`;
  // Whoever creates the room gets this key, and the test sends it in the teacher's place to start
  // the round and to end the lesson.
  const key = { "X-Room-Admin-Key": String(room.adminKey) };
  const ids = ["player_lea000000000", "player_tom000000000"];
  const pages = await Promise.all(
    ids.map(async (playerId) => {
      const record = RECORDS.fresh(new Date());
      const page = await open(WINDOW, online({ ...record, profile: { ...record.profile, playerId } }));
      await takeRewards(page);
      // Cuts the name out of the id: characters 7 to 9 of "player_lea000000000" are "lea".
      await enter(page, playerId.slice(7, 10), String(room.roomCode));
      return page;
    }),
  );
  const round = { level: "ce1", operation: "addition", style: "calme" };
  await server.post(`${path}/round`, { round }, key);
  await Promise.all(pages.map((page) => answer(page, 10)));
  // The number of games in each account's copy on the server, in the order of `ids`, or undefined
  // for an account without a copy.
  const games = () =>
    ids.map((id) => (server.context.rankings.get(id)?._syncedProfile?.historique as [] | undefined)?.length);
  // Both pages have finished the round before the accounts are read, so the zeros below mean that
  // games are not sent after each round.
  for (const page of pages) await page.getByText("En attente de la prochaine manche…").first().waitFor();
  expect(games()).toEqual([0, 0]);
  // Sends the event directly: while a page closes, the browser leaves it half a second, which may be too short on a busy
  // computer.
  await pages[0]!.evaluate(() => void dispatchEvent(new PageTransitionEvent("pagehide")));
  await pages[0]!.close();
  // Closing the first page sends its game at once, while the second pupil, still in the room, has
  // sent nothing.
  await expect.poll(games).toEqual([1, 0]);
  await server.post(`${path}/end`, {}, key);
  // The end of the lesson brings the second game. The first account stays at 1, so its game is not
  // counted twice.
  await expect.poll(games).toEqual([1, 1]);
});
