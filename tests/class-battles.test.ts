// Two classes against each other: the teacher starts the battle, a pupil plays for the class, and each attempt counts once.
import type { Page } from "playwright-core";
import { expect, test } from "vitest";
import { ONLINE_SERVER_URL } from "../app/core/sharing/addresses.ts";
import { getOrCreateRanking } from "../app/server/accounts/accounts.ts";
import { startServer } from "../app/server/testing.ts";
import { online, onlineDevices } from "./online-devices.ts";
import { openPublicNames, WINDOW } from "./public-names.ts";
import { RECORDS } from "./records.ts";

type TestServer = Awaited<ReturnType<typeof startServer>>;

interface Account {
  playerId: string;
  accountToken: string;
}

const press = (page: Page, name: string | RegExp) => page.getByRole("button", { name }).first().click();
const says = (page: Page, text: string | RegExp) => page.getByText(text).first().waitFor();

/**
 * Types 7 whatever the question is, so an answer may be wrong. The second Enter leaves the
 * verdict, which must be visible first, or the key would reach the page too early.
 */
async function answer(page: Page, times: number): Promise<void> {
  for (let i = 0; i < times; i++) {
    await page.locator("#answerInput").fill("7");
    await page.keyboard.press("Enter");
    await page.locator(".verdict").waitFor();
    await page.keyboard.press("Enter");
  }
}

/** Two classes of the teacher; the pupil is in the first. */
async function openClasses({ context, post }: TestServer, teacher: Account, pupil: Account): Promise<string[]> {
  const { playerId: teacherId, accountToken } = teacher;
  // Both accounts are entered straight into the server's data, with the tokens that the requests
  // below send along.
  getOrCreateRanking(context, teacherId, "Mme Morel", accountToken);
  getOrCreateRanking(context, pupil.playerId, "Nina", pupil.accountToken);
  const classIds: string[] = [];
  for (const className of ["CM1 A", "CM1 B"]) {
    const { body } = await post("/api/classes/create", { teacherId, accountToken, className, niveau: "cm1" });
    classIds.push(String(body["classId"]));
  }
  // The pupil asks for the pairing code with the pupil's own token, and the teacher then uses it
  // to add the pupil to the first class.
  const grant = await post("/api/account/pairing-code", { ...pupil, scope: "class" });
  const link = { teacherId, accountToken, classId: classIds[0], pairingCode: grant.body["pairingCode"] };
  await post("/api/classes/add-student", link);
  return classIds;
}

test("a battle between two classes, from both sides", async () => {
  const server = await startServer({ programDir: "dist" });
  const open = await onlineDevices(server.url);
  const [teacher, nina] = [RECORDS.teacher(new Date()), RECORDS.week(new Date())];
  const classIds = await openClasses(server, teacher.profile, nina.profile);

  const desk = await open(teacher);
  await press(desk, "Compétitions de classe");
  await press(desk, /Bataille/);
  const [first, second] = [desk.getByLabel("Classe 1"), desk.getByLabel("Classe 2")];
  // Keeps the class that the page offered as second, because the next step deliberately chooses
  // the same class twice and the battle needs the offered one again afterwards.
  const offered = await second.inputValue();
  await second.selectOption(await first.inputValue());
  await press(desk, "Lancer la bataille");
  await says(desk, "Sélectionnez deux classes différentes.");
  await press(desk, "Fermer");
  await second.selectOption(offered);
  await press(desk, "Lancer la bataille");
  await says(desk, "Personne n’a encore joué");

  const pupil = await open(nina);
  const [battle] = [...server.context.classBattleData.battles.values()];
  // Reads the attempts from the server's memory. Nina is the only pupil of the first class, so its
  // first player is enough; before the first result there is none, which gives 0.
  const attempts = () => [...battle!.scores.get(classIds[0]!)!.players.values()][0]?.attempts ?? 0;
  await says(pupil, "3 tentatives restantes aujourd'hui");
  await press(pupil, "Jouer pour ma classe !");
  // Two answers begin an attempt without finishing it. Giving up must still use it up, so 3
  // attempts become 2.
  await answer(pupil, 2);
  await press(pupil, "Abandonner");
  await says(pupil, "cette tentative sera comptée");
  // The button in the dialog has the same name as the one behind it, so `press`, which takes the
  // first on the page, could hit the wrong one.
  await pupil.getByRole("dialog").getByRole("button", { name: "Abandonner" }).click();
  await says(pupil, "Essais restants : 2");
  await says(pupil, "2 tentatives restantes aujourd'hui");
  // The result reaches the server on its own time, so the number is polled instead of read once.
  await expect.poll(attempts).toBe(1);

  // This test answers faster than the server allows.
  server.context.lastSubmitMap.clear();
  await press(pupil, "Jouer pour ma classe !");
  // Ten answers play the game to its end, and the results appear without giving up.
  await answer(pupil, 10);
  await pupil.getByRole("heading", { name: "Résultats", exact: true }).waitFor();
  await expect.poll(attempts).toBe(2);

  // After a reload the page must still know that two of the three attempts are used.
  await pupil.reload();
  await says(pupil, "1 tentative restante aujourd'hui");
  // The third attempt is sent directly, because the attempts in the page may have no correct answer.
  server.context.lastSubmitMap.clear();
  const { playerId, accountToken: token } = nina.profile;
  const result = { battleId: battle!.id, classId: classIds[0], playerName: "Nina", score: 42 };
  await server.post("/api/class-battle/submit", { ...result, playerId, accountToken: token });
  // The page was loaded before the third attempt was sent, so it still offers the button and
  // learns only now that no attempt is left.
  await press(pupil, "Jouer pour ma classe !");
  await says(pupil, "3 tentatives utilisées aujourd'hui");
  await press(desk, "Rapport détaillé");
  // Only CM1 A has a player, and the 42 points sent above put it ahead.
  await says(desk, "CM1 A mène");
  await says(desk, "Nina");
  // Waiting for the download starts before the click, or a quick download could be missed.
  const [file] = await Promise.all([desk.waitForEvent("download"), press(desk, "Exporter CSV")]);
  // Either class may come first in the file name, which ends with the year and the week.
  expect(file.suggestedFilename()).toMatch(/^bataille-CM1_[AB]-vs-CM1_[AB]-\d{4}-W\d\d\.csv$/);
  await press(desk, "Retour");
  await press(desk, "Historique des batailles");
  await says(desk, "1 bataille archivée • Synchronisé");

  await press(desk, "Retour");
  await press(desk, "Supprimer");
  await says(desk, "Les scores des deux classes seront perdus.");
  // The first click only opens the question; the battle must exist until the dialog is confirmed.
  expect(server.context.classBattleData.battles.size).toBe(1);
  await desk.getByRole("dialog").getByRole("button", { name: "Supprimer" }).click();
  await says(desk, "Aucune bataille active.");
});

// Each row holds the words for the test's name, the address where the pupil plays, and the way the
// page is left in the middle of an attempt.
test.each<[how: string, address: string, leave: (page: Page) => Promise<unknown>]>([
  ["closed, in the desktop window", WINDOW, (page) => page.close({ runBeforeUnload: true })],
  [
    "left for another one",
    ONLINE_SERVER_URL,
    async (page) => {
      // Accepts a dialog that may appear on leaving, so that the navigation goes ahead.
      page.on("dialog", (dialog) => dialog.accept());
      await page.goto(`${ONLINE_SERVER_URL}/recuperer.html`);
      // The browser has kept the page as it was.
      await page.goBack();
      await says(page, "Ton score est envoyé.");
    },
  ],
])("an attempt counts when its page is %s", async (_, address, leave) => {
  const { online: server, open } = await openPublicNames();
  const [teacher, nina] = [RECORDS.teacher(new Date()).profile, RECORDS.week(new Date())];
  const [class1Id, class2Id] = await openClasses(server, teacher, nina.profile);
  const { playerId: teacherId, accountToken } = teacher;
  await server.post("/api/class-battle/create", { teacherId, accountToken, class1Id, class2Id });

  const pupil = await open(address, online(nina));
  await press(pupil, "Jouer pour ma classe !");
  await answer(pupil, 1);
  await leave(pupil);
  const [battle] = [...server.context.classBattleData.battles.values()];
  // One answer was given and no button ended the attempt, so leaving the page must have sent it.
  await expect.poll(() => [...battle!.scores.get(class1Id!)!.players.values()][0]?.attempts).toBe(1);
});
