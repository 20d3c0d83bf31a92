/*
 * Gives typed entries to `readAnswer` and compares the whole result, so each row checks both what
 * was recognised and whether it counts as right. The first table covers numbers, fractions,
 * accepted alternatives and units. The second repeats the reading in a chosen interface language,
 * because a comma or a point can separate either thousands or decimals.
 */
import { expect, test } from "vitest";
import { withUiLanguage } from "../../core/language/localisation.ts";
import { readAnswer } from "./answer-rules.ts";

// In a wrong row, null means that nothing was recognised, while a value means a readable but wrong
// answer. Whole answers are compared exactly, so 4.0000000001 fails for 4, but 0.1 + 0.2 passes as
// 0.3 within the rounding tolerance. "24/6" only repeats the numbers of its question and fails,
// whereas "48/12" is also 4 and passes.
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
  ["7 cm", { texte: "AD = 4 cm. AE = ? cm", reponse: 7 }, 7, true],
  ["7CM", { texte: "AD = 4 cm. AE = ? cm", reponse: 7 }, 7, true],
  ["7 centimètres", { texte: "AD = 4 cm. AE = ? cm", reponse: 7 }, 7, true],
  ["8 cm", { texte: "AD = 4 cm. AE = ? cm", reponse: 7 }, 8, false],
  ["7 m", { texte: "AD = 4 cm. AE = ? cm", reponse: 7 }, null, false],
  ["7 kg", { texte: "AD = 4 cm. AE = ? cm", reponse: 7 }, null, false],
  ["7 cm²", { texte: "AD = 4 cm. AE = ? cm", reponse: 7 }, null, false],
  ["36 h", { texte: "1 jour 12 h = ? heures en tout", reponse: 36 }, 36, true],
  ["36 min", { texte: "1 jour 12 h = ? heures en tout", reponse: 36 }, null, false],
  ["5 minutes", { texte: "1 h 30 min + 35 min = 2 h ? min", reponse: 5 }, 5, true],
  ["5 cm", { texte: "Triangle rectangle : a = 3, b = 4. Hypoténuse c = ?", reponse: 5 }, null, false],
])("an entry of %j to %j is read as %j: %s", (entry, question, given, correct) => {
  // The empty text comes first, so a row with its own `texte` replaces it.
  expect(readAnswer(entry, { texte: "", ...question })).toEqual({ given, correct });
});

// The expected answer settles an ambiguous entry: in English "1,409" is read as 1409 or as 1.409,
// whichever is asked. "0,409" cannot be a group of thousands, so it stays 0.409 even when 409 is
// expected.
test.each([
  ["en", "1,409", 1409, 1409, true],
  ["zh", "1,409", 1409, 1409, true],
  ["es", "1.409", 1409, 1409, true],
  ["en", "-1,234,567", -1_234_567, -1_234_567, true],
  ["en", "1,409", 1.409, 1.409, true],
  ["en", "1,409.5", 1409.5, 1409.5, true],
  ["en", "1.409", 1409, 1.409, false],
  ["es", "1,409", 1409, 1.409, false],
  ["fr", "1,409", 1409, 1.409, false],
  ["en", "0,409", 409, 0.409, false],
  ["en", "12,000", 12, 12, true],
])("in %s an entry of %j to %d is read as %d: %s", (language, entry, reponse, given, correct) => {
  // The entry must be read inside the callback, where the chosen language applies.
  const read = withUiLanguage(language, () => readAnswer(entry, { texte: "", reponse }));
  expect(read).toEqual({ given, correct });
});
