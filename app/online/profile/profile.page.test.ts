/*
 * Tests the profiles through the drawn page: a test seats a player, opens the profile, fills in
 * fields, presses buttons by their text, and compares the headings and the stored record. The
 * imports without names run their modules for their effects. Several checks need a real browser,
 * since they depend on typed input, form validation or what is visible. Changing the record while
 * a form is open stands for another window or device, which is where the saves are most easily
 * broken.
 */
import { beforeEach, expect, test, vi } from "vitest";
import "../../core/area.ts";
import { page } from "../../core/page.ts";
import { loadData, saveData } from "../../core/record/storage.ts";
import { ExperienceLedger } from "../../core/record/xp-ledger.ts";
import { seat } from "../../home/pages/home.fixture.ts";
import "../../texts/area.ts";
import { localAcademy } from "../account/academy-export.ts";
import { personalDataExport } from "../account/data-export.ts";
import "../account/delete-account.ts";
import "../account/new-account.ts";
import { requestError } from "../client/request-error.ts";
import { RoomClient } from "../client/room-client.ts";
import "../personalization/personalization.ts";
import { menuProfil } from "./profile-menu.ts";

// Restores the spies, empties the storage and draws a fresh root, so that no player, mock or open
// dialog is carried into the next test.
beforeEach(() => {
  vi.restoreAllMocks();
  localStorage.clear();
  document.body.innerHTML = '<main id="app"></main>';
});

/**
 * Setting `value` from a script fires no input event. The change still counts, because `isAsDrawn`
 * compares the value with the one that was drawn.
 */
const field = (id: string) => document.querySelector<HTMLInputElement>(`#${id}`)!;
const heading = () => document.querySelector("h1")!.textContent!.trim();
/**
 * Clicks the first button in the document whose text contains the label, and throws if there is
 * none. A short label can match several buttons: "Enregistrer" is also part of "Enregistrer le
 * profil enseignant".
 */
const press = (label: string) =>
  [...document.querySelectorAll("button")].find(({ textContent }) => textContent.includes(label))!.click();

// A known kind of player outranks the mode: "eleve" in the mode "teacher" stays with the solo
// profile. Only without a kind does the mode decide, as the last two rows show.
test.each([
  ["enseignant", "solo", "Profil enseignant"],
  ["eleve", "classroom", "Profil joueur en classe"],
  ["eleve", "teacher", "Profil joueur solo"],
  ["parent", "classroom", "Profil joueur solo"],
  [undefined, "teacher", "Profil enseignant"],
  [undefined, "classroom", "Profil joueur en classe"],
])("a player of the kind %s in the mode %s has the profile %s", (userType, activeMode, title) => {
  seat({ settings: { userType, activeMode } });
  menuProfil();
  expect(heading()).toBe(title);
});

test("name, level, role and icons are saved together, and the home screen fits them", () => {
  // The room code and host address are there so that the end of the test can show that a solo save
  // clears them.
  seat({ profile: { roomCode: "AB12", hostUrl: "http://10.0.0.2" }, settings: { onlineAgeConfirmed: false } });
  menuProfil();
  // `isFilledIn` trims the three spaces to an empty text, the required field fails the browser's
  // check, and the save returns before it writes.
  field("studentName").value = "   ";
  press("Enregistrer");
  expect([heading(), loadData().profile.studentName], "no name, nothing stored").toEqual([
    "Profil joueur solo",
    "Nina",
  ]);

  // `execCommand` types the text like a player. A script cannot set an invalid number.
  field("studentName").value = "Lou";
  // `execCommand` types into the focused element, so the focus must come first.
  field("age").focus();
  document.execCommand("insertText", false, "1e");
  press("Enregistrer");
  expect([field("age").validity.badInput, loadData().profile.studentName]).toEqual([true, "Nina"]);
  field("age").value = "";

  // Covers values that are saved in more than one place: the level goes into the settings and into
  // `teacherClassLevel`, and the kind "parent" also sets `isFamilyParent`. The spaces around " Lou
  // " test the trimming.
  const typed = { studentName: " Lou ", age: "12", defaultLevelSelect: "5eme", userTypeSelect: "parent" };
  for (const [id, value] of Object.entries(typed)) field(id).value = value;
  field("iconPackSelect").value = "teens";
  press("Enregistrer");
  const { profile, settings } = loadData();
  expect(profile).toMatchObject({ studentName: "Lou", age: "12", teacherClassLevel: "5eme", isFamilyParent: true });
  expect(profile, "whoever plays alone has left the classroom").toMatchObject({ roomCode: "", hostUrl: "" });
  expect(settings).toMatchObject({ userType: "parent", defaultLevel: "5eme", iconPack: "teens", offlineMode: true });
  expect([heading(), document.body.dataset["tfxIconPack"]]).toEqual(["Bonjour Lou.", "teens"]);
});

test("a profile form of the previous player does not change the record of the next one", () => {
  seat({});
  menuProfil();
  field("studentName").value = "Lou";
  // Seats another player while Nina's form is still on the screen. The save button remembers the
  // `playerId` it was drawn for, finds a different one and opens the profile again instead of
  // saving.
  seat({ profile: { playerId: "player_leo", studentName: "Léo" } });
  press("Enregistrer");
  expect(loadData().profile.studentName).toBe("Léo");
  // The field now holds "Léo", which shows that the form was redrawn and the typed "Lou" dropped.
  expect([heading(), field("studentName").value]).toEqual(["Profil joueur solo", "Léo"]);
});

test("saving keeps newer values from another device in fields that the player has not changed", () => {
  // Writes to the record without redrawing the form, as a synchronisation in the background would.
  const arrive = (profile: object, settings: object) => {
    const data = loadData();
    Object.assign(data.profile, profile);
    Object.assign(data.settings, settings);
    saveData(data);
  };
  seat({ profile: { school: "École A" }, settings: { defaultLevel: "cm1" }, stats: { xp: 610 } });
  menuProfil();
  // The form still shows "École A". The player does not touch that field, so the save must take
  // "Collège B" from the record and not the text on the screen.
  arrive({ school: "Collège B" }, { defaultLevel: "6eme", iconPack: "teens" });
  field("studentName").value = "Lou";
  // Leaves the form and comes back, so it is drawn again with a changed name that is not saved
  // yet. The next arrival then differs from this second drawing.
  press("Personnalisation");
  press("Retour au profil");
  arrive({ nationality: "BE" }, { defaultLevel: "5eme" });
  press("Enregistrer");
  const { profile, settings } = loadData();
  expect(profile).toMatchObject({
    studentName: "Lou",
    school: "Collège B",
    nationality: "BE",
    teacherClassLevel: "5eme",
  });
  expect(settings).toMatchObject({ defaultLevel: "5eme", iconPack: "teens" });

  // The kind "enseignant" makes `menuProfil` open the teacher's form, which saves through
  // `getProfileDraft` instead of the solo save.
  arrive({ className: "CM1 A" }, { userType: "enseignant" });
  menuProfil();
  const { teacherChallenge } = loadData().profile;
  // Arrives after the drawing, so the class name and the score on the screen are out of date. Only
  // `roomName` is edited, and 60 has to survive.
  arrive({ className: "CM2 B", teacherChallenge: { ...teacherChallenge, targetScore: 60 } }, {});
  field("roomName").value = "Salle 12";
  press("Enregistrer le profil enseignant");
  expect(loadData().profile).toMatchObject({
    ...{ className: "CM2 B", roomName: "Salle 12" },
    teacherChallenge: { targetScore: 60 },
  });
});

test("an age below 15 closes the server at once and says what ends, and no later age opens it again", () => {
  seat({ settings: { offlineMode: false, onlineAgeConfirmed: true, rgpdConsent: true } });
  // Opens the profile, saves the age and returns the text of the dialog, or "" if none opened. It
  // closes the dialog so that the next round does not read the same one again.
  const save = (age: string) => {
    menuProfil();
    field("age").value = age;
    press("Enregistrer");
    const told = document.querySelector("dialog[open]")?.textContent ?? "";
    if (told) press("Fermer");
    return told;
  };
  expect(save("9")).toContain("Avant 15 ans, le serveur en ligne reste fermé.");
  // The message needs a server that was open before the save. The first "9" has closed it, so even
  // a second "9" stays silent, and neither an empty age nor "19" opens it again.
  for (const age of ["9", "", "19"]) {
    expect(save(age)).toBe("");
    expect(loadData().settings).toMatchObject({ offlineMode: true, onlineAgeConfirmed: false });
  }
});

test("an avatar is saved at once; the title and typed text stay unsaved, also during a visit to the wallpapers", () => {
  seat({ settings: { unlockedTitles: ["title_genie"] }, stats: { xp: 610 } });
  menuProfil();
  field("studentName").value = "Lou";
  // Searches anew at each use, so a button replaced by a redraw is not a problem.
  const avatar = (id: string) => document.querySelector<HTMLButtonElement>(`[data-look-id="${id}"]`)!;
  avatar("avatar_a03").click();
  expect(avatar("avatar_a20").disabled, "still to be won").toBe(true);
  field("activeTitleSelect").value = "title_genie";

  press("Personnalisation");
  expect(heading()).toBe("À chacun son univers.");
  press("Retour au profil");
  expect(field("studentName").value).toBe("Lou");
  const { profile, settings } = loadData();
  // Before the save, the avatar is the only one of the three that has reached the record.
  expect([profile.studentName, profile.avatarId, settings.activeTitle]).toEqual(["Nina", "avatar_a03", ""]);
  press("Enregistrer");
  expect([loadData().profile.studentName, loadData().settings.activeTitle]).toEqual(["Lou", "title_genie"]);
});

test("saving keeps a teacher's values that the form does not show, and an emptied name is shown in the reader's language", () => {
  // "Élève" is the standard name, so the field is empty and shows the English placeholder. The
  // save must not turn this untouched field into an empty name.
  const data = seat({ settings: { userType: "enseignant", lang: "en" }, profile: { studentName: "Élève" } });
  data.profile.teacherChallenge = { ...data.profile.teacherChallenge, title: "Tables", targetScore: 60 };
  saveData(data);
  menuProfil();
  expect([field("studentName").value, field("studentName").placeholder]).toEqual(["", "Teacher"]);
  field("className").value = "CM1 B";
  press("Save the teacher profile");
  const { profile, settings } = loadData();
  expect(profile).toMatchObject({ studentName: "Élève", className: "CM1 B", isTeacherHost: true });
  expect(profile.teacherChallenge).toMatchObject({ title: "Tables", targetScore: 60 });
  expect(settings).toMatchObject({ activeMode: "teacher", activeRole: "teacher" });
});

test("after deleting the account and creating a new one, the player stays on his profile", async () => {
  seat({ settings: { userType: "enseignant", offlineMode: false }, profile: { recoveryCode: "NINANI22" } });
  vi.spyOn(window, "confirm").mockReturnValue(true);
  const deleteAccount = vi.spyOn(RoomClient, "deleteAccount");
  menuProfil();
  // Each press uses up one prepared answer. The same refusal with status 403 is given twice, and
  // the stored record decides which message follows.
  deleteAccount.mockRejectedValueOnce(requestError("Token invalide", { status: 403 }));
  press("Supprimer mon compte en ligne");
  const told = () => document.querySelector("#deleteStatus")!.textContent;
  await vi.waitFor(() => expect(told()).toContain("Aucun compte en ligne n’est lié à cet appareil."));

  const data = loadData();
  // With an epoch in the ledger, the refusal leads to the advice to recover the account, where
  // before it said that no account was linked.
  data.stats.xpLedger = { ...ExperienceLedger.ensureClient(data), epoch: "epoch:1" };
  saveData(data);
  deleteAccount.mockRejectedValueOnce(requestError("Token invalide", { status: 403 }));
  press("Supprimer mon compte en ligne");
  await vi.waitFor(() => expect(told()).toContain("Récupère ton compte avec ton code."));

  deleteAccount.mockResolvedValueOnce({ ok: true, deleted: ["compte"] } as never);
  press("Supprimer mon compte en ligne");
  await vi.waitFor(() => expect(told()).toContain("Données supprimées du serveur"));
  expect(heading()).toBe("Profil enseignant");
  press("Créer un nouveau compte en ligne");
  expect([heading(), loadData().profile.remoteAccountDeleted]).toEqual(["Profil enseignant", false]);
});

test("the data export contains the games played and no credentials", () => {
  // Each value is a distinctive text, so searching the whole export finds it under whatever key it
  // might appear.
  const secrets = { accountToken: "t".repeat(48), recoveryCode: "SECRET22", adminKey: "host-key" };
  const data = seat({ profile: secrets, settings: { parentPinHash: "pin-hash" } });
  const text = JSON.stringify(personalDataExport(data, new Date("2026-03-10T23:30:00Z"), localAcademy(data)));
  for (const secret of [...Object.values(secrets), "pin-hash"]) expect(text).not.toContain(secret);
  expect(JSON.parse(text)).toMatchObject({
    _meta: { exportDate: "2026-03-10T23:30:00.000Z" },
    profil: { studentName: "Nina" },
    historique: [{ score: 84, schoolLevelFixed: false }],
  });
});

test("the recovery code is shown after one press and sent by mail, unless the player closes the share sheet", async () => {
  seat();
  // Stands in for the background synchronisation while the profile is drawn, and is removed right
  // after so that it does not stay on the shared `page`.
  page.syncAccountInBackground = () => {};
  menuProfil();
  delete page.syncAccountInBackground;
  const { recoveryCode } = loadData().profile;
  const panel = document.querySelector<HTMLElement>(".recovery")!;
  // `checkVisibility` and `innerText` respect what is hidden. `textContent` would contain the code
  // even while it is covered.
  const picture = () => panel.querySelector("img")!.checkVisibility();
  expect([panel.innerText.includes(recoveryCode), picture()], "others may be looking").toEqual([false, false]);
  press("Afficher");
  expect([panel.innerText.includes(recoveryCode), picture()]).toEqual([true, true]);
  const links: string[] = [];
  // Records the address of each clicked link instead of following it, so the test page stays open.
  vi.spyOn(HTMLAnchorElement.prototype, "click").mockImplementation(function (this: HTMLAnchorElement) {
    links.push(this.href);
  });
  // An `AbortError` is how the browser reports that the player closed the share sheet. That
  // attempt must not fall back to links.
  const share = vi.fn(async () => {
    throw new DOMException("closed", "AbortError");
  });
  Object.assign(navigator, { canShare: () => true, share });
  press("Envoyer par email");
  await vi.waitFor(() => expect(share).toHaveBeenCalled());
  Object.assign(navigator, { canShare: () => false });
  press("Envoyer par email");
  // Exactly two links, both from the second press: the first holds the picture as a blob, the
  // second the mail. A fallback after the closed sheet would have added more.
  await vi.waitFor(() => expect(links).toHaveLength(2));
  expect(links[0]).toMatch(/^blob:/);
  const mail = decodeURIComponent(links[1]!);
  // The line break directly after the code shows that no further text has run into the link.
  expect(mail).toContain(`recuperer.html#code=${loadData().profile.recoveryCode}\r\n`);
  expect(mail).toContain("Le QR code a été enregistré");
});
