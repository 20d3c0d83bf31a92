// What a page leaves of its duel when it closes. It may only be loaded again: then the duel goes on.

import { HOUR_MS } from "../../core/durations.ts";
import { currentOwner } from "../../core/record/owner.ts";
import type { DuelMatch } from "../../rules/replies/live-replies.ts";
import { read, write } from "../classroom/room-memory.ts";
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

interface FoundDuel extends LeftDuel {
  /** The server has ended it since. */
  isLongAgo: boolean;
}

const KEY = "tallyfox_duel";
const LONGEST_MS = 150_000;
/** So long the server can still say how it ended. */
const KEPT_MS = 6 * HOUR_MS;

export function keepDuel(duel: DuelState, endsAt: number, game: PlayedGame): void {
  const { me, phase, roomCode, seed, level, startsAt, friendly, opponent } = duel;
  const match = { roomCode, seed, level, startsAt, friendly, opponent };
  const isOver = phase === "over";
  write(KEY, { playerId: me.playerId, match, at: Date.now(), isOver, endsAt, game } satisfies LeftDuel);
}

/** Once, and only for the player who has left it. */
export function takeDuel(): FoundDuel | undefined {
  const left = read<LeftDuel | null>(KEY);
  write(KEY, null);
  if (!left || left.playerId !== currentOwner().playerId) return;
  const age = Math.abs(Date.now() - left.at);
  return age < KEPT_MS ? { ...left, isLongAgo: age >= LONGEST_MS } : undefined;
}
