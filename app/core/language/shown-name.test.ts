/*
 * Checks that the stored French default names are translated for an English reader, while a name
 * that is no default stays unchanged.
 */
import { expect, test } from "vitest";
import { withUiLanguage } from "./localisation.ts";
import { shownName } from "./shown-name.ts";

test("default names are shown in the reader's language", () => {
  const names = ["Classe libre", "Salle A", "Équipe 1", "Équipe 2", "Les Renards"];
  expect(withUiLanguage("en", () => names.map(shownName))).toEqual([
    "No class",
    "Room A",
    "Team 1",
    "Team 2",
    "Les Renards",
  ]);
});
