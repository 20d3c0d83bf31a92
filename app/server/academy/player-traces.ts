// Finds, exports and deletes the data of a player in all schools.

import { amountOf } from "../../rules/academy/player-ids.ts";
import { AcademyGrandQuests } from "../../rules/academy/school/grand-quests.ts";
import { AcademyGuildRules } from "../../rules/academy/school/guild-rules.ts";
import { identities } from "../../rules/academy/school/market-record.ts";
import { AcademyMarketRules } from "../../rules/academy/school/market-rules.ts";
import { problem } from "../request/problem.ts";
import { openSchool } from "./academy-draft.ts";
import { exportPlayer, forgetPlayer } from "./market-ledger.ts";
import { detachMember, withdrawApplications } from "./members.ts";
import { bump, schoolOf } from "./school-action.ts";
import type { AcademySchool, AcademyState } from "./school-record.ts";
import { applicationView } from "./school-views.ts";

/**
 * Both the search in `peopleOf` and the deletion in `forget` go through this list. A journal that
 * is missing here would be neither found nor cleared.
 */
const JOURNALS = ["marketRequests", "guildRequests", "questRequests"] as const;

/**
 * The key is the school object itself, so a changed copy gets a new set, and an entry can be
 * collected together with its school.
 */
const known = new WeakMap<AcademySchool, ReadonlySet<string>>();

/** Ids of all players in the records of the school. Cached, because every synchronisation of an account needs them. */
function peopleOf(school: AcademySchool): ReadonlySet<string> {
  const found = known.get(school);
  if (found) return found;
  const { members, exclusions, market, grandQuests } = school;
  // Votes and contributions are keyed by player id, so their keys are merged. Someone who has left
  // the school but still appears in a quest or receipt is found as well.
  const people = new Set([
    ...[members, exclusions, ...JOURNALS.map((name) => school[name])].flat().map(({ playerId }) => playerId),
    ...identities(market),
    ...Object.values(grandQuests.quests).flatMap(({ votes, contributors }) =>
      Object.keys({ ...votes, ...contributors }),
    ),
  ]);
  // A school that is not frozen can still change.
  if (Object.isFrozen(school)) known.set(school, people);
  return people;
}

export const allPlayers = ({ schools, marketAccounts, applications }: AcademyState): string[] => [
  ...new Set([
    ...schools.flatMap((school) => [...peopleOf(school)]),
    ...[marketAccounts, applications].flat().map(({ playerId }) => playerId),
  ]),
];

/**
 * Looks in the same places as `allPlayers` but stops at the first match. A new place for player
 * data must be added to both.
 */
export const hasPlayer = ({ schools, marketAccounts, applications }: AcademyState, playerId: string): boolean =>
  schools.some((school) => peopleOf(school).has(playerId)) ||
  [marketAccounts, applications].some((list) => list.some((entry) => entry.playerId === playerId));

/** The player's contributions stay with the schools as anonymous ones. */
function forget(state: AcademyState, playerId: string): void {
  state.marketAccounts = forgetPlayer(state.marketAccounts, playerId);
  // The filter finishes before the loop opens the first school, so the changes below do not
  // disturb the selection. Schools without a trace of the player are not opened.
  for (const { id } of state.schools.filter((one) => peopleOf(one).has(playerId))) {
    const school = openSchool(state, id);
    const { ok, market } = AcademyMarketRules.forgetPlayer(school.market, playerId);
    // Without a new market the whole deletion is refused, so that it is not reported as done while
    // data of the player remains.
    if (!ok || !market) throw problem(503, "Le comptoir n’a pas pu effacer les données du compte.");
    school.market = market;
    school.grandQuests = AcademyGrandQuests.forgetPlayer(school.grandQuests, playerId);
    for (const journal of JOURNALS)
      school[journal] = school[journal].filter((receipt) => receipt.playerId !== playerId);
    school.exclusions = school.exclusions.filter((exclusion) => exclusion.playerId !== playerId);
  }
}

/** Returns whether the player was a member of a school or had applied to one. */
export function removePlayer(state: AcademyState, playerId: string, now: number, purge: boolean): boolean {
  const school = schoolOf(state, playerId);
  // Must be read before the applications are withdrawn, or the result would be false for a player
  // who was just waiting.
  const isWaiting = state.applications.some((application) => application.playerId === playerId);
  withdrawApplications(state, playerId);
  // Comes before `forget`, which clears the other records of a school but does not touch its
  // member list.
  if (school && detachMember(state, school, playerId)) bump(school, now);
  state.challenges = state.challenges.filter((challenge) => challenge.playerId !== playerId);
  // Without `purge` the player leaves the school and loses applications and challenges, but
  // accounts, receipts and quest records stay.
  if (purge) forget(state, playerId);
  return school !== undefined || isWaiting;
}

/** The player's data for the export of personal data. */
export function exportTraces(state: AcademyState, playerId: string, now: number): object | null {
  const { schools, challenges } = state;
  const market = exportPlayer(state.marketAccounts, playerId);
  const application = applicationView(state, playerId, now);
  // Searches all schools, because contributions and votes can remain in a school that the player
  // has left.
  const grandQuests = schools.flatMap(({ id, name, grandQuests }) =>
    AcademyGrandQuests.exportPlayer(grandQuests, playerId).map((quest) => ({
      schoolId: id,
      schoolName: name,
      ...quest,
    })),
  );
  // Exclusions that have already ended are not exported.
  const exclusions = schools.flatMap(({ id, name, exclusions }) =>
    exclusions
      .filter((exclusion) => exclusion.playerId === playerId && exclusion.until > now)
      .map(({ until }) => ({ schoolId: id, schoolName: name, until })),
  );
  // An empty list has the length 0, and spreading 0 adds no field, so the export has no empty
  // entries for quests or exclusions.
  const traces = { ...(grandQuests.length && { grandQuests }), ...(exclusions.length && { exclusions }) };
  const school = schoolOf(state, playerId);
  // Without a school the result is null if nothing at all was found, which lets the caller tell
  // "no data" from an export with empty fields.
  if (!school) return market || application || Object.keys(traces).length ? { market, application, ...traces } : null;

  // `schoolOf` has found the school through this player, so the member entry is expected to exist.
  const { alias, joinedAt, contributions } = school.members.find((member) => member.playerId === playerId)!;
  return {
    schoolId: school.id,
    schoolName: school.name,
    // The export names the current master "founder".
    founder: school.ownerId === playerId,
    alias,
    role: AcademyGuildRules.role(school, playerId),
    joinedAt,
    contributions,
    challenge: challenges.find((one) => one.playerId === playerId) ?? null,
    market,
    credits: AcademyMarketRules.view(school.market, playerId)?.personalCredits ?? 0,
    earnedCredits: amountOf(school.market.credits, playerId),
    ...traces,
  };
}
