/*
 * Sends synchronisations to a test server and reads the stored account straight from its context,
 * to see which name and progress were kept. The steps depend on each other: `lea` must own her
 * name before others try to take it.
 */
import { expect, test } from "vitest";
import { startServer } from "../testing.ts";

test("a name that comes with a synchronisation is checked like a typed one, and a refusal does not prevent saving the progress", async () => {
  const { post, context } = await startServer();
  let refusal: unknown;
  const sync = async (playerId: string, playerName: string) => {
    const profileData = { onlinePseudo: playerName, totalParties: 3 };
    const sent = { playerId, accountToken: playerId, playerName, profileData };
    const { status, body } = await post("/api/account/sync", sent);
    refusal = body["nameRefusal"];
    const account = context.rankings.peek(playerId)!;
    return [status, account.playerName, account._syncedProfile?.totalParties];
  };
  expect(await sync("lea", "Lynx7")).toEqual([200, "Lynx7", 3]);
  expect(await sync("tom", "Tigre3")).toEqual([200, "Tigre3", 3]);
  // The first three are lea's name in other case, with an invisible character and in full-width
  // letters. Each must leave `Tigre3` in place.
  for (const name of ["lynx7", "Lynx7\u200b", "Ｌｙｎｘ7", "Écris au 0612345678", "x".repeat(21)])
    expect([name, await sync("tom", name)]).toEqual([name, [200, "Tigre3", 3]]);
  // Every synchronisation tells the player why others see a different name.
  for (const _ of ["first", "next"]) {
    // A new account has no earlier name to keep, so it falls back to `Joueur`.
    expect(await sync("new", "Lynx7")).toEqual([200, "Joueur", 3]);
    expect(refusal).toBe("Ce pseudo est déjà utilisé par un autre joueur. Choisis-en un autre.");
  }
  // A variant of one's own name is not taken, and the refusal is cleared.
  expect(await sync("lea", "Lynx 7")).toEqual([200, "Lynx 7", 3]);
  expect(refusal).toBe("");
});
