import { expect, test } from "vitest";
import type { AnswerResult } from "../../core/question.ts";
import { genererExplicationReponse, genererRecapPedagogique, methodAhead } from "./hints.ts";
import "../../texts/keyed/keyed-texts.ts";

test.each([
  ["7  ×  8", 56, "7 × 8 = (7 × 5) + (7 × 3) = 35 + 21 = 56"],
  ["9 × 9", 81, "9 × 9 = (9 × 5) + (9 × 4) = 45 + 36 = 81"],
  ["6 × 4", 24, "6 × 4 = (4 × 5) + 4 = 20 + 4 = 24"],
  ["9 × 2", 18, "Table de 2 : 9 × 2 = 18"],
  ["3 x 10", 30, "Table de 3 : 3 × 10 = 30"],
  ["1 × 7", 7, "Table de 1 : 1 × 7 = 7"],
  ["20 × 7", 140, "20 × 7 = (7 × 2) × 10 = 14 × 10 = 140"],
  ["25 × 100", 2500, "25 × 100 = (25 × 10) × 10 = 250 × 10 = 2500"],
  ["12 × 11", 132, "12 × 11 = (11 × 10) + (11 × 2) = 110 + 22 = 132"],
  ["1 × 12", 12, ""],
  ["13 × 21", 273, "13 × 21 = (13 × 20) + 13 = 260 + 13 = 273"],
  ["34 × 19", 646, "34 × 19 = (34 × 20) − 34 = 680 − 34 = 646"],
  ["32 × 30", 960, "32 × 30 = (32 × 3) × 10 = 96 × 10 = 960"],
  ["38 + 7 = ?", 45, "38 + 7 = (38 + 2) + 5 = 40 + 5 = 45"],
  ["40 + 23", 63, "40 + 23 = (40 + 20) + 3 = 60 + 3 = 63"],
  ["37 + 2", 39, ""],
  ["21 + 19", 40, "21 + 19 = (19 + 1) + 20 = 20 + 20 = 40"],
  ["98 + 347", 445, "98 + 347 = (98 + 2) + 345 = 100 + 345 = 445"],
  ["669 + 500", 1169, "669 + 500 = (600 + 500) + 69 = 1100 + 69 = 1169"],
  ["51 + 500", 551, ""],
  ["9 + 11", 20, ""],
  ["40 + 20", 60, ""],
  ["45  −  17", 28, "45 − 17 = (45 − 20) + 3 = 25 + 3 = 28"],
  ["50 - 20", 30, ""],
  ["52 − 17", 35, "52 − 17 = (52 − 20) + 3 = 32 + 3 = 35"],
  ["43 − 14", 29, "43 − 14 = (43 − 20) + 6 = 23 + 6 = 29"],
  ["503 − 204", 299, ""],
  ["12 − 1", 11, ""],
  ["10 − 2", 8, ""],
  ["20 − 5", 15, ""],
  ["22 + 16", 38, "22 + 16 = (20 + 10) + (2 + 6) = 30 + 8 = 38"],
  ["48584 + 47186", 95770, ""],
  ["4390 − 1486", 2904, ""],
  ["4412 − 3596", 816, "4412 − 3596 = (4412 − 3600) + 4 = 812 + 4 = 816"],
  ["15 − 17", -2, ""],
  ["56 ÷ 7", 8, "Inverse : 7 × 8 = 56, donc 56 ÷ 7 = 8"],
  ["725 ÷ 10", 72.5, ""],
  ["(−3) + 5", 2, ""],
  ["Double de 3", 6, ""],
  [undefined, 6, ""],
])("%j: %j is explained as %j", (question, answer, hint) => {
  expect(genererExplicationReponse(question, answer)).toBe(hint);
});

test.each([
  ["7 × 8", 56, "7 × 8 = (7 × 5) + (7 × 3) = 35 + 21 = ?"],
  ["56 ÷ 7", 8, "Inverse : 7 × ? = 56, donc 56 ÷ 7 = ?"],
  ["3 × 4", 12, ""],
])("before the answer %j: %j keeps its last step open", (question, answer, hint) => {
  expect(methodAhead(question, answer)).toBe(hint);
});

const played = (list: string, operation?: string) =>
  list
    .split(", ")
    .map((text) => ({ question: text.replace("!", ""), correct: !text.endsWith("!"), operation }) as AnswerResult);

test.each([
  [
    "one table, the smaller of equals",
    "7 × 8, 9 × 7!, 7 × 7, 6 × 9, 6 × 6, 6 × 8!",
    "Tu as travaillé la <strong>table de 6</strong> — 4 multiplications réussies sur 6.",
  ],
  [
    "one table, by factors above and below it",
    "7 × 5, 2 × 7!, 7 × 3, 10 × 7, 7 × 7",
    "Tu as travaillé la <strong>table de 7</strong> — 4 multiplications réussies sur 5.",
  ],
  [
    "many tables",
    "2 × 8, 2 × 7!, 3 × 7, 3 × 9, 4 × 6, 4 × 8!",
    "Tu as travaillé <strong>6 multiplications</strong> — 4 réussies.",
  ],
  [
    "a mixture, with a question that no rule names",
    "1 + 2, 3 + 4, 9 − 2, 9 − 3!, 8 ÷ 2, Double de 4",
    "Tu as travaillé <strong>2 additions et 2 soustractions</strong> — 3 bonnes réponses sur 4.",
  ],
  [
    "additions, some with a number in words",
    "451 + 90, 978 + soixante-douze, XV + 20!, 30 + 4",
    "Tu as travaillé <strong>4 additions</strong> — 3 bonnes réponses sur 4.",
    "addition",
  ],
  ["too few", "1 + 2, 3 + 4, Double de 4", null],
  ["one of each", "1 + 2, 4 − 3, 8 ÷ 4", null],
])("the line about a game of %s", (_, game, line, operation?: string) => {
  expect(genererRecapPedagogique(played(game, operation))).toBe(line);
});
