// Tracks which players of a room are present. After the last stream of a player has closed, the player gets a grace time to
// return: the phone may be asleep, the network down, or another application open.

export interface FollowedRoom {
  /** Players whose last stream has closed, with the timer of their grace time. "lost": the grace time has run out. */
  _silent?: Map<string, NodeJS.Timeout | "lost">;
}

export const isSilent = ({ _silent }: FollowedRoom, playerId: string): boolean => _silent?.has(playerId) === true;

export const isLost = ({ _silent }: FollowedRoom, playerId: string): boolean => _silent?.get(playerId) === "lost";

/** Starts or restarts the grace time. `giveUp` runs when it has run out. */
export function awaitReturn(room: FollowedRoom, playerId: string, graceMs: number, giveUp: () => void): void {
  endSilence(room, playerId);
  room._silent ??= new Map();
  const silent = room._silent;
  const lose = () => {
    silent.set(playerId, "lost");
    giveUp();
  };
  silent.set(playerId, setTimeout(lose, graceMs).unref());
}

/** Called when the player is back or has left for good. */
export function endSilence({ _silent }: FollowedRoom, playerId: string): void {
  const wait = _silent?.get(playerId);
  if (wait !== "lost") clearTimeout(wait);
  _silent?.delete(playerId);
}

export function endAllSilence(room: FollowedRoom | undefined): void {
  for (const playerId of [...(room?._silent?.keys() ?? [])]) endSilence(room!, playerId);
}

/** The player who becomes host after the host has left: the first one present. */
export const nextHost = <Player extends { playerId: string }>(
  room: FollowedRoom & { players: readonly Player[] },
): Player | undefined => room.players.find(({ playerId }) => !isSilent(room, playerId)) ?? room.players[0];
