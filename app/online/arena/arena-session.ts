// The state of the arena that this page follows.
import type { Owner } from "../../core/record/owner.ts";
import type { BadgeDef } from "../../game/rewards/badge-catalog.ts";
import type { ArenaLobby } from "../../rules/replies/live-replies.ts";
import { forgetOpenGame } from "../matches/closed-page.ts";
import type { PlayedGame } from "../matches/good-news.ts";

export interface ArenaSession {
  id: string;
  me: Owner;
  lobby: ArenaLobby | null;
  /** The last round started on this page. Later views of the same round do not start it again. */
  startedRound: number;
  sentRound: number;
  /** Totals of all rounds, except for the score, which is the one of the last round. */
  played: PlayedGame;
  /** The game of the round is running, or its score is being sent. */
  isPlaying: boolean;
  /** Identifies the drawn content, so that only changes are drawn and read aloud. */
  shown: string;
  badges: BadgeDef[];
  unfollow?: () => void;
}

export const arenaSession: { now: ArenaSession | null } = { now: null };

/** Updates that arrive later are ignored. */
export function dropArena(): void {
  const { now } = arenaSession;
  arenaSession.now = null;
  now?.unfollow?.();
  if (now) forgetOpenGame();
}

const STEPS = ["waiting", "playing", "finished"];

/** Values that only grow during a game, the slowest first. They tell which of two views is older. */
const progressOf = ({ status, roundNum, currentRound, eliminatedIds }: ArenaLobby): readonly number[] => [
  ...[STEPS.indexOf(status), roundNum, Number(currentRound?.status === "finished")],
  ...[eliminatedIds.length, currentRound?.submittedPlayerIds.length ?? 0],
];

/** The answer to a poll may be older than the last view from the stream. */
export function isOlderView(lobby: ArenaLobby, known: ArenaLobby | null): boolean {
  const before = known ? progressOf(known) : [];
  const first = progressOf(lobby).findIndex((count, i) => count !== before[i]);
  return known !== null && first >= 0 && progressOf(lobby)[first]! < before[first]!;
}

export const playersLeft = ({ players, eliminatedIds }: ArenaLobby): number =>
  Math.max(0, players.length - eliminatedIds.length);

/** The first player eliminated has the last place. */
export const placeOf = (playerId: string, { players, eliminatedIds }: ArenaLobby): number => {
  const exit = eliminatedIds.indexOf(playerId);
  return exit < 0 ? 1 : players.length - exit;
};

/** For the rounds that the player has survived. `roundNum` is one too high in a finished arena. */
export function arenaBadges({ status, roundNum, currentRound, eliminatedIds }: ArenaLobby, playerId: string): string[] {
  if (eliminatedIds.includes(playerId)) return ["br_premier"];
  const isPause = status === "playing" && currentRound?.status === "finished";
  const survived = isPause ? roundNum : roundNum - 1;
  return [
    ...(survived > 0 ? ["br_premier"] : []),
    ...(status === "finished" ? ["br_victoire"] : []),
    ...(survived >= 3 ? ["br_survie_3"] : []),
  ];
}
