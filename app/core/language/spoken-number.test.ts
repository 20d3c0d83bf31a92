/*
 * Checks which spoken or typed answers count as a whole number and which give null, such as
 * decimals, grouped digits and words mixed with digits.
 */
import { expect, test } from "vitest";
import { spokenAnswerToInteger } from "./spoken-number.ts";

test.each<[string, number | null]>([
  ["vingt et un", 21],
  ["soixante et onze", 71],
  ["soixante-dix-sept", 77],
  ["quatre-vingts", 80],
  ["quatre-vingt-deux", 82],
  ["quatre-vingt-dix-sept", 97],
  ["cent quatre-vingt", 180],
  ["deux cents", 200],
  ["trois cent quatre vingt dix neuf", 399],
  ["Vingt-Trois", 23],
  ["Dix-Huit", 18],
  ["zéro", 0],
  ["vingt-quatre", 24],
  ["moins cinq", -5],
  ["cinq moins", -5],
  ["moins", 0],
  ["-5", -5],
  ["-0", 0],
  ["+5", 5],
  ["007", 7],
  ["", null],
  ["?!", null],
  ["-", null],
  ["二十", null],
  ["mille", null],
  ["deux virgule cinq", null],
  ["2,5", null],
  ["1 000", null],
  ["moins 5", null],
  ["20 et un", null],
  ["deux cent quatre-vingts", null],
])("%j is %s", (said, number) => {
  // `toBe` tells −0 from 0, so "-0" and "moins" also check that no negative zero comes back.
  expect(spokenAnswerToInteger(said)).toBe(number);
});
