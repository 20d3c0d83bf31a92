// Converts maps inside a row to lists for storing. Each record in the list contains its key.

export type Keyed<Player> = Player & { playerId: string };

export const withId = <Player>(players: ReadonlyMap<string, Player>): Keyed<Player>[] =>
  Array.from(players, ([playerId, player]) => ({ playerId, ...player }));

export const byId = <Player>(players: Keyed<Player>[] = []): Map<string, Player> =>
  new Map(players.map(({ playerId, ...player }) => [playerId, player as Player]));
