// A school whose server is killed repeatedly, and which loses every third reply.
import { type ChildProcess, spawn } from "node:child_process";
import { once } from "node:events";
import { readFileSync } from "node:fs";
import { join } from "node:path";
import { setTimeout as pause } from "node:timers/promises";
import { expect, onTestFinished, test, vi } from "vitest";
import { AcademyRules } from "../app/rules/academy/room/academy-rules.ts";
import { idsOf, sum } from "../app/rules/academy/values.ts";
import { checkState } from "../app/server/academy/school-check.ts";
import { enrol, stockedRoom } from "../app/server/academy/testing.ts";
import { emptyFolder, freePort } from "../app/server/testing.ts";

/**
 * Also the lower bound for confirmed deposits at the end of the test.
 */
const KILLS = 10;
/**
 * The wait below asks for more than this number, so at least ten further replies arrive before
 * each kill.
 */
const ANSWERS_BETWEEN = 9;
const PLAYERS = ["ada", "bo", "cy"];

/** Starts the room server as a separate process. */
async function openServer(dataDir: string) {
  // Chosen once and kept for every restart, so that repeated requests find the new process at the
  // same address.
  const port = await freePort();
  const env = { ...process.env, HOST: "127.0.0.1", PORT: `${port}`, TALLYFOX_DATA_DIR: dataDir, ADMIN_TOKEN: "x" };
  let running: ChildProcess;
  const start = async () => {
    running = spawn(process.execPath, ["dist/server.mjs"], { env, stdio: "ignore" });
    // Any HTTP reply ends the wait, since fetch rejects only while nothing answers on the port.
    await vi.waitFor(() => fetch(`http://127.0.0.1:${port}/`), { interval: 20 });
  };
  const kill = async () => {
    // The listener must exist before the signal is sent, otherwise the exit could be missed and
    // the wait would not end.
    const ended = once(running, "exit");
    running.kill("SIGKILL");
    await ended;
  };
  // The function reads `running` when the test finishes, so it ends the process started last, even
  // after a failed test.
  onTestFinished(() => void running.kill("SIGKILL"));

  // An object rather than a number, so that the test sees the count rise while requests run.
  const received = { answers: 0 };
  /** Repeats the request until a reply arrives. */
  async function post(path: string, body: unknown): Promise<{ status: number; body: Record<string, unknown> }> {
    // A failed connection or a reply cut off by a kill leads to the catch block. The same body is
    // then sent again.
    while (true)
      try {
        const response = await fetch(`http://127.0.0.1:${port}${path}`, { method: "POST", body: JSON.stringify(body) });
        const answer = { status: response.status, body: (await response.json()) as Record<string, unknown> };
        // Replies 1 and 2 are returned, and reply 3 is dropped although the server has handled the
        // request. Dropped replies count in `answers` too.
        if (++received.answers % 3) return answer;
      } catch {
        await pause(10);
      }
  }
  await start();
  return { start, kill, post, received };
}

test("things and tokens stay consistent while the server is killed repeatedly", async () => {
  const dataDir = emptyFolder();
  const { start, kill, post, received } = await openServer(dataDir);
  const players = await Promise.all(PLAYERS.map((id) => enrol(post, id, stockedRoom(id, 90))));
  const { school } = await players[0]!("create", { name: "Une", alias: "Ami" });
  let isOver = false;

  /** Deposits, sells and buys as far as possible. Returns the number of confirmed actions by kind. */
  async function play(player: (typeof players)[number], place: number) {
    const done = { "market-deposit": 0, "quest-contribute": 0, "market-fulfill": 0, "market-buy": 0 };
    let view = await player("join", { code: school!.code, alias: "Ami" });
    // The flag is read only between actions, so the last action still gets its reply and is
    // counted before the loop ends.
    for (let n = 0; !isOver; n++) {
      // After a refusal the player loads the current state.
      if (!view.school) view = await player("guild-cancel");
      const { id: schoolId, revision: schoolRevision, market } = view.school!;
      const canBuy = market.personalCredits >= 12 && !view.personal.owned.includes("fern");
      // Rounds 0, 5, 10 and so on give to the quest, the others to the market.
      const gift = n % 5 ? "market-deposit" : "quest-contribute";
      // Selling comes first, then buying, and a gift is made only when neither is possible.
      const action = market.nextOrder?.ready ? "market-fulfill" : canBuy ? "market-buy" : gift;
      const recipeId = Object.keys(market.depositCapacity).find((id) => market.depositCapacity[id]! > 0);
      // The identifier is new for each round of each player, such as 1:4, but `post` repeats it
      // unchanged after a lost reply.
      view = await player(action, {
        ...{ schoolId, schoolRevision, requestId: `${place}:${n}`, room: view.marketRoom },
        ...{ recipeId, quantity: 1, questId: "exhibition", itemId: "fern" },
      });
      if (view.status === 200) done[action]++;
    }
    return done;
  }

  // Not awaited here, because the players must act while the server is being killed.
  const playing = players.map(play);
  for (let n = 0; n < KILLS; n++) {
    const enough = received.answers + ANSWERS_BETWEEN;
    await vi.waitFor(() => expect(received.answers).toBeGreaterThan(enough), { interval: 5 });
    // The random pause lets the kill fall at different moments of the server's work.
    await pause(Math.random() * 15);
    await kill();
    await start();
  }
  // Set after the last restart, so that requests still under way can reach a running server.
  isOver = true;
  const done = await Promise.all(playing);
  await kill();

  // `checkState` compares the stock, sales and tokens of the counter.
  const state = checkState(JSON.parse(readFileSync(join(dataDir, "academy-schools.json"), "utf8")));
  const [{ market, grandQuests }] = state.schools as [(typeof state.schools)[number]];
  const total = (action: keyof (typeof done)[number]) => sum(done.map((own) => own[action]));
  expect(total("market-deposit")).toBeGreaterThan(KILLS);
  // Each deposit brings one thing, which is either still in stock or part of a sale.
  expect(sum(Object.values(market.stock)) + sum(market.sales.map(({ totalItems }) => totalItems))).toBe(
    total("market-deposit"),
  );
  expect(market.sales).toHaveLength(total("market-fulfill"));
  expect(sum(Object.values(grandQuests.quests["exhibition"]!.opening))).toBe(total("quest-contribute"));
  for (const [place, playerId] of PLAYERS.entries()) {
    const own = done[place]!;
    const account = state.marketAccounts.find((one) => one.playerId === playerId);
    const given = AcademyRules.WORKSHOP.deposits(account?.room);
    // Market and quest gifts both leave the player's room, so their sum must match what the room
    // has given.
    expect(sum(idsOf(AcademyRules.WORKSHOP.RECIPES).map((id) => given[id]!))).toBe(
      own["market-deposit"] + own["quest-contribute"],
    );
    // The lamp-like count is by item: one purchase costs 12 credits, and no purchase leaves no
    // entry, hence the zero.
    expect(market.spent?.[playerId] ?? 0).toBe(own["market-buy"] * 12);
    expect(account && "owned" in account ? account.owned : []).toHaveLength(own["market-buy"]);
  }
});
