// Whoever takes a row may change it until his work is done, also after a wait. So long every write looks at the row again.

/** The works under way, the oldest first. */
export type RowHolds = Set<{ since: number }>;

/** For whoever did not say that he works: he may hold what he has taken for so long. */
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

/** Rows that were taken earlier are held by nobody any more. */
export function heldSince(holds: RowHolds): number {
  const [oldest] = holds;
  return Math.max(performance.now() - HOLD_MS, oldest?.since ?? 0);
}
