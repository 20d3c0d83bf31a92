// Who of a room's players is there. A stream that closes is no goodbye: a phone sleeps, a network fails, somebody sends the
// code to a friend. Whoever has no stream left gets some time to come back.

export interface FollowedRoom {
  /** Players without a stream, and the timer that ends the wait for each. "lost": it has ended. */
  _silent?: Map<string, NodeJS.Timeout | "lost">;
}

export const isSilent = ({ _silent }: FollowedRoom, playerId: string): boolean => _silent?.has(playerId) === true;

export const isLost = ({ _silent }: FollowedRoom, playerId: string): boolean => _silent?.get(playerId) === "lost";

/** `giveUp` runs once he has been silent for `graceMs`, counted from now. */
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

/** He is back, or has gone for good. */
export function endSilence({ _silent }: FollowedRoom, playerId: string): void {
  const wait = _silent?.get(playerId);
  if (wait !== "lost") clearTimeout(wait);
  _silent?.delete(playerId);
}

export function endAllSilence(room: FollowedRoom | undefined): void {
  for (const playerId of [...(room?._silent?.keys() ?? [])]) endSilence(room!, playerId);
}

/** Who takes over from a host: the first who is there. */
export const nextHost = <Player extends { playerId: string }>(
  room: FollowedRoom & { players: readonly Player[] },
): Player | undefined => room.players.find(({ playerId }) => !isSilent(room, playerId)) ?? room.players[0];
