/*
 * Checks which picture each card gets, using samples from every table and from the borders between
 * series. It then checks the whole map for gaps, bad labels and diagrams that no card uses.
 */
import { expect, it } from "vitest";
import { CARD_ILLUSTRATIONS, getCardIllustration } from "./card-illustrations.ts";
import { DIAGRAM_LABELS } from "./card-pictures.ts";

/**
 * Shortens the pictures to a text such as "scholars-b7 + surface": file name, cell number for a
 * sheet, then the companion.
 */
const short = (id: unknown) => {
  const found = getCardIllustration({ id });
  if (!found) return null;
  const name = (src: string) => src.replace(/.*\/|\.\w+$/g, "");
  const { primary, secondary } = found;
  return `${name(primary.src)}${primary.kind === "atlas" ? primary.index : ""}${secondary ? ` + ${name(secondary.src)}` : ""}`;
};

it.each([
  ["01", "zero"],
  ["32", "instruments10 + algebra"],
  ["50", "scholars-b7 + surface"],
  ["105", "scholars-b7 + probability"],
  ["121", "scholars-a0 + analytical-engine"],
  ["131", "scholars-a1"],
  ["281", "scholars-b0"],
  ["310", "scholars-b2"],
  ["323", "analytical-engine"],
  ["324", "instruments1"],
  ["348", "instruments3 + binary"],
  ["361", "instruments5 + turing-tape"],
  ["s01", "instruments15"],
  [7, null],
  ["381", null],
])("card %s shows %s", (id, expected) => expect(short(id)).toBe(expected));

it("gives every card of the catalogue a picture with a label, and uses every diagram", () => {
  const catalogue = [...Array.from({ length: 380 }, (_, i) => String(i + 1).padStart(2, "0")), "s01"];
  expect([...CARD_ILLUSTRATIONS.keys()].sort()).toEqual(catalogue.sort());
  // A card without a companion repeats its main picture, which keeps undefined out of the list.
  const all = [...CARD_ILLUSTRATIONS.values()].flatMap(({ primary, secondary }) => [primary, secondary ?? primary]);
  expect(all.filter(({ label }) => !label || label.startsWith(" ") || label.includes("undefined"))).toEqual([]);
  const used = new Set(all.filter(({ kind }) => kind === "diagram").map(({ label }) => label));
  // Diagrams are told apart by label alone, so two with the same label would fail here.
  expect([...used].sort()).toEqual(Object.values(DIAGRAM_LABELS).sort());
});
