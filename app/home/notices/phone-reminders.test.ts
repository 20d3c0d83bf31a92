/*
 * Runs saved data through remindersFrom at fixed moments and compares the id, day, hour and title
 * of each planned notification as one string. An empty list means that nothing is planned.
 */
import { expect, test } from "vitest";
import { normalizeData } from "../../core/record/saved-data.ts";
import { remindersFrom } from "./phone-reminders.ts";

// The limits differ: 18:30 exactly still plans for the same evening, while 12:00 exactly already
// moves the reward to the next day.
test.each([
  // now, last game, streak, last reward: notifications
  ["2026-03-10T18:00", "2026-03-09", 4, "2026-03-10", ["42 10/19 🔥 Ta série de 4 jours !"]],
  ["2026-03-31T18:30", "2026-03-30", 1, "2026-03-31", ["42 31/19 🔥 Ta série de 1 jour !"]],
  // The streak can no longer be saved tomorrow, nor after several days away.
  ["2026-03-10T18:45", "2026-03-09", 4, "2026-03-10", []],
  ["2026-03-10T12:00", "2026-03-02", 14, "2026-03-10", []],
  ["2026-03-10T23:30", "2026-03-10", 4, "2026-03-10", []],
  ["2026-03-10T11:59", "", 0, "2026-03-09", ["43 10/12 🎁 Une récompense t'attend"]],
  ["2026-03-10T12:00", "", 0, "", ["43 11/12 🎁 Une récompense t'attend"]],
])("at %s, last played %s, streak %i, reward %s: %o", (now, lastPlayedDate, streakDays, reward, expected) => {
  const data = normalizeData({ stats: { lastPlayedDate, streakDays }, settings: { lastDailyRewardDate: reward } });
  const planned = remindersFrom(data, new Date(now));
  // The moments carry no time zone, so they are read as local time and match getDate and getHours
  // everywhere.
  expect(planned.map(({ id, title, schedule: { at } }) => `${id} ${at.getDate()}/${at.getHours()} ${title}`)).toEqual(
    expected,
  );
});
