// Started games contain the id of their player: the forge, the academy, expeditions, the daily practice and the weekly mission.
// When the player gets a new id, it must be replaced there.

import { isStorageRecord } from "../../core/record/record-shapes.ts";
import type { SavedData } from "../../core/record/saved-data-types.ts";
import { ExperienceLedger } from "../../core/record/xp-ledger.ts";
import { dailyPracticeCachedPlan, dailyPracticeId, dailyPracticeOwner } from "../../modes/guidance/daily-plan.ts";
import { AcademyQuestions } from "../../rules/academy/exercises/academy-questions.ts";
import { AcademyRules } from "../../rules/academy/room/academy-rules.ts";
import { ForgeQuestions } from "../../rules/forge/forge-questions.ts";
import { ForgeRules } from "../../rules/forge/forge-rules.ts";

const GAMES = [
  { state: "forge", run: "forgeRun", rules: ForgeRules, exercises: ForgeQuestions },
  { state: "academyRoom", run: "academyRun", rules: AcademyRules, exercises: AcademyQuestions },
] as const;

/** The fields that name the owner. Entries of another owner are ignored when they are read. */
const SIGNED = [
  ["fusionRun", "ownerId"],
  ["weeklyGameMission", "owner"],
] as const;

/** Returns a copy for the new id. Throws when a game belongs to another player, because it would be lost. */
export function rebindLocalGameOwnership(data: Readonly<SavedData>, previous: string, next: string): SavedData {
  const copy = structuredClone(data) as SavedData;
  const { profile } = copy;
  for (const game of GAMES) rebindGame(profile, game, previous, next);
  for (const [field, signature] of SIGNED) {
    const stored = profile[field];
    if (isStorageRecord(stored) && stored[signature] === previous) stored[signature] = next;
  }
  profile.dailyPractice = reboundPlan(data, next);
  // The server knows these memberships under the old identity only.
  for (const membership of ["academySchool", "academyGuild", "academySchoolId"] as const) delete profile[membership];

  // Experience that the deleted account had not confirmed is added to the total and never sent again.
  copy.stats.xp = ExperienceLedger.getTotal(copy);
  delete copy.stats.xpLedger;
  profile.playerId = next;
  ExperienceLedger.ensureClient(copy);
  return copy;
}

function rebindGame(
  profile: SavedData["profile"],
  { state, run, rules, exercises }: (typeof GAMES)[number],
  previous: string,
  next: string,
): void {
  if (!profile[state]) {
    delete profile[run];
    return;
  }
  if (!rules.isValidSnapshot(profile[state], previous))
    throw new Error("Une sauvegarde de jeu ne peut pas être réattribuée. Le profil et ses données ont été conservés.");
  const kept = rules.normalize(profile[state], previous);
  const open = rules.normalizeRun(profile[run], previous, kept.revision);
  const isSound = open?.questions.every((question) => exercises.valid(question));
  profile[state] = { ...kept, ownerId: next };
  profile[run] = isSound ? { ...open, ownerId: next } : null;
}

function reboundPlan(data: Readonly<SavedData>, next: string): unknown {
  const stored = data.profile.dailyPractice;
  if (!isStorageRecord(stored)) return null;
  const { day, level } = stored as { day: string; level: never };
  const plan = dailyPracticeCachedPlan(stored, day, dailyPracticeOwner(data), level);
  if (!plan) return null;
  const owner = `id:${next}`;
  const operations = plan.steps.map(({ operation }) => operation);
  return { ...plan, owner, id: dailyPracticeId(day, owner, level, operations) };
}
