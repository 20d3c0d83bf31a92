// The duels of this page, from the search for an opponent to the result.
import type { Owner } from "../../core/record/owner.ts";
import type { CardDef } from "../../game/cards/card-def.ts";
import type { BadgeDef } from "../../game/rewards/badge-catalog.ts";
import type { DuelMatch, DuelProgress, DuelStanding, DuelView } from "../../rules/replies/live-replies.ts";
import { forgetDuel } from "./duel-return.ts";
import type { PlayedGame } from "./good-news.ts";

export interface MatchmakingSearch extends Owner {
  level: string;
  /** Set to false when the search ends, and never set again. */
  active: boolean;
  unfollow?: () => void;
}

/** The card for winning a duel, at most one a day. */
export interface WonCard {
  card: CardDef;
  owner: Owner;
  isNew: boolean;
  /** The number of copies, this one included. */
  copies: number;
  /** False on a full device until there is space again. */
  isStored: boolean;
  /** The player's account already contains the card, and brings it to any device with enough space. */
  isInAccount?: true;
}

export interface DuelState extends DuelMatch {
  me: Owner;
  /** "over": this player has finished, but the opponent may still be playing. */
  phase: "countdown" | "playing" | "over";
  /** The end of the two minutes when the game was begun on an earlier page, otherwise 0. */
  endsAt: number;
  opponentProgress: DuelProgress;
  /** The opponent has left, or their device does not answer. */
  isOpponentGone?: boolean;
  game?: PlayedGame;
  duelResult?: DuelView;
  rankings?: Record<string, DuelStanding>;
  /** The card for winning, already stored. */
  card?: WonCard | undefined;
  badges?: BadgeDef[];
  unfollow?: () => void;
  countdown?: ReturnType<typeof setTimeout>;
}

interface DuelSession {
  search: MatchmakingSearch | null;
  /** The duel that this player is playing or about to play. */
  duel: DuelState | null;
  /** Duels that this player has finished but the opponent has not. The player may already play the next one. */
  readonly ended: Set<DuelState>;
}

export const duelSession: DuelSession = { search: null, duel: null, ended: new Set() };

export const isFollowed = (duel: DuelState): boolean => duelSession.duel === duel || duelSession.ended.has(duel);

/** Ends the duel on this page. Later updates and timers find that it is gone. */
export function dropDuel(duel = duelSession.duel): void {
  if (!duel) return;
  if (duelSession.duel === duel) duelSession.duel = null;
  duelSession.ended.delete(duel);
  duel.unfollow?.();
  forgetDuel(duel.roomCode);
  clearTimeout(duel.countdown);
}
