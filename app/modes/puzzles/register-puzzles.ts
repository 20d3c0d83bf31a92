// Registers sudoku, fusion, cross numbers and the tower, with their first lessons and their texts.
import { addUiRows } from "../../core/language/runtime-texts.ts";
import { registerRows } from "../../core/language/text-pack.ts";
import "./crossmath/crossmath.ts";
import { crossmathUiRows } from "./crossmath/crossmath-ui-rows.ts";
import "./fusion/fusion.ts";
import { fusionUiRows } from "./fusion/fusion-ui-rows.ts";
import "./sudoku/sudoku.ts";
import { sudokuUiRows } from "./sudoku/sudoku-ui-rows.ts";
import "./tower/tower.ts";
import { towerUiRows } from "./tower/tower-ui-rows.ts";
import { tutorialUiRows } from "./tutorial-ui-rows.ts";

addUiRows("sudoku", sudokuUiRows);
addUiRows("fusion", fusionUiRows);
addUiRows("tutorial", tutorialUiRows);
addUiRows("crossmath", crossmathUiRows);
addUiRows("tower", towerUiRows);
// These words are also used for closing a dialog and for the first lessons, where other languages need other translations.
registerRows("puzzles", [
  ["undo", "Annuler", "Undo", "Deshacer", "撤销"],
  ["beginner", "Initiation", "Beginner", "Iniciación", "入门"],
]);
