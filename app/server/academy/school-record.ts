// The content of `academy-schools.json`. The order of the fields is part of the format.
import type { AcademyQuestion } from "../../rules/academy/exercises/academy-question.ts";
import type { AcademyRoom } from "../../rules/academy/room/room-record.ts";
import type { GuildManagement } from "../../rules/academy/school/guild-management.ts";
import type { SchoolMarket } from "../../rules/academy/school/market-record.ts";
import type { GrandQuestState } from "../../rules/academy/school/quest-record.ts";
import type { ProjectId, RaidId, RewardKind, WornRewards } from "../../rules/academy/school/school-view.ts";

/** Marks a request as applied, so that a repeated request changes nothing. */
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
  /** Missing for the founder. `ownerId` alone decides who is master. */
  role?: "officer" | "member";
}

export interface AcademySchool {
  id: string;
  /** Invitation code of eight characters. */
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

/** A member's five exercises for a building or against a guardian. */
export interface AcademyChallenge {
  id: string;
  playerId: string;
  schoolId: string;
  /** Missing for a building. */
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

/** The deposits of a player, and the player's room after the last of them. */
export interface LegacyMarketAccount {
  playerId: string;
  room: AcademyRoom;
  requests: DepositReceipt[];
}

/** An account with purchased rewards. */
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
