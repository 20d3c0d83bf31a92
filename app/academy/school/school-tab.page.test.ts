/*
 * Drives the school tab in a real document with a mocked network: a test opens the tab on a sample
 * reply, types, presses or edits the state, and then checks the page, the focus or the recorded
 * requests. openSchool fills `session`, `reply` and `state`, so nothing may use them before it has
 * run. Edits made to the state afterwards become visible only through refreshAcademy. Tests that
 * replace the mocked reply do so before the request they want to catch, and the hooks around each
 * test reset the requests, the mocks and the storage.
 */
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { loadData, saveData } from "../../core/record/storage.ts";
import { cleanupSpecialModes } from "../../game/play/clean-up.ts";
import type { SchoolReply } from "../../rules/academy/school/school-view.ts";
import { enter, press, shown } from "../session/academy.fixture.ts";
import { refreshAcademy } from "../session/academy-screen.ts";
import type { AcademySession } from "../session/academy-session.ts";
import { fillPlace } from "../session/tabs.ts";
import { academyCommerceTutorialAction } from "./counter/commerce-guide.ts";
import { academyLivingMapOpen } from "./courtyard/destinations.ts";
import { academyLeaveSchool } from "./membership.ts";
import { type SampleSchool, sampleReply } from "./school.fixture.ts";
import { type SchoolState, schoolState } from "./school-state.ts";
import "./school-tab.ts";

let session: AcademySession;
let reply: SchoolReply;
let state: SchoolState;
let sent: { path: string; body: Record<string, unknown> }[];

// Draws nothing. The callback is there to catch the session of the current view, which is the key
// under which schoolState keeps its record.
fillPlace("signal", (view) => {
  session = view.session;
  return null;
});

/**
 * The `!` only quiets the type checker: a missing element still comes back as null, and several
 * tests compare with null on purpose.
 */
const find = (selector: string) => document.querySelector<HTMLElement>(`#app ${selector}`)!;
const all = (selector: string) => [...document.querySelectorAll<HTMLElement>(`#app ${selector}`)];
/**
 * Sets the value without an input event, so the tab's listener that stores the alias does not run.
 * The code under test has to read the fields themselves.
 */
const type = (id: string, text: string) => {
  find(`#${id}`).focus();
  (find(`#${id}`) as HTMLInputElement).value = text;
};

/** Sets the reply of the service before the tab is opened. */
async function openSchool(sample: SampleSchool = {}, change: Partial<SchoolState> = {}): Promise<void> {
  enter();
  const data = loadData();
  Object.assign(data.settings, { offlineMode: false, onlineAgeConfirmed: true });
  saveData(data);
  // The sample is built around the saved room, so its first member has the id of the player of
  // this session.
  reply = sampleReply(data.profile.academyRoom as Parameters<typeof sampleReply>[0], sample);
  state = schoolState(session);
  // With `isLoaded` true the first drawing does not ask the service for the school. `change` comes
  // last, so a test can override each of these values.
  Object.assign(state, { school: reply.school, features: reply.features, isLoaded: true }, change);
  await press("[data-academy-dock=school]");
}

beforeEach(() => {
  sent = [];
  // Only requests with a body are recorded, so `sent` stays empty when the tab merely reads.
  // `reply` is looked up at the moment of the request, not when the mock is installed. The address
  // must be absolute, or `new URL` throws.
  vi.spyOn(window, "fetch").mockImplementation(async (address, init) => {
    const { pathname } = new URL(String(address));
    if (init?.body) sent.push({ path: pathname, body: JSON.parse(String(init.body)) });
    return Response.json(reply);
  });
});
// The clean-up runs while the fetch mock and the storage still exist, so a request or a save made
// on closing stays inside the test.
afterEach(() => {
  cleanupSpecialModes();
  vi.restoreAllMocks();
  localStorage.clear();
});

// The first row sets both the parental block and the offline mode, which shows that the block is
// tested first. In the last row the visited id belongs to no member, so the tab falls back to the
// courtyard under the school's name.
test.each([
  ["L’école en ligne est désactivée", { offlineMode: true, parentBlockOnline: true }, {}],
  ["Une guilde, une école entière", { offlineMode: true }, {}],
  ["Retrouver mon école", {}, { school: null, isLoaded: false, isBusy: true }],
  ["Votre guilde devient une école", {}, { school: null }],
  ["Chez Nour", {}, { memberView: "friend-1" }],
  ["L’Académie des étoiles", {}, { memberView: "has-left" }],
])("the tab shows: %s", async (heading, settings, change) => {
  await openSchool();
  const data = loadData();
  Object.assign(data.settings, settings);
  saveData(data);
  Object.assign(state, change);
  refreshAcademy(session);
  expect(find("[data-academy-tab] h2").innerText).toBe(heading);
});

test("a player without a confirmed age is told when the school becomes available", async () => {
  await openSchool();
  const data = loadData();
  Object.assign(data.settings, { onlineAgeConfirmed: false, userType: "eleve" });
  saveData(data);
  refreshAcademy(session);
  expect(find("[data-academy-tab]").innerText).toMatch(/Dès que tu as 15 ans, ajoute-le\.$/);
});

test("a code is accepted in any spelling, and a name is required", async () => {
  await openSchool({}, { school: null });
  // Two spaces count as a missing name, although the code beside it is complete.
  type("academyAlias", "  ");
  type("academySchoolCode", " klxm7p2q ");
  await press("Rejoindre");
  expect(shown()).toContain("Saisissez le code de l’école et votre pseudo de jeu.");
  expect(sent).toEqual([]);

  type("academyAlias", " Comète ");
  // The event must bubble, because the listener sits on the tab element and presses the first
  // button of the form on behalf of the field.
  find("#academySchoolCode").dispatchEvent(new KeyboardEvent("keydown", { key: "Enter", bubbles: true }));
  await expect.poll(shown).toContain("Bienvenue dans votre école !");
  // The code is trimmed and put in capitals, " klxm7p2q " becoming "KLXM7P2Q", whereas the name is
  // trimmed and keeps its accents and case.
  expect(sent.find(({ path }) => path.endsWith("/join"))!.body).toMatchObject({ code: "KLXM7P2Q", alias: "Comète" });
  // The form that held the focus has gone, so the heading of the new place takes it.
  expect(find("[data-academy-courtyard] h2")).toBe(document.activeElement);
});

test("a telephone number as a school name is explained in its field", async () => {
  await openSchool({}, { school: null });
  type("academySchoolName", "Appelle le 06 12 34 56 78");
  await press("Créer mon école");
  const field = find("#academySchoolName") as HTMLInputElement;
  // The refusal happens before anything is sent: the focus and the message are on the field, and
  // the typed text is kept for correction.
  expect([document.activeElement, field.validationMessage, field.value, sent]).toEqual([
    ...[field, expect.stringContaining("numéro de téléphone"), "Appelle le 06 12 34 56 78", []],
  ]);
});

test("when only the reply to its creation is lost, the school appears without an error", async () => {
  await openSchool({}, { school: null });
  // Only the request that contains the new name fails. The read that follows gets a reply with a
  // school in it, which shows that the creation succeeded.
  vi.mocked(window.fetch).mockImplementation(async (_, init) => {
    if (String(init?.body).includes("Les Chouettes")) throw new TypeError("Failed to fetch");
    return Response.json(reply);
  });
  type("academySchoolName", "Les Chouettes");
  find("#academySchoolName").dispatchEvent(new KeyboardEvent("keydown", { key: "Enter", bubbles: true }));
  await expect.poll(() => find("[data-academy-courtyard]")).not.toBeNull();
  expect(find(".said")).toBeNull();
});

test("a typed answer stays when the school is loaded in the background", async () => {
  // Hides the page helper of the same name: here `find` is the function that releases the waiting
  // reply.
  let find: (answer: Response) => void;
  // Must be set before the tab opens, since the first drawing without a loaded school starts the
  // request at once.
  vi.mocked(window.fetch).mockReturnValue(new Promise((resolve) => (find = resolve)));
  await openSchool({}, { school: null, isLoaded: false });
  await press("[data-academy-dock=missions]");
  await press("Commencer la mission");
  // Looks the field up again at each call. If the reply redrew the exercise, this would find the
  // new, empty field and the test would fail.
  const field = () => document.querySelector<HTMLInputElement>("#academyAnswer")!;
  field().value = "12";
  find!(Response.json(reply));
  // The test expects that nothing changes, so there is no event to poll for; the pause gives the
  // reply time to be handled.
  await new Promise((resolve) => setTimeout(resolve, 50));
  expect(field().value).toBe("12");
});

test("opening the list of guilds moves the focus there", async () => {
  await openSchool({}, { school: null });
  academyCommerceTutorialAction(session, "school");
  expect(document.activeElement!.parentElement!.dataset["academyPanel"]).toBe("guildDiscovery");
});

test("the focus returns to the pressed button, and moves to the dock on the way to the player's room", async () => {
  await openSchool();
  const follow = async (selector: string, to: string) => {
    // A click from a script does not move the focus as a real press does, so it is set by hand
    // first.
    find(selector).focus();
    find(selector).click();
    await vi.waitFor(() => expect(document.activeElement).toBe(find(`${to}:enabled`)));
  };
  const refresh = "[aria-label=Actualiser]";
  await follow(refresh, refresh);
  await follow("[data-place=own]", "[data-academy-dock=room]");
});

test("leaving sends the revision that the dialog was based on", async () => {
  await openSchool({ role: "member" });
  const { revision } = state.school!;
  const leaving = academyLeaveSchool(session);
  // Simulates a background refresh while the dialog is open. The sample has revision 57, the state
  // moves on to 58, and the request must still carry 57.
  state.school = { ...state.school!, revision: revision + 1 };
  document.querySelector<HTMLElement>(".quit-modal-confirm")!.click();
  await leaving;
  const leaves = sent.filter(({ path }) => path.endsWith("/leave"));
  expect(leaves).toMatchObject([{ body: { schoolRevision: revision } }]);
});

test("every member has a building, and all are disabled during a request", async () => {
  await openSchool();
  // Joins the place and the member's id. The counter has no member, which is why its expected text
  // ends with a space.
  const doors = () =>
    all(".courtyard-door").map(({ dataset }) => `${dataset["place"]} ${dataset["academyDoor"] ?? ""}`);
  const own = state.school!.members[0]!.playerId;
  // Three places in the courtyard take the first three friends; the fourth is reached through
  // "more".
  expect(doors()).toEqual([
    `own ${own}`,
    "north friend-1",
    "east friend-2",
    "west friend-3",
    "counter ",
    "more friend-4",
  ]);
  expect(find("[data-place=counter]").getAttribute("aria-label")).toBe("Le comptoir commun, Commande en préparation");

  state.features = { ...state.features, marketBeta: false };
  // Member 1 is friend-1, whose door is the north one. A member without a room keeps the building,
  // but it cannot be entered.
  Object.assign(state.school!.members[1]!, { room: null });
  refreshAcademy(session);
  expect(find("[data-place=counter]").innerText).toContain("Comptoir à ouvrir");
  expect(all(".courtyard-door:disabled").map(({ dataset }) => dataset["place"])).toEqual(["north", "counter"]);

  state.isBusy = true;
  refreshAcademy(session);
  expect(all(".courtyard-door:enabled")).toEqual([]);
  expect(academyLivingMapOpen(session, "friend-2")).toBe(false);
});

test.each([
  ["master", ["Nommer officier", "Transmettre la maîtrise", "Exclure pendant 7 jours"], true],
  ["officer", ["Exclure pendant 7 jours"], false],
  ["member", [], false],
] as const)("a %s sees what he may do", async (role, powers, leads) => {
  await openSchool({ role });
  Object.assign(session.panels, { guild: true, guildHub: true });
  refreshAcademy(session);
  // "friend-3" is an ordinary member in all cases.
  expect(all("[data-key=friend-3] button").map(({ innerText }) => innerText)).toEqual(powers);
  expect(find("#academyGuildName") !== null).toBe(leads);
  expect(shown().includes("Accueillir")).toBe(role !== "member");
});

test("a guild with missing or invalid data is shown with default values", async () => {
  const guild = { id: "g", name: "<b>Comètes</b>", description: "", recruitment: "approval" as const, reputation: 0 };
  // Faulty figures on purpose: a maximum of 0 is shown as 30, and -3 members as 0. So g3 with 30
  // members is full, and g4 shows 0/30.
  const entries = Array.from({ length: 5 }, (_, i) => ({
    ...guild,
    ...{ id: `g${i}`, membersCount: i === 3 ? 30 : -3, maxMembers: 0, score: 1234 },
  }));
  await openSchool({}, { school: null });
  Object.assign(state.directory, { kind: "ranking", ranking: { entries, total: 45, page: 2, pages: 3, pageSize: 20 } });
  session.panels["guildDiscovery"] = true;
  refreshAcademy(session);
  const [full, last] = [find("[data-academy-guild=g3]"), find("[data-academy-guild=g4]")];
  // Pages count from zero, so the fifth entry of page 2 has rank 2 × 20 + 5 = 45. White space is
  // collapsed first because number formatting may insert special spaces. The tags in the name must
  // appear as plain text.
  expect(last.innerText.replace(/\s+/g, " ")).toMatch(/#45 <b>Comètes<\/b> 0\/30 membres 1 234 points Sur demande/);
  expect([full, last].map((entry) => entry.querySelector("button")!.innerText)).toEqual([
    "Guilde complète",
    "Demander à rejoindre",
  ]);
  // Page 2 is the last of three, so only the way forward is closed.
  expect(all(".guild-pages button:disabled").map(({ innerText }) => innerText)).toEqual(["Suivant"]);
});
