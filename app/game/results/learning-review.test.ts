/*
 * Checks the review of a game: the suggested practice, the strongest and weakest operation, and
 * the operation given to an answer. Games are written as strings of signs, which `played` turns
 * into fixture answers.
 */
import { expect, test } from "vitest";
import { answers } from "./finished-game.fixture.ts";
import { buildLearningSessionReview, learningReviewOperationFor } from "./learning-review.ts";

/** "++-" stands for a game with two right answers followed by an error. */
const played = (game: string) =>
  answers(
    game.length,
    [...game].flatMap((sign, i) => (sign === "-" ? [i] : [])),
  );

// In order: 3 of 5 is exactly 0.6, two final errors outweigh 0.8, 9 of 10 reaches 0.9, four
// answers are too few for a challenge, and 0.8 with scattered errors stays steady.
test.each([
  ["", undefined],
  ["-+-++", "consolidate"],
  ["++++++++--", "consolidate"],
  ["+++++++++-", "challenge"],
  ["++++", "steady"],
  ["+-+++++-++", "steady"],
])("after %j the suggested practice is %s", (game, practice) => {
  expect(buildLearningSessionReview(played(game), { operation: "melange" }).recommendation).toBe(practice);
});

test("the best and the worst operation depend on the share and the number of right answers; the earlier one wins a tie", () => {
  const named = (game: string, operation: string) => played(game).map((answer) => ({ ...answer, operation }));
  const review = (...games: [string, string][]) => {
    const { strength, target } = buildLearningSessionReview(
      games.flatMap(([game, operation]) => named(game, operation)),
      { operation: "melange" },
    );
    return [strength?.operation, target?.operation];
  };
  // `durees` has the best share, 2 of 2. `trou` and `division` both have 0.75, but `division` has
  // two errors against one.
  expect(review(["+++-", "trou"], ["++", "durees"], ["--++++++", "division"])).toEqual(["durees", "division"]);
  expect(review(["+-", "trou"], ["+-", "durees"], ["++--", "division"])).toEqual(["division", "division"]);
  expect(review(["+-", "trou"], ["+-", "durees"])).toEqual(["trou", "trou"]);
  expect(review(["--", "trou"])).toEqual([undefined, "trou"]);
});

// An empty operation fails the id pattern. The last two rows expect the fallback passed below.
test.each([
  ["durees", "12 − 5 = ?", 7, "durees"],
  ["", "12 − 5 = ?", 7, "soustraction"],
  ["", "12 − 5 = ?", 8, "addition"],
  ["", "Double de 4", 8, "addition"],
])("a question of %j, %j with %i, is practised as %s", (operation, question, reponseCorrecte, practised) => {
  const [answer] = answers(1);
  expect(learningReviewOperationFor({ ...answer!, operation, question, reponseCorrecte }, "addition")).toBe(practised);
});
