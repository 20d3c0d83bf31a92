/*
 * Lets a diagram (card "01") and a sheet cell (card "41") fail to load, and expects the
 * placeholder to take over the label.
 */
import { expect, test } from "vitest";
import "./register-cards.ts";
import { getCardDef } from "./card-catalog.ts";
import { cardVisualHTML } from "./card-ui.ts";

test.each([
  ["01", "Le zéro au milieu de la droite des nombres"],
  ["41", "Al-Khwârizmî — portrait illustré"],
])("if the picture of card %s does not load, an icon with its label is shown", async (id, label) => {
  document.body.innerHTML = cardVisualHTML(getCardDef(id)).markup;
  // Polled, because an image reports its failure only some time after the markup is inserted.
  await expect.poll(() => document.querySelector(".card-placeholder")?.getAttribute("aria-label")).toBe(label);
  expect(document.querySelector(".card-tile, .card-diagram")).toBeNull();
});
