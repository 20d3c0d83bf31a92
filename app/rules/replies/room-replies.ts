// How a classroom room looks. Only its host sees the wrong answers.
import type { Done, Stream } from "./done.ts";

export interface WrongAnswer {
  question: string;
  expected: string;
  given: string;
}

export interface RoomScore {
  rank: number;
  playerId: string;
  studentName: string;
  teamName: string;
  roomName?: string;
  score: number;
  accuracy: number;
  level: string;
  updatedAt?: string;
  wrongAnswers?: WrongAnswer[];
}

export interface TeamScore {
  rank: number;
  roomName?: string;
  teamName: string;
  score: number;
  players: number;
  accuracy: number;
}

/** Status of a pupil whose parents let him play no longer today. */
export const OUT_OF_TIME = "out_of_time";

export interface RoomPresence {
  /** Members read their own, and an alias for everybody else. */
  playerId: string;
  studentName: string;
  teamName: string;
  roomName: string;
  isTeacher: boolean;
  /** "host", "connected", "playing", "playing_round", "finished", "finished_round", "left", "idle", or `OUT_OF_TIME`. */
  status: string;
  lastScore: number;
  updatedAt: string;
}

export interface RoundSummary {
  id: string;
  title: string;
  /** Of its questions. */
  level: string;
  /** What the class reads. */
  shownLevel: string;
  operation: string;
  style: string;
  status: "pending" | "active" | "finished";
  startsAt: string;
  finishedAt: string | null;
  playerCount: number;
  teamTotals: TeamScore[];
  seed: number;
  teams: string[];
  /** The host has ended it: results that come later count nowhere. */
  isClosed?: boolean;
}

export interface RoomPayload {
  roomCode: string;
  roomName: string;
  className: string;
  teacherName: string;
  createdAt: string;
  updatedAt: string;
  playerCount: number;
  teacherChallenge: { title: string; operation: string; style: string; targetScore: number; active: boolean };
  session: { title: string; startedAt: string } | null;
  teams: string[];
  leaderboard: { players: RoomScore[]; teams: TeamScore[] };
  presence: RoomPresence[];
  currentRound: RoundSummary | null;
  tournament: {
    rounds: RoundSummary[];
    cumulativeTeams: {
      rank: number;
      teamName: string;
      score: number;
      rounds: number;
      players: number;
      accuracy: number;
    }[];
  };
  latestRoundDetails: {
    roundId: string;
    title: string;
    level: string;
    operation: string;
    style: string;
    finishedAt: string | null;
    players: RoomScore[];
  } | null;
}

/** What every answer about a room holds. */
export interface RoomView extends RoomPayload {
  latestRoundSummary: {
    roundId: string;
    title: string;
    finishedAt: string | null;
    winner: { teamName: string; score: number; players: number; accuracy: number } | null;
    participantCount: number;
  } | null;
}

export interface HostedRoom extends RoomView {
  /** The host's credential. */
  adminKey: string;
  /** Lets this device open a room with the same code again. */
  roomCodeProof: string;
}

export interface RoomReplies {
  "POST /api/rooms/create": HostedRoom;
  "POST /api/rooms/:code/join": { roomCode: string };
  "POST /api/rooms/:code/leave": { alreadyGone?: boolean };
  "GET /api/rooms/:code/export": Pick<RoomView, "latestRoundSummary"> & { exportedAt: string; room: RoomPayload };
  "GET /api/rooms/:code/leaderboard": RoomView;
  /** Of a duel too. */
  "GET /api/rooms/:code/events": Stream;
  "POST /api/rooms/:code/presence": RoomView;
  "POST /api/rooms/:code/submit": RoomView;
  "POST /api/rooms/:code/round": RoomView;
  "POST /api/rooms/:code/reset": RoomView;
  "POST /api/rooms/:code/restore": RoomView;
  "POST /api/rooms/:code/end": Done;
  "POST /api/rooms/:code/challenge": RoomView;
  "POST /api/rooms/:code/teams": RoomView;
  "POST /api/rooms/:code/session": RoomView;
}
