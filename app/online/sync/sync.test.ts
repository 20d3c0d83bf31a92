// One player with several devices, and the real server.
import { beforeAll, beforeEach, expect, onTestFinished, test, vi } from "vitest";
import { letDevicesIn, openDevice, passTime } from "../../../tests/devices.ts";
import { CHEST_EFFECTS, CHEST_TITLES } from "../../core/catalogue/chest-tables.ts";
import { getCosmeticCatalog } from "../../core/catalogue/cosmetics-catalog.ts";
import type { GameRecord } from "../../core/record/saved-data-types.ts";
import type { ClientLedger } from "../../core/record/xp-ledger.ts";
import { CARD_DEFS } from "../../game/cards/card-catalog.ts";
import { BADGE_DEFS } from "../../game/rewards/badge-catalog.ts";
import { MAX_ACCOUNT_BYTES } from "../../server/server-limits.ts";
import { startServer } from "../../server/testing.ts";

/**
 * Puts the exports of all these modules into one object, from which the callbacks of `run` pick
 * what they need. If two modules export the same name, the later one wins.
 */
const load = async () => ({
  ...(await import("./background-sync.ts")),
  ...(await import("./sync-status.ts")),
  ...(await import("./restored-record.ts")),
  ...(await import("../client/identity.ts")),
  ...(await import("../client/reauth.ts")),
  ...(await import("../client/room-client.ts")),
  ...(await import("../../core/record/storage.ts")),
  ...(await import("../../core/record/writers.ts")),
  ...(await import("../../core/record/ids-dates.ts")),
  ...(await import("../../core/record/xp-ledger.ts")),
  ...(await import("../../core/sharing/addresses.ts")),
  ...(await import("../../game/progress/game-save.ts")),
  ...(await import("../../game/progress/all-games.ts")),
  ...(await import("../../game/setup/level-progress.ts")),
  ...(await import("../../game/rewards/daily-login.ts")),
});

const HOUR = 3_600_000;

beforeAll(letDevicesIn);
// Removes the spy on fetch from the previous test, so that startOnline captures the real function
// again and the replaced `network` has no more influence.
beforeEach(() => void vi.restoreAllMocks());

/** `network.loses` decides whether a request or its answer is lost. */
async function startOnline() {
  const server = await startServer();
  // The mock reads `loses` from this object at each request, so a test can replace it at any
  // moment. By default nothing is lost.
  const network = { loses: (_part: "request" | "answer") => false };
  // The real function is kept before the spy is installed; otherwise the mock would call itself
  // without end.
  const { fetch } = globalThis;
  vi.spyOn(globalThis, "fetch").mockImplementation(async (address, init) => {
    const url = String(address).replace("https://play.tallyfox.example", server.url);
    // A lost request never reaches the server, so the account stays as it was.
    if (network.loses("request")) throw new TypeError("Failed to fetch");
    const answer = await fetch(url, init);
    // A lost answer is the harder case: the server has already handled the request, but the device
    // sees the same error as for a lost request.
    if (network.loses("answer")) throw new TypeError("Failed to fetch");
    return answer;
  });
  return { server, network };
}

/**
 * Eight right answers out of ten. Tests override single fields through `play`.
 */
const GAME = { niveau: "cm1", operation: "addition", style: "normal", correctes: 8, total: 10 };

/** A device on which a player has completed the first start. */
async function openPage(options?: Parameters<typeof openDevice>[1]) {
  const device = await openDevice(load, options);
  const { run } = device;
  // The consent is needed here: without rgpdConsent a synchronisation returns false, as the test
  // about limits shows for a new player.
  run(({ saveSettings, saveProfile }) => {
    saveSettings({ rgpdConsent: true, onboardingCompleted: true });
    saveProfile({ studentName: "Léa" });
  });
  return {
    ...device,
    data: () => run(({ loadData }) => loadData()),
    sync: () => run(({ syncAccountInBackground }) => syncAccountInBackground()),
    status: () => run(({ getAccountSyncStatus }) => getAccountSyncStatus().state),
    // Each game gets its own random rewardId, so two games with the same result remain two games.
    // Fields in `game` replace the default ones, including the score of 60.
    play: (game: Partial<GameRecord> = {}) =>
      run(({ sauvegarderPartie }) =>
        sauvegarderPartie({ ...GAME, score: 60, ...game }, { rewardId: crypto.randomUUID() }),
      ),
    choose: (profile: object, settings: object = {}) =>
      run(({ saveProfile, saveSettings }) => {
        saveProfile({ ...profile });
        saveSettings({ ...settings });
      }),
  };
}

type Device = Awaited<ReturnType<typeof openPage>>;

/** Restores the account on another device with its recovery code. */
const recoverOn = (device: Device, recoveryCode: string) =>
  device.run(async ({ RoomClient, ONLINE_SERVER_URL, createAccountToken, loadData, saveData, restoredRecord }) => {
    // The device makes its new token itself and sends it along with the recovery code. The same
    // token must then go into the saved record, or later requests would not match the account.
    const token = createAccountToken();
    const account = await RoomClient.recoverAccount(ONLINE_SERVER_URL, recoveryCode, token);
    // loadData runs after the answer has arrived, so the account is merged into the record as it
    // is by then. A save that fails ends the test here.
    expect(saveData(restoredRecord(loadData(), account, { token, recoveryCode }))).toBe(true);
  });

async function twoDevices() {
  const online = await startOnline();
  const [school, home] = [await openPage(), await openPage()];
  // The school device goes first: the account must exist on the server before the other device can
  // recover it.
  expect(await school.sync()).toBe(true);
  await recoverOn(home, school.data().profile.recoveryCode);
  expect(await home.sync()).toBe(true);
  return { ...online, school, home };
}

test("in the evening, the device at home has what the pupil has won and chosen at school", async () => {
  const { school, home } = await twoDevices();
  school.play({ score: 90 });
  school.choose({ avatarId: "avatar_fox" }, { darkMode: true });
  expect(await school.sync()).toBe(true);
  expect(school.status()).toBe("synced");

  passTime(8 * HOUR);
  expect(await home.sync()).toBe(true);
  const [morning, evening] = [school.data(), home.data()];
  expect(evening.stats.xp).toBe(morning.stats.xp);
  // One game on one day, although both devices have synchronised: a second count of the same game
  // would show here.
  expect(evening.stats).toMatchObject({ streakDays: 1, totalParties: 1 });
  expect(evening.profile.avatarId).toBe(morning.profile.avatarId);
  expect(evening.settings.darkMode).toBe(true);
  expect([evening.historique, evening.records]).toEqual([morning.historique, morning.records]);
  expect(evening.badges.map(({ id }) => id)).toEqual(morning.badges.map(({ id }) => id));
  expect(evening.profile.cards).toEqual(morning.profile.cards);
  // The home device has only received data, so nothing may be left for it to send.
  expect(home.status()).toBe("synced");
  // The next synchronisation at school must not undo it.
  await school.sync();
  expect(school.data().settings.darkMode).toBe(true);
});

test("the name typed last is used on all three devices, whichever is opened next", async () => {
  const { server, school, home } = await twoDevices();
  const tablet = await openPage();
  await recoverOn(tablet, school.data().profile.recoveryCode);
  await tablet.sync();
  const { playerId } = school.data().profile;
  // The first name is the one in the rankings of the server, followed by those stored on the three
  // devices.
  const names = () => [
    server.context.rankings.peek(playerId)?.playerName,
    ...[school, home, tablet].map((device) => device.data().profile.onlinePseudo),
  ];
  const open = async (device: Device) => {
    // The first request registers the device under the name stored there.
    await device.run(({ ensureOnlineAccount, ONLINE_SERVER_URL }) => ensureOnlineAccount(ONLINE_SERVER_URL, {}));
    await device.sync();
  };
  // Each row names the device used for typing, then the order in which the others are opened. The
  // two names take turns, so in the third round the name that was replaced earlier is now the
  // newest and must win again.
  for (const [name, typing, ...others] of [
    ["Nova5", school, home, tablet],
    ["Lynx7", home, tablet, school],
    ["Nova5", tablet, home, school],
    ["Lynx7", tablet, school, home],
  ] as const) {
    typing.choose({ onlinePseudo: name });
    await typing.sync();
    passTime(30 * 24 * HOUR);
    for (const device of others) await open(device);
    // The typing device is opened last, to show that the older names stored on the others have not
    // come back to it through the account.
    await open(typing);
    expect(names()).toEqual([name, name, name, name]);
  }

  // Typed offline, while another player took the same name.
  await server.post("/api/account/sync", { playerId: "tom", accountToken: "t", playerName: "Tigre3" });
  // The devices keep the name as typed, while the rankings stay at "Lynx7", because "Tigre3"
  // already belongs to another player. The two differ until a free name is typed.
  home.choose({ onlinePseudo: "Tigre3" });
  for (const device of [home, tablet, school, home]) await open(device);
  expect(names()).toEqual(["Lynx7", "Tigre3", "Tigre3", "Tigre3"]);
  tablet.choose({ onlinePseudo: "Panda8" });
  for (const device of [tablet, school, home]) await open(device);
  expect(names()).toEqual(["Panda8", "Panda8", "Panda8", "Panda8"]);
});

test("a new school level reaches every device, and no other edit is lost", async () => {
  const { school, home, server } = await twoDevices();
  const tablet = await openPage();
  await recoverOn(tablet, school.data().profile.recoveryCode);
  await tablet.sync();
  const devices = [school, home, tablet];
  // The level is stored twice, in the profile and in the settings. The pair matches the two
  // arguments of `choose`, and `as const` lets it be spread into them.
  const grade = (level: string) => [{ teacherClassLevel: level }, { defaultLevel: level }] as const;
  const told = () =>
    devices.map((device) => {
      const { profile, settings } = device.data();
      return [profile.studentName, profile.school, profile.teacherClassLevel, settings.defaultLevel];
    });
  school.choose(...grade("3eme"));
  for (const device of [school, home, tablet]) await device.sync();
  expect(told()).toEqual(Array(3).fill(["Léa", "", "3eme", "3eme"]));

  // All three devices were offline all summer.
  school.choose(...grade("2nde"));
  home.choose({ studentName: "Léa B." });
  tablet.choose({ school: "Lycée Hugo" });
  // Each device has changed a different field. The school device comes third and receives both
  // other edits at once; the tablet and the home device need a second turn for what was sent after
  // their first.
  for (const device of [tablet, home, school, tablet, home]) await device.sync();
  expect(told()).toEqual(Array(3).fill(["Léa B.", "Lycée Hugo", "2nde", "2nde"]));
  // Simulates an account whose device had no choices yet.
  const account = server.context.rankings.get(school.data().profile.playerId)!;
  // Blank values in the account must not count as newer choices. The next synchronisations have to
  // fill them from the devices instead of emptying the devices.
  Object.assign(account._syncedProfile!, { studentName: "Élève", school: "", defaultLevel: "", teacherClassLevel: "" });
  for (const device of devices) await device.sync();
  expect(told()).toEqual(Array(3).fill(["Léa B.", "Lycée Hugo", "2nde", "2nde"]));
});

test("changes made during a request are kept", async () => {
  const { network, school, home } = await twoDevices();
  // These values reach the school device in the answer to its request and compete with the changes
  // made there in the meantime.
  home.choose({}, { parentPinHash: "pin", parentTimeLimit: 30 });
  home.choose({ studentName: "Tom", avatarId: "avatar_owl" });
  await home.sync();
  school.choose({}, { parentPinHash: "old" });
  // Resolves when the server has answered but the client has not yet received it, because the mock
  // asks about the answer in between. Returning false lets the answer through.
  const answered = new Promise<void>((resolve) => {
    network.loses = (part) => {
      if (part === "answer") resolve();
      return false;
    };
  });
  const sync = school.sync();
  await answered;
  // Lifting a limit is a change too: "" and 0 must win over the "pin" and 30 that the pending
  // answer brings, just as "Zoé" wins over "Tom".
  school.choose({ studentName: "Zoé" }, { parentPinHash: "", parentTimeLimit: 0 });
  school.play();
  // The game has added experience, which a second request sends.
  expect(await sync).toBe(true);
  expect(school.data()).toMatchObject({
    profile: { studentName: "Zoé" },
    settings: { parentPinHash: "", parentTimeLimit: 0 },
    historique: [{}],
  });
  await home.sync();
  // The game was played after the first request had been sent, so its experience reaches the other
  // device only if it was kept and sent afterwards.
  expect(home.data().stats.xp).toBe(school.data().stats.xp);
});

const LIMITS = ["parentPinHash", "parentTimeLimit"] as const;
const NONE = ["", 0];
/**
 * Missing and cleared limits are both turned into "" and 0, so the expectations need not tell them
 * apart.
 */
const limitsOn = (device: Device) => LIMITS.map((name, i) => device.data().settings[name] || NONE[i]);

// `here` holds the limits first set on the tablet and `account` those set on the phone. With
// "recovery" the tablet takes over the phone's account, with "sync" the phone joins the tablet's
// account, and with "" they stay apart. `inForce` is expected on the tablet afterwards, `next`
// once another player starts there.
test.each<
  [
    what: string,
    here: unknown[] | null,
    account: unknown[] | null,
    arrives: string,
    inForce: unknown[],
    next: unknown[],
  ]
>([
  ["set on this device stay", ["ours", 30], null, "", ["ours", 30], ["ours", 30]],
  ["that came with a restored account leave with it", null, ["hers", 15], "recovery", ["hers", 15], NONE],
  ["that came from a parent’s device leave with the account", null, ["hers", 15], "sync", ["hers", 15], NONE],
  [
    "of a sibling’s account make those of the tablet stricter, for the sibling only",
    ["ours", 30],
    ["hers", 15],
    "recovery",
    ["ours", 15],
    ["ours", 30],
  ],
  ["of the tablet apply to a sibling without limits", ["ours", 30], null, "recovery", ["ours", 30], ["ours", 30]],
  [
    "that a parent has made stricter from another device return to the tablet’s own for the next player",
    ["ours", 30],
    ["ours", 15],
    "sync",
    ["ours", 15],
    ["ours", 30],
  ],
])("limits %s", async (_, here, account, arrives, inForce, next) => {
  const { server } = await startOnline();
  const [tablet, phone] = [await openPage(), await openPage()];
  // Null sets nothing. A pair such as ["ours", 30] becomes parentPinHash "ours" and
  // parentTimeLimit 30.
  const set = (device: Device, limits: unknown[] | null) =>
    limits && device.choose({}, Object.fromEntries(LIMITS.map((name, i) => [name, limits[i]])));
  // Reads what the server has stored. Object() turns a missing account or missing limits into an
  // empty object, which then gives "" and 0.
  const limitsOf = (playerId: string) => {
    const told = Object(server.context.rankings.get(playerId)?._syncedProfile?.["parentControl"]);
    return LIMITS.map((name, i) => told[name] || NONE[i]);
  };

  set(tablet, here);
  await tablet.sync();
  const first = tablet.data().profile;
  if (arrives === "sync") await recoverOn(phone, first.recoveryCode);
  // In the case "sync" this fetches the limits of the tablet before the phone changes them. In the
  // other cases it registers the phone's own player.
  await phone.sync();
  set(phone, account);
  await phone.sync();
  // In the case "sync" this is the same player as `first`; otherwise it is a second player with an
  // account of his own.
  const guest = phone.data().profile;
  if (arrives === "recovery") await recoverOn(tablet, guest.recoveryCode);
  await tablet.sync();
  // For ["ours", 30] on the tablet and ["hers", 15] in the account, the result is ["ours", 15]:
  // the tablet's own PIN with the shorter time.
  expect(limitsOn(tablet)).toEqual(inForce);
  tablet.play();
  await tablet.sync();
  // The mixture in force on the tablet must not flow back: in that example the sibling's account
  // still holds ["hers", 15] after a game and a synchronisation.
  expect(limitsOf(guest.playerId)).toEqual(account ?? (arrives === "sync" ? here : null) ?? NONE);

  // Another player starts on the tablet. Limits that came with the previous account must go, and
  // those set on the tablet itself must stay.
  tablet.run(({ loadData, saveData, newPlayersRecord }) => saveData(newPlayersRecord(loadData())));
  expect(limitsOn(tablet)).toEqual(next);
  // The new player must give his consent again: he may be a child.
  expect(await tablet.sync()).toBe(false);
  tablet.choose({}, { rgpdConsent: true });
  await tablet.sync();
  // Limits of the tablet apply to the new player on this device but are not written into his
  // account, which stays without limits even when the tablet has ["ours", 30].
  expect(limitsOf(tablet.data().profile.playerId)).toEqual(NONE);
  // Changing players back and forth lifts no limit, and a new limit applies to the current player.
  await recoverOn(tablet, first.recoveryCode);
  await tablet.sync();
  // Compares the time alone. After the return of the first player it is 15 in the row about a
  // stricter parent, since that limit belongs to his account, and 30 in the row about the stricter
  // sibling.
  expect(limitsOn(tablet)[1]).toBe(arrives === "sync" ? inForce[1] : next[1]);
  set(tablet, ["new", 45]);
  await tablet.sync();
  expect(limitsOf(first.playerId)).toEqual(["new", 45]);
  tablet.run(({ loadData, saveData, newPlayersRecord }) => saveData(newPlayersRecord(loadData())));
  // Unlike limits that arrive with an account, this pair was set on the tablet, so it remains for
  // the next player.
  expect(limitsOn(tablet)).toEqual(["new", 45]);
  await tablet.sync();
});

test("many gains are sent in several requests, and none twice", async () => {
  const { school, home, server } = await twoDevices();
  school.run(({ loadData, saveData, ExperienceLedger }) => {
    const data = loadData();
    // The 300 gains are credited to one loaded record and saved once, so they all wait in the
    // ledger when the synchronisation starts.
    for (let i = 0; i < 300; i++) ExperienceLedger.credit(data, 1);
    saveData(data);
  });
  const { fetch } = globalThis;
  // `fetch` is the spy here. Its earlier calls, made while the two devices were set up, must not
  // count towards the three expected below.
  vi.mocked(fetch).mockClear();
  expect(await school.sync()).toBe(true);
  expect(fetch).toHaveBeenCalledTimes(3);
  await home.sync();
  // Exactly 300: a gain repeated in two requests would raise the sum, and a gap between them would
  // lower it.
  expect(home.data().stats.xp).toBe(300);
  expect(server.context.rankings.get(home.data().profile.playerId)?._syncedProfile).toMatchObject({ xp: 300 });
});

test.each([
  { epoch: "epoch:of-nobody" },
  { epoch: 7 },
  { revision: 2 ** 52 },
  { revision: "✂" },
  { baseXp: null },
  { confirmedXp: { odd: 1 } },
])("a ledger damaged by %j agrees with the account again, and every gain counts once", async (damage) => {
  const { network, school, home } = await twoDevices();
  // Credits experience without a game, so the sums below contain no bonuses and can be checked by
  // hand.
  const earn = (device: Device, amount: number) =>
    device.run(({ loadData, saveData, ExperienceLedger }) => {
      const data = loadData();
      ExperienceLedger.credit(data, amount);
      saveData(data);
    });
  earn(school, 1000);
  await school.sync();
  earn(school, 200);
  // The account has received these gains, but the device does not know it.
  network.loses = (part) => part === "answer";
  await school.sync();
  network.loses = () => false;
  earn(school, 30);
  earn(home, 4000);
  await home.sync();

  school.run(() => {
    // Changes the stored text directly instead of going through saveData, so the damage is first
    // met when the record is loaded again.
    const stored = JSON.parse(localStorage["tallyfox_data"]);
    Object.assign(stored.stats.xpLedger, damage);
    localStorage["tallyfox_data"] = JSON.stringify(stored);
  });
  // The calls run from left to right: the status is read after the school device has finished, and
  // the home device then fetches what the school device has sent.
  expect([await school.sync(), school.status(), await home.sync()]).toEqual([true, "synced", true]);
  // 1000 + 200 + 30 + 4000 = 5230. If the 200 points with the lost answer counted twice, the sum
  // would be 5430.
  expect([school.data().stats.xp, home.data().stats.xp]).toEqual([5230, 5230]);
  earn(school, 4);
  // One more gain shows that the ledger goes on working after it has agreed with the account
  // again: 5230 + 4 = 5234.
  expect([await school.sync(), school.data().stats.xp]).toEqual([true, 5234]);
});

test("after the server has lost its data, one device restores everything, and the other one synchronises afterwards", async () => {
  const { school, home, server } = await twoDevices();
  school.choose({ school: "École des Tilleuls" }, { activeTitle: "champion", darkMode: true });
  school.play();
  await school.sync();
  await home.sync();
  // The home device holds a game that it has not sent when the server loses everything, so both
  // devices have something to contribute.
  home.play();
  server.context.rankings.clear();

  expect(await school.sync()).toBe(true);
  // The server knows nothing now, and its blank account must not overwrite the title and the
  // settings on the device.
  expect(school.data().settings).toMatchObject({ activeTitle: "champion", darkMode: true });
  const { playerId } = school.data().profile;
  // Looks the account up at each call, because clearing the rankings has removed the old object
  // and the synchronisation creates another.
  const stored = () => server.context.rankings.get(playerId)?._syncedProfile;
  expect(stored()).toMatchObject({ school: "École des Tilleuls", activeTitle: "champion" });

  expect(await home.sync()).toBe(true);
  // The school device needs this extra turn to receive the game that the home device has just
  // sent.
  await school.sync();
  expect(school.data().stats).toMatchObject({ xp: home.data().stats.xp });
  expect(home.status()).toBe("synced");
});

test("a device replaced by newer ones regains access with its recovery code and shows the right status at once", async () => {
  const { home, server } = await twoDevices();
  const { playerId, recoveryCode } = home.data().profile;
  const status = () => home.run(({ renderAccountSyncStatus }) => renderAccountSyncStatus({ compact: true }).markup);
  // Five recoveries with new tokens push the token of the home device out of the account, as if
  // the code had been used on five newer devices.
  const crowdOut = async () => {
    for (let i = 0; i < 5; i++)
      await server.post("/api/account/recover", { recoveryCode, accountToken: crypto.randomUUID() });
  };
  await crowdOut();
  home.play();
  // The old token is refused, but the device still holds a valid recovery code and regains access
  // within the same synchronisation.
  expect([await home.sync(), home.status()]).toEqual([true, "synced"]);

  // Sends a request that is not a synchronisation, to check that regained access also corrects the
  // status on this path.
  const askForDevices = () =>
    home.run(({ withReauthRetry, RoomClient, ONLINE_SERVER_URL, loadData }) =>
      withReauthRetry(() => RoomClient.fetchAccountDevices(ONLINE_SERVER_URL, loadData().profile)),
    );
  await crowdOut();
  await askForDevices();
  // askForDevices does not wait for the status to be updated, so the test checks repeatedly until
  // it is.
  await vi.waitFor(() => expect(home.status()).toBe("synced"));

  // The recovery code has changed meanwhile.
  const account = server.context.rankings.get(playerId)!;
  // Removes the newest token, the one the home device has just obtained, and makes its recovery
  // code useless. Both ways back into the account are now closed.
  Object.assign(account, { recoveryHash: "another", tokenHashes: account.tokenHashes!.slice(0, -1) });
  home.play();
  expect([await home.sync(), status()]).toEqual([false, expect.stringContaining("Compte à retrouver")]);
  expect(home.run(({ getAccountSyncStatus }) => getAccountSyncStatus())).toMatchObject({ isLockedOut: true });
  // No second attempt is sent, because all devices of a school share one limit of attempts.
  const tries = () => vi.mocked(fetch).mock.calls.filter(([url]) => String(url).endsWith("/recover")).length;
  const before = tries();
  await expect(askForDevices()).rejects.toMatchObject({ status: 403 });
  expect(tries()).toBe(before);

  home.play();
  // The device is still locked out, but without a connection the status must say "offline",
  // because the lockout is shown only in the state "error".
  vi.stubGlobal("navigator", { onLine: false });
  // With navigator undefined the device counts as online again, so the following tests do not
  // inherit the missing connection.
  onTestFinished(() => void vi.stubGlobal("navigator", undefined));
  expect(status()).toMatch(/Hors ligne · \d+ XP à synchroniser/);
  home.choose({}, { offlineMode: true });
  // Offline by choice differs from a lost connection: gainsOf returns nothing for it, so the
  // unsent points disappear from the badge.
  expect(status()).not.toContain("XP");
});

test("when the account was deleted on another device, synchronisation ends here and the progress stays", async () => {
  const { school, home } = await twoDevices();
  const { playerId, accountToken } = school.data().profile;
  // Sends the deletion directly to the server. The home device is told nothing and learns of it
  // through its next synchronisation.
  await school.run(({ RoomClient, ONLINE_SERVER_URL }) =>
    RoomClient.deleteAccount(ONLINE_SERVER_URL, { playerId, accountToken }),
  );
  home.play();
  expect(await home.sync()).toBe(false);
  // Offline mode is on by now as well, as the next expectation shows; the status still says
  // "deleted" because stateOf tests for that first.
  expect(home.status()).toBe("deleted");
  expect(home.data()).toMatchObject({ settings: { offlineMode: true }, historique: [{}] });
});

test("a whole collection is restored on a new device, and an account that had lost part of it receives it again", async () => {
  const { school, home, server } = await twoDevices();
  // Each list is copied and then sorted, so the comparison ignores the order in which a device
  // received the items and leaves its record untouched.
  const collection = (device: Device) => {
    const { badges, profile, settings } = device.data();
    const { unlockedAvatarIds, unlockedBackgroundIds, unlockedTitles, unlockedEffects } = settings;
    const { collection: cards } = profile.cards as { collection: object };
    return [badges.map(({ id }) => id), Object.keys(cards), unlockedAvatarIds, unlockedBackgroundIds, unlockedTitles]
      .concat([unlockedEffects])
      .map((list) => [...list].sort());
  };
  school.run(({ loadData, saveData }) => {
    const data = loadData();
    const date = new Date().toISOString();
    data.badges = BADGE_DEFS.map(({ id }) => ({ id, date }));
    data.profile.cards = { collection: Object.fromEntries(CARD_DEFS.map(({ id }) => [id, 2])) };
    Object.assign(data.settings, {
      unlockedAvatarIds: getCosmeticCatalog().avatars.map(({ id }) => id),
      unlockedBackgroundIds: getCosmeticCatalog().backgrounds.map(({ id }) => id),
      unlockedTitles: CHEST_TITLES.map(({ id }) => id),
      unlockedEffects: CHEST_EFFECTS.map(({ id }) => id),
    });
    saveData(data);
  });
  const whole = collection(school);
  // Makes sure that there are enough badges for the shortened list of 200 below to be a real loss.
  expect(whole[0]!.length).toBeGreaterThan(300);
  expect(await school.sync()).toBe(true);
  await home.sync();
  expect(collection(home)).toEqual(whole);

  // Simulates an account with a shortened list of badges.
  const account = server.context.rankings.get(school.data().profile.playerId)!;
  account._syncedProfile!.badges = whole[0]!.slice(-200);
  // The school device has no new gains, but it must notice the missing badges and send them again.
  await school.sync();
  const other = await openPage();
  await recoverOn(other, school.data().profile.recoveryCode);
  // The new device has not synchronised: the recovery alone must bring the whole collection.
  expect(collection(other)).toEqual(whole);
});

test("the best combo is synchronised", async () => {
  const { school, home } = await twoDevices();
  school.play({ meilleurCombo: 20 });
  home.play({ meilleurCombo: 10 });
  // The lower combo is sent second. The school device's second turn would reveal it if 10 had
  // replaced 20 in the account.
  for (const device of [school, home, school]) await device.sync();
  const other = await openPage();
  await recoverOn(other, school.data().profile.recoveryCode);
  expect([school, home, other].map((device) => device.data().stats.meilleurCombo)).toEqual([20, 20, 20]);
});

test("600 games, ten more and a second device reduce no level or skill", async () => {
  const { school, home } = await twoDevices();
  const play = (device: Device, times: number, game: Partial<GameRecord>) => {
    for (let i = 0; i < times; i++) {
      // Moves on by a day whenever the total is a multiple of ten, at 0, 10, 20 and so on, which
      // makes ten games a day.
      if (device.data().stats.totalParties! % 10 === 0) passTime(24 * HOUR);
      device.play(game);
    }
  };
  // Reduces the record to two lists: the levels that are not locked, and the skills with the
  // mastery 3.
  const reached = (device: Device) =>
    device.run(({ loadData, lifetimeOf, getNiveauProgressionStatus }) => {
      const data = loadData();
      const { skills } = lifetimeOf(data);
      const levels = Object.entries(getNiveauProgressionStatus(data));
      return {
        open: levels.flatMap(([level, { status }]) => (status === "locked" ? [] : level)),
        mastered: Object.keys(skills).filter((id) => skills[id]!.mastery === 3),
      };
    });

  for (const niveau of ["ce1", "ce2", "cm1"]) play(school, 5, { niveau, operation: "division", correctes: 10 });
  // 15 games of division plus these 585 make 600. The division games are now far back, yet the
  // levels and the skill they opened must remain.
  play(school, 585, { niveau: "ce1" });
  const all = { open: ["concours", "ce1", "ce2", "cm1", "cm2"], mastered: ["division"] };
  expect(reached(school)).toEqual(all);
  await school.sync();
  await home.sync();
  // The home device knows the earlier games only through the account, so ten easy games there must
  // not replace what was reached at school.
  play(home, 10, { niveau: "ce1" });
  await home.sync();
  await school.sync();
  for (const device of [home, school]) expect(reached(device)).toEqual(all);
});

test("shows why the server refuses the data, and continues once the cause is removed", async () => {
  const { school } = await twoDevices();
  school.run(({ saveProfile }) => saveProfile({ onlinePseudo: "Merde42" }));
  expect(await school.sync()).toBe(false);
  // Reads the reason anew at each call, since the refused and the successful synchronisation are
  // both checked with it.
  const refusal = () => school.run(({ getAccountSyncStatus }) => getAccountSyncStatus().refusal);
  expect([school.status(), refusal()]).toEqual(["error", "Le pseudo contient un mot inapproprié"]);
  school.run(({ saveProfile }) => saveProfile({ onlinePseudo: "Lynx7" }));
  // A successful attempt clears the stored reason, so the earlier refusal must no longer be shown.
  expect([await school.sync(), refusal()]).toEqual([true, ""]);
});

test("shows after a restart whether the progress is saved", async () => {
  const { school } = await twoDevices();
  school.play();
  expect(school.status()).toBe("pending");
  await school.sync();
  // After the restart the journal has to be read from storage. "synced" appears only if the stored
  // hash still equals the one computed from the loaded record.
  const reopened = await school.reopen();
  expect(reopened.run(({ getAccountSyncStatus }) => getAccountSyncStatus().state)).toBe("synced");
  reopened.run(({ saveProfile }) => saveProfile({ studentName: "Zoé" }));
  expect(reopened.run(({ getAccountSyncStatus }) => getAccountSyncStatus().state)).toBe("pending");
  // If a parent has blocked the server, the status must not announce a synchronisation.
  reopened.run(({ saveSettings }) => saveSettings({ parentBlockOnline: true }));
  expect(reopened.run(({ getAccountSyncStatus }) => getAccountSyncStatus())).toMatchObject({
    state: "offline",
    canRetry: false,
  });
});

test("in a month on two alternating devices every day counts, and no reward is paid twice", async () => {
  const { school, home } = await twoDevices();
  const DAY = 24 * HOUR;
  // Moves to noon UTC on the next day. At 15:00, for example, 9 hours are left until midnight, and
  // 12 more make 21 hours. The steps of one day then stay away from midnight.
  passTime(DAY - (Date.now() % DAY) + 12 * HOUR);
  const gains = new Map<string, number>();
  // Must run before the synchronisation, which removes confirmed gains from the pending list. The
  // bonusKey comes first as the key, so a bonus credited on both devices is expected once in the
  // sum.
  const note = (device: Device) => {
    for (const { id, bonusKey, delta } of (device.data().stats.xpLedger as ClientLedger).pending)
      gains.set(bonusKey ?? id, delta);
  };
  /** Like the start of the page: synchronises, claims the reward, and synchronises again. */
  const arrive = async (device: Device) => {
    await device.sync();
    // The synchronisation before this tells the device whether the other one has already claimed
    // today's reward; in that case the claim gives undefined.
    const claim = device.run(({ computeDailyLoginReward }) => computeDailyLoginReward());
    note(device);
    await device.sync();
    return claim?.day;
  };
  const play = async (device: Device) => {
    await device.sync();
    const earned = device.play({ correctes: 10, date: "" });
    note(device);
    await device.sync();
    const { chest, weeklyChallengeXp, dailyObjectivesXp, dailyChallengeWon } = earned;
    // The three bonuses become numbers, so that the loop can count the games paid for each of them
    // in the same way.
    return { chest: chest?.tier, paid: [weeklyChallengeXp!, dailyObjectivesXp!, Number(dailyChallengeWon)] };
  };

  let weeks = 0;
  for (let day = 0; day < 30; day++) {
    // The home device comes first on even days and the school device on odd days, so each of them
    // gets to claim the rewards first.
    const [first, second] = day % 2 ? [school, home] : [home, school];
    // The day of the reward runs from 1 to 7: day 6 of the test gives 7 and day 7 gives 1 again.
    // The number of the test day is compared too, so that a failure shows when it happened.
    expect([day, await arrive(first), await arrive(second)]).toEqual([day, (day % 7) + 1, undefined]);
    const games = [await play(first), await play(second), await play(first), await play(second)];
    expect(games.map(({ chest }) => chest)).toEqual(["gold", undefined, undefined, undefined]);
    // For each of the three bonuses, counts how many of the day's four games paid it. More than
    // one would mean that the second device was paid again.
    const paid = [0, 1, 2].map((bonus) => games.filter((game) => game.paid[bonus]! > 0).length);
    weeks += paid[0]!;
    expect(Math.max(...paid)).toBeLessThanOrEqual(1);
    // Four games a day on two devices: after day 29 the second device must show a streak of 30 and
    // 120 games.
    expect(second.data().stats).toMatchObject({ streakDays: day + 1, totalParties: 4 * (day + 1) });
    passTime(DAY);
  }
  // Thirty days touch at most six weeks, when they start on the last day of one: 1 + 28 + 1.
  expect(weeks).toBeLessThanOrEqual(6);
  await home.sync();
  await school.sync();
  const xp = [...gains.values()].reduce((sum, delta) => sum + delta, 0);
  expect([home.data().stats.xp, school.data().stats.xp]).toEqual([xp, xp]);
});

test("a streak on two devices survives evenings on which the clock of one is wrong by months or years", async () => {
  const { school, home } = await twoDevices();
  const DAY = 24 * HOUR;
  passTime(DAY - (Date.now() % DAY) + 12 * HOUR);
  /** The error of the clock in days, by day of the test. */
  const wrong = new Map([
    [20, -2200],
    [33, 540],
    [34, 540],
    [47, -30],
  ]);
  for (let day = 0; day < 60; day++) {
    // The school device plays on every third day, the home device on the two days after it. Both
    // therefore have evenings with a wrong clock: day 33 falls to the school device, days 20, 34
    // and 47 to the other.
    const device = day % 3 ? home : school;
    device.setClock((wrong.get(day) ?? 0) * DAY);
    await device.sync();
    device.play();
    await device.sync();
    // The clock is set right before the day ends, so each error affects a single evening.
    device.setClock(0);
    passTime(DAY);
  }
  await home.sync();
  await school.sync();
  // The wrong clocks cost a few days but do not end the streak. Had it begun again after day 47,
  // it could have reached only 12.
  expect([home.data().stats.streakDays, school.data().stats.streakDays]).toEqual([57, 57]);
});

test("two and a half years with ten games a day, wrong clocks and a disconnected device stay one account", async () => {
  const { network, server, school, home } = await twoDevices();
  const DAY = 24 * HOUR;
  const { playerId, recoveryCode } = school.data().profile;
  const devices = () =>
    school.run(({ RoomClient, ONLINE_SERVER_URL, loadData }) =>
      RoomClient.fetchAccountDevices(ONLINE_SERVER_URL, loadData().profile),
    );
  // Asks through the school device, for which the entry that is not `current` is the home device,
  // and revokes that one.
  const sendHomeAway = async () => {
    const { deviceId } = (await devices()).devices.find(({ current }) => !current)!;
    await school.run(({ RoomClient, ONLINE_SERVER_URL, loadData }) =>
      RoomClient.revokeAccountDevice(ONLINE_SERVER_URL, { ...loadData().profile, deviceId }),
    );
  };
  const gains = new Map<string, number>();
  const note = (device: Device) => {
    for (const { id, bonusKey, delta } of (device.data().stats.xpLedger as ClientLedger).pending)
      gains.set(bonusKey ?? id, delta);
  };
  // Credits games of 7 points under new ids and seven daily bonuses of 100 points. The bonus keys
  // contain only the week and the day, so when both devices earn in the same week, those bonuses
  // count once.
  const playWeek = (device: Device, week: number, games: number) => {
    device.run(({ loadData, saveData, ExperienceLedger }) => {
      const data = loadData();
      for (let game = 0; game < games; game++)
        ExperienceLedger.credit(data, 7, { id: `game:classic:${crypto.randomUUID()}` });
      for (let day = 0; day < 7; day++) ExperienceLedger.credit(data, 100, { bonusKey: `daily-bonus:${week}-${day}` });
      // A record that no longer fits into storage after many weeks would fail here and not later
      // in the sums.
      expect(saveData(data)).toBe(true);
    });
    note(device);
  };

  for (let week = 0; week < 130; week++) {
    passTime(7 * DAY);
    // The school clock is six years slow in weeks 7, 27, 47 and so on, while the home clock is 540
    // days fast until week 99.
    school.setClock(week % 20 === 7 ? -6 * 365 * DAY : 0);
    home.setClock(week < 100 ? 540 * DAY : 0);
    playWeek(school, week, 69);
    // The only real game of the week. Together with the 69 credited ones it makes 70, or ten a
    // day, and over 130 weeks it gives the 130 games expected at the end.
    school.play();
    note(school);
    expect([week, await school.sync()]).toEqual([week, true]);
    // The home device goes on earning every tenth week, even after its access has been revoked.
    // These gains wait on the device and must still count in the end.
    if (week % 10 === 0) playWeek(home, week, 5);
    if (week < 20) await home.sync();
    if (week === 20) {
      // The account has received these gains, but the device does not know it.
      network.loses = (part) => part === "answer";
      expect(await home.sync()).toBe(false);
      network.loses = () => false;
      // Revokes the device right after the lost answer, so it cannot find out which of its gains
      // the account already has.
      await sendHomeAway();
    }
    if (week === 60) {
      expect(await home.sync()).toBe(false);
      // A revoked device must not return by itself, although its recovery code still works, as the
      // recovery after the loop shows.
      const ask = home.run(({ withReauthRetry, RoomClient, ONLINE_SERVER_URL, loadData }) =>
        withReauthRetry(() => RoomClient.fetchAccountDevices(ONLINE_SERVER_URL, loadData().profile)),
      );
      await expect(ask).rejects.toMatchObject({ status: 403 });
      expect((await devices()).devices).toHaveLength(1);
    }
  }
  await recoverOn(home, recoveryCode);
  // The home device sends its long backlog first, the school device receives it, and the second
  // turn at home picks up what the school device has added.
  for (const device of [home, school, home]) expect(await device.sync()).toBe(true);
  const xp = [...gains.values()].reduce((sum, delta) => sum + delta, 0);
  const stateOf = (device: Device) => {
    const { stats, badges, profile } = device.data();
    const { streakDays, lastPlayedDate, totalParties } = stats;
    return [stats.xp, streakDays, lastPlayedDate, totalParties, badges.length, profile.cards, device.status()];
  };
  expect(stateOf(home)).toEqual(stateOf(school));
  expect([school.data().stats.xp, school.data().stats.totalParties, school.status()]).toEqual([xp, 130, "synced"]);
  // After 130 weeks the stored account must stay below half of the size limit, which shows that it
  // does not grow with each single gain.
  expect(JSON.stringify(server.context.rankings.get(playerId)).length).toBeLessThan(MAX_ACCOUNT_BYTES / 2);
});

/** A repeatable random number from 0 to below 1. */
function dice(seed: number): () => number {
  let state = seed;
  return () => {
    // The unsigned shift keeps the state between 0 and 2 ** 32 - 1, so the quotient below stays
    // under 1. The same seed gives the same numbers, but which step receives which number depends
    // on the order of the calls.
    state = (Math.imul(state, 1664525) + 1013904223) >>> 0;
    return state / 2 ** 32;
  };
}

test.each([1, 2, 3, 4])("three devices keep all that was won on any of them, history %i", async (seed) => {
  const roll = dice(seed);
  const { network } = await startOnline();
  // The list must not be empty. Since `roll` stays below 1, the index cannot reach the length of
  // the list.
  const oneOf = <Item>(list: readonly Item[]): Item => list[Math.floor(roll() * list.length)]!;
  // One clock is right, one is five hours fast and one is seven hours slow, so the devices can
  // disagree about the current day.
  const devices = [await openPage(), await openPage({ fast: 5 * HOUR }), await openPage({ fast: -7 * HOUR })];
  // The account is created and recovered before any losses begin, so that all three devices surely
  // belong to it.
  await devices[0]!.sync();
  const code = devices[0]!.data().profile.recoveryCode;
  for (const device of devices.slice(1)) await recoverOn(device, code);

  // Every gain by its id. One-time bonuses are identified by their purpose.
  const gains = new Map<string, number>();
  const won = { games: 0, badges: new Set<string>(), cards: new Set<string>(), best: 0 };
  // Loses 15 percent of the requests, and 25 percent of the answers to those that arrive. These
  // decisions draw from the same random numbers as the steps.
  network.loses = (part) => roll() < (part === "request" ? 0.15 : 0.25);
  const underWay: Promise<boolean>[] = [];
  for (let step = 0; step < 60; step++) {
    const device = oneOf(devices);
    if (roll() < 0.1) passTime(20 * HOUR);
    if (roll() < 0.6) {
      const score = Math.floor(roll() * 100);
      device.play({ score, operation: oneOf(["addition", "soustraction"]), niveau: oneOf(["ce2", "cm1"]) });
      const { stats, badges, profile } = device.data();
      // Notes the gains straight after the game, before the synchronisation below can take them
      // off the pending list. A gain seen again merely overwrites its own entry.
      for (const { id, bonusKey, delta } of (stats.xpLedger as ClientLedger).pending) gains.set(bonusKey ?? id, delta);
      for (const { id } of badges) won.badges.add(id);
      for (const id of Object.keys(Object(Object(profile.cards)["collection"]))) won.cards.add(id);
      won.games++;
      won.best = Math.max(won.best, score);
    }
    // Started without waiting, so in about half of the steps further games and requests overlap
    // with this one.
    const sync = device.sync();
    // The next step starts before or after the answer.
    if (roll() < 0.5) await sync;
    else underWay.push(sync);
  }
  // The attempts still under way must end before the losses stop and the final rounds begin.
  await Promise.all(underWay);
  network.loses = () => false;
  // In the first round a device cannot yet receive what the devices after it have to send; the
  // second round brings it. Without losses, each attempt must succeed.
  for (let round = 0; round < 2; round++) {
    passTime(2 * HOUR);
    for (const device of devices) expect([round, await device.sync()]).toEqual([round, true]);
  }

  const xp = [...gains.values()].reduce((sum, delta) => sum + delta, 0);
  // This device has played nothing, so all it shows comes from the account through the recovery
  // alone.
  const fresh = await openPage();
  await recoverOn(fresh, code);
  for (const device of [...devices, fresh]) {
    const { stats, badges, profile, historique } = device.data();
    expect(stats.xp).toBe(xp);
    expect(new Set(badges.map(({ id }) => id))).toEqual(won.badges);
    expect(new Set(Object.keys(Object(profile.cards).collection))).toEqual(won.cards);
    expect(stats.streakDays).toBe(fresh.data().stats.streakDays);
    expect(historique).toHaveLength(won.games);
    // The fresh device is left out because it has not synchronised yet.
    if (device !== fresh) expect(device.status()).toBe("synced");
  }
  // Recoveries and merges must keep the highest score won on any device, whichever of them sent
  // its records last.
  expect(Math.max(...Object.values(fresh.data().records).map(({ score }) => score))).toBe(won.best);
});

test("a player whose id was registered by somebody else first gets a new id and keeps everything", async () => {
  const { server } = await startOnline();
  const device = await openPage();
  device.play({ score: 90 });
  device.choose({ avatarId: "avatar_fox" });
  const before = device.data();
  const { playerId } = before.profile;
  // Uses the id of the player with a foreign token and code, and reaches the server before the
  // device has synchronised for the first time.
  const stranger = { playerId, accountToken: "stranger", recoveryCode: "STRANGER" };
  expect((await server.post("/api/account/sync", stranger)).status).toBe(200);

  expect(await device.sync()).toBe(true);
  const after = device.data();
  expect(after.profile.playerId).not.toBe(playerId);
  // The experience earned under the old id must arrive in the account of the new one.
  expect(server.context.rankings.peek(after.profile.playerId)?._syncedProfile).toMatchObject({ xp: before.stats.xp });
  expect([after.stats.xp, after.historique, after.badges, after.profile.avatarId]).toEqual([
    ...[before.stats.xp, before.historique, before.badges, before.profile.avatarId],
  ]);
  expect(device.status()).toBe("synced");

  // A player who has had an account keeps his id, even if the server refuses his token and code.
  server.context.rankings.get(after.profile.playerId)!.tokenHashes = [];
  // Token and code are now both refused, as with the id taken by the stranger. The difference is
  // that this device has already had an account, so a new id would separate the player from it.
  server.context.rankings.get(after.profile.playerId)!.recoveryHash = "another";
  expect(await device.sync()).toBe(false);
  expect(device.data().profile.playerId).toBe(after.profile.playerId);
});
