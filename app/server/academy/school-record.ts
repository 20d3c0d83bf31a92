// All that `academy-schools.json` holds. The order of the fields is part of the record.
import type { AcademyQuestion } from "../../rules/academy/exercises/academy-question.ts";
import type { AcademyRoom } from "../../rules/academy/room/room-record.ts";
import type { GuildManagement } from "../../rules/academy/school/guild-management.ts";
import type { SchoolMarket } from "../../rules/academy/school/market-record.ts";
import type { GrandQuestState } from "../../rules/academy/school/quest-record.ts";
import type { ProjectId, RaidId, RewardKind, WornRewards } from "../../rules/academy/school/school-view.ts";

/** One change that is done: whoever sends it again learns so, and nothing happens twice. */
export interface Receipt {
  id: string;
  playerId: string;
  fingerprint: string;
}

export interface SchoolMember {
  playerId: string;
  alias: string;
  joinedAt: number;
  contributions: number;
  /** The founder has none. Who is master stands in `ownerId`. */
  role?: "officer" | "member";
}

export interface AcademySchool {
  id: string;
  /** Eight signs that let somebody in. */
  code: string;
  name: string;
  ownerId: string;
  createdAt: number;
  updatedAt: number;
  revision: number;
  members: SchoolMember[];
  projects: Record<ProjectId, { level: number; progress: number }>;
  raids: Record<RaidId, { round: number; progress: number; victories: number }>;
  market: SchoolMarket;
  marketRequests: Receipt[];
  grandQuests: GrandQuestState;
  questRequests: Receipt[];
  management: GuildManagement;
  guildRequests: Receipt[];
  exclusions: { playerId: string; until: number }[];
}

export interface AnswerReceipt {
  requestId: string;
  fingerprint: string;
  correct: boolean;
  explanation: string;
  resultIndex: number;
  completed: boolean;
  contributionApplied?: boolean;
  alreadyDefeated?: boolean;
}

/** A member's share of a common work. */
export interface AcademyChallenge {
  id: string;
  playerId: string;
  schoolId: string;
  /** Absent for a project. */
  kind?: "project" | "raid";
  raidId?: RaidId;
  raidRound?: number;
  contributionApplied?: boolean;
  alreadyDefeated?: boolean;
  projectId?: ProjectId;
  level: string;
  questions: AcademyQuestion[];
  index: number;
  errors: number;
  attempts: AnswerReceipt[];
  startedAt: number;
  expiresAt: number;
}

export interface GuildApplication {
  id: string;
  schoolId: string;
  playerId: string;
  alias: string;
  createdAt: number;
  expiresAt: number;
}

export interface DepositReceipt {
  id: string;
  fingerprint: string;
  schoolId: string;
  recipeId: string;
  quantity: number;
}

export interface PurchaseReceipt {
  id: string;
  fingerprint: string;
  schoolId: string;
  itemId: string;
}

export interface EquipReceipt {
  id: string;
  fingerprint: string;
  kind: RewardKind;
  itemId: string;
  expectedRevision: number;
}

/** What a player has brought to counters, and the room that is left to him. */
export interface LegacyMarketAccount {
  playerId: string;
  room: AcademyRoom;
  requests: DepositReceipt[];
}

/** The same with his rewards. */
export interface RewardedMarketAccount extends LegacyMarketAccount {
  format: 2;
  owned: string[];
  equipped: WornRewards;
  cosmeticRevision: number;
  purchases: PurchaseReceipt[];
  equips: EquipReceipt[];
}

export type MarketAccount = LegacyMarketAccount | RewardedMarketAccount;

export interface AcademyState {
  schema: 1;
  schools: AcademySchool[];
  challenges: AcademyChallenge[];
  marketAccounts: MarketAccount[];
  applications: GuildApplication[];
}
