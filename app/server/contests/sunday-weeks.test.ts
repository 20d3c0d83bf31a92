/*
 * Checks that week keys counted from Sunday turn into Monday weeks, first as single keys on a
 * given day, then in a running battle that must keep its scores.
 */
import { expect, test } from "vitest";
import { openContext } from "../testing.ts";
import { checkClassBattleWeekReset } from "./class-battles.ts";
import { fromSundayWeek, leaveSundayWeeks } from "./sunday-weeks.ts";

/**
 * Noon keeps the time well inside the local day.
 */
const local = (date: string) => new Date(`${date}T12:00:00`).getTime();

test.each([
  ["of this week", "2027-W03", "2027-01-15", "2027-W02"],
  ["that began this Sunday", "2027-W04", "2027-01-17", "2027-W02"],
  ["of last week", "2027-W03", "2027-01-18", "2027-W02"],
  ["of the last days of a year", "2026-W53", "2027-01-02", "2026-W53"],
  ["of the first days of a year", "2027-W01", "2027-01-04", "2026-W53"],
  ["that nothing has begun", "", "2027-01-15", ""],
])("a key %s", (_, key, today, expected) => {
  expect(fromSundayWeek(key, local(today))).toBe(expected);
});

test("a running battle goes on after the upgrade, until Monday", () => {
  const { server, clock } = openContext();
  clock.time = local("2027-01-15");
  const team = { players: new Map([["lea", { bestScore: 5 }]]), weeklyTotal: 5 };
  server.classBattleData.week = "2027-W03";
  server.classBattleData.battles.set("b", {
    scores: new Map([["c", team]]),
    history: [{ week: "2027-W02", classes: [] }],
  } as never);
  const look = () => {
    // Every start looks, and only the first changes anything.
    leaveSundayWeeks(server);
    checkClassBattleWeekReset(server);
    const { scores, history } = server.classBattleData.battles.get("b")!;
    return [scores.get("c")!.weeklyTotal, ...history.map(({ week }) => week)];
  };
  // 2027-W02 began on Sunday 3 January, and its Wednesday lies in Monday week 2027-W01. A second
  // renaming would make it 2026-W53, so the unchanged key on the next look shows that it happens
  // once.
  expect(look()).toEqual([5, "2027-W01"]);
  clock.time = local("2027-01-17");
  expect(look()).toEqual([5, "2027-W01"]);
  // On Monday the running week is archived under its new key, and the total starts again at 0.
  clock.time = local("2027-01-18");
  expect(look()).toEqual([0, "2027-W01", "2027-W02"]);
});
