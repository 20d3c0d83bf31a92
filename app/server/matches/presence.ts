// Which players of a room are present. When the last stream of a player closes, he may still come back: his phone sleeps, his
// network fails, or he sends the code to a friend. So he gets a grace time.

export interface FollowedRoom {
  /** Players whose last stream has closed, with the timer of their grace time. "lost": it has run out. */
  _silent?: Map<string, NodeJS.Timeout | "lost">;
}

export const isSilent = ({ _silent }: FollowedRoom, playerId: string): boolean => _silent?.has(playerId) === true;

export const isLost = ({ _silent }: FollowedRoom, playerId: string): boolean => _silent?.get(playerId) === "lost";

/** Starts the grace time, or starts it anew. `giveUp` runs when it has run out. */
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

/** The player is back, or has left for good. */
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
