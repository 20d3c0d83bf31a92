// A route may change a row that it was handed out until its work ends, even after waiting. Until then, every write of the state
// checks the row again.

/** The running works, the oldest first. */
export type RowHolds = Set<{ since: number }>;

/** How long rows handed out without `holdRows` are assumed to be in use. */
const HOLD_MS = 60_000;

export async function holdRows<Result>(holds: RowHolds, work: () => Result | Promise<Result>): Promise<Result> {
  const hold = { since: performance.now() };
  holds.add(hold);
  try {
    return await work();
  } finally {
    holds.delete(hold);
  }
}

/** Rows that were handed out before this time are no longer in use. */
export function heldSince(holds: RowHolds): number {
  const [oldest] = holds;
  return Math.max(performance.now() - HOLD_MS, oldest?.since ?? 0);
}
