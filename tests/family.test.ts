/*
 * Plays families and classes through from end to end, with a server of its own for each test and a
 * separate device for each person. Codes and homework pass between the devices through that
 * server, and waiting for a text on one page keeps the steps of the others in order. Identities
 * are derived from names, so an account registered by a direct request is the same one that a page
 * opened later under that name uses. The last two tests rely on this to prepare accounts without a
 * page.
 */
import type { Page } from "playwright-core";
import { expect, test } from "vitest";
import { startServer } from "../app/server/testing.ts";
import { holdBeforeCamera } from "./camera.ts";
import { openEar } from "./ear.ts";
import { onlineDevices } from "./online-devices.ts";
import { RECORDS } from "./records.ts";

/**
 * Takes the first button whose name contains the text, since several may match. Where a later one
 * is meant, the tests search inside its container instead.
 */
const press = (page: Page, name: string | RegExp) => page.getByRole("button", { name }).first().click();
const says = (page: Page, text: string | RegExp) => page.getByText(text).first().waitFor();

/** A person with this name and an own account. */
function person(kind: "week" | "parent", name: string) {
  // The same name always gives the same ids. "Lea" is padded to "lea000000000" for the player id,
  // the token repeats that four times, and the recovery code is cut to "LEA23456".
  const record = RECORDS[kind](new Date());
  const letters = name.toLowerCase().padEnd(12, "0");
  return {
    ...record,
    profile: {
      ...record.profile,
      ...{ studentName: name, playerId: `player_${letters}`, accountToken: letters.repeat(4) },
      recoveryCode: `${name.toUpperCase()}2345678`.slice(0, 8),
    },
  };
}

/** Answers questions until the results are shown. */
async function play(page: Page): Promise<void> {
  // Answers 7 to all 20 questions, right or wrong, because only finishing the game matters. The
  // verdict must be there before the second Enter, which moves on to the next question.
  for (let i = 0; i < 20; i++) {
    await page.locator("#answerInput").fill("7");
    await page.keyboard.press("Enter");
    await page.locator(".verdict").waitFor();
    await page.keyboard.press("Enter");
  }
  await page.getByRole("heading", { name: "Résultats", exact: true }).waitFor();
}

test("a parent sets two games as homework, the child plays them, and the parent sees the result", async () => {
  const server = await startServer({ programDir: "dist" });
  const open = await onlineDevices(server.url);
  const child = await open(person("week", "Lea"));
  const parent = await open(person("parent", "Claire"));

  await press(parent, "Gérer ma famille");
  await parent.getByLabel("Nom de la famille").fill("Les Renards");
  await parent.getByLabel("Comment tes enfants t'appellent-ils ?").first().selectOption("Maman");
  await press(parent, "Créer la famille");
  await says(parent, "Famille créée !");

  await press(child, "Profil");
  await press(child, "Rattacher à une famille ou une classe");
  const [childEar, parentEar] = [await openEar(child), await openEar(parent)];
  await press(child, "Générer un code de rattachement");
  await childEar.hear(/^\[textbox\] Code de rattachement temporaire/);
  await press(child, "Révoquer ce code");
  // The order matters: `hear` drops everything before its match. The focus has to return to the
  // button first and the confirmation has to follow, otherwise the next call would miss it.
  await childEar.hear(/^\[button\] Générer un code de rattachement/);
  await childEar.hear(/^Code révoqué\./);
  await press(child, "Générer un code de rattachement");
  await childEar.hear(/^\[textbox\] Code de rattachement temporaire/);
  const code = await child.getByLabel("Code de rattachement temporaire").inputValue();
  const field = parent.getByLabel("Code de rattachement de l’enfant");
  // This is the recovery code that `person` derives for Lea. It has 8 characters and must be
  // refused here, with a message that names the right kind of code.
  await field.fill("LEA23456");
  await field.press("Enter");
  await parentEar.hear(/^Utilise le code de rattachement Famille à 12 caractères, pas le code de récupération\.$/);
  // The code is typed in small letters and must be accepted all the same.
  await field.fill(code.toLowerCase());
  await field.press("Enter");
  await parentEar.hear(/^Lea a rejoint la famille !$/);
  await press(parent, "Donner un devoir à Lea");
  await parent.getByLabel("Parties à jouer").fill("2");
  // A double click must not send the homework twice: the next line expects exactly one.
  await parent.getByRole("button", { name: "Envoyer le devoir" }).dblclick();
  await says(parent, "1 devoir en cours");

  await press(child, "Jouer");
  await says(child, "Devoir à faire");
  await press(child, "Voir mes devoirs");
  await child.locator(".homework-card", { hasText: "Addition • CM1" }).click();
  await play(child);
  await says(child, "Devoir : 1/2 parties jouées");
  expect(await child.locator("#onlineToast").count()).toBe(0);
  await press(child, "Rejouer");
  await play(child);
  await press(child, "Menu principal");
  await says(child, "1 coffre bonus débloqué");
  // `count` does not wait, so the poll gives the card time to disappear.
  await expect.poll(() => child.getByText("Devoir à faire").count()).toBe(0);

  await press(parent, "Famille");
  await press(parent, "Gérer ma famille");
  await says(parent, "1 devoir terminé");
});

test("two parents and two children join a family, and it remains when its founder leaves", async () => {
  const server = await startServer({ programDir: "dist" });
  const open = await onlineDevices(server.url);
  // Sets up a child without opening a device. The account is registered first, then a family code
  // is requested with the same id and token.
  const codeOf = async (name: string) => {
    const { playerId, accountToken, recoveryCode } = person("week", name).profile;
    await server.post("/api/account/sync", { playerId, accountToken, recoveryCode, playerName: name });
    const grant = await server.post("/api/account/pairing-code", { playerId, accountToken, scope: "family" });
    return String(grant.body["pairingCode"]);
  };

  const claire = await open(person("parent", "Claire"));
  await press(claire, "Gérer ma famille");
  await claire.getByLabel("Comment tes enfants t'appellent-ils ?").first().selectOption("Maman");
  await press(claire, "Créer la famille");
  await claire.getByLabel("Code de rattachement de l’enfant").fill(await codeOf("Lea"));
  await press(claire, "Ajouter l'enfant");
  await says(claire, "Lea a rejoint la famille !");
  // The QR code holds a prefix, the scope and the pairing code. It is put before the camera before
  // the scan starts.
  await holdBeforeCamera(claire, `TFXLINK1:family:${await codeOf("Tom")}`);
  await press(claire, "Scanner son QR code");
  await says(claire, "Tom a rejoint la famille !");
  await press(claire, "Donner un devoir à Tom");
  await press(claire, "Envoyer le devoir");
  await says(claire, "1 devoir en cours");

  const marc = await open(person("parent", "Marc"));
  await press(marc, "Gérer ma famille");
  await marc
    .getByLabel("Code d'invitation")
    .fill((await claire.locator("strong.family-code").innerText()).toLowerCase());
  // The question appears more than once on this screen. The first field was used to create a
  // family, the last one belongs to joining.
  await marc.getByLabel("Comment tes enfants t'appellent-ils ?").last().selectOption("Papi");
  await press(marc, "Rejoindre la famille");
  await says(marc, "avec Maman");

  await press(claire, "Quitter la famille");
  // The button on the page and the one in the dialog have the same name, so the second press has
  // to be limited to the dialog.
  await claire.getByRole("dialog").getByRole("button", { name: "Quitter la famille" }).click();
  await says(claire, "Tu as quitté la famille.");
  await press(marc, "Famille");
  await press(marc, "Gérer ma famille");
  await says(marc, "(seul parent pour l'instant)");
  // Both children must remain, and so must the homework that Claire gave Tom before she left.
  await expect
    .poll(() => marc.locator(".family-child h3").allInnerTexts())
    .toEqual(["Lea\nAucun devoir", "Tom\n1 devoir en cours"]);
});

test("a child who asks the teacher for an exercise stays in the family", async () => {
  const server = await startServer({ programDir: "dist" });
  const open = await onlineDevices(server.url);
  const { profile } = person("week", "Lea");
  const { playerId, accountToken, recoveryCode } = profile;
  await server.post("/api/account/sync", { playerId, accountToken, recoveryCode, playerName: "Lynx7" });
  const adult = async (name: string) => {
    const { profile } = person("parent", name);
    // The same id stands under both names, so this object can be spread into family requests and
    // class requests alike.
    const ids = { parentId: profile.playerId, teacherId: profile.playerId, accountToken: profile.accountToken };
    await server.post("/api/account/sync", { ...profile, playerName: name });
    return ids;
  };
  const codeFor = async (scope: string) =>
    (await server.post("/api/account/pairing-code", { playerId, accountToken, scope })).body["pairingCode"];
  const claire = await adult("Claire");
  await server.post("/api/family/create", { ...claire, familyName: "Les Renards", parentLabel: "Maman" });
  await server.post("/api/family/add-child", { ...claire, pairingCode: await codeFor("family") });
  const roy = await adult("Roy");
  const { classId } = (await server.post("/api/classes/create", { ...roy, className: "CM1 B", niveau: "cm1" })).body;
  await server.post("/api/classes/add-student", { ...roy, classId, pairingCode: await codeFor("class") });

  const child = await open(person("week", "Lea"));
  await press(child, "Ma classe");
  await press(child, /^Demander un exercice/);
  await press(child, /^Enseignant \(CM1 B\)/);
  await says(child, "Demande envoyée à Enseignant (CM1 B)");
  // The teacher's record gets Roy's profile, so this device opens with the account that created
  // the class above.
  const teacher = await open({ ...RECORDS.teacher(new Date()), profile: person("parent", "Roy").profile });
  await says(teacher, "Lea demande un exercice");
  await press(teacher, "Créer");
  await says(teacher, "Lea • ");
  await press(teacher, "Envoyer le devoir");
  await says(teacher, "envoyé à Lea");
  // There must be a single homework on the server, and Lea must be its only target.
  expect([...server.context.homeworks.values()].map(({ targetStudents }) => targetStudents)).toEqual([[playerId]]);
});
