import { expect, it } from "vitest";
import { AcademyRules } from "../../rules/academy/room/academy-rules.ts";
import type { AcademyRoom } from "../../rules/academy/room/room-record.ts";
import type { WorkshopRecord } from "../../rules/academy/workshop/workshop-record.ts";
import * as ledger from "./market-ledger.ts";
import type { MarketAccount } from "./school-record.ts";

const PLAYER = "player_1";
const { WORKSHOP } = AcademyRules;

/** A room in which so many of each base recipe were made. */
function roomWith(made: number, workshop: Partial<WorkshopRecord> = {}): AcademyRoom {
  const crafted = { compass: made, prism: made, bridge: made, clock: made };
  const format = made > 99 ? 2 : 1;
  return {
    ...AcademyRules.create(PLAYER),
    revision: 5,
    workshop: { ...WORKSHOP.create(), format, crafted, ...workshop },
  };
}

const specialized = {
  ...WORKSHOP.createSpecialized(),
  crafted: { astrolabe: 3, abacus: 0, balance: 0, polyhedron: 0 },
};

type Accounts = MarketAccount[];
const deposit = (accounts: Accounts, room: unknown, change: Partial<Parameters<typeof ledger.deposit>[1]> = {}) =>
  ledger.deposit(accounts, {
    ...{ playerId: PLAYER, schoolId: "school", requestId: "d1", recipeId: "compass", quantity: 1, now: 1000 },
    ...{ room, ...change },
  });
const buy = (accounts: Accounts, room: AcademyRoom | null, itemId = "fern", requestId = "b1") =>
  ledger.buy(accounts, { playerId: PLAYER, schoolId: "school", itemId, requestId, room });
const equip = (accounts: Accounts, itemId: string, expectedRevision: number, requestId = "e1", kind?: string) =>
  ledger.equip(accounts, { playerId: PLAYER, itemId, kind, requestId, expectedRevision });

const refusal = (status: number, message: string) => expect.objectContaining({ status, message });
/** As a restart finds it. */
function reloaded(accounts: Accounts): Accounts {
  const stored = JSON.parse(JSON.stringify(accounts));
  expect(ledger.validAccounts(stored)).toBe(true);
  return stored;
}

it("takes a thing once, however often and late the gift is sent again", () => {
  const room = roomWith(10);
  const first = deposit([], room, { quantity: 4 });
  expect(first.room).toMatchObject({ revision: 6, updatedAt: 1000, workshop: { deposited: { compass: 4 } } });
  const accounts = reloaded(first.accounts);
  expect(deposit(accounts, room, { quantity: 4 })).toMatchObject({ accounts, alreadyApplied: true, room: first.room });

  const refuses = (message: string, ...[given, change]: [unknown, Parameters<typeof deposit>[2]?]) =>
    expect(() => deposit(accounts, given, change), message).toThrow(refusal(expect.any(Number), message));
  refuses("Ce reçu de dépôt a déjà été utilisé pour une autre demande.", room, { quantity: 5 });
  refuses("La salle a changé. Actualisez-la avant de déposer.", room, { requestId: "d2" });
  refuses("Le stock personnel ne contient pas les objets demandés.", first.room, { requestId: "d2", quantity: 7 });
  refuses("Dépôt de comptoir invalide.", first.room, { requestId: "d2", quantity: 0 });
  refuses("Dépôt de comptoir invalide.", first.room, { requestId: "d2", recipeId: "orrery" });

  // A clock that went back must not make the newer room look older.
  const second = deposit(accounts, first.room, { requestId: "d2", quantity: 6, now: 3 });
  expect(second.room).toMatchObject({ revision: 7, updatedAt: 1001 });
  expect(WORKSHOP.status(second.room).inventory.compass).toBe(0);
});
