// One player on several devices, each with its own browser, and a real room server.

import { readdirSync, readFileSync } from "node:fs";
import { join } from "node:path";
import { pathToFileURL } from "node:url";
import { type Browser, type BrowserContext, chromium, type Page } from "playwright-core";
import { afterAll, beforeAll, expect, test } from "vitest";
import { toLocalDateString } from "../app/core/record/ids-dates.ts";
import { ONLINE_SERVER_URL } from "../app/core/sharing/addresses.ts";
import { countAccountCreation } from "../app/server/accounts/new-accounts.ts";
import { startServer } from "../app/server/testing.ts";
import { findBrowser } from "../scripts/browser.ts";
import { PHONE } from "./hands.ts";
import { pretendNetwork } from "./online-devices.ts";
import { PATIENCE_MS } from "./patience.ts";
import { RECORDS } from "./records.ts";
import { storeRecord } from "./stored.ts";

/**
 * One browser serves all tests. What separates the devices is the context that openDevice creates
 * for each of them.
 */
let browser: Browser;
beforeAll(async () => {
  browser = await chromium.launch({ executablePath: findBrowser() });
});
afterAll(() => browser.close());

const NINA = RECORDS.week(new Date());
const CODE = NINA.profile.recoveryCode;
/**
 * Returns a copy that may use the network, with the age confirmed. The shared records stay
 * unchanged, so the order of the tests does not matter.
 */
const online = <Stored extends { settings: object }>(record: Stored) => ({
  ...record,
  settings: { ...record.settings, offlineMode: false, onlineAgeConfirmed: true },
});

/** The player who had the phone before. */
const LEO = RECORDS.fresh(new Date());
// Leo gets his own identifier, token and recovery code, so that the server keeps him apart from
// other players. The remaining fields of the profile are kept.
LEO.profile = {
  ...LEO.profile,
  playerId: "player_leo000000000",
  accountToken: "L".repeat(48),
  recoveryCode: "LEOLEO22",
};

/** Requests to the maker's server are sent to `serverUrl`. */
async function openDevice(serverUrl: string, record?: object, options = {}): Promise<Page> {
  // A new context has its own storage and so behaves like another device, even in the same
  // browser.
  const context: BrowserContext = await browser.newContext({ locale: "fr-FR", ...options });
  context.setDefaultTimeout(PATIENCE_MS);
  await context.route(`${ONLINE_SERVER_URL}/**`, async (route) => {
    // Only the start of the address changes: the path and query of the request reach the test
    // server as the page wrote them.
    const url = route.request().url().replace(ONLINE_SERVER_URL, serverUrl);
    // A page may still send requests after the server has stopped.
    const response = await route.fetch({ url }).catch(() => null);
    // If the server does not answer, the request is aborted, and the page sees the same as after a
    // lost connection.
    await (response ? route.fulfill({ response }) : route.abort());
  });
  await pretendNetwork(context);
  // The record is stored before the page is opened, because the program reads it when it loads.
  await storeRecord(context, record);
  const page = await context.newPage();
  // Without a listener, Playwright dismisses dialogs, which would answer no to every question such
  // as the one before a deletion.
  page.on("dialog", (dialog) => dialog.accept());
  // Opens the built page straight from the disk, so the build must exist before these tests run.
  await page.goto(pathToFileURL("dist/page/index.html").href);
  return page;
}

/**
 * A name given as a string also matches a part of the button's name, in upper or lower case. The
 * first match is taken, so a short name can also hit a longer one that comes earlier on the page.
 */
const press = (page: Page, name: string | RegExp) => page.getByRole("button", { name }).first().click();
/**
 * Waits until the first element with this text is visible, and fails when the patience set for the
 * context is used up. Most steps below rely on it to know that the server has answered.
 */
const says = (page: Page, text: string | RegExp) => page.getByText(text).first().waitFor();
/**
 * Returns the whole stored record. Call it after a visible confirmation, as it does not wait for a
 * pending save.
 */
const saved = (page: Page) => page.evaluate(() => JSON.parse(localStorage.getItem("tallyfox_data")!));

test("an account is recovered by code and by QR link, disconnects a device, and is deleted", async () => {
  const server = await startServer({ programDir: "dist" });
  const school = await openDevice(server.url, online(NINA));
  await press(school, "Profil");
  // The account must be on the server before another device can recover it.
  await press(school, "Synchroniser maintenant");
  await says(school, "Progression synchronisée");

  // Recovery by code, on the phone at home.
  const home = await openDevice(server.url, online(LEO), PHONE);
  await press(home, "Récupérer un compte");
  // The code is typed in small letters on purpose: recovery must accept it as a child would type
  // it.
  await home.locator("#recoveryInput").fill(CODE.toLowerCase());
  await home.keyboard.press("Enter");
  await says(home, "Compte retrouvé !");
  // Leo's phone now holds Nina's points, so recovery has replaced the progress and not only the
  // name.
  expect((await saved(home)).stats.xp).toBe(NINA.stats.xp);

  // Recovery by the link of the QR code, in a browser that has never opened Tallyfox.
  const other = await openDevice(server.url);
  // The code stands after the # sign. Browsers do not send that part to the server; only the page
  // itself can read it.
  await other.goto(`${server.url}/recuperer.html#code=${CODE}`);
  await says(other, CODE);
  await other.getByRole("link", { name: "Ouvrir Tallyfox" }).click();
  // This browser has no record, so it first asks for the language, the age and the consent to play
  // online. The code from the link must survive these steps, as it is not typed again.
  await press(other, /Français/);
  await other.getByLabel(/Je déclare avoir 15 ans/).check();
  await press(other, "Accepter et jouer en ligne");
  await press(other, "Récupérer mon compte");
  await press(other, "Rechercher mon compte");
  await says(other, "Compte retrouvé !");
  await press(other, "Continuer");
  await says(other, "Bonjour Nina !");

  // The phone disconnects that browser.
  await press(home, "Continuer");
  await press(home, "Profil");
  await press(home, "Appareils connectés");
  // The three devices are the school's computer, the phone and the browser opened by the link.
  await says(home, "3 appareils autorisés sur 5.");
  // The last button in the list is taken, and the count falls from 3 to 2.
  await home.getByRole("button", { name: "Déconnecter cet appareil" }).last().click();
  await says(home, "Appareil déconnecté.");
  await says(home, "2 appareils autorisés sur 5.");

  // The account is deleted. Its progress stays on the devices, and each of them says what happened.
  await press(school, "Profil");
  await school.getByText("Mes données personnelles").click();
  await press(school, "Supprimer mon compte en ligne");
  await says(school, "Données supprimées du serveur");
  // Waits for the server's pending writes. Without this the files could still show the state
  // before the deletion.
  await server.server.flushPersistence();
  // On a slow machine the folder already contains the daily backups.
  const files = readdirSync(server.dataDir, { withFileTypes: true }).filter((entry) => entry.isFile());
  const kept = files.map(({ name }) => readFileSync(join(server.dataDir, name), "utf8"));
  // The player's identifier must be gone from all files directly in the data folder, not only from
  // the server's memory.
  expect(kept.join()).not.toContain(NINA.profile.playerId);
  await press(home, "Profil");
  // The page may have learned of the deletion by itself. Then there is no button, and the click on the text does nothing.
  const closed = home.locator(".account-sync-main", { hasText: "Synchronisation désactivée" });
  // Whichever of the two is on the page is clicked, so the test does not depend on when the phone
  // learns of the deletion.
  await home.getByRole("button", { name: "Synchroniser maintenant" }).or(closed).first().click();
  await closed.waitFor();
  await press(home, "Profil");
  await says(home, "Compte en ligne supprimé");
  // The deletion concerns the server only: the history on the device keeps its full length.
  expect((await saved(school)).historique).toHaveLength(NINA.historique.length);
  await press(school, "Créer un nouveau compte en ligne");
  const { profile, stats } = await saved(school);
  // The new account has another identifier, so it is not the deleted one revived, but the points
  // earned before go along.
  expect(profile.playerId).not.toBe(NINA.profile.playerId);
  expect(stats.xp).toBe(NINA.stats.xp);
});

test.each<[who: string, profile: object, settings: object]>([
  ["a pupil who has corrected the age to 13", { age: 13 }, { onlineAgeConfirmed: true }],
  [
    "an offline pupil in a classroom, with the parents’ block",
    {},
    { activeMode: "classroom", parentBlockOnline: true },
  ],
])("%s can still delete the online account, with this one request", async (_, profile, settings) => {
  const server = await startServer();
  const { playerId, accountToken, recoveryCode } = NINA.profile;
  // The account is created by a direct request, because these pupils could not create it from the
  // page with their settings.
  await server.post("/api/account/sync", { playerId, accountToken, recoveryCode, playerName: "Lynx7" });
  // The values of each case are spread last and win over Nina's. Both cases are offline, which the
  // deletion must overcome by itself.
  const page = await openDevice(server.url, {
    ...NINA,
    profile: { ...NINA.profile, ...profile },
    settings: { ...NINA.settings, offlineMode: true, ...settings },
  });
  // Notes the path of each request over HTTP. Files loaded from the disk begin with another scheme
  // and are left out.
  const asked: string[] = [];
  page.on("request", (request) => request.url().startsWith("http") && asked.push(new URL(request.url()).pathname));
  await press(page, "Profil");
  await page.getByText("Mes données personnelles").click();
  await press(page, "Supprimer mon compte en ligne");
  await says(page, "Données supprimées du serveur");
  // The comparison is with the whole list, so a synchronisation before or after the deletion would
  // make the test fail.
  expect(asked).toEqual(["/api/account/delete"]);
  expect((await server.ask("/api/rankings")).body["rankings"]).toEqual([]);
});

test("after thousands of new accounts from one address, a new pupil gets none but can play and join a lesson", async () => {
  const server = await startServer();
  // Uses up the allowance for new accounts by calling the counter directly, which is much faster
  // than 2000 requests. The address is the one from which the test's own requests arrive.
  for (let i = 0; i < 2000; i++) countAccountCreation(server.context, "127.0.0.1");
  const { roomCode } = (await server.post("/api/rooms/create", {})).body;
  const page = await openDevice(server.url, online(LEO));
  await press(page, "Profil");
  await press(page, "Synchroniser maintenant");
  // The refusal is shown as something to try again later, and must not stop the steps that follow.
  await says(page, "Synchronisation à réessayer");
  await press(page, "Jouer");
  await press(page, "Commencer à jouer");
  await press(page, "Choisir le style");
  await page.locator("#soloSetupLaunch").click();
  await page.locator(".question-text").waitFor();
  // Loading the page again leaves the running game, and the pupil can go on to the class from the
  // start.
  await page.reload();
  await press(page, "Ma classe");
  await press(page, "Rejoindre une séance");
  await page.getByLabel("Ton prénom").fill("Léo");
  await page.getByLabel("Code de salle").fill(String(roomCode));
  await page.keyboard.press("Enter");
  await says(page, "En attente du lancement par l’enseignant…");
  // No account has slipped in on the way, neither by playing nor by joining the lesson.
  expect(server.context.rankings.size).toBe(0);
});

test("a second child on a tablet has its own play time, and the first child can recover the account", async () => {
  const server = await startServer();
  const record = online(RECORDS.fresh(new Date()));
  const today = toLocalDateString(new Date());
  // Today's 30 minutes equal the parents' limit of 30, so the play time is used up from the start.
  // The date is built by the program's own function, so that the key matches the local day.
  const page = await openDevice(server.url, {
    ...record,
    settings: { ...record.settings, parentTimeLimit: 30 },
    stats: { dailyMinutesByDate: { [today]: 30 } },
  });
  await press(page, "Commencer à jouer");
  await press(page, "Choisir le style");
  await press(page, "Lancer la partie");
  await says(page, "C'est l'heure de la pause");
  // The device is still in class mode after a lesson.
  await page.evaluate(() => {
    const data = JSON.parse(localStorage.getItem("tallyfox_data")!);
    data.settings.activeMode = "classroom";
    localStorage.setItem("tallyfox_data", JSON.stringify(data));
  });
  await press(page, "Ma classe");
  await press(page, "Rejoindre une séance");
  // The dialog is opened from the lesson and cancelled, which must leave Nina's profile in place
  // for the change made from the profile page.
  await press(page, /^Tu n’es pas Nina/);
  await press(page, "← Annuler");
  await press(page, "Profil");
  await press(page, "Changer d'utilisateur");
  await press(page, "Sauvegarder et continuer");

  // Zoé chooses to stay offline. So Nina must switch the connection on before she can recover her account.
  await press(page, "Hors ligne total");
  await page.locator("#onboardName").fill("Zoé");
  await page.keyboard.press("Enter");
  await press(page, "Un élève");
  await press(page, /^CM1/);
  await page.locator(".first-game .validate-btn").click();
  // A question appears, so the 30 minutes of the first child are not counted for the second.
  await page.locator("#answerInput").waitFor();

  await page.reload();
  await press(page, "Récupérer un compte");
  await page.locator("#recoveryInput").fill(record.profile.recoveryCode);
  await press(page, "Rechercher mon compte");
  // The right code is refused while the profile is offline. The same code works below, once the
  // connection and the age have been confirmed in the settings.
  await says(page, "Connexion au serveur public désactivée pour ce profil.");
  await press(page, "Paramètres");
  await page.locator("#connectionMode").selectOption("online");
  await page.locator("#settingsOnlineAgeCheck").check();
  await press(page, "Enregistrer les paramètres");
  await press(page, "Fermer");
  await press(page, "Récupérer un compte");
  await page.locator("#recoveryInput").fill(record.profile.recoveryCode);
  await press(page, "Rechercher mon compte");
  await says(page, "Compte retrouvé !");
  expect((await saved(page)).profile.playerId).toBe(record.profile.playerId);
});

test("a pupil on a classmate's open account can join the same lesson as a new player", async () => {
  const server = await startServer({ programDir: "dist" });
  const roomCode = String((await server.post("/api/rooms/create", {})).body["roomCode"]);
  // Fills in the form for joining with a name and the code of this one room. It does not wait for
  // the answer, because the callers expect different ones.
  const enter = async (page: Page, name: string) => {
    await press(page, "Ma classe");
    await press(page, "Rejoindre une séance");
    await page.getByLabel("Ton prénom").fill(name);
    await page.getByLabel("Code de salle").fill(roomCode);
    await page.keyboard.press("Enter");
  };
  const own = await openDevice(server.url, online(NINA));
  await press(own, "Profil");
  await press(own, "Synchroniser maintenant");
  await says(own, "Progression synchronisée");
  // Leo's device takes over Nina's account, so that two devices with the same player try to enter
  // one lesson.
  const leftOpen = await openDevice(server.url, online(LEO));
  await press(leftOpen, "Récupérer un compte");
  await leftOpen.locator("#recoveryInput").fill(CODE);
  await leftOpen.keyboard.press("Enter");
  await says(leftOpen, "Compte retrouvé !");
  await press(leftOpen, "Continuer");
  await enter(own, "Nina");
  await says(own, "En attente du lancement par l’enseignant…");
  await enter(leftOpen, "Zoé");
  // Nina is already in the room from her own device, so the second device with her account is
  // turned away and told why.
  await says(leftOpen, "Quitte la séance sur l’autre appareil");
  await press(leftOpen, /^Tu n’es pas Nina/);
  const dialog = leftOpen.locator("#change-user-modal");
  await dialog.getByText("Nina retrouvera son compte avec son propre code").waitFor();
  // The classmate must not see how to open Nina's account: neither her code as text nor any
  // picture, such as a QR code, may be in the dialog.
  expect([(await dialog.innerText()).includes(CODE), await dialog.locator("img").count()]).toEqual([false, 0]);
  await press(leftOpen, "Sauvegarder et continuer");
  await leftOpen.getByLabel(/Je déclare avoir 15 ans/).check();
  await press(leftOpen, "Accepter et jouer en ligne");
  await leftOpen.locator("#onboardName").fill("Zoé");
  await leftOpen.keyboard.press("Enter");
  await press(leftOpen, "Un élève");
  await press(leftOpen, /^CM1/);
  await enter(leftOpen, "Zoé");
  await says(leftOpen, "En attente du lancement par l’enseignant…");
  // Nina's device is checked again at the end, because the new player must not push her out of the
  // lesson.
  await says(own, "En attente du lancement par l’enseignant…");
});

test("a help code opens an account on a brother’s tablet, and both children can recover their accounts", async () => {
  const server = await startServer();
  const { playerId, accountToken } = NINA.profile;
  // Nina's account is stored without any statistics, which is why she is expected to have 0 points
  // at the end.
  await server.post("/api/account/sync", { playerId, accountToken, recoveryCode: CODE, playerName: "Nina" });
  const teacher = { teacherId: "roy", accountToken: "roy" };
  await server.post("/api/account/sync", { ...teacher, playerId: "roy", playerName: "Roy" });
  const { classId } = (await server.post("/api/classes/create", { ...teacher, className: "CM1 A", niveau: "cm1" }))
    .body;
  // Puts Nina into the class directly in the server's memory and skips the joining. The map is
  // keyed by text, hence the conversion.
  server.context.teacherClasses.get(String(classId))!.students.push({ playerId, playerName: "Nina", addedAt: "" });
  // The teacher asks for the code on behalf of a pupil of the class, so the class and its pupil
  // must exist before.
  const help = await server.post("/api/classes/reset-code-request", { ...teacher, classId, playerId });

  const tablet = await openDevice(server.url, online({ ...LEO, stats: { xp: 70 } }));
  // Leo's 70 points must have reached the server before the tablet changes to Nina's account.
  // Otherwise his code could not bring them back later.
  await tablet.locator('[data-sync-state="synced"]').first().waitFor();
  await press(tablet, "Récupérer un compte");
  await tablet.locator("#resetCodeInput").fill(String(help.body["resetCode"]));
  await press(tablet, "Récupérer avec ce code");
  await says(tablet, "Compte récupéré !");
  const newCode = await tablet.locator("#resetCodeStatus strong").innerText();
  // Using the help code gives Nina a new recovery code that differs from the old one. It is read
  // from the page, as a child would copy it.
  expect([(await saved(tablet)).profile.playerId, newCode === CODE]).toEqual([playerId, false]);

  // The same tablet goes back to Leo and then to Nina, each with the child's own code. The points
  // of 70 and 0 show that the two records were not mixed.
  for (const [code, id, xp] of [
    [LEO.profile.recoveryCode, LEO.profile.playerId, 70],
    [newCode, playerId, 0],
  ] as const) {
    // Closes the message of the recovery before, first that of the help code and then that of
    // Leo's account.
    await press(tablet, "Continuer");
    await press(tablet, "Récupérer un compte");
    await tablet.locator("#recoveryInput").fill(code);
    await press(tablet, "Rechercher mon compte");
    await says(tablet, "Compte retrouvé !");
    const record = await saved(tablet);
    expect([record.profile.playerId, record.stats.xp]).toEqual([id, xp]);
  }
});

test("a parent adds two children by pairing codes, which cannot open the accounts, and sees both", async () => {
  const server = await startServer();
  const parent = online(RECORDS.parent(new Date()));
  const { playerId: parentId, accountToken, recoveryCode } = parent.profile;
  // The parent's account has to exist on the server before a family can be created with its
  // identifier and token.
  await server.post("/api/account/sync", { playerId: parentId, accountToken, recoveryCode, playerName: "Karim" });
  await server.post("/api/family/create", { parentId, accountToken, familyName: "Famille", parentLabel: "Papa" });

  // Each child uses a separate device and makes a pairing code there, so no code is shared between
  // the two accounts.
  for (const child of [NINA, LEO]) {
    const page = await openDevice(server.url, online(child));
    await press(page, "Profil");
    await press(page, "Rattacher à une famille ou une classe");
    await press(page, "Générer un code de rattachement");
    const pairingCode = await page.locator("#accountPairingCode").inputValue();
    // The pairing code is first tried as a recovery code. It must fail there, because it is meant
    // to be handed to another person.
    expect((await server.post("/api/account/recover", { recoveryCode: pairingCode })).body["ok"]).not.toBe(true);
    // The same code is then accepted for its real purpose, so the refusal before was not due to a
    // wrong code.
    const { body } = await server.post("/api/family/add-child", { parentId, accountToken, pairingCode });
    expect(body["ok"]).toBe(true);
  }

  const page = await openDevice(server.url, parent);
  await press(page, "Paramètres");
  await press(page, "Mode Parent");
  // The PIN is entered twice, as the parent mode is being opened for the first time and asks for a
  // confirmation.
  for (const field of ["#parentPin", "#parentPinConfirm"]) await page.locator(field).fill("2468");
  await page.keyboard.press("Enter");
  // The count comes from the server: the children were added by requests, and the parent's stored
  // record was made before that.
  await says(page, "Mes enfants (2)");
});
