/*
 * Checks the weekly figures against a frozen local clock, with games placed just inside and
 * outside the seven-day window.
 */
import { afterEach, expect, test, vi } from "vitest";
import { game } from "./saved-games.fixture.ts";
import { weeklyFigures } from "./weekly-report.ts";

afterEach(() => void vi.useRealTimers());

test("the report contains the last seven local days", () => {
  // Month 2 is March, so the window runs from 25 March 00:00 up to, but not including, 1 April
  // 00:00.
  vi.useFakeTimers({ now: new Date(2026, 2, 31, 15) });
  const at = (day: number, hour: number, minute: number, operation: string, correctes: number, total: number) =>
    game({ date: new Date(2026, 2, day, hour, minute).toISOString(), operation, correctes, total });
  const figures = weeklyFigures([
    at(24, 23, 55, "division", 0, 10),
    at(25, 0, 5, "multiplication", 9, 10),
    at(25, 23, 55, "addition", 2, 2),
    at(31, 0, 1, "addition", 0, 0),
    at(31, 14, 0, "multiplication", 7, 10),
    at(32, 0, 5, "division", 0, 10),
    game({ operation: "division" }),
  ]);
  // The four games inside give 18 right out of 22, so 82%. Addition has only 2 questions and is
  // not ranked, which leaves no weak operation.
  expect(figures).toEqual({
    games: 4,
    questions: 22,
    accuracy: 82,
    days: 2,
    fav: "Multiplication",
    strong: "Multiplication (80%)",
    weak: "—",
  });
  const weak = at(31, 14, 0, "addition", 1, 10);
  const weaker = at(31, 15, 0, "division", 0, 3);
  expect(weeklyFigures([weaker, weak])).toMatchObject({ strong: "Addition (10%)", weak: "Division (0%)" });
  expect(weeklyFigures([])).toMatchObject({ games: 0, accuracy: 0, fav: "—", strong: "—" });
});
