import { createStoredTable, section } from "../state/stored-table.ts";

interface OnlineDayBucket {
  max: number;
  sum: number;
  count: number;
}

/** By UTC day. */
export const onlineDailyBuckets = section("onlineDailyBuckets", () =>
  createStoredTable<OnlineDayBucket>({ forget: "nobody" }),
);
