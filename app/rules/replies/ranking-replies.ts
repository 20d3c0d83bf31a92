// Replies about rankings, new versions and the server itself.

import type { DuelRank } from "./live-replies.ts";

/** The banner with which the operator announces a new version. */
export interface ReleaseNotice {
  active?: boolean;
  /** Only pages of an older version than this show the banner. Without it all pages do. */
  minVersion?: string;
  title?: string;
  message?: string;
  ctaUrl?: string;
  ctaLabel?: string;
}

export interface VersionManifest {
  version?: string;
  /** Download addresses by platform. */
  downloads?: Readonly<Record<string, string | undefined>>;
}

/** Ranks count from 1. */
export interface AscensionReply {
  ok?: boolean;
  weeklyRank?: number;
  allTimeRank?: number;
}

export interface AscensionRanking {
  /** Best first. */
  rankings?: readonly RankedClimb[];
  period?: string;
  week?: string;
}

export interface RankedClimb {
  playerId?: string;
  playerName?: string;
  score?: number;
  maxLevelLabel?: string;
}

/** How a player appears in a ranking. */
interface Listed {
  playerId: string;
  playerName: string;
  position: number;
  nationality?: string;
  activeTitle?: string;
  avatarId?: string;
}

export interface RankedPlayer extends Listed {
  elo: number;
  wins: number;
  losses: number;
  lastPlayedAt?: string;
  rank: DuelRank;
}

export interface SoloScore extends Listed {
  score: number;
  gamesPlayed: number;
}

export interface BadgeCollector extends Listed {
  gender: "M" | "F" | "";
  /** Always empty: anybody may read this list, and nobody shall learn from it where a pupil goes to school. */
  school: "";
  badgeCount: number;
  level: number;
  xp: number;
}

interface SoloPlayer extends Listed, Place {
  totalScore: number;
  weeklyScore: number;
  dailyScore: number;
  gamesPlayed: number;
  lastPlayedAt?: string;
  weekStart?: string;
  dayStart?: string;
}

interface Place {
  /** From 1; 0: not ranked. */
  position: number;
  totalPlayers: number;
}

export interface PlayerRank extends RankedPlayer, Place {
  weekly: (Place & { weeklyElo: number; weeklyWins: number; weeklyLosses: number; weeklyRank: DuelRank }) | null;
  daily: (Place & { dailyElo: number; dailyWins: number; dailyLosses: number; dailyRank: DuelRank }) | null;
}

export interface LeagueView {
  leagueId: string;
  tier: string;
  tierLabel: string;
  tierIcon: string;
  tierColor: string;
  category: string;
  weekKey: string;
  myRank: number;
  myXp: number;
  promotionRank: number;
  relegationStartRank: number;
  totalPlayers: number;
  players: {
    rank: number;
    playerId: string;
    playerName: string;
    xp: number;
    isMe: boolean;
    willPromote: boolean;
    willRelegate: boolean;
  }[];
  timeLeftMs: number;
}

export interface ServerMeta {
  port: number;
  hostname: string;
  /** Addresses at which other computers of the network reach the server. */
  urls: string[];
  /** Only the rooms whose host key came with the request. */
  rooms: { roomCode: string; teacherName: string; roomName: string; className: string; playerCount: number }[];
  compatibility: Record<string, unknown>;
  features: Record<string, boolean>;
}

export interface OnlineActivity {
  totalOnline: number;
  matchmaking: number;
  matchmakingByLevel: Record<string, number>;
  duels: number;
  battleRoyale: number;
  salons: number;
  classroom: number;
  totalAccounts: number;
}

interface List<Row> {
  period?: string;
  rankings: Row[];
  totalPlayers: number;
}

export interface RankingReplies {
  "GET /api/meta": ServerMeta;
  "GET /api/stats": OnlineActivity;
  "GET /api/release-notice": { notice: ReleaseNotice };
  "GET /downloads/version.json": VersionManifest;
  "GET /api/rankings": List<RankedPlayer>;
  "GET /api/rankings/:playerId": PlayerRank;
  "POST /api/solo-rankings/submit": { soloScore: number; totalScore: number };
  "GET /api/solo-rankings": List<SoloScore>;
  "GET /api/solo-rankings/:playerId": SoloPlayer;
  "GET /api/badge-rankings": List<BadgeCollector>;
  "POST /api/ascension/submit": AscensionReply & { weeklyScore: number; allTimeScore: number };
  "GET /api/ascension/rankings": AscensionRanking;
  "GET /api/league/me": { league: LeagueView };
  /** `noop`: there was no experience to add. */
  "POST /api/league/submit-xp": { league?: LeagueView; noop?: true };
}
