/*
 * Tests the online home by drawing it into a bare page and reading its headings, panels and
 * fields. The cards come from modules that are imported for their side effects, so the list holds
 * just the games loaded here. Settings and profile are written to the real storage functions
 * before each drawing, and key presses are sent to the document as a player would send them. The
 * last table tests the choice of levels directly, without the home.
 */
import { beforeEach, expect, test, vi } from "vitest";
import { loadData, saveData } from "../../core/record/storage.ts";
import { saveProfile, saveSettings } from "../../core/record/writers.ts";
import { ExperienceLedger } from "../../core/record/xp-ledger.ts";
import { chooseLevels } from "../matches/level-choice.ts";
import "../matches/duel-entry.ts";
import "./conquest-card.ts";
import { menuAccueilEnLigne } from "./online-home.ts";
import { noteNameRefusal } from "./online-name.ts";

const asked: string[] = [];
// Each test starts unlocked: consent given, online, age confirmed, no parental block. The replaced
// fetch notes the path of each request and then fails, so that a test can prove that nothing was
// sent.
beforeEach(() => {
  document.body.innerHTML = '<main id="app"></main>';
  asked.length = 0;
  vi.spyOn(globalThis, "fetch").mockImplementation(async (url) => {
    asked.push(new URL(String(url)).pathname);
    throw new TypeError("offline");
  });
  saveSettings({ rgpdConsent: true, offlineMode: false, onlineAgeConfirmed: true, parentBlockOnline: false });
});

// Each row gives the settings changed from the unlocked state, the stored age, and a part of the
// expected title and help. The last row would match all three locks, and the parents' one must
// win.
test.each([
  ["offline by choice", { offlineMode: true }, "", "Mode hors ligne actif", "change le mode de connexion"],
  ["under fifteen", {}, "14", "15 ans", "Ton profil dit que tu as 14 ans."],
  [
    "a pupil without a stored age who was never online",
    { offlineMode: true, onlineAgeConfirmed: false, userType: "eleve" },
    "",
    "15 ans",
    "Ton profil ne dit pas ton âge.",
  ],
  [
    "an offline teacher",
    { offlineMode: true, onlineAgeConfirmed: false, userType: "enseignant" },
    "",
    "Mode hors ligne actif",
    "change le mode de connexion",
  ],
  [
    "blocked by the parents",
    { offlineMode: true, parentBlockOnline: true },
    "9",
    "Mode en ligne désactivé",
    "Demande à tes parents",
  ],
])("a locked home says why and what helps, and sends no request: %s", (_, settings, age, title, help) => {
  saveSettings(settings);
  saveProfile({ age });
  menuAccueilEnLigne();
  // beforeEach resets the settings but not the profile. The age is therefore emptied before the
  // first expectation, so that a failing row does not lock the home for later tests.
  saveProfile({ age: "" });
  expect(document.querySelector("h1")!.textContent).toContain(title);
  expect(document.querySelector("#app .info-panel")!.textContent).toContain(help);
  expect([document.querySelectorAll(".card").length, asked]).toEqual([0, []]);
});

// The same settings without an account epoch give the age lock in the table above. The epoch alone
// makes the difference here.
test("an offline player with an online account reads how to go online again, also without a stored age", () => {
  const data = loadData();
  data.stats.xpLedger = { ...ExperienceLedger.ensureClient(data), epoch: "epoch:1" };
  Object.assign(data.settings, { offlineMode: true, onlineAgeConfirmed: false, userType: "eleve" });
  saveData(data);
  menuAccueilEnLigne();
  expect(document.querySelector("#app .info-panel")!.textContent).toContain("change le mode de connexion");
});

test("a notice is text, and a digit opens the game of its place", () => {
  menuAccueilEnLigne({ notice: "⚠️ <img src=x>" });
  expect(document.querySelector("#app .notice")!.textContent).toContain("<img src=x>");
  // No game has key 2 here, so the home must stay. If the keys followed the order of the list
  // instead of each game's number, 2 would open the second card.
  document.dispatchEvent(new KeyboardEvent("keydown", { key: "2" }));
  expect(document.querySelector("h1")!.textContent).toContain("Tallyfox");
  document.dispatchEvent(new KeyboardEvent("keydown", { key: "1" }));
  expect(document.querySelector("h1")!.textContent).toContain("Duel 1v1");
});

test("shows why others cannot read the player's name until it is changed", () => {
  saveProfile({ onlinePseudo: "Lynx7" });
  const reason = "Ce pseudo est déjà utilisé par un autre joueur. Choisis-en un autre.";
  noteNameRefusal("Lynx7", reason);
  const isSaid = () => {
    menuAccueilEnLigne();
    return document.querySelector("#app")!.textContent!.includes(reason);
  };
  expect(isSaid()).toBe(true);
  // The refusal belongs to one name. It disappears because the stored name no longer equals it,
  // without being cleared.
  saveProfile({ onlinePseudo: "Lynx77" });
  expect(isSaid()).toBe(false);
});

test("no game opens while the player's name would be refused", () => {
  menuAccueilEnLigne();
  const field = document.querySelector<HTMLInputElement>("#onlinePlayerName")!;
  // Presses 1 and returns the heading, which tells whether the duel has opened or the home is
  // still there.
  const open = () => {
    document.dispatchEvent(new KeyboardEvent("keydown", { key: "1" }));
    return document.querySelector("h1")!.textContent;
  };
  field.value = "Merde42";
  expect([open(), field.validationMessage]).toEqual([
    expect.stringContaining("Tallyfox"),
    "Ce pseudo contient un mot inapproprié. Choisis un autre pseudo.",
  ]);
  field.value = "Lynx7";
  // Setting a value by script fires no event, so the input event of real typing is sent by hand.
  field.dispatchEvent(new Event("input"));
  expect(open()).toContain("Duel 1v1");
});

// In the first row the wanted cm1 is not on offer, so the pupil's own ce1 is selected. In the
// second, cm2 is on offer and is kept. The parent's row checks only that there are 12 levels.
test.each([
  ["eleve", "ce1", "cm1", ["ce1", "ce2"], "ce1"],
  ["eleve", "cm1", "cm2", ["ce2", "cm1", "cm2"], "cm2"],
  ["eleve", "concours", "", ["terminale", "concours"], "concours"],
  ["parent", "cm1", "3eme", { length: 12 }, "3eme"],
])("%s at %s, last at %s, can choose among the right levels", (userType, defaultLevel, wanted, levels, selected) => {
  saveSettings({ userType, defaultLevel });
  saveProfile({ teacherClassLevel: "" });
  expect(chooseLevels({ wanted, reopen: () => {} })).toMatchObject({ levels, selected });
});
