// The one arena that this page follows.
import type { ArenaLobby } from "../client/live-replies.ts";
import type { RequestOwner } from "../client/reauth.ts";
import type { PlayedGame } from "../matches/good-news.ts";

export interface ArenaSession {
  id: string;
  me: RequestOwner;
  lobby: ArenaLobby | null;
  /** The last round that was started here. It begins once, whatever others send meanwhile. */
  startedRound: number;
  sentRound: number;
  /** All rounds together; the score is that of the last one. */
  played: PlayedGame;
  /** Its game, or the way of its score, is not over. */
  isPlaying: boolean;
  /** What stands on the screen, so that only changes are drawn and read aloud. */
  shown: string;
  unfollow?: () => void;
}

export const arenaSession: { now: ArenaSession | null } = { now: null };

/** Late news of this arena find nobody. */
export function dropArena(): void {
  const { now } = arenaSession;
  arenaSession.now = null;
  now?.unfollow?.();
}

const STEPS = ["waiting", "playing", "finished"];

/** An answer that was asked for may be older than what the stream has told since. */
export const isOlderView = (lobby: ArenaLobby, known: ArenaLobby | null): boolean =>
  known !== null && (lobby.roundNum < known.roundNum || STEPS.indexOf(lobby.status) < STEPS.indexOf(known.status));

export const playersLeft = ({ players, eliminatedIds }: ArenaLobby): number =>
  Math.max(0, players.length - eliminatedIds.length);

/** The first who had to go is the last. */
export const placeOf = (playerId: string, { players, eliminatedIds }: ArenaLobby): number => {
  const exit = eliminatedIds.indexOf(playerId);
  return exit < 0 ? 1 : players.length - exit;
};
