import { section } from "./stored-table.ts";

export const clock = section("clock", () => ({
  /** The last trusted day, as a number of UTC days since 1970; 0 before the first look at the clock. */
  day: 0,
  /** After a jump: the day that the clock shows, and on how many days the server has run since. */
  dayInDoubt: 0,
  daysInDoubt: 0,
}));
