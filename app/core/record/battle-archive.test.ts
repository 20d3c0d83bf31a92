/*
 * Fills the archive through a stubbed `localStorage` and a fake clock, then replaces, reads and
 * deletes reports.
 */
import { expect, test, vi } from "vitest";
import { archiveClassBattle, deleteArchivedClassBattle, getClassBattleArchive } from "./battle-archive.ts";
import { loadData } from "./storage.ts";

test("the archive keeps one report for each of the newest 50 battles, and a report can be deleted", () => {
  const stored = new Map<string, string>();
  vi.stubGlobal("localStorage", {
    getItem: (key: string) => stored.get(key) ?? null,
    setItem: (key: string, value: string) => stored.set(key, value),
  });
  vi.useFakeTimers({ toFake: ["Date"] });
  // Each battle is one minute newer than the last. Of b0 to b51, the limit of 50 drops b0 and b1.
  for (let i = 0; i < 52; i++) {
    vi.setSystemTime(Date.UTC(2026, 2, 10, 12, i));
    archiveClassBattle({ battleId: `b${i}`, gap: i });
  }
  vi.setSystemTime(Date.UTC(2026, 2, 11));
  // The new date moves b2 to the front without adding an entry; the next report has no `battleId`
  // and is ignored.
  archiveClassBattle({ battleId: "b2", gap: 99, class1Name: "CM1" });
  archiveClassBattle({ gap: 1 });
  const [first, second, ...others] = getClassBattleArchive();
  expect(first).toMatchObject({ battleId: "b2", gap: 99, week: "", report: { class1Name: "CM1" } });
  expect([second!.battleId, others.length]).toEqual(["b51", 48]);
  deleteArchivedClassBattle("b2");
  expect(
    loadData()
      .battleArchive.map(({ battleId }) => battleId)
      .slice(0, 2),
  ).toEqual(["b3", "b4"]);
});
