/*
 * Sets the limits for schools, challenges and applications, and builds the empty state and new
 * schools. `newSchool` combines the code, the name and the founder with the parts from
 * `laterParts`. The same function serves stored schools that lack these parts, so both start with
 * equal defaults. The parts come from functions, which are called again for each school instead of
 * sharing one constant.
 */
import { randomBytes } from "node:crypto";
import { AcademyRules } from "../../rules/academy/room/academy-rules.ts";
import { AcademyGrandQuests } from "../../rules/academy/school/grand-quests.ts";
import { AcademyGuildRules } from "../../rules/academy/school/guild-rules.ts";
import { AcademyMarketRules } from "../../rules/academy/school/market-rules.ts";
import { raids } from "../../rules/academy/school/raids.ts";
import { idsOf, mapOf } from "../../rules/academy/values.ts";
import { MAX_MEMBERS } from "./members.ts";
import type { AcademySchool, AcademyState } from "./school-record.ts";

export const MAX_SCHOOLS = 1000;
/** Every member of every school may have a challenge at the same time. */
export const MAX_CHALLENGES = MAX_SCHOOLS * MAX_MEMBERS;
/**
 * Counts the applications of all guilds together. With 30 per guild, 33 full queues make 990, so
 * it takes at least 34 guilds to fill the list.
 */
export const MAX_APPLICATIONS = 1000;
export const MAX_APPLICATIONS_PER_GUILD = 30;

/**
 * 18 random bytes give an id of 36 hexadecimal characters.
 */
export const newId = (): string => randomBytes(18).toString("hex");

export const emptyState = (): AcademyState => ({
  schema: 1,
  schools: [],
  challenges: [],
  marketAccounts: [],
  applications: [],
});

const newRaids = (): AcademySchool["raids"] =>
  mapOf(idsOf(raids()), () => ({ round: 1, progress: 0, victories: 0 })) as AcademySchool["raids"];

/** Parts that a stored school may lack; `checkState` adds them. */
export const laterParts = () => ({
  raids: newRaids(),
  market: AcademyMarketRules.create(),
  marketRequests: [],
  grandQuests: AcademyGrandQuests.create(),
  questRequests: [],
  management: AcademyGuildRules.createManagement(),
  guildRequests: [],
  exclusions: [],
});

/**
 * The founder is both the owner and the first member. `updatedAt` starts at the time of founding,
 * so the week in which an unused school cannot be replaced begins here.
 */
export const newSchool = (
  { code, name }: Pick<AcademySchool, "code" | "name">,
  founder: { playerId: string; alias: string },
  now: number,
): AcademySchool => ({
  id: newId(),
  code,
  name,
  ownerId: founder.playerId,
  createdAt: now,
  updatedAt: now,
  revision: 1,
  members: [{ playerId: founder.playerId, alias: founder.alias, joinedAt: now, contributions: 0 }],
  projects: mapOf(idsOf(AcademyRules.PROJECTS), () => ({ level: 0, progress: 0 })) as AcademySchool["projects"],
  ...laterParts(),
});
