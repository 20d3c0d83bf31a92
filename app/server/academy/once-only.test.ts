// Repeated, late and outdated requests must neither duplicate nor lose things and tokens.
import fc from "fast-check";
import { expect, it } from "vitest";
import type { UnknownRecord } from "../../core/record/record-shapes.ts";
import { reward } from "../../rules/academy/classroom/rewards.ts";
import { add, amountOf } from "../../rules/academy/player-ids.ts";
import { AcademyRules } from "../../rules/academy/room/academy-rules.ts";
import { orderAt } from "../../rules/academy/school/market-orders.ts";
import { type Counts, idsOf, sum } from "../../rules/academy/values.ts";
import { isProblem } from "../request/problem.ts";
import { freezeDeep, openDraft } from "./academy-draft.ts";
import { counterActions, equipActions } from "./counter-actions.ts";
import { resolveRoom } from "./market-ledger.ts";
import { emptyState, newSchool } from "./new-school.ts";
import { questActions } from "./quest-actions.ts";
import { schoolOf } from "./school-action.ts";
import { checkState } from "./school-check.ts";
import type { AcademyState } from "./school-record.ts";
import { fullRoom } from "./testing.ts";

const PLAYERS = ["ada", "bo", "cy"];
/**
 * Device 0 is synchronised before each of its requests, while device 1 may work with an old room
 * and an old school revision.
 */
const DEVICES = 2;
const { WORKSHOP } = AcademyRules;
const RECIPES = idsOf(WORKSHOP.RECIPES);

/**
 * The body is kept exactly as first sent, including its `requestId`, so that sending it again is a
 * true repetition.
 */
interface Sent {
  playerId: string;
  action: string;
  body: UnknownRecord;
}

/** A school with three members, its stored state, their devices and all requests sent so far. */
function openWorld() {
  const members = PLAYERS.map((playerId) => ({ playerId, alias: playerId, joinedAt: 0, contributions: 0 }));
  // `newSchool` knows just the founder, so `members` replaces its list with all three players. The
  // first player remains the owner.
  const school = { ...newSchool({ code: "ABCDEFGH", name: "École" }, members[0]!, 0), members };
  const devices = PLAYERS.map((playerId) => Array.from({ length: DEVICES }, () => fullRoom(playerId, 40)));
  // The room that counts as synchronised for a player is at first that of device 0.
  const world = {
    state: { ...emptyState(), schools: [school] } as AcademyState,
    synced: devices.map(([room]) => room),
  };
  /** The last revision of the school that each device has received. */
  const seen = PLAYERS.map(() => Array.from({ length: DEVICES }, () => school.revision));
  const sent: Sent[] = [];
  // The `requestId` of each request that took effect. A repetition answered with `alreadyApplied`
  // is left out, so an id that appears twice means that something was counted twice.
  const applied: unknown[] = [];
  let now = 0;

  const send = ({ playerId, action, body }: Sent) => {
    // The action works on a draft, and the time advances by 1 with each attempt, including
    // repeated and refused ones.
    const state = openDraft(world.state, playerId, ++now);
    // The profile holds the room last synchronised, while the body of the request holds that of
    // the device. The two may differ.
    const profile = { academyRoom: world.synced[PLAYERS.indexOf(playerId)] };
    const room = () => resolveRoom(state.marketAccounts, playerId, profile.academyRoom);
    const deed = { state, playerId, body, now, lang: "fr", mayEnd: true, profile, room };
    // Equipment and quest actions take just the deed. The remaining actions are those of the
    // counter, which also need the player's school.
    const act = { ...equipActions, ...questActions }[action];
    try {
      const result = act ? act(deed) : counterActions[action]!(deed, schoolOf(state, playerId)!);
      if (!result?.alreadyApplied) applied.push(body.requestId);
    } catch (error) {
      // A refusal is an expected result, and its draft is dropped so that the stored state stays
      // as it was. An error of another kind makes the test fail.
      if (!isProblem(error)) throw error;
      return;
    }
    // Frozen before it is stored, so that a later action that writes to the stored state instead
    // of its own draft throws at once.
    freezeDeep(state);
    world.state = state;
  };

  return {
    world,
    applied,
    /** Sends a request with the state known to this device. */
    request(player: number, device: number, action: string, body: UnknownRecord) {
      const { id } = world.state.schools[0]!;
      const playerId = PLAYERS[player]!;
      // `sent` grows with each new request, so the number makes the id unique. A repetition
      // through `sendAgain` keeps the old one.
      const requestId = `${action}:${sent.length}`;
      const room = devices[player]![device];
      // Spreading undefined gives an empty object, so a player without an account gets the
      // revision 0.
      const { cosmeticRevision = 0 } = {
        ...world.state.marketAccounts.find((account) => account.playerId === playerId),
      } as { cosmeticRevision?: number };
      // The school revision is the one this device last saw and may be outdated, whereas the
      // cosmetic revision is read from the current state.
      const shown = { schoolId: id, schoolRevision: seen[player]![device], expectedRevision: cosmeticRevision };
      sent.push({ playerId, action, body: { ...shown, room, requestId, ...body } });
      send(sent.at(-1)!);
    },
    sendAgain(place: number) {
      // The remainder turns any number into a valid place: with 3 requests sent, 7 repeats the one
      // at index 1. Before the first request nothing happens.
      if (sent.length) send(sent[place % sent.length]!);
    },
    sync(player: number, device: number) {
      const { state, synced } = world;
      // Settles the stored, the synchronised and the device's room into one, which then replaces
      // the latter two.
      const room = resolveRoom(state.marketAccounts, PLAYERS[player]!, synced[player], devices[player]![device])!;
      synced[player] = room;
      devices[player]![device] = room;
      seen[player]![device] = state.schools[0]!.revision;
    },
    /** Changes the room on one device without synchronising it. */
    play(player: number, device: number) {
      const room = devices[player]![device]!;
      // Only the copy on this device advances; the synchronised room stays behind until `sync`.
      devices[player]![device] = { ...room, revision: room.revision + 1, updatedAt: room.updatedAt + 1 };
    },
    restart() {
      // The trip through JSON leaves just what can be stored, and `checkState` must accept the
      // result. Receipts that existed only in memory would be lost here, and repeated requests
      // would then count twice.
      world.state = checkState(JSON.parse(JSON.stringify(world.state)));
      freezeDeep(world.state);
    },
  };
}

const addAll = (total: Counts, counts: Readonly<Counts>) => {
  for (const [id, count] of Object.entries(counts)) add(total, id, count);
};

/**
 * Compares what left the rooms with what arrived. Each deposited thing must be found once: in the
 * stock, in a completed order or in a part of a grand quest. The tokens are checked afterwards for
 * each account.
 */
function checkBalance({ schools: [school], marketAccounts }: AcademyState): void {
  const [given, received]: [Counts, Counts] = [{}, {}];
  for (const { room } of marketAccounts) addAll(given, WORKSHOP.deposits(room));
  const { market, grandQuests } = school!;
  addAll(received, market.stock);
  // Rebuilds the completed orders from their number alone: with 2 completed and none repeated, the
  // requirements of the orders 0 and 1 are added.
  for (let n = 0; n < market.completed + (market.repeatCompleted ?? 0); n++) addAll(received, orderAt(n)!.requirements);
  for (const { opening, final } of Object.values(grandQuests.quests))
    for (const part of [opening, final]) addAll(received, part);
  expect(received).toEqual(given);
  for (const account of marketAccounts) {
    // An account may lack the list of owned things; it must then have spent nothing.
    const owned = "owned" in account ? account.owned : [];
    expect(amountOf(market.spent, account.playerId)).toBe(sum(owned.map((id) => reward(id)!.cost)));
  }
}

const of = (values: readonly string[]) => fc.constantFrom(...values);
/**
 * Each step carries values for all actions, and an action uses those it needs. The weights are 5,
 * 3 and, by default, 1, so about 5 of 9 steps deposit things or fulfil orders. In 300 steps that
 * is about 167, enough to fill a stock that other actions can draw on.
 */
const step = fc.record({
  player: fc.nat(PLAYERS.length - 1),
  device: fc.nat(DEVICES - 1),
  recipeId: of(RECIPES),
  quantity: fc.integer({ min: 1, max: 2 }),
  itemId: of(["fern", "starlamp", ""]),
  questId: of(["exhibition", "observatory"]),
  choice: of(["garden", "stars", "precision", "wonder"]),
  place: fc.nat(),
  action: fc.oneof(
    { weight: 5, arbitrary: of(["market-deposit", "market-fulfill"]) },
    { weight: 3, arbitrary: of(["quest-contribute", "sendAgain", "sync"]) },
    of(["market-buy", "market-equip", "market-upgrade", "quest-vote", "quest-resolve", "play", "restart"]),
  ),
});

it("counts every thing and every token once, with repeated and late requests and restarts", () => {
  // Collected over all runs, because a single random run need not reach every main action.
  const reached: Counts = {};
  fc.assert(
    fc.property(fc.array(step, { minLength: 300, maxLength: 300 }), (steps) => {
      const school = openWorld();
      for (const { player, device, action, place, ...body } of steps) {
        if (action === "sendAgain") school.sendAgain(place);
        else if (action === "restart") school.restart();
        else if (action === "sync" || action === "play") school[action](player, device);
        else {
          // The first device of each player is always synchronised.
          if (device === 0) school.sync(player, device);
          // The kind depends on the action: an upgrade concerns the counter, the other requests
          // get "decor".
          school.request(player, device, action, { ...body, kind: action === "market-upgrade" ? "counter" : "decor" });
        }
      }
      checkBalance(school.world.state);
      // A set drops duplicates, so equal sizes mean that no request took effect twice.
      expect(new Set(school.applied).size).toBe(school.applied.length);
      // Counts by action: "market-deposit:17" is added under "market-deposit".
      for (const id of school.applied) add(reached, String(id).split(":")[0]!, 1);
    }),
    // fast-check would search long for a smaller example.
    { numRuns: 8, interruptAfterTimeLimit: 20_000 },
  );
  // Makes sure that the main actions succeeded at least once.
  const some = expect.any(Number);
  expect(reached).toMatchObject({ "market-deposit": some, "market-fulfill": some, "quest-contribute": some });
});
