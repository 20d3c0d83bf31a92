// The list of games against others on the online home. Each game adds itself from its own file.

export interface OnlineGame {
  /** The game's position on the home and the digit key that opens it: 1 to 9. */
  key: number;
  image: string;
  /** Functions, so that the texts follow the language. */
  title: () => string;
  description: () => string;
  open: () => unknown;
  isNew?: boolean;
}

const games: OnlineGame[] = [];

export function addOnlineGame(game: OnlineGame): void {
  games.push(game);
  games.sort((a, b) => a.key - b.key);
}

export const onlineGames = (): readonly OnlineGame[] => games;
