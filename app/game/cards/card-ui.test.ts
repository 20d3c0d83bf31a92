/*
 * Checks the markup and the labels of single cards: where a picture is cut from its sheet, which
 * pictures are refused, where a line may end, and when a text is marked as French. `cell` and
 * `drawing` build the two kinds of picture, and `markupOf` gives null for one that is not drawn.
 * English card texts are loaded in the middle of one test, which compares the page before and
 * after.
 */
import { expect, test } from "vitest";
import { withUiLanguage } from "../../core/language/localisation.ts";
import { cardIllustrationHTML, cardIllustrationUiLabel } from "./card-art.ts";
import { getCardDef } from "./card-catalog.ts";
import type { AtlasIllustration, CardIllustration } from "./card-illustrations.ts";
import { bringCardTexts } from "./card-translations.ts";
import {
  cardFrenchContentNoticeHTML,
  cardTextHTML,
  cardTransferDateLabel,
  cardUiDefinition,
  cardVisualHTML,
} from "./card-ui.ts";

const ROOT = "assets/cards/collection/";
/**
 * A valid first cell of a sheet with 4 × 4 pictures. Each test changes only the fields it is
 * about.
 */
const cell = (change: Partial<AtlasIllustration>): AtlasIllustration => ({
  ...{
    kind: "atlas",
    src: `${ROOT}scholars-a.png`,
    columns: 4,
    rows: 4,
    index: 0,
    label: "Euclide — portrait illustré",
  },
  ...change,
});
const drawing = (src: string): CardIllustration => ({ kind: "diagram", src, label: "Un dessin" });
const markupOf = (illustration: CardIllustration, secondary = false) =>
  cardIllustrationHTML(illustration, secondary)?.markup ?? null;

// A percentage in a CSS background position is a share of the free space, so four columns are 0,
// 1/3, 2/3 and 1 apart from the left. Cell 5 is in column 1 and row 1, which gives 33.3% twice.
test.each([
  [0, "0% 0%"],
  [5, "33.333333333333336% 33.333333333333336%"],
  [15, "100% 100%"],
])("the position of cell %i of a sheet is %s", (index, place) => {
  expect(markupOf(cell({ index }))).toContain(`${place} / 400% 400%`);
});

test("pictures outside the folder or the sheet, and too large secondary pictures, are not drawn", () => {
  // Each entry breaks one rule: a path that leaves the folder, a capital letter, another file
  // type, a bracket, another host, or a cell number or sheet size out of range. A sheet of 16
  // cells ends at index 15.
  const refused = [
    ...["../x.svg", "Diagrams/x.svg", "diagrams/x.gif", "x.svg)"].map((path) => drawing(ROOT + path)),
    drawing(`https://elsewhere.example/${ROOT}x.svg`),
    ...[{ index: 16 }, { index: -1 }, { index: 0.5 }, { columns: 0 }, { rows: 9 }].map(cell),
  ];
  // `markupOf` is wrapped because `map` would otherwise pass the index as `secondary`. Comparing
  // whole lists shows which picture was drawn.
  expect(refused.map((illustration) => markupOf(illustration))).toEqual(refused.map(() => null));
  expect(markupOf(cell({}), true)).toBeNull();
  expect(markupOf(drawing(`${ROOT}diagrams/es/pi.svg`), true)).toContain("card-companion");
  // An unknown id has no picture and gets the placeholder "∑", and an unknown rarity is shown as
  // "commune".
  const odd = { ...getCardDef("01")!, id: "999", rarity: "mythique" as never };
  expect(cardVisualHTML(odd).markup).toMatch(/data-card-rarity="commune".*∑.*N° 999.*Commune/s);
});

/** "|" marks the places where a line may end. */
test.each([
  ["Mais 47 × 0 = 0 : « états »", "Mais|47 × 0 = 0 :|« états »"],
  ["12 sommets + 20 faces − 30 arêtes = 2", "12 sommets|+ 20 faces|− 30 arêtes|= 2"],
  ["Ada — x + 2 = 5, puis 1 024", "Ada —|x + 2 = 5,|puis|1 024"],
])("%s", (text, lines) => {
  // The order matters: ordinary spaces become "|" first, and only then do the unbreakable ones
  // become ordinary. The other way round, both would be marked as places for a line end.
  expect(cardTextHTML(text).markup.replaceAll(" ", "|").replaceAll("\u00a0", " ")).toBe(lines);
});

test("texts without a translation, and only those, are marked as French", async () => {
  const card = getCardDef("01")!;
  // Three answers for one language: whether there is a notice for this card, a notice for the
  // catalogue, and a French mark in the card itself.
  const said = (language: string) =>
    withUiLanguage(language, () => [
      cardFrenchContentNoticeHTML(cardUiDefinition(card)).markup !== "",
      cardFrenchContentNoticeHTML().markup !== "",
      cardVisualHTML(card).markup.includes(' lang="fr"'),
    ]);
  // This has to come before bringCardTexts, while the card has no English texts yet.
  expect(said("en")).toEqual([true, true, true]);
  expect(await bringCardTexts("en")).toBe(true);
  expect(said("en")).toEqual([false, false, false]);
  expect(said("fr")).toEqual([false, false, false]);
});

test("a portrait keeps its name in every language; a card sent late in the evening has one date", () => {
  const label = (language: string, text: string) =>
    withUiLanguage(language, () => cardIllustrationUiLabel(cell({ label: text })));
  expect(label("zh", "Euclide — portrait illustré")).toContain("Euclide");
  expect(label("zh", "Un chat")).toBe("Un chat");
  const day = (language: string, time?: string) => withUiLanguage(language, () => cardTransferDateLabel(time));
  // French shows the first ten characters of the stored time. English formats the date in UTC,
  // otherwise 23:30 would already be 5 March in time zones further east.
  expect(day("fr", "2025-03-04T23:30:00.000Z")).toBe("2025-03-04");
  expect(day("en", "2025-03-04T23:30:00.000Z")).toBe("04/03/2025");
  // A text that is not a date is cut to ten characters, here nine letters and the space.
  expect(day("en", "yesterday evening")).toBe("yesterday ");
  expect(day("en")).toBe("");
});
