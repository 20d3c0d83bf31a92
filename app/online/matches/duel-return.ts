// Keeps the player's duel on the device while it lasts, so that it continues after a reload, or after a phone has ended the
// page in the background.

import { HOUR_MS } from "../../core/durations.ts";
import { currentOwner, type Owner } from "../../core/record/owner.ts";
import type { DuelMatch } from "../../rules/replies/live-replies.ts";
import { read, write } from "../classroom/room-memory.ts";
import { hasEnded } from "../client/living-page.ts";
import type { PlayedGame } from "./good-news.ts";

interface LeftDuel {
  playerId: string;
  match: DuelMatch;
  at: number;
  isOver: boolean;
  /** The end of this player's two minutes; 0 before the game has begun. */
  endsAt: number;
  game: PlayedGame;
  page?: string;
}

interface KeptDuel extends DuelMatch {
  me: Owner;
  phase: "countdown" | "playing" | "over";
}

const KEY = "tallyfox_duel";
/** For this time the server can still report the result. */
const KEPT_MS = 6 * HOUR_MS;

export function keepDuel(duel: KeptDuel, endsAt: number, game: PlayedGame, page: string): void {
  const { me, phase, roomCode, seed, level, startsAt, friendly, opponent } = duel;
  const match = { roomCode, seed, level, startsAt, friendly, opponent };
  const isOver = phase === "over";
  const left = { playerId: me.playerId, match, at: Date.now(), isOver, endsAt, game, page };
  write(KEY, left satisfies LeftDuel);
}

/** Does nothing when the device already keeps the next duel. */
export function forgetDuel(roomCode: string): void {
  if (read<LeftDuel | null>(KEY)?.match.roomCode === roomCode) write(KEY, null);
}

/** Returns the kept duel once, and only to the player who has left it. */
export async function takeDuel(): Promise<LeftDuel | undefined> {
  const left = read<LeftDuel | null>(KEY);
  if (!left || (left.page && !(await hasEnded(left.page)))) return;
  write(KEY, null);
  return left.playerId === currentOwner().playerId && Math.abs(Date.now() - left.at) < KEPT_MS ? left : undefined;
}
