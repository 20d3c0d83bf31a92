/*
 * Checks the mastery that `lifetimeOf` derives when the history, the old best games and the stored
 * lifetime figures disagree. Each row feeds the three sources through `record`, which normalizes
 * them as a saved profile, and compares the level for addition. The rows show that weak old
 * results do not hide good recent ones.
 */
import { expect, test } from "vitest";
import { normalizeData } from "../../core/record/saved-data.ts";
import type { GameRecord } from "../../core/record/saved-data-types.ts";
import { lifetimeOf } from "./all-games.ts";
import { game } from "./saved-games.fixture.ts";

const NOW = "2026-03-10T10:00:00.000Z";
const LONG_AGO = "2025-03-10T10:00:00.000Z";
const games = (count: number, changes: Partial<GameRecord>) =>
  Array.from({ length: count }, () => game({ date: NOW, sharedRoundId: null, ...changes }));
/**
 * The old date matters: `lifetimeOf` adds a best game only if it is older than the first game of
 * the history.
 */
const best = (...changes: Partial<GameRecord>[]) =>
  Object.fromEntries(changes.map((change, i) => [`best_${i}`, game({ date: LONG_AGO, ...change })]));
/** A pupil in CE1 who has played many more games than the history keeps. */
const record = (historique: GameRecord[], records = {}, lifetime?: object) =>
  normalizeData({
    profile: { teacherClassLevel: "ce1" },
    stats: { totalParties: 900, ...(lifetime && { lifetime }) },
    ...{ historique, records },
  });

const weak = { correctes: 5, style: "vies" };
/**
 * 1800 of 3000 is 60 per cent, so the counted years alone look weak.
 */
const counted = { games: 300, right: 1800, total: 3000, best: 100, mastery: 2 };
// Five good games are enough for level 3, four give only 2.
test.each([
  ["began weakly and is good now", games(5, { correctes: 9 }), best(weak, { ...weak, style: "expert" }), undefined, 3],
  ["has two weak years counted", games(5, { correctes: 9 }), {}, { skills: { addition: counted } }, 3],
  ["was a master once", games(5, weak), {}, { skills: { addition: { ...counted, mastery: 3 } } }, 3],
  ["is good, but not for long", games(4, { correctes: 10 }), {}, undefined, 2],
  ["answers little before the clock runs out", games(5, { correctes: 2, total: 2 }), {}, undefined, 3],
])("mastery of a player who %s", (_, latest, records, lifetime, mastery) => {
  expect(lifetimeOf(record(latest, records, lifetime)).skills["addition"]?.mastery).toBe(mastery);
});
