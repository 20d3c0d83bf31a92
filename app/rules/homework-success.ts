// A pupil's result in homework.

interface Played {
  correctes: number;
  total: number;
}

/** The average share of right answers in per cent; undefined before the first game. */
export function homeworkSuccess(games: readonly Played[]): number | undefined {
  if (games.length === 0) return;
  const rates = games.map(({ correctes, total }) => (total > 0 ? correctes / total : 0));
  return Math.round((100 * rates.reduce((sum, rate) => sum + rate, 0)) / rates.length);
}
