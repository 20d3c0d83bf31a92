/*
 * Pins the words, the Roman numerals and the draw that decides how an operand is shown. The tests
 * steer the code through shared state: page.savedLanguage sets the language, while state.niveau,
 * state.sharedRoundId and live.sharedRoundRngState set the level and the seed. The hook after each
 * test clears all of these but the seed, which the last test sets anew on each call.
 */
import { afterEach, expect, test } from "vitest";
import { live, state } from "../game-state.ts";
import { page } from "../page.ts";
import { formaterNombreAleatoire, nombreEnLettres, nombreEnRomain } from "./number-words.ts";

afterEach(() => {
  delete page.savedLanguage;
  Object.assign(state, { niveau: null, sharedRoundId: null });
});

// The "de" row covers a stored language that the program lacks: nombreEnLettres then uses the
// French words.
test.each([
  ["fr", "0 zéro, 17 dix-sept, 21 vingt et un, 22 vingt-deux, 25 vingt-cinq, 61 soixante et un, 70 soixante-dix"],
  ["fr", "71 soixante et onze, 77 soixante-dix-sept, 80 quatre-vingts, 81 quatre-vingt-un, 90 quatre-vingt-dix"],
  ["fr", "91 quatre-vingt-onze, 99 quatre-vingt-dix-neuf, 200 deux cents, 101 101, -5 moins cinq"],
  ["en", "45 forty-five, 70 seventy, 100 one hundred"],
  ["es", "16 dieciséis, 21 veintiuno, 22 veintidós, 25 veinticinco, 26 veintiséis, 31 treinta y uno, 500 quinientos"],
  ["zh", "10 十, 11 十一, 21 二十一, 90 九十, -5 负 五"],
  ["de", "71 soixante et onze"],
])("numbers in words: %s %s", (language, list) => {
  page.savedLanguage = () => language;
  for (const entry of list.split(", ")) {
    // Splits at the first space only, so "-5 moins cinq" gives -5 and "moins cinq".
    const [, n, words] = /^(\S+) (.+)$/.exec(entry)!;
    expect(nombreEnLettres(Number(n))).toBe(words);
  }
});

test("Roman numerals", () => {
  expect([4, 9, 40, 49, 50, 1994, 0, 4000].map(nombreEnRomain).join(" ")).toBe("IV IX XL XLIX L MCMXCIV 0 4000");
});

test("writing an operand from 1 to 99 takes one random number at collège and above, else none", () => {
  const show = (niveau: string, n: number, seed: number) => {
    Object.assign(state, { niveau, sharedRoundId: "round" });
    live.sharedRoundRngState = seed;
    return [formaterNombreAleatoire(n), live.sharedRoundRngState !== seed];
  };
  // With seed 1, the first number drawn is 3.
  expect(show("6eme", 12, 1)).toEqual(["XII", true]);
  // The draw is 3 again, but 64 is above the limit of 50 for Roman numerals. The digits stay, and
  // the random number is still used up.
  expect(show("6eme", 64, 1)).toEqual(["64", true]);
  expect(show("cm2", 12, 1)).toEqual(["12", false]);
  expect(show("6eme", 120, 1)).toEqual(["120", false]);
  expect(show("6eme", 0, 1)).toEqual(["0", false]);
});
