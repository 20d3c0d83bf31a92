/*
 * Checks where the label functions find a name: in special cases, then the keyed tables, then the
 * catalogue, and at last in the id itself or an empty text.
 */
import { beforeAll, expect, test } from "vitest";
import {
  appRewardUiLabel,
  getAvatarLabel,
  getOperationDesc,
  getOperationLabel,
  getStyleDesc,
  getStyleLabel,
} from "./labels.ts";
import { mergeKeyedTexts } from "./legacy-text.ts";

// The two "wrong" texts must not appear: `sudoku` is found among the learning activities before
// the tables are asked, and `vies` is looked up as `style_3_lives`.
beforeAll(() =>
  mergeKeyedTexts({
    fr: {
      op_sudoku: "wrong",
      op_addition: "Plus",
      style_3_lives: "Trois vies",
      style_vies: "wrong",
      avatar_girl_n: "Fille n° {n}",
      title_genie: "Génie !",
    },
  }),
);

// `avatar_f07` gives 7 because its digits are converted to a number. `avatar_f1234` has one digit
// too many for the pattern and comes back unchanged.
test.each([
  [getOperationLabel, { sudoku: "Sudoku", addition: "Plus", trou: "Nombre manquant", zzz: "zzz", "": "?" }],
  [getOperationDesc, { addition: "Additions de nombres", zzz: "", "": "" }],
  [
    getStyleLabel,
    { vies: "Trois vies", examen: "Examen", conquete: "En ligne", zzz: "zzz", constructor: "constructor" },
  ],
  [getStyleDesc, { vies: "3 vies, 30 questions", conquete: "" }],
  [
    getAvatarLabel,
    {
      avatar_f07: "Fille n° 7",
      avatar_a01: "Animal 1",
      avatar_f1234: "avatar_f1234",
      avatar_chest_dragon: "Dragon doré",
    },
  ],
  [
    (type: string) => appRewardUiLabel({ type, id: "title_genie", label: "+25 XP" }),
    { title: "Génie !", xp: "+25 XP" },
  ],
])("%o", (label, expected) => {
  expect(Object.fromEntries(Object.keys(expected).map((id) => [id, label(id)]))).toEqual(expected);
});
