/*
 * Backs up a school, deletes one player, then copies the backup over the live files and starts
 * again on the same directory. The separate list of deletions must remove the player once more,
 * whichever files were restored.
 */
import { copyFileSync, readdirSync } from "node:fs";
import { join } from "node:path";
import { expect, test, vi } from "vitest";
import { startSchool } from "../classes/testing.ts";
import { backupRankings } from "../state/state-file.ts";

test.each([
  ["accounts and schools", /./],
  ["accounts", /^rankings/],
  ["schools", /^academy/],
])("restoring a backup of the %s does not restore deleted players", async (_, restored) => {
  const school = await startSchool(["roy", "lea", "tom"]);
  const { dataDir, send, openClass } = school;
  await openClass("roy", ["lea", "tom"]);
  for (const id of ["lea", "tom"]) await send(id, "academy/create", { name: `École ${id}`, alias: id });
  await backupRankings(school.context);
  expect((await send("lea", "account/delete")).status).toBe(200);
  await school.close();

  const copies = join(dataDir, "backups");
  // Removing the date from a backup's name gives the name of the live file, which the copy then
  // overwrites.
  for (const name of readdirSync(copies).filter((name) => name.endsWith(".json") && restored.test(name)))
    copyFileSync(join(copies, name), join(dataDir, name.replace(/-\d{4}-\d\d-\d\d/, "")));
  const { context, ...again } = await startSchool([], { dataDir });
  // Removal from the schools is asynchronous, so it may finish after the start.
  await vi.waitFor(() => expect(context.academy!.hasPlayer("lea")).toBe(false));
  expect([...context.rankings.keys()]).toEqual(["roy", "tom"]);
  expect([...context.teacherClasses.values()].flatMap(({ students }) => students)).toMatchObject([{ playerId: "tom" }]);
  expect(context.academy!.hasPlayer("tom")).toBe(true);
  expect((await again.send("lea", "account/sync", { playerName: "Léa" })).status).toBe(410);
});
