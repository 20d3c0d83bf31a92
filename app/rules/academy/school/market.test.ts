/*
 * Plays whole sequences of deposits, deliveries, upgrades and purchases through
 * `AcademyMarketRules` and compares the totals. `after` unwraps each accepted result, so the steps
 * can be chained and the record is validated on the way. `deliver` builds on it to complete one
 * order, which lets the longer tests reach the renewable orders and the archive.
 */
import { expect, it } from "vitest";
import type { SchoolMarket } from "./market-record.ts";
import { AcademyMarketRules as rules } from "./market-rules.ts";

/** Player ids can equal names that every object inherits. */
const PUPILS = ["ada", "toString", "valueOf"];

/**
 * Comparing the error text first makes a failed step show its reason.
 */
function after<Result extends { ok: boolean; market: SchoolMarket | null; error: string }>(result: Result) {
  expect(result.error).toBe("");
  expect(rules.valid(result.market)).toBe(true);
  return result.market!;
}

/** The pupils deposit the missing things in turn, then the order is delivered. */
function deliver(market: SchoolMarket): SchoolMarket {
  // Starting from the number of completed orders varies who deposits first during the campaign.
  // Afterwards the number stays at 12, so each order starts with "ada".
  let turn = market.completed;
  for (const [recipeId, count] of Object.entries(rules.view(market, "ada")!.nextOrder!.missing))
    for (let i = 0; i < count; i++) {
      const playerId = PUPILS[turn++ % PUPILS.length]!;
      // Single things keep each deposit below the maximum of 10.
      market = after(rules.deposit(market, { playerId, recipeId, quantity: 1 }));
    }
  return after(rules.fulfill(market));
}

const total = (amounts: object) => Object.values(amounts).reduce((sum, amount) => sum + amount, 0);

it("earns the expected tokens through the campaign and the renewable orders", () => {
  let market = rules.create();
  for (let n = 0; n < 12; n++) market = deliver(market);
  // The twelfth delivery leaves the record in format 1; the next deposit changes it to format 2.
  expect(market).toMatchObject({ format: 1, reputation: 31, treasury: 376, completed: 12 });
  expect(total(market.credits)).toBe(394);
  expect(rules.view(market, "ada")).toMatchObject({
    nextOrder: { id: "repeat-1-greenhouse-supplies", requirements: { compass: 2, bridge: 1 } },
    depositCapacity: { compass: 20, prism: 20, bridge: 20, clock: 20 },
  });

  // Six renewable orders in three tiers make 18, one full round. Each adds 1 reputation, so 31
  // becomes 49, and of the 30 sales the oldest 6 move to the archive.
  for (let n = 0; n < 18; n++) market = deliver(market);
  expect(market).toMatchObject({
    format: 2,
    reputation: 49,
    treasury: 820,
    repeatCompleted: 18,
    archive: { orders: 6 },
  });
  expect(market.sales).toHaveLength(24);
  expect(total(market.credits)).toBe(394 + 648);
  // Index 20 is renewable order 8 counted from 0: the third template in its second tier, which
  // pays 6 + 2 = 8 tokens per thing.
  expect(rules.orderAt(20)).toMatchObject({
    ...{ id: "repeat-9-travellers-clock", requirements: { clock: 3, prism: 1 }, treasuryReward: 24, creditsPerItem: 8 },
  });
});

it("takes things from all owners in proportion, and the remainder in the order of their names", () => {
  let market = rules.create();
  // b deposits first, so the extra thing taken from a shows that the names decide and not the
  // order of deposits.
  for (const playerId of ["b", "a"])
    market = after(rules.deposit(market, { playerId, recipeId: "compass", quantity: 2 }));
  const sold = rules.fulfill(market);
  expect(after(sold)).toMatchObject({ stock: { compass: 1 }, contributors: { compass: { b: 1 } } });
  // Four tokens per thing: a gave two and b gave one.
  expect(sold.sale).toEqual({
    ...{ orderId: "first-outing", totalItems: 3, treasury: 12, reputation: 1, credits: { a: 8, b: 4 } },
  });
});

const deposits = (market: unknown, recipeId: string, quantity: number) =>
  rules.deposit(market, { playerId: "ada", recipeId, quantity });

it("refuses without changing the counter", () => {
  // Nine compasses fit the needs of the campaign, but nine more do not.
  const market = after(deposits(rules.create(), "compass", 9));
  const { ERRORS } = rules;
  for (const [{ ok, market: kept, error }, reason] of [
    [deposits(market, "compass", 9), ERRORS.excess],
    [deposits(market, "compass", 0), ERRORS.deposit],
    [deposits(market, "compass", 11), ERRORS.deposit],
    [deposits(market, "orrery", 1), ERRORS.deposit],
    [rules.deposit(market, { playerId: "~school", recipeId: "compass", quantity: 1 }), ERRORS.deposit],
    [rules.upgrade(market, { kind: "counter" }), ERRORS.reputation],
    [rules.spend(market, { playerId: "ada", itemId: "fern" }), ERRORS.credits],
    [rules.fulfill(after(rules.fulfill(market))), ERRORS.missing],
  ] as const) {
    expect({ ok, error }).toEqual({ ok: false, error: reason });
    // The last case has already delivered one order, so its record rightly differs from `market`.
    if (reason !== ERRORS.missing) expect(kept).toEqual(market);
  }
  // Without any delivery the treasury must be 0. An invalid record is not handed back.
  expect(rules.fulfill({ ...market, treasury: 5 })).toEqual({ ok: false, market: null, error: ERRORS.invalid });
});

it("lets a pupil spend tokens once, and keeps all totals when the pupil is deleted", () => {
  // Three of the five compasses are sold for 12 tokens, and two stay in the reserve.
  const sold = after(rules.fulfill(after(deposits(rules.create(), "compass", 5))));
  const bought = rules.spend(sold, { playerId: "ada", itemId: "fern" });
  const market = after(bought);
  expect(bought.item?.name).toBe("Fougère des découvertes");
  // The purchase takes exactly the whole balance, while the earned total stays at 12.
  expect(rules.view(market, "ada")).toMatchObject({ personalCredits: 0, personalEarnedCredits: 12 });
  expect(rules.spend(market, { playerId: "ada", itemId: "starlamp" }).error).toBe(rules.ERRORS.credits);

  const forgotten = after(rules.forgetPlayer(market, "ada"));
  expect(JSON.stringify(forgotten)).not.toContain("ada");
  expect(forgotten).toMatchObject({ credits: { "~school": 12 }, contributors: { compass: { "~school": 2 } } });
});

it("rejects a record with any changed number", () => {
  let market = rules.create();
  for (let n = 0; n < 14; n++) market = deliver(market);
  // The monument and the deposit give more fields a value above 0, so that the check below also
  // covers them.
  market = after(deposits(after(rules.upgrade(market, { kind: "monument" })), "clock", 2));
  const text = JSON.stringify(market);
  // Only digits right after a colon are numbers of the record; those inside order ids stay
  // untouched.
  const numbers = [...text.matchAll(/(?<=:)\d+/g)];
  // Keeps the test from passing on an almost empty list.
  expect(numbers.length).toBeGreaterThan(80);
  const believed = numbers.filter(({ 0: number, index }) => {
    // Raises a single number by 1 and leaves the rest of the text as it is.
    const forged = `${text.slice(0, index)}${Number(number) + 1}${text.slice(index + number.length)}`;
    return rules.valid(JSON.parse(forged));
  });
  // On failure the list shows the text around each number whose change went unnoticed.
  expect(believed.map(({ index }) => text.slice(index - 20, index + 3))).toEqual([]);
});
