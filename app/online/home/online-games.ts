// The games against others, as the online home shows them. Each stands in a file of its own and says here that it is there.

export interface OnlineGame {
  /** Its place on the home, and the digit that opens it: 1 to 9. */
  key: number;
  image: string;
  /** Read when the home is drawn, so that they follow the language. */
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
