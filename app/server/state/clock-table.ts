import { section } from "./stored-table.ts";

export const clock = section("clock", () => ({
  /** The UTC day, counted from 1970, on which the clock was last trusted; 0: it has never been looked at. */
  day: 0,
  /** Where it stands since its jump, and on how many days the server has run there. */
  dayInDoubt: 0,
  daysInDoubt: 0,
}));
