/*
 * Guards the order of the catalogue, the division into albums, the texts of the cards and the rows
 * of questions. The expected ids are written out again here, so a moved, removed or renamed card
 * fails the first test.
 */
import { expect, it } from "vitest";
import { CARD_ALBUM_DEFS, CARD_DEFS, getCardDef } from "./card-catalog.ts";
import { CARD_QUESTION_ROWS } from "./card-question-rows.ts";

it("keeps all ids, which saved collections and exchange codes use, in the order of the albums", () => {
  const range = (first: number, last: number) =>
    Array.from({ length: last - first + 1 }, (_, i) => String(first + i).padStart(2, "0"));
  // The numbers 35 to 50 out of order. Each stays within its own ten, so the albums joined
  // together still equal the catalogue without "s01".
  const shuffled = "37 38 39 40 36 35 41 43 45 47 49 42 46 48 44 50".split(" ");
  expect(CARD_DEFS.map(({ id }) => id)).toEqual([...range(1, 34), ...shuffled, ...range(51, 380), "s01"]);
  expect(CARD_ALBUM_DEFS.flatMap(({ cardIds }) => cardIds)).toEqual(CARD_DEFS.slice(0, -1).map(({ id }) => id));
  expect(CARD_ALBUM_DEFS.map(({ cardIds }) => cardIds.length)).toEqual(Array(38).fill(10));
  // Album 38 begins with card 10 × 37 + 1 = 371.
  expect(CARD_ALBUM_DEFS.at(-1)).toMatchObject({ id: "album_371", label: "L’ENIAC" });
  expect(["07", "7", "007"].map((id) => getCardDef(id)?.id)).toEqual(["07", undefined, undefined]);
});

it("gives every card a unique name and a text", () => {
  expect(new Set(CARD_DEFS.map(({ name }) => name)).size).toBe(CARD_DEFS.length);
  expect(CARD_DEFS.filter(({ name, lore }) => !name.trim() || !lore.trim())).toEqual([]);
});

it("has one question about each of the first 180 cards, with three different answers", () => {
  const asked = CARD_QUESTION_ROWS.map(([id]) => id);
  const numbered = Array.from({ length: 180 }, (_, i) => String(i + 1).padStart(2, "0"));
  expect(asked.slice(0, 180)).toEqual(numbered);
  // Finds ids without a card, and repeats: a second occurrence has a different place from the one
  // indexOf returns.
  expect(asked.filter((id, place) => !getCardDef(id) || asked.indexOf(id) !== place)).toEqual([]);
  const faulty = CARD_QUESTION_ROWS.filter(
    ([, prompt, ...answers]) => !prompt.endsWith(" ?") || answers.some((a) => !a.trim()) || new Set(answers).size < 3,
  );
  expect(faulty).toEqual([]);
});
