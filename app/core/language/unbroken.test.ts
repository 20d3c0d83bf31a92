/*
 * Checks where a line may still break after `unbroken` has joined numbers, units, signs and
 * hyphenated words.
 */
import { expect, test } from "vitest";
import { unbroken } from "./unbroken.ts";

/** "|" marks the places where a line may end. */
test.each([
  ["Une route mesure 1 000 m. Combien coûte-t-elle ?", "Une|route|mesure|1 000 m.|Combien|coûte‑t‑elle ?"],
  ["Le jean à 30 € baisse de 10 % : combien ?", "Le|jean|à|30 €|baisse|de|10 % :|combien ?"],
  ["2 h 41 min + 51 min = ? min", "2 h|41 min|+ 51 min|= ?|min"],
  ["Combien de bonbons y a-t-il ?", "Combien|de|bonbons|y a‑t‑il ?"],
  ["Écris « min » ici", "Écris|« min »|ici"],
  ['<b style="font-size:2em">sous-total</b>', '<b|style="font-size:2em">sous‑total</b>'],
])("%s", (text, lines) => {
  // Ordinary spaces are marked first; once the non-breaking ones have become ordinary spaces, the
  // two could not be told apart.
  const broken = unbroken(text).replaceAll(" ", "|").replaceAll("\u00a0", " ").replaceAll("\u2060-\u2060", "‑");
  expect(broken).toBe(lines);
});
