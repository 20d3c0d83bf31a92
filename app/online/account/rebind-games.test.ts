/*
 * Builds a record in which every kind of started game is signed with the old id, moves it to a new
 * id, and reads it back through the rules of each game. Those readers check the owner themselves,
 * so a signature that was missed shows up as an invalid or absent game.
 */
import { expect, test } from "vitest";
import { RECORDS } from "../../../tests/records.ts";
import { getWeekMondayKey, toLocalDateString } from "../../core/record/ids-dates.ts";
import { normalizeData } from "../../core/record/saved-data.ts";
import { ExperienceLedger } from "../../core/record/xp-ledger.ts";
import { weeklyGameMission } from "../../home/pages/weekly-mission.ts";
import { dailyPracticeId, dailyPracticeSteps, storedPlan } from "../../modes/guidance/daily-plan.ts";
import { getFusionSavedRun } from "../../modes/puzzles/fusion/fusion-run.ts";
import { AcademyRules } from "../../rules/academy/room/academy-rules.ts";
import { ForgeRules } from "../../rules/forge/forge-rules.ts";
import { rebindLocalGameOwnership } from "./rebind-games.ts";

const [OLD, NEW] = ["player_oldoldoldold", "player_newnewnewnew"];

function player() {
  const day = toLocalDateString(new Date());
  const [owner, operations] = [`id:${OLD}`, ["addition", "soustraction"]];
  // The plan's id is derived from day, owner, level and operations, so it has to be computed from
  // the same values as the plan itself.
  const plan = { schema: 1, day, owner, level: "cm1", steps: dailyPracticeSteps(operations), completed: [] };
  const data = normalizeData({
    profile: {
      playerId: OLD,
      forge: ForgeRules.create(OLD),
      academyRoom: AcademyRules.create(OLD),
      academySchoolId: "school-1",
      fusionRun: { ...RECORDS.full().profile.fusionRun, ownerId: OLD },
      weeklyGameMission: { week: getWeekMondayKey(), owner: OLD, steps: 2 },
      dailyPractice: { ...plan, id: dailyPracticeId(day, owner, "cm1", operations) },
    },
    settings: { defaultLevel: "cm1" },
    stats: { xp: 100 },
  });
  // Credited after normalising, so that these 20 are in the ledger beside the 100 already in the
  // total.
  ExperienceLedger.credit(data, 20);
  return data;
}

test("under a new identity every started game continues, and no experience counts twice", () => {
  const data = player();
  // Proves that the plan is readable before the move, so a null afterwards can only come from the
  // rebinding.
  expect(storedPlan(data)).not.toBeNull();
  const next = rebindLocalGameOwnership(data, OLD, NEW);
  expect(ForgeRules.isValidSnapshot(next.profile.forge, NEW)).toBe(true);
  expect(AcademyRules.isValidSnapshot(next.profile.academyRoom, NEW)).toBe(true);
  expect(storedPlan(next)?.steps).toHaveLength(2);
  expect(getFusionSavedRun(next)?.hits).toBe(3);
  expect(weeklyGameMission(next).steps).toBe(2);
  expect(next.profile.academySchoolId).toBeUndefined();
  // 100 + 20 = 120 is folded into the total and the old ledger is dropped, which leaves nothing
  // pending.
  expect([next.stats.xp, ExperienceLedger.getTotal(next), ExperienceLedger.pendingCount(next)]).toEqual([120, 120, 0]);
  expect(data.profile.playerId, "the record itself stays as it was").toBe(OLD);
});

test("throws when a forge belongs to another player", () => {
  const data = player();
  data.profile.forge = ForgeRules.create("player_strangerxxxx");
  expect(() => rebindLocalGameOwnership(data, OLD, NEW)).toThrow("ne peut pas être réattribuée");
});
