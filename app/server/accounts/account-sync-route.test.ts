/*
 * Sends synchronisations to a started server and compares the answers, the saved `rankings.json`
 * and the server's state with what the devices have earned. `start` fills a new data folder before
 * the server reads it, and `startWithTwoDevices` adds a phone and a tablet of one player. A
 * simulated device is a plain object that `ledger` credits. Its payload is uploaded, and it learns
 * what is confirmed when the answer is merged into it. A test that leaves out this merge uploads
 * the same events again.
 */
import { mkdirSync, readFileSync, rmdirSync, writeFileSync } from "node:fs";
import { join } from "node:path";
import { expect, test } from "vitest";
import { ExperienceLedger as ledger } from "../../core/record/xp-ledger.ts";
import { hashTokenLegacy } from "../state/server-secret.ts";
import { emptyFolder, startServer } from "../testing.ts";
import { countAccountCreation } from "./new-accounts.ts";

interface SyncReply {
  newRecoveryCode: string | null;
  serverStats: { xp: number };
  serverProfile: Record<string, unknown>;
}

async function start(state = {}) {
  const dataDir = emptyFolder();
  writeFileSync(join(dataDir, "rankings.json"), JSON.stringify(state));
  const server = await startServer({ dataDir });
  // Fields in `more` replace the defaults, so a test can act as another player or with another
  // token. Without `profileData` the device only registers and no progress is merged.
  const sync = async (more: object = {}) => {
    const { status, body } = await server.post("/api/account/sync", {
      playerId: "lea",
      accountToken: "phone",
      ...more,
    });
    return { status, ...(body as unknown as SyncReply & { error?: string }) };
  };
  // While a directory has the name of the temporary file, saving fails and the route answers 503.
  const obstacle = join(dataDir, "rankings.json.tmp");
  return { ...server, sync, breakDisk: () => mkdirSync(obstacle), repairDisk: () => rmdirSync(obstacle) };
}

const newDevice = () => ({ profile: { playerId: "lea" }, stats: { xp: 0 } });

/** An account with two devices: it was registered on one and recovered on the other. */
async function startWithTwoDevices() {
  const server = await start();
  await server.sync({ recoveryCode: "LEALEA22" });
  await server.post("/api/account/recover", { recoveryCode: "LEALEA22", accountToken: "tablet" });
  const send = (device: object, accountToken: string) =>
    server.sync({ accountToken, profileData: { xpLedger: ledger.payload(device as never) } });
  return { ...server, send };
}

test("counts a daily bonus once if two devices have credited it under different event ids", async () => {
  const { send } = await startWithTwoDevices();
  const [phone, tablet] = [newDevice(), newDevice()];
  for (const device of [phone, tablet]) ledger.credit(device, 30, { bonusKey: "daily-login:2026-04-10" });
  ledger.credit(tablet, 5);
  // The phone brings 30. The tablet brings the same bonus and 5 more, which makes 35 and not 65.
  // The phone has to ask again, because its first answer was given before the tablet's 5 points
  // arrived.
  for (const [device, token] of [
    [phone, "phone"],
    [tablet, "tablet"],
    [phone, "phone"],
  ] as const) {
    const reply = await send(device, token);
    ledger.mergeClient(device, reply.serverProfile.xpLedger);
  }
  expect([phone.stats.xp, tablet.stats.xp]).toEqual([35, 35]);
  expect([phone, tablet].map(ledger.pendingCount)).toEqual([0, 0]);
});

test("repeating a request after a lost answer or a failed write changes nothing", async () => {
  const { send, breakDisk, repairDisk, close, dataDir } = await startWithTwoDevices();
  const phone = newDevice();
  ledger.credit(phone, 40);
  // The change is applied in memory before the write fails, so the next upload contains events
  // that are already counted. The phone merges no answer in this test: its 40 points arrive three
  // times and must still give 40, not 120.
  breakDisk();
  expect((await send(phone, "phone")).status).toBe(503);
  repairDisk();
  const lost = await send(phone, "phone");
  const again = await send(phone, "phone");
  expect(again.serverStats.xp).toBe(40);
  expect(again.serverProfile.xpLedger).toEqual(lost.serverProfile.xpLedger);

  await close();
  const restarted = await startServer({ dataDir });
  const { body } = await restarted.post("/api/account/recover", { recoveryCode: "LEALEA22" });
  expect(body.profile).toMatchObject({ xp: 40 });
});

test("restores from the device what the server has lost", async () => {
  const phone = newDevice();
  const synchronise = async ({ post }: Awaited<ReturnType<typeof startServer>>) => {
    ledger.credit(phone, 30, { bonusKey: "daily-login:2026-04-10" });
    ledger.credit(phone, 10);
    // When the server has forgotten the account, `rememberWithDevice` derives the keys of the
    // bonuses already contained in the balance from these markers.
    const dailyRewards = { lastDailyRewardDate: "2026-04-10" };
    const profileData = { xpLedger: ledger.payload(phone as never), dailyRewards };
    const { body } = await post("/api/account/sync", { playerId: "lea", accountToken: "phone", profileData });
    ledger.mergeClient(phone, (body as unknown as SyncReply).serverProfile.xpLedger);
    return [phone.stats.xp, ledger.pendingCount(phone)];
  };
  const first = await startServer();
  expect(await synchronise(first)).toEqual([40, 0]);
  await first.close();
  const backup = readFileSync(join(first.dataDir, "rankings.json"));

  const again = await startServer({ dataDir: first.dataDir });
  // Each round credits the same daily bonus and 10 points. The bonus counts once, so the total
  // rises by 10 and not by 40.
  for (const xp of [50, 60, 70]) expect(await synchronise(again)).toEqual([xp, 0]);
  await again.close();

  const dataDir = emptyFolder();
  writeFileSync(join(dataDir, "rankings.json"), backup);
  writeFileSync(join(dataDir, ".token-secret"), readFileSync(join(first.dataDir, ".token-secret")), { mode: 0o600 });
  const restored = await startServer({ dataDir });
  // The backup dates from the first round and knows 40 points, but the phone has the same epoch
  // and a balance of 70. `rememberWithDevice` therefore continues from 70, and the new 10 points
  // make 80.
  expect(await synchronise(restored)).toEqual([80, 0]);

  // Two servers in a row start with an empty data folder.
  for (const xp of [90, 100]) expect(await synchronise(await startServer())).toEqual([xp, 0]);
});

test("lets a whole school create accounts in one morning, in spite of refused requests", async () => {
  const clock = { time: Date.now() };
  const { post, context } = await startServer({ now: () => clock.time });
  // These addresses differ in their last group only. The limit treats them as one place: accounts
  // counted for `::1` below use up the allowance of pupil 91.
  const from = (n: number) => ({ "x-real-ip": `2001:db8:0:1::${n.toString(16)}` });
  const register = async (n: number, recoveryCode = `PUPIL${100 + n}`) => {
    const { status } = await post("/api/account/sync", { playerId: `p${n}`, accountToken: "t", recoveryCode }, from(n));
    return status;
  };
  // Neither wrong recovery codes nor refused registrations may use up the allowance. `applySync`
  // counts an account after the recovery code has been accepted.
  for (let n = 0; n < 30; n++) {
    await post("/api/account/recover", { recoveryCode: "WRONG222" }, from(n));
    expect(await register(n, "?")).toBe(400);
  }
  for (let n = 0; n < 90; n++) expect(await register(n)).toBe(200);
  // Somebody at the same address creates too many accounts. Existing accounts and other schools are not affected.
  for (let n = 91; n < 2000; n++) countAccountCreation(context, "2001:db8:0:1::1");
  // The 90 pupils and 1,909 counted accounts make 1,999. Pupil 90 is the 2,000th and still gets
  // in, pupil 91 is refused, and pupil 7 is not checked because the account exists.
  expect([await register(90), await register(91), await register(7)]).toEqual([200, 429, 200]);
  expect((await post("/api/account/sync", { playerId: "far", accountToken: "t" })).status).toBe(200);
  // Just over an hour later the same address may create accounts again.
  clock.time += 3_600_001;
  expect(await register(91)).toBe(200);
});

test("replaces a recovery code that is taken, and returns the new one even if the first answer failed", async () => {
  const server = await start({ rankings: { tom: { recoveryHash: hashTokenLegacy("TOMTOM22"), elo: 1000 } } });
  const { sync } = server;
  server.breakDisk();
  expect((await sync({ recoveryCode: "TOMTOM22" })).status).toBe(503);
  // The failed attempt had already stored the hash of a replacement that was never sent.
  // `synchronise` clears that hash, otherwise this second attempt would find a code in place and
  // return `null`.
  server.repairDisk();
  const { newRecoveryCode } = await sync({ recoveryCode: "TOMTOM22" });
  expect(newRecoveryCode).toMatch(/^[A-Z\d]{8}$/);
  const recovered = await server.post("/api/account/recover", { recoveryCode: newRecoveryCode });
  expect(recovered.body.playerId).toBe("lea");
  // She has a code by now, so the code she sends is ignored and nothing is replaced.
  expect((await sync({ recoveryCode: "TOMTOM22" })).newRecoveryCode).toBeNull();
});

test("refuses other players' tokens, and a new account inherits nothing from a row without an owner", async () => {
  const row = { playerName: "?", elo: 1200, _syncedProfile: { xp: 900, school: "Ferry" } };
  const { sync, dataDir } = await start({ rankings: { row }, soloRankings: { row: { playerName: "?" } } });
  await sync({ profileData: { school: "Jules Ferry" } });
  // The whole answer is compared, so that a refusal containing any part of the profile would fail
  // here.
  for (const more of [{}, { profileData: {} }, { recoveryCode: "ABCDEF22" }])
    expect(await sync({ accountToken: "stranger", ...more })).toEqual({
      status: 403,
      ok: false,
      error: "Token invalide",
    });

  const xpLedger = { schema: 1, ownerId: "row", baseXp: 0, epoch: "", events: [] };
  // The old row has 900 points but no credentials. `applySync` starts a new account from an empty
  // object, so the total is 0, and `clearIdentity` also removes the row from the solo rankings.
  const registered = await sync({ playerId: "row", profileData: { xpLedger } });
  expect([registered.status, registered.serverStats.xp]).toEqual([200, 0]);
  expect(JSON.parse(readFileSync(join(dataDir, "rankings.json"), "utf8")).soloRankings).toEqual({});
});

test.each([
  [{ profileData: null }, "Profil de sauvegarde invalide"],
  [{ profileData: [] }, "Profil de sauvegarde invalide"],
  [{ accountToken: " " }, "playerId et accountToken requis"],
  [{ playerName: "Connard" }, "Le pseudo contient un mot inapproprié"],
  [{ recoveryCode: "?" }, "Code invalide"],
  [{ profileData: { xpLedger: { schema: 1, ownerId: "tom" } } }, /^Journal d’expérience invalide/],
  [{ profileData: { xpLedger: { schema: 1, ownerId: "lea", baseXp: -9, epoch: "epoch:x", events: [] } } }, /^Journal/],
])("refuses %o and keeps the account as it was", async (more, error) => {
  const { sync } = await start();
  // The refusals come from different stages, the last two from `acceptExperience`, but all of them
  // before an entry is created. Otherwise the token "phone" would own the id and the next request
  // would get 403.
  expect(await sync(more)).toMatchObject({ status: 400, error: expect.stringMatching(error) });
  // The id was not registered.
  expect((await sync({ accountToken: "other" })).status).toBe(200);
});

test("credits the league with the experience since the last synchronisation, a thousand at most", async () => {
  const { sync, dataDir } = await start();
  const inLeague = async (...totals: number[]) => {
    for (const xp of totals) await sync({ profileData: { xp } });
    const { leagueData } = JSON.parse(readFileSync(join(dataDir, "rankings.json"), "utf8"));
    return leagueData.leagues[0].players[0].xp;
  };
  // The league receives the differences 600 and 20. The lower total of 10 neither adds nor takes
  // away anything.
  expect(await inLeague(600, 620, 10)).toBe(620);
  // Rounded, because the limit rises by the seconds that this test takes.
  expect(Math.floor((await inLeague(50_000)) / 100)).toBe(10);
});

test("handles simultaneous synchronisations one after the other", async () => {
  const { send, sync } = await startWithTwoDevices();
  const devices = Array.from({ length: 20 }, newDevice);
  for (const device of devices) ledger.credit(device, 10);
  const replies = await Promise.all(devices.map((device, i) => send(device, i % 2 ? "phone" : "tablet")));
  // Total and ledger in an answer must describe the same moment, even if other devices are merged
  // while the change is being written.
  for (const { serverStats, serverProfile } of replies)
    expect((serverProfile.xpLedger as { confirmedXp: number }).confirmedXp).toBe(serverStats.xp);
  // Twenty devices with 10 points each. A lower total would mean that one change had overwritten
  // another.
  expect((await sync()).serverStats.xp).toBe(200);
});

test("waits until the withdrawal of a device is written or has failed", async () => {
  const { sync, context } = await startWithTwoDevices();
  // The promise below runs its function at once, so `settle` is already the real `resolve` when it
  // is called.
  let settle = () => {};
  const write = new Promise<void>((resolve) => {
    settle = resolve;
  }).then(() => context.accountDeviceWrites.delete("lea"));
  context.accountDeviceWrites.set("lea", write);
  const order: string[] = [];
  const answer = sync().then(() => order.push("answered"));
  // Requests of other players are answered meanwhile.
  await sync({ playerId: "tom", accountToken: "tom" });
  // Noted before `settle` is called. An answer that had not waited for the write would already be
  // in the list, ahead of this entry.
  order.push("written");
  settle();
  await answer;
  expect(order).toEqual(["written", "answered"]);
});

test("an account that was full because of its experience accepts data again", async () => {
  const receipts = Object.fromEntries(
    Array.from({ length: 12_000 }, () => [`game:classic:${crypto.randomUUID()}`, true]),
  );
  const _xpLedger = { schema: 1, ownerId: "lea", epoch: "epoch:1", revision: 7, xp: 900, receipts, bonusKeys: {} };
  const lea = { tokenHashes: [hashTokenLegacy("phone")], _xpLedger, _syncedProfile: { xp: 900 } };
  const { sync, context } = await start({ rankings: { lea } });
  // This request has no progress, so it passes without a check of the size. The account counts as
  // overfull afterwards.
  await sync();
  expect(context.rankings.overfull).toContain("lea");
  const phone = newDevice();
  ledger.credit(phone, 40);
  // The size is measured after the change. Merging the ledger makes this account small enough, so
  // the upload is accepted and 900 becomes 940.
  expect((await sync({ profileData: { xpLedger: ledger.payload(phone) } })).serverStats).toMatchObject({ xp: 940 });
  expect(context.rankings.overfull).not.toContain("lea");
});

test("limits an account to a few megabytes", async () => {
  const _syncedProfile = { collections: { x: "x".repeat(5_000_000) } };
  const lea = { tokenHashes: [hashTokenLegacy("phone")], _syncedProfile };
  const { sync } = await start({ rankings: { lea } });
  await sync();
  expect((await sync({ profileData: { collections: { y: 1 } } })).status).toBe(413);
  // Without progress there is nothing to store, so the device can still synchronise with an
  // account that is too large.
  expect((await sync()).status).toBe(200);
});
