// What a device keeps of its player's duel while it lasts. His page may be loaded again, or end without a word on a phone that
// shows something else: then the duel goes on.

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
  /** When this player's two minutes end. 0 before they begin. */
  endsAt: number;
  game: PlayedGame;
  page?: string;
}

interface KeptDuel extends DuelMatch {
  me: Owner;
  phase: "countdown" | "playing" | "over";
}

const KEY = "tallyfox_duel";
/** So long the server can still say how it ended. */
const KEPT_MS = 6 * HOUR_MS;

export function keepDuel(duel: KeptDuel, endsAt: number, game: PlayedGame, page: string): void {
  const { me, phase, roomCode, seed, level, startsAt, friendly, opponent } = duel;
  const match = { roomCode, seed, level, startsAt, friendly, opponent };
  const isOver = phase === "over";
  const left = { playerId: me.playerId, match, at: Date.now(), isOver, endsAt, game, page };
  write(KEY, left satisfies LeftDuel);
}

/** The next one may have begun meanwhile. */
export function forgetDuel(roomCode: string): void {
  if (read<LeftDuel | null>(KEY)?.match.roomCode === roomCode) write(KEY, null);
}

/** Once, and only for the player who has left it. */
export async function takeDuel(): Promise<LeftDuel | undefined> {
  const left = read<LeftDuel | null>(KEY);
  if (!left || (left.page && !(await hasEnded(left.page)))) return;
  write(KEY, null);
  return left.playerId === currentOwner().playerId && Math.abs(Date.now() - left.at) < KEPT_MS ? left : undefined;
}
