/*
 * Checks how bank.ts chooses problems: how soon one may return, which school levels are drawn, and
 * how a drawn problem is shown in another language. The memory of recent problems and the screen
 * language are shared between tests, so both are reset after each one.
 */
import { afterEach, expect, test, vi } from "vitest";
import type { Niveau } from "../../core/catalogue/tables.ts";
import { page } from "../../core/page.ts";
import { _pickFactoryAvoidingRecent, _resetProblemRecentMemory, createProblemForLevel } from "./bank.ts";
import { ce1Problems } from "./ce1.ts";
import { frenchContext, presentWordProblem } from "./problem.ts";

afterEach(() => {
  vi.restoreAllMocks();
  _resetProblemRecentMemory();
  delete page.savedLanguage;
});

test("a problem is repeated only after half of the others were asked", () => {
  vi.spyOn(Math, "random").mockReturnValue(0);
  // The answer is replaced by the factory's place, so the answers reveal which one was chosen.
  const numbered = (size: number) =>
    Array.from({ length: size }, (_, place) => () => ({ ...ce1Problems()[0]!(), answer: place }));
  const asked = (size: number, level: Niveau) =>
    Array.from({ length: 6 }, () => _pickFactoryAvoidingRecent(numbered(size), level)?.answer).join(" ");

  expect(asked(1, "ce1")).toBe("0 0 0 0 0 0");
  expect(asked(2, "ce2")).toBe("0 1 0 1 0 1");
  // Of 7 problems, 3 are remembered: after 0 1 2 3 the memory holds 1, 2 and 3, so 0 is free
  // again.
  expect(asked(7, "cm1")).toBe("0 1 2 3 0 1");
  expect(asked(7, "cm2"), "each level remembers for itself").toBe("0 1 2 3 0 1");
  _resetProblemRecentMemory();
  expect(asked(7, "cm1"), "a new series starts afresh").toBe("0 1 2 3 0 1");
  expect(_pickFactoryAvoidingRecent([], "cm1")).toBeUndefined();
});

test.each([
  ["ce1", ""],
  ["cm2", ""],
  ["6eme", "6eme"],
  ["5eme", "5eme 6eme"],
  ["4eme", "4eme 5eme 6eme"],
  ["3eme", "3eme 4eme 5eme 6eme"],
  ["2nde", "2nde"],
  ["concours", "1ere 2nde"],
  ["CE1 ancien", ""],
])("at %s the problems are of %s", (level, expected) => {
  const problems = Array.from({ length: 300 }, () => createProblemForLevel(level));
  // Problems without a curriculum give undefined, which join writes as an empty string.
  expect([...new Set(problems.map(({ curriculum }) => curriculum?.minLevel))].sort().join(" ")).toBe(expected);
});

test("a problem follows the language of the screen, and is counted under its French theme", () => {
  page.savedLanguage = () => "en";
  const drawn = Array.from({ length: 100 }, () => createProblemForLevel("6eme"));
  const problem = drawn.find(({ context }) => context === "Geometry")!;
  expect(frenchContext(problem)).toBe("Géométrie");

  // The same problem is presented again, not drawn again, so its numbers stay the same.
  page.savedLanguage = () => "es";
  expect(presentWordProblem(problem)).toMatchObject({ context: "Geometría", curriculum: problem.curriculum });
  expect(presentWordProblem(problem, "zh")).toMatchObject({ context: "几何", answer: problem.answer });
  expect(presentWordProblem(problem, "de").context).toBe("Géométrie");
});
