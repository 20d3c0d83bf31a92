/*
 * Checks the texts that players see for badges. The first test runs the whole catalogue through
 * three languages. The second compares exact texts for chosen ids, and also covers ids that must
 * fall back to the texts of the definition. Both rely on `_uiLang`, which tells the language of
 * the returned texts.
 */
import { expect, test } from "vitest";
import { BADGE_DEFS } from "./badge-catalog.ts";
import { getBadgeUiPresentation } from "./badge-texts.ts";

test("every badge has texts in all languages", () => {
  const untranslated = BADGE_DEFS.flatMap((def) =>
    ["en", "es", "zh"].filter((language) => {
      const { nom, desc, _uiLang } = getBadgeUiPresentation(def, language);
      // A brace reveals a placeholder that was not filled, and "badges." a text key shown instead
      // of its text.
      return _uiLang !== language || /[{}]|badges\./.test(nom + desc);
    }),
  );
  expect(untranslated).toEqual([]);
});

test.each<readonly [id: string, language: string, nom: string, desc: string]>([
  ["style_vies_terminale", "en", "Three Lives · Terminale cleared", "Finish a Three Lives game at level Terminale"],
  ["perfect_normal_6eme", "zh", "普通全对 · 6ème", "完成 6ème 级别的普通模式，且不答错"],
  [
    "training_multiplication_7",
    "es",
    "✖\u{fe0f} Tabla del 7 (multiplicación)",
    "Terminar sin errores la práctica de la tabla del 7 (multiplicación)",
  ],
  ["training_addition_07", "en", "➕ 07 table (addition)", "Finish the 07 addition table practice without any errors"],
  ["tour_sans_faute_cm1", "en", "Perfect tower · CM1", "Complete Calculation Tower without any errors at level CM1"],
  ["tour_cm1", "en", "Tower · CM1", "Complete Calculation Tower at level CM1"],
  ["tour_premier", "en", "First floor", "Play your first Calculation Tower game"],
  // Ids of badges that do not exist, because of an unknown table, level or style.
  ...["training_division_1", "training_addition_21", "style_normal_cp", "style_ce1", "unknown"].map(
    (id) => [id, "en", "Nom", "But"] as const,
  ),
  ["tour_premier", "fr", "Nom", "But"],
])("%s in %s", (id, language, nom, desc) => {
  // The icon and `historical` are there to check that they come back unchanged.
  const def = { id, nom: "Nom", desc: "But", icone: "🏗", historical: true };
  expect(getBadgeUiPresentation(def, language)).toEqual({
    ...def,
    nom,
    desc,
    _uiLang: nom === "Nom" ? "fr" : language,
  });
});
