/*
 * Runs the deletion of an account and the check of a name against a started server, through its
 * requests. Deletion is tested with a failing disk, after a restart and with a second request at
 * the same time. The order within the first test matters, because its restart reads the folder
 * that the earlier requests have filled.
 */
import { mkdirSync, rmdirSync } from "node:fs";
import { join } from "node:path";
import { expect, test } from "vitest";
import { errorOf, startSchool } from "../classes/testing.ts";

test("a deleted account leaves no data behind and cannot return", async () => {
  const school = await startSchool(["roy", "lea", "tom"]);
  const { send, read, ask, openClass, dataDir } = school;
  await openClass("roy", ["lea", "tom"]);
  await send("lea", "solo-rankings/submit", { score: 10, playerName: "Nom lea" });
  expect(errorOf(await send("lea", "account/delete", { accountToken: "stolen" }))).toBe("403 Token invalide");

  // A directory at this path makes the write of the rankings fail. Tom's account is already marked
  // as deleted by then: he does not repeat his request, yet his id is refused after the restart
  // below.
  const obstacle = join(dataDir, "rankings.json.tmp");
  mkdirSync(obstacle);
  expect(errorOf(await send("tom", "account/delete"))).toBe(
    "503 Effacement en cours : stockage temporairement indisponible",
  );
  rmdirSync(obstacle);
  expect((await send("lea", "account/delete")).body["deleted"]).toEqual([
    ...["classements", "relations famille et classe", "devoirs et codes", "sessions de jeu", "compte"],
  ]);
  expect((await ask("/api/solo-rankings")).body["rankings"]).toEqual([]);
  expect((await read("roy", "classes/list")).body["classes"]).toMatchObject([{ students: [] }]);

  await school.close();
  const again = await startSchool([], { dataDir });
  for (const id of ["lea", "tom"])
    expect((await again.read(id, "account/devices")).body).toMatchObject({ code: "account_deleted" });
  expect((await again.send("lea", "account/sync", { playerName: "Léa" })).status).toBe(410);
  // Somebody else may have registered and deleted her id. Her own device, with another token, can still register.
  const sync = { playerId: "lea", accountToken: "own", playerName: "Léa", recoveryCode: "ABCDEFGH" };
  // The mark of a deletion goes with id and token together. The token "own" registers the id,
  // while the former token still gets 410 although the account exists again.
  expect((await again.post("/api/account/sync", sync)).status).toBe(200);
  expect((await again.send("lea", "account/sync", { playerName: "Léa" })).status).toBe(410);
});

test("a request of a second device during the deletion does not bring the player back into a school", async () => {
  const { send, context } = await startSchool(["lea"]);
  const found = () => send("lea", "academy/create", { name: "École", alias: "Léa" });
  await found();
  // The second request arrives while the departure is being written.
  expect(await Promise.all([send("lea", "account/delete"), found()])).toMatchObject([{ status: 200 }, { status: 200 }]);
  // `leaveSchoolAgain` removes her a second time, once the account is marked as deleted.
  expect(context.academy!.hasPlayer("lea")).toBe(false);
});

test("tells whether a name is free, for a limited number of requests", async () => {
  const { ask, send, skip } = await startSchool(["lea"]);
  await send("lea", "solo-rankings/submit", { score: 1, playerName: "Solène" });
  const check = async (query: string) => {
    const { status, body } = await ask(`/api/check-pseudo?${query}`);
    return body["available"] ?? status;
  };
  expect(await check("pseudo=%20SOL%C3%88NE")).toBe(false);
  expect(await check("pseudo=Sol%C3%A8ne&playerId=lea")).toBe(true);
  // Two checks were made above and these are 58 more, so the next one is the 61st and is refused.
  for (let i = 2; i < 60; i++) await check("");
  expect(await check("pseudo=x")).toBe(429);
  skip(60_001);
  expect(await check("pseudo=x")).toBe(true);
});
