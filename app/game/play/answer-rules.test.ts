import { expect, test } from "vitest";
import { readAnswer } from "./answer-rules.ts";

test.each([
  ["3,5", { reponse: 3.5 }, 3.5, true],
  [" -4 ", { reponse: -4 }, -4, true],
  ["−4", { reponse: -4 }, -4, true],
  ["0.3", { reponse: 0.1 + 0.2 }, 0.3, true],
  ["4.0000000001", { reponse: 4 }, 4.0000000001, false],
  ["4.", { reponse: 4 }, 4, true],
  [",5", { reponse: 0.5 }, 0.5, true],
  ["1 000", { reponse: 1000 }, 1000, true],
  ["1 2", { reponse: 12 }, null, false],
  ["1,000,000", { reponse: 1 }, null, false],
  ["quatre", { reponse: 4 }, null, false],
  ["", { reponse: 0, accept: [""] }, null, false],
  ["3", { reponse: 3, fracDen: 5 }, 3, true],
  ["3 / 5", { reponse: 3, fracDen: 5 }, "3/5", true],
  ["6/10", { reponse: 3, fracDen: 5 }, "6/10", false],
  ["3/0", { reponse: 3, fracDen: 5 }, null, false],
  ["1/2", { reponse: 0.5 }, "1/2", true],
  ["0,3", { reponse: 3, accept: ["0,3", "0.3"] }, 0.3, true],
  ["x + 3", { reponse: 3, accept: ["x+3"] }, "x + 3", true],
  ["24/6", { texte: "24  ÷  6", reponse: 4 }, "24/6", false],
  ["48/12", { texte: "24  ÷  6", reponse: 4 }, "48/12", true],
  ["6/2", { texte: "?  ×  2  =  6", reponse: 3 }, "6/2", false],
  ["5/2", { texte: "0,5  +  2", reponse: 2.5 }, "5/2", true],
  ["11/7", { texte: "11 ÷ 7 = ?/7", reponse: 11, fracDen: 7 }, "11/7", true],
])("an entry of %j to %j is read as %j: %s", (entry, question, given, correct) => {
  expect(readAnswer(entry, { texte: "", ...question })).toEqual({ given, correct });
});
