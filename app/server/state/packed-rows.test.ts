/*
 * Runs random series of changes, saves and restarts on a real state folder and compares the table
 * of accounts with a plain map after each step. Both get the same changes, so a difference means
 * that packing, saving or loading has lost one. A second test reads many long accounts and then
 * checks through their property descriptors that the games are still packed.
 */
import fc from "fast-check";
import { expect, test, vi } from "vitest";
import type { ServerContext } from "../server-context.ts";
import { createServerTables } from "../server-state.ts";
import { emptyFolder } from "../testing.ts";
import type { AccountEntry } from "./account-records.ts";
import { loadRankingsFromDisk } from "./state-file.ts";
import { createStateWriter } from "./state-writer.ts";

type Account = AccountEntry & {
  _syncedProfile: { historique: { score: number }[]; school: string; [more: string]: unknown };
};

/**
 * The 200 games alone take 2691 bytes as JSON, more than the 2048 of `PACK_FROM_BYTES`. Each call
 * builds new objects, so changing one account never affects another.
 */
const account = (): Account => ({
  ...{ playerName: "Léa", elo: 1000, wins: 0, losses: 0, lastPlayedAt: "2026-03-04T12:00:00.000Z", nationality: "" },
  tokenHashes: ["a"],
  _syncedProfile: { school: "Ferry", historique: Array.from({ length: 200 }, (_, score) => ({ score })), xp: 1 },
});

let time = 0;
/** Time increases with every write, because a journal's name is the hash of its state file, which contains the time. */
const open = (dataDir: string, journalFrom: number) => {
  const server = { ...createServerTables(), dataDir, now: () => ++time } as ServerContext;
  return { server, ...createStateWriter(server, loadRankingsFromDisk(server), journalFrom) };
};

/** Changes that a route may make to an account. */
const changes: ((entry: Account, n: number) => unknown)[] = [
  (entry, n) => entry._syncedProfile.historique.push({ score: n }),
  (entry, n) => (entry.elo = n),
  (entry, n) => (entry.tokenHashes = [...entry.tokenHashes!, String(n)]),
  (entry, n) => (entry._syncedProfile.school = String(n)),
  (entry, n) => (entry._syncedProfile.cards = { n }),
  (entry) => delete (entry._syncedProfile as Partial<Account["_syncedProfile"]>).cards,
  (entry, n) => (entry._xpLedger = { n }),
  (entry) => delete entry._xpLedger,
  (entry, n) => (entry._syncedProfile = { ...entry._syncedProfile, n }),
  (entry, n) => (entry._syncedProfile = { ...account()._syncedProfile, school: String(n) }),
];

/**
 * "look" matches no branch below: such a step only makes the comparison, which reads all rows
 * without changing them.
 */
const step = fc.record({
  how: fc.constantFrom("get", "at once", "each", "look", "save", "save whole", "restart"),
  id: fc.constantFrom("a", "b"),
  change: fc.nat(changes.length - 1),
  n: fc.nat(9),
});

test("an account always contains its last change, in memory and on disk, however long it was not used", async () => {
  vi.spyOn(console, "log").mockReturnValue();
  const run = async (steps: (typeof step extends fc.Arbitrary<infer Step> ? Step : never)[]) => {
    const dataDir = emptyFolder();
    let state = open(dataDir, 1);
    const wanted = new Map([..."ab"].map((id) => [id, account()]));
    for (const id of wanted.keys()) state.server.rankings.set(id, account());
    await state.saveRankings();
    // The added restart makes each series end with a comparison of what was loaded from disk.
    for (const { how, id, change, n } of [...steps, { how: "restart", id: "a", change: 0, n: 0 }]) {
      const { rankings } = state.server;
      const work = (entry: unknown) => changes[change]!(entry as Account, n);
      // The row must count as taken here. Otherwise its accessor would return the list of a parsed
      // copy, and a game pushed to it would be lost.
      if (how === "get") work(rankings.get(id));
      if (how === "at once") rankings.atOnce(() => work(rankings.get(id)));
      if (how === "each")
        rankings.changeEach((entry, key) => {
          if (key === id) work(entry);
          // Tells the table whether this row was changed; the other one is only passed.
          return key === id;
        });
      if (["get", "at once", "each"].includes(how)) work(wanted.get(id));
      if (how === "save") await state.saveRankings();
      if (how === "save whole") await state.writeRankingsSnapshot();
      // Simulates a minute without requests.
      if (how.startsWith("save")) rankings.handedOut.clear();
      if (how === "restart") {
        await state.saveChanges();
        state = open(dataDir, 1);
      }
      // Cloning calls the accessors of packed rows, which leaves plain values to compare. The
      // order of the accounts counts too.
      expect(structuredClone([...state.server.rankings])).toEqual([...wanted]);
    }
  };
  const idle = { id: "a", change: 0, n: 0 };
  // Account b gets a new profile after the rows were written, and is written again. Then
  // `changeEach` adds a game to a and passes b, whose school must still be "0".
  const isPassedWhileTaken = [
    ...[
      { ...idle, how: "save" },
      { ...idle, how: "save whole" },
    ],
    ...[
      { how: "get", id: "b", change: 9, n: 0 },
      { ...idle, how: "save whole" },
      { ...idle, how: "each" },
    ],
  ];
  await fc.assert(fc.asyncProperty(fc.array(step, { maxLength: 12 }), run), {
    examples: [[isPassedWhileTaken]],
    numRuns: 40,
    interruptAfterTimeLimit: 20_000,
  });
});

test("reading all accounts does not keep the games of all of them in memory", async () => {
  vi.spyOn(console, "log").mockReturnValue();
  const dataDir = emptyFolder();
  const first = open(dataDir, 1);
  for (let i = 0; i < 50; i++) first.server.rankings.set(`p${i}`, account());
  await first.saveRankings();
  // Opened again, so that the rows come from the stored texts and not from the objects set above.
  const { rankings } = open(dataDir, 1).server;
  // A descriptor shows a member without calling its getter: packed games have `get` and no
  // `value`.
  const gamesOf = (entry: AccountEntry) => Object.getOwnPropertyDescriptor(entry._syncedProfile, "historique")!;
  for (const entry of rankings.values()) expect(entry._syncedProfile!.historique).toHaveLength(200);
  // The games are defined, so the callback reads them but reports false for each row.
  rankings.changeEach((entry) => entry._syncedProfile!.historique === undefined);
  expect([...rankings.values()].filter((entry) => gamesOf(entry).value)).toEqual([]);
});
