import { expect, test } from "vitest";
import { LEVELS } from "../../core/catalogue/tables.ts";
import { normalizeData } from "../../core/record/saved-data.ts";
import type { GameRecord } from "../../core/record/saved-data-types.ts";
import { getNiveauProgressionStatus } from "../setup/level-progress.ts";
import { lifetimeOf } from "./all-games.ts";
import { game } from "./saved-games.fixture.ts";

const NOW = "2026-03-10T10:00:00.000Z";
const LONG_AGO = "2025-03-10T10:00:00.000Z";
const games = (count: number, changes: Partial<GameRecord>) =>
  Array.from({ length: count }, () => game({ date: NOW, sharedRoundId: null, ...changes }));
const best = (...changes: Partial<GameRecord>[]) =>
  Object.fromEntries(changes.map((change, i) => [`best_${i}`, game({ date: LONG_AGO, ...change })]));
/** Of a pupil of CE1 who has played far more than the kept games. */
const record = (historique: GameRecord[], records = {}, lifetime?: object) =>
  normalizeData({
    profile: { teacherClassLevel: "ce1" },
    stats: { totalParties: 900, ...(lifetime && { lifetime }) },
    ...{ historique, records },
  });

const weak = { correctes: 5, style: "vies" };
const counted = { games: 300, right: 1800, total: 3000, asked: 3000, best: 100, mastery: 2 };
test.each([
  ["began weakly and is good now", games(5, { correctes: 9 }), best(weak, { ...weak, style: "expert" }), undefined, 3],
  ["has two weak years counted", games(5, { correctes: 9 }), {}, { skills: { addition: counted } }, 3],
  ["was a master once", games(5, weak), {}, { skills: { addition: { ...counted, mastery: 3 } } }, 3],
  ["is good, but not for long", games(4, { correctes: 10 }), {}, undefined, 2],
  ["let the clock run five times", games(5, { style: "contre_montre", correctes: 1, total: 1 }), {}, undefined, 2],
  ["calculates slowly", games(5, { style: "contre_montre", correctes: 7, total: 7 }), {}, undefined, 3],
])("mastery of who %s", (_, latest, records, lifetime, mastery) => {
  expect(lifetimeOf(record(latest, records, lifetime)).skills["addition"]?.mastery).toBe(mastery);
});

const own = games(2, { niveau: "ce1" });
const duel = games(1, { niveau: "terminale", sharedRoundId: "duel-1" });
const noted = (...levels: string[]) => ({ levels: Object.fromEntries(levels.map((l) => [l, { games: 1, open: 1 }])) });
test.each<[string, GameRecord[], object, object | undefined, string]>([
  ["nothing else", own, {}, undefined, "ce1"],
  ["a duel of Terminale", [...own, ...duel], {}, undefined, "ce1"],
  ["a duel of Terminale long ago", own, best({ niveau: "terminale" }), undefined, "ce1"],
  ["a duel that an earlier version took for his choice", [...own, ...duel], {}, noted("ce1", "terminale"), "ce1"],
  ["a level chosen now", [...own, ...games(1, { niveau: "cm1" })], {}, undefined, "ce1 ce2 cm1"],
  ["levels climbed long ago", own, best({ niveau: "ce2" }, { niveau: "cm1" }), undefined, "ce1 ce2 cm1"],
  ["a level chosen since", [...own, ...games(1, { niveau: "cm2" })], {}, noted("terminale"), "ce1 ce2 cm1 cm2"],
])("levels that stand open after %s", (_, latest, records, lifetime, open) => {
  const progress = getNiveauProgressionStatus(record(latest, records, lifetime));
  expect(LEVELS.filter((level) => level !== "concours" && progress[level].status !== "locked").join(" ")).toBe(open);
});
