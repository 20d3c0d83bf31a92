/*
 * Drives the family screens from outside: a test opens a screen in a document holding just `#app`,
 * fills fields by their id, calls the handler, then checks the request, the stored profile or the
 * visible text. Tests share `server`, which the replaced `fetch` reads at each request, so a test
 * sets the family before it opens a screen. Setup starts each test with a consenting parent, no
 * family and an empty list of requests.
 */
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { page } from "../../core/page.ts";
import { loadData, saveData } from "../../core/record/storage.ts";
import { renderScreen } from "../../core/screen/screen.ts";
import "../../core/screen/page-listeners.ts";
import "../../texts/area.ts";
import { html } from "../../core/screen/markup.ts";
import { menuRattachementCompte } from "../devices/pairing-screen.ts";
import { donnerDevoirEnfantFamilleParId, validerDevoirEnfantFamille } from "./child-homework.ts";
import { ajouterEnfantFamille, donnerDevoirEnfantFamille } from "./children.ts";
import { menuParentDashboard } from "./dashboard.ts";
import { menuFamille } from "./family-screen.ts";
import { creerFamille } from "./membership.ts";
import "./pin-screens.ts";
import "../teacher/homework-form.ts";

/**
 * `family` goes out in each answer, `gate` holds answers back until it resolves, and `sent` keeps
 * path and parsed body in the order of sending.
 */
const server = {
  family: null as object | null,
  gate: Promise.resolve(),
  sent: [] as [string, Record<string, unknown>][],
};
/**
 * The cast hides that a missing element gives null; tests that wait for a field rely on this.
 */
const field = (id: string) => document.getElementById(id) as HTMLInputElement;
/**
 * Undefined while no toast is shown, which is how a test proves silence.
 */
const toast = () => document.querySelector("#onlineToast p")?.textContent;

beforeEach(async () => {
  localStorage.clear();
  document.body.innerHTML = '<main id="app"></main>';
  const data = loadData();
  Object.assign(data.profile, { playerId: "player_parent000000", accountToken: "p".repeat(48) });
  Object.assign(data.settings, { rgpdConsent: true, onlineAgeConfirmed: true, userType: "parent" });
  saveData(data);
  Object.assign(server, { family: null, gate: Promise.resolve(), sent: [] });
  vi.spyOn(window, "fetch").mockImplementation(async (address, { body } = {}) => {
    const { pathname } = new URL(String(address));
    // Recorded before the gate, so a request that is still waiting can already be seen.
    // Synchronisation is left out because it would shift `sent[0]`, where the tests expect the
    // form's own request.
    if (body && pathname !== "/api/account/sync") server.sent.push([pathname, JSON.parse(String(body))]);
    await server.gate;
    const classe = "4eme";
    // One answer serves every address: it carries the fields of several replies at once. It is
    // built after the gate, with the family set at that moment.
    return new Response(
      JSON.stringify({ ok: true, family: server.family, homeworks: [], inviteCode: "ABC-234", classe }),
    );
  });
  page.menuChoixRole = vi.fn();
});
afterEach(() => vi.restoreAllMocks());

// The label keeps letters of any script, loses "<3" and outer spaces, and ends after 20
// characters. Digits alone leave no name, so "12345" becomes "Parent".
test.each([
  ["", "", "Parent"],
  ["Maman", "", "Maman"],
  ["__custom__", " Tata Élo-Ÿse <3 ", "Tata Élo-Ÿse"],
  ["__custom__", "外婆", "外婆"],
  ["__custom__", "12345", "Parent"],
  ["__custom__", "Grand-maman de la montagne", "Grand-maman de la mo"],
])("a parent who chooses %s “%s” is called %s", async (choice, typed, parentLabel) => {
  await menuFamille();
  field("parentLabelCreate").value = choice;
  field("parentLabelCreateCustom").value = typed;
  await creerFamille();
  // The family's name is not typed, so the default has to arrive. The label is checked twice
  // because the request and the stored profile are filled separately.
  expect(server.sent[0]![1]).toMatchObject({ familyName: "Ma famille", parentLabel });
  expect(loadData().profile).toMatchObject({ isFamilyParent: true, familyLabel: parentLabel });
});

// Zero and empty count as not given and become 3 games in 7 days. Other values are brought into
// range: 25 games become 20, -2 become 1, and 30 days become 14. 2.6 days become 3, so the
// fraction is not simply cut off.
test.each([
  ["0", "0", 3, 7],
  ["25", "30", 20, 14],
  ["-2", "2.6", 1, 3],
  ["", "", 3, 7],
])("“%s” games in “%s” days", async (games, days, minParties, deadlineDays) => {
  donnerDevoirEnfantFamilleParId("family", "lea", "Léa");
  field("devMin").value = games;
  field("devDays").value = days;
  await validerDevoirEnfantFamille("family", "lea", "Léa");
  expect(server.sent[0]![1]).toMatchObject({
    minParties,
    deadlineDays,
    title: "Devoir pour Léa",
    targetStudents: ["lea"],
  });
});

test.each([
  ["a child", () => donnerDevoirEnfantFamilleParId("family", "lea", "Léa", "4eme"), "devNiveau", "4eme"],
  ["all children", donnerDevoirEnfantFamille, "homeworkLevel", "cm2"],
])("homework for %s begins at a level of their own", async (_, open, list, level) => {
  // The third child has no level. For all children the list must begin at cm2, the lowest level
  // named here, although 4eme comes first.
  const students = ["4eme", "cm2", ""].map((schoolLevel) => ({ playerId: schoolLevel, schoolLevel }));
  server.family = { id: "f", students };
  await open();
  await vi.waitFor(() => expect(field(list)?.value).toBe(level));
});

test("homework offers only the operations of the child's level", () => {
  donnerDevoirEnfantFamilleParId("family", "lea", "Léa");
  // A disabled option stays in the list, so only the enabled ones count as offered.
  const offered = () => [...document.querySelectorAll<HTMLOptionElement>("#devOp option:enabled")].map((o) => o.value);
  const choose = (level: string) => {
    field("devNiveau").value = level;
    // Setting a value from code fires no event, so the page would not notice the new level without
    // this.
    field("devNiveau").dispatchEvent(new Event("change"));
  };
  expect(offered()).not.toContain("derivee");
  choose("terminale");
  field("devOp").value = "derivee";
  choose("ce1");
  // The chosen operation is not offered in ce1, so the choice has to fall back instead of staying
  // on it.
  expect(field("devOp").value).toBe("addition");
});

test("a child under fifteen reads that the code works from fifteen on, and finds the parents' area", () => {
  const data = loadData();
  Object.assign(data.profile, { age: "11" });
  Object.assign(data.settings, { userType: "eleve" });
  saveData(data);
  menuRattachementCompte();
  expect(document.getElementById("accountPairingStatus")!.textContent).toContain("à partir de 15 ans");
  [...document.querySelectorAll("button")].find(({ innerText }) => innerText === "Espace parents")!.click();
  expect(document.getElementById("parentPin")).not.toBeNull();
});

test("a family that did not load can be loaded again with one press", async () => {
  // Rejects the first request only; the press on the button then gets the usual answer.
  vi.mocked(fetch).mockRejectedValueOnce(new TypeError("Failed to fetch"));
  await menuFamille();
  expect(document.querySelector(".notice")?.textContent).toContain("Connexion impossible : Erreur réseau");
  document.querySelector<HTMLElement>("#familyContent button")!.click();
  // The server still has no family, so the form for creating one is the sign that loading worked.
  await vi.waitFor(() => expect(field("parentLabelCreate")).not.toBeNull());
});

test("codes of a class or an account are refused without a request", async () => {
  server.family = { id: "f", familyName: "F", inviteCode: "ABC-234", parentIds: [], parentLabels: {}, students: [] };
  await menuFamille();
  for (const [code, refusal] of [
    ["TFXLINK1:class:ABCD-EFGH-JKLM", "choisis « Famille »"],
    ["ABCD2345", "pas le code de récupération"],
    ["", "Entre le code"],
  ] as const) {
    field("familyChildCode").value = code;
    await ajouterEnfantFamille();
    expect(toast()).toContain(refusal);
  }
  // Checked after all three refusals, so none of them may have reached the server.
  expect(server.sent).toEqual([]);
  // Small letters, a space and a missing hyphen are accepted: the twelve letters are sent in
  // capitals, in groups of four.
  field("familyChildCode").value = "abcdefgh jklm";
  await ajouterEnfantFamille();
  expect(server.sent[0]![1]).toMatchObject({ pairingCode: "ABCD-EFGH-JKLM" });
});

test("an answer is stored silently on another screen, and ignored for another player", async () => {
  for (const isSame of [true, false]) {
    await menuFamille();
    let open = () => {};
    // The promise runs its function at once, so `open` is the real opener before the request
    // starts.
    server.gate = new Promise((resolve) => {
      open = resolve;
    });
    field("parentLabelCreate").value = "Maman";
    // Not awaited here: the answer must still be on its way while screen and profile change below.
    const creation = creerFamille();
    renderScreen({ navSection: "home", title: "Ailleurs", content: html`` });
    const data = loadData();
    // Changed after the request left, so storing the answer must add its fields without putting an
    // old profile back.
    data.profile.studentName = "Claire";
    // The first round left `isFamilyParent` true. It is reset here, otherwise an answer wrongly
    // stored for the new account would go unnoticed.
    if (!isSame) Object.assign(data.profile, { accountToken: "q".repeat(48), isFamilyParent: false });
    saveData(data);
    open();
    await creation;
    expect(loadData().profile).toMatchObject({ studentName: "Claire", isFamilyParent: isSame });
    expect(document.querySelector("h1")?.textContent).toBe("Ailleurs");
    expect(toast()).toBeUndefined();
  }
});

test("a parent's own device shows the children, and its own figures only after games were played on it", async () => {
  const open = async (userType: string, activityDays: string[], children: string[]) => {
    const data = loadData();
    Object.assign(data.profile, { studentName: "Claire" });
    Object.assign(data.settings, { userType });
    Object.assign(data.stats, { activityDays });
    saveData(data);
    server.family = { students: children.map((playerId) => ({ playerId, playerName: playerId })) };
    menuParentDashboard();
    // Waits for the children's rows before reading the text; without children this holds at once.
    await vi.waitFor(() => expect(document.querySelectorAll(".parent-children li")).toHaveLength(children.length));
    // Gives those of the three texts that are visible, in this order, so the results can be
    // compared as lists.
    return ["Profil de l'enfant", "Sur cet appareil", "Claire"].filter((text) =>
      document.body.innerText.includes(text),
    );
  };
  for (const userType of ["parent", "enseignant"]) expect(await open(userType, [], ["lea"])).toEqual([]);
  expect(await open("parent", ["2026-03-10"], ["lea", "tom"])).toEqual(["Sur cet appareil", "Claire"]);
  // A pupil's profile shows its own figures even without a day of play.
  expect(await open("eleve", [], [])).toEqual(["Profil de l'enfant", "Claire"]);
});

test("a family shows its invitation code until it has two parents", async () => {
  for (const parentIds of [["ana"], ["ana", "bob"]]) {
    server.family = { id: "f", familyName: "F", inviteCode: "ABC-234", parentIds, parentLabels: {}, students: [] };
    await menuFamille();
    // With "ana" alone the code must be visible; with "bob" as second parent it must be gone.
    expect(document.body.innerText.includes("ABC-234")).toBe(parentIds.length === 1);
  }
});
