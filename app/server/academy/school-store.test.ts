import { mkdirSync, rmdirSync, truncateSync } from "node:fs";
import { join } from "node:path";
import { expect, test, vi } from "vitest";
import { emptyFolder } from "../testing.ts";
import { newSchool } from "./new-school.ts";
import { readSchools } from "./school-file.ts";
import { createSchoolStore } from "./school-store.ts";

test("a change that stands on a lost one is lost with it, and says so", async () => {
  vi.spyOn(console, "warn").mockReturnValue();
  const dataDir = emptyFolder();
  const obstacle = join(dataDir, "academy-schools.json.tmp");
  mkdirSync(obstacle);
  const { change, committed } = createSchoolStore(dataDir, () => 1);
  const found = (code: string) =>
    change(undefined, ({ schools }) => {
      schools.push(newSchool({ code, name: code }, { playerId: code, alias: "Ami" }, 1));
      return schools.length;
    });

  const changes = [found("AAAAAAAA"), found("BBBBBBBB")];
  await expect(changes[0]).rejects.toMatchObject({ status: 503 });
  // In time for the write of the second one.
  rmdirSync(obstacle);
  await expect(changes[1]).rejects.toMatchObject({ status: 503 });
  expect(committed().schools).toEqual([]);
  expect(await Promise.all([found("CCCCCCCC"), found("DDDDDDDD")])).toEqual([1, 2]);
  expect(readSchools(dataDir)).toEqual(committed());

  // No server starts on a file that it would write over.
  const file = join(dataDir, "academy-schools.json");
  truncateSync(file, 100);
  expect(() => createSchoolStore(dataDir, () => 1)).toThrow(file);
});
