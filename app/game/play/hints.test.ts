/*
 * Checks the explanation after an answer, its shortened form before the answer, and the summary of
 * a game, each with a table of examples. The expected values are whole French sentences, so a
 * change of wording fails here just like a change of method.
 */
import { expect, test } from "vitest";
import type { AnswerResult } from "../../core/question.ts";
import { genererExplicationReponse, genererRecapPedagogique, methodAhead } from "./hints.ts";
import "../../texts/keyed/keyed-texts.ts";

// An empty hint means that no method makes the calculation easier or that the question cannot be
// read. For 725 ÷ 10 the answer 72.5 is cut to 72, and 72 × 10 is not 725, so the inverse is not
// offered.
test.each([
  ["7  ×  8", 56, "7 × 8 = (7 × 5) + (7 × 3) = 35 + 21 = 56"],
  ["6 × 4", 24, "6 × 4 = (4 × 5) + (4 × 1) = 20 + 4 = 24"],
  ["3 x 10", 30, "Table de 3 : 3 × 10 = 30"],
  ["1 × 7", 7, "Table de 1 : 1 × 7 = 7"],
  ["20 × 7", 140, "20 × 7 = 7 × 20 = 140 (multiplication par dizaines)"],
  ["12 × 11", 132, "12 × 11 = (11 × 10) + (11 × 2) = 110 + 22 = 132"],
  ["34 × 19", 646, "34 × 19 = (19 × 30) + (19 × 4) = 570 + 76 = 646"],
  ["1 × 12", 12, ""],
  ["10 × 12", 120, ""],
  ["38 + 7 = ?", 45, "38 + 7 = (38 + 2) + 5 = 40 + 5 = 45"],
  ["98 + 347", 445, "98 + 347 = (347 + 3) + 95 = 350 + 95 = 445"],
  ["40 + 23", 63, "40 + 23 = (40 + 20) + (0 + 3) = 60 + 3 = 63"],
  ["22 + 17", 39, "22 + 17 = (22 + 8) + 9 = 30 + 9 = 39"],
  ["37 + 2", 39, ""],
  ["9 + 11", 20, ""],
  ["30 + 40", 70, ""],
  ["47 + 20", 67, ""],
  ["48  −  17", 31, "48 − 17 = (48 − 20) + 3 = 28 + 3 = 31"],
  ["43 - 14", 29, "43 − 14 = (43 − 20) + 6 = 23 + 6 = 29"],
  ["50 − 20", 30, ""],
  ["12 − 1", 11, ""],
  ["10 − 8", 2, ""],
  ["15 − 17", -2, ""],
  ["56 ÷ 7", 8, "Inverse : 7 × 8 = 56, donc 56 ÷ 7 = 8"],
  ["725 ÷ 10", 72.5, ""],
  ["(−3) + 5", 2, ""],
  ["Double de 3", 6, ""],
  [undefined, 6, ""],
])("%j: %j is explained as %j", (question, answer, hint) => {
  expect(genererExplicationReponse(question, answer)).toBe(hint);
});

// 3 × 4 has no factor above 5 to split, so only the name of its table would remain, and that is
// held back.
test.each([
  ["7 × 8", 56, "7 × 8 = (7 × 5) + (7 × 3) = 35 + 21 = ?"],
  ["56 ÷ 7", 8, "Inverse : 7 × ? = 56, donc 56 ÷ 7 = ?"],
  ["3 × 4", 12, ""],
])("before the answer, the hint for %j with the result %j leaves out the last step", (question, answer, hint) => {
  expect(methodAhead(question, answer)).toBe(hint);
});

/**
 * A final "!" marks a wrong answer. Only the two fields that the summary reads are filled, hence
 * the cast.
 */
const played = (list: string) =>
  list.split(", ").map((text) => ({ question: text.replace("!", ""), correct: !text.endsWith("!") }) as AnswerResult);

// In the first game the tables of 6 and 7 both occur three times, and the smaller wins. In the
// mixture the single division is not named, yet the total of 6 includes it and "Double de 4".
test.each([
  [
    "one table, the smaller of equals",
    "7 × 8, 9 × 7!, 7 × 7, 6 × 9, 6 × 6, 6 × 8!",
    "Tu as travaillé la <strong>table de 6</strong> — 4 multiplications réussies sur 6.",
  ],
  [
    "many tables",
    "2 × 8, 2 × 7!, 3 × 7, 3 × 9, 4 × 6, 4 × 8!",
    "Tu as travaillé <strong>6 multiplications</strong> — 4 réussies.",
  ],
  [
    "a mixture, with a question that no rule names",
    "1 + 2, 3 + 4, 9 − 2, 9 − 3!, 8 ÷ 2, Double de 4",
    "Tu as travaillé <strong>2 additions et 2 soustractions</strong> — 5 bonnes réponses sur 6.",
  ],
  ["too few", "1 + 2, 3 + 4, Double de 4", null],
  ["one of each", "1 + 2, 4 − 3, 8 ÷ 4", null],
])("the summary of a game with %s", (_, game, line) => {
  expect(genererRecapPedagogique(played(game))).toBe(line);
});
