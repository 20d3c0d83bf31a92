/*
 * Runs the ledger's operations on small lists in memory and checks their results, their refusals
 * and the accounts they write. The helpers fill in a complete request, so that a test names only
 * what matters to it. The ledger keeps no state between calls: a test must pass the list returned
 * by one operation on to the next. `reloaded` sends a list through JSON and the validation, which
 * ties the ledger's output to what can be loaded again. The last tests pin the digests and then
 * damage a valid account in one place at a time.
 */
import { createHash } from "node:crypto";
import { expect, it } from "vitest";
import { AcademyRules } from "../../rules/academy/room/academy-rules.ts";
import type { AcademyRoom } from "../../rules/academy/room/room-record.ts";
import type { WorkshopRecord } from "../../rules/academy/workshop/workshop-record.ts";
import { validAccounts } from "./market-accounts.ts";
import * as ledger from "./market-ledger.ts";
import type { MarketAccount, RewardedMarketAccount } from "./school-record.ts";

const PLAYER = "player_1";
const { WORKSHOP } = AcademyRules;

/** `made`: quantity made of each base recipe. */
function roomWith(made: number, workshop: Partial<WorkshopRecord> = {}): AcademyRoom {
  const crafted = { compass: made, prism: made, bridge: made, clock: made };
  // A room with 99 of each recipe keeps the first format, and one with 100 gets the second. The
  // test of the account formats uses both sides of this limit.
  const format = made > 99 ? 2 : 1;
  return {
    ...AcademyRules.create(PLAYER),
    revision: 5,
    workshop: { ...WORKSHOP.create(), format, crafted, ...workshop },
  };
}

/**
 * Three astrolabes are just enough for the one deposit that uses this record.
 */
const specialized = {
  ...WORKSHOP.createSpecialized(),
  crafted: { astrolabe: 3, abacus: 0, balance: 0, polyhedron: 0 },
};

type Accounts = MarketAccount[];
/**
 * `change` is spread last and so overrides any default. Without it, a call repeats the request
 * `d1` for one compass.
 */
const deposit = (accounts: Accounts, room: unknown, change: Partial<Parameters<typeof ledger.deposit>[1]> = {}) =>
  ledger.deposit(accounts, {
    ...{ playerId: PLAYER, schoolId: "school", requestId: "d1", recipeId: "compass", quantity: 1, now: 1000 },
    ...{ room, ...change },
  });
/**
 * `room` may be null once the player has an account, because the ledger then uses the stored room.
 */
const buy = (accounts: Accounts, room: AcademyRoom | null, itemId = "fern", requestId = "b1") =>
  ledger.buy(accounts, { playerId: PLAYER, schoolId: "school", itemId, requestId, room });
/**
 * Without `kind`, the ledger takes the kind of the reward. Taking a reward off therefore needs it.
 */
const equip = (accounts: Accounts, itemId: string, expectedRevision: number, requestId = "e1", kind?: string) =>
  ledger.equip(accounts, { playerId: PLAYER, itemId, kind, requestId, expectedRevision });

const refusal = (status: number, message: string) => expect.objectContaining({ status, message });
/** Stores and loads the accounts. */
function reloaded(accounts: Accounts): Accounts {
  // The result shares nothing with the list passed in, so a test may change it freely.
  const stored = JSON.parse(JSON.stringify(accounts));
  expect(validAccounts(stored)).toBe(true);
  return stored;
}

it("applies a deposit once, however often the request is repeated", () => {
  const room = roomWith(10);
  const first = deposit([], room, { quantity: 4 });
  expect(first.room).toMatchObject({ revision: 6, updatedAt: 1000, workshop: { deposited: { compass: 4 } } });
  const accounts = reloaded(first.accounts);
  // The repeat sends the room from before the deposit, as a page would that never got the answer.
  // It receives the stored room at revision 6, and no second deposit is made.
  expect(deposit(accounts, room, { quantity: 4 })).toMatchObject({ accounts, alreadyApplied: true, room: first.room });

  // The message is both the expected text and the label shown when the expectation fails.
  const refuses = (message: string, ...[given, change]: [unknown, Parameters<typeof deposit>[2]?]) =>
    expect(() => deposit(accounts, given, change), message).toThrow(refusal(expect.any(Number), message));
  // The five refusals come from different states: a known id with another quantity, a room that
  // lacks the first deposit, 7 compasses when 10 − 4 = 6 are left, a quantity of zero, and an
  // unknown recipe.
  refuses("Ce reçu de dépôt a déjà été utilisé pour une autre demande.", room, { quantity: 5 });
  refuses("La salle a changé. Actualisez-la avant de déposer.", room, { requestId: "d2" });
  refuses("Le stock personnel ne contient pas les objets demandés.", first.room, { requestId: "d2", quantity: 7 });
  refuses("Dépôt de comptoir invalide.", first.room, { requestId: "d2", quantity: 0 });
  refuses("Dépôt de comptoir invalide.", first.room, { requestId: "d2", recipeId: "orrery" });

  // After the clock went back, the new room must still have a later date than the old one.
  const second = deposit(accounts, first.room, { requestId: "d2", quantity: 6, now: 3 });
  expect(second.room).toMatchObject({ revision: 7, updatedAt: 1001 });
  // The deposits of 4 and 6 use up all 10 compasses.
  expect(WORKSHOP.status(second.room).inventory.compass).toBe(0);
});

it("ignores copies of a room with other deposits", () => {
  const room = roomWith(10);
  const { accounts, room: left } = deposit([], room);
  // Has the highest revision so far but no deposits, while the account has one compass. Its
  // revision must not help it.
  const newer = { ...room, revision: 50, updatedAt: 5000 };
  const richer = { ...left, revision: 51, updatedAt: 5000 };
  expect(ledger.resolveRoom(accounts, PLAYER, newer)).toEqual(left);
  // `richer` has the same deposits as the account and is newer, so it is merged in. The last
  // candidate belongs to another player and is skipped.
  expect(ledger.resolveRoom(accounts, PLAYER, newer, richer, { ...richer, ownerId: "other" })).toEqual(richer);
  // A room with deposits but without an account belongs to a deleted account.
  expect(ledger.resolveRoom([], PLAYER, richer)).toBeNull();
  expect(() => buy([], richer)).toThrow(refusal(409, "Synchronisez votre salle avant d’acheter une récompense."));
});

it("keeps the first account format until the account needs the second one", () => {
  let accounts: Accounts = [];
  let room = roomWith(99);
  // Makes 201 deposits of one object, 67 for each of the three recipes, which the stock of 99
  // covers.
  for (let i = 0; i <= 200; i++) {
    const recipeId = ["compass", "prism", "bridge"][i % 3]!;
    ({ accounts, room } = deposit(accounts, room, { requestId: `r${i}`, recipeId }));
    // After 200 deposits the account is exactly at the limit for receipts and still in the first
    // format. The next deposit converts it.
    if (i === 199) expect(reloaded(accounts)[0]).not.toHaveProperty("format");
  }
  const account = reloaded(accounts)[0]!;
  expect(account).toMatchObject({ format: 2, owned: [], cosmeticRevision: 0 });
  // The 201st receipt pushes out `r0`, so the list begins with `r1`.
  expect([account.requests.length, account.requests[0]!.id]).toEqual([200, "r1"]);
  // The receipt is no longer stored, but the old revision of the room shows that the request is outdated.
  expect(() => deposit(accounts, roomWith(99), { requestId: "r0" })).toThrow(
    refusal(409, "La salle a changé. Actualisez-la avant de déposer."),
  );

  // Here the room itself calls for the second format, so the very first deposit already writes it.
  const first = deposit([], roomWith(1, { specialized }), { recipeId: "astrolabe", quantity: 3 });
  expect(reloaded(first.accounts)[0]).toMatchObject({ format: 2 });
  expect(reloaded(deposit([], roomWith(100)).accounts)[0]).toMatchObject({ format: 2 });
});

it("lets a player wear owned rewards, one change at a time", () => {
  const bought = buy([], roomWith(3));
  expect(bought.personal).toEqual({
    owned: ["fern"],
    equipped: { decor: "fern", outfit: "", effect: "" },
    revision: 1,
  });
  // A repeat is answered before the room is looked at, so null is enough.
  expect(buy(reloaded(bought.accounts), null)).toEqual({ ...bought, alreadyApplied: true });
  // Buying also puts the reward on, so the lamp replaces the fern as decor and the revision
  // becomes 2.
  let { accounts } = buy(bought.accounts, null, "starlamp", "b2");
  expect(ledger.cosmetics(accounts, PLAYER).decor).toBe("starlamp");

  const off = equip(accounts, "", 2, "e1", "decor");
  // Still expects revision 2 although the account is now at 3. It succeeds only because repeats
  // are recognised before revisions are compared.
  expect(equip(reloaded(off.accounts), "", 2, "e1", "decor")).toEqual({ ...off, alreadyApplied: true });
  accounts = off.accounts;
  // At this point the player owns both decor rewards, wears neither, and the revision is 3. The
  // requests that expect 3 therefore fail for the reason named and not for an outdated revision.
  const refusals: [() => unknown, string][] = [
    [() => buy(accounts, null, "fern", "b3"), "Cette récompense est déjà dans votre collection."],
    [() => buy(accounts, null, "fern", "e1"), "Ce reçu a déjà été utilisé pour une autre opération."],
    [() => deposit(accounts, roomWith(3), { requestId: "b1" }), "Ce reçu a déjà été utilisé pour une autre opération."],
    [() => equip(accounts, "", 3, "e2", "decor"), "Cette récompense est déjà équipée."],
    [() => equip(accounts, "fern", 2, "e2"), "Votre collection a changé. Actualisez-la avant de réessayer."],
    [() => equip(accounts, "celebration-trail", 3, "e2"), "Cette récompense n’est pas encore dans votre collection."],
    [() => equip(accounts, "", 3, "e2"), "Choisissez une récompense de votre collection."],
    [() => equip(accounts, "fern", 3, "e2", "outfit"), "Choisissez une récompense de votre collection."],
  ];
  for (const [act, message] of refusals) expect(act, message).toThrow(refusal(expect.any(Number), message));

  // Alternates the two rewards, since putting on the one already worn is refused. The 101 changes
  // lead from revision 3 to 104, and with `e1` there are 102 change receipts, of which the oldest
  // two are dropped.
  for (let i = 0; i <= 100; i++) ({ accounts } = equip(accounts, i % 2 ? "starlamp" : "fern", 3 + i, `change${i}`));
  expect(reloaded(accounts)[0]).toMatchObject({ cosmeticRevision: 104, equips: { length: 100 } });
});

it("refuses new accounts when the ledger is full, and still serves existing ones", () => {
  const account = deposit([], roomWith(3)).accounts[0]!;
  const others = Array.from({ length: 29_999 }, (_, i) => ({ ...account, playerId: `other${i}` }));
  const full = [...others, account];
  // The account is replaced in the list, so the length stays at the limit.
  expect(deposit(full, ledger.resolveRoom(full, PLAYER), { requestId: "d2" }).accounts).toHaveLength(30_000);
  const message = "Le carnet du comptoir a atteint sa capacité de sauvegarde.";
  // As long as the full list, but without an account for the player who makes the requests.
  const newcomers = [...others, { ...account, playerId: "last" }];
  expect(() => deposit(newcomers, roomWith(3))).toThrow(refusal(503, message));
  expect(() => buy(newcomers, roomWith(3))).toThrow(refusal(503, message));
});

it("writes receipts with unchanged digests", () => {
  const sha256 = (text: string) => createHash("sha256").update(text).digest("hex");
  const { room, accounts } = deposit([], roomWith(3), { quantity: 2 });
  const [account] = equip(buy(accounts, null).accounts, "", 1, "e1", "decor").accounts as [RewardedMarketAccount];
  // The digest covers the room as sent, before the deposit, in its normalized form.
  const given = JSON.stringify(AcademyRules.normalize(roomWith(3), PLAYER));
  // The order of the keys is part of the digest. If it changed, stored purchases and changes would
  // fail validation, and a repeated request would count as a misuse of its receipt.
  expect([account.requests, account.purchases, account.equips].map(([receipt]) => receipt?.fingerprint)).toEqual(
    [
      `{"playerId":"player_1","schoolId":"school","recipeId":"compass","quantity":2,"room":${given}}`,
      '{"playerId":"player_1","schoolId":"school","itemId":"fern"}',
      '{"playerId":"player_1","itemId":"","kind":"decor","expectedRevision":1}',
    ].map(sha256),
  );
  expect(Object.keys(account).join()).toBe(
    "format,playerId,room,requests,owned,equipped,cosmeticRevision,purchases,equips",
  );
  expect(account.room).toEqual(room);
});

// Each entry breaks one rule of an account with 3 deposited compasses, a bought fern that was
// taken off again, revision 2 and the receipts `d1`, `b1` and `e1`. A revision of 1, for example,
// is too low for one purchase and one change.
it.each<[string, (account: RewardedMarketAccount) => unknown]>([
  ["a deposit that the room lacks", ({ requests }) => (requests[0]!.quantity = 4)],
  ["a reward that was not bought", ({ owned }) => owned.push("starlamp")],
  ["a receipt for another reward", ({ purchases }) => (purchases[0]!.itemId = "starlamp")],
  ["a reward worn as another kind", ({ equipped }) => Object.assign(equipped, { outfit: "fern" })],
  ["the same receipt id for two changes", ({ equips }) => (equips[0]!.id = "d1")],
  ["more changes than were counted", (account) => (account.cosmeticRevision = 1)],
  ["an unknown field", (account) => Object.assign(account, { tokens: 5 })],
  ["another player's room", ({ room }) => (room.ownerId = "other")],
])("rejects accounts with %s", (_, damage) => {
  const { accounts } = deposit([], roomWith(9), { quantity: 3 });
  // `reloaded` expects the account to be valid first, so the later rejection can only come from
  // the damage.
  const stored = reloaded(equip(buy(accounts, null).accounts, "", 1, "e1", "decor").accounts);
  damage(stored[0] as RewardedMarketAccount);
  expect(validAccounts(stored)).toBe(false);
});
