// Sudoku, fusion, cross numbers and the tower, with their first lessons and their texts.
import { addUiRows } from "../../core/language/runtime-texts.ts";
import { registerRows } from "../../core/language/text-pack.ts";
import "./crossmath.ts";
import { crossmathUiRows } from "./crossmath-ui-rows.ts";
import "./fusion.ts";
import { fusionUiRows } from "./fusion-ui-rows.ts";
import "./sudoku.ts";
import { sudokuUiRows } from "./sudoku-ui-rows.ts";
import "./tower.ts";
import { towerUiRows } from "./tower-ui-rows.ts";
import { tutorialUiRows } from "./tutorial-ui-rows.ts";

addUiRows("sudoku", sudokuUiRows);
addUiRows("fusion", fusionUiRows);
addUiRows("tutorial", tutorialUiRows);
addUiRows("crossmath", crossmathUiRows);
addUiRows("tower", towerUiRows);
// What these say elsewhere, closing a dialog and a first lesson, other languages say in other words.
registerRows("puzzles", [
  ["undo", "Annuler", "Undo", "Deshacer", "撤销"],
  ["beginner", "Initiation", "Beginner", "Iniciación", "入门"],
]);
