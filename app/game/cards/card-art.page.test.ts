import { expect, test } from "vitest";
import "./register-cards.ts";
import { getCardDef } from "./card-catalog.ts";
import { cardVisualHTML } from "./card-ui.ts";

test.each([
  ["01", "Le zéro au milieu de la droite des nombres"],
  ["41", "Al-Khwârizmî — portrait illustré"],
])("where the picture of card %s is missing, a sign with its label stands in the page", async (id, label) => {
  document.body.innerHTML = cardVisualHTML(getCardDef(id)).markup;
  await expect.poll(() => document.querySelector(".card-placeholder")?.getAttribute("aria-label")).toBe(label);
  expect(document.querySelector(".card-tile, .card-diagram")).toBeNull();
});
