// The duels of this page, from the search for an opponent to the result.
import type { Owner } from "../../core/record/owner.ts";
import type { CardDef } from "../../game/cards/card-def.ts";
import type { BadgeDef } from "../../game/rewards/badge-catalog.ts";
import type { DuelMatch, DuelProgress, DuelStanding, DuelView } from "../../rules/replies/live-replies.ts";
import { forgetDuel } from "./duel-return.ts";
import type { PlayedGame } from "./good-news.ts";

export interface MatchmakingSearch extends Owner {
  level: string;
  /** Never true again once it is over. */
  active: boolean;
  unfollow?: () => void;
}

/** What a victory brings, once a day. */
export interface WonCard {
  card: CardDef;
  owner: Owner;
  isNew: boolean;
  /** With this one. */
  copies: number;
  /** False on a full device, until there is room again. */
  isStored: boolean;
  /** By then his account has it, and brings it to whatever device has room. */
  isInAccount?: true;
}

export interface DuelState extends DuelMatch {
  me: Owner;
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
  /** What the victory has brought, already stored. */
  card?: WonCard | undefined;
  badges?: BadgeDef[];
  unfollow?: () => void;
  countdown?: ReturnType<typeof setTimeout>;
}

interface DuelSession {
  search: MatchmakingSearch | null;
  /** This player calculates, or is about to. */
  duel: DuelState | null;
  /** He has finished and the other one has not. He may do anything meanwhile, the next duel included. */
  readonly ended: Set<DuelState>;
}

export const duelSession: DuelSession = { search: null, duel: null, ended: new Set() };

export const isFollowed = (duel: DuelState): boolean => duelSession.duel === duel || duelSession.ended.has(duel);

/** Late news and timers of this duel find none. */
export function dropDuel(duel = duelSession.duel): void {
  if (!duel) return;
  if (duelSession.duel === duel) duelSession.duel = null;
  duelSession.ended.delete(duel);
  duel.unfollow?.();
  forgetDuel(duel.roomCode);
  clearTimeout(duel.countdown);
}
