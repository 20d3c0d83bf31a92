/*
 * Checks the names of cosmetics against the catalogue, then the ways of calling the label
 * function. The first test needs the cosmetics texts registered, which the import of the label
 * file brings about.
 */
import { expect, test } from "vitest";
import { getCosmeticCatalog } from "../core/catalogue/cosmetics-catalog.ts";
import { getUiTranslations } from "../core/language/localisation.ts";
import { getCosmeticUiLabel } from "./cosmetic-labels.ts";

test("every avatar and wallpaper has a name in four languages, and the French one is that of the catalogue", () => {
  const { avatars, backgrounds } = getCosmeticCatalog();
  const { fr, en, es, zh } = getUiTranslations()["cosmetics"]!;
  for (const { id, label } of [...avatars, ...backgrounds]) {
    expect(fr[id]).toBe(label);
    // The id is given as the message, since a bare false would not tell which item lacks a name.
    expect(
      [en, es, zh].every((names) => names[id]),
      id,
    ).toBe(true);
  }
});

test("the language can be given in place of the type, and an unknown item keeps its own name", () => {
  expect(getCosmeticUiLabel("avatar_f07", "en")).toBe("Girl 7");
  // The table wins over the label that the item carries.
  expect(getCosmeticUiLabel({ id: "bg_02", label: "Old name" }, "background", "es")).toBe("Océano azul");
  expect(getCosmeticUiLabel({ id: "title_x", label: "Le Rapide" }, "title", "en")).toBe("Le Rapide");
  expect([getCosmeticUiLabel("unknown"), getCosmeticUiLabel(null)]).toEqual(["unknown", ""]);
});
