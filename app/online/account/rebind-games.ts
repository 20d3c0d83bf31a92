// What a player has begun is bound to him: forge, academy, expedition, plan of the day, mission of the week. When he gets a new
// identity, it is signed anew.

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

/** They are read for nobody but the player whom they name there. */
const SIGNED = [
  ["fusionRun", "ownerId"],
  ["weeklyGameMission", "owner"],
] as const;

/** A copy that belongs to the new player. Throws when a game is not the old player's: nothing may be lost silently. */
export function rebindLocalGameOwnership(data: Readonly<SavedData>, previous: string, next: string): SavedData {
  const copy = structuredClone(data) as SavedData;
  const { profile } = copy;
  for (const game of GAMES) rebindGame(profile, game, previous, next);
  for (const [field, signature] of SIGNED) {
    const stored = profile[field];
    if (isStorageRecord(stored) && stored[signature] === previous) stored[signature] = next;
  }
  profile.dailyPractice = reboundPlan(data, next);
  // These belonged to the old identity on the server.
  for (const membership of ["academySchool", "academyGuild", "academySchoolId"] as const) delete profile[membership];

  // What the deleted account had not confirmed is part of the total, and is never sent again.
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
