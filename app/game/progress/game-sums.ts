// Sums over several finished games.
import type { GameRecord } from "../../core/record/saved-data-types.ts";

interface GameSums {
  parties: number;
  score: number;
  correctes: number;
  total: number;
  /** The time for all questions together. */
  seconds: number;
  /** The success rate of the best game, in per cent. */
  best: number;
}

/** Rounded to whole per cent. 0 if `whole` is 0. */
export const percentOf = (part: number, whole: number): number => (whole > 0 ? Math.round((part / whole) * 100) : 0);

/** The sums of each group, in the order in which the groups first occur. */
export function sumGames(games: readonly GameRecord[], groupOf: (game: GameRecord) => string): Map<string, GameSums> {
  const groups = new Map<string, GameSums>();
  for (const game of games) {
    const [correctes, total] = [Number(game.correctes) || 0, Number(game.total) || 0];
    const group = groupOf(game);
    const sums = groups.get(group) ?? { parties: 0, score: 0, correctes: 0, total: 0, seconds: 0, best: 0 };
    groups.set(group, {
      parties: sums.parties + 1,
      score: sums.score + (Number(game.score) || 0),
      correctes: sums.correctes + correctes,
      total: sums.total + total,
      seconds: sums.seconds + (Number(game.tempsMoyen) || 0) * total,
      best: Math.max(sums.best, percentOf(correctes, total)),
    });
  }
  return groups;
}
