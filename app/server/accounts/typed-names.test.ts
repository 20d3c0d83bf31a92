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
  const rankings = {
    lea: account("Léa Martin", { studentName: "Léa Martin", onlinePseudo: "Lynx7" }),
    tom: account("Tom Petit", { studentName: "Tom Petit", onlinePseudo: "" }),
    zoe: account("zoé", { studentName: "Zoé", onlinePseudo: "Zoé" }),
    ali: account("Ali Benali"),
    mia: { ...account("Mia9"), wins: 1 },
  };
  const soloRankings = { lea: { ...score, playerName: "Léa Martin" }, tom: { ...score, playerName: "Tigre3" } };
  writeFileSync(join(dataDir, "rankings.json"), JSON.stringify({ rankings, soloRankings }));
  const { ask, post } = await startServer({ dataDir });
  const namesOf = async (path: string) => {
    const { body } = await ask(path);
    const rows = body["rankings"] as { playerId: string; playerName: string }[];
    return Object.fromEntries(rows.map(({ playerId, playerName }) => [playerId, playerName]));
  };
  const shown = { lea: "Lynx7", tom: "Joueur", zoe: "zoé", ali: "Joueur", mia: "Mia9" };
  expect(await namesOf("/api/rankings")).toEqual(shown);
  expect(await namesOf("/api/solo-rankings")).toEqual({ lea: "Lynx7", tom: "Tigre3" });

  // An older page opens once more.
  const noor = { playerId: "noor", accountToken: "t", recoveryCode: "NOOR2345" };
  const profileData = { studentName: "Noor Haddad", onlinePseudo: "Nova5" };
  await post("/api/account/sync", { ...noor, playerName: "Nova5", profileData });
  await post("/api/account/sync", { ...noor, playerName: "Noor Haddad" });
  expect(await namesOf("/api/rankings")).toEqual({ ...shown, noor: "Nova5" });
});
