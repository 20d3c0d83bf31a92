// The one duel of this page, from the search for an opponent to the result.
import type { DuelMatch, DuelProgress, DuelStanding, DuelView } from "../client/live-replies.ts";
import type { RequestOwner } from "../client/reauth.ts";
import type { PlayedGame } from "./good-news.ts";

export interface MatchmakingSearch extends RequestOwner {
  level: string;
  /** Never true again once it is over. */
  active: boolean;
  unfollow?: () => void;
}

export interface DuelState extends DuelMatch {
  me: RequestOwner;
  /** "over": this player's game has ended, the other one's may go on. */
  phase: "countdown" | "playing" | "over";
  /** When the two minutes end that began in the page before this one. 0: they begin here. */
  endsAt: number;
  opponentProgress: DuelProgress;
  /** He has left, or his device is silent. */
  isOpponentGone?: boolean;
  game?: PlayedGame;
  duelResult?: DuelView;
  rankings?: Record<string, DuelStanding>;
  /** The server never confirmed the end. */
  serverFailed?: boolean;
  unfollow?: () => void;
  countdown?: ReturnType<typeof setTimeout>;
}

export const duelSession: { search: MatchmakingSearch | null; duel: DuelState | null } = { search: null, duel: null };

/** Late news and timers of this duel find none. */
export function dropDuel(): void {
  const { duel } = duelSession;
  duelSession.duel = null;
  duel?.unfollow?.();
  clearTimeout(duel?.countdown);
}
