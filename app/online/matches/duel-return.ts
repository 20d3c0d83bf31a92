// What a page leaves of its duel when it closes. It may only be loaded again: then the duel goes on.
import { read, write } from "../classroom/room-memory.ts";
import type { DuelMatch } from "../client/live-replies.ts";
import { teacherRequestOwner } from "../client/reauth.ts";
import type { DuelState } from "./duel-session.ts";
import type { PlayedGame } from "./good-news.ts";

interface LeftDuel {
  playerId: string;
  match: DuelMatch;
  at: number;
  isOver: boolean;
  /** When this player's two minutes end. 0 before they begin. */
  endsAt: number;
  game: PlayedGame;
}

const KEY = "tallyfox_duel";
/** By then the server has ended it. */
const LONGEST_MS = 150_000;

export function keepDuel(duel: DuelState, endsAt: number, game: PlayedGame): void {
  const { me, phase, roomCode, seed, level, startsAt, friendly, opponent } = duel;
  const match = { roomCode, seed, level, startsAt, friendly, opponent };
  const isOver = phase === "over";
  write(KEY, { playerId: me.playerId, match, at: Date.now(), isOver, endsAt, game } satisfies LeftDuel);
}

/** Once, and only for the player who has left it. */
export function takeDuel(): LeftDuel | undefined {
  const left = read<LeftDuel | null>(KEY);
  write(KEY, null);
  if (!left || left.playerId !== teacherRequestOwner().playerId) return;
  return Math.abs(Date.now() - left.at) < LONGEST_MS ? left : undefined;
}
