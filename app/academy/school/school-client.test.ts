// Players and their school with the real service and a network that loses replies.
import { beforeAll, beforeEach, expect, test, vi } from "vitest";
import { letDevicesIn, openDevice } from "../../../tests/devices.ts";
import type { AcademyPayload } from "../../online/client/academy-operations.ts";
import type { AcademyAction } from "../../rules/academy/action.ts";
import { AcademyRules } from "../../rules/academy/room/academy-rules.ts";
import type { AcademyRoom } from "../../rules/academy/room/room-record.ts";
import type { AcademyActionName } from "../../rules/replies/academy-replies.ts";
import { startServer } from "../../server/testing.ts";
import type { AcademySession } from "../session/academy-session.ts";

// These tests run without a page.
vi.mock("../session/academy-screen.ts", () => ({ refreshAcademy() {}, showAcademyNews() {}, isOnTab: () => true }));
// Answers every question about quitting with yes, since nobody can click a dialog here.
vi.mock("../../core/screen/quit-modal.ts", () => ({ showQuitConfirmModal: async () => true }));

/**
 * Merges the exports into one object, from which the callbacks of `run` pick what they need. If
 * two modules export the same name, the later one wins. The imports wait inside a function, so
 * `openDevice` receives a loader and not modules that are already shared.
 */
const load = async () => ({
  ...(await import("./school-client.ts")),
  ...(await import("./school-state.ts")),
  ...(await import("./client/moments.ts")),
  ...(await import("../session/academy-game.ts")),
  ...(await import("../session/academy-session.ts")),
  ...(await import("../session/tabs.ts")),
  ...(await import("../../modes/session/session.ts")),
  ...(await import("../../modes/session/kept-exercises/acting.ts")),
  ...(await import("../../modes/session/kept-exercises/keeping.ts")),
  ...(await import("../../modes/session/kept-exercises/opening.ts")),
  ...(await import("../../online/sync/background-sync.ts")),
  ...(await import("../../online/sync/restored-record.ts")),
  ...(await import("../../online/client/room-client.ts")),
  ...(await import("../../core/page.ts")),
  ...(await import("../../core/record/storage.ts")),
  ...(await import("../../core/record/writers.ts")),
  ...(await import("../../core/record/ids-dates.ts")),
  ...(await import("../../core/sharing/addresses.ts")),
});

beforeAll(letDevicesIn);
// Removes the `fetch` wrapper of the previous test. Otherwise `startOnline` would take that
// wrapper for the real `fetch`.
beforeEach(() => void vi.restoreAllMocks());

/** `network.loses` decides for each reply of the academy service whether it is lost. */
async function startOnline() {
  const server = await startServer();
  // Tests replace `loses` while pages are open. The wrapper looks it up again for each reply, so a
  // new rule applies at once.
  const network = { loses: (_path: string) => false, sent: [] as { path: string; body: AcademyPayload }[] };
  // Taken before the spy is installed, so that the wrapper calls the real function and not itself.
  const { fetch } = globalThis;
  vi.spyOn(globalThis, "fetch").mockImplementation(async (address, init) => {
    const url = String(address).replace("https://play.tallyfox.example", server.url);
    const { pathname } = new URL(url);
    const answer = await fetch(url, init);
    // Other requests, such as those that sync the account, pass through. They are neither lost nor
    // recorded in `sent`.
    if (!pathname.startsWith("/api/academy/")) return answer;
    // The prefix "/api/academy/" has 13 characters, so "/api/academy/create" is recorded as
    // "create". Reads without a body are left out.
    if (init?.body) network.sent.push({ path: pathname.slice(13), body: JSON.parse(String(init.body)) });
    // The server has already handled the request at this point. A loss therefore means that the
    // action may have counted while the page sees a network failure, which is the case that
    // repeated requests must survive.
    if (network.loses(pathname)) throw new TypeError("Failed to fetch");
    return answer;
  });
  return { server, network };
}

/** A room with 40 inventions of each kind. */
const rich = (ownerId: string): AcademyRoom => {
  const workshop = AcademyRules.WORKSHOP.create();
  // Keeps the ids of a new workshop and replaces each count. With 40 pieces everywhere, no test
  // has to craft anything before it gives something away.
  const crafted = Object.fromEntries(Object.keys(workshop.crafted).map((id) => [id, 40]));
  const specialized = AcademyRules.WORKSHOP.createSpecialized();
  for (const id of Object.keys(specialized.crafted)) specialized.crafted[id] = 40;
  return { ...AcademyRules.create(ownerId), revision: 9, workshop: { ...workshop, crafted, specialized } };
};

/**
 * With neither option, the page belongs to a new player on a new device.
 */
interface Otherwise {
  /** Opens another device of the same player. */
  recoveryCode?: string;
  /** Opens another window on the same device. */
  localStorage?: Storage;
}

async function openPage(name: string, { recoveryCode, localStorage }: Otherwise = {}) {
  const device = await openDevice(load, localStorage && { localStorage });
  const { run } = device;
  run(({ saveSettings, saveProfile, loadData, saveData }) => {
    // The shared storage already holds this player's record. Writing it again would reset the room
    // to 40 pieces and undo what the first window did.
    if (localStorage) return;
    saveSettings({ rgpdConsent: true, onboardingCompleted: true, onlineAgeConfirmed: true });
    saveProfile({ studentName: name });
    const data = loadData();
    // The room has to carry the id of the player who was just stored, so it is built from the
    // loaded record.
    data.profile.academyRoom = rich(data.profile.playerId);
    saveData(data);
  });
  // Runs after the setup above, so the recovered account is merged into a record that already
  // exists. The device gets a token of its own for the same account.
  if (recoveryCode)
    await run(async ({ RoomClient, ONLINE_SERVER_URL, createAccountToken, loadData, saveData, restoredRecord }) => {
      const token = createAccountToken();
      const account = await RoomClient.recoverAccount(ONLINE_SERVER_URL, recoveryCode, token);
      saveData(restoredRecord(loadData(), account, { token, recoveryCode }));
    });
  const enter = () =>
    run(({ prepareSpecialModeSession, newSession, academyGame, checkpoint }) => {
      const session: AcademySession = { ...newSession(academyGame), tab: "school", lastChange: null, panels: {} };
      prepareSpecialModeSession(session);
      checkpoint(session);
      return session;
    });
  const session = enter();
  // This is the live state that the client functions change, so tests can read it after an
  // operation without asking for it again.
  const state = run(({ schoolState }) => schoolState(session));
  // Chooses the exported function by the prefix: "market-deposit" goes to the counter and
  // "quest-vote" to the grand quests. The rest, such as "guild-role" and "join-public", goes to
  // the guild.
  const family = (action: AcademyActionName) =>
    action.startsWith("market")
      ? "academyMarketAction"
      : action.startsWith("quest")
        ? "academyGrandQuestAction"
        : "academyGuildAction";
  const act = (action: AcademyActionName, payload?: AcademyPayload) =>
    run((client) => client[family(action)](session, action, payload));
  return {
    ...device,
    session,
    state,
    act,
    // Needs a pending operation, whose action names the function to call. Passing null repeats
    // that operation instead of starting a new one.
    again: () => run((client) => client[family(state.pending!.action)](session, null)),
    // The last argument brings the room to the account first, so the service knows the 40 pieces
    // before it needs them.
    post: (action: AcademyActionName, payload: AcademyPayload) =>
      run(({ academyPost }) => academyPost(session, action, payload, true)),
    read: () => run(({ academyRefreshSchool }) => academyRefreshSchool(session)),
    room: () => run(({ academyRoom }) => academyRoom()),
    sync: () => run(({ syncAccountInBackground }) => syncAccountInBackground()),
    data: () => run(({ loadData }) => loadData()),
  };
}

type Page = Awaited<ReturnType<typeof openPage>>;

/**
 * Reads the stored room anew on each call, so it also shows changes made by another window on the
 * same storage.
 */
const stockOf = (page: Page, id: string) => AcademyRules.workshopStatus(page.room()).inventory[id];

/**
 * Léa becomes the owner, and "create" is the first entry in `network.sent`.
 */
async function foundSchool() {
  const online = await startOnline();
  const lea = await openPage("Léa");
  expect(await lea.post("create", { name: "Les étoiles", alias: "Comète" })).toMatchObject({ ok: true });
  return { ...online, lea };
}

test("every operation of a school counts once, although every third reply is lost", async () => {
  const { network, lea } = await foundSchool();
  const tom = await openPage("Tom");
  await tom.post("join", { code: lea.state.school!.code, alias: "Pixel" });
  const answers: Record<string, number> = {};
  // Counts replies per path and loses the first, fourth, seventh and so on. An operation whose
  // first reply is lost gets through on its second try.
  network.loses = (path) => {
    answers[path] = (answers[path] ?? 0) + 1;
    return answers[path] % 3 === 1;
  };

  /** Repeats a pending operation until it is confirmed, as the page asks the player to do. */
  const settle = async (page: Page, action: AcademyActionName, payload?: AcademyPayload) => {
    // Reads can be lost as well, hence the loop. The page needs the current school, because the
    // other player may have changed it since.
    while (!(await page.read()));
    let isDone = await page.act(action, payload);
    while (page.state.pending) isDone = await page.again();
    // The action is part of the comparison so that a failure names the step that went wrong.
    expect([action, isDone, page.session.message]).toEqual([action, true, expect.any(String)]);
  };
  // Kept now, because the next order is a different one once this order is fulfilled.
  const { requirements } = lea.state.school!.market.nextOrder!;
  // Pieces are given one by one in turn. For a quantity of 3, Léa gives the first and third and
  // Tom the second.
  for (const [recipeId, quantity] of Object.entries(requirements))
    for (let given = 0; given < quantity; given++)
      await settle(given % 2 ? tom : lea, "market-deposit", { recipeId, quantity: 1 });
  await settle(tom, "market-fulfill");
  const { stage, id: questId, choices } = lea.state.school!.grandQuests.quests[0]!;
  for (const [recipeId, quantity] of Object.entries(stage!.requirements)) {
    // The stock must fall by exactly `quantity`, even when the contribution had to be sent twice.
    const before = stockOf(tom, recipeId)!;
    await settle(tom, "quest-contribute", { questId, recipeId, quantity });
    expect(stockOf(tom, recipeId)).toBe(before - quantity);
  }
  await settle(lea, "quest-vote", { questId, choice: choices[1]!.id });
  await settle(lea, "quest-resolve", { questId });
  const tomId = tom.room().ownerId;
  await settle(lea, "guild-role", { targetId: tomId, role: "officer" });
  await settle(lea, "guild-transfer", { targetId: tomId });
  // From here nothing is lost, so both final reads succeed and the checks below see what the
  // service has stored.
  network.loses = () => false;
  await Promise.all([lea.read(), tom.read()]);

  // A repeated request must equal the first one.
  const requests = new Map<unknown, string[]>();
  // Groups the recorded bodies by request id. Bodies without an id are left out, since they cannot
  // be matched with a repetition.
  for (const { body } of network.sent.filter(({ body }) => body["requestId"]))
    requests.set(body["requestId"], [...(requests.get(body["requestId"]) ?? []), JSON.stringify(body)]);
  const repeated = [...requests.values()].filter(({ length }) => length > 1);
  // Seven different actions went through `settle`. Without this check, the next one would also
  // pass if nothing had been repeated at all.
  expect(repeated.length).toBeGreaterThan(6);
  // Bodies are compared as text, so a set with more than one entry means that a repetition
  // differed from its first request.
  expect(repeated.filter((bodies) => new Set(bodies).size > 1)).toEqual([]);

  const { market, ownerId, grandQuests } = lea.state.school!;
  expect([market.completed, ownerId, grandQuests.quests[0]!.selectedChoice!.id]).toEqual([1, tomId, choices[1]!.id]);
  // Fulfilling the order uses up exactly what was deposited. A deposit counted twice would leave a
  // rest here.
  expect(Object.values(market.stock).every((count) => count === 0)).toBe(true);
  // Both rooms together began with 80 pieces of each kind. If the order took 3 and the quest 2, 75
  // must remain.
  for (const [recipeId, quantity] of Object.entries(requirements)) {
    const questNeeds = stage!.requirements[recipeId] ?? 0;
    expect(stockOf(lea, recipeId)! + stockOf(tom, recipeId)!).toBe(80 - quantity - questNeeds);
  }
});

/**
 * One piece that the next order asks for. The school must be loaded and have an order.
 */
const firstNeed = ({ state }: Page) => {
  const [recipeId] = Object.keys(state.school!.market.nextOrder!.requirements);
  return { recipeId: recipeId!, quantity: 1 };
};

test("on a device without free space, a deposit stays pending until it can be stored", async () => {
  const { lea, network } = await foundSchool();
  const gift = firstNeed(lea);
  const before = stockOf(lea, gift.recipeId)!;
  // The method is replaced on the prototype, where the storage object finds it, and not on the
  // object itself.
  const storage: Storage = Object.getPrototypeOf(lea.localStorage);
  // The storage becomes full after the request has been sent.
  network.loses = () => {
    // `loses` is called after the service has answered, so the deposit is counted there while the
    // device can no longer write it down. Returning false still lets the reply through.
    vi.spyOn(storage, "setItem").mockImplementation(() => {
      throw new DOMException("full", "QuotaExceededError");
    });
    return false;
  };
  expect(await lea.act("market-deposit", gift)).toBe(false);
  expect(lea.session.message).toContain("Libérez de l’espace");
  expect(stockOf(lea, gift.recipeId)).toBe(before);
  // Until then the room cannot change, and no other deposit can start.
  expect(lea.run(({ startAction }) => startAction(lea.session, { type: "mission", target: "study" }))).toBe(false);
  expect(lea.session.message).toBe("Confirmez l’opération du comptoir avant de modifier votre salle.");
  expect(await lea.act("market-deposit", gift)).toBe(false);
  // This has to change before the repetition, or the next reply would fill the storage again.
  network.loses = () => false;
  vi.mocked(storage.setItem).mockRestore();
  expect(await lea.again()).toBe(true);
  // The service was asked again for a deposit it had already handled, yet one piece has left the
  // room and one lies at the counter.
  expect([stockOf(lea, gift.recipeId), lea.state.pending]).toEqual([before - 1, null]);
  expect(lea.state.school!.market.stock[gift.recipeId]).toBe(1);
});

test.each<[action: AcademyActionName, refusal: string]>([
  ["market-deposit", "Terminez votre série personnelle avant de déposer un objet."],
  ["quest-contribute", "Terminez votre série personnelle avant de contribuer à la grande quête."],
])("%s is refused during a series that was started on another device", async (action, refusal) => {
  const { lea, network } = await foundSchool();
  // The recovery code gives the tablet the same account, which already holds Léa's room because
  // "create" was sent with a sync.
  const tablet = await openPage("Léa", { recoveryCode: lea.data().profile.recoveryCode });
  const begin = (page: Page) =>
    page.run(({ startAction }) => startAction(page.session, { type: "mission", target: "study" }));
  const choose: AcademyAction = { type: "specialty", target: "geometry" };
  tablet.run(({ startAction }) => startAction(tablet.session, choose));
  expect(begin(tablet)).toBe(true);
  // Puts the started series into the account. Léa's page has not heard of it yet.
  expect(await tablet.sync()).toBe(true);
  const [quest] = lea.state.school!.grandQuests.quests;
  const gift = action === "market-deposit" ? firstNeed(lea) : { questId: quest!.id, recipeId: "compass", quantity: 1 };
  expect(await lea.act(action, gift)).toBe(false);
  // The refusal leaves nothing pending, and Léa's session has taken over the series from the
  // tablet, so she can finish it here.
  expect([lea.session.message, lea.state.pending, lea.session.run?.id]).toEqual([
    refusal,
    null,
    tablet.session.run!.id,
  ]);
  // The refusal comes before the action is sent, so the service has seen nothing but the founding
  // of the school.
  expect(network.sent.map(({ path }) => path)).toEqual(["create"]);
});

test("a pending deposit and a change in another window are both kept", async () => {
  const { lea, network } = await foundSchool();
  const gift = firstNeed(lea);
  const before = stockOf(lea, gift.recipeId)!;
  // The service counts the deposit, but the page does not learn of it and keeps it pending.
  network.loses = () => true;
  expect(await lea.act("market-deposit", gift)).toBe(false);
  // This window works on the same stored record. Its change makes the room newer than the one the
  // pending deposit began with.
  const window = await openPage("Léa", { localStorage: lea.localStorage });
  window.run(({ startAction }) => startAction(window.session, { type: "specialty", target: "geometry" }));
  await window.sync();
  network.loses = () => false;
  expect(await lea.again()).toBe(true);
  expect([stockOf(lea, gift.recipeId), lea.state.school!.market.stock[gift.recipeId]]).toEqual([before - 1, 1]);
  // Léa's page has written to the shared record in the meantime, and the other window has to
  // notice that.
  expect(window.run(({ checkpoint }) => checkpoint(window.session))).toBe("changed");
  expect(await lea.act("market-deposit", gift)).toBe(true);
  // Read through the other window, the shared room shows both deposits: the repeated one and the
  // new one.
  expect(stockOf(window, gift.recipeId)).toBe(before - 2);
});

test("a reply for a player who has left the device changes nothing", async () => {
  const { lea, network } = await foundSchool();
  const gift = firstNeed(lea);
  // Swaps the player while the reply is on its way, after the service has handled the request.
  network.loses = () => {
    lea.run(({ loadData, saveData, createAccountToken, createProfileId }) => {
      const data = loadData();
      Object.assign(data.profile, { playerId: createProfileId(), accountToken: createAccountToken() });
      delete data.profile.academyRoom;
      saveData(data);
    });
    return false;
  };
  // A copy is needed, because comparing the live object with itself would prove nothing.
  const before = structuredClone(lea.state.school);
  expect(await lea.act("market-deposit", gift)).toBe(false);
  expect(lea.data().profile.academyRoom).toBeUndefined();
  expect(lea.state.school).toEqual(before);
});

test("an unknown code is not mistaken for a server without schools", async () => {
  await startOnline();
  const lea = await openPage("Léa");
  // Switches the messages to English, which the expected texts below rely on.
  lea.run(({ offer }) => offer({ savedLanguage: () => "en" }));
  await lea.post("join", { code: "KLXM7P2Q", alias: "Comète" });
  expect([lea.session.message, lea.session.isError]).toEqual(["No school has this code. Check the invitation.", true]);
  // This 404 has no `beta` in its body, unlike the one for an unknown code, so the client takes it
  // for a server without an academy.
  vi.spyOn(globalThis, "fetch").mockImplementation(async () => new Response("{}", { status: 404 }));
  await lea.post("join", { code: "KLXM7P2Q", alias: "Comète" });
  expect(lea.session.message).toBe("The school needs a newer server. Your own room is still open.");
});

test("a player is told once about a declined application, also after an absence", async () => {
  const { lea } = await foundSchool();
  const { id: schoolId, name } = lea.state.school!;
  // With "approval", `join-public` leaves an application instead of making Tom a member.
  await lea.act("guild-settings", { name, description: "", discoverable: true, recruitment: "approval" });
  const tom = await openPage("Tom");
  await tom.read();
  const apply = () => tom.act("join-public", { schoolId, alias: "Pixel" });
  await apply();
  // Withdrawing the application himself gives Tom the usual confirmation and not the news of a
  // refusal.
  await tom.act("guild-cancel", { schoolId, applicationId: tom.state.application!.id });
  expect(tom.session.message).toBe("Gestion de guilde enregistrée.");
  await apply();
  // Léa's page learns of the application through this read, and its list supplies the applicant's
  // id.
  await lea.read();
  const [applicant] = lea.state.school!.applications!;
  await lea.act("guild-review", { applicantId: applicant!.playerId, accept: false });

  // Each round opens the page again on the same storage, as after an absence. The first visit
  // shows the news, the second an empty message.
  for (const news of [/^Votre demande à «.Les étoiles.» n’est plus en attente\./, /^$/]) {
    const back = await openPage("Tom", { localStorage: tom.localStorage });
    await back.read();
    expect(back.session.message).toMatch(news);
  }
});

test("going online from the school's tab changes no other setting", async () => {
  await startOnline();
  const lea = await openPage("Léa");
  // The two limits differ on purpose, so the test notices if saving mixes them up or drops one.
  const limits = { parentTimeLimit: 30, parentLimitsHere: { parentTimeLimit: 0 } };
  lea.run(({ loadData, saveData }) => {
    const data = loadData();
    Object.assign(data.settings, { offlineMode: true, ...limits });
    saveData(data);
  });
  await lea.run(({ academyEnableOnline }) => academyEnableOnline(lea.session));
  expect(lea.data().settings).toMatchObject({ offlineMode: false, ...limits });
  // Going online also reads the school, and this counts as loaded although Léa belongs to none.
  expect(lea.state.isLoaded).toBe(true);
});

test("after a failed request the school is not requested again in the background", async () => {
  const { network } = await startOnline();
  const lea = await openPage("Léa");
  // Calls the hook by which a session lets the school be read quietly in the background.
  const wait = () => lea.run(({ sharedSchool }) => sharedSchool.passed!(lea.session));
  network.loses = () => true;
  expect(await lea.read()).toBe(false);
  wait();
  // `quietRead` is set as soon as a background read begins, so null shows that none was started.
  expect(lea.state.quietRead).toBeNull();
  network.loses = () => false;
  // A successful reply loads the school, which allows background reads again.
  await lea.post("create", { name: "Les étoiles", alias: "Comète" });
  wait();
  expect(lea.state.quietRead).not.toBeNull();
});
