// The replies of the academy service about a player's school. The page shows nothing else about a school.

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

/** Rewards bought with tokens. The player keeps them after leaving the school. */
export interface PersonalCosmetics {
  owned: string[];
  /** "" for a kind of which the player wears nothing. */
  equipped: WornRewards;
  revision: number;
}

/** The part of a member's room that other members can see. */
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
  /** Contributions for the next level; 0 for a finished building. */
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
  /** Present only for members who may accept or decline applications. */
  applications?: ApplicantView[];
  members: SchoolMemberView[];
  market: MarketView;
  projects: Record<ProjectId, ProjectView>;
  raids: Record<RaidId, RaidView>;
}

/** A member's contribution to a building or against a guardian: five exercises, sent without their answers. */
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
  /** Number of solved exercises. */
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

/** The page shows a part of the school that is missing here as waiting for a server update. */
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

/** The reply to every request of the service. Each action adds fields of its own. */
export interface SchoolReply {
  ok: true;
  beta: true;
  features?: SchoolFeatures;
  school: SchoolView | null;
  application: ApplicationView | null;
  personal: PersonalCosmetics;
  /** The player's own room with all deposits that the server has recorded. */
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
