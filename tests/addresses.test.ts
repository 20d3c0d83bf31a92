// The page at its real addresses: families load it from the maker's server or website, schools from a teacher's computer or in
// the desktop window.
import jsqr from "jsqr";
import type { Locator, Page } from "playwright-core";
import sharp from "sharp";
import { expect, test, vi } from "vitest";
import { ONLINE_SERVER_URL, SITE_URL } from "../app/core/sharing/addresses.ts";
import { getOrCreateRanking } from "../app/server/accounts/accounts.ts";
import type { startServer } from "../app/server/testing.ts";
import { online } from "./online-devices.ts";
import { openPublicNames, TEACHERS_COMPUTER, WINDOW } from "./public-names.ts";
import { RECORDS } from "./records.ts";
import { takeRewards } from "./rewards.ts";

/**
 * A string name also matches inside longer labels, so several buttons can fit. Without `first()`
 * Playwright would refuse the click as ambiguous.
 */
const press = (page: Page, name: string | RegExp) => page.getByRole("button", { name }).first().click();
const says = (page: Page, text: string | RegExp) => page.locator("#app").getByText(text).first().waitFor();

/**
 * Starts from the teacher's home and returns the code that pupils type. Reading the code waits
 * until it is on the screen, so the room exists when this returns.
 */
async function openLesson(page: Page): Promise<string> {
  await press(page, "Préparer une séance");
  await page.getByLabel("Niveau").selectOption("ce1");
  await page.getByLabel("Opération").selectOption("addition");
  await page.getByLabel("Style de partie").selectOption("vies");
  await press(page, "Créer la salle");
  return page.locator(".class-code").innerText();
}

/**
 * Needs a page on its home screen. It returns only once the waiting text is shown, so callers can
 * rely on the pupil being in the room, as the direct check of Zoé's status does.
 */
async function enter(page: Page, name: string, code: string): Promise<void> {
  await press(page, "Ma classe");
  await press(page, "Rejoindre une séance");
  await page.getByLabel("Ton prénom").fill(name);
  await page.getByLabel("Code de salle").fill(code);
  await page.keyboard.press("Enter");
  await says(page, "En attente du lancement par l’enseignant…");
}

/**
 * The two fields of a saved profile that tie the pupil's page to the same player on the server.
 */
interface Account {
  playerId: string;
  accountToken: string;
}

/** Homework from the teacher of the pupil's class. */
function setHomework({ context }: Awaited<ReturnType<typeof startServer>>, { playerId, accountToken }: Account) {
  const classId = "class-1";
  const teacherId = "player_teacher";
  // Id and token come from the record that the page was opened with. With other values the class
  // and the homework would belong to a player that the page does not know.
  getOrCreateRanking(context, playerId, "Léa", accountToken);
  context.teacherClasses.set(classId, {
    ...{ id: classId, teacherId, className: "CE1 A", niveau: "ce1", createdAt: new Date().toISOString() },
    students: [{ playerId, playerName: "Léa", addedAt: new Date().toISOString() }],
  });
  // Due 86,400,000 ms from now, which is one day, so it is still open while the test runs.
  const homework = {
    ...{ id: "hw-1", teacherId, classId, className: "CE1 A", title: "Additions du soir", targetStudents: [] },
    ...{ operation: "addition", niveau: "ce1", style: "vies", minParties: 2, submissions: new Map() },
    ...{ createdAt: new Date().toISOString(), deadline: new Date(Date.now() + 86_400_000).toISOString() },
  };
  context.homeworks.set(homework.id, homework);
  // This is the same object that the server's map holds, not a copy. The test can therefore watch
  // `submissions` grow after the pupil has played.
  return homework;
}

/** Plays until three lives are lost, which is the shortest game. */
async function play(page: Page): Promise<void> {
  // The 0 has to be wrong each time. A right answer would leave a life over, and the heading with
  // the results would not appear.
  for (let i = 0; i < 3; i++) {
    await page.locator("#answerInput").fill("0");
    await page.keyboard.press("Enter");
    await page.locator(".tfx-feedback .validate-btn").click();
  }
  await page.getByRole("heading", { name: "Résultats" }).waitFor();
}

/** Reads the QR code as soon as it is drawn. */
const scan = (picture: Locator): Promise<string> =>
  vi.waitFor(async () => {
    // jsqr expects four bytes for each pixel, so an alpha channel is added before the picture is
    // turned into raw bytes.
    const { data, info } = await sharp(await picture.screenshot())
      .ensureAlpha()
      .raw()
      .toBuffer({ resolveWithObject: true });
    // jsqr returns null while there is no readable code. Reading `data` from null throws, and that
    // makes `waitFor` take another screenshot.
    return jsqr(new Uint8ClampedArray(data), info.width, info.height)!.data;
  });

test("a lesson on the maker's server, the homework after it, a friend's challenge, and a window that closes", async () => {
  const { online: server, lessons, heldBack, errors, open } = await openPublicNames();
  const teacher = await open(SITE_URL.replace("://", "://www."), online(RECORDS.teacher(new Date())));
  const code = await openLesson(teacher);
  await says(teacher, "Salle créée en ligne !");

  const record = online(RECORDS.fresh(new Date()));
  const pupil = await open(ONLINE_SERVER_URL, record);
  await takeRewards(pupil);
  await enter(pupil, "Léa", code);
  // The label contains the number of pupils, so this click also waits until the teacher's page has
  // counted Léa.
  await press(teacher, "Lancer la séance (1 élève)");
  const homework = setHomework(server, record.profile as unknown as Account);
  await play(pupil);

  await press(pupil, "Ma classe");
  await press(pupil, "Additions du soir");
  await play(pupil);
  // The result travels to the server separately from the results screen, so the count may still be
  // 0 at first.
  await expect.poll(() => homework.submissions.size).toBe(1);

  await pupil.getByText("Partager / défier un ami").click();
  // The friend gets nothing but the address read from the picture, and no saved record. That is
  // why language, connection mode, name, role and level are chosen before the challenge.
  const friend = await open(await scan(pupil.getByAltText("QR code du défi")));
  await press(friend, /Français/);
  await press(friend, "Hors ligne total");
  // Typed without choosing a field: the name field must already have the focus.
  await friend.keyboard.type("Tom");
  await friend.keyboard.press("Enter");
  await press(friend, "Un élève");
  await press(friend, "CM1");
  await press(friend, "Jouer le défi");
  await friend.locator("#answerInput").waitFor();

  const { body } = await lessons.post("/api/rooms/create", { teacherName: "Mme Roux" });
  const child = RECORDS.fresh(new Date());
  const settings = { ...child.settings, offlineMode: false, lanOnlyMode: true };
  const window = await open(WINDOW, { ...child, profile: { ...child.profile, age: "9" }, settings });
  // One field takes both parts, the room code and, after a space, the host of the teacher's
  // computer. `host` leaves out the scheme but keeps a port that is not the default.
  await enter(window, "Zoé", `${body["roomCode"]} ${new URL(TEACHERS_COMPUTER).host}`);
  const [room] = lessons.context.sharedRooms.values();
  // A function, because the status changes later and has to be read again from the live room.
  const seen = () => [...room!.participants.values()].map(({ studentName, status }) => `${studentName} ${status}`);
  expect(seen()).toEqual(["Zoé connected"]);
  // By default Playwright closes a page without its `beforeunload` handlers. With this option they
  // run, but `close` does not wait for the page to be gone, so the status is polled.
  await window.close({ runBeforeUnload: true });
  await expect.poll(seen).toEqual(["Zoé left"]);
  // The home may have started to ask for news just when its player joined a class, where such requests are not allowed.
  const missing = heldBack.filter((address) => !/\/api\/(stats|account\/sync)$/.test(address));
  // Compared as one pair, so a failure shows the held back addresses and the page errors together.
  expect([missing, errors]).toEqual([[], []]);
});
