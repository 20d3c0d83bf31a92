// The one permanent room that this page follows.
import type { Owner } from "../../core/record/owner.ts";
import type { LevelRoom } from "../../rules/replies/live-replies.ts";
import { forgetOpenGame } from "../matches/closed-page.ts";
import type { PlayedGame } from "../matches/good-news.ts";

export interface PermanentRoomSession {
  level: string;
  me: Owner;
  room: LevelRoom | null;
  /** The round that is played here, or whose score is on its way. Nothing covers it. */
  round: number | null;
  /** Played here already, whatever the server knows of it. */
  playedRound: number | null;
  /** How that round went. */
  played: PlayedGame | null;
  unfollow?: () => void;
  countdown?: ReturnType<typeof setInterval>;
}

export const permanentRoomSession: { now: PermanentRoomSession | null } = { now: null };

/** Late news and timers of this salon find none. */
export function dropPermanentRoom(): void {
  const { now } = permanentRoomSession;
  permanentRoomSession.now = null;
  now?.unfollow?.();
  clearInterval(now?.countdown);
  if (now) forgetOpenGame();
}
