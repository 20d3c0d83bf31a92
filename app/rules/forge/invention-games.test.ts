/*
 * Checks the puzzles of the inventions and the exercises of the regions. With constant draws the
 * results are compared with fixed values; with free draws the tests check rules that must hold at
 * every level. The regional exercises are ordinary forge questions, so ForgeQuestions.valid must
 * accept them, while regionalVisual and choices add the picture and the three answers.
 */
import fc from "fast-check";
import { describe, expect, it, test } from "vitest";
import { LEVELS } from "../../core/catalogue/tables.ts";
import { ForgeQuestions } from "./forge-questions.ts";
import { InventionGames } from "./invention-games.ts";

const { canonicalId, choices, correct, create, IDS, regional, regionalVisual } = InventionGames;
/**
 * A random source that gives the same number each time, so 0 leads to the lowest draw and 0.999 to
 * one near the top.
 */
const always = (value: number) => () => value;

test.each([
  ["ce1", "balance_engine", 0, { answer: 2, coefficient: 1, fixed: 1, target: 3, step: 1 }],
  ["cm2", "arithmometer", 0, { answer: 1, coefficient: 2, fixed: 1, target: 3, step: 0.5 }],
  ["5eme", "arithmometer", 0.35, { answer: 7, coefficient: 1, fixed: 1, target: 8 }],
  ["ce1", "orrery", 0, { sectors: 4, start: 0, advance: 1, answer: 1 }],
  ["5eme", "orrery", 0.999, { start: 11, advance: -17, answer: 6 }],
  [
    "?",
    "harmonograph",
    0,
    {
      level: "ce1",
      rows: 3,
      source: [
        { row: 0, column: 0 },
        { row: 0, column: 1 },
      ],
      answer: [2, 3],
    },
  ],
])("at %s, the %s with draws of %f", (level, id, draw, puzzle) => {
  // In the second orrery row, 11 − 17 is −6, and a full turn of 12 sectors makes it 6. The unknown
  // level "?" falls back to ce1.
  expect(create(level, id, 0, always(draw))).toMatchObject(puzzle);
});

test("accepts the right setting of each invention, and no other", () => {
  const puzzles = fc
    .tuple(fc.constantFrom(...LEVELS), fc.constantFrom(...IDS), fc.nat(5))
    .map(([level, id, round]) => create(level, id, round)!);
  fc.assert(
    fc.property(puzzles, (puzzle) => {
      if (puzzle.id === "arithmometer") {
        // Searches for the setting by calculation instead of reading puzzle.answer, so a wrong
        // stored answer would be noticed. The next setting must then be refused.
        const value = Array.from({ length: 40 }, (_, i) => i * puzzle.step).find(
          (value) => Math.abs(puzzle.coefficient * value + puzzle.fixed - puzzle.target) < 1e-6,
        );
        expect([correct(puzzle, value), correct(puzzle, value! + puzzle.step)]).toEqual([true, false]);
      } else if (puzzle.id === "orrery") {
        const sectors = Array.from({ length: puzzle.sectors }, (_, i) => i);
        expect(sectors.filter((sector) => correct(puzzle, sector))).toEqual([puzzle.answer]);
        // A negative multiple gives −0, as in −12 % 12, which toBe(0) would reject.
        expect((puzzle.start + puzzle.advance - puzzle.answer) % puzzle.sectors).toBeCloseTo(0);
      } else {
        // Cells are numbered row by row, four to a row, so column 0 of the first row is mirrored
        // to cell 3.
        const mirrored = puzzle.source.map(({ row, column }) => 4 * row + (3 - column));
        // The third try has the right number of cells, but one is doubled in place of another, so
        // counting alone would not refuse it.
        expect(
          [mirrored, mirrored.slice(1), [...mirrored.slice(1), mirrored[1]]].map((cells) => correct(puzzle, cells)),
        ).toEqual([true, false, false]);
      }
    }),
  );
  expect(["Orrery", "constructor", null].map(canonicalId)).toEqual(["", "", ""]);
  expect([correct({ id: "balance_engine", answer: 2 }, 2), correct(null, 2), create("ce1", "x")]).toEqual([
    false,
    false,
    null,
  ]);
});

describe("regional exercises", () => {
  it.each([
    ["ce1", "quarry", 0, "fq1-ce1-7jezcv", { mechanic: "missing", labels: ["1 + ? = 20"] }, [17, 19, 18]],
    ["2nde", "observatory", 1, "fq1-2nde-1eg8aw5", { mechanic: "constellation", labels: ["1", "2", "?"] }, [4, 2, 3]],
  ])("at %s in the %s", (level, region, index, id, visual, answers) => {
    // The id is a hash of the parameters, so a change in what is drawn shows up here.
    const question = regional(level, region, index, always(0));
    expect(question.id).toBe(id);
    expect(regionalVisual(question, region)).toEqual(visual);
    expect(choices(question)).toEqual(answers);
  });

  it("suit their region at every level, with a picture and the right answer among three", () => {
    const kinds = new Map<string, Set<string>>();
    for (const level of LEVELS)
      for (const region of ["grove", "quarry", "observatory"])
        for (let index = 0; index < 40; index++) {
          const question = regional(level, region, index);
          const place = `${region} ${level}`;
          kinds.set(place, (kinds.get(place) ?? new Set()).add(question.kind));
          expect(ForgeQuestions.valid(question)).toBe(true);
          expect(regionalVisual(question, region), place).not.toBeNull();
          expect(new Set(choices(question)).size).toBe(3);
          expect(choices(question)).toContain(question.answer);
        }
    // Each region keeps to one kind of exercise at a given level.
    expect([...kinds.values()].every((drawn) => drawn.size === 1)).toBe(true);
  });

  it("never ask for x + 0", () => {
    // The solution x may be 0; the number added to it may not.
    expect(regional("5eme", "quarry", 1, always(0.5)).prompt).toBe("Trouve x : x + 1 = 1.");
  });

  it("do not have the right answer always as the smallest, middle or largest", () => {
    for (const [level, region] of [
      ["ce1", "quarry"],
      ["cm1", "observatory"],
      ["6eme", "grove"],
    ] as const) {
      const sizes = [0, 0, 0];
      for (let i = 0; i < 600; i++) {
        const question = regional(level, region, i);
        const answers = choices(question);
        expect(Math.min(...answers)).toBeGreaterThanOrEqual(0);
        // Counts the choices below the right answer: 0 means it is the smallest, 2 the largest.
        // For 17, 19, 18 with 19 right, the index is 2.
        sizes[answers.filter((answer) => answer < question.answer).length]!++;
      }
      // An even spread would be about 200 each, so 400 leaves ample room for chance.
      expect(Math.max(...sizes), `${level} ${region}: ${sizes}`).toBeLessThan(400);
    }
  });

  it("are ordinary ones in a region without its own kinds", () => {
    const question = regional("cm1", "volcano", 0, always(0));
    expect(question).toEqual(ForgeQuestions.create("cm1", "expedition", 0, always(0)));
    // With a changed answer the question is no longer valid, so it gets neither a picture nor
    // choices.
    expect(regionalVisual({ ...question, answer: 1 }, "grove")).toBeNull();
    expect(choices({ ...question, answer: 1 })).toEqual([]);
    // The question is sound, but its kind does not belong to the quarry.
    expect(regionalVisual(regional("cm1", "observatory"), "quarry")).toBeNull();
  });
});
