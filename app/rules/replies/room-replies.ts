// Replies about classroom rooms. Wrong answers are for the host only.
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

/** Status of a pupil who has used up the playing time that the parents allow for today. */
export const OUT_OF_TIME = "out_of_time";

export interface RoomPresence {
  /** To a member: the real id for the member, an alias for everybody else. */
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
  /** School level of the questions. */
  level: string;
  /** School level that the host chose and the class reads. The questions may be of the next one. */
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
  /** The host has ended the round, and later results no longer count. */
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

/** The reply of most routes of a room. */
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
  /** Proves that a request comes from the host. */
  adminKey: string;
  /** With it this device can open a room with the same code again. */
  roomCodeProof: string;
}

export interface RoomReplies {
  "POST /api/rooms/create": HostedRoom;
  "POST /api/rooms/:code/join": { roomCode: string };
  "POST /api/rooms/:code/leave": { alreadyGone?: boolean };
  "GET /api/rooms/:code/export": Pick<RoomView, "latestRoundSummary"> & { exportedAt: string; room: RoomPayload };
  "GET /api/rooms/:code/leaderboard": RoomView;
  /** Also for duels. */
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
