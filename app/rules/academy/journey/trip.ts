// Duration and reward of an expedition follow from its guardian, route and team. A stored expedition is checked against
// them, so nobody can shorten it or raise its reward.
import { MAX_DATE } from "../../../core/durations.ts";
import { isCount, isStorageRecord } from "../../../core/record/record-shapes.ts";
import { isReceiptId } from "../../record-ids.ts";
import { type Amounts, RESOURCES, type Resources, total } from "../resources.ts";
import { hasExactly, isMapOf, LIMIT, sum } from "../values.ts";
import type { Boss, ExpeditionRole, ExpeditionRoute } from "./expedition-rows.ts";
import { apprentice, boss, roles, route } from "./journey-catalogues.ts";

/** The first stored format, without route and roles. A running expedition of this format keeps its terms. */
interface LegacyExpedition {
  id: string;
  bossId: string;
  team: string[];
  startedAt: number;
  readyAt: number;
  /**
   * Fixed at departure and stored, since it enters the reward. validExpedition can't derive it
   * again and only bounds it.
   */
  knowledgeBonus: number;
}

interface Expedition extends LegacyExpedition {
  format: 2;
  routeId: string;
  roleIds: string[];
  /**
   * This and the reward could be computed again from the other fields. Both are stored, and
   * validExpedition refuses the record when they differ from tripTerms.
   */
  durationMs: number;
  reward: Resources;
}

export type ExpeditionRecord = LegacyExpedition | Expedition;

const LEGACY_NAMES = ["id", "bossId", "team", "startedAt", "readyAt", "knowledgeBonus"];
const NAMES = [...LEGACY_NAMES, "format", "routeId", "roleIds", "durationMs", "reward"];

/**
 * Accepts one to three different known apprentices; a guardian can raise the minimum. The Set
 * drops repeated ids, so ["a", "a"] has size 1 against length 2 and is refused.
 */
export const validTeam = (team: unknown, minimum = 1): team is string[] =>
  Array.isArray(team) &&
  team.length >= minimum &&
  team.length <= 3 &&
  new Set(team).size === team.length &&
  team.every((id) => apprentice(id));

/** Each role counts once, even when several apprentices of the team have it. */
export const teamRoles = (team: readonly string[]): ExpeditionRole[] =>
  roles().filter(({ affinity }) => team.some((id) => apprentice(id)?.affinity === affinity));

export interface TripTerms {
  durationMs: number;
  reward: Resources;
  hintBonus: number;
}

export const hintBonusOf = (team: readonly ExpeditionRole[]): number => sum(team.map(({ hintBonus }) => hintBonus));

export function tripTerms(
  guardian: Boss,
  way: ExpeditionRoute,
  team: readonly ExpeditionRole[],
  knowledgeBonus: number,
): TripTerms {
  // Only the lowest percentage of the team counts, so 80 and 90 give 80, not 72. The leading 100
  // covers a team without roles and keeps a role from lengthening the trip.
  const percent = Math.min(100, ...team.map(({ travelPercent }) => travelPercent));
  const extras: readonly Amounts[] = [way.reward, ...team.map(({ reward }) => reward), { knowledge: knowledgeBonus }];
  // Dividing by 100_000 applies the percentage and turns milliseconds into seconds, which are then
  // rounded up: 61_000 ms at 85 % are 51.85 s, stored as 52_000 ms.
  return {
    durationMs: Math.ceil(((guardian.durationMs + way.extraMs) * percent) / 100_000) * 1000,
    reward: total(guardian.reward, ...extras),
    hintBonus: hintBonusOf(team),
  };
}

export function validExpedition(value: unknown): value is ExpeditionRecord {
  if (!isStorageRecord(value)) return false;
  const { id, bossId, team, startedAt, readyAt, knowledgeBonus, durationMs, reward } = value;
  const guardian = boss(bossId);
  if (!guardian || !isReceiptId(id) || !validTeam(team, guardian.minTeam) || !isCount(knowledgeBonus, 9)) return false;
  // The start must leave room for the whole trip before MAX_DATE, and the return must match to the
  // millisecond.
  const lasts = (duration: number) =>
    isCount(startedAt, MAX_DATE - duration) && isCount(readyAt, MAX_DATE) && readyAt === startedAt + duration;

  // The presence of the key decides, not its value: a record with an undefined format is held to
  // the newer rules and fails them. The first format lasts exactly as long as its guardian says,
  // without route or role effects.
  if (!Object.hasOwn(value, "format")) return hasExactly(value, LEGACY_NAMES) && lasts(guardian.durationMs);
  const way = route(value.routeId);
  if (value.format !== 2 || !hasExactly(value, NAMES) || !way) return false;
  const members = teamRoles(team);
  const terms = tripTerms(guardian, way, members, knowledgeBonus);
  // Role ids are compared as text, so their order counts. teamRoles follows the order of the role
  // catalogue, whatever the order of the team.
  return (
    JSON.stringify(value.roleIds) === JSON.stringify(members.map((role) => role.id)) &&
    durationMs === terms.durationMs &&
    lasts(terms.durationMs) &&
    isMapOf(reward, RESOURCES, (amount) => isCount(amount, LIMIT)) &&
    RESOURCES.every((name) => (reward as Resources)[name] === terms.reward[name])
  );
}

/** The copies of all devices have their fields in the same order, since records are compared as text. */
export function copyExpedition(expedition: ExpeditionRecord): ExpeditionRecord {
  const { id, bossId, team, startedAt, readyAt, knowledgeBonus } = expedition;
  const legacy = { id, bossId, team: [...team], startedAt, readyAt, knowledgeBonus };
  if (!("format" in expedition)) return legacy;
  const { format, routeId, roleIds, durationMs, reward } = expedition;
  // total builds a new object with the resources in fixed order, so the copy shares neither its
  // reward nor its arrays with the source.
  return { ...legacy, format, routeId, roleIds: [...roleIds], durationMs, reward: total(reward) };
}
