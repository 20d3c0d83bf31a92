// Sudoku and fusion, with their first lessons and their texts.
import { addUiRows } from "../../core/language/runtime-texts.ts";
import { registerRows } from "../../core/language/text-pack.ts";
import "./fusion.ts";
import { fusionUiRows } from "./fusion-ui-rows.ts";
import "./sudoku.ts";
import { sudokuUiRows } from "./sudoku-ui-rows.ts";
import { tutorialUiRows } from "./tutorial-ui-rows.ts";

addUiRows("sudoku", sudokuUiRows);
addUiRows("fusion", fusionUiRows);
addUiRows("tutorial", tutorialUiRows);
// "Annuler" is also what closes a dialog, and other languages have another word for that.
registerRows("puzzles", [["undo", "Annuler", "Undo", "Deshacer", "撤销"]]);
