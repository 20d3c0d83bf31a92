// The state of the permanent room that this page follows.
import type { Owner } from "../../core/record/owner.ts";
import type { LevelRoom } from "../../rules/replies/live-replies.ts";
import { forgetOpenGame } from "../matches/closed-page.ts";
import type { PlayedGame } from "../matches/good-news.ts";

export interface PermanentRoomSession {
  level: string;
  me: Owner;
  room: LevelRoom | null;
  /** The round that is being played here or whose score is being sent. Updates of the room do not draw over it. */
  round: number | null;
  /** The last round played on this page, even if the server has no score for it. */
  playedRound: number | null;
  /** The result of `playedRound`. */
  played: PlayedGame | null;
  unfollow?: () => void;
  countdown?: ReturnType<typeof setInterval>;
}

export const permanentRoomSession: { now: PermanentRoomSession | null } = { now: null };

/** Late updates and timers of this room are ignored. */
export function dropPermanentRoom(): void {
  const { now } = permanentRoomSession;
  permanentRoomSession.now = null;
  now?.unfollow?.();
  clearInterval(now?.countdown);
  if (now) forgetOpenGame();
}
