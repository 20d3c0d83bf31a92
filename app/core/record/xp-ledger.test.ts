/*
 * Checks that gains of experience count once although requests and replies may be lost, repeated
 * or late. A round trip goes from `payload` on the device through `accept`, which plays the room
 * server, to `mergeClient`, which removes the acknowledged gains. The first test runs random
 * sequences of such trips and compares the result with a simple sum. The others fix single rules
 * of the device and of the server.
 */
import fc from "fast-check";
import { describe, expect, it } from "vitest";
import { type LedgerSnapshot, ExperienceLedger as ledger, type ServerLedger } from "./xp-ledger.ts";

const ownerId = "player_abc";
const device = (xp = 0) => ({ profile: { playerId: ownerId }, stats: { xp } as Record<string, unknown> });
const event = (id: string, delta = 10, bonusKey?: string) => ({ id, delta, ...(bonusKey && { bonusKey }) });
const upload = (events: unknown[], more = {}) => ({ schema: 1, ownerId, baseXp: 0, epoch: "", events, ...more });
const accept = (previous: unknown, payload: unknown, legacyXp = 0) =>
  ledger.acceptServer(previous, payload, { ownerId, legacyXp });

describe("whatever the order of devices, retries and lost replies", () => {
  // The small ranges make several devices report the same game or the same daily bonus, which must
  // not count twice.
  const gain = fc.oneof(
    fc.record({ game: fc.integer({ min: 0, max: 30 }) }),
    fc.record({ day: fc.integer({ min: 0, max: 3 }) }),
  );
  const step = fc.record({
    who: fc.integer({ min: 0, max: 2 }),
    gain: fc.option(gain),
    net: fc.constantFrom("offline", "upload lost", "reply lost", "reply late", "ok", "late replies arrive"),
    yearPasses: fc.nat(9).map((chance) => chance === 0),
  });

  it("every device ends at the same total: each game once, each bonus once", () => {
    fc.assert(
      fc.property(fc.array(step, { maxLength: 80 }), fc.integer({ min: 0, max: 900 }), (steps, before) => {
        // Two devices hold the old total and one starts empty. The server gets the same total as
        // `legacyXp`, and yet it may appear only once in the sum.
        const devices = [device(before), device(before), device()];
        const late: LedgerSnapshot[][] = [[], [], []];
        // A map, so that a game reported by several devices is expected once.
        const earned = new Map<string, number>();
        let server: ServerLedger | undefined;

        const send = (who: number, net: string) => {
          const payload = ledger.payload(devices[who]!);
          if (net === "upload lost") return;
          // The copies share no objects with the sender, as after a real request. A copied ledger
          // is also unknown to `acceptServer`, which then reads and checks it in full, whereas
          // `play` passes the same object on and skips that.
          const answer = accept(structuredClone(server), structuredClone(payload), before);
          expect(answer.ledger.xp).toBeGreaterThanOrEqual(server?.xp ?? 0);
          server = answer.ledger;
          if (net === "reply late") late[who]!.push(answer.snapshot);
          if (net === "ok") ledger.mergeClient(devices[who]!, answer.snapshot);
        };

        /** A device with many games: the gains sent by the other devices are then far in the past. */
        const play = (year: number) => {
          // Five batches of 128 give 640 names. Only the latest 500 stay in full, so earlier ones
          // must be found in the folded part.
          for (let part = 0; part < 5; part++) {
            const events = Array.from({ length: 128 }, (_, i) => event(`game:${year}-${part}-${i}`, 1));
            server = accept(server, upload(events), before).ledger;
          }
          earned.set(`year:${year}`, 640);
        };

        for (const [i, { who, gain, net, yearPasses }] of steps.entries()) {
          if (yearPasses) play(i);
          if (gain && "game" in gain) {
            ledger.credit(devices[who]!, gain.game, { id: `game:${gain.game}` });
            earned.set(`game:${gain.game}`, gain.game);
          } else if (gain) {
            // Each device gives the event its own id. Only the key shows that it is the same bonus.
            ledger.credit(devices[who]!, 20 + gain.day, { bonusKey: `daily-login:${gain.day}` });
            earned.set(`day:${gain.day}`, 20 + gain.day);
          }
          // The stored replies arrive newest first, so an older revision must not undo a newer
          // one.
          if (net === "late replies arrive")
            for (const snapshot of late[who]!.splice(0).reverse()) ledger.mergeClient(devices[who]!, snapshot);
          else if (net !== "offline") send(who, net);
        }
        // The first round brings the pending gains of each device to the server. The second is
        // needed because the devices that sent first do not know the gains of the later ones yet.
        for (const who of [0, 1, 2, 0, 1, 2]) send(who, "ok");

        const total = [...earned.values()].reduce((a, b) => a + b, before);
        expect(server!.xp).toBe(total);
        for (const record of devices) {
          expect(record.stats.xp).toBe(total);
          expect(ledger.pendingCount(record)).toBe(0);
        }
      }),
      { numRuns: 500 },
    );
  });
});

it("gains and synchronisation still work when the total has reached its maximum", () => {
  // One below the maximum: the gain is still reported as 10, but the total grows by only 1.
  const record = device(Number.MAX_SAFE_INTEGER - 1);
  expect(ledger.credit(record, 10)).toBe(10);
  const { snapshot } = accept(undefined, ledger.payload(record));
  expect([ledger.mergeClient(record, snapshot), record.stats.xp]).toEqual([true, Number.MAX_SAFE_INTEGER]);
});

describe("on the device", () => {
  it("accepts a bonus of 0 and then refuses the same bonus with another id", () => {
    const record = device(50);
    // A bonus of 0 points still leaves a pending entry, whose key and id block the next two calls.
    expect(ledger.credit(record, 0, { id: "xp:1", bonusKey: "daily-login:2026-01-07" })).toBe(0);
    expect(ledger.credit(record, 30, { id: "xp:2", bonusKey: "daily-login:2026-01-07" })).toBe(0);
    expect(ledger.credit(record, 30, { id: "xp:1" })).toBe(0);
    expect([ledger.pendingCount(record), ledger.getTotal(record)]).toEqual([1, 50]);
  });

  // The gain is checked before it joins the pending ones. `__proto__` and `constructor` contain
  // only permitted characters but are reserved names.
  it.each([
    [1_000_001, {}, "invalid event"],
    [2.5, {}, "invalid event"],
    [-1, {}, "invalid event"],
    [1, { id: "x".repeat(257) }, "invalid event"],
    [1, { id: "__proto__" }, "invalid event"],
    [1, { id: "a b" }, "invalid event"],
    [1, { bonusKey: "constructor" }, "invalid bonus key"],
  ])("refuses a gain of %s with %j and keeps the total", (amount, options, reason) => {
    const record = device(7);
    expect(() => ledger.credit(record, amount, options)).toThrow(`XP ledger: ${reason}`);
    expect([record.stats.xp, ledger.pendingCount(record)]).toEqual([7, 0]);
  });

  it("sends 200 gains in two passes, oldest first", () => {
    const record = device();
    for (let i = 0; i < 200; i++) ledger.credit(record, 1, { id: `game:${i}` });
    const first = accept(undefined, ledger.payload(record));
    // An upload holds 128 gains, so `game:0` to `game:127` are acknowledged and 72 remain. The
    // total stays 200: 128 confirmed and 72 pending.
    expect(first.snapshot.ackedIds.slice(-1)).toEqual(["game:127"]);
    expect(ledger.mergeClient(record, first.snapshot)).toBe(true);
    expect([ledger.pendingCount(record), record.stats.xp]).toEqual([72, 200]);
    expect(ledger.payload(record).events[0]).toEqual(event("game:128", 1));
  });

  // Only a lower revision is refused, not an equal one. 129 acknowledgements are one more than a
  // batch can contain.
  it.each([
    ["an older revision", { revision: 4 }, false],
    ["the same revision", { revision: 5 }, true],
    ["another history of the server", { epoch: "epoch:other" }, false],
    ["another player", { ownerId: "player_other" }, false],
    ["too many acknowledgements", { ackedIds: Array(129).fill("xp:1") }, false],
  ])("meets a snapshot with %s", (_, change, applied) => {
    const record = device();
    const snapshot = { schema: 1, ownerId, epoch: "epoch:1", revision: 5, confirmedXp: 40, ackedIds: [] };
    ledger.mergeClient(record, snapshot);
    const before = structuredClone(record);
    expect(ledger.mergeClient(record, { ...snapshot, confirmedXp: 60, ...change })).toBe(applied);
    if (!applied) expect(record).toEqual(before);
  });

  it("keeps an old total until the server has seen it", () => {
    const record = device(900);
    const snapshot = { schema: 1, ownerId, epoch: "epoch:1", revision: 1, confirmedXp: 800, ackedIds: [] };
    // Accepting 800 here would lose 100 points. The next upload carries 900 as `baseXp` and raises
    // the server first.
    expect(ledger.mergeClient(record, snapshot)).toBe(false);
    expect(record.stats.xp).toBe(900);
  });

  it.each([
    [{ ownerId: "player_other" }, "invalid client owner"],
    [{ confirmedXp: "12" }, "invalid client checkpoint"],
    [{ epoch: null }, "invalid client epoch"],
    [{ pending: {} }, "invalid event batch"],
    [{ pending: [event("xp:1"), event("xp:1")] }, "duplicate event in batch"],
  ])("refuses a stored ledger with %j", (change, reason) => {
    const record = device();
    record.stats.xpLedger = { ...ledger.ensureClient(record), ...change };
    expect(() => ledger.ensureClient(record)).toThrow(`XP ledger: ${reason}`);
  });
});

describe("on the server", () => {
  it("raises the balance to old totals and never adds them", () => {
    // The larger of 500 and 300 becomes the balance, and the gain makes it 530. Plain objects
    // inherit `toString`, so the lookup must look at own names only.
    const first = accept(undefined, upload([event("toString", 30)], { baseXp: 500 }), 300);
    expect([first.ledger.xp, first.ledger.revision]).toEqual([530, 1]);
    const again = accept(first.ledger, upload([event("toString", 30)], { baseXp: 500 }), 300);
    expect(again.ledger).toEqual(first.ledger);
    // A known gain is acknowledged again, otherwise a device whose reply was lost would keep
    // sending it.
    expect(again.snapshot.ackedIds).toEqual(["toString"]);
  });

  it("keeps years of gains in little room, and still knows each of them", () => {
    const names = (kind: string, count: number) => Array.from({ length: count }, (_, i) => `${kind}:${i}`);
    const [games, days] = [names("game:classic", 12_000), names("daily-login", 2000)];
    const mark = (list: string[]) => Object.fromEntries(list.map((name) => [name, true]));
    // All names are stored in full.
    const stored = { schema: 1, ownerId, epoch: "epoch:1", revision: 900, xp: 5000 };
    // Reading this ledger folds 11,500 games and 1,500 bonuses, which is below the limit of
    // 20,000.
    const old = { ...stored, receipts: mark(games), bonusKeys: mark(days) };
    const { ledger: kept } = accept(old, upload([event("game:classic:new", 7)]));
    expect(kept).toMatchObject({ xp: 5007, revision: 901 });
    expect(JSON.stringify(kept).length).toBeLessThan(175_000);
    for (let at = 0; at < games.length; at += 128) {
      const again = games.slice(at, at + 128).map((id) => event(id));
      // The same object comes back only if no gain was new.
      expect(accept(kept, upload(again)).ledger).toBe(kept);
    }
    for (let at = 0; at < days.length; at += 128) {
      // These ids were never counted, so only the bonus key can show the repetition.
      const again = days.slice(at, at + 128).map((day, i) => event(`xp:${i}`, 9, day));
      expect(accept(kept, upload(again)).ledger).toBe(kept);
    }
  });

  it.each([
    [upload(Array.from({ length: 129 }, (_, i) => event(`xp:${i}`))), "invalid event batch"],
    [upload([event("xp:1"), event("xp:1")]), "duplicate event in batch"],
    [upload([], { ownerId: "player_other" }), "invalid payload owner"],
    [upload([], { baseXp: -1 }), "invalid migration checkpoint"],
    [upload([], { epoch: "epoch:lost" }), "server epoch changed"],
  ])("refuses an upload (%#)", (payload, reason) => {
    const { ledger: stored } = accept(undefined, upload([]));
    const before = structuredClone(stored);
    expect(() => accept(stored, payload)).toThrow(`XP ledger: ${reason}`);
    // A refused request must leave the stored ledger unchanged, so that the account can go on with
    // it.
    expect(stored).toEqual(before);
  });
});
