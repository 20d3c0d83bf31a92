// What the academy's service tells a player about his school. The page draws from nothing else.

import type { ClassroomRecord } from "../classroom/classroom.ts";
import type { KINDS } from "../classroom/rewards.ts";
import type { AcademyRoom, RoomStats } from "../room/room-record.ts";
import type { GuildManagement, GuildRoleId } from "./guild-management.ts";
import type { MarketView } from "./market-view.ts";
import type { GrandQuestView } from "./quest-view.ts";

export type ProjectId = "library" | "garden" | "observatory";
export type RaidId = "bramble" | "prism" | "astral";
export type RewardKind = (typeof KINDS)[number];
export type WornRewards = Record<RewardKind, string>;

/** Rewards bought with tokens of the counter. They belong to the player, whatever school he is in. */
export interface PersonalCosmetics {
  owned: string[];
  /** "" where nothing is worn. */
  equipped: WornRewards;
  revision: number;
}

/** A member's room as the others see it. */
export interface ProjectedRoom extends Pick<AcademyRoom, "specialty" | "upgrades" | "layout"> {
  roomLevel: RoomStats["roomLevel"];
  comfort: RoomStats["comfort"];
  apprentices: RoomStats["apprentices"];
  classroom?: ClassroomRecord;
  life?: AcademyRoom["life"];
}

export interface SchoolMemberView {
  playerId: string;
  alias: string;
  joinedAt: number;
  contributions: number;
  role: GuildRoleId;
  room: ProjectedRoom;
  cosmetics: WornRewards;
}

export interface ProjectView {
  id: ProjectId;
  name: string;
  level: number;
  progress: number;
  /** 0 once nothing is left to build. */
  goal: number;
  complete: boolean;
  unlocked: boolean;
  requirements: Partial<Record<ProjectId, number>>;
}

export interface RaidView {
  id: RaidId;
  name: string;
  description: string;
  goal: number;
  badge: string;
  round: number;
  progress: number;
  victories: number;
  complete: boolean;
}

interface ApplicantView {
  id: string;
  playerId: string;
  alias: string;
  createdAt: number;
  expiresAt: number;
}

export interface SchoolPermissions {
  manageSettings: boolean;
  manageRoles: boolean;
  transfer: boolean;
  moderateMembers: boolean;
  reviewApplications: boolean;
  spendTreasury: boolean;
}

export interface SchoolView {
  id: string;
  code: string;
  name: string;
  ownerId: string;
  createdAt: number;
  updatedAt: number;
  revision: number;
  management: GuildManagement;
  yourRole: GuildRoleId;
  permissions: SchoolPermissions;
  scoreDetails: { score: number; projectContributions: number; guardianContributions: number; sales: number };
  grandQuests: GrandQuestView;
  /** Only for those who may answer them. */
  applications?: ApplicantView[];
  members: SchoolMemberView[];
  market: MarketView;
  projects: Record<ProjectId, ProjectView>;
  raids: Record<RaidId, RaidView>;
}

/** A member's share of a common work: five exercises, without their answers. */
export interface ChallengeView {
  id: string;
  schoolId: string;
  kind: "project" | "raid";
  projectId?: ProjectId;
  raidId?: RaidId;
  raidRound?: number;
  contributionApplied?: boolean;
  alreadyDefeated?: boolean;
  level: string;
  /** Exercises solved. */
  index: number;
  completed: boolean;
  expiresAt: number;
  questions: ChallengeQuestion[];
}

interface ChallengeQuestion {
  id: string;
  prompt: string;
  operation: string;
  isStory: boolean;
  clue: string;
  choices: { value: number; label: string }[];
}

export interface ApplicationView {
  id: string;
  schoolId: string;
  schoolName: string;
  createdAt: number;
  expiresAt: number;
}

/** A part of the school that the service does not name is shown as waiting for its update. */
export interface SchoolFeatures {
  raidsBeta?: boolean;
  marketBeta?: boolean;
  marketLifeBeta?: boolean;
  guildManagementBeta?: boolean;
  grandProjectsBeta?: boolean;
}

interface QuestEvent {
  id: string;
  kind: "quest";
  questId: string;
  phase: 0 | 1 | 2 | 3;
  completed: boolean;
}

/** Every answer of the service: to a look at the school, and to each action with what that action adds. */
export interface SchoolReply {
  ok: true;
  beta: true;
  features?: SchoolFeatures;
  school: SchoolView | null;
  application: ApplicationView | null;
  personal: PersonalCosmetics;
  /** The player's own room as the counter's ledger knows it. */
  marketRoom: AcademyRoom | null;
  challenge: ChallengeView | null;
  alreadyApplied?: boolean;
  questEvent?: QuestEvent;
  correct?: boolean;
  explanation?: string;
  index?: number;
  completed?: boolean;
  contributionApplied?: boolean;
  alreadyDefeated?: boolean;
}
