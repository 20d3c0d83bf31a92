/*
 * Declares the stored table of daily online figures, where sum and count yield the average.
 */
import { createStoredTable, section } from "../state/stored-table.ts";

interface OnlineDayBucket {
  max: number;
  sum: number;
  count: number;
}

/** The keys are UTC days. */
export const onlineDailyBuckets = section("onlineDailyBuckets", () =>
  createStoredTable<OnlineDayBucket>({ forget: "nobody" }),
);
