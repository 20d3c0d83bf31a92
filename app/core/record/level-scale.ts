/** Each row contains the first level with a new price, the price, and the total at which this level is reached. */
const STEPS: readonly { level: number; cost: number; total: number }[] = [
  { level: 1, cost: 80, total: 0 },
  { level: 6, cost: 90, total: 400 },
  { level: 11, cost: 100, total: 850 },
  { level: 16, cost: 120, total: 1350 },
  { level: 21, cost: 150, total: 1950 },
  { level: 31, cost: 200, total: 3450 },
  { level: 41, cost: 250, total: 5450 },
];

/** The level for a total of 0 or more, the experience left at this level, and the cost of the next level. */
export function placeOnScale(total: number): { level: number; rest: number; cost: number } {
  const step = STEPS.findLast((row) => total >= row.total)!;
  const inside = total - step.total;
  return { level: step.level + Math.floor(inside / step.cost), rest: inside % step.cost, cost: step.cost };
}

/** The experience needed to go from a level to the next one. */
export const xpForLevel = (level: number): number => STEPS.findLast((row) => level >= row.level)!.cost;
