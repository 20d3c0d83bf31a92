// Maps inside a row become lists, whose records carry their key.

export type Keyed<Player> = Player & { playerId: string };

export const withId = <Player>(players: ReadonlyMap<string, Player>): Keyed<Player>[] =>
  Array.from(players, ([playerId, player]) => ({ playerId, ...player }));

export const byId = <Player>(players: Keyed<Player>[] = []): Map<string, Player> =>
  new Map(players.map(({ playerId, ...player }) => [playerId, player as Player]));
