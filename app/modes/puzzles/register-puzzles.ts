// Sudoku and fusion, with their first lessons and their texts.
import "./fusion.ts";
import "./sudoku.ts";
