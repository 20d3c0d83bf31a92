/*
 * Drives a started server through its API to pin down which player name others get to read. The
 * first test seeds the stored tables, because old names are replaced at start-up, then reads the
 * rankings back. The other two send synchronisations and compare the answers with the account in
 * `context.rankings`. Calls within a test share one server and build on each other, so their order
 * matters.
 */
import { writeFileSync } from "node:fs";
import { join } from "node:path";
import { expect, test } from "vitest";
import { emptyFolder, startServer } from "../testing.ts";

const account = (playerName: string, profile?: object) => ({
  ...{ playerName, elo: 1000, wins: 0, losses: 0, lastPlayedAt: new Date().toISOString() },
  ...{ tokenHash: "x", nationality: "", ...(profile && { _syncedProfile: profile }) },
});

test("typed names that older pages registered are shown to nobody", async () => {
  const dataDir = emptyFolder();
  const score = {
    totalScore: 5,
    weeklyScore: 0,
    dailyScore: 0,
    gamesPlayed: 1,
    lastPlayedAt: new Date().toISOString(),
  };
  // `lea` and `tom` bear their typed name, and only she has a pseudo to replace it. `zoe` chose
  // hers as pseudo, so it stays. `ali` has neither profile nor games, while a win keeps the name
  // of `mia`. The pseudo of `max` is as unfit as his name.
  const rankings = {
    lea: account("Léa Martin", { studentName: "Léa Martin", onlinePseudo: "Lynx7" }),
    tom: account("Tom Petit", { studentName: "Tom Petit", onlinePseudo: "" }),
    zoe: account("zoé", { studentName: "Zoé", onlinePseudo: "Zoé" }),
    ali: account("Ali Benali"),
    mia: { ...account("Mia9"), wins: 1 },
    max: account("Appelle 0612345678", { onlinePseudo: "Appelle 0612345678" }),
    sam: { ...account(""), playerName: 27, wins: 1 },
  };
  // These rows hold no profile: the one in `rankings` under the same id decides, so only `lea` is
  // renamed.
  const soloRankings = { lea: { ...score, playerName: "Léa Martin" }, tom: { ...score, playerName: "Tigre3" } };
  writeFileSync(join(dataDir, "rankings.json"), JSON.stringify({ rankings, soloRankings }));
  const { ask, post } = await startServer({ dataDir });
  const namesIn = async (path: string) =>
    ((await ask(path)).body["rankings"] as { playerName: string }[]).map(({ playerName }) => playerName);
  const shown = ["Lynx7", "Joueur", "zoé", "Joueur", "Mia9", "Joueur", "27"];
  expect(await namesIn("/api/rankings")).toEqual(shown);
  expect(await namesIn("/api/solo-rankings")).toEqual(["Lynx7", "Tigre3"]);

  // An older page opens once more.
  const noor = { playerId: "noor", accountToken: "t", recoveryCode: "NOOR2345" };
  const profileData = { studentName: "Noor Haddad", onlinePseudo: "Nova5" };
  await post("/api/account/sync", { ...noor, playerName: "Nova5", profileData });
  // No profile comes along this time, so the name can only be recognised by the `studentName` sent
  // before.
  await post("/api/account/sync", { ...noor, playerName: "Noor Haddad" });
  expect(await namesIn("/api/rankings")).toEqual([...shown, "Nova5"]);
});

test("a name that arrives with the progress of a player is checked like a typed one, and costs him no progress", async () => {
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
  // Three spellings that count as "Lynx7", a phone number and 21 characters. Comparing the name
  // too makes a failure tell which one got through.
  for (const name of ["lynx7", "Lynx7\u200b", "Ｌｙｎｘ7", "Écris au 0612345678", "x".repeat(21)])
    expect([name, await sync("tom", name)]).toEqual([name, [200, "Tigre3", 3]]);
  // He is told at every synchronisation why others do not read the name that he sees.
  for (const _ of ["first", "next"]) {
    // With no earlier name to keep, `syncedName` falls back to "Joueur", yet the 3 games are
    // stored.
    expect(await sync("new", "Lynx7")).toEqual([200, "Joueur", 3]);
    expect(refusal).toBe("Ce pseudo est déjà utilisé par un autre joueur. Choisis-en un autre.");
  }
  expect(await sync("lea", "Lynx 7")).toEqual([200, "Lynx 7", 3]);
  expect(refusal).toBe("");
});

test("pages that always send their name hear first what another device has typed", async () => {
  const { post, context } = await startServer();
  const recoveryCode = "LEAL2345";
  const lea = { playerId: "lea", recoveryCode, playerName: "Nova5" };
  await post("/api/account/sync", { ...lea, accountToken: "phone" });
  for (const accountToken of ["desk", "tablet"]) await post("/api/account/recover", { recoveryCode, accountToken });
  /** As such a page does: it keeps what it is told. */
  const names = new Map<string, string>();
  const sync = async (accountToken: string, typed = names.get(accountToken) ?? "Nova5") => {
    // The presence of `rgpdConsentDate`, whatever its value, makes `bringsOldName` look at the
    // device.
    const profileData = { onlinePseudo: typed, rgpdConsentDate: "" };
    const { body } = await post("/api/account/sync", { ...lea, accountToken, playerName: typed, profileData });
    expect(body["nameRefusal"]).toBe("");
    names.set(accountToken, (body["serverProfile"] as { onlinePseudo: string }).onlinePseudo);
    return [names.get(accountToken), context.rankings.peek("lea")?.playerName];
  };
  for (const device of ["phone", "desk", "tablet"]) expect(await sync(device)).toEqual(["Nova5", "Nova5"]);
  // Each new name from the phone marks the other devices as holding an old one. The desk hears
  // "Lynx7" in between and is marked again; the tablet still holds "Nova5" afterwards, which must
  // not win.
  for (const [device, typed] of [
    ["phone", "Lynx7"],
    ["desk"],
    ["phone"],
    ["phone", "Nova5"],
    ["phone", "Lynx7"],
  ] as const)
    await sync(device, typed);
  for (const device of ["tablet", "desk", "phone"]) expect(await sync(device)).toEqual(["Lynx7", "Lynx7"]);
  // Having heard "Lynx7", the tablet is no longer marked, so "Nova5" now counts as newly typed.
  expect(await sync("tablet", "Nova5")).toEqual(["Nova5", "Nova5"]);
  expect(await sync("phone")).toEqual(["Nova5", "Nova5"]);
});
