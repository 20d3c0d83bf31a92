import { section } from "./stored-table.ts";

export const clock = section("clock", () => ({
  /** The last trusted day, as the number of days since 1970 (UTC); 0 before the first check. */
  day: 0,
  /** After a jump of the clock: the new day, and the number of days on which the server has run since then. */
  dayInDoubt: 0,
  daysInDoubt: 0,
}));
