/*
 * Sends joining players through the registration against a server built from bare tables, and
 * reads back the status that was answered. The first test takes one id through registration, login
 * and refusals, and its later calls depend on the account that the first call makes. The second
 * replaces the academy service to see what happens around its awaited removal.
 */
import { join } from "node:path";
import { expect, test, vi } from "vitest";
import type { AcademyService, ServerContext } from "../server-context.ts";
import { serverHooks } from "../server-hooks.ts";
import { createServerTables } from "../server-state.ts";
import { emptyFolder, pretendExchange } from "../testing.ts";
import { deletedAccountKey, getOrCreateRanking, validateAccount } from "./accounts.ts";
import { authenticateOrRegisterGamePlayer } from "./game-registration.ts";
import { createRecoveryLimiter } from "./recovery-limiter.ts";

function open() {
  const server = {
    ...createServerTables(),
    secret: "key",
    now: Date.now,
    hooks: serverHooks,
    recoveryLimiter: createRecoveryLimiter({ filePath: join(emptyFolder(), "limits.json"), secret: "key" }),
  } as Partial<ServerContext> as ServerContext;

  /** Returns the status: 200 when the player was accepted. */
  async function enter(playerId: string, body: Record<string, unknown>): Promise<number> {
    const { exchange, answered } = pretendExchange(server, { body });
    const passed = await authenticateOrRegisterGamePlayer(exchange, playerId);
    // The boolean must agree with the status, so a refusal that is sent but returned as true fails
    // here.
    expect(passed).toBe(answered.status === 200);
    return answered.status;
  }
  return { server, enter };
}

test("registers new players only", async () => {
  const { server, enter } = open();
  getOrCreateRanking(server, "row", "Somebody").elo = 1800;
  server.deletedAccountIds.add(deletedAccountKey(server, "deleted"));
  for (const id of ["row", "new"]) server.submitHistoryMap.set(id, []);

  expect(await enter("row", { accountToken: "t", playerName: "Léa", recoveryCode: "leacode2" })).toBe(200);
  // Registering clears what was played under the id before, so the history of "row" goes and that
  // of "new" stays.
  expect([...server.submitHistoryMap.keys()]).toEqual(["new"]);
  // The elo is 1000 again and not 1800: the unowned row is replaced, not taken over.
  expect(server.rankings.get("row")).toMatchObject({ playerName: "Léa", elo: 1000 });
  expect(validateAccount(server, "row", "t")).toBe(true);

  expect(await enter("row", { accountToken: "t" })).toBe(200);
  expect(await enter("row", { accountToken: "stranger" })).toBe(403);
  expect(await enter("row", {})).toBe(403);
  expect(await enter("deleted", { accountToken: "t" })).toBe(410);
  expect(await enter("new", {})).toBe(403);
  expect(await enter("new", { accountToken: "t", recoveryCode: "?" })).toBe(400);
  // Léa registered this code in small letters, and it still counts as taken.
  expect(await enter("new", { accountToken: "t", recoveryCode: "LEACODE2" })).toBe(409);
  expect([...server.rankings.keys()]).toEqual(["row"]);
  // These refusals come before the clearing, so the history of "new" has survived them.
  expect([...server.submitHistoryMap.keys()]).toEqual(["new"]);
});

test("without a token the academy membership stays, and an id registered meanwhile is refused", async () => {
  const { server, enter } = open();
  // Registers the same id while the removal is awaited, so the second check finds credentials and
  // "second" has to authenticate.
  const removePlayer = vi.fn(async () => {
    getOrCreateRanking(server, "lea", "Léa", "first");
  });
  server.academy = { hasPlayer: () => true, removePlayer } as Partial<AcademyService> as AcademyService;
  expect(await enter("lea", {})).toBe(403);
  expect(removePlayer).not.toHaveBeenCalled();
  expect(await enter("lea", { accountToken: "second" })).toBe(403);
  expect(validateAccount(server, "lea", "first")).toBe(true);

  // A removal that fails ends in 503 before a row is made.
  removePlayer.mockRejectedValue(new Error("disk"));
  expect(await enter("tom", { accountToken: "t" })).toBe(503);
  expect(server.rankings.has("tom")).toBe(false);
});
