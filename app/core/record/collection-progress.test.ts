/*
 * Checks that the collection counters neither count a game twice nor lose progress when the
 * history is cut, devices are merged or stored data is damaged.
 */
import { expect, it } from "vitest";
import { computeCollections, incrementCollectionProgress, mergeCollectionProgress } from "./collection-progress.ts";

const game = { niveau: "ce1", reponsesRapides: 3, miroirReussies: 1, bossReussies: 0, correctes: 9 };

it("adds a new game once, however often the record is read, merged or its history cut", () => {
  const record: Record<string, unknown> = { historique: [game] };
  expect(computeCollections(record).speedster!.current).toBe(3);
  // The history already gives 3 quick answers, and this game adds 3 more. The total of 6 then
  // equals the sum of the two games in the history, so reading again adds nothing.
  incrementCollectionProgress(record, game);
  record.historique = [game, game];
  for (let i = 0; i < 3; i++) computeCollections(record);
  const stats = record.stats as Record<string, unknown>;
  stats.collectionProgress = mergeCollectionProgress(
    stats.collectionProgress,
    structuredClone(stats.collectionProgress),
  );
  // With the history gone, only the stored totals can still supply 6 and 18.
  record.historique = [];
  expect(computeCollections(record)).toMatchObject({ speedster: { current: 6 }, endurance: { current: 18 } });
});

it("accepts stored totals, finished collections and played levels, and keeps unknown entries", () => {
  const record = {
    stats: { totalCorrectes: 300 },
    historique: [{ ...game, correctes: 120 }, { niveau: "__proto__" }, { niveau: "x".repeat(33) }, null],
    records: { a: { niveau: "cm1" } },
    collections: { boss: { completed: true, current: "2" }, other: { kept: true } },
  };
  // The stored 300 beats the 120 from the history, and a completed collection counts as its goal
  // of 8 despite the "2". Only ce1 and cm1 are valid levels: 2 of 6 is 33%.
  expect(computeCollections(record)).toMatchObject({
    endurance: { current: 300, completed: true, progressPct: 100 },
    boss: { current: 8, completed: true },
    cycles: { current: 2, progressPct: 33 },
    other: { kept: true },
  });
});

it("merges two devices without adding up their totals, even when one is damaged", () => {
  const one = { totals: { speedster: 10 }, levels: ["ce1"] };
  const other = { totals: { speedster: 7 }, levels: ["cm2", "cm1"] };
  // The larger total wins, not 17, while the levels are united: three different ones raise
  // `cycles` to 3.
  expect(mergeCollectionProgress(one, other)).toMatchObject({
    totals: { speedster: 10, cycles: 3 },
    levels: ["ce1", "cm1", "cm2"],
  });
  expect(mergeCollectionProgress(one, "damaged").totals.speedster).toBe(10);
});
