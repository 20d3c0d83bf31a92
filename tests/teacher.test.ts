// A teacher's work with a class: pupils join by code, get homework and are assessed. The server is a real one.
import { readFileSync } from "node:fs";
import type { Page } from "playwright-core";
import { expect, test } from "vitest";
import { ONLINE_SERVER_URL } from "../app/core/sharing/addresses.ts";
import { getOrCreateRanking } from "../app/server/accounts/accounts.ts";
import { startServer } from "../app/server/testing.ts";
import { type JourneyOptions, startJourney } from "./journey.ts";
import { RECORDS } from "./records.ts";

const DAY = 86_400_000;

/** Names that contain a spreadsheet formula or HTML code. */
const PUPILS = [
  "Zoé",
  "=1+1",
  `<img src=x onerror="document.title='!'">`,
  "Noah",
  "Lina",
  "Tom",
  "Jade",
  "Adam",
  "Inès",
  "Léo",
];

/**
 * Prepares a real server, a teacher's page connected to it and ten pupils with a history. The
 * pupils are put straight into the server's memory, so that only the teacher's side runs in a
 * browser.
 */
async function openTeacher(options: JourneyOptions = {}) {
  const server = await startServer({ programDir: "dist" });
  const teacher = RECORDS.teacher(new Date());
  const journey = await startJourney({
    ...options,
    record: {
      ...teacher,
      profile: { ...teacher.profile, teacherClassLevel: "ce2" },
      settings: { ...teacher.settings, offlineMode: false, onlineAgeConfirmed: true },
    },
  });
  const { page } = journey;
  const sent: string[] = [];
  // The built page calls the public address. Its requests are passed on to the local server
  // instead.
  await page.context().route(`${ONLINE_SERVER_URL}/api/**`, async (route) => {
    const request = route.request();
    // Noted before forwarding, so that a request that fails is also in the list the tests search.
    sent.push(request.url() + (request.postData() ?? ""));
    const response = await route.fetch({ url: request.url().replace(ONLINE_SERVER_URL, server.url) }).catch(() => null);
    await (response ? route.fulfill({ response }) : route.abort());
  });
  // The first load took place before the route existed, so the page is loaded again to use the
  // local server.
  await page.reload();

  /** A pupil who has played on the last days, most recently two hours ago. `right` of ten answers were correct. */
  const pupil = (name: string, i: number) => {
    const playerId = `player_pupil${i}`;
    const account = getOrCreateRanking(server.context, playerId, name, `token-${i}`);
    const operations = ["division", "multiplication", "fraction", "addition"];
    // The pupil at index 8, Inès, has no games. For the others the games lie 0.4, 0.8 or 1.2 days
    // apart, depending on the index.
    const historique = Array.from({ length: i === 8 ? 0 : 10 }, (_, game) => {
      const operation = operations[game % operations.length]!;
      // The first four pupils are weak in division, with 4 to 7 of 20 correct. Other results lie
      // between 15 and 20: Zoé's second game gives 15 + (0 + 1) % 6 = 16.
      const right = operation === "division" && i < 4 ? 4 + i : 15 + ((i * 3 + game) % 6);
      return {
        ...{ niveau: "cm1", operation, style: "normal", total: 20, correctes: right, score: right * 6 },
        date: new Date(Date.now() - 7_200_000 - game * (1 + (i % 3)) * 0.4 * DAY).toISOString(),
      };
    });
    // Games with the same key replace each other and the last one stays, so division keeps game 8
    // out of 0, 4 and 8.
    const records = Object.fromEntries(historique.map((game) => [`cm1_${game.operation}_normal`, game]));
    // The history runs from newest to oldest, so the first day is the latest one and serves as the
    // last day played.
    const activityDays = [...new Set(historique.map(({ date }) => date.slice(0, 10)))];
    Object.assign(account, {
      _syncedProfile: {
        ...{ historique, records, activityDays, classe: "cm1", school: "École des Tilleuls" },
        ...{ level: 2 + i, xp: 140 * i, streakDays: i % 4, bestStreak: 9, badges: ["a", "b"] },
        ...{ lastPlayedDate: activityDays[0] ?? "", syncedAt: new Date().toISOString() },
      },
    });
    return { playerId, accountToken: `token-${i}` };
  };
  const pupils = PUPILS.map(pupil);
  const codeOf = async (i: number) => {
    const { body } = await server.post("/api/account/pairing-code", { ...pupils[i], scope: "class" });
    return String(body["pairingCode"]);
  };
  return { ...journey, server, sent, codeOf, pupils };
}

/**
 * Names match by part of the text, so several buttons can fit and the first one is taken.
 */
const press = (page: Page, name: string | RegExp) => page.getByRole("button", { name }).first().click();
const says = (page: Page, text: string | RegExp) => page.getByText(text).first().waitFor();

test("a class joins by code, gets its homework, and is assessed", async () => {
  const { page, codeOf, server, errors, sent, pupils } = await openTeacher();
  await press(page, "Ouvrir mes classes");
  for (const [name, level] of [
    ["CM1 A", "cm1"],
    ["6e B", "6eme"],
  ] as const) {
    await press(page, "Créer une classe");
    await page.getByLabel("Nom de la classe").fill(name);
    await page.getByLabel("Niveau scolaire").selectOption(level);
    await press(page, "Créer");
    await says(page, name);
  }
  // A new session starts with the level of the new class.
  await press(page, "Séances");
  // “6e B” was created last, so its level is expected here rather than that of “CM1 A”.
  expect(await page.getByLabel("Niveau").inputValue()).toBe("6eme");
  await press(page, "Classes");
  await press(page, "CM1 A");
  for (const [i, name] of PUPILS.entries()) {
    const code = await codeOf(i);
    // Only the first code needs this. Afterwards the page itself must return the focus to the
    // field.
    if (i === 0) await page.getByLabel("Code de rattachement de l’élève").focus();
    // Lower case and spaces instead of hyphens, the way a code may be typed by hand.
    await page.keyboard.type(code.toLowerCase().replaceAll("-", " "));
    await page.keyboard.press("Enter");
    await says(page, `Élève ajouté : ${name}`);
    // An exact count also shows that no pupil was added twice.
    await expect.poll(() => page.locator(".teacher-class > .card").count()).toBe(i + 1);
    // The field is ready for the next child's code.
    await page.locator("#classPupilCode:focus").waitFor();
  }
  expect(sent.filter((request) => request.includes("student-progress"))).toEqual([]);

  await press(page, "Donner un devoir");
  // The level of the class, not the teacher's own.
  expect(await page.getByLabel("Niveau").inputValue()).toBe("cm1");
  await page.getByLabel("Opération").selectOption("division");
  await press(page, "Envoyer le devoir");
  await says(page, "0/10 élèves");
  const [homework] = [...server.context.homeworks.values()];
  // An empty list of targets means the whole class, as the 0/10 above shows.
  expect(homework).toMatchObject({ operation: "division", niveau: "cm1", minParties: 3, targetStudents: [] });

  // On the next day, one pupil has played the three games.
  const submission = { ...pupils[0], homeworkId: homework!.id, playerName: "Zoé", score: 90, correctes: 18, total: 20 };
  // Three submissions reach `minParties`, so one pupil of ten has finished, which is 10 %.
  for (let game = 0; game < 3; game++) await server.post("/api/homework/submit", submission);
  await press(page, "Retour");
  await press(page, "Voir les devoirs");
  await says(page, "1/10 élèves (10 %)");
  await press(page, /^Devoir de calcul/);
  await says(page, "1 / 10 élèves a terminé (10 %)");
  await press(page, "Retour");
  await press(page, "Retour");
  await press(page, "Zoé");
  await says(page, "10 dernières parties");
  await press(page, "Retour");

  await press(page, "Noms réels");
  // The match must be exact, because “Prénom : Zoé” also contains “nom : Zoé” when case is
  // ignored.
  await page.getByLabel("Nom : Zoé", { exact: true }).fill("MARTIN");
  // The spaces around the name must be gone in the report and in the exported file.
  await page.getByLabel("Prénom : Zoé").fill(" Léa ");
  await press(page, "Enregistrer");
  await press(page, "Évaluer une période");
  await page.locator(".is-current .teacher-opens").click();
  await says(page, "Bilan PDF généré !");
  // Each report is a document inside a frame, found by the title in its source.
  const paper = (title: string) => page.frameLocator(`iframe[srcdoc*="<h1>${title}"]`);
  const assessment = paper("Bilan d’entraînement");
  expect(await assessment.locator(".pupils td strong").allInnerTexts()).toEqual(["MARTIN Léa", ...PUPILS.slice(1)]);
  // The pupil's name that contains an image tag must appear as text and create no element.
  expect(await assessment.locator("img").count()).toBe(0);
  // The wait starts together with the click, since a download that begins earlier would be missed.
  const [file] = await Promise.all([
    page.waitForEvent("download"),
    page.getByRole("dialog").getByRole("button", { name: "Exporter en CSV" }).click(),
  ]);
  expect(file.suggestedFilename()).toMatch(/^Evaluation_CM1 A_Période \d_\d{4}-\d\d-\d\d\.csv$/);
  const lines = readFileSync(await file.path(), "utf8").split("\r\n");
  expect(lines[1]).toMatch(/^MARTIN;Léa;Zoé;CM1 A;/);
  // The apostrophe keeps a spreadsheet from calculating the name. Without a real name the alias
  // fills the first column and the second stays empty.
  expect(lines[2]).toMatch(/^'=1\+1;;'=1\+1;CM1 A;/);
  await press(page, "Retour");
  await press(page, "Rapport de classe");
  // The class report keeps the aliases, so Zoé appears here and not the real name entered above.
  await expect.poll(() => paper("Rapport de classe").locator("td:first-child").allInnerTexts()).toEqual(PUPILS);

  // Real names must stay on the teacher's device. The encoded form is searched as well, because
  // the list contains addresses besides request bodies.
  expect(sent.filter((request) => /MARTIN|L%C3%A9a|Léa/.test(request))).toEqual([]);
  expect(errors).toEqual([]);
});
