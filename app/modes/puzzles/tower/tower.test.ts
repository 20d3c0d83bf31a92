/*
 * Checks the rules of the tower without a page: how many floors an answer gains or loses, and
 * whether the generated questions and their explanations are arithmetically true. The texts are
 * recalculated with calculated, so the generator is not compared with itself.
 */
import { expect, test } from "vitest";
import { TOUR_LEVELS } from "../../../rules/puzzles/tower-levels.ts";
import { calculated } from "../../exercises/pupil.fixture.ts";
import { floorsAfter, TOUR_PARCOURS } from "./tower-paths.ts";
import { genererQuestionTour, getTourExplanation, type TowerQuestion } from "./tower-questions.ts";

const steady = { id: "steady", remaining: 1 } as const;
const bold = { id: "bold", remaining: 3 } as const;

// The limits matter most here. On floor 19 the bold route stops at 20 instead of 21, a mistake on
// floor 1 ends at 0, and a protected 5 stays 5. With remaining at 0 a route counts no more: 12
// gives 13 or 10, as without one.
test.each([
  ["initiation", 5, 5, null, 6, 5],
  ["initiation", 0, 0, null, 1, 0],
  ["defi", 1, 0, null, 2, 0],
  ["defi", 12, 0, null, 13, 10],
  ["aventure", 12, 0, steady, 13, 11],
  ["aventure", 12, 0, bold, 14, 9],
  ["aventure", 19, 0, bold, 20, 16],
  ["aventure", 12, 0, { ...bold, remaining: 0 }, 13, 10],
] as const)(
  "%s, on floor %i, safe %i, route %j: %i when right, %i when wrong",
  (path, floors, checkpointFloor, route, up, down) => {
    const climb = { ...TOUR_PARCOURS[path], floors, checkpointFloor, route };
    expect([floorsAfter(climb, true), floorsAfter(climb, false)]).toEqual([up, down]);
  },
);

test.each(TOUR_LEVELS)("questions of %s have whole answers, and their explanations are true", (niveau) => {
  const signs = new Set<string>();
  for (let i = 0; i < 400; i++) {
    const question = genererQuestionTour(niveau);
    const { texte, reponse, op } = question;
    signs.add(op);
    expect(calculated(texte), texte).toBe(reponse);
    expect(Number.isInteger(reponse) && reponse > 0, texte).toBe(true);
    // Finds each chain of equalities in the explanation and calculates every side; a set of size 1
    // means that all sides agree.
    for (const [equation] of getTourExplanation(question).matchAll(/\d[\d +−×÷]*( = [\d +−×÷]*\d)+/g))
      expect(new Set(equation.split(" = ").map((side) => calculated(side))).size, equation).toBe(1);
  }
  expect(signs.size).toBe(niveau === "ce1" ? 2 : 4);
});

test("a sum is explained with tens and units if the number has both", () => {
  const sum = (a: number, b: number) => getTourExplanation({ a, b, op: "+", reponse: a + b } as TowerQuestion);
  expect(sum(47, 16)).toBe("47 + 16 = 47 + 10 + 6 = 57 + 6 = 63.");
  // 20 has no units, so there is nothing to split.
  expect(sum(47, 20)).toBe("On part de 47 et on ajoute 20 : 47 + 20 = 67.");
});
